/*
 * Holds the widgets of one day without any logic: the calendar that copies it fills them in and
 * listens to its button.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// A day of the sign-in calendar.
class RewardedSigninEventButtonController : public engine::Component
{
public:
    engine::Ref<engine::Text> dayNumText, spRewardText, descriptionText;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> padlockImage;

    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(dayNumText, spRewardText, descriptionText, button, padlockImage));
    }
};
