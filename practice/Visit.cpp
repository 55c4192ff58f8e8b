/*
 * Keeps one guest's picture of the island in step with the world by sending messages over its
 * link. Join sends the definitions and the first surroundings; after that Show sends what has
 * changed, and Pass what depends on time. What has been sent is remembered in blocks and known,
 * from which later differences are worked out, so both must change together with the messages. The
 * flag news marks that something sent still waits for the commit that Show appends. End and Leave
 * set character to 0, and from then on Show does nothing.
 */
#include "practice/Visit.h"

#include "practice/Describe.h"
#include "practice/Room.h"
#include "schema/BitPacker.h"
#include "schema/Build.h"

namespace practice
{

static constexpr int sight = 4 * 8;   // tiles in every direction, in whole blocks
// Larger than sight, so that walking to and fro over a block border doesn't withdraw ground and
// send it again: a block 48 tiles away stays, one 56 away goes.
static constexpr int memory = 6 * 8;  // what lies further away is withdrawn
static constexpr double farewell = 2; // seconds in which a player sees its character dead

void Visit::Refuse(int reason)
{
    zell::servermsg::JoinRejectedT refusal;
    refusal.reason = zell::servermsg::ERejectionReason(reason);
    link->Send(schema::ServerMessage(refusal));
    link->Close();
}

void Visit::Join(Thing& self, const Accounts::Player& player)
{
    // LookAround finds the character by this id, so it must be set first.
    character = self.id;
    for (const schema::Bytes& definitions : world.catalogue.messages())
        link->Send(definitions);
    LookAround(); // the character is there before the guest learns that it is its own
    zell::servermsg::ConnectedT connected;
    connected.player_instance_id = self.id;
    link->Send(schema::ServerMessage(connected));
    TellSurroundings(self);
    account = player.account;
    tribe.Welcome(self, player, joinToken);
    // The id is kept so that Leave can take the post away again.
    if (joinToken == "tutorial_basics")
        guidepost = world
                        .Add(*world.catalogue.Find("guidepost.Move"),
                            world.GroundNear(world.PlaceOf(self) + TilePosition(2, 2)))
                        .id;
}

// --- What the guest sees

void Visit::LookAround()
{
    // Costs nothing while the character stays within its block. The first value of centre stands
    // for no block, so the first call goes through.
    Thing* self = world.Find(character);
    if (!self || BlockOf(world.PlaceOf(*self)) == centre)
        return;
    TilePosition here = BlockOf(world.PlaceOf(*self));
    centre = here;
    // The larger of the two offsets counts, which makes the remembered area a square: a block 48
    // across and 16 down is at 48.
    auto distance = [&](TilePosition block)
    { return std::max(std::abs(block.x - here.x), std::abs(block.y - here.y)); };

    std::set<std::pair<int, int>> fresh;
    // From -32 to 32 in steps of 8 gives 9 by 9 blocks, so 81 at the first look. Later the
    // insertion succeeds only for blocks that the guest doesn't have, at most a new row of 9 after
    // one step straight to the next block.
    for (int y = -sight; y <= sight; y += 8)
        for (int x = -sight; x <= sight; x += 8)
            if (TilePosition block = here + TilePosition(x, y); blocks.insert(Key(block)).second)
            {
                ShowGround(block);
                fresh.insert(Key(block));
            }

    // The guest forgets by itself what stood on the ground that is withdrawn.
    std::erase_if(blocks,
        [&](auto block)
        {
            bool far = distance({block.first, block.second}) > memory;
            if (far)
                link->Send(ForgetGround({block.first, block.second}));
            return far;
        });
    // Comes after the blocks are dropped, because Sees asks them.
    std::erase_if(known, [&](Id id) { return !world.Find(id) || !Sees(*world.Find(id)); });

    if (fresh.empty())
        return;
    std::vector<Thing*> things;
    world.ForEach(
        [&](Thing& thing)
        {
            if (fresh.contains(Key(BlockOf(world.PlaceOf(thing)))))
                things.push_back(&thing);
        });
    ShowThings(things);
}

void Visit::ShowGround(TilePosition block)
{
    link->Send(DescribeGround(block));
    link->Send(DescribePassage(world, block));
    news = true;
}

// What is held or contained comes before its holder, whose message takes it in.
void Visit::ShowThings(const std::vector<Thing*>& things)
{
    // Counts the holders above a thing. Berries in a basket in a person's hands have 2, the basket
    // 1 and the person 0 if nothing holds him; negated as keys they sort as berries, basket,
    // person.
    auto depth = [&](const Thing* thing)
    {
        int depth = 0;
        while ((thing = world.Find(thing->parent)))
            depth++;
        return depth;
    };
    std::map<std::pair<int, Id>, Thing*> inOrder; // and what refers to another thing is younger than that
    for (Thing* thing : things)
        inOrder[{-depth(thing), thing->id}] = thing;
    for (auto [place, thing] : inOrder)
    {
        link->Send(Describe(world, *thing));
        known.insert(thing->id);
        news = true;
    }
}

void Visit::Show(const zell::servermsg::ActionMetaT* cause)
{
    if (!character)
        return;
    // Sends a removal only for what the guest knows, so an id may come here twice, or without ever
    // having been shown.
    auto forget = [&](Id id)
    {
        if (!known.erase(id))
            return;
        zell::servermsg::ObjectRemovedT message;
        message.id = id;
        link->Send(schema::ServerMessage(message));
        news = true;
    };
    for (auto block : world.changedGround)
        if (blocks.contains(block))
        {
            link->Send(DescribePassage(world, {block.first, block.second}));
            news = true;
        }
    for (Id id : world.removed)
        forget(id);
    // A set, as a thing may have changed itself and also be held by another that came into view;
    // it is sent once.
    std::set<Thing*> seen;
    for (Id id : world.changed)
        if (Thing* thing = world.Find(id))
        {
            // Who comes or goes does so with all that it holds.
            bool sees = Sees(*thing);
            // Filled only when the thing crosses the edge of what is seen. Otherwise its contents
            // are as the guest knows them, or stand in the list of changes themselves.
            std::vector<Thing*> held;
            if (sees != known.contains(id))
                held = world.HeldBy(*thing);
            if (sees)
            {
                seen.insert(thing);
                seen.insert(held.begin(), held.end());
                continue;
            }
            for (Thing* with : held)
                forget(with->id);
            forget(id);
        }
    ShowThings({seen.begin(), seen.end()});
    // Changed things on ground that the guest doesn't have yet were passed over above; if the
    // character's step brings that ground into sight, they are sent here.
    LookAround();
    for (auto& [to, message] : tribe.news.all)
        if (to == 0 || to == character)
        {
            link->Send(message);
            news = true;
        }

    // Whoever sees the actor is told what he did, and everybody of a blessing.
    if (cause && (cause->actor_id == character || known.contains(cause->actor_id) || cause->blessing_id != 0))
    {
        zell::servermsg::CommitT commit;
        commit.meta = std::make_unique<zell::servermsg::ActionMetaT>(*cause);
        link->Send(schema::ServerMessage(commit));
    }
    else if (news)
        link->Send({uint8_t(zell::servermsg::Message::Commit)}); // short for a commit that says nothing
    news = false;
}

void Visit::Pass(double seconds)
{
    Thing* self = world.Find(character);
    if (!self)
        return;
    // Who quits is sent off at once, other dead after more than 2 seconds.
    bool quit = self->person->death == zell::objdef::EDeathReason::player_quit;
    if (!self->person->alive() && (quit || self->person->deadFor > farewell))
        return End();
    // Empty until FinishPart says yes, which is then not asked again. The visit ends a little
    // later, even though the character lives.
    if (sinceLastPart)
    {
        if ((*sinceLastPart += seconds) > farewell)
            return End();
    }
    else if (tribe.FinishPart(*self, joinToken))
        sinceLastPart = 0;
    // What follows happens about once a second: with steps of 0.4 it is reached at the third, at
    // 1.2, and counting starts again from 0.
    sinceStats += seconds;
    if (sinceStats < 1)
        return;
    sinceStats = 0;
    link->Send(DescribeStats(*self));
    news = true;
    TellSurroundings(*self);
    // The old state is fetched while the new one is stored, so the offer goes out once when dying
    // begins, and again only after a recovery has been noticed in between.
    if (std::exchange(dying, self->person->dying > 0) || !dying)
        return;
    zell::servermsg::ReviveOptionT offer;
    offer.sp_cost = Tribe::reviveCost;
    link->Send(schema::ServerMessage(offer));
}

template <typename Record>
void Visit::TellWhenNew(const Record& record)
{
    // Each kind of record has one slot, holding its last message as bytes. A value that changes
    // and later changes back is therefore sent both times.
    static constexpr auto kind = zell::servermsg::MessageTraits<typename Record::TableType>::enum_value;
    schema::Bytes message = schema::ServerMessage(record);
    if (told[int(kind)] == message)
        return;
    link->Send(message);
    told[int(kind)] = std::move(message);
    news = true;
}

void Visit::TellSurroundings(const Thing& self)
{
    zell::servermsg::PlayerEnvironmentT environment;
    environment.curr_room = FindRoom(world, world.PlaceOf(self));
    // Cut to a whole number, so a change from 20.2 to 20.9 sends nothing.
    environment.curr_env_heat = int(self.person->surroundings);
    environment.teleport_sp_cost = Tribe::travelCost;
    TellWhenNew(environment);

    zell::servermsg::PortalListT portals;
    // Goes through the whole world, so portals out of sight are listed too.
    world.ForEach(
        [&](Thing& thing)
        {
            if (!thing.type->isPortal)
                return;
            auto portal = std::make_unique<zell::servermsg::PortalDataT>();
            TilePosition place = world.PlaceOf(thing);
            portal->id = thing.id;
            portal->pos = {place.x, place.y};
            portal->state = thing.type->name;
            portal->name.assign(thing.name.begin(), thing.name.end());
            portals.portals.push_back(std::move(portal));
        });
    TellWhenNew(portals);
    zell::servermsg::VillageT village = tribe.Describe();
    if (joinToken.starts_with("tutorial_"))
        village.name.assign(joinToken.begin(), joinToken.end());
    TellWhenNew(village);
}

void Visit::End()
{
    // Needs the character, so it comes before Leave. The commit is sent by hand, because Show
    // returns at once when character is 0.
    link->Send(tribe.LookBack(*world.Find(character)));
    link->Send({uint8_t(zell::servermsg::Message::Commit)});
    link->Close();
    Leave();
}

void Visit::Leave()
{
    // The ids are cleared as they are used, so a second call doesn't leave the tribe twice.
    if (character)
        tribe.Leave(character);
    character = 0;
    if (Thing* post = world.Find(std::exchange(guidepost, 0)))
        world.Remove(*post);
}

} // namespace practice
