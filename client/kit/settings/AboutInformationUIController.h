#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

// Tells what the game is and who makes it: template "ui/About".
class AboutInformationUIController : public engine::Component
{
public:
    void Open() { Display(0); }
    void Display(double delayToShowOk); // the button that closes it comes so many seconds later
    void OnOKClicked() { object().active(false); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnDisable() override { object().active(false); } // it doesn't come back with the settings

private:
    engine::Routine ShowOk(double delay);

    engine::Ref<engine::Text> titleText, contentsText;
    engine::Ref<SkinnableButton> okButton;
};
