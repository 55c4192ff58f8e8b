/*
 * Fills one bubble with either a text or a mood picture, sets the time at which it is due and fits
 * its width. It doesn't remove itself: its owner asks isDue and destroys it. OnCreate must have
 * stored the label's normal size before a text is set.
 */
#include "client/hud/speech/TypedTextController.h"

void TypedTextController::Describe(engine::Fields& fields) { fields(NAMED(label, arrow, emotes)); }

// Replaces the caller's duration for emotes. The hour for "suspended" is an upper bound, as
// PlayerSpeechesController removes that bubble on "unsuspended".
double TypedTextController::DurationOfEmote(const std::string& name)
{
    constexpr double untilTheyAreBack = 3600;
    return name == "suspended" ? untilTheyAreBack : 1;
}

void TypedTextController::SetText(const std::string& value, double duration, EPlayerTextType type)
{
    text = value;
    ownType = type;
    bool isEmote = type == EPlayerTextType::Emot;
    dueTime = clock().time() + (isEmote ? DurationOfEmote(text) : duration);

    label->object().active(!isEmote);
    emotes->active(isEmote);
    // Exactly the picture with a matching name is shown; an unknown name leaves the bubble without
    // one.
    for (auto& picture : emotes->children())
        picture->active(picture->name == text);
    if (isEmote)
        return rect().width(110);
    // The other overload may have enlarged the label, and the width is measured from its size.
    label->size(normalSize);
    ShowText();
}

void TypedTextController::SetText(const std::string& value, double duration, const engine::Color& color, int sizeLevel)
{
    SetText(value, duration, EPlayerTextType::NormalSay);
    label->color(color);
    label->size(sizeLevel == 1 ? std::floor(normalSize * 1.5f) : normalSize);
    // Measured a second time, as the first call used the normal size. At level 1 a size of 15
    // becomes floor(22.5) = 22.
    ShowText();
}

void TypedTextController::ShowText()
{
    constexpr float rim = 40, widest = 360; // then it breaks into lines
    label->text(text);
    // A preferred width of 100.2 gives 101 + 40 = 141; from 360 on the bubble stays 400 wide.
    rect().width(std::min(std::ceil(label->PreferredSize().x), widest) + rim);
}

void TypedTextController::ShowArrow(bool shown) { arrow->active(shown); }

void TypedTextController::SetDying(bool dying)
{
    label->color(dying ? engine::Color::black : engine::Color{0.29f, 0.18f, 0.13f, 1});
}
