/*
 * Feeds server messages to Decoded and checks which records come out, in what order and when.
 * Ordinary changes wait for the commit, while a refused join, the names and the technology nodes
 * don't. Each Keeper subscribes to one type of record, keeps what it gets and adds its label to
 * decoded.order, so it has to exist before anything is published.
 */
#include "Records.h"

#include "client/core/definitions/TechNodeDefBank.h"
#include "client/protocol/changes/BlessingUpdates.h"
#include "client/protocol/changes/ObjectUpdates.h"
#include "client/protocol/changes/TribeUpdates.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using namespace Protocol::Changes;
using namespace zell::servermsg;
using Order = std::vector<std::string>;

static ObjectRemovedT Removed(uint64_t id)
{
    ObjectRemovedT removed;
    removed.id = id;
    return removed;
}

TEST(Dispatch, ACommitPublishesItsBatchBetweenItsOpeningAndItsEnd)
{
    Decoded decoded;
    Decoded::Keeper<InitializeCommit> openings(decoded, "open");
    Decoded::Keeper<FinalizeCommit> ends(decoded, "end");
    Decoded::Keeper<Protocol::Changes::ObjectRemoved> removals(decoded, "removed");
    Decoded::Keeper<TribeUpdate> tribes(decoded, "tribe");
    Decoded::Keeper<BlessableUpdate> blessings(decoded, "blessings");

    decoded.Receive(Removed(1));
    VillageT village;
    // One village message yields two records, the tribe and then its blessings, and both keep
    // their place between the two removals.
    village.blessings = std::make_unique<zell::blessing::BlessableUpdateT>();
    // Milliseconds: 86'400'000 are the 24 hours expected below.
    village.time_until_millis = 86'400'000;
    decoded.Receive(village);
    decoded.Receive(Removed(2));
    // Nothing may be heard before the commit, not even the opening.
    EXPECT_EQ(decoded.order, Order());

    decoded.Commit();
    EXPECT_EQ(decoded.order, (Order{"open", "removed", "tribe", "blessings", "removed", "end"}));
    // Both ends of the batch share one context, so a listener can tie them together.
    EXPECT_EQ(openings.records[0].reactionContext, ends.records[0].reactionContext);
    EXPECT_EQ(tribes.records[0].TimeUntil.time_since_epoch(), std::chrono::hours(24));
}

TEST(Dispatch, ARefusedJoinPublishesAtOnceWhatCameBefore)
{
    Decoded decoded;
    Decoded::Keeper<InitializeCommit> openings(decoded, "open");
    Decoded::Keeper<Protocol::Changes::ObjectRemoved> removals(decoded, "removed");
    Decoded::Keeper<Protocol::Changes::JoinRejected> rejections(decoded, "rejected");
    // No commit will follow a refusal, so this removal would be stuck in the queue if the refusal
    // didn't release it. The keeper of openings proves that this happens without a commit being
    // opened.
    decoded.Receive(Removed(1));
    JoinRejectedT rejected;
    rejected.reason = zell::servermsg::ERejectionReason::server_full;
    decoded.Receive(rejected);
    EXPECT_EQ(decoded.order, (Order{"removed", "rejected"}));
    EXPECT_EQ(rejections.records[0].reason, Protocol::Changes::ERejectionReason::ServerFull);
}

// What later messages of the batch refer to can't wait for its commit.
TEST(Dispatch, NamesAndTechnologyNodesArriveAtOnce)
{
    Decoded decoded;
    Decoded::Keeper<Data::UniqueNameIds> names(decoded, "names");
    Decoded::Keeper<std::shared_ptr<Data::TechNodeDefBank>> banks(decoded, "nodes");

    zell::UniqueNameIdsT table;
    table.names = {"stone"};
    table.ids = {7};
    decoded.Receive(table);

    zell::tech::TechNodeDefinitionsT nodes;
    for (const char* id : {"fire", "pottery"})
    {
        nodes.definitions.push_back(std::make_unique<zell::tech::TechNodeDefT>());
        nodes.definitions.back()->id = id;
    }
    // On the wire a parent is only an id; the check at the end wants it resolved to the node
    // itself.
    nodes.definitions[1]->parents = {"fire"};
    decoded.Receive(nodes);

    EXPECT_EQ(decoded.order, (Order{"names", "nodes"}));
    EXPECT_EQ(names.records[0].ids, std::vector<int32_t>{7});
    // No level was set above, so the node is found under the default one.
    auto pottery = banks.records[0]->FindTechNodeDef(TechLevel::stone_age_1, "pottery", false);
    ASSERT_TRUE(pottery);
    EXPECT_EQ(pottery->parents().at(0)->id(), "fire");
}

TEST(Dispatch, SaysWhatItCannotUse)
{
    // Builds an envelope that names a kind but carries no payload, which the typed helpers
    // wouldn't produce, and returns the first line logged, or nothing if the log stays empty.
    auto logOf = [](zell::servermsg::Message kind)
    {
        flatbuffers::FlatBufferBuilder builder;
        builder.Finish(zell::CreateServerMsg(builder, kind));
        auto message = schema::OpenServerMessage(schema::Finished(builder));
        engine::LogCapture log;
        Decoded().serializer.Deserialize(*message);
        return log.lines().empty() ? "" : log.lines()[0].text;
    };
    // NONE is passed over in silence. A known kind without its payload is an error, and a number
    // without a name is printed as it is.
    EXPECT_EQ(logOf(Message::NONE), "");
    EXPECT_EQ(logOf(Message::GenericObject), "Error getting payload from server message of type GenericObject");
    EXPECT_EQ(logOf(Message::SamplePatches), "To be supported...");
    EXPECT_EQ(logOf(Message(200)), "Unknown message type received from server: '200'");

    engine::LogCapture log; // its answers have no payload and go another way
    Decoded().Receive(zell::KeepAlive(1));
    EXPECT_TRUE(log.Has("Unknown message type received from server: 'zell_KeepAlive'"));
}
