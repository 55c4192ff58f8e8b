#pragma once

// The kinds of fields. Included by Fields.h.

#include "engine/base/Living.h"
#include "engine/scene/Fields.h"

namespace engine
{

template <typename T>
concept HasTextForm = requires(T& value)
{
    FieldText<T>::Read(std::string_view(), value);
};

template <typename T>
struct ValueField : FieldType
{
    std::string Read(void* field, std::string_view text) const override
    {
        return FieldText<T>::Read(text, *static_cast<T*>(field)) ? "" : "can't be read from this text";
    }
    std::string Write(const void* field) const override { return FieldText<T>::Write(*static_cast<const T*>(field)); }
    void Copy(const void* from, void* to) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};

// A plain struct with a Describe of its own.
template <typename T>
struct RecordField : FieldType
{
    const FieldTable* record() const override
    {
        static const FieldTable table = []
        {
            FieldTable table;
            T sample{};
            Fields fields(table, &sample, sizeof(T));
            sample.Describe(fields);
            return table;
        }();
        return &table;
    }
};

template <typename T>
struct ListField : FieldType, FieldType::List
{
    using Items = std::vector<T>;
    const List* list() const override { return this; }
    size_t Size(const void* field) const override { return static_cast<const Items*>(field)->size(); }
    void Resize(void* field, size_t size) const override { static_cast<Items*>(field)->resize(size); }
    void* Item(void* field, size_t index) const override { return &(*static_cast<Items*>(field))[index]; }
    const FieldType& itemType() const override { return FieldTypeOf<typename Items::value_type>(); }
};

// Finds what a reference in a template names: "../panel/title", "." for the owner's own object, "@ui/Row" for a
// whole template.
SceneObject* FindByPath(Component& owner, std::string_view path);
extern SceneObject* (*findTemplate)(std::string_view name); // engine/content sets it
// The counterpart of an object or component in the copy that is being made; the same one if it isn't copied.
SceneObject* CopyOf(SceneObject* object);
Component* CopyOf(Component* component);
// The first component of the object that passes the test.
Component* FirstComponent(SceneObject& object, const std::function<bool(Component&)>& test);
std::string PathOf(const SceneObject& object);
SceneObject& ObjectOf(const Component& component);

template <typename T>
struct ReferenceField : FieldType
{
    static constexpr bool toObject = std::is_same_v<T, SceneObject>;

    bool reference() const override { return true; }
    bool IsUnset(const void* field) const override { return !*static_cast<const Ref<T>*>(field); }
    std::string Write(const void* field) const override
    {
        T* target = static_cast<const Ref<T>*>(field)->get();
        if (!target)
            return "none";
        if constexpr (toObject)
            return PathOf(*target);
        else
            return PathOf(ObjectOf(*dynamic_cast<const Component*>(target)));
    }
    std::string Bind(void* field, Component& owner, std::string_view text) const override
    {
        SceneObject* object = FindByPath(owner, text);
        if (!object)
            return "names no object";
        T* target = nullptr;
        if constexpr (toObject)
            target = object;
        else
            FirstComponent(
                *object, [&](Component& component) { return (target = dynamic_cast<T*>(&component)) != nullptr; });
        *static_cast<Ref<T>*>(field) = target;
        return target ? "" : "names an object without such a component";
    }
    void CopyReference(const void* from, void* to) const override
    {
        T* target = static_cast<const Ref<T>*>(from)->get();
        if constexpr (toObject)
            target = CopyOf(target);
        else if (auto* component = dynamic_cast<Component*>(target))
            target = dynamic_cast<T*>(CopyOf(component));
        *static_cast<Ref<T>*>(to) = target;
    }
};

template <typename T>
struct FieldTypeFor
{
    static_assert(
        HasTextForm<T> || requires(T & value, Fields& fields) { value.Describe(fields); },
        "a field needs a FieldText, or a Describe of its own");
    using Type = std::conditional_t<HasTextForm<T>, ValueField<T>, RecordField<T>>;
};
template <typename T>
struct FieldTypeFor<std::vector<T>>
{
    using Type = ListField<T>;
};
template <typename T>
struct FieldTypeFor<Ref<T>>
{
    using Type = ReferenceField<T>;
};

template <typename T>
const FieldType& FieldTypeOf()
{
    static const typename FieldTypeFor<T>::Type type;
    return type;
}

} // namespace engine
