#pragma once

#include "client/contracts/BiomeId.h"

namespace zell::data
{
enum class TransitionType : int8_t;
}

// The older model of the game, in which objects have numbers and a transition says what a pair of them turns into.
// 0 is an empty hand, -1 no object: bare ground, or nobody. Today's client carries it without any data.

struct BiomeChance
{
    zell::data::BiomeId BiomeId{};
    float Weights = 0;
};

struct DeprecatedObjectDefinition
{
    int id = 0;
    bool isPerson = false;
    bool isFood = false;
    int foodValue = 0;
    bool isClothing = false;
    bool isDecoration = false;
    bool dualWield = false;
    bool isPermanent = false;
    bool isContainer = false;
    bool isFloor = false;
    int numberOfSlots = 0;
    int slotSize = 0;
    bool isContainable = false;
    int containSize = 0;
    std::vector<BiomeChance> chances; // where it decorates the ground
};

struct TransitionDefinition
{
    struct Move
    {
        int type = 0;
        int distance = 0;
        float speed = 0;
        float probability = 0;
    };

    int oriActor = 0, oriTarget = 0;
    int newActor = 0, newTarget = 0;
    int decaySeconds = 0;
    bool lastUseActor = false, lastUseTarget = false;
    bool isHintable = false;
    zell::data::TransitionType type{};
    std::vector<Move> moves; // of an object that moves by itself
    int actorFoodChange = 0;
};

struct DataConfiguration
{
    std::vector<DeprecatedObjectDefinition> objectDefinitions;
    std::vector<TransitionDefinition> transitionDefinitions;
    int minKidAge = 0;
};
