/*
 * Plays one whole life with the client's own connection and decoder against a practice server in
 * the same process. Bytes that arrive go through the serializer and the message queue to the
 * broker, which hands them to the methods of Session by the type of their payload. Session keeps
 * the last state of each person, so what it holds after the close is how the life ended.
 */
#include "practice/PracticeServer.h"

#include "client/core/text/StringManager.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/protocol/changes/ObjectUpdates.h"
#include "client/protocol/connection/WSIOController.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "schema/Build.h"

#include <gtest/gtest.h>

using namespace Protocol::Changes;

namespace
{

struct Session
{
    void OnNames(const MessagePayload<Data::UniqueNameIds>& message) { Data::StringManager::Initialize(message.What); }
    void OnConnected(const MessagePayload<Connected>& message) { self = message.What.playerInstanceId; }
    void OnHumanoid(const MessagePayload<HumanoidUpdate>& message) { people[message.What.instanceId] = message.What; }
    void OnObject(const MessagePayload<GenericObjectUpdate>& message) { names.insert(message.What.typeName); }

    uint64_t self = 0;
    std::map<uint64_t, HumanoidUpdate> people;
    std::set<std::string> names;
};

} // namespace

// The server says nothing that the client can't decode.
TEST(PracticeServer, IsUnderstoodByTheClient)
{
    practice::PracticeServer server({.content = BUILT_CONTENT "/content", .secondsAYear = 0.03});
    engine::extraAuthorities = server.authority();
    engine::Runtime runtime;
    engine::LogCapture log;
    // Names left by an earlier test could otherwise hide that this server sent none.
    Data::StringManager::Purge();

    MessageBroker broker;
    MessageQueue queue(broker, [](uint64_t) {});
    Protocol::Serialization::FlatBuffersSerializer serializer(queue);
    Session session;
    auto subscriptions =
        broker.Subscribe(&session, &Session::OnNames, &Session::OnConnected, &Session::OnHumanoid, &Session::OnObject);

    bool closed = false;
    auto& connection = engine::NewObject("connection").Add<WSIOController>();
    connection.InitClient(
        [&](bool accepted, auto&, IRemoteIOHandle& handle)
        {
            ASSERT_TRUE(accepted);
            handle.SetRecvServerMsgCB([&](auto&, auto& message) { serializer.Deserialize(*message); });
            handle.SetCloseCB([&](auto&, auto&) { closed = true; });
            zell::clientmsg::JoinT join;
            join.token = "somebody";
            join.timestamp = std::time(nullptr);
            handle.OutputBytes(schema::ClientMessage(join));
            handle.StartKeepAlive();
        },
        server.address());
    // The server ends the loop by closing the connection. A life from 14 to 60 takes 46 * 0.03 =
    // 1.38 seconds, and 6000 rounds of 10 ms give it about a minute.
    for (int i = 0; i < 6000 && !closed; i++) // a whole life
    {
        runtime.Frame(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }

    EXPECT_TRUE(closed);
    EXPECT_TRUE(session.names.contains("tree_oak"));
    // This has to come before the lookup with [], which would add an empty person for an unknown
    // id and so falsify the count below.
    ASSERT_TRUE(session.people.contains(session.self));
    EXPECT_EQ(session.people[session.self].status.deathReason, HumanoidStatus::DeathReason::Age);
    EXPECT_GE(session.people.size(), 3u); // with two companions
    EXPECT_NE(connection.latestRttMs(), IRemoteIOHandle::unknownRtt);
    for (auto& line : log.lines())
        EXPECT_NE(line.level, engine::LogLevel::Error) << line.text;
}
