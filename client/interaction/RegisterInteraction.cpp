#include "client/interaction/RegisterInteraction.h"

#include "client/interaction/GameInputEventHandler.h"

void RegisterInteraction() { engine::ComponentType::Register<GameInputEventHandler>(); }
