#pragma once

#include "client/contracts/IObject.h"
#include "client/contracts/ISelectionDevice.h"

// The input's view of the selection. It says what may be picked at all, and lets go of what was selected when that is
// recycled, or when the own character and the target come nearer to or farther from each other.
//
// With the history on, selecting again at the same spot goes through all that lies there.
class SelectionContext : public virtual ISelectionFilter
{
public:
    engine::Event<> selectionCleared;
    float clearDistance = 10; // pixels that the pointer may move before the history is forgotten

    ISelectionDevice* device() const { return ownDevice.get(); }
    void device(ISelectionDevice* value);
    IObject* playerObject() const { return player.get(); }
    void playerObject(IObject* value);
    engine::Vector2 pointerPosition() const { return ownDevice->pointerPosition(); }
    void pointerPosition(engine::Vector2 value);
    bool enableSelectionHistory() const { return useHistory; }
    void enableSelectionHistory(bool value);

    // Selects what lies under the pointer and answers what that stands for. Without allowEmpty it begins again with
    // the first thing there when all have had their turn.
    SelectionTarget SelectNext(bool allowEmpty);
    void SetSelectedObject(const SelectionTarget& target, engine::Vector2 pointerPosition); // none: forgets the history
    void ClearSelection();
    void ClearRecords() { history.clear(); }
    SelectionTarget getObjectAtMousePosition() const; // selects nothing

    // Not what somebody holds, wears or carries, nor what lies in a container.
    bool IsValidCandidate(ISelectableObject& obj) const override;

private:
    void AddSelectedObject(const SelectionTarget& target);
    void SelectionChanged(ISelectableObject* target);
    void OnObjectRecycling(IObject&);
    void ClearWhenDistanceChanged();

    engine::Ref<ISelectionDevice> ownDevice;
    engine::Lease<IObject> player;
    bool useHistory = true;
    std::vector<SelectionTarget> history; // the oldest first
    engine::Vector2 startPosition{0, 0};  // of the pointer, when the history began

    engine::Vector2 playerPos{0, 0}, objectPos{0, 0}; // on the ground
    engine::Vector2 initDist{0, 0};                   // between them, along each axis
    engine::Connection selecting, playerMoves, objectMoves, objectGoes;
};
