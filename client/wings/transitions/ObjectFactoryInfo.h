#pragma once

#include "engine/base/Math.h"

namespace engine
{
class Fields;
}

// Numbers that stand for an object with some uses left, or for a variant of it. They follow the numbers of the objects
// themselves, a block for each object: content/Index/ObjectFactoryInfo.xml.
class ObjectFactoryInfo
{
public:
    struct Block
    {
        int object = 0, count = 0; // its uses or variants
        void Describe(engine::Fields& fields);
    };
    int originalMaxId = 0; // the highest number of an object
    int nextObjectId = 0;
    std::vector<Block> useableObjIds, variableObjIds;
    std::vector<int> naturalObjIds; // of what occurs in nature

    void Describe(engine::Fields& fields);
    void BuildTables(); // after the fields are set

    bool IsDummyID(int id) const { return id > originalMaxId; }
    int GetOriginalObjectId(int objectId) const;       // throws for a number that belongs to no block
    int GetLastUseDummyId(int originalObjectId) const; // with one use left; -1 for an object without uses
    int GetFullUseDummyId(int originalObjectId) const;

private:
    static int Find(int id, const std::vector<int>& lastIds, const std::vector<Block>& blocks);

    std::vector<int> lastUsedIds, lastVariantIds; // the last one of each block
};
