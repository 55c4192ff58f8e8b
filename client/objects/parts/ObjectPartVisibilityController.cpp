/*
 * Switches its object on and off by a count of its view. Initialize connects to the event that
 * visibilityType picks and applies the present count at once, without waiting for a change.
 */
#include "client/objects/parts/ObjectPartVisibilityController.h"

#include "client/contracts/ICountable.h"
#include "client/objects/InstancedObject.h"

void ObjectPartVisibilityController::Describe(engine::Fields& fields)
{
    fields("count", visibilityType);
    fields("from", visibilityIndex);
    fields("until", visibilityMaxVal);
}

void ObjectPartVisibilityController::Initialize(InstancedObject& root)
{
    auto* counted = root.As<ICountable>();
    if (!counted)
        return;
    bool ofStack = visibilityType == VisibilityType::STACK;
    auto& event = ofStack ? counted->partStackVisibilityEvent : counted->partSourceVisibilityEvent;
    countChange = event.Add(this, &ObjectPartVisibilityController::Show);
    isInitialized = true;
    Show(ofStack ? counted->GetCurrStackCount() : counted->GetCurrSourceCount());
}

void ObjectPartVisibilityController::Show(int count)
{
    // An index of 2 and a maximum of 4 show it for 2 and 3.
    object().active(count >= visibilityIndex && (visibilityMaxVal == -1 || count < visibilityMaxVal));
}

void ObjectPartVisibilityController::ResetInstance()
{
    isInitialized = false;
    countChange.Disconnect();
    // A view that doesn't count never calls Show, so the object must be left visible for it.
    object().active(true);
}
