#include "client/wings/signin/FindAccountController.h"

#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"

using namespace zell::authentication;
using Tr = CultureManager::Tr;
using Result = PopUpController::Result;

void FindAccountController::Describe(engine::Fields& fields)
{
    fields(NAMED(chooser, cancellation, deletion, popUp, status, account, linkButton));
    fields.Operation("Link", &FindAccountController::Link);
    fields.Operation("DeleteAccount", &FindAccountController::DeleteAccount);
    fields.Operation("LogOut", &FindAccountController::LogOut);
}

void FindAccountController::Offer(std::optional<ELoginPortal> portalToBind)
{
    status->text("");
    account->active(false);
    chooser->object().active(true);
    chooser->Choose({{ELoginPortal::Dev, ELoginPortal::China_specific}, portalToBind,
        [this](SigninChooserController::EChoice choice, ELoginPortal portal)
        {
            const bool binding = choice == SigninChooserController::BindWithNewPortal;
            Start(LoginPlayer(binding ? EAccountIntent::bind : EAccountIntent::find, portal));
        }});
}

IAuthenticator& FindAccountController::AuthenticatorOf(ELoginPortal wanted) const
{
    const auto authenticators = object().GetAllInChildren<IAuthenticator>();
    return **std::ranges::find(authenticators, wanted, &IAuthenticator::portal);
}

engine::Routine FindAccountController::LoginPlayer(EAccountIntent intent, ELoginPortal chosen)
{
    status->text(Tr::ui("Logging in..."));
    IAuthenticator& authenticator = AuthenticatorOf(chosen);
    authenticator.Reset(cancellation.get());
    const LoginResult result = co_await authenticator.Login();
    cancellation->Close();
    if (result.failure != EFailure::None)
        co_return TellAndGoBack(Tr::ui("Sign-in failed. Please try again."));
    portal = chosen;
    login = result.token;
    Start(FindAccount(intent));
}

Asking<TokenDTO> FindAccountController::SignIn(EAccountIntent intent) const
{
    if (portal == ELoginPortal::Dev)
        return PortalRequests::SignInAsDeveloper(login.token, intent);
    return PortalRequests::SignInWithPhone(login.token, intent, {.devLoginString = developer});
}

engine::Routine FindAccountController::FindAccount(EAccountIntent intent)
{
    status->text(Tr::ui("Connecting to server..."));
    const auto answer = co_await SignIn(intent);
    const bool binding = intent == EAccountIntent::bind;
    if (answer)
        OnFound(answer->token);
    else if (answer.error() == EHeadError::not_found && binding)
        TellAndGoBack(Tr::ui("You have no iOS beta test account in this region. Please go back and choose a "
                             "different region."));
    else if (answer.error() == EHeadError::not_found)
        DisplayAccountNotFound();
    else if (answer.error() == EHeadError::conflict)
        TellAndGoBack(Tr::ui("You already have a game account for this ID in this region. Please go back and bind with "
                             "a different ID."));
    else
        DisplayNetworkErrors(intent);
}

void FindAccountController::OnFound(const std::string& token)
{
    bearerToken = token;
    developer = portal == ELoginPortal::Dev ? login.token : "";
    status->text("已登录");
    chooser->object().active(false);
    account->active(true);
    linkButton->object().active(!developer.empty());
}

void FindAccountController::Link() { Offer(ELoginPortal::Dev); }

void FindAccountController::DeleteAccount()
{
    deletion->PromptAccountDeletion(AuthenticatorOf(portal), login.idHint, [this] { Start(Delete()); });
}

engine::Routine FindAccountController::Delete()
{
    if (co_await PortalRequests::DeleteAccount(bearerToken))
        co_return TellAndGoBack("账号已删除");
    popUp->Show(Tr::ui("Something went wrong. Please try again."), Tr::ui("OK"), Tr::ui("Quit"),
        [this](Result result, const std::string&)
        {
            if (result == Result::Accepted)
                Start(Delete());
            else
                AppUtils::Quit();
        });
}

void FindAccountController::LogOut()
{
    popUp->Show(Tr::ui("If you logout you will be able to choose a different account in another region.") + "\n" +
                    Tr::ui("Do you wish to logout or quit the game?"),
        Tr::ui("Logout"), Tr::ui("Quit"),
        [this](Result result, const std::string&)
        { result == Result::Accepted ? Offer(std::nullopt) : AppUtils::Quit(); });
}

// --- What can be in the way

void FindAccountController::DisplayAccountNotFound()
{
    popUp->Show(CultureManager::Format(
                    Tr::ui("Your ID was authenticated, but there is no existing game account for this ID in this "
                           "region.{0}Do you wish to create a new game account and bind it to this ID?"),
                    "\n"),
        Tr::ui("Create and Bind"), Tr::ui("Go Back"),
        [this](Result result, const std::string&)
        {
            if (result == Result::Rejected)
                return Offer(std::nullopt);
            engine::Log::Information("Player chooses to create and bind account");
            Start(FindAccount(EAccountIntent::create));
        });
    popUp->window()->isButtonVertical(true);
}

void FindAccountController::DisplayNetworkErrors(EAccountIntent intent)
{
    popUp->Show(Tr::ui("Failed to connect to server. Please check your network and try again."), Tr::ui("Retry"),
        Tr::ui("Go Back"),
        [this, intent](Result result, const std::string&)
        {
            if (result == Result::Accepted)
                Start(FindAccount(intent));
            else
                Offer(std::nullopt);
        });
}

void FindAccountController::TellAndGoBack(const std::string& text)
{
    popUp->Show(text, Tr::ui("Go Back"), "", [this](Result, const std::string&) { Offer(std::nullopt); });
}
