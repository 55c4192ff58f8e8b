#pragma once

#include "engine/base/Standard.h"

#include <flatbuffers/minireflect.h>

namespace schema
{

// Values of one type that lie side by side in a message: a single one, or all of a list or text.
struct Values
{
    const flatbuffers::TypeTable& owner; // the table or struct that has them
    std::string_view name;               // in there
    flatbuffers::ElementaryType type;    // ET_SEQUENCE: places of tables or structs, each visited by itself, too
    uint8_t* data;
    size_t count;
    bool isList; // the four bytes before the data hold the count
};

// Visits every value of a checked message, following the type tables that the compiler writes beside the readers:
//     ForEachValue(schema::RootOf(bytes), *zell::ServerMsgTypeTable(), [](const schema::Values& values) { ... });
// Include it in source files only.
template <typename Visit>
class ValueWalk
{
public:
    explicit ValueWalk(Visit& visit) : visit(visit) {}

    void Table(uint8_t* table, const flatbuffers::TypeTable& type)
    {
        using namespace flatbuffers;
        uint8_t* previous = nullptr; // a union's kinds stand in the field before its values
        for (size_t i = 0; i < type.num_elems; i++)
        {
            TypeCode code = type.type_codes[i];
            auto slot = FieldIndexToOffset(voffset_t(i));
            uint8_t* value = reinterpret_cast<flatbuffers::Table*>(table)->GetAddressOf(slot);
            if (value && (code.is_repeating || code.base_type == ET_STRING))
            {
                value += ReadScalar<uoffset_t>(value);
                Some(type, i, value + sizeof(uoffset_t), ReadScalar<uoffset_t>(value), true, previous);
            }
            else if (value)
                Some(type, i, value, 1, false, previous);
            previous = value;
        }
    }

private:
    using TypeTable = flatbuffers::TypeTable;

    void Struct(uint8_t* value, const TypeTable& type)
    {
        size_t arrays = 0;
        for (size_t i = 0; i < type.num_elems; i++)
        {
            flatbuffers::TypeCode code = type.type_codes[i];
            size_t count = code.is_repeating ? size_t(type.array_sizes[arrays++]) : 1;
            Some(type, i, value + type.values[i], count, false, nullptr);
        }
    }

    void Some(const TypeTable& owner, size_t field, uint8_t* data, size_t count, bool isList, uint8_t* kinds)
    {
        using namespace flatbuffers;
        const TypeCode code = owner.type_codes[field];
        const auto type = ElementaryType(code.base_type);
        if (type == ET_STRING && code.is_repeating)
        {
            for (size_t i = 0; i < count; i++)
            {
                uint8_t* text = Target(data + i * sizeof(uoffset_t));
                visit(Values{
                    owner, owner.names[field], type, text + sizeof(uoffset_t), ReadScalar<uoffset_t>(text), true});
            }
            return;
        }
        visit(Values{owner, owner.names[field], type, data, count, isList});
        if (type != ET_SEQUENCE)
            return;
        const TypeTable& of = *owner.type_refs[code.sequence_ref]();
        const size_t size = InlineSize(type, &of);
        for (size_t i = 0; i < count; i++)
            if (of.st == ST_STRUCT)
                Struct(data + i * size, of);
            else if (of.st == ST_TABLE)
                Table(Target(data + i * size), of);
            else
                Union(Target(data + i * size), of, kinds ? kinds[isList ? sizeof(uoffset_t) + i : 0] : 0);
    }

    void Union(uint8_t* target, const TypeTable& kindsOfUnion, uint8_t kind)
    {
        if (kind == 0 || kind >= kindsOfUnion.num_elems)
            return; // nothing has checked what it points at
        const TypeTable& of = *kindsOfUnion.type_refs[kindsOfUnion.type_codes[kind].sequence_ref]();
        of.st == flatbuffers::ST_STRUCT ? Struct(target, of) : Table(target, of);
    }

    static uint8_t* Target(uint8_t* place) { return place + flatbuffers::ReadScalar<flatbuffers::uoffset_t>(place); }

    Visit& visit;
};

template <typename Visit>
void ForEachValue(uint8_t* root, const flatbuffers::TypeTable& type, Visit visit)
{
    ValueWalk<Visit>(visit).Table(root, type);
}

inline uint8_t* RootOf(uint8_t* bytes) { return bytes + flatbuffers::ReadScalar<flatbuffers::uoffset_t>(bytes); }

} // namespace schema
