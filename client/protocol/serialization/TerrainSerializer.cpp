/*
 * Turns two map messages, one of ground samples and one of pass bits, into updates for the client.
 * Nothing is returned in part: a missing size or position throws, and so does a position outside
 * the world, while an absent list becomes an empty one.
 */
#include "client/protocol/serialization/TerrainSerializer.h"

#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

static Map::TerrainSample ToSample(const zell::terrain::SampleValue& dto)
{
    return {Map::BiomeId(dto.biome_id()), ToVector(dto.ocean_depth()), ToVector(dto.flow_vector())};
}

Changes::TerrainUpdate TerrainSerializer::Deserialize(const zell::servermsg::AreaOfSamples& dto)
{
    const auto& size = Required(dto.size(), "its size");
    return {ToTile(Required(dto.pos(), "its position")), {size.x(), size.y()}, ToRecords(dto.samples(), ToSample),
        ToList(dto.indices())};
}

Changes::PassMapUpdate TerrainSerializer::Deserialize(const zell::servermsg::PassMap& dto)
{
    return {ToTile(Required(dto.start_pos(), "its position")), ToList(dto.land_bits()), ToList(dto.left_bits()),
        ToList(dto.down_bits()), ToList(dto.water_bits())};
}

} // namespace Protocol::Serialization
