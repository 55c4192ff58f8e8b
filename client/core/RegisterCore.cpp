/*
 * Registers four component types of the core with the engine in a single call.
 */
#include "client/core/RegisterCore.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/legacy/TransitionManager.h"
#include "client/core/scene/DestroyThisInstance.h"
#include "client/core/scene/OnStartEvent.h"

void RegisterCore()
{
    engine::ComponentType::Register<DataObjectManager, TransitionManager, OnStartEvent, DestroyThisInstance>();
}
