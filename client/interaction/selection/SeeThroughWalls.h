#pragma once

#include "client/contracts/ESeeThroughMode.h"
#include "client/contracts/TilePosition.h"
#include "engine/scene/Component.h"

class InstancedObject;
class SelectionController;

// Tells all walls how the player wants to see behind them, and where the own character is. It stands beside the
// SelectionController, which has the mode.
class SeeThroughWalls : public engine::Component
{
public:
    void OnCreate() override;
    void OnStart() override;

private:
    void TakeSetting();
    void OnObjectCreated(InstancedObject& view);
    template <typename Call>
    void ForEachWall(Call&& call);

    engine::Ref<SelectionController> selection;
    std::vector<engine::Lease<InstancedObject>> walls;
    TilePosition center{0, 0};
};
