/*
 * Files each transition under the objects that go in and those that come out, and answers lookups,
 * hints, depths and clicks from these two indexes. AddTransitions makes one copy that the full
 * list and both indexes share. Depths are measured at the first GetObjectDepth and kept until
 * Clear, so the transitions have to be in before that call. The choice of a click's action has one
 * form for older objects, which asks the transitions, and one for today's objects, which asks only
 * the objects and their containers.
 */
#include "client/core/legacy/TransitionManager.h"

#include "client/contracts/IObject.h"
#include "client/core/definitions/IContainable.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/legacy/DataConfigManager.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

using zell::data::TransitionType;

void TransitionManager::AddTransitions(std::span<const TransitionDefinition> transitions)
{
    for (const TransitionDefinition& definition : transitions)
    {
        auto t = std::make_shared<const TransitionDefinition>(definition);
        ownTransitions.push_back(t);
        // An actor of 0 or -1 gets no entry: the pair 0 and 9 is filed under 9 only, 5 and -1
        // under 5 only, 5 and 9 under both. The inequality below keeps a pair such as 7 and 7 from
        // being listed twice.
        if (t->oriActor > 0)
            bySource[t->oriActor].push_back(t);
        if (t->oriTarget >= 0 && t->oriTarget != t->oriActor)
            bySource[t->oriTarget].push_back(t);
        // Among the products only 0 is left out, so -1 does get an entry here.
        if (t->newActor != 0)
            byProduct[t->newActor].push_back(t);
        if (t->newTarget != 0 && t->newTarget != t->newActor)
            byProduct[t->newTarget].push_back(t);
    }
}

void TransitionManager::Clear()
{
    ownTransitions.clear();
    bySource.clear();
    byProduct.clear();
    objDepthMap.reset();
}

const TransitionManager::Transitions& TransitionManager::Find(const Index& index, int id)
{
    // Gives an unknown id something that can be returned by reference, without adding an entry to
    // the index.
    static const Transitions none;
    auto found = index.find(id);
    return found == index.end() ? none : found->second;
}

TransitionManager::Transition TransitionManager::GetTransFromSource(int actor, int target) const
{
    // Searches the target's list, or the actor's when the target is negative, and then compares
    // the whole pair. For 5 and -1 that is the list of 5. When several transitions have the same
    // pair, the one added first wins.
    if (actor >= 0 || target >= 0)
        for (const Transition& t : Find(bySource, target < 0 ? actor : target))
            if (t->oriActor == actor && t->oriTarget == target)
                return t;
    return nullptr;
}

TransitionManager::Transition TransitionManager::GetTransFromProduct(int newActor, int newTarget) const
{
    if (newActor >= 0 || newTarget >= 0)
        for (const Transition& t : Find(byProduct, newTarget < 0 ? newActor : newTarget))
            if (t->newActor == newActor && t->newTarget == newTarget)
                return t;
    return nullptr;
}

bool TransitionManager::isMovingObject(int objectId) const
{
    Transition t = GetTransFromSource(-1, objectId);
    return t && !t->moves.empty();
}

bool TransitionManager::UseOnBareGroundExist(int holdingId) const
{
    Transition t = GetTransFromSource(holdingId, -1);
    return t && t->newTarget != 0;
}

TransitionManager::Transitions TransitionManager::GetHintables(int objectId, bool source) const
{
    Transitions hintables;
    for (const Transition& t : Find(source ? bySource : byProduct, objectId))
    {
        // As a source, an object shows its hintable transitions and those that use something up.
        // As a product, it shows hintable ones and those that happen by themselves, but none that
        // it goes into itself: 5 and 9 turning into 5 and 0 is no way to obtain 5.
        bool usesUp = t->lastUseActor || (t->lastUseTarget && !IsDummyID(t->oriActor));
        bool happensByItself = t->oriActor == -1 && t->newActor == 0;
        bool involved = objectId == t->oriActor || objectId == t->oriTarget;
        if (source ? t->isHintable || usesUp
                   : (t->isHintable || happensByItself) && !involved && !IsDummyID(t->oriActor))
            hintables.push_back(t);
    }
    return hintables;
}

// --- Depth

int TransitionManager::GetObjectDepth(int objectId)
{
    if (!objDepthMap)
        MeasureDepths();
    auto found = objDepthMap->find(objectId);
    return found == objDepthMap->end() ? kUnreachable : found->second;
}

void TransitionManager::MeasureDepths()
{
    auto& depths = objDepthMap.emplace();
    std::vector<int> reached;
    // The first depth found for an id stands, and an id is queued only then. This ends the walk
    // even when transitions form a circle.
    auto reach = [&](int id, int depth)
    {
        if (depths.try_emplace(id, depth).second)
            reached.push_back(id);
    };
    // The one of two that takes longer; a partner below 1 is an empty hand or bare ground.
    auto depthOf = [&](int id)
    {
        auto found = depths.find(id);
        return id < 1 ? 0 : found == depths.end() ? kUnreachable : found->second;
    };
    for (int id : naturalObjIds())
        reach(id, 0);
    // The list grows during the walk, so it is read by index; a push_back could invalidate
    // iterators.
    for (size_t i = 0; i < reached.size(); i++)
        for (const Transition& t : Find(bySource, reached[i]))
        {
            int depth = std::max(depthOf(t->oriActor), depthOf(t->oriTarget));
            // A partner without a depth yet makes the transition wait. It is filed under that
            // partner too, so it comes up again once the partner is reached. Ingredients of depth
            // 2 and 0 give products of depth 3.
            if (depth >= kUnreachable - 1)
                continue;
            for (int product : {t->newActor, t->newTarget})
                if (product > 0)
                    reach(product, depth + 1);
        }
}

// --- What a click does

TransitionManager::DefaultAction TransitionManager::getDefaultAction(const TransitionDefinition& transition)
{
    switch (transition.type)
    {
        case TransitionType::merge: return DefaultAction::Merge;
        case TransitionType::resource_get: return DefaultAction::ResourceGet;
        case TransitionType::resource_put: return DefaultAction::ResourcePut;
        case TransitionType::pick: return DefaultAction::UseAsPick;
        case TransitionType::drop: return DefaultAction::UseAsDrop;
        default: return DefaultAction::Use;
    }
}

bool TransitionManager::HasDefaultAction(int actor, int target) const
{
    // Definitions are found through GetOriginalObjectId, but the transition below by the numbers
    // as given. An empty hand needs a definition numbered 0 as well; without it only a transition
    // yields true.
    auto* held = DataConfigManager::Current().GetObjectDefinition(actor);
    auto* object = DataConfigManager::Current().GetObjectDefinition(target);
    if (GetTransFromSource(actor, target))
        return true;
    if (!object || !held)
        return false;
    if (object->isPerson)
        return true;
    // Without a transition, the hand must be empty or hold something not permanent, and the target
    // must be movable or a container.
    return !(held->id != 0 && held->isPermanent) && (!object->isPermanent || object->isContainer);
}

TransitionManager::DefaultAction TransitionManager::getDefaultAction(
    const OlderObject* heldObject, const OlderObject& mapObject) const
{
    const int held = heldObject ? heldObject->id : 0;
    // What an empty hand would do here; it matters even when something is held, as the last two
    // decisions below show.
    Transition bare = GetTransFromSource(0, mapObject.id);
    if (!heldObject)
    {
        // Being movable comes first: such an object is picked up even if it lies in a filled
        // container or has a transition for the empty hand.
        if (!mapObject.isPermanent)
            return DefaultAction::Pick;
        if (mapObject.container && !mapObject.container->empty())
            return DefaultAction::ContainerGet;
        return bare ? getDefaultAction(*bare) : DefaultAction::Move;
    }

    const bool usableOnGround = GetTransFromSource(held, -1) != nullptr;
    if (mapObject.container && mapObject.containerCanHoldHeld)
    {
        // A container that accepts the held thing goes before any transition of the pair. When it
        // is full, a swap is offered only if the object is movable and the held thing has no use
        // on bare ground.
        if (!mapObject.container->full())
            return DefaultAction::ContainerPut;
        return mapObject.isPermanent || usableOnGround ? DefaultAction::Move : DefaultAction::ContainerSwap;
    }
    if (Transition both = GetTransFromSource(held, mapObject.id))
        return getDefaultAction(*both);
    if (usableOnGround || (mapObject.isPermanent && !bare))
        return DefaultAction::Move;
    // The check above has sent away permanent objects without a transition for the empty hand, so
    // bare is set wherever it is read here.
    return mapObject.isPermanent && bare->type == TransitionType::resource_get ? DefaultAction::SwapAsResourceGet
                                                                               : DefaultAction::Pick;
}

TransitionManager::DefaultAction TransitionManager::getDefaultAction(
    const IObject* heldObject, const IObject& mapObject)
{
    // Picking up goes before looking inside: with an empty hand, a holdable container is taken
    // whole, even when filled.
    if (!heldObject && mapObject.holdableBySelfPlayer())
        return DefaultAction::Pick;
    auto* containable = dynamic_cast<const Data::IContainable*>(&mapObject);
    const Data::IContainer* container = containable ? containable->container() : nullptr;
    if (!container)
        return DefaultAction::Move;
    if (heldObject)
    {
        auto* item = dynamic_cast<const Data::IContainable*>(heldObject);
        return item && container->CanHold(*item) ? DefaultAction::ContainerPut : DefaultAction::Move;
    }
    if (container->empty())
        return DefaultAction::Move;
    engine::Log::Information("Container get");
    return DefaultAction::ContainerGet;
}
