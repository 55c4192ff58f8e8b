/*
 * Finds the largest number of riding slots among an animal's states, or 0 without any.
 */
#include "client/core/definitions/Animal.h"

namespace Data
{

int Animal::maxNumRidingSlots() const
{
    int most = 0;
    for (auto& state : allStates())
        most = std::max(most, static_cast<const AnimalState&>(*state).sharedParams.riding_slots);
    return most;
}

} // namespace Data
