#pragma once

#include "client/core/player/LifeStatisticsUpdate.h"

namespace Game
{

// What became of the last life: the server's last word on it, kept for the death screen.
struct LifeStatistics : Protocol::Changes::LifeStatisticsUpdate
{
    void Update(const LifeStatisticsUpdate& update) { static_cast<LifeStatisticsUpdate&>(*this) = update; }
};

} // namespace Game
