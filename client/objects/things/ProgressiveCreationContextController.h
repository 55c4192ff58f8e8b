#pragma once

#include "client/core/actions/IActionProvider.h"
#include "client/core/definitions/ProgressiveCreationContext.h"
#include "client/objects/DataObjectView.h"
#include "client/services/IProgressiveCreationService.h"

class HumanoidController;

// The view of something that is being made step by step at a host: another object, or a tile. It shows itself by a
// panel over the host, from where the player goes on with the work.
class ProgressiveCreationContextController : public InstancedDataObject<Data::ProgressiveCreationContext>
{
public:
    // The host stays the same until it is gone.
    void SetContextOnHostObject(uint64_t hostId, const std::string& result, float totalCost);
    void SetProgress(float progress); // 0 to 1

    void OnAfterFrame() override { SyncVisualPosToHostObject(); }

protected:
    void OnResetInstance() override;

private:
    using Action = std::shared_ptr<const Data::Actions::IAction>;
    using Service = Game::Services::IProgressiveCreationService;

    bool isBound() const { return hostId != 0; }
    void Unbind();
    void SyncVisualPosToHostObject();
    void OnCreateResult();
    Action TryFindMatchAction(const HumanoidController& worker) const; // none: the hands hold the wrong things
    static int EfficiencyOf(const Data::Actions::IAction& action);     // in percent; 0: as the action asks for
    TilePosition hostTile() const;

    uint64_t hostId = 0;
    engine::Lease<IObject> host; // none for a tile
    std::optional<TilePosition> tile;
    engine::Ref<IProgressiveCreationPanel> panel;
    uint32_t resultId = 0;
    bool placed = false;
    engine::Connection hostGone, createPressed;
};
