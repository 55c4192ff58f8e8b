/*
 * Shows the thing in one hand and offers what can be done with it. UpdateItem stores the thing and
 * the bag and decides which icons and buttons are visible; EditOrCheck and StoreHeld later act on
 * that stored state when something is clicked. ShowName runs at the end of an update and again
 * whenever the stack reports a change.
 */
#include "client/panels/carried/PlayerHeldItemViewController.h"

#include "client/contracts/ICountable.h"
#include "client/contracts/SelectionTarget.h"
#include "client/core/text/StringManager.h"
#include "client/hud/menu/NamingDialogs.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISideUI.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/services/GameSession.h"

void PlayerHeldItemViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(mainButton, description, bagButton, editIcon, bookIcon));
}

void PlayerHeldItemViewController::OnCreate() { Listen(bagButton->clicked, &PlayerHeldItemViewController::StoreHeld); }

// The order matters: CanHold is asked last, when both container and content are known to exist.
static bool CanStore(IObject& thing, IObject* bag)
{
    auto* container = bag ? bag->As<Data::IContainer>() : nullptr;
    auto* content = thing.As<Data::IContainable>();
    return container && content && content->containable() && container->CanHold(*content);
}

void PlayerHeldItemViewController::UpdateItem(IObject* nowHeld, IObject* nowWorn)
{
    held = nowHeld;
    bag = nowWorn;
    object().active(nowHeld != nullptr);
    if (!nowHeld)
        return;
    const bool nameable = ObjectUtils::IsNameableBySelf(*nowHeld, /*heldPreview*/ true);
    // At most one of the two icons is on. A person who can't be named gets neither, and a tap then
    // does nothing.
    editIcon->active(nameable);
    bookIcon->active(!nameable && !nowHeld->As<HumanoidController>());
    bagButton->object().active(CanStore(*nowHeld, nowWorn));
    mainButton->Init(
        Data::StringManager::StringId(nowHeld->fullName()), nowHeld->displayName(), [this] { EditOrCheck(); });
    counts = {};
    if (auto* countable = nowHeld->As<ICountable>())
        counts = countable->partStackVisibilityEvent.Add([this](int) { ShowName(); });
    ShowName();
}

void PlayerHeldItemViewController::ShowName()
{
    // The hand may be empty while `counts` still listens, since UpdateItem returns early without
    // resetting it.
    if (!held)
        return;
    auto* stack = held->As<ICountable>();
    // What can't be stacked counts as 1, and a 1 isn't written: four berries read "Berry x 4", a
    // single one "Berry".
    const int count = stack && stack->IsStackable() ? stack->GetCurrStackCount() : 1;
    description->text(held->displayName() + (count > 1 ? fmt::format(" x {}", count) : ""));
}

// The visible icon decides what the tap does, so picture and action can't differ.
void PlayerHeldItemViewController::EditOrCheck()
{
    if (!held)
        return;
    if (editIcon->active())
        GameUi<NamingDialogs>()->Ask(SelectionTarget::Of(held.get()));
    else if (bookIcon->active())
        GameUi<ISideUI>()->ShowInHintBook(SelectionTarget::Of(held.get()));
}

void PlayerHeldItemViewController::StoreHeld()
{
    // Either may have gone since the button was shown. The display isn't touched here, only the
    // command is sent.
    if (held && bag)
        GameSession::Current().commands->PlayerDeposit(bag->instanceId(), held->instanceId());
}
