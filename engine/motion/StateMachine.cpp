/*
 * Finds the text or the place in a clip that belongs to a time, and loads state machines by name
 * through a cache that lasts as long as the program.
 */
#include "engine/motion/StateMachine.h"

#include "engine/content/Resources.h"

namespace engine
{

const std::string& AnimationClip::TextTrack::At(float time) const
{
    // Needs at least one key; a time before the first gets the first text.
    auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float time, const auto& key) { return time < key.first; });
    return after == keys.begin() ? keys.front().second : after[-1].second;
}

float AnimationClip::Place(double time) const
{
    // The floor also wraps negative times: with a length of 2, 5 becomes 1 and -0.5 becomes 1.5.
    return loops ? float(time - std::floor(time / length) * length) : std::clamp(float(time), 0.0f, length);
}

int StateMachine::FindParameter(std::string_view name) const
{
    for (size_t i = 0; i < parameters.size(); i++)
        if (parameters[i].name == name)
            return int(i);
    return -1;
}

std::shared_ptr<const StateMachine> StateMachine::Load(std::string_view name)
{
    static std::map<std::string, std::shared_ptr<const StateMachine>, std::less<>> loaded;
    if (auto known = loaded.find(name); known != loaded.end())
        return known->second;

    std::shared_ptr<const StateMachine> machine;
    if (auto xml = Resources::Current().Read(fmt::format("animations/{}.xml", name)))
        machine = ReadStateMachine(std::string(name), *xml);
    // A failed load is stored as null, so its file isn't read again.
    loaded.emplace(name, machine);
    return machine;
}

} // namespace engine
