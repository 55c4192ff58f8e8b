#include "schema/Message.h"

#include "schema/Build.h"
#include "schema/Values.h"

namespace schema
{

// The library's check leaves out where a payload that is a struct begins, and the elements of lists. Numbers of
// eight bytes must not be read from odd places; no honest builder puts them there.
static bool Aligned(const void* start, size_t alignment) { return uintptr_t(start) % alignment == 0; }

template <typename Item>
static bool Aligned(const flatbuffers::Vector<Item>* list)
{
    return !list || list->size() == 0 || Aligned(list->Data(), 8);
}

template <typename Root>
static bool PayloadAligned(const Root& message, const flatbuffers::TypeTable& kinds)
{
    auto kind = size_t(message.msg_type());
    if (kind == 0 || kind >= kinds.num_elems || !message.msg())
        return true;
    const flatbuffers::TypeTable* type = kinds.type_refs[kinds.type_codes[kind].sequence_ref]();
    if (type->st != flatbuffers::ST_STRUCT)
        return true;
    // The size of a struct is a multiple of its alignment; for all that are payloads, the least power of two in it.
    size_t size = flatbuffers::InlineSize(flatbuffers::ET_SEQUENCE, type);
    return Aligned(message.msg(), std::min<size_t>(size & (~size + 1), 8));
}

static bool WellPlaced(const zell::ClientMsg& message)
{
    return PayloadAligned(message, *zell::clientmsg::MessageTypeTable());
}

static bool WellPlaced(const zell::ServerMsg& message)
{
    if (auto* animal = message.msg_as_Animal())
        return Aligned(animal->riders()) && Aligned(animal->contained());
    if (auto* container = message.msg_as_GenericContainer())
        return Aligned(container->contained());
    if (auto* relationships = message.msg_as_PlayerRelationships())
        return Aligned(relationships->players());
    if (auto* blessings = message.msg_as_zell_blessing_BlessableUpdate())
        return Aligned(blessings->activated());
    if (auto* village = message.msg_as_Village())
        return !village->blessings() || Aligned(village->blessings()->activated());
    return PayloadAligned(message, *zell::servermsg::MessageTypeTable());
}

struct Correction
{
    uint8_t* place;
    std::array<uint8_t, 8> bytes; // the first ones of them
    size_t count;
};

// A single number that isn't finite would spread through all that is worked out from it, for the rest of a session, and
// the largest ones can't be added to any other. Such a one becomes 0 or is cut.
template <typename Number>
static void Correct(const Values& values, Number largest, std::vector<Correction>& corrections)
{
    for (size_t i = 0; i < values.count; i++)
    {
        uint8_t* place = values.data + i * sizeof(Number);
        auto number = flatbuffers::ReadScalar<Number>(place);
        if (number <= largest && number >= -largest)
            continue;
        Correction& correction = corrections.emplace_back(Correction{place, {}, sizeof(Number)});
        flatbuffers::WriteScalar(correction.bytes.data(), !std::isfinite(number) ? Number(0)
                                                          : number < 0           ? -largest
                                                                                 : largest);
    }
}

static bool IsId(std::string_view name) { return name.ends_with("id") || name.ends_with("ids"); }

template <typename Root>
static std::vector<Correction> CorrectionsOf(uint8_t* message)
{
    std::vector<Correction> corrections;
    ForEachValue(RootOf(message), *Root::MiniReflectTypeTable(),
        [&](const Values& values)
        {
            if (values.type == flatbuffers::ET_FLOAT)
                Correct<float>(values, 1e7f, corrections); // which fits into an int in hundredths, too
            else if (values.type == flatbuffers::ET_DOUBLE)
                Correct<double>(values, 1e7, corrections);
            else if (values.type == flatbuffers::ET_INT && !IsId(values.name))
                Correct<int32_t>(values, 1'000'000'000, corrections);
        });
    return corrections;
}

template <typename Root>
static bool IsReadable(const uint8_t* message, size_t size)
{
    flatbuffers::Verifier verifier(message, size);
    return verifier.VerifyBuffer<Root>(nullptr) && WellPlaced(*flatbuffers::GetRoot<Root>(message));
}

template <typename Root>
static std::shared_ptr<const Root> Open(std::span<const uint8_t> bytes)
{
    if (bytes.empty())
        return nullptr;

    // Received bytes can lie anywhere; numbers of eight bytes want to be read from aligned places.
    auto words = std::make_shared_for_overwrite<uint64_t[]>((bytes.size() + 7) / 8);
    auto* copy = reinterpret_cast<uint8_t*>(words.get());
    std::memcpy(copy, bytes.data(), bytes.size());

    if (!IsReadable<Root>(copy, bytes.size()))
        return nullptr;
    if (auto corrections = CorrectionsOf<Root>(copy); !corrections.empty())
    {
        for (const Correction& correction : corrections)
            std::memcpy(correction.place, correction.bytes.data(), correction.count);
        // In a hostile message a number can lie over what says how the rest is read, or over another number.
        if (!IsReadable<Root>(copy, bytes.size()) || !CorrectionsOf<Root>(copy).empty())
            return nullptr;
    }
    return {words, flatbuffers::GetRoot<Root>(copy)};
}

std::shared_ptr<const zell::ServerMsg> OpenServerMessage(std::span<const uint8_t> bytes)
{
    return Open<zell::ServerMsg>(bytes);
}

std::shared_ptr<const zell::ClientMsg> OpenClientMessage(std::span<const uint8_t> bytes)
{
    return Open<zell::ClientMsg>(bytes);
}

std::shared_ptr<const zell::ServerMsg> EmptyCommit()
{
    static const auto message = OpenServerMessage(ServerMessage(zell::servermsg::CommitT{}));
    return message;
}

} // namespace schema
