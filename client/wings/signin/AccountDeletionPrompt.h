#pragma once

#include "client/wings/signin/Authenticator.h"

// Makes sure that it is the account's owner who wants it deleted, and that he means it.
class AccountDeletionPrompt : public engine::Component
{
public:
    // `owner`: by which the provider knows him.
    void PromptAccountDeletion(zell::authentication::IAuthenticator& authenticator, const std::string& owner,
        std::function<void()> deleteAccountCallback);

    void Describe(engine::Fields& fields) override { fields(NAMED(popUp, cancellation)); }

private:
    engine::Routine ReAuthenticate(zell::authentication::IAuthenticator& authenticator, std::string owner,
        std::function<void()> deleteAccountCallback);
    void AskForWord(const std::function<void()>& deleteAccountCallback, const std::string& complaint);

    engine::Ref<PopUpController> popUp;
    engine::Ref<DelayedLoginCancellationPopup> cancellation;
};
