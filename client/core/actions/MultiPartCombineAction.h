#pragma once

#include "client/core/actions/IAction.h"

namespace Data::Actions
{

// So many of an object or of a category.
struct Ingredient
{
    std::string type;
    int amount = 0;

    bool valid() const { return amount >= 0 && !type.empty(); }
    auto operator<=>(const Ingredient&) const = default;
};

// What an action says that combines several things. Everything that isn't named is none.
struct MultiPartValues
{
    int actionId = -1;
    ActionCategory category = ActionCategory::Create;
    UserAction action = UserAction::Merge;
    SkillType skill = SkillType::None;
    int skillLevel = 0;
    uint32_t toolId = 0;
    std::optional<Ingredient> part1, part2; // held and used up
    uint32_t targetId = 0;                  // holds the ingredients, or is the one ingredient
    std::shared_ptr<const std::vector<Ingredient>> ingredients = std::make_shared<std::vector<Ingredient>>();
    uint32_t productId = 0;
    uint32_t result_env = 0; // an empty container among the ingredients that receives the result
    uint32_t soundId = 0;
    float cost = 0;
    bool hintResult = true;
};

// Combines held parts, in given amounts, with ingredients that are the target or lie in it: a soup, a dyed coat.
class MultiPartCombineAction final : public ActionOf<MultiPartValues>
{
public:
    explicit MultiPartCombineAction(MultiPartValues values);

    uint32_t part1Id() const;
    uint32_t part2Id() const;
    uint32_t result_env() const { return v.result_env; }
    int range() const override { return 0; }
    uint32_t icbRemainId() const override { return 0; }

    const std::vector<Ingredient>& ingredients() const { return *v.ingredients; }
    std::vector<Ingredient> GetHeldIngredients() const;
    std::vector<Ingredient> IngredientsList() const; // the held ones first

    bool Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const override;
    bool MatchSingle(const IObject* mainHand, const IObject* offhand, const IObject* target) const; // the target itself
    bool MatchInside(const IObject* mainHand, const IObject* offhand, const IObject* target) const; // what lies in it
    bool HasAnyUnknown(const IKnowledge& service) const override;

private:
    bool HasResultEnv(const IObject* target) const;
    bool MatchHeld(const IObject* mainHand, const IObject* offhand) const;
    bool MatchSingleTarget(const IObject* target) const;
    bool MatchTargets(const IObject* target) const;
};

// Whether the objects supply all that is required. Several can add up; a filled container supplies nothing.
bool MatchIngredients(std::span<const IObject* const> objects, std::vector<Ingredient> required);

} // namespace Data::Actions
