/*
 * Switches its object on while the current state is in the list, first at Initialize and then at
 * each state event, until ResetInstance cuts the connection and leaves the object on.
 */
#include "client/objects/parts/ObjectStateController.h"

#include "client/objects/InstancedObject.h"
#include "engine/base/Text.h"

void ObjectStateController::Initialize(InstancedObject& root)
{
    stateChange = root.onStateChanged.Add([this](IObject&, const std::string& newState) { Show(newState); });
    isInitialized = true;
    Show(root.state());
}

void ObjectStateController::Show(const std::string& current)
{
    auto states = engine::Split(state, ';');
    // Whole names are compared, so "burn" doesn't match "burning;ash".
    object().active(std::ranges::find(states, current) != states.end());
}

void ObjectStateController::ResetInstance()
{
    isInitialized = false;
    stateChange.Disconnect();
    object().active(true);
}
