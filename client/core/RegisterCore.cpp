#include "client/core/RegisterCore.h"

#include "client/core/ActionEffectController.h"
#include "client/core/InstanceManager.h"
#include "client/core/PlayerManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/legacy/TransitionManager.h"
#include "client/core/scene/ComponentDisabler.h"
#include "client/core/scene/DestroyThisInstance.h"
#include "client/core/scene/OnStartEvent.h"

void RegisterCore()
{
    engine::ComponentType::Register<DataObjectManager, Game::InstanceManager, Game::PlayerManager, TransitionManager,
        ActionEffectController, OnStartEvent, DestroyThisInstance, ComponentDisabler>();
}
