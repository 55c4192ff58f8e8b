#pragma once

#include "client/kit/ads/WatchAdToDoubleSoulPointsPopupController.h"
#include "engine/time/Routine.h"

// What a player gets for a quest.
struct QuestReward
{
    int soulPoints = 0;
    bool adWatched = false, newQuest = true;

    // Offers twice as much for watching a film, or for waiting where none comes. Who doesn't want that, or doesn't see
    // it to its end, gets no new quest either.
    static engine::RoutineOf<QuestReward> AskToDouble(
        engine::Ref<WatchAdToDoubleSoulPointsPopupController> adPopup, int soulPoints);
};
