/*
 * Gives each test an offscreen window, a runtime and an interface, and fails it if anything above
 * the level of information was logged. Show writes the elements into a template file, loads it and
 * lays it out; after that a test finds components by path, sends input and calls Frame to let time
 * pass. Show has to come before Get and Area, which look beneath the canvas it sets.
 */
#pragma once

#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/Ui.h"

#include <fstream>
#include <gtest/gtest.h>

namespace engine
{

// A canvas of 400 by 300 units, each a pixel, whose elements are written as in a template.
struct UiTest : testing::Test
{
    // Declared first, so it is there before the other members and outlives them.
    LogCapture log;
    std::string error;
    std::unique_ptr<Window> window;
    Resources resources;
    Templates templates;
    std::optional<Runtime> runtime{std::in_place};
    Input input;
    std::optional<Ui> ui{std::in_place, input};
    // Processes running at the same time get folders of their own. Tests within one process share
    // the name, so the destructor removes the folder.
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() /
        fmt::format("ui_test_{}", testing::UnitTest::GetInstance()->random_seed() + getpid());
    SceneObject* canvas = nullptr;

    explicit UiTest(glm::ivec2 size = {400, 300})
    {
        window = Window::Open({.width = size.x, .height = size.y, .kind = WindowKind::Offscreen}, error);
        RegisterUi();
    }
    ~UiTest() override
    {
        // The interface goes before the runtime and the window last. Doing this by hand, ahead of
        // the check below, lets messages from the teardown count too.
        ui.reset();
        runtime.reset();
        window.reset();
        std::filesystem::remove_all(folder);
        for (auto& line : log.lines())
            if (line.level != LogLevel::Information)
                ADD_FAILURE() << line.text;
    }

    void Show(std::string_view elements)
    {
        std::filesystem::create_directories(folder / "templates");
        // The stream is a temporary and closes at the end of this statement, so the file is
        // complete when it is loaded.
        std::ofstream(folder / "templates" / "test.xml")
            << "<template name=\"canvas\"><Canvas shortSide=\"300\"/>" << elements << "</template>";
        resources.AddFolder(folder);
        canvas = &Copy(*templates.Get("test"));
        canvas->name = "canvas";
        Frame();
    }
    void Frame(double seconds = 0.02)
    {
        runtime->Frame(seconds);
        // Comes after the runtime's frame, so that input sent next carries the time just reached.
        input.BeginFrame(runtime->timeline.clock.unscaledTime());
    }

    template <typename T>
    T& Get(std::string_view path)
    {
        SceneObject* object = canvas->child(path);
        if (!object || !object->Get<T>())
            throw std::runtime_error("no such component at " + std::string(path));
        return *object->Get<T>();
    }
    // Left, bottom, right, top on the screen.
    Vector4 Area(std::string_view path)
    {
        Element& element = Get<Element>(path);
        // Maps just two opposite corners, so the result is the true bounds only of elements that
        // are neither turned nor mirrored.
        Vector2 low = Canvas::LocalToScreen(element, element.rectangle().min);
        Vector2 high = Canvas::LocalToScreen(element, element.rectangle().max);
        return glm::round(Vector4(low, high));
    }

    void Move(Vector2 to) { input.MouseMoved(to, {1, 0}); }
    void Press(Vector2 at)
    {
        Move(at);
        input.MouseButton(PointerButton::Left, true);
    }
    void Release() { input.MouseButton(PointerButton::Left, false); }
    void Click(Vector2 at)
    {
        Press(at);
        Release();
        Frame(1); // no double clicks
    }
    void Key(std::string_view name, std::vector<std::string_view> held = {})
    {
        auto press = [&](std::string_view key, bool down)
        {
            // Looks the key up by its path; a name that no place has presses nothing and raises no
            // error.
            for (int place = 0; place < 256; place++)
                if (input.key(place) && input.key(place)->path() == "keyboard/" + std::string(key))
                    input.Key(place, down);
        };
        for (auto modifier : held)
            press(modifier, true);
        press(name, true);
        press(name, false);
        for (auto modifier : held)
            press(modifier, false);
        Frame();
    }
};

} // namespace engine
