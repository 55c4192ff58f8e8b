#pragma once

#include "client/puppet/DeprecatedObjectController.h"

// What a player means who only watches and taps on a place where several things are: people first, then what lies on
// top. Nothing follows from it.
struct ObserverGestureController
{
    static DeprecatedObjectController* FilterTapOnCandidates(
        engine::Vector2 place, const std::vector<DeprecatedObjectController*>& candidates); // may be none of them
};
