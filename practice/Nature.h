#pragma once

#include "schema/Messages.h"

namespace practice
{

// What content/practice/island.json says about the island: what grows where, who lives there, and how far its tribe
// has come.
struct Nature
{
    struct Growth
    {
        std::string object;
        std::vector<zell::data::BiomeId> biomes;
        double density = 0; // of all such tiles
    };
    std::vector<Growth> growths;
    std::set<std::string, std::less<>> soft; // objects that one walks through
    std::vector<std::pair<std::string, int>> animals; // how many of each
    std::vector<std::pair<std::string, int>> camp;    // what lies where people begin
    zell::objdef::ETechAge age{};

    static Nature Read(const std::filesystem::path& content);
};

} // namespace practice
