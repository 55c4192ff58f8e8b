/*
 * Builds one text from the offers of the five menu slots, each with its key in cyan and what the
 * key does. The player's setting and the offers both act through that text: if either leaves it
 * empty, the whole display is hidden.
 */
#include "client/interaction/menu/ActionUIController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"

using Interaction::InputAction;
using Tr = CultureManager::Tr;

void ActionUIController::Describe(engine::Fields& fields) { fields(NAMED(shown, actionText, verticalLayout)); }

void ActionUIController::SetVisibleActions(const ContextController& context, const Interaction::IShortcuts& shortcuts)
{
    const bool wanted = GlobalSettingsManager::Current().displayActionShortcuts();
    std::string text = wanted ? CreateShortcutText(context, shortcuts) : "";
    shown->active(!text.empty());
    actionText->text(std::move(text));
}

// Names the list that the key opens, since a slot with several actions has no single description.
// The default is reached by the lower right slot.
static std::string GetOpenSubmenuText(InputAction slot)
{
    switch (slot)
    {
        case InputAction::ContextMenuLowerLeft: return Tr::ui("Show Remove Options");
        case InputAction::ContextMenuUpperLeft: return Tr::ui("Show Wear Options");
        case InputAction::ContextMenuUpperRight: return Tr::ui("Show Pick up Options");
        case InputAction::ContextMenuTop: return Tr::ui("Show Options");
        default: return Tr::ui("Show Create Options");
    }
}

std::string ActionUIController::CreateShortcutText(
    const ContextController& context, const Interaction::IShortcuts& shortcuts) const
{
    std::string text;
    // This order is the order on the screen. Slots without an action are left out, and the
    // separator depends on whether text exists already, so the first entry shown has none before
    // it.
    for (InputAction slot : {InputAction::ContextMenuUpperRight, InputAction::ContextMenuUpperLeft,
             InputAction::ContextMenuTop, InputAction::ContextMenuLowerRight, InputAction::ContextMenuLowerLeft})
        if (const ActionContext* action = context.GetActionForInput(slot))
            text += fmt::format("{}<color=cyan>{}</color> {}",
                text.empty()     ? ""
                : verticalLayout ? "\n"
                                 : ", ",
                shortcuts.GetDisplayName(slot),
                context.HasMultipleActions(slot) ? GetOpenSubmenuText(slot) : action->description);
    return text;
}
