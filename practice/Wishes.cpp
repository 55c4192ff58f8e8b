/*
 * Carries out wishes written as short texts by changing the world directly. WishAll cuts a list
 * into single wishes, and Wish takes a verb and up to two words from each and runs the first
 * branch that fits; an unknown verb gives general_error. Grant makes the things for "give" and
 * "put", calling itself for their contents, and "/spawn" is turned into a "put" of its last word.
 */
#include "practice/Visit.h"

#include "engine/base/Text.h"

// What a tester may ask for, at the console, in a script or with ./run --wish: see the README.
namespace practice
{

// "bowl:water" is full of water, "basket:berries*3+stone" has two things in it.
static Thing* Grant(World& world, std::string_view text, Id place)
{
    // A missing colon or star becomes the end of the text, so that substr takes all of it. Only
    // the first colon counts: "basket:bowl:water" puts a bowl into the basket and water into the
    // bowl.
    size_t colon = std::min(text.find(':'), text.size());
    std::string_view name = text.substr(0, colon);
    size_t star = std::min(name.find('*'), name.size());
    const Type* type = world.catalogue.Find(name.substr(0, star));
    if (!type)
        return nullptr;
    Thing& thing = world.Add(*type, place);
    // "berries*3" makes a stack of 3, while "*0" or something that is no number gives 1. Without a
    // star, a fluid fills the thing it is put into to its capacity.
    if (star < name.size())
        thing.stack = std::max(atoi(std::string(name.substr(star + 1)).c_str()), 1);
    else if (Thing* container = type->isFluid() ? world.Find(place) : nullptr)
        thing.stack = container->type->capacity;
    // An unknown name among the contents is skipped and the container stays; null comes back only
    // when the outermost name is unknown.
    if (colon < text.size())
        for (std::string_view content : engine::Split(text.substr(colon + 1), '+'))
            Grant(world, content, thing.id);
    return &thing;
}

void Visit::WishAll(const std::string& wishes)
{
    // The character is looked up again for every wish, as an earlier one may have changed the
    // world. Results are dropped, so a failed wish doesn't stop the next.
    for (std::string_view wish : engine::Split(wishes, ';'))
        if (Thing* self = world.Find(character); self && !wish.empty())
            Wish(*self, std::string(wish.substr(wish.find_first_not_of(' '))));
}

Visit::Error Visit::Wish(Thing& self, const std::string& text)
{
    // Maps the verb to a field of Person: "food 50" writes 50 into food as it is, without
    // comparing it with the maximum.
    static const std::map<std::string, float Person::*> values = {{"age", &Person::age}, {"food", &Person::food},
        {"health", &Person::health}, {"stamina", &Person::stamina}, {"warmth", &Person::warmth}};
    std::istringstream words(text);
    std::string verb, what;
    words >> verb >> what;
    // Gives 0 when the word is a name, which does no harm to verbs that don't use the number.
    float number = std::strtof(what.c_str(), nullptr);
    int second = 0;
    words >> second;
    if (auto value = values.find(verb); value != values.end())
        self.person.value().*value->second = number;
    else if (verb == "give" && what == "nothing") // but empty hands
    {
        for (Id held : self.person->hands)
            if (Thing* thing = world.Find(held))
                world.Remove(*thing);
    }
    else if ((verb == "give" || verb == "put") && !what.empty()) // into the hands, or on the ground in front
    {
        // Both verbs begin on the ground, two tiles lower in y. "give" then takes the thing up if
        // it is holdable; otherwise it stays there.
        Thing* thing = Grant(world, what, world.GroundNear(world.PlaceOf(self) - TilePosition(0, 2)));
        if (!thing)
            return Error::general_error;
        if (verb == "give" && thing->type->holdable)
            hands.Take(self, *thing);
    }
    else if (verb == "alone")
    {
        // Collected first and removed afterwards, so that the world isn't altered while ForEach
        // goes through it. Persons stay unless they are companions.
        std::vector<Thing*> others;
        world.ForEach(
            [&](Thing& thing)
            {
                if (thing.walk && (!thing.person || thing.person->companion))
                    others.push_back(&thing);
            });
        for (Thing* other : others)
            world.Remove(*other);
    }
    else if (text == "/exec refill")
    {
        Person& person = self.person.value();
        person.food = Person::maxFood;
        person.health = person.maxHealth;
        person.stamina = person.maxStamina;
    }
    else if (text == "/tech work full")
        tribe.TechnologyOf(character).Learn(character, Technology::everything);
    else if (verb == "/spawn")
        return Wish(self, "put " + text.substr(text.rfind(' ') + 1));
    else if (verb == "accomplish")
        tribe.Accomplish(self);
    else if (verb == "mute")
        tribe.Mute(character);
    else if (verb == "wound")
        world.Wound(self, *world.catalogue.nature.biting.begin());
    else if (verb == "wait") // for crops, fires, food, missions and blessings
    {
        world.Age(number);
        // These take whole numbers: "wait 2.9" ages the world by 2.9 but hastens blessings and
        // missions by 2.
        tribe.blessings.Hasten(int(number));
        tribe.missions.Hasten(int(number));
    }
    else if (verb == "year") // takes so many seconds from now on, for everybody
        world.pace.secondsAYear = std::max(number, 0.1f);
    else if (verb == "go")
        world.Put(self, world.GroundNear({int(number), second}));
    else if (verb == "notice")
        tribe.Notice(character, text.substr(verb.size()));
    else if (verb == "network") // "stall", "late 500", "cut", "fine"
    {
        // Replaces all settings at once: "late 500" also ends a stall, and "fine" leaves neither
        // stall nor delay.
        mischief = {.stall = what == "stall", .late = std::chrono::milliseconds(second)};
        if (what == "cut")
            link->Close();
    }
    else
        return Error::general_error;
    // The branches that write fields of the person tell the world nothing themselves, so this is
    // done for them here.
    world.Touch(self);
    return Error::none;
}

} // namespace practice
