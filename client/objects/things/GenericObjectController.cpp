/*
 * Passes the server's values into the data object and then tells the listeners, in this order, so
 * that they read the new values. Changes of count, durability and state are all announced as a
 * change of holding, a new colour goes its own way.
 */
#include "client/objects/things/GenericObjectController.h"

#include "client/objects/ObjectUtils.h"
#include "client/objects/things/ArmAnimationController.h"

void GenericObjectController::OnCreate() { Listen(onStateChanged, &GenericObjectController::OnOwnStateChanged); }

void GenericObjectController::SetCurrCount(int resourceCount, int stackCount)
{
    dataObject().SetCurrCount(resourceCount, stackCount);
    // The parts for stack and source are set to the new counts before holders hear of the change.
    OnNotifySubComponents();
    holdingChangeEvent(*this);
}

void GenericObjectController::OnNotifySubComponents()
{
    partStackVisibilityEvent(GetCurrStackCount());
    partSourceVisibilityEvent(GetCurrSourceCount());
}

void GenericObjectController::SetDurability(int durability)
{
    dataObject().SetDurability(durability);
    holdingChangeEvent(*this);
}

void GenericObjectController::SetColorSequence(uint32_t colorSequence)
{
    // An unchanged colour ends here and causes no update of the coating.
    if (colorSequence == dataObject().GetColorSequence())
        return;
    dataObject().SetColorSequence(colorSequence);
    InvokeColorCoatingUpdate(colorSequence);
}

std::string GenericObjectController::displayName() const
{
    return ObjectUtils::NameWithDurability(Selectable::displayName(), GetDurability(), GetMaxDurability());
}

TilePosition GenericObjectController::gridPosition() const
{
    // A contained thing asks its parent, which may itself be contained and ask further.
    return container() ? parent()->gridPosition() : Selectable::gridPosition();
}

bool GenericObjectController::holdLevel() const { return ArmAnimationController::IsLevel(object(), isSeveral()); }

VisualisationMode GenericObjectController::GetHeldVisualisationMode() const
{
    // A stack of three is carried on the arm, a single one in the hand.
    return isSeveral() ? VisualisationMode::ARM : VisualisationMode::HAND;
}
