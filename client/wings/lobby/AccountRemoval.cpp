/*
 * Asks the service to delete the account, then either logs out and restarts or offers another try.
 */
#include "client/wings/lobby/AccountRemoval.h"

#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/HeadService.h"

using Tr = CultureManager::Tr;

engine::Routine AccountRemoval::DeleteAccount()
{
    constexpr int patience = 60; // seconds
    if (co_await HeadService::DeleteAccount(patience))
        co_return AuthenticationManager::Current().LogoutAndRestart();
    // Accepting starts a fresh DeleteAccount, so this can repeat without limit; any other result
    // quits the program.
    popUp->Show(Tr::ui("Something went wrong. Please try again."), Tr::ui("OK"), Tr::ui("Quit"),
        [this](PopUpController::Result result, const std::string&)
        { result == PopUpController::Accepted ? OnDeleteAccountConfirmed() : AppUtils::Quit(); });
}
