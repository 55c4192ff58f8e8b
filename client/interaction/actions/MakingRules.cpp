// What the catalogue of actions offers: making and harvesting things, hunting, working the ground.

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/GenericObject.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/StringManager.h"
#include "client/interaction/actions/ActionRules.h"
#include "client/interaction/actions/ActionStrings.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/things/HeatStationController.h"

using Data::Actions::IAction;
using Data::Actions::SingleTargetAction;
using Data::Actions::UserAction;

// The action is read without a check, so callers pass one that exists. The picture starts out as
// that of the product; OfferMaking changes it afterwards through the returned reference.
ActionContext& ActionRules::Add(Slot slot, Kind kind, const std::shared_ptr<const IAction>& action,
    SelectionTarget selection, std::string description)
{
    ActionContext& added = Add(slot, kind, std::move(selection), nullptr, std::move(description));
    added.actionDefinition = action;
    added.previewId = action->productId();
    return added;
}

// Needs the catalogue: now.actions is none until the server has told it, and it is read here
// unchecked. There is one pick action at most for this pair of hands and this object, so this adds
// one offer or nothing.
void ActionRules::OfferHarvest(IObject& from)
{
    auto action = now.actions->GetPickAction(now.mainHand(), now.offHand(), &from);
    if (!action)
        return;
    const SelectionTarget selection = SelectionTarget::Of(&from);
    switch (action->action())
    {
        case UserAction::Collect:
        case UserAction::PartialCollect:
        // ForceSplit counts as taking something here, while KindOfMaking turns the same user
        // action into Convert for the top slot.
        case UserAction::ForceSplit:
            Add(Slot::UpperRight, Kind::UseAsPick, action, selection, ActionStrings::Collect(action->productId()));
            break;
        case UserAction::Harvest:
        case UserAction::PartialHarvest:
            Add(Slot::UpperRight, Kind::ResourceGet, action, selection, ActionStrings::Harvest(action->productId()));
            break;
        default: break;
    }
}

// --- Making

static ActionRules::Kind KindOfMaking(const IAction& action, IObject* target)
{
    using Kind = ActionRules::Kind;
    auto* station = As<HeatStationController>(target);
    auto* container = As<Data::IContainer>(target);
    // False for a full container and also for a target that is no container, so the heating cases
    // below can still fall back on the station.
    const bool hasRoom = container && !container->full();
    switch (action.action())
    {
        case UserAction::Tool:
        // A tool id of 0 means that the work is done by hand, whichever of the two user actions
        // the catalogue names.
        case UserAction::Convert: return action.toolId() ? Kind::Use : Kind::Convert;
        case UserAction::Merge:
        case UserAction::Feed: return Kind::Merge;
        // What is heated needs room among the station's content, whereas a heat source needs room
        // among its sources. A station with full content and a free source place thus refuses
        // HeatUp but accepts DepositHeldHeatSource.
        case UserAction::HeatUp: return hasRoom || (station && !station->contentIsFull()) ? Kind::Merge : Kind::None;
        case UserAction::DepositHeldHeatSource:
            return hasRoom || (station && !station->sourceIsFull()) ? Kind::Merge : Kind::None;
        case UserAction::Hunting: return Kind::Hunting;
        case UserAction::ForceSplit: return Kind::Convert;
        case UserAction::ColorObject: return Kind::Coloring;
        default: return Kind::None;
    }
}

// An attack is named after its target, since the player cares about the animal rather than a
// product; the other kinds are named after what they yield.
static std::string DescriptionOfMaking(ActionRules::Kind kind, const IAction& action, const IObject& target)
{
    if (kind == ActionRules::Kind::Coloring)
        return ActionStrings::ColorObject(action.productId());
    if (kind == ActionRules::Kind::Hunting)
        return ActionStrings::Attack(target);
    return ActionStrings::Create(action.productId());
}

// Needs the catalogue and a target, as the description takes the target by reference. Whatever
// passes goes to the top slot, so two recipes that fit there make the menu open a list.
void ActionRules::OfferMaking()
{
    for (const auto& action : now.actions->GetCreateActions(now.mainHand(), now.offHand(), now.target))
    {
        const Kind kind = KindOfMaking(*action, now.target);
        // Hunting is judged by distance alone and stays open to riders; everything else is refused
        // while mounted. A rider near enough to the prey is offered the hunt, but no tool work on
        // the same target.
        if (kind == Kind::None || (kind == Kind::Hunting ? !IsInRange(*action) : now.actor.isMounted()))
            continue;
        ActionContext& added = Add(
            Slot::Top, kind, action, SelectionTarget::Of(now.target), DescriptionOfMaking(kind, *action, *now.target));
        // Where nothing comes out, the picture shows what remains.
        auto* single = dynamic_cast<const SingleTargetAction*>(action.get());
        // The cast gives none for actions of another class, and those keep the picture of their
        // product.
        if (single && DataObjectManager::isNothing(added.previewId))
            added.previewId = single->remainId();
    }
}

// A rider reaches one tile further.
bool ActionRules::IsInRange(const IAction& action) const
{
    // The action's own range comes first, and the tool's counts only when that is 0 or less. With
    // an action range of 0, a tool range of 3 and a mounted actor, the distance allowed is 3 + 1 =
    // 4, as the bool adds one.
    int range = action.range();
    if (range <= 0 && action.toolId())
    {
        auto data = DataObjectManager::Current().getObjectData(action.toolId());
        if (auto* tool = dynamic_cast<const Data::GenericObject*>(data.get()))
            range = tool->range();
    }
    // Distance is taken to the object that the player pointed at, not to now.target; with no
    // object there, the answer is no.
    const IObject* aimedAt = now.selection.object();
    return aimedAt && now.actor.isCloseTo(aimedAt->gridPosition(), range + now.actor.isMounted());
}

// --- The ground

void ActionRules::OfferOnGround()
{
    // Both the map and the tile are read through below, so this check has to come first.
    WorldMap* map = now.actor.worldMap();
    if (now.actor.isHeldByOther() || now.actor.isMounted() || !map || !now.selection.tile())
        return;
    Map::TileQuery ground(*map->mapSource(), *now.selection.tile());
    // Dropping doesn't depend on the catalogue's actions. One bit of water on the tile is enough
    // to rule it out.
    if (!ground.hasAnyWater())
        OfferDrop();
    std::set<uint32_t> fetched; // a river gives the same water as the lake that it flows into
    for (const auto& action : now.actions->GetActions(now.mainHand(), now.offHand(), ground.biomes()))
        switch (action->action())
        {
            case UserAction::BiomeUseAsPour:
                Add(Slot::LowerRight, Kind::UseAsPour, action, now.selection,
                    ActionStrings::Create(action->productId()));
                break;
            case UserAction::BiomeUse:
                Add(Slot::Top, Kind::Use, action, now.selection, ActionStrings::Create(action->productId()));
                break;
            case UserAction::BiomeFetch:
                // The insertion is tried last and reports whether the product is new. If two
                // biomes of the tile both give product 30, the first adds an offer and the second
                // is passed over.
                if (CanFetch(action->productId()) && fetched.insert(action->productId()).second)
                    Add(Slot::UpperRight, Kind::WaterHarvest, action, now.selection,
                        ActionStrings::Collect(action->productId()));
                break;
            // The exception leaves the offers already added in place and skips the remaining
            // actions.
            default: throw std::out_of_range("the ground knows no such action");
        }
}

// Whether one of the hands has a vessel with room for what the ground gives.
bool ActionRules::CanFetch(uint32_t product) const
{
    auto data = DataObjectManager::Current().getObjectData(product);
    if (!data || !data->containable())
        return false;
    // A vessel that isn't empty takes only more of what lies first in it, compared by full name.
    // One holding two berries of a kind accepts a third, but no other fruit even if its content
    // type fits.
    auto takes = [&](IObject* hand)
    {
        auto* vessel = As<Data::IContainer>(hand);
        if (!vessel || vessel->full() || !vessel->SupportsContentType(data->contentType()))
            return false;
        IObject* content = ContentOf(hand);
        return vessel->empty() || (content && content->fullName() == data->fullname());
    };
    // May be none. It is read below only after takes has found a vessel in the main hand, so the
    // order of that condition must stay.
    auto* main = As<Data::IContainer>(now.mainHand());
    return (takes(now.mainHand()) && main->SupportsContentObject(*data)) || takes(now.offHand());
}
