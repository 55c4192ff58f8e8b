#pragma once

#include "client/services/IClientCmdHandler.h"
#include "client/services/ServiceLocator.h"
#include "engine/time/Timeline.h"

namespace Game::Services
{

// Tells once a second how quickly the game server answers.
struct IKeepAliveService
{
    virtual ~IKeepAliveService() = default;
    engine::Event<int> onUpdateAvgRttInMs; // IRemoteIOHandle::unknownRtt as long as it isn't known
};

class KeepAliveService : public virtual IKeepAliveService, public engine::Living
{
public:
    explicit KeepAliveService(IClientCmdHandler& cmdHandler) : ownCmdHandler(cmdHandler) { Wait(); }
    void Stop() { engine::Timeline::Current().tweens.CancelOf(*this); }

private:
    void Wait()
    {
        constexpr double interval = 1;
        engine::Timeline::Current().tweens.After(*this, interval, [this] { RegularlyUpdateAvgRTTTime(); });
    }
    void RegularlyUpdateAvgRTTTime()
    {
        Wait();
        onUpdateAvgRttInMs(ownCmdHandler.avgRttMs());
    }

    IClientCmdHandler& ownCmdHandler;
};

} // namespace Game::Services
