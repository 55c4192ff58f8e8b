#pragma once

#include "engine/scene/FieldText.h"

namespace engine
{

class Component;
class SceneObject;
class Fields;
struct FieldTable;

// What can be done with the fields of one type, whatever the type is. A plain value has a text form, a list has
// items, a record has fields of its own, a reference is bound once all objects of its tree exist.
struct FieldType
{
    virtual ~FieldType() = default;

    // From the text of a template; answers what is wrong, or nothing.
    virtual std::string Read(void* field, std::string_view text) const { return "takes no text"; }
    virtual std::string Write(const void* field) const { return {}; }
    virtual void Copy(const void* from, void* to) const {}

    // The value as formats have it that tell numbers from texts; that of an enum is its number, but its name is
    // accepted too.
    using Plain = std::variant<std::string, bool, int64_t, double>;
    virtual Plain Get(const void* field) const { return Write(field); }
    virtual std::string Set(void* field, const Plain& value) const { return "takes no such value"; }

    virtual bool reference() const { return false; }
    virtual bool IsUnset(const void* field) const { return false; } // a reference that names nothing
    virtual std::string Bind(void* field, Component& owner, std::string_view text) const { return {}; }
    // Copies a reference: what points into the copied tree points into the copy, the rest stays as it is.
    virtual void CopyReference(const void* from, void* to) const {}

    struct List
    {
        virtual size_t Size(const void* field) const = 0;
        virtual void Resize(void* field, size_t size) const = 0;
        virtual void* Item(void* field, size_t index) const = 0;
        virtual const FieldType& itemType() const = 0;
    };
    virtual const List* list() const { return nullptr; }

    // What may be missing: an optional value, or a shared record.
    struct Optional
    {
        virtual void* Held(void* field) const = 0; // none while it is missing
        virtual void* Make(void* field) const = 0; // a new one
        virtual const FieldType& valueType() const = 0;
    };
    virtual const Optional* optional() const { return nullptr; }

    // Values by the text form of their keys.
    struct Map
    {
        virtual void* Add(void* field, std::string_view key) const = 0; // none when there can be no such key
        virtual void ForEach(
            const void* field, const std::function<void(const std::string& key, const void* value)>& call) const = 0;
        virtual const FieldType& valueType() const = 0;
    };
    virtual const Map* map() const { return nullptr; }

    virtual const FieldTable* record() const { return nullptr; }
};

template <typename T>
const FieldType& FieldTypeOf();

// The fields and operations of a component or record type, described once for all its instances.
struct FieldTable
{
    struct Field
    {
        std::string name;
        size_t offset;
        const FieldType* type;
        void* In(void* instance) const { return static_cast<char*>(instance) + offset; }
        const void* In(const void* instance) const { return static_cast<const char*>(instance) + offset; }
    };
    struct Operation
    {
        std::string name;
        std::function<void(Component&, const std::string&)> run;
    };
    std::vector<Field> fields;
    std::vector<size_t> required; // those of them that hold references which should be set
    std::vector<Operation> operations;

    const Field* Find(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    // References that should be set and aren't: "fill", or "rows.title" in a record.
    std::vector<std::string> Unset(const void* instance) const;

    // Copying runs twice: first all values of all components, then all references.
    enum class Pass
    {
        Values,
        References
    };
    void Copy(const void* from, void* to, Pass pass) const;
};

// Where a type names its fields and operations. Loading, copying, animating and printing all use that.
//     void ValueBar::Describe(Fields& fields)
//     {
//         fields(NAMED(fill, max));
//         fields("color", ownColor); // by another name than the member's
//         fields.Operation("Hide", &ValueBar::Hide);
//     }
// References that a template may leave out are named with Optional; others are missed when they are unset.
// A type is described once, on an instance of its own: name only members of the object itself, always the same.
class Fields
{
public:
    Fields(FieldTable& table, void* instance, size_t size) : table(table), instance(instance), size(size) {}

    template <typename... T>
    void operator()(std::string_view names, T&... members)
    {
        (Add(TakeName(names), &members, FieldTypeOf<T>()), ...);
    }
    template <typename... T>
    void Optional(std::string_view names, T&... members)
    {
        (Add(TakeName(names), &members, FieldTypeOf<T>(), false), ...);
    }

    // An operation that templates and animations may call, with or without a text.
    template <typename C, typename Class>
    void Operation(const char* name, void (Class::*method)(C))
    {
        static_assert(std::is_same_v<std::decay_t<C>, std::string>, "an operation takes nothing or a text");
        table.operations.push_back({name, [method](Component& component, const std::string& text)
            { (dynamic_cast<Class&>(component).*method)(text); }});
    }
    template <typename Class>
    void Operation(const char* name, void (Class::*method)())
    {
        table.operations.push_back({name,
            [method](Component& component, const std::string&) { (dynamic_cast<Class&>(component).*method)(); }});
    }

private:
    static std::string TakeName(std::string_view& names); // the first of "fill, max"
    void Add(std::string name, void* member, const FieldType& type, bool required = true);

    FieldTable& table;
    void* instance;
    size_t size;
};

} // namespace engine

#include "engine/scene/FieldTypes.h"
