/*
 * Builds technology nodes and changes the goals of the bonus stage. Regular nodes take their
 * parents from the bank, so a level has to be filled from the roots down.
 */
#include "client/core/definitions/TechNodeDef.h"

#include "client/core/definitions/TechNodeDefBank.h"
#include "engine/base/Log.h"

namespace Data
{

std::shared_ptr<TechNodeDef> TechNodeDef::CreateNodeDef(const TechNodeDefBank& bank, TechLevel level, std::string id,
    int depth, std::span<const std::string> parentIds, int costSurvival, int costProsperity, int costCulture)
{
    Parents parents;
    // Parents are sought in the node's own level only. The entries keep the order and number of
    // parentIds.
    for (const std::string& parent : parentIds)
        parents.push_back(bank.FindTechNodeDef(level, parent, true));
    return std::make_shared<TechNodeDef>(
        level, std::move(id), depth, std::move(parents), GeneralCurrency{costSurvival, costProsperity, costCulture});
}

std::shared_ptr<TechNodeDef> TechNodeDef::CreateDummyForBonusStage(int level, GeneralCurrency goals)
{
    auto node =
        std::make_shared<TechNodeDef>(TechLevel::bonus_age, std::string(kBonusDummyNodeName), 0, Parents(), goals);
    // The level is the stage's number; the node's TechLevel stays bonus_age.
    node->stage = level;
    return node;
}

void TechNodeDef::UpdateBonusValues(int level, GeneralCurrency goals)
{
    if (!isBonusStage())
        return engine::Log::Error("regular tech node def is supposed to be read only after being created");
    // Changed in place, so all who share the node see the new goals.
    price = goals;
    stage = level;
}

} // namespace Data
