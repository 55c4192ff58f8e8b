#pragma once

#include "client/core/actions/IActionDefinition.h"

namespace Game
{

// The server's catalogue of actions. The index of a slot is the action's id; a slot whose kind of action this
// program doesn't know is empty.
class ActionsContainer
{
public:
    using Slots = std::vector<std::shared_ptr<const Data::Actions::IActionDefinition>>;

    explicit ActionsContainer(size_t size) : definitions(size) {}

    void Add(std::shared_ptr<const Data::Actions::IActionDefinition> definition)
    {
        auto& slot = definitions.at(size_t(definition->id));
        slot = std::move(definition);
    }
    const Slots& Definitions() const { return definitions; }

private:
    Slots definitions;
};

} // namespace Game
