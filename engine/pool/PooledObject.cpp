#include "engine/pool/PooledObject.h"

namespace engine
{

void PooledObject::inPool(bool value)
{
    m_inPool = value;
    if (!value)
        return;
    ResetTree(object());
    object().EndLeases();
    for (auto& part : object().components())
        part->EndLeases();
}

// Resetting one instance resets others below it, so the lists are used like a stack.
static std::vector<std::vector<IResetable*>> spareLists;

void PooledObject::ResetTree(const SceneObject& root)
{
    std::vector<IResetable*> parts;
    if (!spareLists.empty())
    {
        parts = std::move(spareLists.back());
        spareLists.pop_back();
    }
    root.ForEach<IResetable>(Inactive::Include, [&](IResetable& part) { parts.push_back(&part); });
    for (IResetable* part : parts)
        part->ResetInstance();
    for (IResetable* part : parts)
        part->PostReset();
    parts.clear();
    spareLists.push_back(std::move(parts));
}

} // namespace engine
