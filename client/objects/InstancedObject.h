#pragma once

#include "client/contracts/IObject.h"
#include "client/contracts/ISelectableObject.h"
#include "client/objects/ObjectEvents.h"
#include "client/objects/parts/ISeeThroughPart.h"
#include "client/objects/parts/SortingOrderController.h"
#include "client/objects/parts/SubObjectVisController.h"
#include "engine/draw/Renderer.h"
#include "engine/pool/Pool.h"

namespace Data
{
class DataObject;
}
class WorldMap;

struct ParentChangesParams
{
    IObject* oldParent = nullptr;
    IObject* newParent = nullptr;
};

// The view of one object of the server: a component on the root of the object's template. It has the object's id,
// state and place; the other parts of the template follow its events and never hear of the server. Views are pooled:
// listeners stay when a view goes back, everything else is reset.
class InstancedObject : public engine::Component, public virtual IObject, public virtual engine::IResetable
{
public:
    ObjectEvents::AboutToRecycleEvent aboutToRecycle; // after onPreRecycled; the view still has its id
    engine::Event<InstancedObject&, const ParentChangesParams&> onParentChanged;
    engine::Event<InstancedObject&, VisualisationMode> onVisModeChanged;

    // --- Set-up, by the object manager only
    void Initialize(uint64_t instanceId, WorldMap* map, std::unique_ptr<Data::DataObject> data); // a new view
    void Reinitialize(uint64_t instanceId, WorldMap* map); // one from the pool, which keeps its data
    void SetMap(WorldMap* map);
    void NotifySubComponents(); // tells the parts again how everything stands
    // A view that came alone gets what it looks like later: when its turn comes, or when somebody takes it up.
    void PartsFollow(const engine::SceneObject& source) { partsSource = &source; }
    void BringParts();

    // --- Where it belongs
    uint64_t instanceId() const override { return id; }
    IObject* parent() const override { return ownParent.get(); }
    void parent(IObject* value) override;
    Map::IChunk<IObject>* mapChunk() const override { return chunk; }
    void mapChunk(Map::IChunk<IObject>* value) override { chunk = value; }
    WorldMap* worldMap() const;
    engine::SceneObject* gameObject() const override { return &object(); }
    virtual void OnRemoveChild(InstancedObject& child) {} // it has got another parent

    engine::Vector3 position() const override { return object().worldPosition(); }
    enum class Height
    {
        Set,
        Keep
    };
    void SetPosition(engine::Vector3 position, Height height = Height::Set);
    TilePosition gridPosition() const override { return ToTile(position()); }
    void gridPosition(TilePosition tile) override { SetPosition({float(tile.x), 0, float(tile.y)}); }

    // --- State
    std::string state() const override { return OnState(); }
    void SetState(const std::string& state) override;
    EAnimType currentAnimation() const { return animation; }
    void TriggerAnimationChanged(EAnimType shown) { onAnimationChanged(*this, shown); } // perhaps for a moment only
    virtual uint32_t colorSequence() const = 0;

    // --- How it is shown
    VisualisationMode visualisationMode() const override;
    void visualisationMode(VisualisationMode value) override;
    virtual VisualisationMode GetHeldVisualisationMode() const { return VisualisationMode::HAND; }
    engine::MaskInteraction nextSpriteInteractMode = engine::MaskInteraction::None; // from the next mode on

    int LayerId() const { return layerId; }
    void LayerId(int value);
    void SetObjectLayer(int layer); // for a while; the normal one stays known
    void TriggerMaterializeChanged(bool appears, bool animate);
    bool hasFaded() const { return faded; } // or is fading now
    void LetBelongingsFade();               // with it: all that it holds, wears and contains, but no people
    void EnableHighlightRendering(bool enabled) { highlightModeChanged(*this, enabled); }
    void InvokeColorCoatingUpdate(uint32_t colorSequence);
    void InvokeColorCoatingUpdate(engine::Color baseCoat, engine::Color topCoat);

    enum class TeleportPhase
    {
        Attached,
        FadeOut,
        FadeIn
    };
    virtual void StartTeleportAnimation(TeleportPhase phase, bool animate) {}

    SortingOrderController* sorting() const; // the first one that is switched on
    void SetSortingOverride(int order, const SortingOrderController* parentController = nullptr);
    void ClearSortingOverride();
    void RefreshSortingControllers() override;

    void OnSeeThroughModeChanged(ESeeThroughMode mode);
    void OnViewingCenterChanged(TilePosition tile);

    // --- The way back to the pool
    void ResetInstance() override;

protected:
    virtual std::string OnState() const = 0;
    virtual bool OnState(const std::string& newState) = 0; // whether that changed anything
    virtual void OnData(std::unique_ptr<Data::DataObject> data) = 0;
    virtual void OnNotifySubComponents() {}
    virtual void OnResetInstance() {}

    virtual bool fadesWithHolder() const { return true; }
    virtual void FadeWith(const InstancedObject& holder);

    void SetAnimation(EAnimType value); // tells it when it is another one
    EAnimType animation = EAnimType::ground;

    // For those that can be selected, see Selectable.
    bool isSelected() const;
    void isSelected(bool value);
    void StartSelection(ISelectableObject& self, ISelectionDevice& device);
    void StopSelection(ISelectableObject& self, int id, ISelectionResult& selection);

private:
    void SetUp(uint64_t instanceId, WorldMap* map);
    void InitializeChildObjects();
    void InitializeParts();
    template <typename Call>
    static void ForEachBelonging(const engine::SceneObject& object, Call&& call);
    static int selectedLayer();

    uint64_t id = 0; // 0: stands for no object of the server
    engine::Lease<IObject> ownParent;
    Map::IChunk<IObject>* chunk = nullptr;
    engine::Ref<WorldMap> map;
    const engine::SceneObject* partsSource = nullptr; // of the parts that are still to come
    bool faded = false;
    int layerId = 0;
    int selectionId = 0;
    ESeeThroughMode seeThroughMode = ESeeThroughMode::none;
    TilePosition viewingCenter{0, 0};
    std::optional<VisualisationMode> visMode; // none until it is first set
    engine::MaskInteraction spriteInteractMode = engine::MaskInteraction::VisibleInside;

    std::vector<engine::Ref<SubObjectVisController>> subObjects;
    std::vector<engine::Ref<ISeeThroughPart>> seeThroughParts;
    std::vector<engine::Ref<SortingOrderController>> sortingControllers;
};
