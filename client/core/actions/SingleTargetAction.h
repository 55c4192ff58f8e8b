#pragma once

#include "client/core/actions/IAction.h"
#include "client/core/definitions/WireEnums.h"

namespace Data::Actions
{

// What an action on one target says. Everything that isn't named is none.
struct SingleTargetValues
{
    int actionId = -1;
    ActionCategory category = ActionCategory::Create;
    UserAction action = UserAction::None;
    SkillType skill = SkillType::None;
    int skillLevel = 0;
    uint32_t toolId = 0, secToolId = 0;
    uint32_t partId = 0, part2Id = 0; // held and used up
    uint32_t targetId = 0;
    uint32_t remainId = 0;
    uint32_t productId = 0;
    uint32_t resultEnvId = 0; // receives the result, normally an empty container
    uint32_t soundId = 0;
    float cost = 0;
    int resultInStack = 1;
    int range = -1;
    zell::data::BiomeId biome{};             // the one of an action that the index has expanded
    std::vector<zell::data::BiomeId> biomes; // where it can be done
    bool hintResult = true;
    bool hintRemain = true;

    // Tools and ingredients, where a category may stand for many objects.
    static constexpr std::array inputs{&SingleTargetValues::toolId, &SingleTargetValues::secToolId,
        &SingleTargetValues::partId, &SingleTargetValues::part2Id, &SingleTargetValues::remainId,
        &SingleTargetValues::targetId, &SingleTargetValues::resultEnvId};

    // By which the index sorts and finds actions. Pouring counts as any other use of the ground.
    using SearchKey = std::array<uint32_t, 8>;
    SearchKey searchKey() const;
    // By which two actions are one to the player.
    using Instance = std::array<uint32_t, 11>;
    Instance instance() const;
};

// An action on one target, perhaps with tools and parts in the hands. It never changes; Clone makes another of the
// same class.
class SingleTargetAction : public ActionOf<SingleTargetValues>
{
public:
    using ActionOf::ActionOf;
    virtual std::shared_ptr<SingleTargetAction> Clone(SingleTargetValues values) const;

    uint32_t secToolId() const { return v.secToolId; }
    uint32_t partId() const { return v.partId; }
    uint32_t part2Id() const { return v.part2Id; }
    uint32_t remainId() const { return v.remainId; }
    uint32_t resultEnvId() const { return v.resultEnvId; }
    int resultInStack() const { return v.resultInStack; }
    int range() const override { return v.range; }
    zell::data::BiomeId biome() const { return v.biome; }
    const std::vector<zell::data::BiomeId>& biomes() const { return v.biomes; }

    uint32_t icbRemainId() const override;

    bool Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const override;
    bool HasAnyUnknown(const IKnowledge& service) const override;
};

// Joins what the hands hold with each other or with the target.
class MergeAction final : public SingleTargetAction
{
public:
    using SingleTargetAction::SingleTargetAction;
    std::shared_ptr<SingleTargetAction> Clone(SingleTargetValues values) const override;
    bool Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const override;
};

// Takes the target, or something that is held, apart.
class DecomposeAction final : public SingleTargetAction
{
public:
    using SingleTargetAction::SingleTargetAction;
    std::shared_ptr<SingleTargetAction> Clone(SingleTargetValues values) const override;
    bool Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const override;
};

} // namespace Data::Actions
