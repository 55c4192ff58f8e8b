/*
 * Holds the picture, text and button of one row, which the chooser copies from a template and
 * fills for each choice.
 */
#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A row of the sign-in chooser.
struct SigninWithButton : engine::Component
{
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Text> description;
    engine::Ref<SkinnableButton> button;
    void Describe(engine::Fields& fields) override { fields(NAMED(icon, description, button)); }
};
