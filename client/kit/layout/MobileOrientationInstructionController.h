#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Tells that the device may be turned: template "ui/OrientationHint". It can be closed after seven seconds.
class MobileOrientationInstructionController : public engine::Component
{
public:
    void Close() { object().active(false); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override { Listen(clickButton->clicked, &MobileOrientationInstructionController::Close); }
    void OnEnable() override;

private:
    engine::Routine TurnTheDevice();
    engine::Routine AcceptClicks();

    engine::Ref<engine::Text> titleText, descText;
    engine::Ref<engine::SceneObject> illustrationImage;
    engine::Ref<engine::Button> clickButton;
};
