/*
 * Records a practice session, plays it back without the server and checks that the same world
 * comes out. The first test works at the level of connections: GameController::connect is set to a
 * recording connection, later to a replaying one, and digests taken after each commit are compared
 * between the runs. The second test saves the messages alone and plays them through ReplayManager.
 * In both, the server and the recorded client are gone before the replay starts, so whatever is
 * seen then comes from the recording.
 */
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/session/CommandHandler.h"
#include "client/session/recording/RecordedConnections.h"
#include "client/session/recording/ReplayManager.h"
#include "schema/Messages.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

namespace
{

// One number for the whole world after every commit: what there is, how it is and exactly where.
class Digests
{
public:
    // In order of arrival, so comparing two lists by position also shows at which commit two
    // worlds part.
    std::vector<uint64_t> all;
    // Members are built in order of declaration, so the list exists before a commit can reach
    // OnCommit.
    engine::Connection commits = MessageBroker::Current().Subscribe(this, &Digests::OnCommit);

private:
    void OnCommit(const MessagePayload<Protocol::Changes::FinalizeCommit>&)
    {
        // Sorted by instance id, so that the order in which the scene tree is walked has no
        // influence on the digest.
        std::map<uint64_t, std::string> views;
        engine::Runtime::Current().sceneRoot().ForEach<InstancedObject>(engine::Inactive::Include,
            [&](InstancedObject& view)
            {
                // What is held sways with the hand, which begins by chance.
                engine::Vector3 at = view.parent() ? view.parent()->position() : view.position();
                // Height is left out. The parent's name is included, so a thing that passes to
                // another holder on the same spot still changes the text.
                views[view.instanceId()] =
                    fmt::format("{} {} {} {}", view.fullName(), at.x, at.z, view.parent() ? view.parent()->name() : "");
            });
        uint64_t digest = 14695981039346656037u;
        // Xor and multiplication depend on the order of the letters, and unsigned overflow simply
        // wraps. The cast keeps bytes above 127 from being sign-extended where char is signed.
        for (auto& [id, text] : views)
            for (char letter : text + std::to_string(id))
                digest = (digest ^ uint8_t(letter)) * 1099511628211u;
        all.push_back(digest);
    }
};

} // namespace

TEST(Replay, ARecordedSessionGivesTheSameWorldAfterEveryCommit)
{
    engine::TemporaryDataFolder folder;
    auto recording = std::make_shared<SessionRecording>();
    std::vector<uint64_t> played;
    TilePosition end;
    // Looks the player up at each call, because three clients follow one another here and a kept
    // pointer would belong to the first.
    auto self = [] { return Game::PlayerManager::Current().selfPlayer(); };
    {
        practice::PracticeServer server(PracticeSettings());
        Client client;
        GameController::connect = Recorded<RecordingConnection>(recording);
        client.Enter(server);
        ASSERT_TRUE(client.Until([&] { return client.session(); }));
        // Has to listen before the join is complete, or the first commits would be missing from
        // the list.
        Digests digests; // after the session's own handlers
        ASSERT_TRUE(client.UntilJoined());
        TilePosition start = self()->gridPosition();
        client.program.runtime.Find<IClientCmdHandler>()->PlayerMove(
            start + TilePosition(3, 2), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
        ASSERT_TRUE(client.Until([&] { return !self()->isMoving() && self()->arrivedDestOnServer(); }));
        end = self()->gridPosition();
        // Without this a walk that never began would pass, since a player who stands still is not
        // moving either.
        EXPECT_NE(end, start);
        played = digests.all;
    }
    auto file = engine::DataFolder() / "test.recording";
    ASSERT_TRUE(recording->Save(file));
    auto loaded = SessionRecording::Load(file);
    ASSERT_TRUE(loaded);
    // Both sizes are worked out before the loop starts: a file of 5000 bytes is cut to 4999, then
    // to 0. The good copy was loaded earlier and is not touched.
    for (uintmax_t size : {std::filesystem::file_size(file) - 1, uintmax_t(0)})
    {
        std::filesystem::resize_file(file, size);
        EXPECT_FALSE(SessionRecording::Load(file)) << size;
    }

    // The address leads nowhere because the connection comes from the recording. Each call gets
    // its own copy, so one replay cannot use up what the next one needs.
    auto begin = [&](Client& client)
    {
        GameController::connect = Recorded<ReplayConnection>(std::make_shared<SessionRecording>(*loaded));
        GameController::Enter("nowhere", "somebody", "");
        while (!client.program.runtime.Find<ReplayConnection>())
            client.program.runtime.Frame(0.1);
    };
    {
        Client client;
        begin(client);
        Digests digests;
        // Frames of the recorded lengths, so that time passes in the same steps as when it was
        // played.
        for (const auto& frame : loaded->frames)
            client.program.runtime.Frame(frame.seconds);
        EXPECT_EQ(self()->gridPosition(), end);
        // The replay may bring more commits than were counted, and only the common beginning is
        // compared. The check comes first because resize would fill a shorter list with zeros.
        ASSERT_GE(digests.all.size(), played.size());
        digests.all.resize(played.size());
        EXPECT_EQ(digests.all, played);
    }

    // A machine that draws other frames takes as long.
    Client client;
    begin(client);
    Digests digests;
    // If 12 seconds were recorded, some commits must still be missing after 6, and none after
    // 12.1. Only their number and the final place are compared here, not the digests.
    double length = 0;
    for (const auto& frame : loaded->frames)
        length += frame.seconds;
    client.Frames(length / 2);
    EXPECT_LT(digests.all.size(), played.size());
    client.Frames(length / 2 + 0.1);
    EXPECT_GE(digests.all.size(), played.size());
    EXPECT_EQ(self()->gridPosition(), end);
}

TEST(Replay, WhatAServerSaidIsSeenAgainWithoutIt)
{
    engine::TemporaryDataFolder folder;
    auto recording = std::make_shared<SessionRecording>();
    auto self = [] { return Game::PlayerManager::Current().selfPlayer(); };
    TilePosition place;
    {
        practice::PracticeServer server(PracticeSettings());
        Client client;
        GameController::connect = Recorded<RecordingConnection>(recording);
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
        place = self()->gridPosition();
    }
    const auto file = engine::DataFolder() / "test.messages";
    ASSERT_TRUE(recording->SaveMessages(file));

    Client client;
    client.program.resources.AddFolder(file.parent_path());
    auto& replay = ReplayManager::Current();
    replay.PlaybackMsg("test.messages");
    EXPECT_TRUE(replay.HasOwnCharacter());
    GameController::Enter("replay", "replay", "");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(self()->gridPosition(), place);

    // resize_file fills the added bytes with zeros, which make up no message. The failed load
    // leaves the mode at playback until Inactivate is called.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) + 3);
    EXPECT_THROW(replay.PlaybackMsg("test.messages"), std::runtime_error);
    EXPECT_EQ(replay.mode(), ReplayManager::Mode::playback);
    replay.Inactivate();
    EXPECT_EQ(replay.mode(), ReplayManager::Mode::inactive);

    // Of one that was cut off while the world was still coming there is nothing to see.
    SessionRecording beginning = *recording;
    // A message that cannot be opened does not count as a commit and stays in.
    auto isCommit = [](const SessionRecording::Bytes& message)
    {
        auto opened = WSIOController::Open(message);
        return opened && opened->msg_as_Commit();
    };
    for (auto& frame : beginning.frames)
        std::erase_if(frame.received, isCommit);
    // One recording is empty, the other has everything but its commits. Both can be saved and
    // loaded without an exception, but neither offers a character of one's own.
    for (const SessionRecording& cut : {SessionRecording(), beginning})
    {
        ASSERT_TRUE(cut.SaveMessages(file));
        replay.PlaybackMsg("test.messages");
        EXPECT_FALSE(replay.HasOwnCharacter());
    }
}
