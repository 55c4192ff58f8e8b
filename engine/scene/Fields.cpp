/*
 * Builds field tables and works on instances through them. Fields pairs each name with a member
 * and stores its offset, so a table described on one sample serves other instances of that type.
 * Unset and Copy then go over the stored fields and down into lists and records. The Values pass
 * of Copy has to come before References, because only the first gives lists their size.
 */
#include "engine/scene/Fields.h"

namespace engine
{

std::string Fields::TakeName(std::string_view& names)
{
    size_t comma = names.find(',');
    std::string name(names.substr(0, comma));
    // "fill, max" has its comma at 4, so 6 characters go and "max" is left; without a comma all
    // the rest goes. Exactly one blank is expected after a comma.
    names.remove_prefix(std::min(names.size(), comma == names.npos ? comma : comma + 2)); // and the blank behind it
    return name;
}

void Fields::Add(std::string name, void* member, const FieldType& type, bool required)
{
    // Unsigned, so a member that lies before the instance wraps to a huge offset and fails the
    // same check.
    size_t offset = static_cast<char*>(member) - static_cast<char*>(instance);
    if (offset >= size)
        throw std::logic_error(fmt::format("The field '{}' is no member of the object that describes it", name));
    // Notes the index the field is about to get, so this must come before the push_back into
    // fields.
    if (required && (type.reference() || type.list() || type.record()))
        table.required.push_back(table.fields.size());
    table.fields.push_back({std::move(name), offset, &type});
}

const FieldTable::Field* FieldTable::Find(std::string_view name) const
{
    auto found = std::find_if(fields.begin(), fields.end(), [&](const Field& field) { return field.name == name; });
    return found == fields.end() ? nullptr : &*found;
}

const FieldTable::Operation* FieldTable::FindOperation(std::string_view name) const
{
    auto found = std::find_if(
        operations.begin(), operations.end(), [&](const Operation& operation) { return operation.name == name; });
    return found == operations.end() ? nullptr : &*found;
}

std::vector<std::string> FieldTable::Unset(const void* instance) const
{
    std::vector<std::string> unset;
    auto look = [&](const std::string& name, const FieldType& type, const void* value)
    {
        if (type.IsUnset(value))
            unset.push_back(name);
        else if (const FieldTable* record = type.record())
            for (const std::string& inner : record->Unset(value))
                unset.push_back(name + "." + inner);
    };
    for (size_t index : required)
    {
        const Field& field = fields[index];
        void* value = const_cast<void*>(field.In(instance));
        const FieldType::List* list = field.type->list();
        // Items share the field's name: titles unset in two of the rows give "rows.title" twice,
        // and an empty list gives nothing.
        for (size_t i = 0; list && i < list->Size(value); i++)
            look(field.name, list->itemType(), list->Item(value, i));
        if (!list)
            look(field.name, *field.type, value);
    }
    return unset;
}

static void CopyField(const FieldType& type, const void* from, void* to, FieldTable::Pass pass)
{
    if (const FieldTable* record = type.record())
        record->Copy(from, to, pass);
    else if (const FieldType::List* list = type.list())
    {
        size_t size = list->Size(from);
        if (pass == FieldTable::Pass::Values)
            list->Resize(to, size);
        for (size_t i = 0; i < size; i++)
            CopyField(list->itemType(), list->Item(const_cast<void*>(from), i), list->Item(to, i), pass);
    }
    else if (type.reference() && pass == FieldTable::Pass::References)
        type.CopyReference(from, to);
    else if (!type.reference() && pass == FieldTable::Pass::Values)
        type.Copy(from, to);
}

void FieldTable::Copy(const void* from, void* to, Pass pass) const
{
    // Both pointers must be instances of the described type, as the offsets are applied to them
    // unchecked.
    for (const Field& field : fields)
        CopyField(*field.type, field.In(from), field.In(to), pass);
}

} // namespace engine
