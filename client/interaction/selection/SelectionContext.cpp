/*
 * Stands between the input and a selection device: it filters what may be picked, remembers what
 * was picked at one spot, and drops the selection when the distance to it changes. The device asks
 * IsValidCandidate during a pick and reports through selectionChanged, on which the positions are
 * measured anew. A device must be set before anything is selected.
 */
#include "client/interaction/selection/SelectionContext.h"

#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "engine/base/Log.h"

using engine::Vector2;
using engine::Vector3;

static Vector2 OnGround(Vector3 position) { return {position.x, position.z}; }

void SelectionContext::device(ISelectionDevice* value)
{
    ownDevice = value;
    // Cuts off the last device, so that only the present one reports.
    selecting.Disconnect();
    if (value)
        selecting = value->selectionChanged.Add([this](ISelectableObject* target) { SelectionChanged(target); });
}

void SelectionContext::playerObject(IObject* value)
{
    player = value;
    playerMoves.Disconnect();
    if (value)
        playerMoves = value->onPositionChanged.Add(
            [this](IObject& object, Vector3 position)
            {
                if (player.get() != &object) // its view has been used again for somebody else
                    return;
                playerPos = OnGround(position);
                ClearWhenDistanceChanged();
            });
}

void SelectionContext::pointerPosition(Vector2 value)
{
    ownDevice->pointerPosition(value);
    if (useHistory && glm::distance(value, startPosition) > clearDistance)
        ClearRecords();
}

void SelectionContext::enableSelectionHistory(bool value)
{
    useHistory = value;
    if (!value)
        ClearRecords();
}

// --- Selecting

SelectionTarget SelectionContext::SelectNext(bool allowEmpty)
{
    // The filter refuses what is in the history, so each call finds the next thing. Where only A
    // and B lie, the calls give A, then B, then nothing; without allowEmpty the history is cleared
    // and the third call gives A again.
    SelectionTarget target = ownDevice->select(*this);
    if (!target && !allowEmpty)
    {
        ClearRecords();
        target = ownDevice->select(*this);
    }
    if (target)
        AddSelectedObject(target);
    else
        ClearRecords();
    return target.root();
}

void SelectionContext::SetSelectedObject(const SelectionTarget& target, Vector2 pointerPosition)
{
    if (!target)
        return ClearRecords();
    ownDevice->selected(target);
    AddSelectedObject(target);
    // Comes after AddSelectedObject, which may just have put the device's pointer position here.
    startPosition = pointerPosition;
}

void SelectionContext::ClearSelection()
{
    // Keeps selectionCleared for the case that something really was selected.
    if (!ownDevice->selected())
        return;
    ownDevice->selected(nullptr);
    ClearRecords();
    selectionCleared();
}

SelectionTarget SelectionContext::getObjectAtMousePosition() const
{
    return ownDevice ? ownDevice->pick(*this) : SelectionTarget();
}

void SelectionContext::AddSelectedObject(const SelectionTarget& target)
{
    if (!useHistory)
        return;
    history.push_back(target);
    if (history.size() == 1)
        startPosition = pointerPosition();
}

bool SelectionContext::IsValidCandidate(ISelectableObject& selectable) const
{
    if (std::ranges::any_of(history, [&](const SelectionTarget& seen) { return seen.get() == &selectable; }))
        return false;
    IObject* obj = selectable.obj();
    if (!obj)
        return true;
    if (ObjectUtils::InContainer(obj))
        return false;
    // Begins at the parent, so a person can be picked, but nothing below one.
    for (IObject* holder = obj->parent(); holder; holder = holder->parent())
        if (holder->As<HumanoidController>())
            return false;
    return true;
}

// --- Following what is selected

void SelectionContext::SelectionChanged(ISelectableObject* target)
{
    objectMoves.Disconnect();
    objectGoes.Disconnect();
    if (!target)
        return;

    IObject* obj = target->obj();
    // Stays in use for a target without an object and for the own character. The latter isn't
    // followed: its distance to itself would never change, while against this fixed place walking
    // can end the selection.
    objectPos = target->gridPosition();
    if (obj)
        objectGoes = obj->onPreRecycled.Add([this](IObject& object) { OnObjectRecycling(object); });
    if (obj && obj != player.get())
    {
        objectPos = OnGround(obj->position());
        objectMoves = obj->onPositionChanged.Add(
            [this](IObject&, Vector3 position)
            {
                objectPos = OnGround(position);
                ClearWhenDistanceChanged();
            });
    }
    if (player)
        playerPos = OnGround(player->position());
    initDist = glm::abs(playerPos - objectPos);
}

void SelectionContext::OnObjectRecycling(IObject&)
{
    // Cut here as well, because ClearSelection returns early, with no report from the device, if
    // that has nothing selected any more.
    objectMoves.Disconnect();
    objectGoes.Disconnect();
    ClearSelection();
    engine::Log::Information("selected object is recycled away");
}

void SelectionContext::ClearWhenDistanceChanged()
{
    constexpr float allowed = 0.6f;
    // Each axis counts by itself. From a start of (3, 1), a distance of (2.5, 1) is a change of
    // 0.5 and is kept; (2, 1) is a change of 1 and clears. Moving along together changes nothing.
    Vector2 change = glm::abs(initDist - glm::abs(playerPos - objectPos));
    if (ownDevice && std::max(change.x, change.y) > allowed)
        ClearSelection();
}
