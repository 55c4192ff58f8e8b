/*
 * Checks how MessageQueue holds changes back until a commit, publishes them through the broker in
 * order and passes leftover instance ids on for recycling; CommitSerializer is tested separately
 * at the end. A Listener writes down what it hears, and its during hook lets a test act from
 * inside a handler. The fixture collects the recycled ids and the log, where failures of handlers
 * end up.
 */
#include "client/protocol/broker/MessageQueue.h"

#include "client/contracts/FrameCounter.h"
#include "client/protocol/serialization/CommitSerializer.h"
#include "engine/base/Log.h"
#include "schema/Build.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using testing::ElementsAre;

namespace
{

struct Change
{
    std::string name;
};

// Writes down what it is told.
struct Listener
{
    void OnOpening(const MessagePayload<InitializeCommit>&) { heard.push_back("opening"); }
    void OnChange(const MessagePayload<Change>& message)
    {
        // Written down before the hook runs, so that a record whose handler throws still shows up.
        heard.push_back(message.What.name);
        if (during)
            during(message);
    }
    void OnClosing(const MessagePayload<FinalizeCommit>&) { heard.push_back("closing"); }
    void Hear(MessageBroker& broker) { changes = broker.Subscribe(this, &Listener::OnChange); }

    std::function<void(const MessagePayload<Change>&)> during;
    std::vector<std::string> heard;
    // Held by the listener, so that the subscription ends together with it.
    engine::Connection changes;
};

} // namespace

class MessageQueueTest : public testing::Test
{
protected:
    // The order of these members matters: the queue uses the broker and the list of ids and has to
    // be destroyed before them.
    MessageBroker broker;
    std::vector<uint64_t> recycled;
    MessageQueue queue{broker, [this](uint64_t id) { recycled.push_back(id); }};
    Listener listener;
    engine::LogCapture log;
};

TEST_F(MessageQueueTest, PublishesACommitInOrderAndOnlyThen)
{
    // OnChange is given twice on purpose; each change must still be heard once.
    auto subscriptions = broker.Subscribe(&listener, &Listener::OnOpening, &Listener::OnChange, &Listener::OnChange,
        &Listener::OnClosing); // once is enough
    uint32_t ticks = FrameCounter::ticks();

    queue.AddChange(Change{"one"});
    // Skips the queue, so it is heard before the older change and without a commit, and it doesn't
    // advance the tick.
    queue.AddChange(Change{"at once"}, Delivery::AtOnce);
    queue.AddChange(Change{"two"});
    // The end is queued like any change and keeps its place, while the opening is handed to
    // CommitChanges and goes out before everything queued.
    queue.AddChange(FinalizeCommit{});
    EXPECT_THAT(listener.heard, ElementsAre("at once"));
    EXPECT_EQ(FrameCounter::ticks(), ticks);

    queue.CommitChanges(InitializeCommit{});
    EXPECT_THAT(listener.heard, ElementsAre("at once", "opening", "one", "two", "closing"));
    // One commit is one tick, however many records it publishes.
    EXPECT_EQ(FrameCounter::ticks(), ticks + 1);
    EXPECT_TRUE(log.lines().empty());
}

TEST_F(MessageQueueTest, RecyclesWhatIsLeftWithoutAPlace)
{
    listener.during = [](const MessagePayload<Change>& message)
    {
        // Ids left by one record can be claimed by a later one of the same commit. 7 is added
        // twice but counts once, so a single removal clears it and only 8 remains to be recycled.
        if (message.What.name == "leave")
            for (uint64_t id : {7, 8, 7})
                message.Context.AddDanglingInstance(id);
        else
            EXPECT_TRUE(message.Context.RemoveDanglingInstance(7));
    };
    listener.Hear(broker);
    queue.AddChange(Change{"leave"});
    queue.AddChange(Change{"take in"});
    queue.CommitChanges();
    // The second commit is empty and must not recycle 8 again.
    queue.CommitChanges();
    EXPECT_THAT(recycled, ElementsAre(8));
}

TEST_F(MessageQueueTest, AFailureCostsOneRecordOnly)
{
    listener.during = [](const MessagePayload<Change>& message)
    {
        // Both records leave 5 behind, the bad one before it throws, and it must be recycled just
        // once.
        message.Context.AddDanglingInstance(5);
        if (message.What.name == "bad")
            throw std::runtime_error("cannot be");
    };
    listener.Hear(broker);
    queue.AddChange(Change{"bad"});
    // A record without handlers is logged and the queue goes on to the next.
    queue.AddChange(FinalizeCommit{}); // which nobody hears
    queue.AddChange(Change{"good"});
    queue.CommitChanges();
    EXPECT_THAT(listener.heard, ElementsAre("bad", "good"));
    EXPECT_THAT(recycled, ElementsAre(5));
    EXPECT_TRUE(log.Has("cannot be"));
    EXPECT_TRUE(log.Has("No handlers found for message:'Protocol::Changes::FinalizeCommit"));
}

// Handlers end sessions, and with them all subscriptions.
TEST_F(MessageQueueTest, HandlersMayComeAndGoWhileARecordIsPublished)
{
    Listener second, third, late;
    auto gone = std::make_unique<Listener>();
    // While the first handler runs, it ends its own subscription, destroys a listener whose turn
    // is still to come and adds a new one. The broker must neither call the destroyed listener nor
    // skip those that remain.
    listener.during = [&](const MessagePayload<Change>&)
    {
        listener.changes.Disconnect();
        gone.reset();
        late.Hear(broker);
    };
    // Ends all subscriptions in the middle of the first record, which is why nobody hears the
    // second.
    third.during = [&](const MessagePayload<Change>&) { broker.Dispose(); };
    // Handlers are called in the order of subscription, so the first one acts before the others
    // have had their turn and third comes after second.
    for (Listener* each : {&listener, gone.get(), &second, &third})
        each->Hear(broker);

    queue.AddChange(Change{"a"});
    queue.AddChange(Change{"b"});
    queue.CommitChanges();
    EXPECT_THAT(listener.heard, ElementsAre("a"));
    EXPECT_THAT(second.heard, ElementsAre("a"));
    EXPECT_THAT(third.heard, ElementsAre("a"));
    EXPECT_TRUE(late.heard.empty()); // the broker was emptied before its turn

    // An emptied broker accepts new subscriptions.
    late.Hear(broker);
    queue.AddChange(Change{"c"});
    queue.CommitChanges();
    EXPECT_THAT(late.heard, ElementsAre("c"));
}

TEST(CommitSerializer, ReadsWhatActionACommitAnswers)
{
    using namespace Protocol::Serialization;
    using Error = zell::servermsg::EActionError;
    auto read = [](const zell::servermsg::CommitT& commit)
    {
        auto message = schema::OpenServerMessage(schema::ServerMessage(commit));
        // Returns a copy of the context, as the message and the decoded record don't outlive this
        // call.
        return *CommitSerializer::DeserializeInitialization(*message->msg_as_Commit()).reactionContext;
    };
    // Without meta there is no blessing, which is -1; with meta whose blessing is left unset the
    // value is 0, as checked below.
    EXPECT_EQ(read({}).blessingId, -1);

    struct Case
    {
        Error error;
        int32_t type;
        ActionFailureReason reason;
        ActionType action;
    };
    // Error and type are translated independently of each other. Some known errors have no reason
    // of their own, such as no_knowledge, which gives NONE. The bare numbers 21 and 99 show the
    // fallbacks: GENERAL for the error and NONE for the type, without an exception.
    for (auto [error, type, reason, action] : {
             Case{Error::lack_of_stamina, 7, ActionFailureReason::LOW_STAMINA, ActionType::ACTION},
             Case{Error::no_knowledge, 31, ActionFailureReason::NONE, ActionType::ACTION},
             Case{Error::general_error, 2, ActionFailureReason::GENERAL, ActionType::NONE},
             Case{Error::color_saturated, 29, ActionFailureReason::COLOR_SATURATED, ActionType::PLAYER_REPORT},
             Case{Error(21), 99, ActionFailureReason::GENERAL, ActionType::NONE},
         })
    {
        zell::servermsg::CommitT commit;
        commit.meta = std::make_unique<zell::servermsg::ActionMetaT>();
        commit.meta->error = error;
        commit.meta->type = type;
        commit.meta->actor_first_name = {'A', 'n'};
        ReactionContext context = read(commit);
        EXPECT_EQ(context.error, reason) << int(error);
        EXPECT_EQ(context.type, action) << type;
        EXPECT_EQ(context.actorFirstName, "An");
        EXPECT_EQ(context.blessingId, 0);
    }
}

TEST(CommitSerializer, ReadsRefusals)
{
    auto read = [](int reason)
    {
        zell::servermsg::JoinRejectedT refusal;
        refusal.reason = zell::servermsg::ERejectionReason(reason);
        auto message = schema::OpenServerMessage(schema::ServerMessage(refusal));
        return Protocol::Serialization::CommitSerializer::Deserialize(*message->msg_as_JoinRejected()).reason;
    };
    EXPECT_EQ(read(0), ERejectionReason::ConflictSession);
    EXPECT_EQ(read(3), ERejectionReason::ServerFull);
    EXPECT_EQ(read(9), ERejectionReason::ClanDiedOut);
    // Unlike an unknown action error, an unknown reason has no fallback and throws; 9 is the last
    // one accepted.
    EXPECT_THROW(read(10), std::invalid_argument);
}
