#pragma once

#include "client/contracts/IWayBack.h"
#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

// Tells what the game is and who makes it: template "ui/About".
class AboutInformationUIController : public engine::Component, public virtual IWayBack
{
public:
    void Open() { Display(0); }
    void Display(double delayToShowOk); // the button that closes it comes so many seconds later
    void OnOKClicked() { object().active(false); }
    bool GoBack() override; // as soon as there is the button

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnDisable() override { object().active(false); } // it doesn't come back with the settings

private:
    engine::Routine ShowOk(double delay);

    engine::Ref<engine::Text> titleText, contentsText;
    engine::Ref<SkinnableButton> okButton;
};
