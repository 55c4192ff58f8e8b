/*
 * Connects the engine's parts and turns the frame loop. The constructor registers the component
 * types and sets up what works without a display; OpenWindow adds window, controls, drawing and
 * the optional script. It must have succeeded before Run, which uses the window unchecked. Parts
 * join a frame by adding handlers to the runtime's input and draw, and the connections are kept as
 * members. Quit only notes an exit code, so the turn under way is still completed.
 */
#include "engine/play/Program.h"

#include "engine/base/Log.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/sound/RegisterSound.h"
#include "engine/ui/RegisterUi.h"

#include <thread>

namespace engine
{

// Set for the lifetime of a Program. Current() dereferences it unchecked, so it may only be called
// while one exists.
static Program* current = nullptr;
Program& Program::Current() { return *current; }

const std::vector<Option> Program::ownOptions{
    {"offscreen", "", "draw without a display"},
    {"size", "WIDTHxHEIGHT", "of the window, in points"},
    {"for", "SECONDS", "then end"},
    {"screenshot", "FILE", "take a picture of the last frame"},
    {"script", "FILE", "play by itself; engine/play/Script.h lists the commands"},
};

Program::Program(const Options& options) : options(options)
{
    current = this;
    RegisterDraw();
    RegisterUi();
    RegisterMotion();
    RegisterSound();
    ComponentType::Register<Overlay>();
    connections.push_back(runtime.input.Add([this] { http.Deliver(); }));
    runtime.buildScene = [this](const std::string& name, SceneObject& root) { templates.BuildScene(name, root); };
}

Program::~Program() { current = nullptr; }

bool Program::OpenWindow()
{
    WindowSettings settings;
    if (options.Has("offscreen"))
        settings.kind = WindowKind::Offscreen;
    // "800x600" sets both. Reading stops at the first mismatch, so "800" sets the width alone and
    // the height keeps its default.
    if (std::string size = options.Text("size"); !size.empty())
        std::sscanf(size.c_str(), "%dx%d", &settings.width, &settings.height);

    std::string error;
    window = Window::Open(settings, error);
    if (!window)
    {
        Log::Error("{}", error);
        return false;
    }
    // Fills the window with the background right away, before the first turn of the loop draws
    // anything.
    window->Clear(background);
    window->Present();
    events = std::make_unique<SdlInput>(input);
    connections.push_back(events->quitRequested.Add([this] { Quit(); }));
    connections.push_back(runtime.input.Add(
        [this]
        {
            input.BeginFrame(runtime.timeline.clock.unscaledTime());
            events->Poll();
        }));
    connections.push_back(runtime.draw.Add(
        [this]
        {
            window->Clear(background);
            Cameras::Draw();
        }));
    ui = std::make_unique<Ui>(input); // drawn over what the cameras see
    connections.push_back(input.keyPressed.Add([this](const KeyEvent& event) { ShowOverlay(event); }));
    if (options.Has("script"))
        script = std::make_unique<Script>(*this, options.Text("script"));
    return true;
}

void Program::ShowOverlay(const KeyEvent& event)
{
    // A key that is held down sends repeated events, which would make the overlay flicker.
    if (event.key.path() != "keyboard/f3" || event.repeated)
        return;
    // The first press creates the overlay; later ones switch the same object on and off.
    if (overlay)
        overlay->object().active(!overlay->object().active());
    else
        overlay = &Overlay::Show();
}

void Program::Quit(int code) { ownExitCode = code; }

int Program::Run()
{
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    const auto begin = Clock::now();
    // Without the option the end is infinite and the comparison below never holds.
    const double end = options.Number("for").value_or(INFINITY);
    // Gives the first frame a step of about 16 ms, where starting at begin would give almost none.
    auto last = begin - std::chrono::milliseconds(16);
    while (!ownExitCode)
    {
        auto now = Clock::now();
        runtime.Frame(Seconds(now - last).count(), std::chrono::system_clock::now());
        last = now;
        if (Seconds(now - begin).count() >= end)
            Quit();
        // An exit code means that this turn is the last one, so its picture is taken here, before
        // it is presented. A picture that can't be saved turns the exit code into 1.
        if (ownExitCode && options.Has("screenshot") && !window->Capture().SavePng(options.Text("screenshot")))
            ownExitCode = 1;
        window->Present();
        constexpr Seconds early(0.001); // a display that shows as many frames sets the beat itself
        // At 60 frames a second the next turn may start 16.7 - 1 = 15.7 ms after this one did.
        // When the work took longer, that moment has passed and the call returns at once.
        std::this_thread::sleep_until(now + Seconds(1.0 / frameRate) - early);
    }
    return *ownExitCode;
}

} // namespace engine
