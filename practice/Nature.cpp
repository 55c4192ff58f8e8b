/*
 * Turns content/practice/island.json into a Nature. Read parses the whole file and copies it
 * section by section into the fields, while ByName turns the names of biomes and of the age into
 * enum values. A file that can't be opened ends in an exception.
 */
#include "practice/Nature.h"

#include <fstream>

#include <nlohmann/json.hpp>

namespace practice
{

// The build has checked all names.
template <typename Enum>
static Enum ByName(std::span<const Enum> values, const char* (*nameOf)(Enum), const std::string& name)
{
    // The result is dereferenced as it is, so name has to be one that nameOf gives for some value.
    // Since name is a std::string, texts are compared and not pointers.
    return *std::find_if(values.begin(), values.end(), [&](Enum value) { return nameOf(value) == name; });
}

Nature Nature::Read(const std::filesystem::path& content)
{
    std::filesystem::path path = content / "practice/island.json";
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("no " + path.string() + ": build the target content_definitions");
    // ordered_json keeps the keys in the order of the file, and so do the vectors filled from
    // them, animals and camp.
    auto island = nlohmann::ordered_json::parse(file);

    auto biome = [](const std::string& name)
    { return ByName<zell::data::BiomeId>(zell::data::EnumValuesBiomeId(), zell::data::EnumNameBiomeId, name); };
    Nature nature;
    for (auto& growth : island["growth"])
    {
        // A percent of 5 becomes a density of 0.05.
        nature.growths.push_back({.object = growth["object"], .density = growth["percent"].get<double>() / 100});
        for (const std::string name : growth["biomes"])
            nature.growths.back().biomes.push_back(biome(name));
    }
    nature.soft = island["soft"].get<decltype(nature.soft)>();
    for (auto& [name, count] : island["animals"].items())
        nature.animals.emplace_back(name, count);
    for (auto& [name, count] : island["camp"].items())
        nature.camp.emplace_back(name, count);
    nature.biting = island["biting"].get<decltype(nature.biting)>();
    // Each tile is a pair of x and y. A name with no tiles gets no entry in built.
    for (auto& [name, tiles] : island["built"].items())
        for (auto& tile : tiles)
            nature.built[name].emplace_back(tile[0].get<int>(), tile[1].get<int>());
    nature.companions = island["companions"].get<decltype(nature.companions)>();
    nature.dyes = island["dyes"].get<decltype(nature.dyes)>();
    nature.paints = island["paints"].get<decltype(nature.paints)>();
    nature.painted = island["painted"].get<decltype(nature.painted)>();
    for (auto& [name, warmth] : island["warmth"].items())
        nature.warmth[biome(name)] = warmth;
    // The texts of all languages stay together as one JSON string, which Tribe::Notice sends as
    // the format of its message.
    for (auto& [name, texts] : island["notices"].items())
        nature.notices[name] = texts.dump();
    for (auto& [name, texts] : island["sighs"].items())
        nature.sighs[name] = texts.dump();
    nature.age = ByName<zell::objdef::ETechAge>(
        zell::objdef::EnumValuesETechAge(), zell::objdef::EnumNameETechAge, island["age"]);
    return nature;
}

} // namespace practice
