#pragma once

#include "client/objects/IInitializable.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// Shows its object only while the thing has so many on its stack, or can be used so often: the third stone of a heap.
class ObjectPartVisibilityController : public engine::Component,
                                       public virtual IInitializable,
                                       public virtual engine::IResetable
{
public:
    enum class VisibilityType
    {
        STACK,
        SOURCE
    };
    VisibilityType visibilityType = VisibilityType::STACK;
    int visibilityIndex = 0;   // the least number
    int visibilityMaxVal = -1; // from this number on it is hidden again; -1: never

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override; // only against a view that counts
    void ResetInstance() override;

private:
    void Show(int count);

    engine::Connection countChange;
    bool isInitialized = false;
};
