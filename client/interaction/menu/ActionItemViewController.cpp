/*
 * Fills a row of the list from an action and gives the click its own copy of that action and the
 * callback, so the caller's list may change meanwhile.
 */
#include "client/interaction/menu/ActionItemViewController.h"

void ActionItemViewController::Describe(engine::Fields& fields) { fields(NAMED(button, description, number)); }

void ActionItemViewController::Init(const ActionContext& action, const std::string& shortcut, Chosen callback)
{
    button->interactable(!action.disabled);
    button->SetPreview(action.previewId, action.previewStackCount);
    description->text(action.description);
    number->text(shortcut);
    clicked = button->clicked.Add([action, callback = std::move(callback)] { callback(action); });
}
