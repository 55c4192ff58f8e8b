#pragma once

#include "engine/scene/OneInScene.h"

// What a server could announce to everybody on it. The notices go to where those of a life go.
class ServerNews : public engine::OneInScene<ServerNews>
{
public:
    engine::Event<int, int, const std::string&> locationSpeechUpdated; // something is said at a place of the map

    void ServerSoftShutdownReceived(int forceShutdownInSeconds) const; // nobody comes in any more
    void ServerPowerlessModeUpdated(bool powerlessOn, int shutdownInSeconds) const;
};
