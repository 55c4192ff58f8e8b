/*
 * Runs the whole program without a visible window and moves it on only when a test asks. Until and
 * Frames both drive the runtime's frames: Frames always in fixed steps of 1/60 second, Until in
 * such steps or, with inRealTime, at the pace of the wall clock. Entering a practice server
 * switches to real time, as that server answers over the network. Each scene's name is noted as it
 * is built, and UntilNextScene relies on that list.
 */
#include "tests/play/Client.h"

#include "client/contracts/FrameCounter.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/net/Authorities.h"

#include <thread>

static constexpr double frame = 1.0 / 60;

Client::Client()
{
    std::string failure; // what is under the pointer is found by drawing it
    program.window = engine::Window::Open({.kind = engine::WindowKind::Offscreen}, failure);
    if (!program.window)
        throw std::runtime_error(failure);
    program.ui = std::make_unique<engine::Ui>(program.input);
    program.runtime.draw.RemoveAll(); // nobody looks at the whole
    frames =
        program.runtime.input.Add([this] { program.input.BeginFrame(program.runtime.timeline.clock.unscaledTime()); });
    program.input.LoadActions(program.resources.Read("input/actions.xml").value_or(""));
    // Noted before building, so the name is in the list even while the scene's own parts are
    // starting.
    program.runtime.buildScene = [this](const std::string& name, engine::SceneObject& root)
    {
        scenes.push_back(name);
        program.templates.BuildScene(name, root);
    };
}

void Client::Enter(const MemoryServer&, const std::string& token, const std::string& joinToken)
{
    GameController::Enter(MemoryServer::address, token, joinToken);
}

void Client::Enter(const practice::PracticeServer& server)
{
    inRealTime = true;
    engine::extraAuthorities = server.authority();
    GameController::Enter(server.address(), "somebody", "");
}

bool Client::Until(const std::function<bool()>& test, double longest)
{
    const engine::Clock& clock = program.runtime.timeline.clock;
    // The limit counts on the program's clock. In real time a slow machine may therefore take
    // longer than that by the wall.
    for (const double end = clock.realTime() + longest; clock.realTime() < end;)
    {
        program.runtime.Frame(inRealTime ? WaitForFrame() : frame);
        if (test())
            return true;
    }
    return false;
}

double Client::WaitForFrame()
{
    using Clock = std::chrono::steady_clock;
    std::this_thread::sleep_for(std::chrono::duration<double>(frame));
    constexpr double longest = 0.1; // a busy machine must not use up the time that the server has for an answer
    // After 0.4 seconds the program is told 0.1. The first call has no earlier frame and would
    // measure an enormous time, which the same limit catches.
    std::chrono::duration<double> passed = Clock::now() - std::exchange(lastFrame, Clock::now());
    return std::min(passed.count(), longest);
}

void Client::Frames(double seconds)
{
    for (; seconds > 0; seconds -= frame)
        program.runtime.Frame(frame);
}

void Client::Key(std::string_view path, bool down)
{
    // A path that belongs to no key does nothing and reports nothing.
    for (int place = 0; place < 256; place++)
        if (auto* key = program.input.key(place); key && key->path() == path)
            program.input.Key(place, down);
}

bool Client::UntilJoined()
{
    return Until(
        []
        {
            auto* players = Game::PlayerManager::CurrentOrNone();
            return players && players->selfPlayer() && FrameCounter::ticks() > 0;
        });
}

std::string Client::UntilNextScene()
{
    // Only scenes loaded after this call count. If none comes before Until gives up, the result is
    // empty.
    size_t before = scenes.size();
    Until([&] { return scenes.size() > before; });
    return scenes.size() > before ? scenes.back() : "";
}
