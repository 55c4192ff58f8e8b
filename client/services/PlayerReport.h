#pragma once

#include "engine/base/Standard.h"

namespace engine
{
struct Picture;
}

namespace Game::Report
{

// What a player reports to the keepers of the game server.
struct PlayerReport
{
    std::string type;       // "chat", "player" or "object"
    uint64_t subjectId = 0; // the player; 0 for an object
    std::string subjectStr; // the chat line, or the name of the player or the object
    int posX = 0, posY = 0; // the tile of an object
    std::string reason;
    std::shared_ptr<const engine::Picture> screenshot;
};

} // namespace Game::Report
