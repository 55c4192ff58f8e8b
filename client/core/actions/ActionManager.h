#pragma once

#include "client/core/actions/ActionsContainer.h"
#include "client/core/actions/IActionProvider.h"
#include "client/core/actions/MultiPartCombineAction.h"

class DataObjectManager;

namespace Game
{

// The index of all actions. It is made when the server has sent its catalogue, at a time when the catalogue of
// objects is filled, and never changes: an action that names a category is entered for each member.
//     Game::ActionManager actions(container, playerService);
//     for (auto& action : actions.GetCreateActions(heldAxe, nullptr, tree)) ...
class ActionManager final : public IActionProvider
{
public:
    using Categories = Data::CategoriesByName;

    // The player's knowledge is asked with each question, so it has to outlive the index.
    ActionManager(const ActionsContainer& allActions, const IKnowledge& playerService);

    const ActionsContainer::Slots& Definitions() const { return definitions; }

    // The objects that an id stands for: the members of a category (true), or itself.
    static bool GetClassNames(uint32_t id, const Categories& categoryMembers, std::vector<uint32_t>& result);

    Action GetAction(int actionId) const override;
    std::vector<Action> GetCreateActions(
        const IObject* mainHand, const IObject* offhand, const IObject* target) const override;
    Action GetPickAction(const IObject* mainHeld, const IObject* offhand, const IObject* target) const override;
    std::vector<SingleTargetAction> GetActions(
        const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const override;
    bool HasAction(const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const override;
    std::vector<SingleTargetAction> GetActions(const Data::Actions::SingleTargetValues& searchCondition) const override;
    SingleTargetAction GetAction(const Data::Actions::SingleTargetValues& searchCondition) const override;

    std::vector<Action> GetCreateActionsToShow(uint32_t id, uint32_t filter = 0) const override;
    std::optional<Data::Actions::SkillType> HasCreateActionsToShow(uint32_t id) const override;
    std::vector<Action> GetDisassembleActionsToShow(uint32_t id) const override;
    Ids GetProductsMadeToShow(uint32_t id) const override;
    Ids GetTools(uint32_t id) const override;
    Ids GetResourcesToShow(uint32_t id) const override;
    Ids GetStorageOptions(uint32_t id) const override;
    Ids GetHoldables(uint32_t id) const override;

    // What a container in the hand or on the ground is there for: the one thing that lies in it.
    static const IObject* ResolveHeldObject(const IObject* heldObject, bool biomeAction);
    static const IObject* ResolveTargetObject(const IObject* targetObject);

    // What may be put into a container by name: members of categories, or 0 for anything.
    static std::vector<uint32_t> GetWhitelist(uint32_t target_id, const Categories& categoryMembers);

private:
    using MultiPartAction = std::shared_ptr<const Data::Actions::MultiPartCombineAction>;

    // An action on one target with a certain object for each category, in a few numbers: there are very many.
    struct Expanded
    {
        Data::Actions::SingleTargetValues::SearchKey key;
        uint32_t remainId;
        uint32_t origin; // in createdActions
    };
    // An action that is offered for two held objects, whichever hand holds which, and a target.
    struct HeldEntry
    {
        uint32_t first, second; // the smaller id first
        uint32_t target;
        uint32_t action; // in createdActions, or behind those in multiTargetActions
        auto operator<=>(const HeldEntry&) const = default;
    };
    class ClassNames;

    // --- Building
    void CollectShownActions(const std::vector<MultiPartAction>& multiActions);
    void CollectCreatableStates();
    void ExpandSingleActions(ClassNames& classNames);
    void ExpandMultiActions(const std::vector<MultiPartAction>& multiActions, ClassNames& classNames);
    void IndexCreateActions(ClassNames& classNames);
    void IndexHeld(uint32_t action, std::span<const uint32_t> first, std::span<const uint32_t> second,
        std::span<const uint32_t> targets);

    static SingleTargetAction ChangeToShowStates(const SingleTargetAction& action);
    static MultiPartAction ChangeToShowStates(const MultiPartAction& action);

    // --- Play
    SingleTargetAction ToAction(const Expanded& entry) const;
    std::span<const Expanded> FindAll(const Data::Actions::SingleTargetValues& searchCondition) const;
    Action Indexed(uint32_t action) const;
    bool ValidateAction(const Data::Actions::IAction& action, const IObject* mainHand, const IObject* offhand,
        const IObject* target) const;
    Action FindHarvestAction(uint32_t hand, const IObject* target) const;
    std::vector<SingleTargetAction> FetchActions(const IObject* hand, Biomes biomes) const;
    std::vector<SingleTargetAction> UseActions(
        const IObject* hand, const IObject* other, zell::data::BiomeId biome) const;

    // --- Hints
    uint32_t ShownProduct(const Expanded& entry) const; // 0 when the hint book doesn't show it
    uint32_t ShownRemain(const Expanded& entry) const;
    bool IsOrHas(uint32_t category, uint32_t objId) const;
    bool Involves(const Data::Actions::IAction& action, uint32_t id) const;
    std::vector<MultiPartAction> ResolveRankedIngredients(const MultiPartAction& action, uint32_t filter) const;
    std::vector<std::string> expandRank(uint32_t filter, const Data::Category& category, int minRank) const;

    const DataObjectManager& catalogue;
    const IKnowledge& ownPlayerService;
    ActionsContainer::Slots definitions;
    std::vector<SingleTargetAction> createdActions; // on one target, as they are defined
    std::vector<Expanded> singleActions;            // sorted by their keys
    std::vector<uint32_t> firstById;                // by action id: the first in singleActions
    std::vector<MultiPartAction> multiTargetActions;
    std::vector<Action> oriShownActions; // for the hint book: each once, with its categories, in states to show
    std::unordered_map<uint32_t, Data::Actions::SkillType> creatableStates;
    std::vector<HeldEntry> actionsByHeld; // sorted
};

} // namespace Game
