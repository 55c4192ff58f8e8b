#pragma once

#include "engine/scene/Fields.h"

namespace engine
{

// What the engine knows of one component class: its name in templates, its fields, and its place in the frame.
class ComponentType
{
public:
    // The one record of a class. Registering makes it known to templates by name.
    template <typename T>
    static ComponentType& Of();
    template <typename... Types>
    static void Register()
    {
        (AddToNames(Of<Types>()), ...);
    }
    static ComponentType* Find(std::string_view name);
    static const std::vector<ComponentType*>& All();

    // Objects get this one when a reference in a template asks for it, as nearly all have it anyway. None by default.
    static inline ComponentType* implied = nullptr;

    // Components of a lower order get their frame calls first; within a type, the oldest first.
    int order = 0;

    const std::string name;
    const size_t index; // counts the types of this process
    const bool wantsFrame, wantsAfterFrame;

    std::unique_ptr<Component> Create() const { return create(); }
    const FieldTable& fields() const;
    void* Instance(Component& component) const { return reinterpret_cast<char*>(&component) - offset; }
    const void* Instance(const Component& component) const
    {
        return reinterpret_cast<const char*>(&component) - offset;
    }

    // The active and enabled components that want frame calls, by age.
    void AddActive(Component& component);
    void RemoveActive(Component& component);
    template <typename Call>
    void ForEachActive(Call call);

private:
    ComponentType(std::string name, bool wantsFrame, bool wantsAfterFrame, size_t size, ptrdiff_t offset,
        std::unique_ptr<Component> (*create)());
    static void AddToNames(ComponentType& type);

    struct Active
    {
        uint64_t age;
        Component* component; // none when removed during a walk
    };
    void InsertByAge(Active entry);
    void EndWalk();

    size_t size;
    ptrdiff_t offset; // of the Component part within the instance
    std::unique_ptr<Component> (*create)();
    mutable std::optional<FieldTable> table;
    std::vector<Active> active, added;
    int walks = 0;
};

} // namespace engine
