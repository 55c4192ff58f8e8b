#pragma once

#include "client/protocol/changes/HumanoidStatus.h"
#include "client/protocol/changes/TravellerUpdate.h"

namespace Protocol::Changes
{

// A place that the compass of the own character points to.
struct CompassInfo
{
    TilePosition pos{0, 0};
    std::string name;
};

// Everything about one character: its walk, its hands and clothes, its names and speech, and how it is doing.
struct HumanoidUpdate : TravellerUpdate
{
    std::string givenName;
    std::string familyName;
    bool allowNameFamily = false; // it has no family name and may choose one
    uint64_t primaryHeld = 0;
    uint64_t secondaryHeld = 0;
    uint64_t clothingBody = 0;
    uint64_t clothingBottom = 0;
    uint64_t clothingHead = 0;
    uint64_t clothingBag = 0;
    uint64_t clothingFeet = 0;
    uint64_t clothingArm = 0;
    int16_t hairCode = 0;
    HumanoidStatus status;
    std::string saidText;
    bool saidTextFromServer = false; // a line of the server's, not typed by the player
    std::vector<CompassInfo> compass;
    uint64_t spouseId = 0;
};

// The values of a character that change all the time, between its full updates.
struct HumanoidSimpleStats
{
    uint64_t instanceId = 0;
    float food = 0;
    float health = 0;
    float stamina = 0;
    int16_t bodyHeat = 0;
    float staminaRegenRate = 0;
};

} // namespace Protocol::Changes
