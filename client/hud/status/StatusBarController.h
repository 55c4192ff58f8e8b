#pragma once

#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"

// A bar for a value that has a maximum. One with a larger maximum is longer, but less than in proportion.
class StatusBarController : public engine::Component
{
public:
    enum class Change
    {
        AtOnce,
        Animated
    };

    int referenceMax = 100;     // the value at which a bar with a maximum of 100 is full
    int indicatorPosition = 10; // the value at which a mark stands; 0: none

    void Describe(engine::Fields& fields) override;
    void OnStart() override { started = true; }

    void Init(float max, float value, int indicator);
    void SetValue(float value, Change change);
    void SetMaxValue(float max, Change change) { SetMaxValue(max, change, max); }
    void SetMaxValue(float max, Change change, float shownMax); // the label can name another one
    void SetRegenRate(float perSecond);

    float currValue() const { return value; }
    float maxValue() const { return max; }
    float maxForDisplay() const { return shownMax; }

private:
    float widthRange() const;
    void Show(Change change);
    void ShowIndicator();
    void SetWidth(engine::Element& part, engine::Tweens::Id& tween, float width, Change change);

    engine::Ref<engine::Element> barFrame, valueBar, indicator;
    engine::Ref<engine::Text> valueText; // may be none
    engine::Tweens::Id frameTween = 0, valueTween = 0;
    float max = 100, shownMax = 100, value = 0;
    std::optional<float> regenRate;
    float frameWidth = 200; // of a bar whose maximum is 100
    bool started = false;   // nothing moves before that
};
