#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Text.h"

// A price in spirit fragments, red when the player can't pay it.
class SoulPointCostUIController : public engine::Component
{
public:
    int value() const { return price; }
    void value(int value); // negative: not known yet
    bool insufficient() const { return tooMuch; }
    void insufficient(bool value);

    void Describe(engine::Fields& fields) override { fields(NAMED(amount)); }

private:
    void Show();

    engine::Ref<engine::Text> amount;
    int price = 0;
    bool tooMuch = false;
};
