#pragma once

#include "client/core/actions/SkillType.h"
#include "engine/base/Math.h"

namespace Game::Blessing
{

enum class BlessingType
{
    Tribe,
    Player,
};

enum class BlessingEffect
{
    BoostMaxStamina,
    BoostStaminaRegen,
    ReduceRunningStamina,
    BoostExpGain,
    BoostAllSkills,
    BoostOneSkill,
    ReduceFoodConsumption,
    BoostCraftQuality,
    BoostMaxAge,
    BoostMaxHealth,
    ActionNeverFail,
    BoostMedalGain,
    BoostMaxFood,
    SurvivalAggregation,
    FamilyExpSharePlaceholder,
    TurnIntoElderly,
};

// A boon that a tribe or a player can have for a while.
struct BlessingDef
{
    int id = 0;
    std::string name; // also the key of its texts
    BlessingType type{};
    BlessingEffect effect{};
    Data::Actions::SkillType skill{}; // the one that BoostOneSkill raises
    float value = 0;                  // of the effect; for skills: levels
    engine::Vector3 value3f{0, 0, 0}; // further amounts that some effects have
    bool lastForOneLife = false;
    int durationSecs = 0;
    int soulPointCost = 0;
    int karmaPerPlayer = 0;
    int karmaForOthers = 0;
    int tribeLifeExtensionSecs = 0;

    bool isFromFood() const { return soulPointCost < 0; }
    bool isSystemAssigned() const { return name.starts_with("__"); }
};

} // namespace Game::Blessing

namespace Protocol::Changes
{

using BlessingDefinitions = std::vector<Game::Blessing::BlessingDef>;

// The blessings that the tribe or the player can choose from, and those in force. Replaces both lists.
struct BlessableUpdate
{
    struct ActivatedBlessing
    {
        int defId = 0;
        bool paused = false;
        uint64_t durMillis = 0; // paused: what remains; else when it ends, in milliseconds of Unix time
    };

    Game::Blessing::BlessingType type{};
    std::vector<int32_t> options; // ids of definitions, in the order in which they are offered
    std::vector<ActivatedBlessing> activated;
};

} // namespace Protocol::Changes
