/*
 * Supplies, for each C++ type that can be a field, one stateless object that handles a value known
 * only by its address. FieldTypeFor chooses the kind at compile time and FieldTypeOf holds its
 * single instance, to which field tables keep pointers. The void pointers are cast without a
 * check, so an address and the FieldType used on it must belong together. Lists and records leave
 * copying to CopyField in Fields.cpp, which goes into their parts, while optionals and maps copy
 * themselves whole.
 */
#pragma once

// The kinds of fields. Included by Fields.h.

#include "engine/base/Living.h"
#include "engine/scene/Fields.h"

namespace engine
{

// False for a type without a FieldText, as the general template has no definition to call Read on.
// A specialisation must be visible before this is first asked for its T.
template <typename T>
concept HasTextForm = requires(T& value) { FieldText<T>::Read(std::string_view(), value); };

template <typename T>
struct ValueField : FieldType
{
    std::string Read(void* field, std::string_view text) const override
    {
        return FieldText<T>::Read(text, *static_cast<T*>(field)) ? "" : "can't be read from this text";
    }
    std::string Write(const void* field) const override { return FieldText<T>::Write(*static_cast<const T*>(field)); }
    void Copy(const void* from, void* to) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }

    FieldType::Plain Get(const void* field) const override
    {
        const T& value = *static_cast<const T*>(field);
        // bool comes first because it is integral too and would otherwise turn into a number.
        if constexpr (std::is_same_v<T, bool>)
            return value;
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return int64_t(value);
        else if constexpr (std::is_floating_point_v<T>)
            return double(value);
        else
            return Write(field);
    }
    // A floating field takes whole numbers too, so 3 becomes 3.0, but an integer field refuses 3.0
    // and a bool field takes only a bool. A value of no fitting kind runs down to the last return
    // and leaves the field unchanged.
    std::string Set(void* field, const FieldType::Plain& value) const override
    {
        T& target = *static_cast<T*>(field);
        auto* integer = std::get_if<int64_t>(&value);
        if constexpr (std::is_same_v<T, bool>)
        {
            if (auto* flag = std::get_if<bool>(&value))
                return target = *flag, "";
        }
        else if constexpr (std::is_enum_v<T>)
        {
            // Checks the range of the underlying type only, so a number without an enumerator is
            // accepted.
            if (integer && std::in_range<std::underlying_type_t<T>>(*integer))
                return target = T(*integer), "";
        }
        else if constexpr (std::is_integral_v<T>)
        {
            if (integer && std::in_range<T>(*integer))
                return target = T(*integer), "";
        }
        else if constexpr (std::is_floating_point_v<T>)
        {
            if (auto* number = std::get_if<double>(&value); number || integer)
                return target = number ? T(*number) : T(*integer), "";
        }
        if constexpr (!std::is_arithmetic_v<T>)
            if (auto* text = std::get_if<std::string>(&value))
                return Read(field, *text);
        return "takes no such value";
    }
};

// A plain struct with a Describe of its own.
template <typename T>
struct RecordField : FieldType
{
    const FieldTable* record() const override
    {
        // Built on the first call and kept, since the offsets are the same in each T. Describe
        // runs on a sample, so T needs a default constructor.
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
    // The address holds until a Resize moves the items, and index isn't checked. A
    // std::vector<bool> can't be a field, as its items have no address.
    void* Item(void* field, size_t index) const override { return &(*static_cast<Items*>(field))[index]; }
    const FieldType& itemType() const override { return FieldTypeOf<typename Items::value_type>(); }
};

template <typename Holder> // std::optional or std::shared_ptr
struct OptionalField : FieldType, FieldType::Optional
{
    using Value = std::remove_cvref_t<decltype(*std::declval<Holder&>())>;
    const Optional* optional() const override { return this; }
    void* Held(void* field) const override
    {
        auto& holder = *static_cast<Holder*>(field);
        return holder ? &*holder : nullptr;
    }
    // Replaces what was held. With a shared_ptr, other owners keep the old record.
    void* Make(void* field) const override
    {
        auto& holder = *static_cast<Holder*>(field);
        if constexpr (std::is_same_v<Holder, std::shared_ptr<Value>>)
            holder = std::make_shared<Value>();
        else
            holder.emplace(Value{}); // also for a record nested in the one that holds it
        return &*holder;
    }
    const FieldType& valueType() const override { return FieldTypeOf<Value>(); }
    // A copied shared_ptr points to the same record, so source and copy share it; a std::optional
    // gets a value of its own.
    void Copy(const void* from, void* to) const override
    {
        *static_cast<Holder*>(to) = *static_cast<const Holder*>(from);
    }
};

template <typename Key, typename Value>
struct MapField : FieldType, FieldType::Map
{
    using Items = std::map<Key, Value>;
    const Map* map() const override { return this; }
    void* Add(void* field, std::string_view text) const override
    {
        Key key{};
        // A known key gives the value already there, a new one a default value. Map nodes don't
        // move, so the address stays good while more keys are added.
        return FieldText<Key>::Read(text, key) ? &(*static_cast<Items*>(field))[key] : nullptr;
    }
    void ForEach(
        const void* field, const std::function<void(const std::string& key, const void* value)>& call) const override
    {
        // Goes in the order of the keys, not of adding: with int keys, 9 comes before 10.
        for (auto& [key, value] : *static_cast<const Items*>(field))
            call(FieldText<Key>::Write(key), &value);
    }
    const FieldType& valueType() const override { return FieldTypeOf<Value>(); }
    void Copy(const void* from, void* to) const override
    {
        *static_cast<Items*>(to) = *static_cast<const Items*>(from);
    }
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

// Refers to an object or a component. The dynamic casts in both directions also allow a T that is
// an interface of components and not derived from Component. Read and Copy aren't overridden, so
// text comes in through Bind and copying goes through CopyReference.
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
        // An unknown path leaves the field as it was, whereas an object without a matching
        // component sets it to null.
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

// The fallback for types without a specialisation below. A text form wins over a Describe, and
// conditional_t only names the other kind without instantiating it.
template <typename T>
struct FieldTypeFor
{
    static_assert(
        HasTextForm<T> || requires(T& value, Fields& fields) { value.Describe(fields); },
        "a field needs a FieldText, or a Describe of its own");
    using Type = std::conditional_t<HasTextForm<T>, ValueField<T>, RecordField<T>>;
};
template <typename T>
struct FieldTypeFor<std::vector<T>>
{
    using Type = ListField<T>;
};
template <typename T>
struct FieldTypeFor<std::optional<T>>
{
    using Type = OptionalField<std::optional<T>>;
};
// A shared_ptr with a text form of its own falls to the general template and becomes a ValueField.
template <typename T>
    requires(!HasTextForm<std::shared_ptr<T>>) // as assets have
struct FieldTypeFor<std::shared_ptr<T>>
{
    using Type = OptionalField<std::shared_ptr<T>>;
};
template <typename Key, typename Value>
struct FieldTypeFor<std::map<Key, Value>>
{
    using Type = MapField<Key, Value>;
};
template <typename T>
struct FieldTypeFor<Ref<T>>
{
    using Type = ReferenceField<T>;
};

template <typename T>
const FieldType& FieldTypeOf()
{
    // Making this builds no record table, so a record may hold a list of its own type without
    // endless recursion.
    static const typename FieldTypeFor<T>::Type type;
    return type;
}

} // namespace engine
