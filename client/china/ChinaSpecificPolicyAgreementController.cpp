#include "client/china/ChinaSpecificPolicyAgreementController.h"

#include "client/china/NativeDialogs.h"
#include "engine/base/Log.h"
#include "engine/content/Templates.h"
#include "engine/input/SdlInput.h"
#include "engine/store/Preferences.h"

using engine::Preferences;

static constexpr std::string_view kAgreedTag = "agreedToPrivacyTag";

struct LegalPages // content/LegalPages.xml
{
    std::string childPolicy, privacyPolicy, userAgreement, icpCode;
    void Describe(engine::Fields& fields)
    {
        fields("childPolicy", childPolicy)("privacyPolicy", privacyPolicy);
        fields("userAgreement", userAgreement)("icpCode", icpCode);
    }
};

void ChinaSpecificPolicyAgreementController::Describe(engine::Fields& fields)
{
    fields("policyInfo", policyInfo)("listRoot", listRoot)("agreementCheck", agreementCheck);
    fields("blockingCover", blockingCover)("blockingButton", blockingButton);
    fields("policyText", policyText)("bottomInfo", bottomInfo);
}

void ChinaSpecificPolicyAgreementController::OnCreate()
{
    policyInfo->active(false);
    blockingCover->active(false);
    Listen(agreementCheck->changed, &ChinaSpecificPolicyAgreementController::OnAgreedCheckMarkChanged);
    Listen(blockingButton->clicked, &ChinaSpecificPolicyAgreementController::Refuse);
    for (auto& text : {policyText, bottomInfo})
        Listen(text->linkClicked, [this](const std::string& link) { OpenPage(link); });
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
    OnAgreedCheckMarkChanged(agreed);
    agreementCheck->isOn(agreed, engine::Notify::No);
}

void ChinaSpecificPolicyAgreementController::Refuse()
{
    if (!agreementCheck->isOn())
        NativeDialogs::Toast("您还未同意协议，无法进入游戏");
}

void ChinaSpecificPolicyAgreementController::OpenPage(const std::string& name)
{
    LegalPages pages;
    engine::Templates::Current().ReadRecord("LegalPages", pages);
    const std::map<std::string, std::string> addresses = {{"childPolicy", pages.childPolicy},
        {"privacyPolicy", pages.privacyPolicy}, {"userAgreement", pages.userAgreement}, {"icp_code", pages.icpCode}};
    if (auto address = addresses.find(name); address != addresses.end() && !engine::SdlInput::OpenPage(address->second))
        engine::Log::Warning("The deployment has no page for {}", name);
}
