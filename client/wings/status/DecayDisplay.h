/*
 * Writes a number of seconds as it is, without turning it into minutes: 120 shows as 120s.
 */
#pragma once

#include "engine/ui/Text.h"

// How long something keeps: 20s.
class DecayDisplay : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(timeField)); }
    void SetDecay(int seconds) { timeField->text(fmt::format("{}s", seconds)); }

private:
    engine::Ref<engine::Text> timeField;
};
