/*
 * Joins one quest row to the counter: a click announces the reward to the depot and starts the
 * gauge, and when the gauge reports the claim, the depot adds it and the caller's function runs.
 */
#include "client/lobby/life/InGameSimpleDeathController.h"

void InGameSimpleDeathController::Describe(engine::Fields& fields) { fields(NAMED(completedQuest, depot)); }

void InGameSimpleDeathController::Show(const Quest& quest, int soulPoints, std::function<void()> claimed)
{
    object().active(true);
    depot->Show(soulPoints);
    DailyQuestGaugeController& gauge = completedQuest->claimGauge();
    gauge.sparks->target = &depot->object();
    Listen(gauge.sparks->arrived, [this] { depot->OnParticleArrived(DailyQuestGaugeController::particlesPerSP); });
    Listen(gauge.claimAsked,
        [this, &gauge, reward = quest.spRewards]
        {
            depot->Expect(reward);
            gauge.Claim(reward);
        });
    Listen(gauge.claimed,
        [this, claimed = std::move(claimed)](int reward)
        {
            depot->Add(reward);
            claimed();
        });
    // Comes last, so that the listeners are there before the gauge starts.
    completedQuest->Show(quest);
}
