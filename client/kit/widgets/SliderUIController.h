/*
 * Joins a slider and its title into one row, with a single listener that each Show replaces.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// A slider with its title: template "ui/SliderRow".
class SliderUIController : public engine::Component
{
public:
    using Changed = std::function<void(float)>;

    // The level is taken as it is, in the slider's own range.
    void Show(float level, const std::string& title, Changed changed);

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Slider> sliderUI;
    engine::Ref<engine::Text> titleUI;
    engine::Connection listener;
};
