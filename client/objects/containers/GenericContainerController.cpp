/*
 * Passes changes of count and colour to the container's data, tells the listeners, and works out
 * the name shown to the player. A fluid lends the container its name and amount unless the
 * container has a look of its own for it; in other cases the container's name is shown with its
 * durability.
 */
#include "client/objects/containers/GenericContainerController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/things/ArmAnimationController.h"

void GenericContainerController::SetCurrCount(int resourceCount, int stackCount)
{
    dataObject().SetCurrCount(resourceCount, stackCount);
    partSourceVisibilityEvent(GetCurrSourceCount());
}

void GenericContainerController::SetColorSequence(uint32_t colorSequence)
{
    // An unchanged sequence ends here, so the coating isn't updated for nothing.
    if (colorSequence == dataObject().GetColorSequence())
        return;
    dataObject().SetColorSequence(colorSequence);
    InvokeColorCoatingUpdate(colorSequence);
}

// Whether the container's own look shows something else than its contents, which then don't name it.
static bool IsShownAsItem(const IObject& content)
{
    const DataObjectManager* catalogue = DataObjectManager::CurrentOrNone();
    // A state name that equals the full name, or that the catalogue doesn't know, doesn't count as
    // a look of its own.
    if (content.showStateName() == content.fullName() || !catalogue ||
        !catalogue->hasObjectData(content.showStateName()))
        return false;
    return catalogue->GetObjectDataByName(content.showStateName())->contentType() == Data::ContentType::Item;
}

std::string GenericContainerController::displayName() const
{
    // Single things inside never change the name; only liquid and grain do.
    if (CurrentContentIsVolume())
        if (const InstancedObject* content = ViewOf(FirstItem(false)); content && !IsShownAsItem(*content))
        {
            const DataObjectManager* catalogue = DataObjectManager::CurrentOrNone();
            return fmt::format("{} x{}", content->displayName(),
                catalogue->FormatAmount(content->fullName(), FirstItem(false)->volume(), true));
        }
    return ObjectUtils::NameWithDurability(Selectable::displayName(), GetDurability(), GetMaxDurability());
}

bool GenericContainerController::holdLevel() const { return ArmAnimationController::IsLevel(object(), !empty()); }
