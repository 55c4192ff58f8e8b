#pragma once

#include "client/protocol/changes/HumanoidStatus.h"
#include "engine/scene/OneInScene.h"

enum class EGameType
{
    LocalTutorial,
    GestureDemo,
    OnlineGame,
};

// What begins and ends a life, for listeners of a scene.
class GameEventManager : public engine::OneInScene<GameEventManager>
{
public:
    using DeathReason = Protocol::Changes::HumanoidStatus::DeathReason;

    static inline engine::Event<EGameType> instanceStartEvent;                 // of any scene
    engine::Event<float, DeathReason> selfDeathEvent, sessionTerminationEvent; // at which age, and of what

    static void StartInstance(EGameType type) { instanceStartEvent(type); }
};
