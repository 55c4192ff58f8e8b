#pragma once

#include "client/lobby/life/DailyQuestUIController.h"
#include "client/lobby/life/SoulFragmentDepotTargetController.h"

// Hands out the reward for a part of the tutorial, still over the world.
class InGameSimpleDeathController : public engine::Component
{
public:
    using Quest = DailyQuestUIController::Quest;

    void Describe(engine::Fields& fields) override;

    void Show(const Quest& quest, int soulPoints, std::function<void()> claimed);

private:
    engine::Ref<DailyQuestUIController> completedQuest;
    engine::Ref<SoulFragmentDepotTargetController> depot;
};
