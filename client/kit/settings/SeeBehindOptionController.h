#pragma once

#include "engine/ui/Dropdown.h"

// Whether walls before the player can be seen through: by themselves when need be, always, or never.
class SeeBehindOptionController : public engine::Component
{
public:
    engine::Event<int> seeBehindChangedEvent; // the option, as the settings have it

    void Describe(engine::Fields& fields) override { fields(NAMED(options)); }
    void OnCreate() override;

private:
    void OnChosen(int option);

    engine::Ref<engine::Dropdown> options;
};
