#pragma once

#include "client/contracts/ISelectableObject.h"
#include "client/objects/IInitializable.h"
#include "engine/scene/SceneObject.h"

// Shows a part at each end of a wall that runs north, where it meets one that runs across.
class WallCorners : public engine::Component, public virtual IInitializable
{
public:
    engine::Ref<engine::SceneObject> south, north;

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return view != nullptr; }
    void Initialize(InstancedObject& root) override;

private:
    void OnTileChanged(ISelectableObject*, TilePosition tile);
    void Update();

    InstancedObject* view = nullptr; // the one around it
};
