#pragma once

#include "client/core/actions/ActionsContainer.h"
#include "client/core/definitions/WireEnums.h"

namespace zell::action
{
struct ActionDefinitions;
}

namespace Protocol::Serialization
{

// Throws std::out_of_range for a skill that there is not.
namespace TypeConversion
{
Data::Actions::SkillType Convert(zell::objdef::ESkillType skill);
}

// Turns the server's catalogue of actions into definitions.
struct ActionDefinitionsSerializer
{
    // Kinds that this program doesn't know, and broken definitions, leave an empty slot. Throws like Convert.
    static Game::ActionsContainer Deserialize(const zell::action::ActionDefinitions& dto);
};

} // namespace Protocol::Serialization
