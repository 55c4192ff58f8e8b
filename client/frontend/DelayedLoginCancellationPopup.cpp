/*
 * Waits delaySecs in a routine and then shows a dialog with a lone Cancel button, whose callback
 * runs only on Accepted.
 */
#include "client/frontend/DelayedLoginCancellationPopup.h"

#include "client/core/text/CultureManager.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

void DelayedLoginCancellationPopup::ShowCancelOption(std::function<void()> cancelCallback)
{
    // Holds only during the delay, since the routine ends as soon as it has shown the dialog.
    if (offer.running())
        return engine::Log::Error("ShowCancelOption is already called");
    offer = Start(Offer(std::move(cancelCallback)));
}

engine::Routine DelayedLoginCancellationPopup::Offer(std::function<void()> cancelCallback)
{
    if (delaySecs > 0)
        co_await engine::Seconds(delaySecs);
    popUp->Show(Tr::ui("Waiting for a response from external application"), Tr::ui("Cancel"), "",
        [cancelCallback](PopUpController::Result result, const std::string&)
        {
            if (result == PopUpController::Accepted)
                cancelCallback();
        });
}

void DelayedLoginCancellationPopup::Close()
{
    // Stopped first, so that a delay still running can't open the dialog after it was closed.
    offer.Stop();
    popUp->Close();
}
