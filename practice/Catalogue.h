#pragma once

#include "practice/Nature.h"
#include "practice/Recipe.h"
#include "schema/Message.h"
#include "schema/Messages.h"

namespace practice
{

using Kind = zell::objdef::ObjectType;

// What the server has to know of one state of an object.
struct Type
{
    Kind kind{};
    std::string name; // full: object, "." and state
    std::string layer;
    std::vector<std::string> categories; // some with "$" and a rank

    int source = 0; // how often something can be taken from it
    int stack = 1;  // how many a new one is
    int maxStack = 1;
    int volume = 0; // of one; a fluid's is its stack
    int durability = 0;
    bool swims = false; // and never leaves the water
    bool holdable = false;
    bool twoHanded = false;
    bool blocks = false; // nobody can walk over it
    bool isWall = false; // encloses rooms
    bool isPortal = false;
    int insulation = 0, radiation = 0; // keeps or gives warmth
    int ridingSlots = 0;

    bool eatable = false, babyFood = false, healsWounds = false;
    float food = 0; // of one; of a fluid, of one unit of its volume
    zell::objdef::EWearMode wear{};
    int warmth = 0; // when worn
    bool male = false;

    // As content, and what it can contain itself.
    zell::objdef::EContainable content = zell::objdef::EContainable::item;
    std::vector<zell::objdef::EContainable> contents;
    std::vector<std::string> holds; // only these, and one of them
    int maxContents = 0, capacity = 0, slotVolume = 0;
    bool isFluid() const { return kind == Kind::GenericFluidDef; }

    const Type* next = nullptr; // what time makes of it
    double secondsToNext = 0;
    const Type* yields = nullptr; // then, or when its time is over: an egg, a grave
    std::string_view object() const { return std::string_view(name).substr(0, name.find('.')); }
};

// The packaged definitions, which the server also sends to its guests.
class Catalogue
{
public:
    explicit Catalogue(const std::filesystem::path& content); // the folder that holds "Flatbuffer"

    const Type* Find(std::string_view fullName) const; // "tree" stands for "tree.default"
    const Type* FirstOf(
        Kind kind, std::function<bool(const Type&)> wanted = [](auto&) { return true; }) const;
    bool Matches(const Type& type, std::string_view nameOrCategory) const; // "axe$2": an axe of rank 2 or better
    uint16_t NameId(const std::string& fullName) const;

    // Each action that needs more hands than people have: a thing that takes both, beside another one that is held.
    std::vector<std::string> FaultsOfActions() const;

    // In the order in which a guest needs them.
    const std::vector<schema::Bytes>& messages() const { return packed; }
    const Nature nature;
    std::vector<Recipe> recipes; // by the ids of their actions
    zell::tech::TechNodeDefinitionsT technology;
    zell::mission::MissionDefinitionsT missions;
    zell::blessing::BlessingDefinitionsT blessings;
    zell::servermsg::SkillsAndProductsT skills;

private:
    void ReadObjects(const zell::objdef::ObjectDefinitions& definitions);
    void ReadChanges(const zell::action::ActionDefinitionsT& actions);

    std::vector<Type> types; // a type's name id is its place, from 1 on
    std::unordered_map<std::string, size_t> places;
    std::vector<schema::Bytes> packed;
};

} // namespace practice
