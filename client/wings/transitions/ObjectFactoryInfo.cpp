/*
 * Translates between objects and the numbers above originalMaxId that stand for their uses and
 * variants. BuildTables computes the last number of each block, and the lookups search those
 * tables. It must run before them, and again whenever the blocks change, because the tables and
 * the block lists share their indices.
 */
#include "client/wings/transitions/ObjectFactoryInfo.h"

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"

void ObjectFactoryInfo::Block::Describe(engine::Fields& fields) { fields(NAMED(object, count)); }

void ObjectFactoryInfo::Describe(engine::Fields& fields)
{
    fields(NAMED(originalMaxId, nextObjectId));
    fields("used", useableObjIds);
    fields("variable", variableObjIds);
    fields("natural", naturalObjIds);
}

void ObjectFactoryInfo::BuildTables()
{
    // With originalMaxId 100 and nextObjectId 0, counting starts after 100. An object with 4 uses
    // takes 101 to 103, and one with 2 variants after it takes 104 and 105.
    int last = nextObjectId > originalMaxId ? nextObjectId - 1 : originalMaxId;
    lastUsedIds.clear();
    lastVariantIds.clear();
    for (const Block& block : useableObjIds) // the object itself stands for all of its uses
        lastUsedIds.push_back(last += block.count - 1);
    for (const Block& block : variableObjIds)
        lastVariantIds.push_back(last += block.count);
}

int ObjectFactoryInfo::Find(int id, const std::vector<int>& lastIds, const std::vector<Block>& blocks)
{
    // The first block whose last number isn't below id contains it: with blocks that end at 103
    // and 108, 104 falls into the second. This needs the ends in ascending order.
    auto found = std::lower_bound(lastIds.begin(), lastIds.end(), id);
    return found == lastIds.end() ? -1 : blocks[size_t(found - lastIds.begin())].object;
}

int ObjectFactoryInfo::GetOriginalObjectId(int objectId) const
{
    if (!IsDummyID(objectId))
        return objectId;
    // Uses have to be searched first. Their numbers come before those of the variants, so a search
    // among the variants would match them to the first block there.
    int original = Find(objectId, lastUsedIds, useableObjIds);
    if (original < 0)
        original = Find(objectId, lastVariantIds, variableObjIds);
    if (original >= 0)
        return original;
    engine::Log::Error("Cannot find original object id of an variant object: {}", objectId);
    throw std::out_of_range("unknown dummy id");
}

int ObjectFactoryInfo::GetLastUseDummyId(int originalObjectId) const
{
    for (size_t i = 0; i < useableObjIds.size(); i++)
        if (useableObjIds[i].object == originalObjectId)
            return lastUsedIds[i] - useableObjIds[i].count + 2;
    return -1;
}

// Numbers rise with the uses left, so the fullest state is the last number of the block.
int ObjectFactoryInfo::GetFullUseDummyId(int originalObjectId) const
{
    for (size_t i = 0; i < useableObjIds.size(); i++)
        if (useableObjIds[i].object == originalObjectId)
            return lastUsedIds[i];
    return -1;
}
