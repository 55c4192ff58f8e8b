#pragma once

#include "engine/ui/Dropdown.h"

// What a click with the left button does at once: take up what lies there, or walk there.
class LMBOptionUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(options)); }
    void OnCreate() override;

private:
    void OnChosen(int place);

    engine::Ref<engine::Dropdown> options;
};
