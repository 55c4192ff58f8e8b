/*
 * Copies object trees in three passes: values are copied while each source object notes its
 * counterpart, then references are pointed at those counterparts, then the notes are cleared.
 * References come second because one may point to an object later in the tree, which has no
 * counterpart until all values are copied. A copy is made whole by CopyApart and then adopted, or
 * in two steps by CopyAlone and CopyRest, where the object is adopted before its children exist.
 */
#include "engine/scene/LifeCycle.h"

namespace engine
{

SceneObject* CopyOf(SceneObject* object) { return object && object->copy ? object->copy : object; }

Component* CopyOf(Component* component)
{
    if (!component || !CopyOf(&component->object()))
        return nullptr;
    // Twins are matched by position, as CopyOwnValues adds them in the order of the source. For an
    // object that isn't being copied, copy is that object itself and the loop finds the same
    // component again.
    SceneObject& copy = *CopyOf(&component->object());
    for (size_t i = 0; i < copy.components().size(); i++)
        if (component->object().components()[i].get() == component)
            return copy.components()[i].get();
    return component;
}

std::unique_ptr<SceneObject> LifeCycle::CopyOwnValues(const SceneObject& source)
{
    auto copy = std::make_unique<SceneObject>(source.name);
    copy->tag = source.tag;
    copy->layer = source.layer;
    copy->wantsToBeActive = source.wantsToBeActive;
    copy->localPosition = source.localPosition;
    copy->localRotation = source.localRotation;
    copy->localScale = source.localScale;

    copy->parts.reserve(source.parts.size());
    for (auto& part : source.parts)
    {
        ComponentType& type = *part->componentType;
        Component& twin = copy->Add(type);
        twin.wantsToBeOn = part->wantsToBeOn;
        type.fields().Copy(type.Instance(*part), type.Instance(twin), FieldTable::Pass::Values);
    }
    return copy;
}

void LifeCycle::CopyBelow(const SceneObject& source, SceneObject& copy)
{
    source.copy = &copy;
    copy.below.reserve(source.below.size());
    for (auto& child : source.below)
    {
        copy.below.push_back(CopyValues(*child));
        copy.below.back()->above = &copy;
    }
}

std::unique_ptr<SceneObject> LifeCycle::CopyValues(const SceneObject& source)
{
    auto copy = CopyOwnValues(source);
    CopyBelow(source, *copy);
    return copy;
}

void LifeCycle::CopyReferences(const SceneObject& source)
{
    for (size_t i = 0; i < source.parts.size(); i++)
    {
        const ComponentType& type = *source.parts[i]->componentType;
        type.fields().Copy(
            type.Instance(*source.parts[i]), type.Instance(*source.copy->parts[i]), FieldTable::Pass::References);
    }
    for (auto& child : source.below)
        CopyReferences(*child);
}

void LifeCycle::ForgetCopies(const SceneObject& source)
{
    // A counterpart left set would make a later copy of another tree turn its references to this
    // source towards this copy.
    source.copy = nullptr;
    for (auto& child : source.below)
        ForgetCopies(*child);
}

std::unique_ptr<SceneObject> CopyApart(const SceneObject& source)
{
    auto copy = LifeCycle::CopyValues(source);
    LifeCycle::CopyReferences(source);
    LifeCycle::ForgetCopies(source);
    return copy;
}

SceneObject& CopyAlone(const SceneObject& source, SceneObject* parent)
{
    return Adopt(LifeCycle::CopyOwnValues(source), parent);
}

void LifeCycle::CopyRest(const SceneObject& source, SceneObject& copy)
{
    // The copy has to match the source part by part, as one from CopyAlone does, because
    // CopyReferences pairs parts by index.
    CopyBelow(source, copy);
    CopyReferences(source);
    ForgetCopies(source);
    for (auto& child : copy.below)
        Update(*child);
}

void CopyRest(const SceneObject& source, SceneObject& copy) { LifeCycle::CopyRest(source, copy); }

SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent)
{
    return LifeCycle::Adopt(std::move(object), parent ? *parent : Runtime::Current().sceneRoot());
}

SceneObject& Copy(const SceneObject& source, SceneObject* parent) { return Adopt(CopyApart(source), parent); }

SceneObject& NewObject(std::string name, SceneObject* parent)
{
    return Adopt(std::make_unique<SceneObject>(std::move(name)), parent);
}

} // namespace engine
