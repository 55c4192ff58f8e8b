#pragma once

#include "practice/Nature.h"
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
    int durability = 0;
    bool swims = false; // and never leaves the water
    bool ridable = false;
    bool holdable = false;
    bool blocks = false; // nobody can walk over it
    bool eatable = false;
    float food = 0;
    zell::objdef::EWearMode wear{};
    int maxContents = 0;
    bool male = false;

    const Type* next = nullptr; // what time makes of it
    double secondsToNext = 0;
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

    // In the order in which a guest needs them.
    const std::vector<schema::Bytes>& messages() const { return packed; }
    const Nature nature;
    zell::action::ActionDefinitionsT actions;
    zell::tech::TechNodeDefinitionsT technology;
    zell::mission::MissionDefinitionsT missions;
    zell::blessing::BlessingDefinitionsT blessings;

private:
    void ReadObjects(const zell::objdef::ObjectDefinitions& definitions);
    void ReadChanges();

    std::vector<Type> types; // a type's name id is its place, from 1 on
    std::unordered_map<std::string, size_t> places;
    std::vector<schema::Bytes> packed;
};

} // namespace practice
