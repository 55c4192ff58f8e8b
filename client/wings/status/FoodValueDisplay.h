/*
 * Writes a number with its sign in front, so that 0 reads +0 and -3 reads -3.
 */
#pragma once

#include "engine/ui/Text.h"

// What a meal gives: +5.
class FoodValueDisplay : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(valueField)); }
    void SetFoodValue(int value) { valueField->text(fmt::format("{:+}", value)); }

private:
    engine::Ref<engine::Text> valueField;
};
