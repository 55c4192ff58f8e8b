/*
 * Plays commands from a text file against the running program. The constructor reads all lines;
 * Play passes them one by one to Run, which splits off the arguments, lets Find turn a name into a
 * point on the screen, and feeds mouse, touch and key input into program.input. The waiting parts
 * are coroutines, so a command may span many frames while the program goes on. Failures travel as
 * exceptions up to Play, which logs the line and quits with code 1.
 */
#include "engine/play/Script.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/play/Program.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

#include <fstream>

namespace engine
{

Script::Script(Program& program, const std::filesystem::path& file) : program(program)
{
    std::ifstream text(file);
    if (!text)
    {
        Log::Error("There is no script '{}'", file.string());
        program.Quit(1);
    }
    for (std::string line; std::getline(text, line);)
        lines.push_back(line);
    Start(Play());
}

Routine Script::Play()
{
    for (size_t number = 1; number <= lines.size(); number++)
    {
        std::string_view line = Trim(lines[number - 1]);
        if (line.empty() || line[0] == '#')
            continue;
        // Without a space, find gives npos and min makes that the length: "quit" splits into
        // "quit" and an empty rest, "drag handle 200 0" into "drag" and "handle 200 0".
        size_t space = std::min(line.find(' '), line.size());
        std::string failure;
        try
        {
            co_await Run(std::string(line.substr(0, space)), std::string(Trim(line.substr(space))));
        }
        catch (const std::exception& e)
        {
            failure = e.what();
        }
        if (!failure.empty())
        {
            Log::Error("Line {} of the script, '{}': {}", number, line, failure);
            program.Quit(1);
            co_return;
        }
    }
}

// Words that ParseFloat can't read are left out and only the others count, so "click-at 640"
// throws for want of a second number.
static std::vector<float> Numbers(std::string_view text, size_t count)
{
    std::vector<float> numbers;
    for (std::string_view word : Split(text, ' '))
        if (auto number = ParseFloat(word))
            numbers.push_back(float(*number));
    if (numbers.size() != count)
        throw std::invalid_argument(fmt::format("needs {} numbers", count));
    return numbers;
}

Routine Script::Run(std::string command, std::string rest)
{
    // "handle 200 0" gives "handle" and "200 0". Both are views into rest, which lives in the
    // coroutine's frame across each co_await because it is passed by value.
    std::string_view first = std::string_view(rest).substr(0, rest.find(' '));
    std::string_view others = Trim(std::string_view(rest).substr(first.size()));
    static const std::set<std::string_view> byName{"click", "right-click", "tap"},
        byNameAndWay{"drag", "hold", "swipe"};
    // Filled by Find. For the first set the whole rest is the name, spaces included; for the
    // second the name ends at the first space, since numbers follow.
    Vector2 point;
    if (byName.contains(command))
        co_await Find(rest, point);
    else if (byNameAndWay.contains(command))
        co_await Find(std::string(first), point);

    if (command == "click")
        co_await Click(point);
    else if (command == "right-click")
        co_await Click(point, PointerButton::Right);
    else if (command == "right-click-at")
        co_await Click({Numbers(rest, 2)[0], Numbers(rest, 2)[1]}, PointerButton::Right);
    else if (command == "click-at")
        co_await Click({Numbers(rest, 2)[0], Numbers(rest, 2)[1]});
    else if (command == "drag")
        co_await Drag(point, {Numbers(others, 2)[0], Numbers(others, 2)[1]});
    else if (command == "tap")
        co_await Hold(point, 0.05);
    else if (command == "tap-at")
        co_await Hold({Numbers(rest, 2)[0], Numbers(rest, 2)[1]}, 0.05);
    else if (command == "hold")
        co_await Hold(point, Numbers(others, 1)[0]);
    else if (command == "hold-at")
        co_await Hold({Numbers(rest, 3)[0], Numbers(rest, 3)[1]}, Numbers(rest, 3)[2]);
    else if (command == "swipe")
        co_await MoveFingers({{point, {Numbers(others, 2)[0], Numbers(others, 2)[1]}}});
    else if (command == "pinch")
    {
        // With "pinch 400 200" half is 200 and way is -100: the left finger goes from 200 to 100
        // pixels left of the middle, the right one mirrors it, and they end 200 apart.
        auto apart = Numbers(rest, 2);
        Vector2 middle = Vector2(Screen::size()) * 0.5f, half(apart[0] / 2, 0), way((apart[1] - apart[0]) / 2, 0);
        co_await MoveFingers({{middle - half, -way}, {middle + half, way}});
    }
    else if (command == "type")
        program.input.Typed(rest);
    else if (command == "key")
        co_await Press(std::string(first), others.empty() ? 0 : Numbers(others, 1)[0]);
    else if (command == "key-down" || command == "key-up")
        program.input.Key(PlaceOf(rest), command == "key-down");
    else if (command == "keyboard")
        program.input.screenKeyboardHeight = int(Numbers(rest, 1)[0]);
    else if (command == "wait")
        co_await Seconds(Numbers(rest, 1)[0]);
    else if (command == "wait-for")
        co_await WaitFor(rest, true);
    else if (command == "wait-without")
        co_await WaitFor(rest, false);
    else if (command == "picture")
    {
        co_await EndOfFrame();
        if (!program.window->Capture().SavePng(rest))
            throw std::runtime_error("the picture can't be written");
    }
    else if (command == "tree")
    {
        SceneObject* object = rest.empty() ? &program.runtime.sceneRoot() : program.runtime.sceneRoot().FindDeep(rest);
        if (!object)
            throw std::invalid_argument("there is no such object");
        fmt::print("{}", engine::Print(*object));
    }
    else if (command == "quit")
        program.Quit();
    else
        throw std::invalid_argument("there is no such command");
    // Puts the last input of a command, such as the release in Click, into an earlier frame than
    // the first input of the next line.
    co_await NextFrame();
}

// Move, press and release fall into three frames, so that whatever looks at the input once a frame
// meets each of them.
Routine Script::Click(Vector2 point, PointerButton button)
{
    program.input.MouseMoved(point, {1, 0});
    co_await NextFrame();
    program.input.MouseButton(button, true);
    co_await NextFrame();
    program.input.MouseButton(button, false);
}

Routine Script::Drag(Vector2 from, Vector2 way)
{
    program.input.MouseMoved(from, {1, 0});
    program.input.MouseButton(PointerButton::Left, true);
    constexpr int steps = 10;
    for (int i = 1; i <= steps; i++)
    {
        // "drag handle 200 0" makes steps of 20 pixels. Positions are reckoned from the start, not
        // added up, so the tenth is exactly from + way.
        co_await NextFrame();
        program.input.MouseMoved(from + way * (float(i) / steps), way / float(steps));
    }
    program.input.MouseButton(PointerButton::Left, false);
}

// The fingers come and go together. They set off at once: resting first, they would mean something else, and frames may
// be slow.
Routine Script::MoveFingers(std::vector<FingerWay> ways)
{
    auto report = [&](TouchPhase phase, float share)
    {
        for (size_t finger = 0; finger < ways.size(); finger++)
            program.input.TouchChanged(int64_t(finger), phase, ways[finger].from + ways[finger].way * share);
    };
    report(TouchPhase::Began, 0);
    // The first move comes in the same frame as Began: "swipe list 0 200" jumps 80 pixels at once,
    // then goes 20 in each of six more frames.
    for (float share : {0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1.0f})
    {
        report(TouchPhase::Moved, share);
        co_await NextFrame();
    }
    report(TouchPhase::Ended, 1);
}

Routine Script::Hold(Vector2 point, double seconds)
{
    program.input.TouchChanged(0, TouchPhase::Began, point);
    co_await Seconds(seconds);
    program.input.TouchChanged(0, TouchPhase::Ended, point);
}

int Script::PlaceOf(const std::string& key) const
{
    // Input takes a place, not a name, so the named control is searched for among the places.
    // Checking wanted keeps an unknown name from matching a place without a control.
    InputControl* wanted = program.input.FindControl("keyboard/" + key);
    for (int place = 0; place < 256; place++)
        if (wanted && program.input.key(place) == wanted)
            return place;
    throw std::invalid_argument("there is no such key");
}

Routine Script::Press(std::string key, double seconds)
{
    // Looked up before anything is pressed, so an unknown key throws without leaving a key down.
    const int place = PlaceOf(key);
    program.input.Key(place, true);
    co_await Seconds(seconds);
    program.input.Key(place, false);
}

static constexpr double patience = 30; // seconds: also a busy machine gets there

// Whoever aims waits until what moves comes to rest, but not for ever. In the world the server has its say as well.
Routine Script::Find(std::string name, Vector2& point)
{
    constexpr double chase = 5;
    const Clock& clock = program.runtime.timeline.clock;
    const double start = clock.realTime();
    std::optional<double> seen;
    double rest = 0;
    // Ends once the thing was seen and has either kept still for rest seconds or been followed for
    // chase seconds. Seen in the interface at 2.0 and last moved at 2.1, it is taken from 2.3 on;
    // if it never rests, from 7.0 on. The wait is in the loop's step because C++ allows no
    // co_await in a catch handler.
    for (double restsSince = start; !seen || (clock.realTime() < restsSince + rest && clock.realTime() < *seen + chase);
         co_await NextFrame())
        try
        {
            const auto [now, isInWorld] = PointOf(name);
            rest = isInWorld ? 1 : 0.2;
            // point is renewed each frame, so a drift of up to one pixel a frame counts as rest.
            if (!seen || glm::distance(now, point) > 1)
                restsSince = clock.realTime();
            if (!seen)
                seen = clock.realTime();
            point = now;
        }
        catch (const std::invalid_argument&)
        {
            // Once out of sight, it has to come to rest anew, but patience still counts from the
            // start. The rethrown exception brings PointOf's latest reason to Play.
            seen.reset();
            if (clock.realTime() > start + patience)
                throw;
        }
}

Routine Script::WaitFor(std::string text, bool shown)
{
    double end = program.runtime.timeline.clock.realTime() + patience;
    while (Shows(text) != shown)
    {
        if (program.runtime.timeline.clock.realTime() > end)
            throw std::runtime_error(shown ? "it isn't shown" : "it is still shown");
        co_await NextFrame();
    }
}

// The object itself or one above it ends with the path.
static bool IsNamed(const SceneObject& object, std::string_view path)
{
    // The slash in front of both lets only whole names match: "close" fits "menu/close" but not
    // "menu/enclose".
    std::string whole = "/" + PathOf(object);
    return whole.ends_with("/" + std::string(path));
}

Script::Aim Script::PointOf(const std::string& name) const
{
    std::string cover;
    if (auto element = MiddleOf(name, cover))
        return {*element, false};
    if (auto place = findInWorld ? findInWorld(name) : std::nullopt)
        return {*place, true};
    // Find takes this type of exception as "not yet" and tries again in the next frame, until its
    // patience ends.
    throw std::invalid_argument(
        cover.empty() ? "neither the interface nor the world shows it" : "at its place lies " + cover);
}

// Every list around it moves, the innermost first.
static void ScrollTo(const Element& element)
{
    for (SceneObject* above = element.object().parent(); above; above = above->parent())
        if (auto* list = above->Get<ScrollView>())
            list->Reveal(element);
}

std::optional<Vector2> Script::MiddleOf(std::string_view path, std::string& cover) const
{
    for (Canvas* canvas : Canvas::All())
        for (Element* element : canvas->object().GetAllInChildren<Element>())
        {
            if (!IsNamed(element->object(), path))
                continue;
            ScrollTo(*element);
            Rectangle area = element->rectangle();
            Vector2 middle = Canvas::LocalToScreen(*element, (area.min + area.max) * 0.5f);
            SceneObject* hit = program.ui->ElementAt(middle);
            // A hit on something inside the element counts too, such as a label on a button.
            // Otherwise the next element of that name is tried, and cover keeps the latest
            // obstacle.
            if (hit && (hit == &element->object() || hit->IsBelow(element->object())))
                return middle;
            cover = hit ? PathOf(*hit) : "nothing that catches the pointer";
        }
    return MiddleOfText(path);
}

std::optional<Vector2> Script::MiddleOfText(std::string_view text) const
{
    for (Canvas* canvas : Canvas::All())
        for (Text* shown : canvas->object().GetAllInChildren<Text>())
        {
            if (shown->text() != text)
                continue;
            ScrollTo(shown->element());
            Vector2 middle = Canvas::LocalToScreen(shown->element(), shown->element().rectangle().center());
            SceneObject* hit = program.ui->ElementAt(middle);
            // The reverse of the test in MiddleOf: here the text lies on what catches the pointer,
            // so the hit has to be above it in the tree.
            if (hit && shown->object().IsBelow(*hit))
                return middle;
        }
    return std::nullopt;
}

bool Script::Shows(std::string_view text) const
{
    for (Canvas* canvas : Canvas::All())
        for (Text* shown : canvas->object().GetAllInChildren<Text>())
            if (shown->text().find(text) != std::string::npos)
                return true;
    return false;
}

} // namespace engine
