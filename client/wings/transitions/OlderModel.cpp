/*
 * Feeds the things and ways of a scene to the shared managers and answers questions about them.
 * OnCreate reads the ids, installs hooks in the managers and hands over the definitions; OnDestroy
 * takes the hooks back. FindWays gets candidates from the transition manager, then filters,
 * completes and merges them with the help of Find, isNatural and LeadsTo.
 */
#include "client/wings/transitions/OlderModel.h"

#include "client/core/legacy/DataConfigManager.h"
#include "engine/content/Templates.h"

void OlderModel::OnCreate()
{
    OneInScene::OnCreate();
    engine::Templates::Current().ReadRecord("Index/ObjectFactoryInfo", objectIds);
    objectIds.BuildTables();
    // The hooks go in after the ids are read and before Update below, so whatever asks them during
    // the update is answered from this model. They hold a bare `this`, so they must not outlive
    // it.
    TransitionManager::naturalObjIds = [this] { return objectIds.naturalObjIds; };
    TransitionManager::IsDummyID = [this](int id) { return objectIds.IsDummyID(id); };
    DataConfigManager::GetOriginalObjectId = [this](int id) { return objectIds.GetOriginalObjectId(id); };

    DataConfiguration config;
    for (const Thing& thing : things)
        config.objectDefinitions.push_back(
            {.id = thing.id, .isFood = thing.foodValue > 0, .foodValue = thing.foodValue});
    for (const Way& way : ways)
        config.transitionDefinitions.push_back({.oriActor = way.actor,
            .oriTarget = way.target,
            .newActor = way.newActor,
            .newTarget = way.newTarget,
            .lastUseActor = way.lastUse,
            .isHintable = true});
    DataConfigManager::Current().Update(std::move(config));
}

void OlderModel::OnDestroy()
{
    // Neutral answers that need no model: nothing is natural, nothing is a dummy, and each id is
    // its own original.
    TransitionManager::naturalObjIds = [] { return std::vector<int>(); };
    TransitionManager::IsDummyID = [](int) { return false; };
    DataConfigManager::GetOriginalObjectId = [](int id) { return id; };
    DataConfigManager::Current().Initialize();
}

const OlderModel::Thing* OlderModel::Find(int id) const
{
    // The result points into `things`, so it holds only until that vector changes.
    auto found = std::ranges::find(things, objectIds.GetOriginalObjectId(id), &Thing::id);
    return found == things.end() ? nullptr : &*found;
}

std::string OlderModel::NameOf(int id) const
{
    const Thing* thing = Find(id);
    return thing ? thing->name : "";
}

bool OlderModel::isNatural(int id) const { return std::ranges::count(objectIds.naturalObjIds, id) > 0; }

// Whether it is a way to make the product, and none that begins with something harder to get.
bool OlderModel::LeadsTo(const TransitionDefinition& way, int product) const
{
    auto depth = [](int id) { return TransitionManager::Current().GetObjectDepth(id); };
    // Equal depth passes: for a product of depth 4, an actor of depth 5 rules the way out and one
    // of depth 4 doesn't. Ids of 0 or less aren't compared.
    if (way.oriActor > 0 && depth(product) < depth(way.oriActor))
        return false;
    return way.oriTarget <= 0 || depth(product) >= depth(way.oriTarget);
}

OlderModel::Transitions OlderModel::FindWays(int objectId, bool ingredient) const
{
    Transitions found = TransitionManager::Current().GetHintables(objectId, !ingredient);
    if (ingredient && found.empty() && !isNatural(objectId)) // a new one has all of its uses
        if (const int unused = objectIds.GetFullUseDummyId(objectId); unused > 0)
            return FindWays(unused, ingredient);
    std::erase_if(found,
        [&](auto& way)
        {
            auto unknown = [this](int id) { return id > 0 && !Find(id); };
            return unknown(way->oriActor) || unknown(way->oriTarget) || unknown(way->newActor) ||
                   unknown(way->newTarget) || (ingredient && !LeadsTo(*way, objectId));
        });

    const Thing* thing = Find(objectId);
    bool isFood = !ingredient && thing && thing->foodValue > 0;
    auto isMeal = [](auto& way) { return way->oriActor > 0 && way->oriTarget == -1 && way->newTarget == 0; };
    // Added after the filter and in front, so if another way has the same pair of ids, the merge
    // below keeps this one.
    if (isFood && std::ranges::none_of(found, isMeal))
        found.insert(found.begin(),
            std::make_shared<TransitionDefinition>(TransitionDefinition{.oriActor = objectId, .oriTarget = -1}));

    // With original ids 34 and 69, both 34 on 69 and 69 on 34 give the pair (34, 69), and the
    // later one goes. The braces make minmax return values; its two-argument form would return
    // references to temporaries.
    std::set<std::pair<int, int>> seen;
    std::erase_if(found,
        [&](auto& way)
        {
            return !seen.insert(std::minmax({objectIds.GetOriginalObjectId(way->oriActor),
                                    objectIds.GetOriginalObjectId(way->oriTarget)}))
                        .second;
        });
    return found;
}
