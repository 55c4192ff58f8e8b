#pragma once

#include "engine/base/Math.h"
#include "engine/time/Routine.h"

#include <filesystem>

namespace engine
{

class Program;
class SceneObject;

// Plays the client from a text file, one command a line, as a person would: through pointer and keys.
//     click close                 an element, by its name or the end of its path ("menu/close")
//     click-at 640 360            a point of the screen, in pixels from the lower left corner
//     drag handle 200 0           an element by so many pixels
//     type Hello                  into the selected field
//     key escape                  pressed and released; "key w 1.5" holds it for so many seconds
//     wait 2                      seconds
//     wait-for Welcome            until a visible text contains this, for ten seconds at most
//     picture /tmp/menu.png       of this frame
//     tree                        prints the scene; "tree menu" one object
//     quit
// What can't be done is logged with its line and ends the program with exit code 1.
class Script : public RoutineHost
{
public:
    Script(Program& program, const std::filesystem::path& file);

private:
    Routine Play();
    Routine Run(std::string command, std::string rest);
    Routine Click(Vector2 point);
    Routine Drag(Vector2 from, Vector2 way);
    Routine Press(std::string key, double seconds);
    Routine WaitFor(std::string text);

    Vector2 PointOf(std::string_view element) const; // its middle, which nothing may cover
    bool Shows(std::string_view text) const;

    Program& program;
    std::vector<std::string> lines;
};

} // namespace engine
