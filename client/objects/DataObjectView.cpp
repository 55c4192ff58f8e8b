/*
 * Ties a view to the definition it owns. OnData takes the definition over and looks up its
 * holdable side once, and the questions about holding are answered from that. Fades are described
 * by end times on the game's clock, which have to be set before the change is triggered, since
 * listeners may ask for them at once.
 */
#include "client/objects/DataObjectView.h"

#include "client/objects/ObjectUtils.h"

static constexpr double teleportSeconds = 1, materializeSeconds = 4;

std::string DataObjectView::displayName() const { return ObjectUtils::GetLocalizedObjectName(*data); }
bool DataObjectView::holdableBySelfPlayer() const { return holding && ObjectUtils::IsHoldableBySelf(*data); }

Grip DataObjectView::grip() const
{
    if (!holding)
        return Grip::None;
    return holding->getHoldMode() == Data::HoldMode::DOUBLE ? Grip::TwoHanded : Grip::OneHanded;
}

void DataObjectView::OnData(std::unique_ptr<Data::DataObject> value)
{
    data = std::move(value);
    data->gameObject(&object());
    // Points into data, so it must be renewed whenever data is; null for a kind that can't be
    // held.
    holding = dynamic_cast<const IHoldableData*>(data.get());
}

bool DataObjectView::OnState(const std::string& newState)
{
    // Compares the states themselves, not their names, so a call that leaves the current state in
    // place reports no change.
    const Data::ObjectState* before = data->currentState;
    data->SetState(newState);
    return data->currentState != before;
}

float DataObjectView::materializeDuration() const
{
    return float(clock().time() < teleportingEnd ? teleportSeconds : materializeSeconds);
}

void DataObjectView::StartTeleportAnimation(TeleportPhase phase, bool animate)
{
    if (phase == TeleportPhase::Attached)
        return;
    // Started at 10, both ends are 11: until then materializeDuration gives 1 second, from then on
    // 4.
    teleportingEnd = materializeEnd = clock().time() + teleportSeconds;
    TriggerMaterializeChanged(phase != TeleportPhase::FadeOut, animate);
}

void DataObjectView::FadeWith(const InstancedObject& holder)
{
    materializeEnd = holder.materializeETA();
    InstancedObject::FadeWith(holder);
}

void DataObjectView::OnResetInstance()
{
    // The data stays with the view for its next use and is only reset; a view set up without any
    // has none.
    if (data)
        data->Reset();
    materialized.reset();
    TriggerMaterializeChanged(true, false);
}
