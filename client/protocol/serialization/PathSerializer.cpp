/*
 * Unpacks a walk into tiles from its start and its packed steps, keeping the stamp that came with
 * it.
 */
#include "client/protocol/serialization/PathSerializer.h"

#include "client/protocol/serialization/Wire.h"
#include "engine/base/Log.h"
#include "schema/BitPacker.h"

namespace Protocol::Serialization
{

PathSerializer::StampedPath PathSerializer::Deserialize(const zell::Path* dto)
{
    // No path at all gives an empty walk with stamp 0, while a path without a start, below, keeps
    // its own stamp.
    if (!dto)
        return {};
    if (!dto->start())
    {
        engine::Log::Error("A path without a start stands for no path");
        return {{}, dto->stamp()};
    }
    // Missing deltas count as zero bytes; whether that is enough for size() tiles is up to
    // UnpackPathDeltas.
    std::span<const uint8_t> deltas;
    if (dto->deltas())
        deltas = {dto->deltas()->data(), dto->deltas()->size()};
    auto path = schema::BitPacker::UnpackPathDeltas(ToTile(*dto->start()), dto->size(), deltas);
    if (!path)
        throw std::invalid_argument(
            fmt::format("a path of {} tiles has {} bytes of steps", dto->size(), deltas.size()));
    return {std::move(*path), dto->stamp()};
}

} // namespace Protocol::Serialization
