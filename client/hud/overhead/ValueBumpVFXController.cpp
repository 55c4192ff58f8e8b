/*
 * Plays one bump with two tweens of equal length: one moves the element at a fixed sideways
 * offset, the other fades the group. The end of the movement hides the object and calls
 * completeCb, which has to be set by then.
 */
#include "client/hud/overhead/ValueBumpVFXController.h"

#include <random>

using engine::Ease;

void ValueBumpVFXController::ClearAndRestart(
    const std::string& shown, const engine::Sprite& picture, int value, int highValue, double seconds)
{
    text->text(shown);
    icon->sprite(picture);
    object().active(true);

    static std::minstd_rand random;
    const float x = std::uniform_real_distribution<float>(-20, 20)(random);
    // The clamp keeps the height between 50 and 70: a value of 5 with a high value of 10 gives 50
    // + 20 * 0.5 = 60.
    const float height = 50 + 20 * std::clamp(float(value) / float(highValue), 0.f, 1.f);
    engine::Element& place = engine::Element::Of(*this);
    // Tweens left from an earlier start would go on writing offset and alpha, and would complete
    // this run too early.
    tweens().CancelOf(*this);
    tweens().Move<float>(
        *this, 0, height, seconds, Ease::Linear,
        [x, &place](float y) {
            place.offset({x, y});
        },
        [this] { Complete(); });
    tweens().Move<float>(*this, 1, 0, seconds, Ease::CubicIn, [this](float alpha) { group->alpha = alpha; });
}

void ValueBumpVFXController::Complete()
{
    // Hidden before the callback, so that the callback may restart this view; hiding it afterwards
    // would undo that.
    object().active(false);
    completeCb();
}
