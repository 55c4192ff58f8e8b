/*
 * Tracks which state of its definition an object is in and answers questions about it by name or
 * category. currentState points into the states that ownData owns, so the two must be replaced
 * together. GetState copes with a null pointer, while the name and category test needs a state to
 * be set.
 */
#include "client/core/definitions/DataObject.h"

#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"

namespace Data
{

const std::vector<std::string> DataObject::none;

bool DataObject::HasState(std::string_view state) const
{
    if (state == fmt::format("{}.{}", name(), kDefault))
        return true;
    return std::any_of(allStates().begin(), allStates().end(), [&](auto& s) { return s->name == state; });
}

void DataObject::SetState(std::string_view state)
{
    // For an object "torch", "default" becomes "torch", "lit" becomes "torch.lit", and "torch.lit"
    // stays as it is.
    std::string target = state == kDefault                               ? name()
                         : state.starts_with(fmt::format("{}.", name())) ? std::string(state)
                                                                         : fmt::format("{}.{}", name(), state);
    for (auto& candidate : allStates())
        if (candidate->name == target)
            currentState = candidate.get();
}

std::string DataObject::GetState() const
{
    std::string_view name = currentState ? currentState->name : std::string_view();
    size_t dot = name.find('.');
    if (dot == name.npos)
        return std::string(kDefault);
    // Keeps what lies between the first two dots: "torch.lit.low" gives "lit". Without a second
    // dot the count is too large and substr stops at the end.
    return std::string(name.substr(dot + 1, name.find('.', dot + 1) - dot - 1));
}

bool DataObject::HasNameOrCategory(std::string_view value) const
{
    if (value.empty())
        return false;
    if (value == currentState->name)
        return true;
    auto [category, rank] = ParseUtils::GetNameAndRank(value);
    for (const ObjectCategory& tag : categories())
        if (tag.name == category)
            return tag.rank >= rank; // the first tag of a name is the one that counts
    return false;
}

void DataObject::gameObject(engine::SceneObject* value) { shownBy = value; }

} // namespace Data
