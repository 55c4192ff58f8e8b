/*
 * Writes a message as indented text, one line for each field that is there, for people to read.
 * Fields walks a table by its type table and hands each field to List or Value, which come back to
 * Fields for nested tables, one level deeper. Structs and plain values end up as a single line
 * through Struct and Scalar. Offsets are followed without a check of their own, so a message from
 * outside has to be opened with OpenServerMessage or OpenClientMessage first.
 */
#include "schema/Print.h"

#include <flatbuffers/minireflect.h>

#include "schema/InstanceRecord.h"
#include "schema/Messages.h"

namespace schema
{

using namespace flatbuffers;

// Follows the type tables that the compiler writes beside the readers, so it knows every message there is.
class Printer
{
public:
    std::string text;

    void Fields(const uint8_t* table, const TypeTable& type, int depth)
    {
        const uint8_t* previous = nullptr; // a union's kinds stand in the field before its values
        for (size_t i = 0; i < type.num_elems; i++)
        {
            TypeCode code = type.type_codes[i];
            auto slot = FieldIndexToOffset(voffset_t(i));
            // Null when the field was not written, so a field left at its default does not show up
            // in the text.
            const uint8_t* value = reinterpret_cast<const Table*>(table)->GetAddressOf(slot);
            const TypeTable* of = Referred(type, code);
            if (value && code.is_repeating)
            {
                // The field holds only the distance to the list, counted from the field itself.
                value += ReadScalar<uoffset_t>(value);
                List(type.names[i], code, of, value, previous, depth);
            }
            else if (value)
                Value(type.names[i], ElementaryType(code.base_type), of, value, previous ? *previous : 0, depth);
            // For a list this is already the list and no longer the field, which is what List
            // needs to look up the kinds of a list of unions. After an absent field it is null,
            // and a union then counts as kind 0.
            previous = value;
        }
    }

private:
    static const TypeTable* Referred(const TypeTable& type, TypeCode code)
    {
        return code.sequence_ref < 0 ? nullptr : type.type_refs[code.sequence_ref]();
    }

    void Line(int depth, std::string_view name, std::string_view value)
    {
        // The empty text is padded to two spaces a level. A name without a value ends at its
        // colon.
        text += fmt::format("{:{}}{}:{}{}\n", "", depth * 2, name, value.empty() ? "" : " ", value);
    }

    void Value(
        std::string_view name, ElementaryType type, const TypeTable* of, const uint8_t* value, uint8_t kind, int depth)
    {
        if (type != ET_SEQUENCE)
            return Line(depth, name, Scalar(type, of, value));
        // A struct lies in the table itself, so this must come before an offset is read. Only as a
        // union's value does it stand behind one, as further down.
        if (of->st == ST_STRUCT)
            return Line(depth, name, Struct(value, *of));

        const uint8_t* target = value + ReadScalar<uoffset_t>(value);
        if (of->st == ST_UNION)
        {
            // Nothing has checked what an unknown kind points at.
            if (kind == 0 || kind >= of->num_elems)
                return Line(depth, name, fmt::format("(kind {})", kind));
            of = Referred(*of, of->type_codes[kind]);
            if (of->st == ST_STRUCT)
                return Line(depth, name, Struct(target, *of));
        }
        Line(depth, name, "");
        Fields(target, *of, depth + 1);
    }

    // Tables and structs take a numbered line each, everything else stands in one.
    void List(
        std::string_view name, TypeCode code, const TypeTable* of, const uint8_t* list, const uint8_t* kinds, int depth)
    {
        auto type = ElementaryType(code.base_type);
        // The item type doesn't matter here: every list begins with its number of items, and the
        // items follow directly. They are reached by their size below, never through this type.
        auto& items = *reinterpret_cast<const Vector<uint8_t>*>(list);
        // The kinds of a list of unions appear in the titles of its items instead.
        if (type == ET_UTYPE)
            return;
        if (type == ET_UCHAR && !of)
            return Line(depth, name, Bytes(name, {items.data(), items.size()}));

        const size_t size = InlineSize(type, of);
        if (type == ET_SEQUENCE)
        {
            for (uoffset_t i = 0; i < items.size(); i++)
            {
                std::string title = fmt::format("{}[{}]", name, i);
                uint8_t kind = 0;
                if (of->st == ST_UNION)
                {
                    // The two lists run side by side: item i has its kind at place i.
                    kind = reinterpret_cast<const Vector<uint8_t>*>(kinds)->Get(i);
                    if (kind < of->num_elems)
                        title += fmt::format(" {}", of->names[kind]);
                }
                Value(title, type, of, items.data() + i * size, kind, depth);
            }
            return;
        }

        std::string line = "[";
        for (uoffset_t i = 0; i < items.size(); i++)
            line += (i ? ", " : "") + Scalar(type, of, items.data() + i * size);
        Line(depth, name, line + "]");
    }

    static std::string Struct(const uint8_t* value, const TypeTable& type)
    {
        // Each type has one table, so its address tells the type. An instance is an array of raw
        // bytes to the type table, and the loop below, which reads one value a member, could not
        // show the three numbers in it.
        if (&type == zell::servermsg::InstanceTypeTable())
        {
            auto instance = InstanceRecord::FromWire(*reinterpret_cast<const zell::servermsg::Instance*>(value));
            return fmt::format("{{name {}, id {}, parent {}}}", instance.nameId, instance.id, Place(instance.parentId));
        }
        std::string line = "{";
        for (size_t i = 0; i < type.num_elems; i++)
        {
            TypeCode code = type.type_codes[i];
            const TypeTable* of = Referred(type, code);
            // For a struct, the table's values are the offsets of its members.
            const uint8_t* member = value + type.values[i];
            line += fmt::format("{}{} {}", i ? ", " : "", type.names[i],
                code.base_type == ET_SEQUENCE ? Struct(member, *of)
                                              : Scalar(ElementaryType(code.base_type), of, member));
        }
        return line + "}";
    }

    // An id with the top bit set is a tile: 31 bits of x, then 32 bits of y.
    static std::string Place(uint64_t id)
    {
        if (!(id >> 63))
            return std::to_string(id);
        // Shifting left drops the top bit and brings the sign of x to its place; shifting back
        // spreads it again. 0x8000000500000007 is tile (5, 7), and 0xFFFFFFFF00000002 is tile (-1,
        // 2).
        return fmt::format("tile ({}, {})", int32_t(uint32_t(id >> 32) << 1) >> 1, int32_t(uint32_t(id)));
    }

    static std::string Bytes(std::string_view name, std::span<const uint8_t> bytes)
    {
        constexpr size_t most = 64;
        // The type tables don't tell text from binary data, so names decide. A new binary field
        // must be added here, or it is printed as escaped text. Of 70 packed bytes, 64 are shown,
        // then "... 70 bytes".
        const bool packed = name.ends_with("_bits") || name == "deltas" || name == "indices" || name == "screenshot";
        if (!packed)
            return Quoted({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        std::string line = fmt::format("{:02x}", fmt::join(bytes.first(std::min(bytes.size(), most)), " "));
        return bytes.size() > most ? fmt::format("{} ... {} bytes", line, bytes.size()) : line;
    }

    // The debug format escapes quotes and line breaks, so a text from a message can't break up the
    // lines of the output.
    static std::string Quoted(std::string_view text) { return fmt::format("{:?}", text); }

    template <typename T>
    static std::string Number(const uint8_t* value, const TypeTable* names)
    {
        T number = ReadScalar<T>(value);
        if constexpr (std::is_integral_v<T>)
            if (const char* name = EnumName(number, names))
                return name;
        return fmt::format("{}", number);
    }

    static std::string Scalar(ElementaryType type, const TypeTable* names, const uint8_t* value)
    {
        switch (type)
        {
            case ET_BOOL: return *value ? "true" : "false";
            case ET_CHAR: return Number<int8_t>(value, names);
            case ET_UTYPE:
            case ET_UCHAR: return Number<uint8_t>(value, names);
            case ET_SHORT: return Number<int16_t>(value, names);
            case ET_USHORT: return Number<uint16_t>(value, names);
            case ET_INT: return Number<int32_t>(value, names);
            case ET_UINT: return Number<uint32_t>(value, names);
            case ET_LONG: return Number<int64_t>(value, names);
            case ET_ULONG: return Number<uint64_t>(value, names);
            case ET_FLOAT: return Number<float>(value, names);
            case ET_DOUBLE: return Number<double>(value, names);
            case ET_STRING:
                return Quoted(reinterpret_cast<const String*>(value + ReadScalar<uoffset_t>(value))->string_view());
            // Value, List and Struct deal with these before they call Scalar.
            case ET_SEQUENCE: break;
        }
        return "?";
    }
};

std::string Print(const zell::ServerMsg& message)
{
    Printer printer;
    printer.Fields(reinterpret_cast<const uint8_t*>(&message), *zell::ServerMsgTypeTable(), 0);
    // A member of a local is not moved by return alone; without the move the whole text would be
    // copied.
    return std::move(printer.text);
}

std::string Print(const zell::ClientMsg& message)
{
    Printer printer;
    printer.Fields(reinterpret_cast<const uint8_t*>(&message), *zell::ClientMsgTypeTable(), 0);
    return std::move(printer.text);
}

} // namespace schema
