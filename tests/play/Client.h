#pragma once

#include "client/app/GameContent.h"
#include "client/session/GameController.h"
#include "engine/play/Program.h"
#include "engine/store/DataFolder.h"
#include "practice/PracticeServer.h"

inline practice::PracticeServer::Settings PracticeSettings()
{
    return {.content = BUILT_CONTENT "/content", .folder = std::filesystem::temp_directory_path() / "play-test"};
}

// A whole client, drawn off-screen and only where it looks itself, on a clock that the test turns.
class Client
{
public:
    Client();
    ~Client() { GameController::connect = connect; }

    // Starts a session on the server, as the lobby does.
    void Enter(const practice::PracticeServer& server, const std::string& token = "somebody");

    // Frames in real time until the test is true; false when it takes so long as only a fault does.
    bool Until(const std::function<bool()>& test, std::chrono::seconds longest = std::chrono::minutes(1));
    void Frames(double seconds); // at once, so that the server has no time to answer

    void Key(std::string_view path, bool down); // "keyboard/a"

    bool UntilJoined(); // and the first commit is there
    std::string UntilNextScene();

    const std::string& scene() const { return program.runtime.sceneName(); }
    GameController* session() { return program.runtime.Find<GameController>(); }

    std::vector<std::string> scenes; // all that were loaded, in order

private:
    engine::TemporaryDataFolder folder;
    GameController::Connect connect = GameController::connect; // tests may put another in its place

public:
    engine::Program program{engine::Options()};

private:
    GameContent content{program};
    engine::Connection frames;
};
