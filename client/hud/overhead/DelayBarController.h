/*
 * Passes the progress reported by the session's commands, a share from 0 to 1, on to a bar that is
 * visible strictly between the two ends, so the initial 0 hides it.
 */
#pragma once

#include "client/hud/status/StatusBarController.h"
#include "client/services/GameSession.h"

// Shows over the own character how far its work is.
class DelayBarController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(bar)); }
    void OnCreate() override
    {
        UpdateProgress(0);
        Listen(GameSession::Current().commands->delayInProgress, &DelayBarController::UpdateProgress);
    }

private:
    void UpdateProgress(float progress)
    {
        bar->object().active(progress > 0 && progress < 1);
        // The share is scaled to the bar's own maximum: 0.25 of 80 gives 20.
        bar->SetValue(progress * bar->maxValue(), StatusBarController::Change::AtOnce);
    }

    engine::Ref<StatusBarController> bar;
};
