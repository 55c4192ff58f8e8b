/*
 * Tests the practice server from outside, with a player that speaks the protocol over a real
 * socket but has no engine and no picture. Player sends records and, while a test waits in Until,
 * sorts each message from the server into plain fields that the tests compare. Between two waits
 * these fields stand still, whatever the server does meanwhile. Books takes the place of the
 * accounts where a test wants to see who is let in and what a life brings home.
 */
#include "practice/PracticeServer.h"

#include "client/contracts/IdentifierUtils.h"
#include "engine/net/WebSocketClient.h"
#include "practice/Catalogue.h"
#include "schema/BitPacker.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"
#include "tests/engine/net/WaitFor.h"

#include <gtest/gtest.h>

using namespace zell::clientmsg;
using engine::WebSocketClient;
using Kind = zell::servermsg::Message;
using practice::PracticeServer;

namespace
{

practice::Settings Settings() { return {.content = BUILT_CONTENT "/content"}; }

// A player without a picture: it knows what the server has told.
class Player
{
public:
    // Connects and asks to join at once, without waiting for the connection to open. The time can
    // be set so that a test can come with a wrong one.
    explicit Player(const PracticeServer& server, std::string token = "somebody", int64_t time = std::time(nullptr))
        : socket({.extraAuthorities = server.authority()})
    {
        socket.Connect("wss://" + server.address());
        JoinT join;
        join.token = token;
        join.timestamp = time;
        Send(join);
    }

    template <typename Record>
    void Send(const Record& record)
    {
        socket.Send(schema::ClientMessage(record));
    }

    void Wish(const char* what)
    {
        DevCommandT wish;
        wish.cmd = what;
        Send(wish);
    }

    // Listens until the test is true.
    bool Until(const std::function<bool()>& test)
    {
        // Every round first hears all that has arrived and then asks the test. A state that is
        // overwritten within the same round is therefore never seen, so tests should wait for
        // something that lasts.
        return WaitFor(
            [&]
            {
                for (auto& bytes : socket.Take())
                    Hear(bytes);
                return test();
            });
    }
    bool Joined()
    {
        // The id alone isn't enough: the first commit comes after the world has been told, so
        // tests can count things and blocks right away.
        return Until([&] { return self != 0 && commits > 0; });
    }
    // Throws if the own character hasn't been heard of, so wait for Joined first.
    const zell::servermsg::HumanoidT& me() { return people.at(self); }
    // Somebody who stands on the ground has the tile, encoded as an id, for a parent.
    TilePosition place() { return *IdentifierUtils::Decode(Read(me().instance).parentId); }

    static schema::InstanceRecord Read(const zell::servermsg::Instance& instance)
    {
        return schema::InstanceRecord::FromWire(instance);
    }

    WebSocketClient socket;
    uint64_t self = 0;
    // Commits of both forms are counted, with and without an answer. Nonsense counts messages that
    // couldn't be opened, not those of a kind that Hear has no use for.
    int commits = 0, pongs = 0, blocks = 0, nonsense = 0;
    std::optional<zell::servermsg::ERejectionReason> refusal;
    bool lifeEnded = false;
    std::map<uint64_t, zell::servermsg::HumanoidT> people;
    // Ordered by id, so that rbegin gives the thing with the highest one, which some tests take
    // for the newest.
    std::map<uint64_t, schema::InstanceRecord> things;
    // Filled from blocks of 8 by 8 tiles with a byte for each row and a bit for each column,
    // lowest bit first: i = 10 is bit 2 of byte 1, the tile 2 to the right of the start and 1
    // further in y.
    std::unordered_map<TilePosition, bool, TilePositionHash> walkable;
    std::map<uint16_t, std::string> names;
    // Also holds what others did nearby, as actor_id tells, so the last answer needn't be one's
    // own.
    std::vector<zell::servermsg::ActionMetaT> answers;
    std::vector<std::string> chat;
    int soulPoints = 0, missions = 0, revivalCost = 0;
    zell::ERoomType room{};
    zell::objdef::ETechAge age{};

private:
    void Hear(const schema::Bytes& bytes)
    {
        // A commit without an answer and a keep-alive consist of their kind alone. They are no
        // complete records and have to be caught before the attempt to open them.
        if (bytes.size() == 1)
        {
            commits += bytes[0] == uint8_t(Kind::Commit);
            pongs += bytes[0] == uint8_t(Kind::zell_KeepAlive);
            return;
        }
        auto message = schema::OpenServerMessage(bytes);
        if (!message)
        {
            nonsense++;
            return;
        }
        if (auto* connected = message->msg_as_Connected())
        {
            self = connected->player_instance_id();
            // Otherwise me() would throw for a test that waits only for the id.
            EXPECT_TRUE(people.contains(self)) << "the own character comes first";
        }
        else if (auto* table = message->msg_as_zell_UniqueNameIds())
            for (uint32_t i = 0; i < table->names()->size(); i++)
                names[uint16_t(table->ids()->Get(i))] = table->names()->Get(i)->str();
        else if (auto* ground = message->msg_as_AreaOfSamples())
            blocks += ground->size()->x() > 0;
        else if (auto* passage = message->msg_as_PassMap())
            for (int i = 0; i < 64; i++)
                walkable[{passage->start_pos()->x() + i % 8, passage->start_pos()->y() + i / 8}] =
                    passage->land_bits()->Get(uint32_t(i / 8)) >> (i % 8) & 1;
        else if (auto* refused = message->msg_as_JoinRejected())
            refusal = refused->reason();
        else if (auto* person = message->msg_as_Humanoid())
            people[Read(*person->instance()).id] =
                std::move(*std::unique_ptr<zell::servermsg::HumanoidT>(person->UnPack()));
        else if (auto* object = message->msg_as_GenericObject())
            things[Read(*object->instance()).id] = Read(*object->instance());
        else if (auto* container = message->msg_as_GenericContainer())
            things[Read(*container->instance()).id] = Read(*container->instance());
        else if (auto* gone = message->msg_as_ObjectRemoved())
            things.erase(gone->id()), people.erase(gone->id());
        else if (auto* line = message->msg_as_groupchat_RecordAdded())
            chat.emplace_back(line->said_text()->begin(), line->said_text()->end());
        else if (auto* profile = message->msg_as_PlayerProfile())
            soulPoints = profile->soul_points();
        else if (auto* technology = message->msg_as_zell_tech_TechAgeUpdate())
            age = technology->age();
        else if (message->msg_as_zell_mission_MissionUpdate())
            missions++;
        else if (auto* offer = message->msg_as_ReviveOption())
            revivalCost = offer->sp_cost();
        else if (auto* environment = message->msg_as_PlayerEnvironment())
            room = environment->curr_room() ? environment->curr_room()->type() : zell::ERoomType::none;
        else if (message->msg_as_LifeStatistics())
            lifeEnded = true;
        else if (auto* commit = message->msg_as_Commit())
        {
            commits++;
            if (commit->meta())
                commit->meta()->UnPackTo(&answers.emplace_back());
        }
    }
};

} // namespace

TEST(PracticeServer, LetsAPlayerJoinWalkAndQuit)
{
    PracticeServer server(Settings());
    Player player(server);
    ASSERT_TRUE(player.Joined());
    EXPECT_EQ(player.blocks, 81);
    EXPECT_GT(player.things.size(), 100u);
    EXPECT_EQ(player.me().curr_age, 14);

    // A step to a neighbouring tile and back, which ends where it began.
    TilePosition start = player.place(), step(0, 0);
    // The last walkable neighbour wins. A tile that the server hasn't told of counts as blocked,
    // since [] adds it as false.
    for (TilePosition each : {TilePosition(1, 0), TilePosition(0, 1), TilePosition(-1, 0), TilePosition(0, -1)})
        step = player.walkable[start + each] ? each : step;
    std::vector<TilePosition> way{start, start + step, start};
    FollowPathT walk;
    walk.path_id = 7;
    walk.path = std::make_unique<zell::PathT>();
    walk.path->start = {start.x, start.y};
    // Counts the tiles with the start, so it is 3 for two steps.
    walk.path->size = 3;
    walk.path->deltas = schema::BitPacker::PackPathDeltas(way);
    player.Send(walk);
    // The path has to be seen before its end is awaited: the next condition is also true for
    // somebody who hasn't set out yet.
    EXPECT_TRUE(player.Until([&] { return player.me().path_id == 7 && player.me().path; }));
    EXPECT_TRUE(player.Until([&] { return !player.me().path; }));
    EXPECT_EQ(player.place(), start);

    player.Send(zell::KeepAlive(1));
    EXPECT_TRUE(player.Until([&] { return player.pongs == 1; }));

    player.Send(QuitT{});
    // The server closes the connection itself, and only after it has told of the end, which is why
    // the checks below don't wait.
    EXPECT_TRUE(player.Until([&] { return player.socket.failure().has_value(); }));
    EXPECT_TRUE(player.lifeEnded);
    EXPECT_EQ(player.me().death_reason, zell::objdef::EDeathReason::player_quit);
}

TEST(PracticeServer, ALifeCanBeTakenUpAgain)
{
    PracticeServer server(Settings());
    uint64_t first = 0;
    {
        // Both players go at the end of this block without a QuitT, so the server sees a broken
        // connection and not the end of a life.
        Player player(server);
        ASSERT_TRUE(player.Joined());
        first = player.self;
        // The same token while the first is still connected.
        Player twin(server);
        EXPECT_TRUE(twin.Until([&] { return twin.refusal.has_value(); }));
        EXPECT_EQ(twin.refusal, zell::servermsg::ERejectionReason::conflict_session);
    }
    std::optional<Player> player; // the connection is lost, not the life, as the server will soon notice
    do
    {
        // Until the server notices the loss, each attempt is refused as a conflict. A refused
        // player is of no more use, so emplace replaces it with a new connection.
        player.emplace(server);
        ASSERT_TRUE(player->Until([&] { return player->refusal || player->self; }));
    } while (player->refusal);
    EXPECT_EQ(player->self, first);
}

TEST(PracticeServer, ALifePasses)
{
    auto settings = Settings();
    // From 14 to 60 are 46 years, which makes 1.38 seconds.
    settings.secondsAYear = 0.03;
    PracticeServer server(settings);
    Player player(server);
    ASSERT_TRUE(player.Joined());
    EXPECT_TRUE(player.Until([&] { return player.lifeEnded; }));
    EXPECT_EQ(player.me().death_reason, zell::objdef::EDeathReason::old_age);
    EXPECT_EQ(player.me().curr_age, 60);
}

TEST(PracticeServer, MisbehavesWhenTold)
{
    using practice::Mischief;
    PracticeServer server(Settings());
    {
        // Each call replaces the mischief before it, so only what is named here is in force. The
        // blocks use different tokens because the server may not have noticed yet that the player
        // of the block before is gone.
        server.Behave({.refuse = 3});
        Player player(server);
        EXPECT_TRUE(player.Until([&] { return player.refusal && player.socket.failure(); }));
        EXPECT_EQ(player.refusal, zell::servermsg::ERejectionReason::server_full);
    }
    {
        server.Behave({.cutAfter = 5});
        Player player(server, "cut");
        EXPECT_TRUE(player.Until([&] { return player.socket.failure().has_value(); }));
        // The cut comes before the server has said who the player is.
        EXPECT_FALSE(player.self);
    }
    {
        server.Behave({.stall = true});
        Player player(server, "stalled");
        // The connection itself must open, or the silence that follows would prove nothing.
        ASSERT_TRUE(player.Until([&] { return player.socket.everOpen(); }));
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        EXPECT_TRUE(player.socket.Take().empty());
    }
    {
        server.Behave({.late = std::chrono::milliseconds(300)});
        // Taken before the player is made, since its constructor already connects.
        auto asked = std::chrono::steady_clock::now();
        Player player(server, "late");
        EXPECT_TRUE(player.Joined());
        EXPECT_GE(std::chrono::steady_clock::now() - asked, std::chrono::milliseconds(300));
    }
    {
        server.Behave({.garbage = true});
        Player player(server, "garbage");
        EXPECT_TRUE(player.Joined());
        // The unreadable messages come among the good ones and don't keep the player from joining.
        EXPECT_GT(player.nonsense, 0);
    }
}

// Also towards those who are there.
TEST(PracticeServer, KeepsBackWhatItHasToSay)
{
    PracticeServer server(Settings());
    Player player(server);
    ASSERT_TRUE(player.Joined());
    server.Behave({.stall = true});
    player.Wish("age 30");
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    // One round that only listens. Without it the age below would be the old one even if the
    // server had spoken, as nothing is heard outside of Until.
    player.Until([] { return true; });
    EXPECT_LT(player.me().curr_age, 30);
    server.Behave({});
    // What was held back still arrives once the server behaves.
    EXPECT_TRUE(player.Until([&] { return player.me().curr_age >= 30; }));
    server.Behave({.cutAfter = 0});
    EXPECT_TRUE(player.Until([&] { return player.socket.failure().has_value(); }));
}

TEST(PracticeServer, ShowsPlayersWhatOthersDo)
{
    PracticeServer server(Settings());
    Player one(server, "one"), other(server, "other");
    ASSERT_TRUE(one.Joined() && other.Joined());
    EXPECT_GT(one.missions, 0);

    PlayerSayT words;
    words.text = {'H', 'i'};
    one.Send(words);
    EXPECT_TRUE(other.Until([&] { return other.chat == std::vector<std::string>{"Hi"}; }));
    // Whoever speaks is heard in two ways, as a line of the chat and as the text of the character.
    EXPECT_EQ(other.people[one.self].said_text, words.text);

    one.Wish("give axe_stone");
    ASSERT_TRUE(other.Until([&] { return other.people[one.self].primary_held != 0; }));
    // A thing that is held has its holder for a parent, and its name is a number that the table of
    // names resolves.
    auto axe = other.things[other.people[one.self].primary_held];
    EXPECT_EQ(other.names[axe.nameId], "axe_stone");
    EXPECT_EQ(axe.parentId, one.self);

    int before = one.soulPoints;
    RequestBlessingT blessing;
    blessing.def_id = 1;
    one.Send(blessing);
    EXPECT_TRUE(one.Until([&] { return one.soulPoints < before; }));
    EXPECT_TRUE(one.Until([&] { return one.answers.back().blessing_id == 1; }));
    // An action is reported to those around as well, with the id of the one who did it.
    EXPECT_TRUE(other.Until([&] { return !other.answers.empty() && other.answers.back().blessing_id == 1; }));
    EXPECT_EQ(other.answers.back().actor_id, one.self);
    one.Send(PlayerPickUpT{}); // nothing
    EXPECT_TRUE(one.Until([&] { return one.answers.back().error == zell::servermsg::EActionError::general_error; }));
}

TEST(PracticeServer, TakesNoForbiddenCommands)
{
    using Error = zell::servermsg::EActionError;
    PracticeServer server(Settings());
    // The time 1000 is decades in the past.
    Player late(server, "late", 1000);
    EXPECT_TRUE(late.Until([&] { return late.refusal == zell::servermsg::ERejectionReason::invalid_timestamp; }));

    Player player(server);
    ASSERT_TRUE(player.Joined());
    auto answer = [&](const auto& command)
    {
        // An old answer would otherwise end the wait at once and be taken for the new one.
        player.answers.clear();
        player.Send(command);
        player.Until([&] { return !player.answers.empty(); });
        // Nothing is returned if no answer came in time, which equals none of the errors and so
        // fails the expectation.
        return player.answers.empty() ? std::nullopt : std::optional(player.answers[0].error);
    };
    PlayerNameT name;
    name.first_name = {'A'};
    EXPECT_EQ(answer(name), Error::none);
    EXPECT_EQ(answer(name), Error::general_error) << "it has one";
    BanPlayerT ban;
    ban.player_id = player.self;
    EXPECT_EQ(answer(ban), Error::require_owner_role) << "nobody bans his equals";

    // Stays in force for the commands below: switching hands is refused, but blessings are still
    // dealt with.
    EXPECT_EQ(answer(Suspend(true)), Error::none);
    EXPECT_EQ(answer(SwitchHeldT{}), Error::suspended);
    RequestBlessingT blessing;
    blessing.def_id = 1;
    blessing.cost_type = ERequestCostType::time_waited;
    EXPECT_EQ(answer(blessing), Error::not_enough_time);
    blessing.cost_type = ERequestCostType::ad_watched;
    EXPECT_EQ(answer(blessing), Error::none);
    EXPECT_EQ(answer(blessing), Error::general_error) << "a film pays once";

    DevCommandT mute;
    mute.cmd = "mute";
    EXPECT_EQ(answer(mute), Error::none);
    EXPECT_EQ(answer(PlayerSayT{}), Error::access_blocked);
}

TEST(PracticeServer, CallsBackWhoeverDiesAndKnowsRooms)
{
    auto settings = Settings();
    // Several wishes in one text, separated by semicolons. The first puts the character into a
    // small room, the others bring it to the point where a revival is offered.
    settings.wishes = "go 9 4;food 0;health 0";
    PracticeServer server(settings);
    Player player(server);
    ASSERT_TRUE(player.Joined());
    EXPECT_TRUE(player.Until([&] { return player.room == zell::ERoomType::small; }));
    ASSERT_TRUE(player.Until([&] { return player.revivalCost > 0; }));
    // The price is checked against the points from before the revival. Health and points arrive in
    // messages of their own, so each is waited for.
    int before = player.soulPoints;
    player.Send(Revive(ERequestCostType::soul_point));
    EXPECT_TRUE(player.Until([&] { return player.me().curr_health > 5; }));
    EXPECT_TRUE(player.Until([&] { return player.soulPoints == before - player.revivalCost; }));
    player.Wish("go 9 1");
    // Outdoors the message names no room, which Hear stores as none.
    EXPECT_TRUE(player.Until([&] { return player.room == zell::ERoomType::none; }));
}

TEST(PracticeServer, ATraitGivesWhatItSays)
{
    PracticeServer server(Settings());
    Player player(server);
    ASSERT_TRUE(player.Joined());
    const float before = player.me().max_health;
    RequestBlessingT strongHeart;
    strongHeart.def_id = 10;
    player.Send(strongHeart);
    EXPECT_TRUE(player.Until([&] { return player.me().max_health == before + 5; }));
    // The health exceeds the old maximum, so the trait has filled up what it added.
    EXPECT_TRUE(player.Until([&] { return player.me().curr_health > before; }));
}

TEST(PracticeServer, TheCompassLearnsANameThatTheHomeGetsLater)
{
    auto settings = Settings();
    // The hut has to be the last thing made, since it is found by its id being the highest.
    settings.wishes = "alone;go 20 20;put hut;go 20 18";
    PracticeServer server(settings);
    Player player(server);
    ASSERT_TRUE(player.Joined());
    const uint64_t hut = player.things.rbegin()->first; // the newest thing
    PlayerMarkT home;
    home.id = hut;
    home.mark = "setspawn";
    player.Send(home);
    ASSERT_TRUE(player.Until([&] { return !player.me().compass.empty(); }));
    PlayerNameT name;
    name.id = hut;
    name.first_name = {'N', 'e', 's', 't'};
    player.Send(name);
    // The home isn't marked a second time, so the entry in the compass must follow the name by
    // itself.
    EXPECT_TRUE(player.Until([&] { return player.me().compass[0]->name == name.first_name; }));
}

// Knows Ann.
struct Books : practice::Accounts
{
    // Asked again during a life: once banned is set, even Ann is no longer found, and the server
    // ends her life.
    std::optional<Player> Find(const std::string& token, const std::string& joinToken, int tribe) override
    {
        const Player ann{
            .account = 77, .tribe = 3, .techAge = "stone_age_5", .soulPoints = 4, .quests = {{"Gathering", 10, 0, 5}}};
        return token == "ann" && !banned ? std::optional(ann) : std::nullopt;
    }
    void BeginLife(const Player& player) override { lives++; }
    // Counts down before it stores the life, so lives being 0 doesn't yet mean that last is
    // complete.
    void EndLife(const Player& player, const Life& life) override
    {
        lives--;
        last = life;
    }
    void Ban(const Player& player) override { banned = true; }
    int FinishPart(const Player& player, const std::string& part) override { return 0; }
    bool Pay(const Player& player, int soulPoints) override { return true; }
    std::atomic<int> lives = 0;
    std::atomic<bool> banned = false;
    Life last; // read it once the player has been told of the end
};

TEST(PracticeServer, PickingBerriesMovesTheQuestAndMakesNothing)
{
    // The settings hold only a pointer to it, so it is declared before the server and thereby
    // outlives it.
    Books books;
    auto settings = Settings();
    settings.accounts = &books;
    settings.wishes = "alone;go 20 20;put bush_berries;go 20 18";
    PracticeServer server(settings);
    Player ann(server, "ann");
    ASSERT_TRUE(ann.Joined());
    const practice::Catalogue catalogue(settings.content);
    // The command names a recipe by its place in the list. Reading the same content as the server
    // gives the same places.
    const auto picking = std::ranges::find(catalogue.recipes, "berries", &practice::Recipe::result);
    const uint64_t bush = ann.things.rbegin()->first; // the newest thing
    ann.answers.clear();
    ann.Send(PlayerAction(int(picking - catalogue.recipes.begin()), bush));
    ASSERT_TRUE(ann.Until([&] { return !ann.answers.empty(); }));
    EXPECT_EQ(ann.answers.back().error, zell::servermsg::EActionError::none);
    ann.Wish("age 60");
    ASSERT_TRUE(ann.Until([&] { return ann.lifeEnded; }));
    ASSERT_EQ(books.last.quests.size(), 1u);
    EXPECT_GT(books.last.quests[0].second, 0);
    // Picking is done with a recipe too, but its result doesn't count as something created.
    EXPECT_TRUE(books.last.creations.empty());
}

TEST(PracticeServer, AsksTheAccountsWhoComes)
{
    Books books;
    auto settings = Settings();
    settings.accounts = &books;
    PracticeServer server(settings);
    Player stranger(server, "bob"), ann(server, "ann");
    // Books finds nobody for this token, and the server reports that as a ban.
    EXPECT_TRUE(stranger.Until([&] { return stranger.refusal == zell::servermsg::ERejectionReason::banned; }));
    ASSERT_TRUE(ann.Joined());
    EXPECT_EQ(ann.soulPoints, 4);
    EXPECT_EQ(ann.age, zell::objdef::ETechAge::stone_age_3) << "the last one so far that has something to learn";
    // The refused stranger has begun no life.
    EXPECT_EQ(books.lives, 1);
    books.banned = true;
    EXPECT_TRUE(ann.Until([&] { return ann.lifeEnded; }));
    EXPECT_EQ(ann.me().death_reason, zell::objdef::EDeathReason::banned);
    // A ban ends the life in the accounts too, so each beginning has its end.
    EXPECT_EQ(books.lives, 0);
}
