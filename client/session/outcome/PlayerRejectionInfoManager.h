#pragma once

#include "client/protocol/changes/CommitUpdates.h"

// Why the last session was refused, for the screen that says so. It outlives the game scene.
struct PlayerRejectionInfoManager
{
    using ERejectionReason = Protocol::Changes::ERejectionReason;

    static PlayerRejectionInfoManager& Current()
    {
        static PlayerRejectionInfoManager manager;
        return manager;
    }

    static constexpr int noServer = -199;
    static constexpr int noNetworkError = -200;

    ERejectionReason rejectionReason = ERejectionReason::None; // none: it was not
    int exceptionCode = 0;                                     // the network's, or one of the above
    bool observerMode = false;
};
