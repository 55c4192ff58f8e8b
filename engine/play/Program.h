#pragma once

#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/Window.h"
#include "engine/input/SdlInput.h"
#include "engine/net/HttpClient.h"
#include "engine/play/Options.h"
#include "engine/play/Overlay.h"
#include "engine/play/Script.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Ui.h"

namespace engine
{

// The running client: window, controls, content and scenes, and the loop that turns them.
class Program
{
public:
    static const std::vector<Option> ownOptions;
    explicit Program(const Options& options);
    ~Program();
    static Program& Current();

    bool OpenWindow(); // a failure is logged with what to do about it
    int Run();         // until somebody quits; returns the exit code
    void Quit(int exitCode = 0);
    const std::optional<int>& exitCode() const { return ownExitCode; } // none while it runs

    int frameRate = 60;                          // at most
    Color background{0.663f, 0.761f, 0.529f, 1}; // where nothing is drawn, such as before the first scene

    const Options options;
    std::unique_ptr<Window> window;
    Resources resources;
    Templates templates;
    Input input;
    HttpClient http;        // what the scene still needs when it ends is above it
    std::unique_ptr<Ui> ui; // none without a window
    Runtime runtime;
    Mixer mixer{runtime};

private:
    void ShowOverlay(const KeyEvent& event);

    std::unique_ptr<SdlInput> events;
    std::unique_ptr<Script> script;
    Ref<Overlay> overlay;
    std::vector<Connection> connections;
    std::optional<int> ownExitCode;
};

} // namespace engine
