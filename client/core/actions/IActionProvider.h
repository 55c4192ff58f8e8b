#pragma once

#include "client/core/actions/SingleTargetAction.h"
#include "client/core/tools/OrderedMap.h"

namespace Game
{

// Answers what can be done with what, in play and in the hint book. Hands and targets may be none; ids are those of
// full names. Sets keep the order in which their members are to be shown.
struct IActionProvider
{
    using Action = std::shared_ptr<const Data::Actions::IAction>;
    using SingleTargetAction = std::shared_ptr<const Data::Actions::SingleTargetAction>;
    using Biomes = std::span<const zell::data::BiomeId>;
    using Ids = OrderedSet<uint32_t>;

    virtual ~IActionProvider() = default;

    // --- In play
    virtual Action GetAction(int actionId) const = 0; // by its id in the server's catalogue, or none
    // What the menu offers for making things.
    virtual std::vector<Action> GetCreateActions(
        const IObject* mainHand, const IObject* offhand, const IObject* target) const = 0;
    // How to collect or harvest from the target, or none.
    virtual Action GetPickAction(const IObject* mainHeld, const IObject* offhand, const IObject* target) const = 0;
    // What can be done on a tile of these biomes.
    virtual std::vector<SingleTargetAction> GetActions(
        const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const = 0;
    virtual bool HasAction(const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const = 0;

    // Actions with exactly these ids and this kind, whatever comes out; see SingleTargetValues::searchKey.
    virtual std::vector<SingleTargetAction> GetActions(
        const Data::Actions::SingleTargetValues& searchCondition) const = 0;
    virtual SingleTargetAction GetAction(const Data::Actions::SingleTargetValues& searchCondition) const = 0;

    // --- In the hint book
    virtual std::vector<Action> GetCreateActionsToShow(uint32_t id, uint32_t filter = 0) const = 0;
    virtual std::optional<Data::Actions::SkillType> HasCreateActionsToShow(uint32_t id) const = 0; // that makes it
    virtual std::vector<Action> GetDisassembleActionsToShow(uint32_t id) const = 0;
    virtual Ids GetProductsMadeToShow(uint32_t id) const = 0; // what it is good for
    virtual Ids GetTools(uint32_t id) const = 0;              // that making it needs; 0 for bare hands
    virtual Ids GetResourcesToShow(uint32_t id) const = 0;    // that making it uses up
    virtual Ids GetStorageOptions(uint32_t id) const = 0;     // containers that it fits into
    virtual Ids GetHoldables(uint32_t id) const = 0;          // holders, when hands can't carry it
};

} // namespace Game
