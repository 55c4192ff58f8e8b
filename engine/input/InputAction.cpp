/*
 * Gathers the controls of an action's bindings into one list; a control in two bindings appears
 * twice.
 */
#include "engine/input/InputAction.h"

namespace engine
{

std::vector<const InputControl*> InputAction::controls() const
{
    std::vector<const InputControl*> all;
    for (const InputBinding& binding : allBindings)
        all.insert(all.end(), binding.parts().begin(), binding.parts().end());
    return all;
}

} // namespace engine
