/*
 * Sends one client through 100 sessions that are cut off at varied moments and compares what is
 * alive after the tenth with what is alive after the last. The first ten give whatever is loaded
 * once and then kept time to settle, so that growth after them points to something a session has
 * left behind.
 */
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>
#include <malloc.h>
#include <random>

#if defined(__has_feature) && __has_feature(address_sanitizer)
extern "C" size_t __sanitizer_get_current_allocated_bytes();
// The sanitizer brings its own allocator, so the C library's figures would not show what the
// program has allocated.
static size_t UsedMemory() { return __sanitizer_get_current_allocated_bytes(); }
#else
static size_t UsedMemory() { return mallinfo2().uordblks; }
#endif

static int ThreadCount()
{
    // Linux keeps one directory here for each thread of the process.
    return int(
        std::distance(std::filesystem::directory_iterator("/proc/self/task"), std::filesystem::directory_iterator()));
}

// What a session could leave behind.
struct Left
{
    int64_t objects;
    int views, threads, deathListeners;

    explicit Left(Client& client)
        : objects(client.program.runtime.liveObjects()),
          views(client.program.runtime.Count<InstancedObject>()),
          threads(ThreadCount()),
          deathListeners(HumanoidController::selfDeathEvent.count())
    {
    }
    // The comparison takes in each field by itself, but a new one must also be filled in the
    // constructor and printed below.
    bool operator==(const Left&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Left& left)
    {
        return out << left.objects << " objects, " << left.views << " views, " << left.threads << " threads, "
                   << left.deathListeners << " listeners";
    }
};

TEST(ManySessions, LeaveNothingBehind)
{
    practice::PracticeServer server(PracticeSettings());
    Client client;
    // The fixed seed makes each run of the test cut its sessions in the same places.
    std::mt19937 random(5);
    std::optional<Left> afterTen;
    size_t memory = 0;
    int lived = 0;
    for (int session = 1; session <= 100; session++)
    {
        engine::LogCapture log; // each drop is a warning
        // Half of them are cut off while the world arrives, the others some time later.
        bool early = random() % 2;
        server.Behave({.cutAfter = early ? std::optional(int(random() % 600)) : std::nullopt});
        int framesToLive = int(random() % 30) + 1;
        // The wait below counts scenes, so those of the last session have to go first.
        client.scenes.clear();
        client.Enter(server);
        bool joined = false;
        ASSERT_TRUE(client.Until(
            [&]
            {
                auto* players = Game::PlayerManager::CurrentOrNone();
                joined |= players && players->selfPlayer();
                // The countdown starts with the first check that finds the player, and that check
                // counts: from 3, the third one closes the connection. After that the number is
                // negative, so it is closed only once.
                if (joined && --framesToLive == 0)
                    client.program.runtime.Find<IRemoteIOHandle>()->CloseConnection();
                return client.scenes.size() == 2;
            }))
            << session;
        lived += joined;
        ASSERT_TRUE(client.scene() == "tempLobby" || client.scene() == "rejected") << client.scene();
        client.Frames(0.1);

        MessageQueue queue(MessageBroker::Current(), [](uint64_t) {});
        MessageContext context;
        // The result must be 0 even for a message that ends each commit in play, so no subscriber
        // of the session may remain.
        EXPECT_EQ(MessageBroker::Current().Publish(Protocol::Changes::FinalizeCommit{}, queue, context), 0);
        EXPECT_EQ(Game::ServiceLocator::Get<Game::Services::IPlayerService>(), nullptr);
        if (session == 10)
        {
            afterTen.emplace(client);
            memory = UsedMemory();
        }
    }
    // If nearly all sessions were cut off before the player arrived, the comparison below would
    // say little about real play.
    EXPECT_GT(lived, 30);
    EXPECT_EQ(Left(client), *afterTen);
    EXPECT_EQ(Left(client).views, 0);
    EXPECT_LT(double(UsedMemory()), double(memory) * 1.05); // the server in this process has its ups and downs
}
