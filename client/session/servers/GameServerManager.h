#pragma once

#include "engine/base/Standard.h"

// A game server and how to come in there.
struct GameServerInfo
{
    std::string uidToken;      // of the player's account
    std::string addr;          // "host:port"
    std::string joinToken;     // the player's role in the tribe, or the part of the tutorial
    std::string version;       // of the packaged data
    std::string name;          // the tribe's
    std::string gameMode;      // "beginner" for the tutorial
    bool continuation = false; // of a life that is still open
};

// Remembers which game server the next session joins. Whoever starts one selects the server and loads the scene "game".
class GameServerManager
{
public:
    static GameServerManager& Current();

    // False without a token; the caller then stays where it is.
    bool SelectServer(std::string uidToken, std::string endPoint, std::string joinToken, std::string defaultName,
        std::string gameMode, bool continuation);

    std::optional<GameServerInfo> selected;
    bool isObserverMode = false;
};
