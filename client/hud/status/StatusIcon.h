/*
 * Provides an icon with an image and an optional value, and a stack that keeps as many copies of a
 * template icon as its count says. Raising the count copies the template and gives each copy the
 * override sprite; lowering it destroys icons from the end.
 */
#pragma once

#include "engine/scene/Runtime.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A sign of something that helps or harms the player, perhaps with a value.
class StatusIcon : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(iconImage));
        fields.Optional(NAMED(valueRoot, valueText));
    }
    void SetValue(int value, std::string_view unit = "")
    {
        if (!valueRoot || !valueText)
            return;
        // The value's root may be off until the first value arrives.
        valueRoot->active(true);
        valueText->text(fmt::format("{}{}", value, unit));
    }
    const engine::Sprite& sprite() const { return iconImage->sprite(); }
    void sprite(const engine::Sprite& value) { iconImage->sprite(value); }

private:
    engine::Ref<engine::Image> iconImage;
    engine::Ref<engine::SceneObject> valueRoot; // these two may be none
    engine::Ref<engine::Text> valueText;
};

// Several icons of a kind, one over the other.
class StatusIconStack : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(iconTemplate)); }

    int Count() const { return int(icons.size()); }
    void Count(int value)
    {
        while (Count() < value)
        {
            icons.emplace_back(engine::Copy(iconTemplate->object(), &object()).Get<StatusIcon>());
            icons.back()->sprite(spriteOverride);
        }
        while (Count() > value)
        {
            // The object is destroyed while the vector still leads to it.
            engine::Destroy(&icons.back()->object());
            icons.pop_back();
        }
    }
    // Read only when an icon is made, so it has to be set before Count; icons already there keep
    // their sprite.
    engine::Sprite spriteOverride;

private:
    engine::Ref<StatusIcon> iconTemplate;
    std::vector<engine::Ref<StatusIcon>> icons;
};
