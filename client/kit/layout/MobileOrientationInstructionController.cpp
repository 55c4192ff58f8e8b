/*
 * Each time the hint is enabled, it sets its texts anew and starts two routines side by side. One
 * keeps turning the picture, the other holds the button back for a while.
 */
#include "client/kit/layout/MobileOrientationInstructionController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void MobileOrientationInstructionController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, descText, illustrationImage, clickButton));
}

void MobileOrientationInstructionController::OnEnable()
{
    titleText->text(Tr::ui("Change between vertical and horizontal screen at any time, by rotating your device"));
    descText->text(Tr::ui("Note 1: You must enable auto rotation in your system settings first.") + "\n" +
                   Tr::ui("Note 2: Some tutorials only support horizontal screen."));
    Start(TurnTheDevice());
    Start(AcceptClicks());
}

engine::Routine MobileOrientationInstructionController::TurnTheDevice()
{
    // The angle alternates between 90 and 0, so the picture turns from 0 to 90, then from 90 to 0,
    // without end. Each turn takes 0.2 seconds of the 0.7, which leaves a rest of 0.5.
    for (float angle = 90;; angle = 90 - angle)
    {
        tweens().Move<float>(*illustrationImage, 90 - angle, angle, 0.2, engine::Ease::Linear,
            [picture = illustrationImage](float turned) {
                picture->angles({0, 0, turned});
            });
        co_await engine::Seconds(0.7);
    }
}

engine::Routine MobileOrientationInstructionController::AcceptClicks()
{
    clickButton->interactable(false);
    co_await engine::Seconds(7);
    clickButton->interactable(true);
}
