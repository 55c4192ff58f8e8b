/*
 * Changes a food count and passes the result to all the displays.
 */
#include "client/wings/status/StatusShow.h"

void StatusShow::Describe(engine::Fields& fields)
{
    fields(NAMED(boxes, slip, foodValue, decay, meter));
    fields.Operation("Eat", &StatusShow::Eat);
    fields.Operation("Starve", &StatusShow::Starve);
}

void StatusShow::Change(int amount)
{
    // Food stays between 0 and 10. From 10, Starve leaves 7, which gives a decay of 84s and a
    // meter at 0.7.
    food = std::clamp(food + amount, 0, capacity);
    boxes->Display(food, capacity, std::max(0, amount));
    slip->Display(food, capacity, amount);
    foodValue->SetFoodValue(amount);
    decay->SetDecay(food * 12);
    meter->Display(float(food) / capacity);
}
