#include "practice/Visit.h"

#include "practice/Describe.h"
#include "schema/BitPacker.h"
#include "schema/Build.h"

namespace practice
{

static constexpr int sight = 4 * 8;   // tiles in every direction, in whole blocks
static constexpr int memory = 6 * 8;  // what lies further away is withdrawn
static constexpr double farewell = 2; // seconds in which a player sees its character dead

void Visit::Refuse(int reason)
{
    zell::servermsg::JoinRejectedT refusal;
    refusal.reason = zell::servermsg::ERejectionReason(reason);
    link->Send(schema::ServerMessage(refusal));
    link->Close();
}

void Visit::Join(Thing& self)
{
    character = self.id;
    for (const schema::Bytes& definitions : world.catalogue.messages())
        link->Send(definitions);
    LookAround();

    zell::servermsg::ConnectedT connected;
    connected.player_instance_id = self.id;
    link->Send(schema::ServerMessage(connected));
    link->Send(schema::ServerMessage(zell::servermsg::CommitT{}));
    news = false;
}

// --- What the guest sees ------------------------------------------------------------------------------------------

void Visit::LookAround()
{
    TilePosition here = BlockOf(world.PlaceOf(*world.Find(character)));
    auto distance = [&](TilePosition block)
    { return std::max(std::abs(block.x - here.x), std::abs(block.y - here.y)); };

    std::set<std::pair<int, int>> fresh;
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
    auto depth = [&](const Thing* thing)
    {
        int depth = 0;
        while ((thing = world.Find(thing->parent)))
            depth++;
        return depth;
    };
    std::multimap<int, Thing*, std::greater<>> inOrder;
    for (Thing* thing : things)
        inOrder.emplace(depth(thing), thing);
    for (auto [level, thing] : inOrder)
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
    std::vector<Thing*> seen;
    for (Id id : world.changed)
        if (Thing* thing = world.Find(id); thing && Sees(*thing))
            seen.push_back(thing);
        else
            forget(id);
    ShowThings(seen);
    if (world.changed.contains(character) && world.Find(character))
        LookAround();

    if (cause && cause->actor_id == character)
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
    bool quit = self->person->death == zell::objdef::EDeathReason::player_quit;
    if (!self->person->alive() && (quit || self->person->deadFor > farewell))
        return End();
    sinceStats += seconds;
    if (sinceStats < 1)
        return;
    sinceStats = 0;
    link->Send(DescribeStats(*self));
    news = true;
}

void Visit::End()
{
    zell::servermsg::LifeStatisticsT life;
    link->Send(schema::ServerMessage(life));
    link->Send({uint8_t(zell::servermsg::Message::Commit)});
    link->Close();
    character = 0;
}

// --- What the player does -----------------------------------------------------------------------------------------

zell::servermsg::ActionMetaT Visit::Obey(const zell::ClientMsg& message)
{
    using zell::clientmsg::Message;
    zell::servermsg::ActionMetaT meta;
    meta.actor_id = character;
    meta.type = int(message.msg_type());
    Thing* self = world.Find(character);
    if (!self || !self->person->alive())
    {
        meta.error = Error::general_error;
        return meta;
    }
    Person& person = *self->person;
    auto text = [](auto* bytes) { return bytes ? std::string(bytes->begin(), bytes->end()) : std::string(); };

    switch (message.msg_type())
    {
        case Message::FollowPath: meta.error = Walk(*self, *message.msg_as_FollowPath()); break;
        case Message::PlayerPickUp: meta.error = PickUp(*self, message.msg_as_PlayerPickUp()->id()); break;
        case Message::PlayerDrop:
            if (auto* drop = message.msg_as_PlayerDrop(); drop->tile())
                meta.error = Drop(*self, drop->dropped_id(), {drop->tile()->x(), drop->tile()->y()});
            break;
        case Message::PlayerAction:
        {
            auto* action = message.msg_as_PlayerAction();
            meta.index = action->type();
            meta.target_id = action->target_id();
            meta.item_id = person.hands[0];
            meta.error = workshop.Make(*self, action->type(), action->target_id());
            break;
        }
        case Message::PlayerDeposit:
        {
            auto* deposit = message.msg_as_PlayerDeposit();
            meta.error = Deposit(*self, deposit->target_id(), deposit->item_id());
            break;
        }
        case Message::PlayerWithdraw: meta.error = PickUp(*self, message.msg_as_PlayerWithdraw()->id()); break;
        case Message::PlayerEat: meta.error = Eat(*self, message.msg_as_PlayerEat()->item_id()); break;
        case Message::PlayerWear: meta.error = Wear(*self, message.msg_as_PlayerWear()->id()); break;
        case Message::PlayerRemoveClothing:
            meta.error = PickUp(*self, message.msg_as_PlayerRemoveClothing()->id());
            break;
        case Message::SwitchHeld: std::swap(person.hands[0], person.hands[1]); break;
        case Message::PlayerDash: person.dashing = message.msg_as_PlayerDash()->dashing(); break;
        case Message::Suspend: person.suspended = message.msg_as_Suspend()->enable(); break;
        case Message::PlayerSay: world.Say(*self, text(message.msg_as_PlayerSay()->text())); break;
        case Message::PlayerName:
            if (auto* name = message.msg_as_PlayerName(); name->id() == 0)
            {
                person.firstName = text(name->first_name());
                person.lastName = text(name->last_name());
            }
            break;
        case Message::Quit: world.Die(*self, zell::objdef::EDeathReason::player_quit); break;
        default: meta.error = Error::general_error; // what this small world doesn't have
    }
    world.Touch(*self);
    return meta;
}

bool Visit::Reaches(const Thing& self, Id target)
{
    TilePosition from = world.PlaceOf(self);
    Thing* thing = world.Find(target);
    auto tile = IdentifierUtils::Decode(target);
    if (!thing && !tile)
        return false;
    TilePosition way = (tile ? *tile : world.PlaceOf(*thing)) - from;
    return std::max(std::abs(way.x), std::abs(way.y)) <= 1;
}

Visit::Error Visit::Walk(Thing& self, const zell::clientmsg::FollowPath& command)
{
    auto* path = command.path();
    if (!path || !path->start())
        return Error::general_error;
    static const std::vector<uint8_t> none;
    auto* deltas = path->deltas();
    auto tiles = schema::BitPacker::UnpackPathDeltas({path->start()->x(), path->start()->y()}, path->size(),
        deltas ? std::span(deltas->data(), deltas->size()) : std::span(none));
    if (!tiles)
        return Error::general_error;

    // The client is a little ahead or behind. It may not be elsewhere altogether.
    TilePosition lead = tiles->front() - world.PlaceOf(self);
    if (std::max(std::abs(lead.x), std::abs(lead.y)) <= 3 && world.CanWalk(tiles->front()))
        self.parent = IdentifierUtils::Encode(tiles->front());
    else
        tiles->assign(1, world.PlaceOf(self));
    world.Go(self, *tiles, command.path_id());
    return Error::none;
}

Visit::Error Visit::PickUp(Thing& self, Id id)
{
    Thing* thing = world.Find(id);
    if (!thing || !thing->type->holdable || thing->person)
        return Error::general_error;
    if (!Reaches(self, id))
        return Error::not_in_range;
    auto& hands = self.person->hands;
    auto free = std::find(hands.begin(), hands.end(), Id(0));
    if (free == hands.end())
        return Error::no_available_tile;
    world.Put(*thing, self.id);
    *free = id;
    return Error::none;
}

Visit::Error Visit::Drop(Thing& self, Id id, TilePosition tile)
{
    Thing* thing = world.Find(id);
    if (!thing || thing->parent != self.id)
        return Error::general_error;
    if (!Reaches(self, IdentifierUtils::Encode(tile)))
        return Error::not_in_range;
    if (world.At(tile) || !world.CanWalk(tile))
        return Error::no_available_tile;
    world.Put(*thing, IdentifierUtils::Encode(tile));
    return Error::none;
}

Visit::Error Visit::Deposit(Thing& self, Id container, Id item)
{
    Thing *target = world.Find(container), *thing = world.Find(item);
    if (!target || !thing || thing->parent != self.id || target == thing)
        return Error::general_error;
    if (!Reaches(self, container))
        return Error::not_in_range;
    if (int(target->contents.size()) >= target->type->maxContents)
        return Error::no_available_tile;
    world.Put(*thing, container);
    target->contents.push_back(item);
    return Error::none;
}

Visit::Error Visit::Eat(Thing& self, Id food)
{
    Thing* thing = world.Find(food);
    if (!thing || !thing->type->eatable)
        return Error::general_error;
    if (!Reaches(self, food))
        return Error::not_in_range;
    self.person->food = std::min(self.person->food + thing->type->food, Person::maxFood);
    if (--thing->stack > 0)
        world.Touch(*thing);
    else
        world.Remove(*thing);
    return Error::none;
}

Visit::Error Visit::Wear(Thing& self, Id clothing)
{
    Thing* thing = world.Find(clothing);
    int place = thing ? int(thing->type->wear) - 1 : -1;
    if (place < 0 || place >= int(self.person->clothes.size()) || !Reaches(self, clothing))
        return Error::general_error;
    Thing* worn = world.Find(self.person->clothes[size_t(place)]);
    world.Put(*thing, self.id);
    self.person->clothes[size_t(place)] = clothing;
    if (worn) // into the hand that has become free
        self.person->hands[self.person->hands[0] ? 1 : 0] = worn->id;
    return Error::none;
}

} // namespace practice
