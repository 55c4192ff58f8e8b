/*
 * Answers questions about a view from the data object that it holds, from the interfaces which
 * that data implements and from the HumanoidController above it in the scene. OnData hands the
 * data over and ties it to the scene object. Without data the type checks say no and the list of
 * containers is empty, while Known throws, and displayName with it.
 */
#include "client/core/definitions/GenericObject.h"
#include "client/core/definitions/Humanoid.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/definitions/IHoldableData.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/puppet/DeprecatedObjectController.h"

// What the view answers about itself, mostly from its data.

void DeprecatedObjectController::OnData(std::unique_ptr<Data::DataObject> value)
{
    // The assignment lets go of the former data, so a reference that Known gave out earlier must
    // not be kept across this call. A null value leaves the view without data.
    data = std::move(value);
    if (data)
        data->gameObject(&object());
}

Data::DataObject& DeprecatedObjectController::Known() const
{
    if (!data)
        throw std::logic_error(object().name + " has no data that would name it");
    return *data;
}

bool DeprecatedObjectController::OnState(const std::string& newState)
{
    // False means that nothing changed, for want of data or because the state is the same already.
    if (!data || data->GetState() == newState)
        return false;
    data->SetState(newState);
    return true;
}

const std::string& DeprecatedObjectController::layer() const
{
    static const std::string object = "object";
    return object;
}
std::string DeprecatedObjectController::displayName() const { return ObjectUtils::GetLocalizedObjectName(Known()); }

bool DeprecatedObjectController::IsPerson() const { return dynamic_cast<Data::Humanoid*>(data.get()) != nullptr; }
bool DeprecatedObjectController::IsContainer() const { return dynamic_cast<IContainerData*>(data.get()) != nullptr; }
bool DeprecatedObjectController::IsPermanent() const
{
    auto* holding = dynamic_cast<const IHoldableData*>(data.get());
    // Data without IHoldableData, like no data at all, counts as not permanent.
    return holding && !holding->isHoldable();
}
HumanoidController* DeprecatedObjectController::GetPlayer() const
{
    return object().GetInParents<HumanoidController>();
}
bool DeprecatedObjectController::IsPartOfSelf() const
{
    // This holds for whatever hangs below the own player's controller, not just for persons.
    HumanoidController* player = GetPlayer();
    return player && player->isSelfPlayer();
}

TilePosition DeprecatedObjectController::gridPosition() const
{
    // A person stands where the controller above it says. Other things, and persons without one,
    // take the tile of mapPlace.
    HumanoidController* player = IsPerson() ? GetPlayer() : nullptr;
    return player ? player->gridPosition() : ToTile(mapPlace);
}

const std::vector<std::string>& DeprecatedObjectController::allowedContainers() const
{
    // The list goes out by reference, so the empty one has to outlive the call.
    static const std::vector<std::string> any;
    return data ? data->allowed_containers() : any;
}

// What has no counts is one.
int DeprecatedObjectController::GetCurrStackCount() const { return counts() ? counts()->GetCurrStackCount() : 1; }
int DeprecatedObjectController::GetCurrSourceCount() const { return counts() ? counts()->GetCurrSourceCount() : 1; }
int DeprecatedObjectController::GetMaxStackCount() const { return counts() ? counts()->GetMaxStackCount() : 1; }
int DeprecatedObjectController::GetMaxSourceCount() const { return counts() ? counts()->GetMaxSourceCount() : 1; }
bool DeprecatedObjectController::IsStackable() const { return counts() && counts()->IsStackable(); }
void DeprecatedObjectController::SetCurrCount(int resourceCount, int stackCount)
{
    // Data that has no stacks ignores the call.
    if (auto* own = dynamic_cast<IStackableData*>(data.get()))
        own->SetCurrCount(resourceCount, stackCount);
}
