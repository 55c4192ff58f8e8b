#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/filter/BadWordManager.h"
#include "client/lobby/ILobby.h"
#include "client/lobby/experiences/LifeExperiencesController.h"

using Tr = CultureManager::Tr;

constexpr int minNameLength = 2, maxNameLength = 20;

void LifeExperiencesController::UpdateAccountName(const std::string& name)
{
    const int id = UserAccountManager::Current().accountId();
    accountNameValue->text(name.empty() && id < 0 ? "" : CultureManager::GetAccountName(name, id));
    setNameButton->object().active(name.empty());
}

void LifeExperiencesController::OnSetAccountNameClicked()
{
    lobby->pickNamePopup().Show(minNameLength, maxNameLength, Tr::ui("Choose a Permanent Name"),
        Tr::ui("You cannot change it later!"),
        [this](bool ok, const std::string& name)
        {
            if (ok)
                OnAccountNameEntered(name);
        });
}

void LifeExperiencesController::TellAndAskAgain(const char* term)
{
    lobby->popUpController().Close();
    lobby->popUpController().Show(Tr::ui(term), Tr::ui("OK"), "", [this](auto, auto&) { OnSetAccountNameClicked(); });
}

void LifeExperiencesController::OnAccountNameEntered(const std::string& name)
{
    if (engine::ToCodePoints(name).size() < minNameLength)
        return TellAndAskAgain("The name is too short");
    if (lobby->popUpController().isShowing())
        return;
    lobby->popUpController().Show("...", "", "", {});
    BadWordManager::Current().ContainsAsync(name,
        [self = engine::Ref(this), name](bool bad)
        {
            if (!self)
                return;
            self->lobby->popUpController().Close();
            if (bad)
                self->TellAndAskAgain("Contains sensitive language, please change");
            else
                self->SetAccountName(name);
        });
}

void LifeExperiencesController::SetAccountName(const std::string& name)
{
    lobby->TryStartBlockingAction(
        HeadService::SetAccountName(name, [this](bool ok, const std::optional<SetAccountNameResultDTO>& result)
            { HandleSetAccountNameResult(ok ? result : std::nullopt); }),
        10, {}, [this] { lobby->Tell("Network problem. Please try again later."); });
}

void LifeExperiencesController::HandleSetAccountNameResult(const std::optional<SetAccountNameResultDTO>& result)
{
    using Error = SetAccountNameResultDTO::Error;
    if (!result)
        return lobby->Tell("Something went wrong. Please try again.");
    switch (result->error)
    {
        case Error::name_bad_length: TellAndAskAgain("The name is not in the valid range of length"); break;
        case Error::name_not_unique: TellAndAskAgain("That name is already in use"); break;
        case Error::already_named: lobby->Tell("There is already a name for this account"); break;
        case Error::none: break;
    }
    if (!result->name.empty())
        UserAccountManager::Current().accountName(result->name);
}
