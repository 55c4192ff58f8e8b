/*
 * Asks for a name in a panel that is shown and hidden rather than copied. Show() fills it and
 * connects both buttons and the field's submission to Answer(), which hides the panel and calls
 * back.
 */
#include "client/kit/dialogs/PickNamePopupController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void PickNamePopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(title, nameInput, okButton, cancelButton));
}

static void Label(const SkinnableButton& button, const std::string& text)
{
    button.object().GetInChildren<engine::Text>(engine::Inactive::Include)->text(text);
}

void PickNamePopupController::Show(
    int minNameLen, int maxNameLen, const std::string& titleText, const std::string& placeholder, Callback named)
{
    object().active(true);
    callback = std::move(named);
    title->text(titleText);
    Label(*okButton, Tr::ui("OK"));
    Label(*cancelButton, Tr::ui("Cancel"));
    // Only the upper length is enforced. The lower one just appears in the placeholder: "{0} to
    // {1}" with 3 and 16 reads "3 to 16".
    nameInput->limit(maxNameLen);
    nameInput->contentKind = engine::InputContent::Any;
    nameInput->placeholderText(CultureManager::Format(placeholder, minNameLen, maxNameLen));
    nameInput->text("");
    ok = okButton->onClick.Add([this] { Answer(true); });
    cancel = cancelButton->onClick.Add([this] { Answer(false); });
    submitted = nameInput->submitted.Add([this](const std::string&) { Answer(true); });
    nameInput->Activate();
}

// The parameter hides the connection that is also called ok. Cancelling and GoBack() pass on an
// empty name, whatever was typed.
void PickNamePopupController::Answer(bool ok)
{
    object().active(false);
    Callback named = callback; // may show the panel again
    if (named)
        named(ok, ok ? nameInput->text() : "");
}
