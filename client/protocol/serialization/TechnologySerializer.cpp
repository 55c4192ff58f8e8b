/*
 * Builds the bank of technology nodes from their definitions and turns the news of the tree into
 * small updates. Ages pass through ToTechLevel, and points travel as triples in the order
 * survival, prosperity, culture. Updates name a node by its id and are decoded without the bank.
 */
#include "client/protocol/serialization/TechnologySerializer.h"

#include "client/core/wire/WireUtils.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using namespace Changes;
using Utils::ToTechLevel;

std::shared_ptr<Data::TechNodeDefBank> TechnologySerializer::Deserialize(const zell::tech::TechNodeDefinitions& dto)
{
    auto bank = std::make_shared<Data::TechNodeDefBank>();
    // Nodes join the bank in the order of the message. Parents are handed over as ids, and
    // CreateNodeDef is given the bank that the node will join.
    for (const zell::tech::TechNodeDef* node : Each(dto.definitions()))
        bank->AddTechNodeDef(
            Data::TechNodeDef::CreateNodeDef(*bank, ToTechLevel(node->age()), ToText(node->id()), node->depth(),
                ToTexts(node->parents()), node->cost_survival(), node->cost_prosperity(), node->cost_culture()));
    return bank;
}

TechLevelUpdate TechnologySerializer::Deserialize(const zell::tech::TechAgeUpdate& dto)
{
    return {ToTechLevel(dto.age())};
}

TechNodesComplete TechnologySerializer::Deserialize(const zell::tech::TechNodesComplete& dto)
{
    return {ToTexts(dto.ids())};
}

TechNodeUpdate TechnologySerializer::Deserialize(const zell::tech::TechNodeUpdate& dto)
{
    return {ToText(dto.id()), {dto.progress_survival(), dto.progress_prosperity(), dto.progress_culture()}};
}

TechNodeSelection TechnologySerializer::Deserialize(const zell::tech::TechNodeSelection& dto)
{
    return {ToTechLevel(dto.age()), ToText(dto.id()), dto.player_id()};
}

BonusStageIsOnUpdate TechnologySerializer::Deserialize(const zell::tech::BonusStageIsOnUpdate& dto)
{
    return {dto.is_on()};
}

BonusStageValueUpdate TechnologySerializer::Deserialize(const zell::tech::BonusStageValueUpdate& dto)
{
    // The first triple is what has been reached and the second what is needed, in the same order,
    // so that they can be compared one by one.
    return {dto.level(), {dto.progress_survival(), dto.progress_prosperity(), dto.progress_culture()},
        {dto.goal_survival(), dto.goal_prosperity(), dto.goal_culture()}};
}

UnusedScoreUpdate TechnologySerializer::Deserialize(const zell::tech::UnusedScoreUpdate& dto)
{
    return {{dto.unused_survival(), dto.unused_prosperity(), dto.unused_culture()}};
}

TechNodeProgressScalerUpdate TechnologySerializer::Deserialize(const zell::tech::TechNodeProgressScalerUpdate& dto)
{
    // NaN, infinity, zero and negative values become 1, which leaves a divided number unchanged;
    // 0.5 stays 0.5.
    float scaler = dto.scaler();
    return {std::isfinite(scaler) && scaler > 0 ? scaler : 1}; // numbers are divided by it
}

} // namespace Protocol::Serialization
