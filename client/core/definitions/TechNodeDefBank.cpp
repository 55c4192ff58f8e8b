/*
 * Keeps technology nodes by level, each level with a list in order of adding and an index by id
 * that share the nodes.
 */
#include "client/core/definitions/TechNodeDefBank.h"

#include "engine/base/Log.h"

using namespace engine;

namespace Data
{

void TechNodeDefBank::AddTechNodeDef(std::shared_ptr<TechNodeDef> def)
{
    Level& level = levels[def->level()];
    level.nodes.push_back(def);
    // emplace keeps an entry that is already there, so with a repeated id the lookup still finds
    // the first node.
    if (!level.byId.emplace(def->id(), def).second)
        Log::Error("fail to add techNodeDef");
}

std::shared_ptr<TechNodeDef> TechNodeDefBank::FindTechNodeDef(
    TechLevel level, std::string_view id, bool missingAsError) const
{
    if (auto found = levels.find(level); found != levels.end())
        if (auto node = found->second.byId.find(id); node != found->second.byId.end())
            return node->second;
    if (missingAsError)
        Log::Error("fail to find tech node {} in {}", id, ToText(level));
    return nullptr;
}

// Points into the bank rather than copying; null means that no node was added for the level.
const TechNodeDefBank::Nodes* TechNodeDefBank::GetTechNodeDefs(TechLevel level) const
{
    auto found = levels.find(level);
    return found == levels.end() ? nullptr : &found->second.nodes;
}

} // namespace Data
