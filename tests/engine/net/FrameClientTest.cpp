/*
 * Lets a scripted server send raw bytes and checks how the client cuts them into messages, each
 * led by a length of four bytes, highest first. It also checks the reason given when the stream
 * can't go on.
 */
#include "engine/net/FrameClient.h"

#include "tests/engine/net/ScriptedServer.h"
#include "tests/engine/net/WaitFor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using Guest = ScriptedServer::Guest;
using Bytes = ScriptedServer::Bytes;

// Collects messages until there are enough or the client has failed, and returns those that came,
// so callers have to check the number.
static std::vector<Bytes> Receive(FrameClient& client, size_t count)
{
    std::vector<Bytes> messages;
    WaitFor(
        [&]
        {
            for (auto& message : client.Take())
                messages.push_back(std::move(message));
            return messages.size() >= count || client.failure();
        });
    return messages;
}

TEST(FrameClient, CutsTheStreamIntoMessages)
{
    Bytes sent;
    ScriptedServer server(
        [&](Guest& guest)
        {
            // Four bytes of length and three of text. They are stored before the last message
            // leaves, so the test may look at them once all three have arrived.
            sent = guest.Read(7);
            guest.Write(std::string_view("\0\0", 2)); // a length that comes in two pieces
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            // The sizes are given because a plain literal would end at its first zero. The last
            // four bytes are 11 * 256 + 184, or 3000.
            guest.Write(
                std::string_view("\0\3abc\0\0\0\0\0\0\x0b\xb8", 13)); // two whole ones and the next one's length
            guest.Write(std::string(1500, 'x'));
            guest.Write(std::string(1500, 'y'));
            guest.Read(1);
        });
    FrameClient client("localhost", server.port);
    client.Send({'h', 'e', 'y'});

    auto messages = Receive(client, 3);
    ASSERT_EQ(messages.size(), 3);
    EXPECT_EQ(messages[0], (Bytes{'a', 'b', 'c'}));
    EXPECT_EQ(messages[1], Bytes{});
    EXPECT_EQ(messages[2].size(), 3000);
    EXPECT_EQ(messages[2].back(), 'y');
    EXPECT_EQ(sent, (Bytes{0, 0, 0, 3, 'h', 'e', 'y'}));
}

TEST(FrameClient, TellsWhyItEnded)
{
    // The first length is too large to accept, and the second promises five bytes where two
    // follow.
    struct
    {
        std::string_view answer;
        const char* failure;
    } const cases[] = {{{"\xff\xff\xff\xff", 4}, "announced"}, {{"\0\0\0\5ab", 6}, "End of file"}};
    for (auto& [answer, failure] : cases)
    {
        ScriptedServer server([&](Guest& guest) { guest.Write(answer); });
        FrameClient client("localhost", server.port);
        EXPECT_TRUE(Receive(client, 1).empty());
        ASSERT_TRUE(client.failure());
        EXPECT_THAT(client.failure()->text, testing::HasSubstr(failure));
        EXPECT_TRUE(client.everOpen());
    }
}
