/*
 * Picks a text for resuming or entering, then keeps the panel up until the tick counter changes.
 */
#include "client/hud/covers/WaitingPanel.h"

#include "client/contracts/FrameCounter.h"
#include "client/core/text/CultureManager.h"
#include "client/services/GameSession.h"

void WaitingPanel::OnCreate()
{
    text->text(CultureManager::Tr::ui(GameSession::Current().continuation ? "resuming_life" : "entering_world"));
}

engine::Routine WaitingPanel::HideAfterFirstCommit()
{
    co_await engine::Until([before = FrameCounter::ticks()] { return FrameCounter::ticks() != before; });
    // The rest of that frame is waited for too, so the panel doesn't go before it.
    co_await engine::EndOfFrame();
    object().active(false);
}
