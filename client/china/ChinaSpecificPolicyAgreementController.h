#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// The player must agree to the policies before the first sign-in: template "ChinaSpecificPrivacyAgreementCanvas". Until
// the box is ticked no click signs him in, however it is made.
class ChinaSpecificPolicyAgreementController : public engine::Component
{
public:
    // The scene's status line moves into the panel.
    void ShowPolicyAndRequireCheck(engine::Text& infoText);
    bool TakesClick(); // else the player is told why not
    void OnAgreedCheckMarkChanged(bool agreed);

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> policyInfo, listRoot, blockingCover;
    engine::Ref<engine::Toggle> agreementCheck;
    engine::Ref<engine::Button> blockingButton;
};
