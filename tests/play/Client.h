#pragma once

#include "client/app/GameContent.h"
#include "client/session/GameController.h"
#include "engine/play/Program.h"
#include "engine/store/DataFolder.h"
#include "practice/PracticeServer.h"
#include "tests/play/MemoryServer.h"

inline practice::Settings PracticeSettings(const std::string& wishes = "")
{
    return {.content = BUILT_CONTENT "/content",
        .folder = std::filesystem::temp_directory_path() / "play-test",
        .wishes = wishes};
}

// A whole client, drawn off-screen and only where it looks itself, on a clock that the test turns.
class Client
{
public:
    Client();
    ~Client() { GameController::connect = connect; }

    // Starts a session on the server, as the lobby does.
    void Enter(const MemoryServer&, const std::string& token = "somebody", const std::string& joinToken = "");
    void Enter(const practice::PracticeServer& server);

    // Frames until the test is true; false when it takes so many seconds as only a fault does.
    bool Until(const std::function<bool()>& test, double longest = 60);
    void Frames(double seconds); // at once, so that no server on the network has time to answer

    void Key(std::string_view path, bool down); // "keyboard/a"

    bool UntilJoined(); // and the first commit is there
    std::string UntilNextScene();

    const std::string& scene() const { return program.runtime.sceneName(); }
    GameController* session() { return program.runtime.Find<GameController>(); }

    std::vector<std::string> scenes; // all that were loaded, in order

    bool inRealTime = false; // for what doesn't know the test's clock: the network and other programs

private:
    double WaitForFrame();

    engine::TemporaryDataFolder folder;
    GameController::Connect connect = GameController::connect; // tests may put another in its place

public:
    engine::Program program{engine::Options()};

private:
    GameContent content{program};
    engine::Connection frames;
    std::chrono::steady_clock::time_point lastFrame;
};
