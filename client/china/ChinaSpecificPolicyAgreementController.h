#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// The player must agree to the policies before the first sign-in: template "ChinaSpecificPrivacyAgreementCanvas". Until
// the box is ticked a cover keeps his clicks. It also opens the legal pages.
class ChinaSpecificPolicyAgreementController : public engine::Component
{
public:
    // The scene's status line moves into the panel.
    void ShowPolicyAndRequireCheck(engine::Text& infoText);
    void OnAgreedCheckMarkChanged(bool agreed);

    void OpenChildPolicyUrl() { OpenPage("childPolicy"); }
    void OpenPrivacyPolicyUrl() { OpenPage("privacyPolicy"); }
    void OpenUserAgreementUrl() { OpenPage("userAgreement"); }
    void OpenICPCodeUrl() { OpenPage("icp_code"); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void OpenPage(const std::string& name);
    void Refuse();

    engine::Ref<engine::SceneObject> policyInfo, listRoot, blockingCover;
    engine::Ref<engine::Toggle> agreementCheck;
    engine::Ref<engine::Button> blockingButton;
    engine::Ref<engine::Text> policyText, bottomInfo; // with links to the pages
};
