/*
 * Feeds recorded ground and passage messages into a world map and paints the part that they cover.
 * The area grows with the ground messages alone; passage messages fill the grid that the way is
 * searched on. The way and the picture come last, when the files have been read, so they see the
 * map as the last message left it.
 */
#include "tools/world/ReceivedMap.h"

#include "client/map/MapPicture.h"
#include "client/map/MapUtils.h"
#include "client/map/WorldMap.h"
#include "client/protocol/changes/TerrainUpdate.h"
#include "client/protocol/serialization/TerrainSerializer.h"
#include "engine/scene/Runtime.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "schema/Messages.h"

engine::Picture DrawReceivedMap(std::span<const std::string> files, std::span<const TilePosition> fromAndTo)
{
    engine::Runtime runtime;
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();
    // The corners start the wrong way round, so the first area sets both. If they are still
    // crossed after the loop, no ground came.
    TilePosition southWest(std::numeric_limits<int>::max()), northEast(std::numeric_limits<int>::min());
    for (const std::string& file : files)
    {
        std::string bytes = engine::ReadFile(file).value_or("");
        auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
        if (!message)
            throw std::runtime_error(file + " is no message of the server, or a damaged one");

        using Protocol::Serialization::TerrainSerializer;
        if (const auto* ground = message->msg_as_AreaOfSamples())
        {
            auto update = TerrainSerializer::Deserialize(*ground);
            map.UpdateTerrainSamples(update.position, update.size, update.samples, update.sparseIndices);
            // An area without width has no corners to add: at x 8 it would give an east edge of 7.
            if (update.size.x == 0)
                continue;
            southWest = glm::min(southWest, update.position);
            // The corner is the last tile inside: position 8 with size 8 reaches to 15. That is
            // why the size below adds 1 again.
            northEast = glm::max(northEast, update.position + update.size - 1);
        }
        else if (const auto* passage = message->msg_as_PassMap())
        {
            auto update = TerrainSerializer::Deserialize(*passage);
            map.passGrid().UpdateBlock(
                update.position, update.landBits, update.leftBits, update.downBits, update.waterBits);
        }
    }
    if (southWest.x > northEast.x)
        throw std::runtime_error("these messages hold no ground");

    constexpr int largestSide = 2000; // pixels
    glm::ivec2 size = northEast - southWest + 1;
    std::vector<TilePosition> path;
    if (fromAndTo.size() == 2)
        path = MapUtils::CalculatePath(*map.landNavigationGrid(), fromAndTo[0], fromAndTo[1]);
    // Pixels for a tile, in whole numbers: 300 tiles give 2000 / 300 = 6, and 100 tiles give 20,
    // cut to 16. From 2001 tiles on the division gives 0, which is raised to 1, so the picture
    // then grows beyond largestSide.
    return Map::DrawMap(map, southWest, northEast, path, std::clamp(largestSide / std::max(size.x, size.y), 1, 16));
}
