#pragma once

#include "client/contracts/ISessionPart.h"
#include "engine/scene/Runtime.h"

// Everybody in the game scene, or kept across scenes, who wants to hear of the session.
class SessionParts
{
public:
    void Collect()
    {
        parts.clear();
        engine::Runtime& runtime = engine::Runtime::Current();
        for (engine::SceneObject* root : {&runtime.sceneRoot(), &runtime.keptRoot()})
            root->ForEach<ISessionPart>(engine::Inactive::Include, [&](ISessionPart& part) { parts.push_back(&part); });
    }

    template <typename Call>
    void ForEach(Call call) const
    {
        for (const auto& part : parts)
            if (part)
                call(*part);
    }

private:
    std::vector<engine::Ref<ISessionPart>> parts;
};
