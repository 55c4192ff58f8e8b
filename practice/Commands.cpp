/*
 * Carries out what a player's messages ask of the character. The public Obey checks that the
 * character lives and isn't resting, lets the second Obey pick the command, and returns a report
 * with the error, whatever happened. The commands check their conditions first and leave the
 * changes to the world, the hands, the workshop or the tribe. Payment runs through Pay, which
 * takes soul points or ends a rest. A command that succeeds also counts for the lessons of the
 * guidepost.
 */
#include "practice/Visit.h"

#include "engine/base/Log.h"
#include "schema/BitPacker.h"

// What a player can do.
namespace practice
{

// What takes hands or feet, which a character that is suspended lets rest.
static bool NeedsTheBody(zell::clientmsg::Message command)
{
    using enum zell::clientmsg::Message;
    // Suspend has to stay out of this list, as it also ends the rest. So do Revive, ClaimReward
    // and RequestBlessing: paid with a film or with time, they demand that the character is
    // suspended.
    static constexpr std::array all{FollowPath, PlayerPickUp, PlayerDrop, PlayerAction, PlayerDeposit, PlayerWithdraw,
        SwitchHeld, PlayerEat, PlayerWear, PlayerRemoveClothing, PlayerMount, PlayerSwapClothings, Teleport,
        PlayerMark};
    return std::ranges::find(all, command) != all.end();
}

static std::string ToText(const flatbuffers::Vector<uint8_t>* bytes)
{
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

zell::servermsg::ActionMetaT Visit::Obey(const zell::ClientMsg& message)
{
    zell::servermsg::ActionMetaT meta;
    meta.actor_id = character;
    meta.type = int(message.msg_type());
    Thing* self = world.Find(character);
    // Who is dying must still count as alive here, or Revive could never be reached.
    if (!self || !self->person->alive())
        meta.error = Error::general_error;
    else
    {
        const Person& person = *self->person;
        meta.actor_first_name.assign(person.firstName.begin(), person.firstName.end());
        meta.actor_last_name.assign(person.lastName.begin(), person.lastName.end());
        meta.error =
            person.suspended && NeedsTheBody(message.msg_type()) ? Error::suspended : Obey(message, *self, meta);
    }
    // Only a command that has succeeded teaches anything.
    if (meta.error == Error::none)
        Teach(message.msg_type());
    return meta;
}

// Whoever has done what the guidepost explains is shown the next thing that it hasn't done yet. With the last one the
// part is done: its mission can't be read meanwhile.
void Visit::Teach(zell::clientmsg::Message done)
{
    using zell::clientmsg::Message;
    struct Lesson
    {
        const char* name;
        Message deed;
        const char* next;
    };
    static constexpr std::array lessons{Lesson{"guidepost.Move", Message::FollowPath, "guidepost.Act"},
        Lesson{"guidepost.Act", Message::PlayerPickUp, "guidepost.Carry"},
        Lesson{"guidepost.Carry", Message::PlayerDrop, "guidepost.Needs"},
        Lesson{"guidepost.Needs", Message::PlayerEat, "guidepost.Speak"},
        Lesson{"guidepost.Speak", Message::PlayerSay, "guidepost.Family"}};
    Thing* post = world.Find(guidepost);
    if (!post)
        return;
    // Deeds are remembered even if their lesson hasn't come yet, but only while the guidepost
    // stands.
    learnt.insert(done);
    // The post's type is read anew for each lesson, so one deed can pass several. Who has already
    // eaten and spoken when the post shows "guidepost.Carry" gets from the first drop straight to
    // "guidepost.Family". This needs the lessons to stand in their order.
    for (const Lesson& lesson : lessons)
        if (post->type->name == lesson.name && learnt.contains(lesson.deed))
        {
            world.Become(*post, *world.catalogue.Find(lesson.next));
            if (&lesson == &lessons.back())
                tribe.Accomplish(*world.Find(character));
        }
}

// Commands that can fail return their own error. Those that leave the switch by break can't fail
// any more, and share the touch of the character and the success at the end.
Visit::Error Visit::Obey(const zell::ClientMsg& message, Thing& self, zell::servermsg::ActionMetaT& meta)
{
    using zell::clientmsg::Message;
    // The deed runs only if the thing exists and is within reach. The id is noted before that, so
    // the report names the target of a failed command too.
    auto on = [&](Id id, auto deed) // what one does to a thing within reach
    {
        meta.target_id = id;
        Thing* thing = world.Find(id);
        Error error = thing ? Reaches(self, *thing) : Error::general_error;
        return error == Error::none ? deed(*thing) : error;
    };
    // Makes a deed out of a method of Hands. The method's pointer is copied, because the returned
    // function outlives the call that made it, while the character is only referred to.
    auto withHands = [&](auto deed) { return [&, deed](Thing& thing) { return (hands.*deed)(self, thing); }; };

    switch (message.msg_type())
    {
        case Message::FollowPath: return Walk(self, *message.msg_as_FollowPath());
        case Message::PlayerDash: world.Dash(self, message.msg_as_PlayerDash()->dashing()); break;
        case Message::PlayerMount: return on(message.msg_as_PlayerMount()->target_id(), withHands(&Hands::Mount));
        case Message::Teleport: return Travel(self, *message.msg_as_Teleport());

        case Message::PlayerPickUp:
            return on(message.msg_as_PlayerPickUp()->id(),
                [&](Thing& thing)
                {
                    // Picking up a person also makes the tribe adopt it, before the hands try and
                    // whether or not they succeed.
                    if (thing.person)
                        tribe.Adopt(self.id, thing);
                    return hands.PickUp(self, thing);
                });
        case Message::PlayerWithdraw: return on(message.msg_as_PlayerWithdraw()->id(), withHands(&Hands::TakeOut));
        case Message::PlayerDrop:
            if (auto* drop = message.msg_as_PlayerDrop(); drop->tile())
            {
                TilePosition tile(drop->tile()->x(), drop->tile()->y());
                // Two distances count: the tile may be at most 1 away, and the thing itself has to
                // be within reach as well.
                if (Distance(tile, world.PlaceOf(self)) > 1)
                    return Error::not_in_range;
                return on(drop->dropped_id(), [&](Thing& thing) { return hands.Drop(self, thing, tile); });
            }
            return Error::general_error;
        case Message::PlayerDeposit:
        {
            auto* deposit = message.msg_as_PlayerDeposit();
            // Both the item and the target have to be within reach. The inner check runs later, so
            // the report ends up with the target's id and not the item's.
            return on(deposit->item_id(),
                [&](Thing& thing) {
                    return on(deposit->target_id(), [&](Thing& target) { return hands.PutInto(self, thing, target); });
                });
        }
        case Message::SwitchHeld: std::swap(self.person->hands[0], self.person->hands[1]); break;
        case Message::PlayerAction: return Make(self, *message.msg_as_PlayerAction(), meta);

        case Message::PlayerEat: return Eat(self, *message.msg_as_PlayerEat(), meta);
        case Message::PlayerWear: return on(message.msg_as_PlayerWear()->id(), withHands(&Hands::Wear));
        case Message::PlayerRemoveClothing:
            // Taking off clothes is the same as picking them up.
            return on(message.msg_as_PlayerRemoveClothing()->id(), withHands(&Hands::PickUp));
        case Message::PlayerSwapClothings:
            return on(message.msg_as_PlayerSwapClothings()->id(), withHands(&Hands::SwapClothes));

        case Message::PlayerSay: return Say(self, ToText(message.msg_as_PlayerSay()->text()));
        case Message::PlayerName: return Name(self, *message.msg_as_PlayerName());
        case Message::PlayerMark:
            if (auto* mark = message.msg_as_PlayerMark()->mark())
                return on(message.msg_as_PlayerMark()->id(), [&](Thing& place) { return Mark(place, mark->str()); });
            return Error::general_error;
        case Message::PlayerTakeOnMission:
            if (auto* name = message.msg_as_PlayerTakeOnMission()->name())
                return tribe.missions.TakeOn(self, name->str());
            return Error::general_error;
        case Message::PlayerAbandonMission:
            return tribe.missions.Abandon(self, message.msg_as_PlayerAbandonMission()->id());
        case Message::zell_tech_TechNodeSelection:
            return tribe.TechnologyOf(character).Select(character, *message.msg_as_zell_tech_TechNodeSelection());
        case Message::RequestBlessing:
            meta.blessing_id = message.msg_as_RequestBlessing()->def_id();
            return Bless(self, *message.msg_as_RequestBlessing());
        case Message::ClaimReward: return ClaimReward(self, *message.msg_as_ClaimReward());
        case Message::BanPlayer: return Ban(*message.msg_as_BanPlayer());

        case Message::Suspend:
            // The exchange gives the former state, so the count of rest starts at 0 only when the
            // rest begins. Sending it again after 30 s keeps these 30 s.
            if (!std::exchange(self.person->suspended, message.msg_as_Suspend()->enable()))
                self.person->resting = 0;
            break;
        case Message::Revive: return Revive(self, message.msg_as_Revive()->cost_type());
        case Message::DevCommand:
            return message.msg_as_DevCommand()->cmd() ? Wish(self, message.msg_as_DevCommand()->cmd()->str())
                                                      : Error::general_error;
        case Message::PlayerReport: return Receive(*message.msg_as_PlayerReport());
        case Message::Quit: world.Die(self, zell::objdef::EDeathReason::player_quit); break;
        default: return Error::general_error; // what this small world doesn't have
    }
    world.Touch(self);
    return Error::none;
}

// Nobody reads reports here, but whoever tests sees that one has come whole.
Visit::Error Visit::Receive(const zell::clientmsg::PlayerReport& report)
{
    const std::string type = report.type() ? report.type()->str() : "", picture = ToText(report.screenshot());
    const bool onSomebody = type == "player" || type == "chat";
    // A report on a player or a chat needs the id of its subject, and one on an object must not
    // have any. So "object" with id 5 isn't whole, nor is "chat" with id 0.
    const bool whole = (onSomebody || type == "object") && onSomebody == (report.subject_id() != 0) && report.pos() &&
                       report.reason() && picture.starts_with("\xFF\xD8"); // as a JPEG begins
    engine::Log::Information(
        "A report on a {}, with a picture of {} bytes: {}", type, picture.size(), ToText(report.reason()));
    return whole ? Error::none : Error::general_error;
}

// Not what somebody else has.
Visit::Error Visit::Reaches(const Thing& self, const Thing& thing)
{
    // Climbs from the thing's parent through all that contains it, until an id belongs to no
    // thing. It starts above the thing, so a person who stands alone is reachable, but what lies
    // in a basket that somebody else carries is not. The character's own things pass.
    for (const Thing* holder = &thing; (holder = world.Find(holder->parent));)
        if (holder->person && holder != &self)
            return Error::access_blocked;
    int reach = thing.walk ? 2 : 1; // who walks has perhaps made a step since the player saw it
    return Distance(world.PlaceOf(self), world.PlaceOf(thing)) <= reach ? Error::none : Error::not_in_range;
}

// --- On the way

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

    // Riders steer what they sit on, and those who are carried stay so, until they get off.
    Thing* carrier = world.Find(self.parent);
    if (carrier && command.dismount())
        world.Put(self, world.GroundNear(world.PlaceOf(*carrier)));
    else if (carrier && carrier->riders.empty())
        return Error::general_error;
    // Has to follow the dismounting above, so that the place taken below is the one where the
    // character now stands.
    Thing& walker = carrier && !command.dismount() ? *carrier : self;

    // The client is a little ahead or behind. It may not be elsewhere altogether.
    TilePosition here = world.PlaceOf(walker);
    // A start up to 3 tiles away is believed if one can walk there, and the walker is moved to it.
    // From 4 tiles on, or on a blocked tile, the path shrinks to the tile where the walker is. It
    // is still sent on with the command's id.
    if (Distance(tiles->front(), here) <= 3 && world.CanWalk(tiles->front()))
        walker.parent = IdentifierUtils::Encode(tiles->front());
    else
        tiles->assign(1, here);
    world.Go(walker, *tiles, command.path_id());
    return Error::none;
}

// The wind takes its passenger along when it is over.
Visit::Error Visit::Travel(Thing& self, const zell::clientmsg::Teleport& command)
{
    Thing *from = world.Find(command.src_portal_id()), *to = world.Find(command.dst_portal_id());
    if (!from || !to || from == to || !from->type->isPortal || !to->type->isPortal)
        return Error::invalid_portal;
    if (Distance(world.PlaceOf(self), world.PlaceOf(*from)) > 1)
        return Error::not_in_range;
    // Paid after all other checks, so a journey that is refused costs nothing.
    if (!tribe.Pay(character, Tribe::travelCost))
        return Error::insufficient_sp;
    Thing& wind = world.Add(*world.catalogue.Find("spirit_wind"), IdentifierUtils::Encode(world.PlaceOf(self)));
    wind.attached = self.id;
    // The parent of the portal is where it stands, so the journey ends at that place and not
    // inside the portal.
    wind.destination = to->parent;
    wind.secondsLeft = 1.5;
    return Error::none;
}

// --- Work and food

Visit::Error Visit::Make(Thing& self, const zell::clientmsg::PlayerAction& command, zell::servermsg::ActionMetaT& meta)
{
    meta.index = command.type();
    meta.target_id = command.target_id();
    // Noted before the work, which may change or use up what is in the hand.
    meta.item_id = self.person->hands[0];
    Error error = workshop.Make(self, command.type(), command.target_id());
    // An error ends this only if nothing was made. If there is both, the tribe still gets its
    // credit below, and the player gets the error too.
    if (!workshop.made && error != Error::none)
        return error;
    const Recipe& recipe = world.catalogue.recipes[size_t(command.type())];
    tribe.Train(self, recipe);
    // The recipe decides whether the result counts as made or only as gained. Work without a
    // result trains the character and does no more.
    if (workshop.made && recipe.makes())
        tribe.Make(self, *workshop.made, workshop.madeCount);
    else if (workshop.made)
        tribe.Gain(self, *workshop.made, workshop.madeCount);
    return error;
}

Visit::Error Visit::Eat(Thing& self, const zell::clientmsg::PlayerEat& command, zell::servermsg::ActionMetaT& meta)
{
    Thing *food = world.Find(command.item_id()), *eater = world.Find(command.target_id());
    meta.item_id = command.item_id();
    meta.target_id = command.target_id();
    // The food has to be held by the character itself. What lies in a container that it carries
    // has another parent and is refused.
    if (!food || !eater || food->parent != self.id)
        return Error::general_error;
    if (Distance(world.PlaceOf(self), world.PlaceOf(*eater)) > 1)
        return Error::not_in_range;
    // Taken before feeding, which may use the food up.
    const Type& type = *hands.Content(*food).type;
    Error error = hands.Feed(*food, *eater);
    // Only what the character itself eats counts for the tribe. Feeding others doesn't, nor does
    // using something that isn't eatable.
    if (error == Error::none && eater == &self && type.eatable)
        tribe.Eat(self.id, type);
    return error;
}

// --- Life

// With soul points, or with a film or time for which the character has rested until now.
Visit::Error Visit::Pay(Thing& self, zell::clientmsg::ERequestCostType cost, int soulPoints)
{
    using Cost = zell::clientmsg::ERequestCostType;
    constexpr double wait = 40; // a little less than the players see, as word of both ends of it travels
    // Soul points don't depend on any rest, so they are settled before the character has to be
    // suspended.
    if (cost == Cost::soul_point)
        return tribe.Pay(character, soulPoints) ? Error::none : Error::insufficient_sp;
    if (cost > Cost::time_waited || !self.person->suspended)
        return Error::general_error;
    // After 39 s of rest this fails and the rest goes on, so the player can try again. From 40 s
    // on it passes.
    if (cost == Cost::time_waited && self.person->resting < wait)
        return Error::not_enough_time;
    // Paying ends the rest, so the same time can't pay twice. The next Suspend starts counting
    // from 0.
    self.person->suspended = false;
    world.Touch(self);
    return Error::none;
}

Visit::Error Visit::Revive(Thing& self, zell::clientmsg::ERequestCostType cost)
{
    // Somebody who isn't dying is turned away before anything is paid.
    if (self.person->dying == 0)
        return Error::general_error;
    Error error = Pay(self, cost, Tribe::reviveCost);
    if (error == Error::none)
        world.Revive(self);
    return error;
}

Visit::Error Visit::ClaimReward(Thing& self, const zell::clientmsg::ClaimReward& command)
{
    if (!tribe.HasReward(self))
        return Error::not_enough_time;
    const bool isBoosted = command.use_booster();
    // The price passed to Pay below is 0, so soul points would buy the boost for nothing. Only a
    // film or time counts.
    if (isBoosted && command.booster_source() == zell::clientmsg::ERequestCostType::soul_point)
        return Error::general_error;
    Error error = isBoosted ? Pay(self, command.booster_source(), 0) : Error::none;
    if (error == Error::none)
        tribe.GiveReward(self.id, isBoosted);
    return error;
}

Visit::Error Visit::Bless(Thing& self, const zell::clientmsg::RequestBlessing& command)
{
    const auto* blessing = tribe.blessings.Find(character, command.def_id());
    if (!blessing)
        return Error::general_error;
    // Asked before the blessing is given, as Give replaces the paused entry with a running one.
    // What is paused goes on without payment.
    const bool isPaid = tribe.blessings.IsPaused(character, *blessing);
    Error error = isPaid ? Error::none : Pay(self, command.cost_type(), blessing->soul_point_cost);
    if (error == Error::none)
        tribe.Bless(character, *blessing);
    return error;
}

// --- Among people

// Whoever leads the tribe sends away who stands below.
Visit::Error Visit::Ban(const zell::clientmsg::BanPlayer& command)
{
    using Death = zell::objdef::EDeathReason;
    Thing* other = world.Find(command.player_id());
    if (!other || !tribe.IsMember(other->id))
        return Error::general_error;
    // A smaller role value stands higher, so everything above admin in value lacks the right.
    if (tribe.RoleOf(character) > EPlayerRole::admin)
        return Error::require_admin_role;
    // Equals can't send each other away, and so nobody can do it to itself either: its own role is
    // equal to its own.
    if (tribe.RoleOf(character) >= tribe.RoleOf(other->id))
        return Error::require_owner_role;
    // The character dies either way. Only without kick_only is the player banned as well.
    if (!command.kick_only())
        tribe.Ban(other->id);
    world.Die(*other, command.kick_only() ? Death::kicked : Death::banned);
    return Error::none;
}

Visit::Error Visit::Mark(Thing& place, const std::string& mark)
{
    const bool set = mark == "setspawn";
    // Only the present home can be unset, while setting one simply replaces the former. An id of 0
    // stands for no home.
    if (!set && (mark != "rmvspawn" || tribe.home != place.id))
        return Error::general_error;
    tribe.home = set ? place.id : 0;
    world.MarkHome(set ? &place : nullptr);
    return Error::none;
}

Visit::Error Visit::Say(Thing& self, const std::string& text)
{
    if (tribe.IsMuted(character))
        return Error::access_blocked;
    world.Say(self, text);
    tribe.Say(self, text);
    return Error::none;
}

// Oneself, a child or a place. What has a name keeps it.
Visit::Error Visit::Name(Thing& self, const zell::clientmsg::PlayerName& command)
{
    const std::string first = ToText(command.first_name()), last = ToText(command.last_name());
    // An id of 0 means the character itself.
    Thing* named = command.id() ? world.Find(command.id()) : &self;
    if (!named || tribe.IsMuted(character))
        return Error::access_blocked;
    std::string& name = named->person ? named->person->firstName : named->name;
    // Only the character itself can get a last name, and only once. For a child or a place this is
    // true from the start, so any last name for them is refused.
    const bool hasLast = named != &self || !self.person->lastName.empty();
    // Both names are checked before either is written. If a first name is free but the last one is
    // taken, neither changes.
    if ((!first.empty() && !name.empty()) || (!last.empty() && hasLast))
        return Error::general_error;
    if (!first.empty())
        name = first;
    if (!last.empty())
        self.person->lastName = last;
    // The home's mark is set again, since its place has just been named.
    if (named->id == tribe.home)
        world.MarkHome(named);
    if (named->person)
        tribe.Rename(*named);
    world.Touch(*named);
    return Error::none;
}

} // namespace practice
