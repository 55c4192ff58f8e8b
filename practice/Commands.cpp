#include "practice/Visit.h"

#include "schema/BitPacker.h"

// What a player can do.
namespace practice
{

static std::string ToText(const flatbuffers::Vector<uint8_t>* bytes)
{
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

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

    switch (message.msg_type())
    {
        case Message::FollowPath: meta.error = Walk(*self, *message.msg_as_FollowPath()); break;
        case Message::PlayerPickUp: meta.error = PickUp(*self, message.msg_as_PlayerPickUp()->id()); break;
        case Message::PlayerDrop:
            if (auto* drop = message.msg_as_PlayerDrop(); drop->tile())
                meta.error = Drop(*self, drop->dropped_id(), {drop->tile()->x(), drop->tile()->y()});
            break;
        case Message::PlayerAction: Make(*self, *message.msg_as_PlayerAction(), meta); break;
        case Message::PlayerDeposit:
            meta.error =
                Deposit(*self, message.msg_as_PlayerDeposit()->target_id(), message.msg_as_PlayerDeposit()->item_id());
            break;
        case Message::PlayerWithdraw: meta.error = PickUp(*self, message.msg_as_PlayerWithdraw()->id()); break;
        case Message::PlayerEat: meta.error = Eat(*self, message.msg_as_PlayerEat()->item_id()); break;
        case Message::PlayerWear: meta.error = Wear(*self, message.msg_as_PlayerWear()->id()); break;
        case Message::PlayerSwapClothings: meta.error = Wear(*self, message.msg_as_PlayerSwapClothings()->id()); break;
        case Message::PlayerRemoveClothing:
            meta.error = PickUp(*self, message.msg_as_PlayerRemoveClothing()->id());
            break;
        case Message::SwitchHeld: std::swap(person.hands[0], person.hands[1]); break;
        case Message::PlayerDash: person.dashing = message.msg_as_PlayerDash()->dashing(); break;
        case Message::Suspend: person.suspended = message.msg_as_Suspend()->enable(); break;
        case Message::PlayerSay: Say(*self, ToText(message.msg_as_PlayerSay()->text())); break;
        case Message::PlayerName: Name(*self, *message.msg_as_PlayerName()); break;
        case Message::PlayerMount: meta.error = Mount(*self, message.msg_as_PlayerMount()->target_id()); break;
        case Message::PlayerTakeOnMission:
            if (auto* name = message.msg_as_PlayerTakeOnMission()->name())
                meta.error = tribe.TakeOnMission(*self, name->str());
            break;
        case Message::PlayerAbandonMission:
            meta.error = tribe.AbandonMission(*self, message.msg_as_PlayerAbandonMission()->id());
            break;
        case Message::zell_tech_TechNodeSelection:
            meta.error = tribe.SelectTechnology(character, *message.msg_as_zell_tech_TechNodeSelection());
            break;
        case Message::RequestBlessing:
            meta.blessing_id = message.msg_as_RequestBlessing()->def_id();
            meta.error = tribe.RequestBlessing(character, meta.blessing_id);
            break;
        case Message::ClaimReward: meta.error = tribe.ClaimReward(*self); break;
        case Message::DevCommand:
            if (auto* command = message.msg_as_DevCommand()->cmd())
                Wish(*self, command->str());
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

    // Riders steer what they sit on, until they get off.
    Thing* mount = world.Find(self.parent);
    if (mount && command.dismount())
        world.Put(self, world.GroundNear(world.PlaceOf(*mount)));
    Thing& walker = mount && !command.dismount() ? *mount : self;

    // The client is a little ahead or behind. It may not be elsewhere altogether.
    TilePosition lead = tiles->front() - world.PlaceOf(walker);
    if (std::max(std::abs(lead.x), std::abs(lead.y)) <= 3 && world.CanWalk(tiles->front()))
        walker.parent = IdentifierUtils::Encode(tiles->front());
    else
        tiles->assign(1, world.PlaceOf(walker));
    world.Go(walker, *tiles, command.path_id());
    return Error::none;
}

Visit::Error Visit::Mount(Thing& self, Id id)
{
    Thing* mount = world.Find(id);
    if (!mount || !mount->type->ridable || !mount->riders.empty())
        return Error::general_error;
    if (!Reaches(self, id))
        return Error::not_in_range;
    mount->walk->path.clear();
    self.walk->path.clear();
    world.Put(self, id);
    mount->riders.push_back(self.id);
    mount->walk->speed = 6;
    return Error::none;
}

void Visit::Make(Thing& self, const zell::clientmsg::PlayerAction& command, zell::servermsg::ActionMetaT& meta)
{
    meta.index = command.type();
    meta.target_id = command.target_id();
    meta.item_id = self.person->hands[0];
    meta.error = workshop.Make(self, command.type(), command.target_id());
    if (meta.error == Error::none && workshop.made)
        tribe.Make(self, *workshop.made, workshop.madeCount);
}

void Visit::Say(Thing& self, const std::string& text)
{
    world.Say(self, text);
    tribe.Say(self, text);
}

void Visit::Name(Thing& self, const zell::clientmsg::PlayerName& command)
{
    std::string first = ToText(command.first_name());
    if (command.id() == 0)
    {
        self.person->firstName = first;
        self.person->lastName = ToText(command.last_name());
    }
    else if (Thing* place = world.Find(command.id()))
    {
        place->name = first;
        world.Touch(*place);
    }
}

// What a tester may ask for: "give axe_stone", "age 50", "food 1".
void Visit::Wish(Thing& self, const std::string& text)
{
    size_t space = std::min(text.find(' '), text.size());
    std::string verb = text.substr(0, space), what = text.substr(std::min(space + 1, text.size()));
    if (verb == "give")
        workshop.Give(self, what, 1);
    else if (verb == "age")
        self.person->age = atof(what.c_str());
    else if (verb == "food")
        self.person->food = std::clamp(float(atof(what.c_str())), 0.0f, Person::maxFood);
}

static Id* FreeHand(Person& person)
{
    auto free = std::find(person.hands.begin(), person.hands.end(), Id(0));
    return free == person.hands.end() ? nullptr : &*free;
}

Visit::Error Visit::PickUp(Thing& self, Id id)
{
    Thing* thing = world.Find(id);
    if (!thing || !thing->type->holdable || thing->person)
        return Error::general_error;
    if (!Reaches(self, id))
        return Error::not_in_range;
    Id* hand = FreeHand(*self.person);
    if (!hand)
        return Error::no_available_tile;
    world.Put(*thing, self.id);
    *hand = id;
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
    auto inside = world.HeldBy(*thing);
    if (std::count(inside.begin(), inside.end(), target)) // a basket into its own bowl
        return Error::general_error;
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
    tribe.Eat(self.id, *thing->type);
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
    Id& worn = self.person->clothes[size_t(place)];
    Thing* before = world.Find(worn);
    world.Put(*thing, self.id);
    worn = clothing;
    if (!before || before == thing)
        return Error::none;
    if (Id* hand = FreeHand(*self.person))
        *hand = before->id;
    else
        world.Put(*before, world.GroundNear(world.PlaceOf(self)));
    return Error::none;
}

} // namespace practice
