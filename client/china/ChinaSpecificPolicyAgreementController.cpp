/*
 * Keeps the player's consent in the preferences and lays a cover over the scene while it is
 * missing. ShowPolicyAndRequireCheck opens the panel with the stored answer; from then on each
 * change of the box is saved at once and moves the cover. The button uses TakesClick only for its
 * message, while other callers go by its result.
 */
#include "client/china/ChinaSpecificPolicyAgreementController.h"

#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/store/Preferences.h"

using engine::Preferences;

static constexpr std::string_view kAgreedTag = "agreedToPrivacyTag";

void ChinaSpecificPolicyAgreementController::Describe(engine::Fields& fields)
{
    fields(NAMED(policyInfo, listRoot, agreementCheck, blockingCover, blockingButton));
}

void ChinaSpecificPolicyAgreementController::OnCreate()
{
    policyInfo->active(false);
    blockingCover->active(false);
    Listen(agreementCheck->changed, &ChinaSpecificPolicyAgreementController::OnAgreedCheckMarkChanged);
    Listen(blockingButton->clicked, [this] { TakesClick(); });
}

void ChinaSpecificPolicyAgreementController::OnAgreedCheckMarkChanged(bool agreed)
{
    Preferences::Player().SetBool(kAgreedTag, agreed);
    Preferences::Player().Save();
    blockingCover->active(!agreed);
}

void ChinaSpecificPolicyAgreementController::ShowPolicyAndRequireCheck(engine::Text& infoText)
{
    policyInfo->active(true);
    infoText.object().SetParent(listRoot.get(), engine::Placement::KeepLocal);
    infoText.object().siblingIndex(0);
    const bool agreed = Preferences::Player().GetBool(kAgreedTag);
    // Called by hand because the box is set below without notifying its listeners; otherwise the
    // cover would not match the stored answer.
    OnAgreedCheckMarkChanged(agreed);
    agreementCheck->isOn(agreed, engine::Notify::No);
}

bool ChinaSpecificPolicyAgreementController::TakesClick()
{
    if (!agreementCheck->isOn())
        NativeDialogs::Toast("您还未同意协议，无法进入游戏");
    return agreementCheck->isOn();
}
