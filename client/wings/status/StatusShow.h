#pragma once

#include "client/wings/status/DecayDisplay.h"
#include "client/wings/status/FoodValueDisplay.h"
#include "client/wings/status/HungerBoxesController.h"
#include "client/wings/status/HungerSlipController.h"
#include "client/wings/status/TemperatureMeterController.h"

// Lets one eat and grow hungry in the gallery, and shows all that tells of it.
class StatusShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override { Change(0); }
    void Eat() { Change(3); }
    void Starve() { Change(-3); }

private:
    void Change(int amount);

    static constexpr int capacity = 10;
    engine::Ref<HungerBoxesController> boxes;
    engine::Ref<HungerSlipController> slip;
    engine::Ref<FoodValueDisplay> foodValue;
    engine::Ref<DecayDisplay> decay;
    engine::Ref<TemperatureMeterController> meter;
    int food = capacity;
};
