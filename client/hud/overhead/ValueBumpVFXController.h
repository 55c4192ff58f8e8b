#pragma once

#include "engine/time/Tweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A number with a picture that rises and fades: something has been gained.
class ValueBumpVFXController : public engine::Component
{
public:
    std::function<void()> completeCb; // it can be used again

    void Describe(engine::Fields& fields) override { fields(NAMED(text, icon, group)); }
    // The nearer the value is to the high one, the higher it rises.
    void ClearAndRestart(
        const std::string& shown, const engine::Sprite& picture, int value, int highValue, double seconds);

private:
    void Complete();

    engine::Ref<engine::Text> text;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::CanvasGroup> group;
};
