/*
 * Converts between the record and its wire form, with both directions using the same offsets.
 */
#include "schema/InstanceRecord.h"

#include "schema/Messages.h"

namespace schema
{

constexpr size_t nameAt = 0, idAt = 2, parentAt = 10;

InstanceRecord InstanceRecord::FromWire(const zell::servermsg::Instance& instance)
{
    const uint8_t* bytes = instance.rawbytes()->data();
    return {flatbuffers::ReadScalar<uint16_t>(bytes + nameAt), flatbuffers::ReadScalar<uint64_t>(bytes + idAt),
        flatbuffers::ReadScalar<uint64_t>(bytes + parentAt)};
}

zell::servermsg::Instance InstanceRecord::ToWire() const
{
    // Starts without values; the three writes cover it all: bytes 0 to 1, 2 to 9 and 10 to 17.
    std::array<uint8_t, 18> bytes;
    flatbuffers::WriteScalar(bytes.data() + nameAt, nameId);
    flatbuffers::WriteScalar(bytes.data() + idAt, id);
    flatbuffers::WriteScalar(bytes.data() + parentAt, parentId);
    return zell::servermsg::Instance(flatbuffers::make_span(bytes));
}

} // namespace schema
