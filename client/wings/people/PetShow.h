/*
 * Dresses up the ControlledObjectController it gets as an animal with one ability and little food,
 * hands it to the command panel, and lets two operations change it. Each operation writes the
 * animal's fields first and fires the matching event afterwards, so listeners are handed the new
 * state.
 */
#pragma once

#include "client/wings/people/PetCommandsUIController.h"

// An animal for the gallery that learns, and gets hungry again.
class PetShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(commands));
        fields.Operation("Learn", &PetShow::Learn);
        fields.Operation("Feed", &PetShow::Feed);
    }
    void OnStart() override
    {
        auto& animal = *Get<ControlledObjectController>();
        animal.Name = "旺财";
        animal.abilities = {PetCommandsUIController::kStayCmdId};
        animal.Satiety = 3;
        animal.FoodCapacity = 10;
        commands->Target(&animal);
    }
    void Learn()
    {
        auto& animal = *Get<ControlledObjectController>();
        // The new id is the old count plus one, which fits the command ids because they run from 1
        // to 3 without gaps: {1} becomes {1, 2}, then {1, 2, 3}, and stays so.
        if (animal.abilities.size() < 3)
            animal.abilities.push_back(int(animal.abilities.size()) + 1);
        animal.abilitiesChanged(animal.abilities);
    }
    void Feed()
    {
        auto& animal = *Get<ControlledObjectController>();
        // Wraps past the capacity instead of stopping there: with 10 the steps are 3, 5, 7, 9, and
        // then 11 % 11 = 0.
        animal.Satiety = (animal.Satiety + 2) % (animal.FoodCapacity + 1);
        animal.satietyChanged(animal.Satiety, animal.FoodCapacity);
    }

private:
    engine::Ref<PetCommandsUIController> commands;
};
