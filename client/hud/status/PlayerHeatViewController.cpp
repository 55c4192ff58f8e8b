/*
 * Places two marks on a gauge: the body heat now, and the sum of resistance, surrounding heat and
 * clothing. The number shows the body heat unclamped, even when its mark rests at an end.
 */
#include "client/hud/status/PlayerHeatViewController.h"

#include "client/contracts/PlayerEnvironment.h"
#include "client/objects/people/HumanoidController.h"

void PlayerHeatViewController::Refresh(
    const Game::Services::PlayerEnvironment& environment, const HumanoidController& character)
{
    Place(*tarPointer, environment.mortalHeatResistance + environment.envHeat + character.clothingWarmth());
    Place(*currPointer, character.currBodyHeat());
    currText->text(std::to_string(character.currBodyHeat()));
}

void PlayerHeatViewController::Place(engine::Element& pointer, int heat) const
{
    // In a range from -100 to 100 a heat of 50 has a share of 150 / 200 = 0.75, a quarter of the
    // width right of the centre. rangeMax must be above rangeMin, or this divides by zero.
    const float share = float(std::clamp(heat, rangeMin, rangeMax) - rangeMin) / float(rangeMax - rangeMin);
    pointer.offset({rangeArea->size().x * (share - 0.5f), pointer.offset().y});
}
