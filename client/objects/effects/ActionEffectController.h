#pragma once

#include "client/contracts/ISessionPart.h"
#include "client/core/actions/IActionProvider.h"
#include "engine/scene/Component.h"

class WorldMap;

// Shows what an action looks like besides what it changes: water splashes when something is hunted in it.
class ActionEffectController : public engine::Component, public ISessionPart
{
public:
    engine::Ref<engine::SceneObject> waterSplash; // is copied; ends by itself

    void Describe(engine::Fields& fields) override { fields("waterSplash", waterSplash); }

    void SetActionProvider(const std::shared_ptr<const Game::IActionProvider>& provider) override
    {
        actions = provider;
    }
    void Play(const ReactionContext& reaction) override;

private:
    std::shared_ptr<const Game::IActionProvider> actions; // none before the server has sent them
};
