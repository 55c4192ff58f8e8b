#include "client/frontend/RegisterFrontend.h"

#include "client/frontend/Main.h"
#include "client/frontend/scenery/LogoSceneryController.h"
#include "client/frontend/scenery/LoopSpriteTexture.h"
#include "client/frontend/scenery/StepOnColliderGround.h"

void RegisterFrontend()
{
    engine::ComponentType::Register<Main, LogoSceneryController, LoopSpriteTexture, LoopEdgeCollider,
        StepOnColliderGround>();
}
