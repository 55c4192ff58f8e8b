#pragma once

#include "engine/base/Math.h"
#include "engine/input/PointerEvent.h"
#include "engine/time/Routine.h"

#include <filesystem>

namespace engine
{

class Program;
class SceneObject;

// Plays the client from a text file, one command a line, as a person would: through pointer, fingers and keys.
//     click close                 an element, by its name, the end of its path ("menu/close") or the text on it, for
//                                 which lists are scrolled; or else the nearest thing of the world with this name
//     right-click stick           likewise, with the right button; "right-click-at 640 360" as well
//     click-at 640 360            a point of the screen, in pixels from the lower left corner
//     drag handle 200 0           an element or a thing by so many pixels
//     tap close                   with a finger; "tap-at 640 360" as well
//     hold close 1.5              with a finger, for so many seconds; "hold-at 640 360 1.5"
//     swipe list 0 200            a finger goes so many pixels from there
//     pinch 400 200               two fingers around the middle of the screen, so many pixels apart at first and last
//     type Hello                  into the selected field
//     key escape                  pressed and released; "key w 1.5" holds it for so many seconds
//     key-down leftAlt            held until "key-up leftAlt"
//     keyboard 300                a keyboard covers so many pixels of the screen; 0: it goes
//     wait 2                      seconds
//     wait-for Welcome            until a visible text contains this, for half a minute at most
//     wait-without Welcome        until none does any longer, likewise
//     picture /tmp/menu.png       of this frame
//     tree                        prints the scene; "tree menu" one object
//     quit
// What is to be clicked, tapped or dragged is waited for until it is there and rests.
// What can't be done is logged with its line and ends the program with exit code 1.
class Script : public RoutineHost
{
public:
    Script(Program& program, const std::filesystem::path& file);

    // Where on the screen the nearest thing of this name is that nothing covers; the game sets it.
    static inline std::function<std::optional<Vector2>(const std::string& name)> findInWorld;

private:
    Routine Play();
    Routine Run(std::string command, std::string rest);
    Routine Click(Vector2 point, PointerButton button = PointerButton::Left);
    Routine Drag(Vector2 from, Vector2 way);
    struct FingerWay
    {
        Vector2 from, way;
    };
    Routine MoveFingers(std::vector<FingerWay> ways);
    Routine Hold(Vector2 point, double seconds);
    int PlaceOf(const std::string& key) const;
    Routine Press(std::string key, double seconds);
    Routine WaitFor(std::string text, bool shown);

    Routine Find(std::string name, Vector2& point);
    struct Aim
    {
        Vector2 point;
        bool isInWorld;
    };
    Aim PointOf(const std::string& name) const;
    // None when none is called so, or something else lies there.
    std::optional<Vector2> MiddleOf(std::string_view element, std::string& cover) const;
    std::optional<Vector2> MiddleOfText(std::string_view text) const; // none where it stands on nothing to be clicked
    bool Shows(std::string_view text) const;

    Program& program;
    std::vector<std::string> lines;
};

} // namespace engine
