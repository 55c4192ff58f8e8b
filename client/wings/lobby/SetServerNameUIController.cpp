/*
 * Asks for a name in a dialog and hands it to the callback that Show stored, then destroys the
 * dialog's object. Show has to come before a confirmation, because OnConfirm calls that callback.
 * Closing without confirming drops the callback uncalled.
 */
#include "client/wings/lobby/SetServerNameUIController.h"

#include "client/core/text/CultureManager.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

void SetServerNameUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(descriptionText, nameInputField, okButton, closeButton));
}

void SetServerNameUIController::OnCreate()
{
    Listen(nameInputField->changed, [this](const std::string&) { okButton->interactable(fits()); });
    Listen(okButton->clicked, &SetServerNameUIController::OnConfirm);
    Listen(closeButton->clicked, &SetServerNameUIController::Close);
}

void SetServerNameUIController::Show(std::function<void(const std::string& name)> setNameCB)
{
    object().active(true);
    named = std::move(setNameCB);
    descriptionText->text(
        Tr::ui("This is the first time you start your server. Please name your server before you activate it.") +
        "\n\n" + Tr::ui("Note: You cannot change the name after you set it here."));
    nameInputField->placeholderText(CultureManager::Format(Tr::ui("Type up to {0} characters"), longest));
    nameInputField->limit(longest);
    nameInputField->text("");
    // Set by hand, so that the button starts locked whether or not emptying the field reports a
    // change.
    okButton->interactable(false);
}

bool SetServerNameUIController::fits() const { return !nameInputField->text().empty(); } // the field has the limit

void SetServerNameUIController::OnConfirm()
{
    // Tested again apart from the button's state, so that an empty name never reaches the
    // callback.
    if (!fits())
        return;
    // Close comes after this because it destroys the object that holds the callback.
    named(nameInputField->text());
    Close();
}

void SetServerNameUIController::Close() { engine::Destroy(&object()); }
