/*
 * Shows one question at a time in a copy of the window template and reports how it was answered.
 * Show() fills the window and connects its buttons. Accepting and Close() both end in Answer(),
 * which removes the window before it calls back.
 */
#include "client/kit/dialogs/PopUpController.h"

#include "client/core/text/CultureManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

// Seconds. Who waits for something shows a box without buttons, and should close it; when that never happens, the
// player can.
static constexpr double patience = 60;

void PopUpController::Describe(engine::Fields& fields)
{
    fields("window", windowTemplate);
    fields.Optional(NAMED(rootCanvas));
}

void PopUpController::Show(const std::string& text, const std::string& acceptText, const std::string& rejectText,
    Callback answered, bool blockBackground)
{
    Show({.text = text, .acceptText = acceptText, .rejectText = rejectText, .blockBackground = blockBackground},
        std::move(answered));
}

// An empty text means that there is no such button. Dismiss() and GoBack() later tell from the
// active state which buttons the player has.
static void UpdateButton(SkinnableButton& button, engine::Text& label, const std::string& text)
{
    button.object().active(!text.empty());
    label.text(text);
}

void PopUpController::Show(const Question& question, Callback answered)
{
    // A question that comes while another is showing is dropped, and its callback is never called.
    if (isShowing())
        return;
    const auto& [text, acceptText, rejectText, placeholder, characterLimit, blockBackground, secret] = question;
    // Only the question is withheld when it is secret; the button texts are logged either way.
    engine::Log::Information("{}, {}, {}", secret ? "(a secret)" : text, acceptText, rejectText);
    engine::SceneObject& copy = engine::Copy(*windowTemplate, rootCanvas ? rootCanvas.get() : &object());
    copy.active(true);
    PopUp& window = *copy.Get<PopUp>();
    activePopUpWindow = &window;
    callback = std::move(answered);

    window.Content().text(text);
    window.blockBackground(blockBackground);
    // The labels are looked up in PopUp::OnCreate(), which has to have run by now.
    UpdateButton(window.AcceptButton(), *window.AcceptLabel, acceptText);
    UpdateButton(window.RejectButton(), *window.RejectLabel, rejectText);
    clicks[0] = window.AcceptButton().onClick.Add(this, &PopUpController::OnAccept);
    clicks[1] = window.RejectButton().onClick.Add(this, &PopUpController::OnReject);
    UpdateInputField(placeholder, characterLimit);
    // Once the button appears, Dismiss() and GoBack() work on this box too, as they look for an
    // active one.
    if (acceptText.empty() && rejectText.empty())
        tweens().After(window, patience,
            [&window] { UpdateButton(window.RejectButton(), *window.RejectLabel, Tr::ui("Cancel")); });
    shown(window);
}

// An empty placeholder means that no text is asked for, and the field is hidden.
void PopUpController::UpdateInputField(const std::string& placeholderText, int maxCharacters)
{
    engine::InputField& field = activePopUpWindow->TextInput();
    field.object().active(!placeholderText.empty());
    if (placeholderText.empty())
        return;
    field.limit(std::max(maxCharacters, 0));
    field.placeholderText(placeholderText);
    // Submitting the text counts as accepting, even when there is no accept button.
    submitted = field.submitted.Add([this](const std::string&) { OnAccept(); });
    field.Activate();
}

void PopUpController::OnAccept()
{
    if (isShowing())
        Answer(Accepted, activePopUpWindow->TextInput().text());
}

void PopUpController::Dismiss()
{
    // A box without buttons is one that somebody is waiting behind, so it stays; anything else is
    // closed as rejected.
    if (isShowing() && (window()->RejectButton().object().active() || window()->AcceptButton().object().active()))
        Close();
}

bool PopUpController::GoBack()
{
    if (!isShowing())
        return false;
    // Rejecting goes first. With "OK" as the only button, going back accepts. With none, nothing
    // happens, yet the result is still true.
    const bool hasAccept = window()->AcceptButton().object().active();
    if (window()->RejectButton().object().active())
        OnReject();
    else if (hasAccept)
        OnAccept();
    return true;
}

void PopUpController::Close()
{
    if (isShowing())
        Answer(Rejected, "");
}

void PopUpController::Answer(Result result, const std::string& text)
{
    std::string written = text; // of the window, which goes
    // The callback may call Show() for a next question. That works only because the old window is
    // gone by then, and the new callback isn't overwritten because the member was emptied
    // beforehand.
    Callback answered = std::exchange(callback, {});
    ClosePopUp();
    if (answered)
        answered(result, written);
}

// Tells nobody and leaves the callback alone; false means that there was no window.
bool PopUpController::ClosePopUp()
{
    if (!isShowing())
        return false;
    engine::Destroy(&activePopUpWindow->object());
    activePopUpWindow = nullptr;
    return true;
}
