/*
 * Switches components on and off through LifeCycle, shields the callers of their life-cycle calls
 * from exceptions, and decides whether they may start routines.
 */
#include "engine/base/Log.h"
#include "engine/scene/LifeCycle.h"

namespace engine
{

void Component::enabled(bool on)
{
    // Without an owner only the wish is stored; nothing is switched.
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
        // A reference left unset may be the cause, so those are named right after the failure.
        TellOfUnset();
    }
}

void Component::TellOfUnset() const
{
    static std::set<std::string> told; // copies of one template all lack the same
    // insert tells whether the message is new, so each is logged once per run of the program.
    for (const std::string& field : componentType->fields().Unset(componentType->Instance(*this)))
        if (auto [text, isNew] =
                told.insert(fmt::format("{} on '{}' needs its '{}'", componentType->name, PathOf(*owner), field));
            isNew)
            Log::Error("{}", *text);
}

std::optional<std::string> Component::RoutinesRefused() const
{
    if (owner && owner->activeInTree() && alive())
        return std::nullopt;
    return fmt::format("'{}' is not active", owner ? PathOf(*owner) : componentType ? componentType->name : "");
}

} // namespace engine
