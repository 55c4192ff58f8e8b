#pragma once

#include "client/core/actions/SkillType.h"
#include "client/head/records/AccountRecords.h"

constexpr int noNextLevel = std::numeric_limits<int>::max(); // where the experience of the highest level ends

// What the player can pay for the next level. See UpgradeWithMedalOptionDTO.
using UpgradeOffer = std::optional<UpgradeWithMedalOptionDTO>;

// How much experience the levels take.
class SkillHelper
{
public:
    SkillHelper() = default;
    explicit SkillHelper(std::vector<int32_t> levelBegins) : levelBegins(std::move(levelBegins)) {}
    std::pair<int, int> GetExperienceRangeForLevel(int level) const;
    int CalculateProgressAsPercent(int level, int totalXp) const; // of the way to the next level; 100 on the last one

private:
    std::vector<int32_t> levelBegins;
};

// A skill, and what the account has made with it.
struct SkillInfo
{
    std::string skillName;
    Data::Actions::SkillType type{};
    std::vector<CreatedObject> creations; // with those never made
    int experience = 0, level = 0;
    std::pair<int, int> currLevelExpRange{0, 0};
    UpgradeOffer upgrade;
};

// Which skill makes what comes with the game; how far the account is comes from the head server.
class SkillCatalogue
{
public:
    using Products = std::map<Data::Actions::SkillType, std::vector<std::string>>;
    SkillCatalogue() = default;
    SkillCatalogue(Products products, SkillHelper levels) : products(std::move(products)), levels(std::move(levels)) {}
    static SkillCatalogue LoadSkills(); // an empty one when the package has none

    const SkillHelper& experienceLevels() const { return levels; }

    // The practised skills first, then by name; what belongs to no skill comes last.
    std::vector<SkillInfo> CreateSkillGroups(const Statistics& stats) const;

private:
    Products products;
    SkillHelper levels;
};
