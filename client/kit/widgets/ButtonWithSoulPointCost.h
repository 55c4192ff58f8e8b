#pragma once

#include "client/kit/widgets/SoulPointCostUIController.h"
#include "engine/ui/Button.h"

// A button that says what it costs: template "ui/PricedButton".
class ButtonWithSoulPointCost : public engine::Component
{
public:
    engine::AuthoredEvent<>& onClick() const { return button->clicked; }
    engine::Text& buttonText() const { return *mainText; }
    SoulPointCostUIController& price() const { return *cost; }

    bool interactable() const { return button->interactable(); }
    void interactable(bool value) // one that can't be pressed has a red price
    {
        button->interactable(value);
        cost->insufficient(!value);
    }
    bool showCost() const { return cost->object().active(); }
    void showCost(bool shown) { cost->object().active(shown); }

    void Describe(engine::Fields& fields) override { fields(NAMED(button, mainText, cost)); }

private:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Text> mainText;
    engine::Ref<SoulPointCostUIController> cost;
};
