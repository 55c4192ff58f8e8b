#pragma once

#include "client/contracts/EPlayerRole.h"
#include "client/contracts/GeneralCurrency.h"
#include "client/core/actions/SkillType.h"

namespace Protocol::Changes
{

// The account's standing in the tribe.
struct PlayerProfileUpdate
{
    struct Skill
    {
        Data::Actions::SkillType type{};
        int level = 0;
        int experience = 0;

        bool operator==(const Skill&) const = default;
    };

    EPlayerRole role{};
    int lives = 0; // played so far
    std::vector<Skill> skills;
    int soulPoints = 0;
    int karma = 0;
    Data::GeneralCurrency medals;
    bool isMuted = false;
    std::optional<std::chrono::system_clock::time_point> unmuteTime; // none: muted for good
};

} // namespace Protocol::Changes
