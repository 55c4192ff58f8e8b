#include "engine/base/Log.h"
#include "engine/scene/LifeCycle.h"

namespace engine
{

void Component::enabled(bool on)
{
    wantsToBeOn = on;
    if (!owner)
        return;
    if (on)
        LifeCycle::SwitchOn(*this);
    else
        LifeCycle::SwitchOff(*this);
}

void Component::Guard(void (Component::*call)(), const char* name)
{
    try
    {
        (this->*call)();
    }
    catch (const std::exception& e)
    {
        Log::Error("{}.{} failed on '{}': {}", componentType->name, name, PathOf(*owner), e.what());
    }
}

std::optional<std::string> Component::RoutinesRefused() const
{
    if (owner && owner->activeInTree() && alive())
        return std::nullopt;
    return fmt::format("'{}' is not active", owner ? PathOf(*owner) : componentType ? componentType->name : "");
}

} // namespace engine
