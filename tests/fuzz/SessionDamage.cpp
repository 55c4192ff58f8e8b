// The whole client against a server that has lost its mind: the messages of a session on the practice server come
// altered, twice, late or not at all. The client must not crash, must not hang, and a player can always leave.
//     fuzz_session [SECONDS [SEED RECORDING]]
// Each session says how to play it again, then with its log.

#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/recording/RecordedConnections.h"
#include "engine/base/Guarded.h"
#include "schema/Messages.h"
#include "tests/fuzz/Damage.h"
#include "tests/play/Client.h"

#include <charconv>

namespace
{

// Plays the recording, with little damage until the own character is there: more would end the session at once.
class DamagedConnection : public ReplayConnection
{
public:
    // Must be set before the first frame or message, as both use it without a check. Play does so
    // before InitClient.
    std::unique_ptr<Damage> damage;

    void OnFrame() override
    {
        // The recorded messages of the frame come first; what is made up follows them, and only
        // once the own character exists.
        ReplayConnection::OnFrame();
        if (!IsJoined())
            return;
        // Adds 0 to 7 altered messages per frame, taken from anywhere in the recording and so out
        // of their order.
        for (int more = damage->Below(8); more > 0; more--)
            Hear(damage->Apply(damage->Any()));
        if (damage->Chance(4))
            Hear(damage->Invent());
        if (damage->Chance(4))
            Hear(commit);
    }

protected:
    void Receive(std::span<const uint8_t> message) override
    {
        Damage::Bytes bytes(message.begin(), message.end());
        // Read once, so that all three draws below use the same odds even if the message itself
        // brings the character. Before joining each mishap strikes one message in 400, afterwards
        // one in 8.
        const int calm = IsJoined() ? 8 : 400;
        if (damage->Chance(calm))
            return;
        // The extra copy is whole, while the one after it may be altered: a message can thus
        // arrive first right and then wrong.
        if (damage->Chance(calm))
            Hear(bytes);
        Hear(damage->Chance(calm) ? damage->Apply(bytes) : bytes);
    }

private:
    static inline const Damage::Bytes commit{uint8_t(zell::servermsg::Message::Commit)};

    // There may be no player manager yet, and a manager may not have its own player yet; both
    // count as not joined.
    static bool IsJoined()
    {
        auto* players = Game::PlayerManager::CurrentOrNone();
        return players && players->selfPlayer();
    }

    void Hear(std::span<const uint8_t> message)
    {
        // Calls the base class by name. The virtual Receive of this class would damage the added
        // messages a second time and could drop them. Each message has its own guard, apart from
        // those before and after it.
        engine::Guarded("a message", [&] { ReplayConnection::Receive(message); });
    }
};

} // namespace

static SessionRecording Record()
{
    auto recording = std::make_shared<SessionRecording>();
    practice::PracticeServer server(PracticeSettings());
    Client client;
    // Set after the client is made, because a client notes the connect function it finds and puts
    // it back when destroyed. Set earlier, the recorder itself would be noted and stay in place
    // for the sessions that follow.
    GameController::connect = Recorded<RecordingConnection>(recording);
    client.Enter(server);
    if (!client.UntilJoined())
        throw std::runtime_error("no session on the practice server");
    auto& commands = *client.program.runtime.Find<IClientCmdHandler>();
    // Wishes, talk and walking give the recording a variety of messages; Damage can draw only on
    // what was heard here.
    for (const char* wish : {"give basket", "give bread", "give axe_stone"})
        commands.ConsoleCommand(wish);
    commands.PlayerSay("hello");
    // Taken once, so the three ways are offsets from the starting place and not from wherever the
    // last walk ended.
    engine::Vector2 place(Game::PlayerManager::Current().selfPlayer()->gridPosition());
    for (engine::Vector2 way : {engine::Vector2(3, 0), engine::Vector2(0, 3), engine::Vector2(-3, -3)})
    {
        commands.PlayerMove(place + way, ENeighbourGrid::None, IClientCmdHandler::Dismount::No);
        // A test that is true at once makes Until run exactly one frame, in real time here. 120 of
        // them leave the server about two seconds; Frames would rush through without waiting for
        // it.
        for (int frames = 0; frames < 120; frames++)
            client.Until([] { return true; });
    }
    return std::move(*recording);
}

// What a player does who understands nothing of it.
static void Fumble(Client& client, Damage& damage)
{
    engine::Input& input = client.program.input;
    engine::Vector2 point(damage.Below(1280), damage.Below(720));
    input.MouseMoved(point, {1, 0});
    // Pressing and releasing are drawn alike, so a button or key may stay down for several frames
    // or be released without having been pressed.
    input.MouseButton(engine::PointerButton::Left, damage.Chance(2));
    // Not every place has a key, so the pointer is tested before use.
    if (int place = damage.Below(256); input.key(place) && damage.Chance(2))
        input.Key(place, damage.Chance(2));
}

static bool Play(const SessionRecording& recording, unsigned seed)
{
    Client client;
    // The player and the connection start from the same seed but draw from separate sources. The
    // number of messages damaged in a frame therefore doesn't shift what the player does.
    Damage player(recording, seed);
    auto shared = std::make_shared<SessionRecording>(recording);
    // Captures locals by reference and is meant for this call only; the client's destructor puts
    // the former function back.
    GameController::connect = [&](engine::SceneObject& carrier, const std::string& address, auto accepted)
    {
        auto& connection = carrier.Add<DamagedConnection>();
        connection.recording = shared;
        connection.damage = std::make_unique<Damage>(*shared, seed);
        connection.InitClient(accepted, address);
    };
    GameController::Enter("nowhere", "somebody", "");
    // Goes on for 300 frames, about five seconds, after the recording has ended, and stops early
    // when a second scene shows that the session is over.
    for (size_t frame = 0; frame < recording.frames.size() + 300 && client.scenes.size() < 2; frame++)
    {
        // Recorded frames keep their own length, so the messages meet the client's clock at the
        // pace at which they were recorded.
        client.program.runtime.Frame(frame < recording.frames.size() ? recording.frames[frame].seconds : 1.0 / 60);
        Fumble(client, player);
    }
    // If the damage hasn't ended the session, the player leaves by himself. Ten seconds of the
    // client's time must then suffice to get out of the game scene.
    if (client.scenes.size() < 2 && client.session())
        client.session()->QuitSession();
    client.Frames(10);
    return client.scene() != "game";
}

int main(int count, char** arguments)
{
    using Clock = std::chrono::steady_clock;
    int seconds = count > 1 ? std::stoi(arguments[1]) : 60;
    unsigned seed = count > 2 ? unsigned(std::stoul(arguments[2])) : std::random_device()();
    std::filesystem::path file = count > 3 ? arguments[3] : "build/session.recording";

    // Without a third argument the file is recorded anew and overwritten. Repeating a session
    // needs the file as well as the seed, since another recording would give the same draws other
    // messages.
    if (count <= 3 && !Record().Save(file))
        return fmt::print("The recording can't be written to {}\n", file.string()), 1;
    // A new recording is read back too, so the first play and its repetition start from the same
    // file.
    auto recording = SessionRecording::Load(file);
    if (!recording)
        return fmt::print("{} is no recording\n", file.string()), 1;
    for (auto end = Clock::now() + std::chrono::seconds(seconds); Clock::now() < end; seed++)
    {
        fmt::print("again with: {} 1 {} {}\n", arguments[0], seed, file.string());
        std::fflush(stdout);
        std::optional<engine::LogCapture> quiet; // there is much wrong with these messages
        // Naming a recording also shows the log, which is why the printed command does so.
        if (count <= 3)
            quiet.emplace();
        if (!Play(*recording, seed))
            return fmt::print("The player can't leave\n"), 1;
    }
}
