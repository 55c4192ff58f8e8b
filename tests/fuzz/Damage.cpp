/*
 * Turns a recorded session into messages that keep their form but carry wrong or unexpected
 * contents. The constructor sorts the recorded messages by kind and gathers their ids, names and
 * texts, from which everything else draws. Any picks a recorded message, Apply changes a few
 * values in a copy, and Invent builds a message from the schema's type tables, filling it with low
 * numbers and recorded ids.
 */
#include "tests/fuzz/Damage.h"

#include "schema/InstanceRecord.h"

using namespace flatbuffers;
using schema::InstanceRecord;
using schema::Values;
using zell::servermsg::Message;

static const std::set endsSession{
    Message::NONE, Message::JoinRejected, Message::LifeStatistics, Message::BeginnerPartComplete};
static const std::set isCatalogue{
    Message::zell_action_ActionDefinitions, Message::zell_objdef_ObjectDefinitions, Message::zell_UniqueNameIds};

// Compares the address of the type table, which is the same one for every instance.
static bool IsInstance(const Values& values) { return &values.owner == zell::servermsg::InstanceTypeTable(); }

static InstanceRecord Read(const uint8_t* instance)
{
    return InstanceRecord::FromWire(*reinterpret_cast<const zell::servermsg::Instance*>(instance));
}

template <typename Visit>
static void ForEachValue(Damage::Bytes& message, Visit visit)
{
    schema::ForEachValue(schema::RootOf(message.data()), *zell::ServerMsgTypeTable(), visit);
}

// Keeps pointers to the messages and no copies, so the recording must outlive this object and stay
// unchanged.
Damage::Damage(const SessionRecording& recording, unsigned seed) : random(seed)
{
    std::map<Message, Kind> kinds, kindsOfObjects;
    for (const auto& frame : recording.frames)
        for (const Bytes& message : frame.received)
            if (message.size() > 1)
            {
                // Collect tells whether the message holds instances. One kind can land in both
                // maps if only some of its messages do.
                auto kind = GetRoot<zell::ServerMsg>(message.data())->msg_type();
                (Collect(message, kind) ? kindsOfObjects : kinds)[kind].push_back(&message);
            }
    // Goes through the schema's kinds and not the recorded ones, so kinds that never occurred in
    // the session can be invented too.
    for (Message kind : zell::servermsg::EnumValuesMessage())
        if (!endsSession.contains(kind) && !isCatalogue.contains(kind) && !kindsOfObjects.contains(kind))
            services.push_back(kind);
    for (auto& [kind, all] : kinds)
        if (!endsSession.contains(kind))
            others.push_back(std::move(all));
    for (auto& [kind, all] : kindsOfObjects)
        objects.push_back(std::move(all));
    // AnyId prefers the first twelve ids; without this they would always be the earliest ones
    // recorded.
    std::shuffle(ids.begin(), ids.end(), random);
}

bool Damage::Collect(Bytes message, Message kind)
{
    size_t before = names.size();
    ForEachValue(message,
        [this, kind](const Values& values)
        {
            if (values.type == ET_STRING && values.isList && !isCatalogue.contains(kind))
                texts.emplace_back(reinterpret_cast<const char*>(values.data), values.count);
            if (!IsInstance(values))
                return;
            InstanceRecord record = Read(values.data);
            names.push_back(record.nameId);
            ids.insert(ids.end(), {record.id, record.parentId});
        });
    return names.size() > before;
}

// Picks a kind first and then one of its messages, so a kind recorded a thousand times does not
// crowd out one recorded once.
const Damage::Bytes& Damage::Any() { return *OneOf(OneOf(Chance(4) ? others : objects)); }

// The same message with every field written, those without a value too, and with something in the containers.
Damage::Bytes Damage::Complete(const Bytes& message)
{
    zell::ServerMsgT record;
    GetRoot<zell::ServerMsg>(message.data())->UnPackTo(&record);
    auto fill = [this](std::vector<uint64_t>& contents)
    {
        for (int more = Below(4); more > 0; more--)
            contents.push_back(AnyId());
    };
    if (auto* container = record.msg.AsGenericContainer())
        fill(container->contained);
    if (auto* animal = record.msg.AsAnimal())
    {
        fill(animal->contained);
        fill(animal->riders);
    }
    FlatBufferBuilder builder;
    // FlatBuffers leaves out fields that equal their default, and a field left out has no bytes
    // that Change could overwrite.
    builder.ForceDefaults(true);
    builder.Finish(zell::ServerMsg::Pack(builder, &record));
    return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

Damage::Bytes Damage::Apply(Bytes message)
{
    if (message.size() == 1)
        return message;
    message = Complete(message);
    std::vector<Values> all;
    // The values point into message, so from here on it may be written to but not resized. All are
    // gathered before the first change, and the same one can be drawn twice.
    ForEachValue(message,
        [&](const Values& values)
        {
            if (values.count > 0 && values.type != ET_UTYPE) // of another kind it would be no message any more
                all.push_back(values);
        });
    for (int changes = 1 + Below(3); changes > 0; changes--)
        Change(OneOf(all));
    return message;
}

void Damage::Change(const Values& values)
{
    if (IsInstance(values))
        return Alter(values.data);
    // The length of a list stands right before its first item. It is only ever lowered, a list of
    // 5 getting 0 to 5, so reading stays within the buffer. Texts are left out because a zero must
    // follow their last character, and a shorter length would miss it.
    if (values.isList && values.type != ET_STRING && Chance(4))
        return WriteScalar(values.data - sizeof(uoffset_t), uoffset_t(Below(int(values.count) + 1)));
    size_t index = size_t(Below(int(values.count)));
    // The argument only names the type. Unsigned fields of up to 32 bits go through types of the
    // same size, so the bytes written fit either way.
    auto change = [&]<typename Number>(Number)
    {
        uint8_t* place = values.data + index * sizeof(Number);
        WriteScalar(place, AnyNumber(ReadScalar<Number>(place)));
    };
    switch (values.type)
    {
        case ET_UTYPE:
        case ET_SEQUENCE: break;
        // Overwrites one character and keeps the length. The twelve have a meaning in markup,
        // paths or formats, or, like 0xFF, never occur in UTF-8.
        case ET_STRING: values.data[index] = uint8_t("<>/\\.{}%;,\n\xFF"[Below(12)]); break;
        case ET_BOOL:
        case ET_CHAR:
        case ET_UCHAR: change(uint8_t()); break;
        case ET_SHORT:
        case ET_USHORT: change(int16_t()); break;
        case ET_INT:
        case ET_UINT: change(int32_t()); break;
        case ET_LONG: change(int64_t()); break;
        // Unsigned 64-bit fields are treated as ids, so they mostly name something that the
        // session really has.
        case ET_ULONG: WriteScalar(values.data + index * sizeof(uint64_t), AnyId()); break;
        case ET_FLOAT: change(float()); break;
        case ET_DOUBLE: change(double()); break;
    }
}

void Damage::Alter(uint8_t* instance)
{
    InstanceRecord record = Read(instance);
    switch (Below(8))
    {
        case 0: record.nameId = OneOf(names); break;
        case 1:
        case 2: record.id = AnyId(); break;
        // Five times in eight the parent changes. The new one may be any recorded id, even the
        // object's own.
        default: record.parentId = AnyId();
    }
    auto wire = record.ToWire();
    std::memcpy(instance, &wire, sizeof(wire));
}

// Some come again and again, so that they get into each other's way.
uint64_t Damage::AnyId()
{
    constexpr int often = 12;
    // Below(3) - 1 wraps around for 0, so the odd ones are the highest number, 0 and 1. Otherwise
    // half the draws come from the first twelve ids, which therefore must exist; each recorded
    // instance adds two.
    return Chance(8) ? uint64_t(Below(3)) - 1 : ids[size_t(Below(Chance(2) ? often : int(ids.size())))];
}

template <typename Number>
Number Damage::AnyNumber(Number now)
{
    using Limits = std::numeric_limits<Number>;
    switch (Below(8))
    {
        case 0: return 0;
        case 1: return Number(-1);
        case 2: return Limits::lowest();
        case 3: return Limits::max();
        case 4: return std::is_integral_v<Number> ? Number(now / 2) : Limits::quiet_NaN();
        // Adding as unsigned avoids signed overflow: 32767 in 16 bits becomes -32768, and -1
        // becomes 0.
        case 5: return std::is_integral_v<Number> ? Number(uint64_t(now) + 1) : Limits::infinity();
        default: return Number(Below(100));
    }
}

// --- Messages that nobody recorded

Damage::Bytes Damage::Invent()
{
    const TypeTable& kinds = *zell::servermsg::MessageTypeTable();
    Message kind = OneOf(services);
    FlatBufferBuilder builder;
    // The enum value serves as index into the union's type codes. NONE, which has no table, is
    // never among the services.
    Offset<void> payload = Invent(builder, *kinds.type_refs[kinds.type_codes[size_t(kind)].sequence_ref]());
    builder.Finish(zell::CreateServerMsg(builder, kind, payload));
    Bytes message(builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize());
    // Numbers are filled in afterwards, in place, as the builder has written zeros for all of
    // them.
    ForEachValue(message, [this](const Values& values) { Fill(values); });
    return Chance(2) ? Apply(message) : message;
}

// With numbers that mean something, which are low ones in most places.
void Damage::Fill(const Values& values)
{
    if (values.type == ET_UTYPE || values.type == ET_STRING || values.type == ET_SEQUENCE)
        return;
    const size_t size = InlineSize(values.type, nullptr);
    for (size_t i = 0; i < values.count; i++)
        if (uint8_t* place = values.data + i * size; values.type == ET_ULONG)
            WriteScalar(place, AnyId());
        else if (values.type == ET_FLOAT)
            WriteScalar(place, float(Below(100)));
        else if (values.type != ET_DOUBLE)
            place[0] = uint8_t(Below(values.type == ET_BOOL ? 2 : 6));
}

static uoffset_t AddZeros(FlatBufferBuilder& builder, size_t size)
{
    const Damage::Bytes zeros(size);
    // The buffer grows from back to front, so padding goes in before the zeros to make their start
    // a multiple of 8, enough for any scalar. A list's length can then follow without a gap. A
    // size of 0 adds no zeros.
    builder.PreAlign(size, sizeof(uint64_t));
    builder.PushBytes(zeros.data(), size);
    return builder.GetSize();
}

// With every field and some items in every list. All numbers are 0.
uoffset_t Damage::Invent(FlatBufferBuilder& builder, const TypeTable& type)
{
    // Reached only when the payload itself is a struct, since structs inside tables are written
    // inline further down.
    if (type.st == ST_STRUCT)
        return AddZeros(builder, InlineSize(ET_SEQUENCE, &type));

    std::vector<uoffset_t> apart(type.num_elems), sizes(type.num_elems);
    // FlatBuffers cannot begin one object inside another, so texts, tables and lists are finished
    // here, before StartTable. Their offsets are kept in apart, where 0 means that the field lies
    // inline.
    for (size_t i = 0; i < type.num_elems; i++)
    {
        const TypeCode code = type.type_codes[i];
        const auto kind = ElementaryType(code.base_type);
        const TypeTable* of = kind == ET_SEQUENCE ? type.type_refs[code.sequence_ref]() : nullptr;
        const bool isText = kind == ET_STRING, isInline = !isText && !(of && of->st == ST_TABLE);
        auto add = [&] { return isText ? builder.CreateString(OneOf(texts)).o : Invent(builder, *of); };
        sizes[i] = uoffset_t(InlineSize(kind, of));
        // Zero to four items. An empty list is still written with its length, so its offset is not
        // 0.
        std::vector<Offset<void>> items(size_t(code.is_repeating ? Below(5) : 0));
        if (code.is_repeating && isInline)
        {
            AddZeros(builder, items.size() * sizes[i]);
            apart[i] = builder.PushElement(uoffset_t(items.size()));
        }
        else if (code.is_repeating)
        {
            for (Offset<void>& item : items)
                item = add();
            apart[i] = builder.CreateVector(items).o;
        }
        else if (!isInline)
            apart[i] = add();
    }
    uoffset_t start = builder.StartTable();
    for (size_t i = 0; i < type.num_elems; i++)
    {
        voffset_t field = FieldIndexToOffset(voffset_t(i));
        if (apart[i])
            builder.AddOffset(field, Offset<void>(apart[i]));
        else
            builder.AddStructOffset(field, AddZeros(builder, sizes[i]));
    }
    return builder.EndTable(start);
}
