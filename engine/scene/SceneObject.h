#pragma once

#include "engine/scene/Component.h"

namespace engine
{

enum class Placement
{
    KeepWorld,
    KeepLocal
};
enum class Inactive
{
    Leave,
    Include
};

// A named place in the scene: it has a parent and ordered children, a placement, and components that make it
// something. The tree owns its objects; others hold a Ref or a Lease.
class SceneObject final : public Living
{
public:
    explicit SceneObject(std::string name = {});
    ~SceneObject() override;

    std::string name;
    std::string tag;
    int layer = 0; // see RenderLayer; cameras choose by it

    uint32_t instanceNumber() const { return number; } // unique in the process

    // --- The tree
    SceneObject* parent() const { return above && !above->isRoot ? above : nullptr; }
    // Moves the object below another, or to the top of the scene. Refused for its own descendants.
    bool SetParent(SceneObject* parent, Placement placement = Placement::KeepWorld);
    const std::vector<std::unique_ptr<SceneObject>>& children() const { return below; }
    SceneObject* child(std::string_view path) const;    // "frame/fill"; ".." leads up
    SceneObject* FindDeep(std::string_view name) const; // the first descendant of that name, level by level
    int siblingIndex() const;
    void siblingIndex(int index); // clamped
    bool IsBelow(const SceneObject& other) const;

    // --- On and off
    bool active() const { return wantsToBeActive; } // its own flag
    void active(bool on);
    bool activeInTree() const { return isActive; }

    // --- Placement, relative to the parent
    Vector3 position() const { return localPosition; }
    Quaternion rotation() const { return localRotation; }
    Vector3 scale() const { return localScale; }
    void position(Vector3 value) { Place(localPosition, value); }
    void rotation(Quaternion value) { Place(localRotation, value); }
    void scale(Vector3 value) { Place(localScale, value); }
    Vector3 angles() const { return ToEuler(localRotation); }
    void angles(Vector3 degrees) { rotation(FromEuler(degrees)); }
    void SetLayerInTree(int layer);

    // --- Placement in the world
    const Matrix4& worldMatrix() const;
    Vector3 worldPosition() const { return Vector3(worldMatrix()[3]); }
    void worldPosition(Vector3 value);
    Quaternion worldRotation() const;
    void worldRotation(Quaternion value);
    Vector3 worldScale() const; // the sign tells a mirrored object
    // Grows with each change of the placement in the world, for those who keep something made from it.
    uint32_t placementVersion() const { return worldMatrix(), version; }

    // --- Components
    template <typename T>
    T& Add()
    {
        return static_cast<T&>(Add(ComponentType::Of<T>()));
    }
    Component& Add(ComponentType& type);
    const std::vector<std::unique_ptr<Component>>& components() const { return parts; }

    // T is a component class or an interface.
    template <typename T>
    T* Get() const
    {
        for (auto& part : parts)
            if (T* found = Cast<T>(part.get()))
                return found;
        return nullptr;
    }
    template <typename T>
    T* GetInParents(Inactive inactive = Inactive::Include) const // this object first, then upwards
    {
        for (const SceneObject* object = this; object; object = object->above)
            if (object->isActive || inactive == Inactive::Include)
                if (T* found = object->Get<T>())
                    return found;
        return nullptr;
    }
    // Calls for each T on this object and its descendants, in tree order.
    template <typename T, typename Call>
    void ForEach(Inactive inactive, Call&& call) const
    {
        if (!wantsToBeActive && inactive == Inactive::Leave)
            return;
        for (size_t i = 0; i < parts.size(); i++)
            if (T* found = Cast<T>(parts[i].get()))
                call(*found);
        for (size_t i = 0; i < below.size(); i++)
            below[i]->ForEach<T>(inactive, call);
    }
    template <typename T>
    T* GetInChildren(Inactive inactive = Inactive::Leave) const;
    template <typename T>
    std::vector<T*> GetAllInChildren(Inactive inactive = Inactive::Leave) const
    {
        std::vector<T*> found;
        ForEach<T>(inactive, [&](T& part) { found.push_back(&part); });
        return found;
    }

    // Like dynamic_cast, remembering for each pair of types how far apart they lie.
    template <typename T>
    static T* Cast(Component* component);

private:
    friend class Runtime;
    friend class LifeCycle;
    friend SceneObject* CopyOf(SceneObject* object);

    template <typename Value>
    void Place(Value& place, const Value& value)
    {
        if (place == value)
            return;
        place = value;
        MarkMoved();
    }
    void MarkMoved();
    std::unique_ptr<SceneObject> TakeFromParent();
    void TellOfParent();

    std::vector<std::unique_ptr<SceneObject>> below;
    std::vector<std::unique_ptr<Component>> parts;
    SceneObject* above = nullptr;
    mutable SceneObject* copy = nullptr; // while a copy of its tree is made
    uint32_t number;
    bool isRoot = false; // of a scene; never seen from outside
    bool wantsToBeActive = true;
    bool isActive = false;
    bool isEnding = false; // it is being destroyed, and nothing switches it on again

    mutable bool moved = true;
    mutable uint32_t version = 0;
    mutable Matrix4 world{1};
    Vector3 localPosition{0};
    Quaternion localRotation{1, 0, 0, 0};
    Vector3 localScale{1};
};

template <typename T>
T* Component::Get() const
{
    return owner->Get<T>();
}

template <typename T>
T* SceneObject::GetInChildren(Inactive inactive) const
{
    if (!wantsToBeActive && inactive == Inactive::Leave)
        return nullptr;
    if (T* found = Get<T>())
        return found;
    for (auto& child : below)
        if (T* found = child->GetInChildren<T>(inactive))
            return found;
    return nullptr;
}

template <typename T>
T* SceneObject::Cast(Component* component)
{
    if constexpr (std::is_same_v<T, Component>)
        return component;
    else
    {
        constexpr ptrdiff_t unknown = PTRDIFF_MAX, none = PTRDIFF_MAX - 1;
        static std::vector<ptrdiff_t> distances; // by the component's type
        size_t index = component->type().index;
        if (index >= distances.size())
            distances.resize(index + 16, unknown);
        ptrdiff_t& distance = distances[index];
        if (distance == unknown)
        {
            T* found = dynamic_cast<T*>(component);
            distance = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : none;
        }
        return distance == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + distance);
    }
}

} // namespace engine
