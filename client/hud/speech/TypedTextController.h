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
    void OnCreate() override { normalSize = label->size(); }

    void SetText(const std::string& text, double duration, EPlayerTextType type);
    // In a colour of its own; size level 1 is half as large again.
    void SetText(const std::string& text, double duration, const engine::Color& color, int sizeLevel);
    bool isDue() const { return clock().time() >= dueTime; }
    EPlayerTextType type() const { return ownType; }
    const std::string& oriText() const { return text; }

    // With the arrow to the speaker; without it the bubble stands on top of a newer one.
    void ShowArrow(bool shown);
    void SetDying(bool dying);
    engine::Element& rect() { return engine::Element::Of(*this); }

private:
    void ShowText();
    static double DurationOfEmote(const std::string& name);

    engine::Ref<engine::Text> label;
    engine::Ref<engine::SceneObject> arrow, emotes; // in `emotes` a picture for each, by its name

    std::string text;
    EPlayerTextType ownType = EPlayerTextType::NormalSay;
    double dueTime = 0;
    float normalSize = 0;
};
