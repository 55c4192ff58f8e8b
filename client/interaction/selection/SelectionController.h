#pragma once

#include "client/contracts/ISelectionDevice.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

class InstancedObject;
class TileSelectionProxy;

// Finds what lies under the pointer by drawing everything around it into a small picture of numbers. Of what is seen
// within a few pixels the southernmost thing is taken, so that small things are easily hit; the ground only where there
// is nothing else. It stands with a camera of its own in the eye of the world.
class SelectionController : public engine::Component, public virtual ISelectionDevice, public virtual ISelectionResult
{
public:
    engine::Ref<engine::SceneObject> tileProxy; // the template that stands for the ground; none: only things are found
    engine::Event<ESeeThroughMode> seeThroughChangedEvent;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    // All views of the server's objects are added by themselves.
    void AddSelectableObject(ISelectableObject& obj); // throws when its id is taken
    void RemoveSelectableObject(ISelectableObject& obj);
    void ClearSelected(); // of what is no more: it isn't told

    engine::Vector2 pointerPosition() const override { return pointer; }
    void pointerPosition(engine::Vector2 value) override { pointer = value; }
    const SelectionTarget& selected() const override { return ownSelected; }
    void selected(const SelectionTarget& value) override;

    SelectionTarget select(const ISelectionFilter& filter) override;
    SelectionTarget pick(const ISelectionFilter& filter) override;

    ESeeThroughMode seeThrough() const override { return seeThroughMode; }
    void seeThrough(ESeeThroughMode value) override;

    bool IsSelectionCandidate(ISelectableObject& obj, int& id) override;
    void result(ISelectableObject* value) override;

private:
    void OnObjectCreated(InstancedObject& view);
    void OnObjectRemoved(uint64_t id);

    void AimCamera();
    void StartCandidates();
    ISelectableObject* OwnerOf(const engine::Renderer& renderer) const;
    int ReadId() const;

    engine::Ref<engine::Camera> camera;
    std::unordered_map<int64_t, ISelectableObject*> selectableObjects; // by their selectableId
    ISelectableObject* ground = nullptr;                               // the one that stands for all tiles
    SelectionTarget ownSelected;
    engine::Vector2 pointer{-1, -1}; // hasn't been over the world yet
    ESeeThroughMode seeThroughMode = ESeeThroughMode::automatic;

    // --- Of the running pass
    const ISelectionFilter* filter = nullptr;
    std::vector<std::tuple<float, int64_t, ISelectableObject*>> started; // the southernmost first, then by id
    int candidateCount = 0;
    int groundId = 0;
    SelectionTarget found;
};
