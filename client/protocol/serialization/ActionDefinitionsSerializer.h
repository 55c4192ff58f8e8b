#pragma once

#include "client/core/actions/ActionsContainer.h"

namespace zell::action
{
struct ActionDefinitions;
}

namespace Protocol::Serialization
{

// Turns the server's catalogue of actions into definitions, each in the slot of its id.
struct ActionDefinitionsSerializer
{
    // An action that can't be understood is logged and leaves its slot empty. Throws std::out_of_range for a skill
    // that there is not.
    static Game::ActionsContainer Deserialize(const zell::action::ActionDefinitions& dto);
};

} // namespace Protocol::Serialization
