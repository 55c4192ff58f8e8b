/*
 * Tells whether an action on one target can be done with what the hands hold, and builds the keys
 * by which such actions are found and compared. Each class has its own Match: the plain one only
 * checks where the tool is, while merging and decomposing also work out which object plays which
 * role. All of them leave the last word on the tool's place to CanBeUsedWhereItIs, which accepts
 * null for no tool.
 */
#include "client/core/actions/SingleTargetAction.h"

#include "client/core/actions/ObjectTests.h"

namespace Data::Actions
{

SingleTargetValues::SearchKey SingleTargetValues::searchKey() const
{
    // Product and remains are not in the key, so actions that differ only in what comes out share
    // it.
    UserAction kind = action == UserAction::BiomeUseAsPour ? UserAction::BiomeUse : action;
    return {toolId, uint32_t(kind), secToolId, partId, part2Id, targetId, resultEnvId, uint32_t(biome)};
}

SingleTargetValues::Instance SingleTargetValues::instance() const
{
    // The action goes in unchanged here, so pouring and other use of the ground stay apart, unlike
    // in searchKey.
    return {toolId, uint32_t(action), secToolId, partId, part2Id, targetId, resultEnvId, uint32_t(biome), productId,
        remainId, uint32_t(resultInStack)};
}

std::shared_ptr<SingleTargetAction> SingleTargetAction::Clone(SingleTargetValues values) const
{
    return std::make_shared<SingleTargetAction>(std::move(values));
}
std::shared_ptr<SingleTargetAction> MergeAction::Clone(SingleTargetValues values) const
{
    // Without this override a clone would be a plain SingleTargetAction and lose the Match of its
    // class.
    return std::make_shared<MergeAction>(std::move(values));
}
std::shared_ptr<SingleTargetAction> DecomposeAction::Clone(SingleTargetValues values) const
{
    return std::make_shared<DecomposeAction>(std::move(values));
}

uint32_t SingleTargetAction::icbRemainId() const
{
    return v.category != ActionCategory::Disassemble && v.hintRemain ? v.remainId : 0;
}

bool SingleTargetAction::HasAnyUnknown(const IKnowledge& service) const
{
    // The inputs are pointers to members, so each is read from this action's values. The product
    // isn't among them and is asked about separately.
    auto unknown = [&](auto input) { return IsItemUnknown(service, v.*input); };
    return IsItemUnknown(service, v.productId) || std::any_of(v.inputs.begin(), v.inputs.end(), unknown);
}

// The index offers only what the hands fit, so it is enough to look where the tool is.
bool SingleTargetAction::Match(const IObject* mainHand, const IObject* offhand, const IObject*) const
{
    if (!v.toolId)
        return true;
    // If neither hand holds the tool, null is passed on and the answer is true; that it is held
    // must be settled before.
    return CanBeUsedWhereItIs(Matches(mainHand, v.toolId) ? mainHand : Matches(offhand, v.toolId) ? offhand : nullptr);
}

bool MergeAction::Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    // A filled target can only be fed; for other merges it must be empty or no container.
    if (v.action != UserAction::Feed && v.targetId && Matches(target, v.targetId) && IsFilledContainer(target))
        return false;

    const IObject* tool = nullptr;
    // Run once for each hand. A hand that holds the part makes the opposite one the tool, and a
    // hand that doesn't is no obstacle.
    auto takePart = [&](const IObject* hand, const IObject* other)
    {
        if (!v.partId || !Matches(hand, v.partId))
            return true;
        if (IsFilledContainer(hand))
        {
            // A full bowl can't be the part, but an empty one in the other hand can.
            if (v.part2Id || !Matches(other, v.partId) || IsFilledContainer(other))
                return false;
            // The empty one is the part, so the full one in this hand takes the role of the tool.
            other = hand;
        }
        if (v.toolId)
            tool = other;
        return true;
    };
    if (!takePart(mainHand, offhand) || !takePart(offhand, mainHand))
        return false;
    // With no part to tell the hands apart, the tool is found by its name, main hand first.
    if (!v.partId && v.toolId)
        tool = Matches(mainHand, v.toolId) ? mainHand : Matches(offhand, v.toolId) ? offhand : nullptr;
    if (!CanBeUsedWhereItIs(tool))
        return false;

    auto receives = [&](const IObject* hand) { return Matches(hand, v.resultEnvId) && IsEmptyContainer(hand); };
    return !v.resultEnvId || receives(mainHand) || receives(offhand);
}

bool DecomposeAction::Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    const IObject *tool = nullptr, *receiver = nullptr;
    auto isTool = [&](const IObject* hand) { return Matches(hand, v.toolId); };
    auto receives = [&](const IObject* object) { return Matches(object, v.resultEnvId); };

    // The target goes first: if it fits, a fitting thing in the hands isn't considered, even when
    // a check below then refuses.
    if (Matches(target, v.targetId))
    {
        if (isTool(mainHand))
            tool = mainHand, receiver = offhand;
        else if (isTool(offhand))
            tool = offhand, receiver = mainHand;
        else if (v.toolId)
            return false;
        else
            receiver = receives(mainHand) ? mainHand : offhand;
        if (v.action != UserAction::ForceSplit && IsFilledContainer(target))
            return false;
    }
    else // something held is taken apart
    {
        const IObject* other = Matches(offhand, v.targetId)    ? mainHand
                               : Matches(mainHand, v.targetId) ? offhand
                                                               : nullptr;
        // This can't be read from other being null, which also happens when the thing is held and
        // the opposite hand is empty.
        if (!Matches(offhand, v.targetId) && !Matches(mainHand, v.targetId))
            return false;
        if (v.toolId && !isTool(other))
            return false;
        tool = v.toolId ? other : nullptr;
        receiver = target;
    }
    // An absent receiver fails if one is named. Unlike in a merge, it needn't be a container, only
    // not a filled one.
    return CanBeUsedWhereItIs(tool) && (!v.resultEnvId || (receives(receiver) && !IsFilledContainer(receiver)));
}

} // namespace Data::Actions
