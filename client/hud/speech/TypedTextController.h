#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Text.h"

enum class EPlayerTextType
{
    NormalSay,
    Emot, // the text names a picture
};

// One speech bubble: a text, or a picture for a mood.
class TypedTextController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;

    void SetText(const std::string& text, double duration, EPlayerTextType type);
    bool isDue() const { return clock().time() >= dueTime; }
    EPlayerTextType type() const { return ownType; }
    const std::string& oriText() const { return text; }

    // With the arrow to the speaker; without it the bubble stands on top of a newer one.
    void ShowArrow(bool shown);
    void SetDying(bool dying);
    engine::Element& rect() { return engine::Element::Of(*this); }

private:
    static double DurationOfEmote(const std::string& name);

    engine::Ref<engine::Text> label;
    engine::Ref<engine::SceneObject> arrow, emotes; // in `emotes` a picture for each, by its name

    std::string text;
    EPlayerTextType ownType = EPlayerTextType::NormalSay;
    double dueTime = 0;
};
