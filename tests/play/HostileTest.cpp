/*
 * Sends a joined client messages with absurd contents and checks that it keeps running. SetUp
 * joins the practice server; each test then builds records, passes them to Say and ends with
 * Commit. The tests have no expectations of their own: the verdict falls in TearDown, which lets
 * more time pass, requires the game scene to be still there and then quits.
 */
#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/StringManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/base/Log.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

using namespace zell::servermsg;

// What tampered bytes can't bring about, as it takes a will. Whatever comes, the game goes on and the player can leave.
struct Hostile : testing::Test
{
    MemoryServer server{PracticeSettings()}; // honest, if it weren't for the test
    Client client;
    std::optional<engine::LogCapture> log;
    // It is raised before use, so the first thing gets 1073741825. Starting this high keeps new
    // ids clear of those in the world, as long as these are lower.
    uint64_t lastId = 1 << 30;

    void SetUp() override
    {
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
        log.emplace(); // there will be much to complain of
    }
    void TearDown() override
    {
        // The client needs time to take in what the test has sent; checked at once, the scene
        // would prove little.
        client.Frames(1);
        ASSERT_EQ(client.scene(), "game");
        client.session()->QuitSession();
        EXPECT_NE(client.UntilNextScene(), "");
        client.Frames(0.1);
        EXPECT_NE(client.scene(), "game");
    }

    template <typename Record>
    void Say(const Record& record)
    {
        server.Say(schema::ServerMessage(record));
    }
    void Commit() { Say(CommitT()); }
    uint64_t self() { return Game::PlayerManager::Current().selfPlayerId(); }
    // The player's grid place is encoded as an id, so a tile can be named as a parent just as a
    // container can.
    uint64_t here() { return IdentifierUtils::Encode(Game::PlayerManager::Current().selfPlayer()->gridPosition()); }
    static Instance Named(std::string_view name, uint64_t id, uint64_t parent)
    {
        return schema::InstanceRecord{uint16_t(Data::StringManager::StringId(name)), id, parent}.ToWire();
    }
    uint64_t Put(std::string_view name, uint64_t parent)
    {
        GenericObjectT thing;
        thing.instance = Named(name, ++lastId, parent);
        Say(thing);
        return lastId;
    }
    uint64_t Basket(uint64_t parent, std::vector<uint64_t> contents)
    {
        // The ids go only into the basket's list. The things keep the parent they were sent with,
        // so the two sides may contradict each other.
        GenericContainerT basket;
        basket.instance = Named("basket", ++lastId, parent);
        basket.contained = std::move(contents);
        Say(basket);
        return lastId;
    }
};

TEST_F(Hostile, HeapsOfThings)
{
    std::vector<uint64_t> stones;
    for (int i = 0; i < 3000; i++)
    {
        Put("stone", here());
        stones.push_back(Put("stone", 1)); // in nothing
    }
    // The list names each of the 3000 stones twice and ends with an id this test never gave out,
    // which makes 6001 entries.
    std::vector<uint64_t> twice = stones;
    twice.insert(twice.end(), stones.begin(), stones.end());
    twice.push_back(12345);
    Basket(here(), twice);
    Commit();
}

TEST_F(Hostile, ABasketInABasketInABasket)
{
    // Each round puts the previous basket into a new one, so the stone ends up 5000 deep. Code
    // that follows the contents by recursion would need as many nested calls.
    uint64_t inner = Put("stone", here());
    for (int i = 0; i < 5000; i++)
        inner = Basket(here(), {inner});
    Commit();
}

TEST_F(Hostile, NamesThatMeanSomething)
{
    // The name with a zero byte inside is given its length of 3, as it would otherwise end after
    // the "a".
    const std::string names[] = {"../../../../etc/passwd", "objects/../stone", "<color=red>", "{0,1000}", "\n\n",
        std::string(100000, 'a'), std::string("a\0b", 3), ".", ""};
    zell::UniqueNameIdsT table;
    for (size_t i = 0; i < std::size(names); i++)
    {
        table.names.push_back(names[i]);
        // Nine names take the ids 60000 to 60008, which still fit in 16 bits.
        table.ids.push_back(uint16_t(60000 + i));
    }
    Say(table);
    for (uint16_t id : table.ids)
    {
        GenericObjectT thing;
        thing.instance = schema::InstanceRecord{id, ++lastId, here()}.ToWire();
        Say(thing);
    }
    for (const std::string& name : names)
    {
        HumanoidT person;
        person.instance = Named("man", ++lastId, here());
        person.first_name = person.last_name = person.said_text = {name.begin(), name.end()};
        // The id rises by one each round, so this flag alternates from name to name.
        person.said_text_from_server = lastId % 2;
        Say(person);
        NotificationT notice;
        notice.format = notice.sound = person.first_name;
        Say(notice);
        groupchat::OwnerUpdatedT owner;
        owner.first_name = owner.last_name = owner.account_name = person.first_name;
        owner.state = name;
        Say(owner);
        groupchat::RecordAddedT line;
        line.said_text = person.first_name;
        Say(line);
        Commit();
    }
}

TEST_F(Hostile, CountsWithoutEnd)
{
    HumanoidT me;
    // The record carries the player's own id, so it changes the player's character and doesn't
    // bring in a stranger.
    me.instance = Named("man", self(), here());
    // One more year on either age would overflow an int, and 1e30 is a finite float far outside
    // the range of int.
    me.curr_age = me.max_age = std::numeric_limits<int>::max();
    me.max_food = me.max_health = me.max_stamina = me.curr_speed = 1e30f;
    me.path = std::make_unique<zell::PathT>();
    me.path->size = 60000;
    me.path->deltas.assign(30000, 0x55);
    for (int i = 0; i < 20000; i++)
    {
        me.buffs.push_back(std::make_unique<BuffT>());
        me.debuffs.push_back(std::make_unique<DebuffT>());
        me.compass.push_back(std::make_unique<CompassInfoT>());
    }
    Say(me);
    AgeRewardsT rewards;
    rewards.base_rewards.resize(20000);
    Say(rewards);
    AnimalT horse;
    horse.instance = Named("horse", ++lastId, here());
    // The same rider is listed 20000 times, and it is the player, who hasn't mounted anything.
    horse.riders.assign(20000, self());
    Say(horse);
    Commit();
}
