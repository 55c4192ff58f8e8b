/*
 * Finishes states once they are read and translates between the enums of the tables and those of
 * the game. A state is first linked to its technology node while it can still be changed;
 * SetStates then tidies the tags and stores the states as const.
 */
#include "client/core/definitions/ObjectData.h"

#include "client/core/definitions/TechNodeDefBank.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

namespace Data
{

using zell::objdef::EContainable;

// Name, techLevel and showTech have to be set before the call, since the lookup and the listing
// read them. An id that the bank lacks is logged and leaves the state without a node.
void InitTechNodeDefInObjectState(const TechNodeDefBank& bank, ObjectState& state, std::string_view defId)
{
    if (defId.empty())
        return;
    auto node = bank.FindTechNodeDef(state.techLevel, defId, true);
    state.techNodeDef = node;
    if (node && state.showTech)
        node->AddObjectName(state.name);
}

void ObjectData::SetStates(std::vector<std::unique_ptr<ObjectState>> states)
{
    // Has to come first, as the stored states are const.
    CleanUpCategories(states);
    ownStates.assign(std::move_iterator(states.begin()), std::move_iterator(states.end()));
}

void ObjectData::CleanUpCategories(std::span<const std::unique_ptr<ObjectState>> states)
{
    // Starts at 1, so the first state keeps a "+" if it has one.
    for (size_t i = 1; i < states.size(); i++)
    {
        auto& categories = states[i]->categories;
        auto plus = std::find_if(categories.begin(), categories.end(), [](auto& c) { return c.name == "+"; });
        if (plus != categories.end())
            categories.erase(plus);
    }
}

HoldMode ObjectData::ConvertHoldMode(zell::objdef::EHoldMode holdMode)
{
    return holdMode == zell::objdef::EHoldMode::double_handed ? HoldMode::DOUBLE : HoldMode::SINGLE;
}

WearMode ObjectData::ConvertWearMode(zell::objdef::EWearMode wearMode)
{
    // Table values 1 to 6 become 0 to 5, so 3 gives WearMode(2); 0 or 7 gives NONE. Both enums
    // have to keep the same order.
    int value = int(wearMode);
    return value >= 1 && value <= 6 ? WearMode(value - 1) : WearMode::NONE;
}

EContainable ObjectData::ConvertContentType(ContentType contentType)
{
    switch (contentType)
    {
        case ContentType::Liquid: return EContainable::liquid;
        case ContentType::Grain: return EContainable::grain;
        default: return EContainable::item;
    }
}

void ObjectData::DebugPrintCategories() const
{
#ifndef NDEBUG
    std::string text = name + "\nCategories:";
    for (auto& state : ownStates)
    {
        text += "\n  " + state->name + ": ";
        // Gives text such as "tool::2, wood::-1", where -1 means no rank.
        for (size_t i = 0; i < state->categories.size(); i++)
            text += fmt::format("{}{}::{}", i ? ", " : "", state->categories[i].name, state->categories[i].rank);
    }
    engine::Log::Information("{}", text);
#endif
}

} // namespace Data
