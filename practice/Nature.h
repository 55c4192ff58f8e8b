#pragma once

#include "client/contracts/TilePosition.h"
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
    std::set<std::string, std::less<>> soft;                // objects and states that one walks through
    std::vector<std::pair<std::string, int>> animals;       // how many of each
    std::set<std::string, std::less<>> biting;              // of them
    std::vector<std::pair<std::string, int>> camp;          // what lies where people begin
    std::map<std::string, std::vector<TilePosition>> built; // what stands where
    std::map<std::string, std::string> companions;          // names, and what they are
    std::map<std::string, int> dyes;                        // which colour a thing gives
    std::map<std::string, int> paints;                      // the same on what is painted
    std::set<std::string, std::less<>> painted;
    std::map<zell::data::BiomeId, int> warmth;         // where it isn't pleasant
    std::map<std::string, std::string> notices, sighs; // in several languages
    zell::objdef::ETechAge age{};

    static Nature Read(const std::filesystem::path& content);
};

} // namespace practice
