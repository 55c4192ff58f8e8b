/*
 * Connects the word filter with the login and registers the component types.
 */
#include "client/frontend/RegisterFrontend.h"

#include "client/frontend/Main.h"
#include "client/frontend/scenery/LogoSceneryController.h"
#include "client/frontend/scenery/LoopSpriteTexture.h"
#include "client/frontend/scenery/StepOnColliderGround.h"
#include "client/head/AuthenticationManager.h"
#include "client/kit/filter/BadWordManager.h"

void RegisterFrontend()
{
    // A function instead of a value, so each call asks for the hint as it is then, not as it was
    // at registration.
    BadWordManager::account = [] { return AuthenticationManager::Current().loginIdHint(); };
    engine::ComponentType::Register<Main, DelayedLoginCancellationPopup, LogoSceneryController, LoopSpriteTexture,
        LoopEdgeCollider, StepOnColliderGround>();
}
