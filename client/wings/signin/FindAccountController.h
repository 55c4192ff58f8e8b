#pragma once

#include "client/wings/signin/AccountDeletionPrompt.h"
#include "client/wings/signin/PortalRequests.h"
#include "client/wings/signin/SigninChooserController.h"

// Finds the account of a player who signs in one way or another. Where there is none he can have one made; one that
// there is can get a second way in, or be deleted.
class FindAccountController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override { Offer(std::nullopt); }

    void Link(); // for a developer's account
    void DeleteAccount();
    void LogOut();

private:
    using ELoginPortal = zell::authentication::ELoginPortal;

    void Offer(std::optional<ELoginPortal> portalToBind);
    zell::authentication::IAuthenticator& AuthenticatorOf(ELoginPortal portal) const;
    engine::Routine LoginPlayer(EAccountIntent intent, ELoginPortal portal);
    engine::Routine FindAccount(EAccountIntent intent);
    Asking<TokenDTO> SignIn(EAccountIntent intent) const;
    void OnFound(const std::string& token);
    engine::Routine Delete();

    void DisplayAccountNotFound();
    void DisplayNetworkErrors(EAccountIntent intent);
    void TellAndGoBack(const std::string& text);

    engine::Ref<SigninChooserController> chooser;
    engine::Ref<DelayedLoginCancellationPopup> cancellation;
    engine::Ref<AccountDeletionPrompt> deletion;
    engine::Ref<PopUpController> popUp;
    engine::Ref<engine::Text> status;
    engine::Ref<engine::SceneObject> account; // what can be done once it is found
    engine::Ref<SkinnableButton> linkButton;

    ELoginPortal portal{};
    zell::authentication::LoginToken login; // there
    std::string developer;                  // the login of the account that gets a second way in
    std::string bearerToken;                // of the account that was found
};
