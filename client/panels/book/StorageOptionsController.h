#pragma once

#include "client/panels/book/ObjectListBaseController.h"

namespace HintBook
{

// What a thing can be put into.
class StorageOptionsController final : public ObjectListBaseController
{
    Ids CreateObjectList(uint32_t nameId, const Game::IActionProvider& actions) override
    {
        return Known(actions.GetStorageOptions(nameId));
    }
};

} // namespace HintBook
