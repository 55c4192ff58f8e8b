/*
 * Shows the about window, either with its button at once or with the button after a delay. Whether
 * the button is active is the only state: it decides if going back closes the window.
 */
#include "client/kit/settings/AboutInformationUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/Outside.h"

using Tr = CultureManager::Tr;

void AboutInformationUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, contentsText, okButton));
    fields.Operation("Open", &AboutInformationUIController::Open);
}

void AboutInformationUIController::OnCreate()
{
    titleText->text(Tr::ui("About"));
    contentsText->text(CultureManager::Format(Tr::ui("_about_desc"), "\n") + "\n\n" +
                       Tr::ui("The game world is running on Quillfen servers."));
    Listen(contentsText->linkClicked, [](const std::string& address) { Outside::OpenPage(address); });
    Listen(okButton->onClick, &AboutInformationUIController::OnOKClicked);
}

void AboutInformationUIController::Display(double delayToShowOk)
{
    // A window that is already open keeps its button as it is, and no second delay is started.
    if (object().active())
        return;
    object().active(true);
    okButton->object().active(delayToShowOk <= 0);
    if (delayToShowOk > 0)
        Start(ShowOk(delayToShowOk));
}

bool AboutInformationUIController::GoBack()
{
    // Before the button is there, going back closes nothing, yet it returns true as it does when
    // it closes the window.
    if (okButton->object().active())
        OnOKClicked();
    return true;
}

engine::Routine AboutInformationUIController::ShowOk(double delay)
{
    co_await engine::Seconds(delay);
    okButton->object().active(true);
}
