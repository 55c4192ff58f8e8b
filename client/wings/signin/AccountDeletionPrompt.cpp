#include "client/wings/signin/AccountDeletionPrompt.h"

#include "client/core/text/CultureManager.h"

using namespace zell::authentication;
using Tr = CultureManager::Tr;
using Result = PopUpController::Result;

void AccountDeletionPrompt::PromptAccountDeletion(
    IAuthenticator& authenticator, const std::string& owner, std::function<void()> deleteAccountCallback)
{
    popUp->Show(Tr::ui("Deleting your account is a permanent action. As an additional precaution, you must first "
                       "re-authenticate yourself."),
        Tr::ui("Proceed"), Tr::ui("Cancel"),
        [=, this, &authenticator](Result result, const std::string&)
        {
            if (result == Result::Accepted)
                Start(ReAuthenticate(authenticator, owner, deleteAccountCallback));
        });
}

engine::Routine AccountDeletionPrompt::ReAuthenticate(
    IAuthenticator& authenticator, std::string owner, std::function<void()> deleteAccountCallback)
{
    authenticator.Reset(cancellation.get());
    const LoginResult login = co_await authenticator.Login();
    cancellation->Close();
    if (login.failure == EFailure::None && login.token.idHint == owner)
        AskForWord(deleteAccountCallback, "");
    else
        popUp->Show(
            login.failure == EFailure::UserCancelled ? Tr::ui("User cancelled") : Tr::ui("Re-authentication failed"),
            Tr::ui("OK"), "", {});
}

void AccountDeletionPrompt::AskForWord(const std::function<void()>& deleteAccountCallback, const std::string& complaint)
{
    static constexpr const char* word = "DELETE";
    popUp->Show(
        {.text = Tr::ui("This will permanently erase your account and all your progress in the current region. If you "
                        "have made any purchases, they will disappear, and you will not be able to recover them.") +
                 "\n" + Tr::ui("Please type 'DELETE' in the text field to confirm!") + complaint,
            .acceptText = Tr::ui("Confirm"),
            .rejectText = Tr::ui("Cancel"),
            .inputPlaceHolderText = word,
            .characterLimit = 6,
            .blockBackground = true},
        [=, this](Result result, const std::string& text)
        {
            if (result == Result::Rejected)
                return;
            if (text == word)
                return deleteAccountCallback();
            AskForWord(deleteAccountCallback, "\n<color=red>" + Tr::ui("Wrong confirmation word") + "</color>");
        });
}
