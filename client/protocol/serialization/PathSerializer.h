#pragma once

#include "client/protocol/changes/TravellerUpdate.h"
#include "client/protocol/serialization/InstanceSerializer.h"

namespace zell
{
struct Path;
}

namespace Protocol::Serialization
{

// Expands the walks of characters and animals from the steps that travel.
struct PathSerializer
{
    struct StampedPath
    {
        std::vector<TilePosition> path; // none: it stands still
        uint32_t stamp = 0;
    };

    static StampedPath Deserialize(const zell::Path* dto); // throws when steps are missing

    // All that a message on a character or an animal says of who it is and how it walks.
    template <typename Message>
    static void Read(Changes::TravellerUpdate& update, const Message& dto)
    {
        static_cast<Changes::InstanceUpdate&>(update) = InstanceSerializer::Deserialize(dto.instance());
        StampedPath walk = Deserialize(dto.path());
        update.pathClientId = dto.path_id();
        update.pathServerStamp = walk.stamp;
        update.path = std::move(walk.path);
        update.pathInterrupted = dto.path_interrupted();
        update.faceDirOverride = dto.face_dir_override();
    }
};

} // namespace Protocol::Serialization
