#pragma once

#include "client/panels/book/ObjectListBaseController.h"

namespace HintBook
{

// With what a thing is carried that hands can't carry.
class HoldableUsingController final : public ObjectListBaseController
{
    Ids CreateObjectList(uint32_t nameId, const Game::IActionProvider& actions) override
    {
        return Known(actions.GetHoldables(nameId));
    }
};

} // namespace HintBook
