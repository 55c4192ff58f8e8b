/*
 * Keeps a value between 0 and its maximum and draws both as the widths of a frame and a filling,
 * with an optional mark and label. The setters return early when nothing noticeable has changed;
 * otherwise they store the input and call Show. Show works out the widths and leaves it to
 * SetWidth to apply them at once or as a tween.
 */
#include "client/hud/status/StatusBarController.h"

#include "client/core/text/CultureManager.h"

using engine::Element;

static constexpr float frameEnds = 17, valueEnds = 9; // what the round ends take of the widths
static constexpr float tooLittleToShow = 0.001f;

void StatusBarController::Describe(engine::Fields& fields)
{
    fields(NAMED(frameWidth, referenceMax, indicatorPosition, barFrame, valueBar));
    fields.Optional(NAMED(indicator, valueText));
}

void StatusBarController::Init(float newMax, float newValue, int newIndicator)
{
    indicatorPosition = newIndicator;
    max = shownMax = newMax;
    value = std::clamp(newValue, 0.f, max);
    Show(Change::AtOnce);
    ShowIndicator();
}

void StatusBarController::SetValue(float newValue, Change change)
{
    newValue = std::clamp(newValue, 0.f, max);
    // The comparison is with the last accepted value, so small steps in one direction add up until
    // they are drawn.
    if (std::abs(newValue - value) < tooLittleToShow)
        return;
    value = newValue;
    Show(change);
}

void StatusBarController::SetMaxValue(float newMax, Change change, float newShownMax)
{
    if (std::abs(newMax - max) < tooLittleToShow && std::abs(newShownMax - shownMax) < tooLittleToShow)
        return;
    max = newMax;
    shownMax = newShownMax;
    value = std::min(value, max);
    Show(change);
}

void StatusBarController::SetRegenRate(float perSecond)
{
    if (regenRate == perSecond)
        return;
    regenRate = perSecond;
    Show(Change::AtOnce);
}

// --- Drawing

float StatusBarController::widthRange() const { return frameWidth * 200 / (max + 100) - frameEnds; }

void StatusBarController::ShowIndicator()
{
    if (!indicator)
        return;
    indicator->object().active(indicatorPosition > 0);
    indicator->offset({widthRange() * float(indicatorPosition) / float(referenceMax) + valueEnds, 0});
}

void StatusBarController::Show(Change change)
{
    // With a frameWidth of 200 and a referenceMax of 100, a max of 100 gives a unit of 1.83 and a
    // frame of 200; a max of 300 gives 0.83 and a frame of 266.
    const float unit = widthRange() / float(referenceMax);
    SetWidth(*barFrame, frameTween, max * unit + frameEnds, change);
    SetWidth(*valueBar, valueTween, value * unit + valueEnds, change);
    if (!valueText)
        return;
    // Rounds up, so 0.4 shows as 1, while the tolerance keeps 5.0005 at 5.
    auto whole = [](float value) { return int(std::ceil(value - tooLittleToShow)); }; // who starves has 0
    std::string text = fmt::format("{}/{}", whole(value), whole(shownMax));
    if (regenRate)
        text += " " + CultureManager::Format(CultureManager::Tr::ui("+{0:F0}per_sec"), *regenRate);
    valueText->text(std::move(text));
}

void StatusBarController::SetWidth(Element& part, engine::Tweens::Id& tween, float width, Change change)
{
    // A tween still running would go on writing its own widths over the new one.
    tweens().Cancel(std::exchange(tween, 0));
    if (change == Change::AtOnce || !started || !activeAndEnabled())
        return part.width(width);
    tween = tweens().Move<float>(
        part, part.size().x, width, 0.2, engine::Ease::QuadOut, [&part](float value) { part.width(value); });
}
