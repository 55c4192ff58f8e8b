#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/contracts/TechLevel.h"
#include "engine/base/Standard.h"

namespace Data
{

class TechNodeDefBank;

// A node of the tribe's technology tree: what it costs, and which objects the tribe can make once it is complete.
// The bonus stage that follows the last age is one node, whose level and goals change.
class TechNodeDef
{
public:
    static constexpr std::string_view kBonusDummyNodeName = "bonus_tech_node";
    using Parents = std::vector<std::shared_ptr<const TechNodeDef>>;

    TechNodeDef(TechLevel level, std::string id, int depth, Parents parents, GeneralCurrency cost)
        : techLevel(level), name(std::move(id)), row(depth), above(std::move(parents)), price(cost)
    {
    }

    // Finds the parents in the bank, so they have to be there already. One that isn't leaves a none entry.
    static std::shared_ptr<TechNodeDef> CreateNodeDef(const TechNodeDefBank& bank, TechLevel level, std::string id,
        int depth, std::span<const std::string> parentIds, int costSurvival, int costProsperity, int costCulture);
    static std::shared_ptr<TechNodeDef> CreateDummyForBonusStage(int level, GeneralCurrency goals);

    TechLevel level() const { return techLevel; }
    const std::string& id() const { return name; } // unique within its level
    int depth() const { return row; }
    const Parents& parents() const { return above; }
    const std::vector<std::string>& objNames() const { return objects; } // full names of the states shown with it
    GeneralCurrency cost() const { return price; }
    void cost(GeneralCurrency value) { price = value; }
    int bonusStageLevel() const { return stage; }
    void bonusStageLevel(int value) { stage = value; }
    bool isBonusStage() const { return techLevel == TechLevel::bonus_age; }

    void AddObjectName(std::string objectName) { objects.push_back(std::move(objectName)); }
    void UpdateBonusValues(int level, GeneralCurrency goals); // refused for any other node

private:
    TechLevel techLevel;
    std::string name;
    int row;
    Parents above;
    std::vector<std::string> objects;
    GeneralCurrency price;
    int stage = 0;
};

} // namespace Data
