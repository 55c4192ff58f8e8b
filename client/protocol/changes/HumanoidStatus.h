#pragma once

#include "engine/base/Standard.h"

namespace Data
{

enum class BuffType
{
    None,
    RecentlyBandaged,
    FamilyExpShare,
};

} // namespace Data

namespace Protocol::Changes
{

// How a character is doing, with what helps and harms it.
struct HumanoidStatus
{
    enum class DebuffType
    {
        Hunger,
        OldAge,
        Wound,
        NoTribeTime,
        BodyExposure,
        FeetExposure,
        Freeze,
        Frostbite,
        Overheat,
        HeatStroke,
    };
    enum class DeathReason
    {
        None,
        Age,
        Starvation,
        Maintainance,
        PlayerQuit,
        Wound,
        NoTribeTime,
        Banned,
        Kicked,
        Frostbite,
        HeatStroke,
        Exposure,
    };
    struct DebuffInfo
    {
        DebuffType Type{};
        std::string Source;
        float DamagePerSecond = 0;
        float RemainingSeconds = 0;
    };
    struct BuffInfo
    {
        Data::BuffType Type{};
        std::string Source;
        float RemainingSeconds = 0;
        int Rank = 0; // of a bandage: where it is worn
    };

    int age = 0;
    float food = 0;
    float health = 0;
    float stamina = 0;
    float staminaRegenRate = 0; // a second
    float speed = 0;            // tiles a second
    bool dashing = false;
    bool suspended = false;
    int16_t bodyHeat = 0;
    int16_t envHeat = 0;
    int maxAge = 0;
    float maxFood = 0;
    float maxHealth = 0;
    float maxStamina = 0;
    std::vector<DebuffInfo> debuffs;
    int woundLevel = 0;
    std::vector<BuffInfo> buffs;
    DeathReason deathReason = DeathReason::None;
    float deathTime = 0; // seconds since the death, or since it appeared
};

} // namespace Protocol::Changes
