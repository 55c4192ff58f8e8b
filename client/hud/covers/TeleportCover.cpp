/*
 * Fades a cover in and out with the own character's teleport events and suspends the player's
 * actions meanwhile. Glow suspends them and only Arrive, reached through Uncover, gives them back,
 * so a teleport has to end with the fade-in event.
 */
#include "client/hud/covers/TeleportCover.h"

#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"

using Game::PlayerManager;

static constexpr double fadeTime = 1;

void TeleportCover::OnCreate()
{
    Listen(PlayerManager::Current().onPlayerSpawned, &TeleportCover::Follow);
    // The character may have spawned before this listens; later ones come through the event.
    Follow(PlayerManager::Current().selfPlayer());
}

void TeleportCover::Follow(HumanoidController* self)
{
    if (!self)
        return;
    phases[0] = self->startTeleportGlowingEvent.Add([this](HumanoidController&, bool) { Glow(); });
    phases[1] = self->startTeleportFadeOutEvent.Add([this](HumanoidController&, bool animate) { Cover(animate); });
    phases[2] = self->startTeleportFadeInEvent.Add([this](HumanoidController&, bool animate) { Uncover(animate); });
}

void TeleportCover::Glow() { GameSession::Current().commands->suspendAction(true); }

void TeleportCover::Cover(bool animate)
{
    // A fade-out of the cover that is still running would go on lowering alpha and end in Arrive,
    // which would take away the cover just put up.
    tweens().Cancel(std::exchange(fade, 0));
    cover->object().active(true);
    cover->alpha = 1;
    if (animate)
        fade =
            tweens().Move<float>(*cover, 0, 1, fadeTime, engine::Ease::Linear, [this](float a) { cover->alpha = a; });
}

void TeleportCover::Uncover(bool animate)
{
    tweens().Cancel(std::exchange(fade, 0));
    cover->object().active(true);
    if (animate)
        fade = tweens().Move<float>(
            *cover, 1, 0, fadeTime, engine::Ease::Linear, [this](float a) { cover->alpha = a; }, [this] { Arrive(); });
    else
        Arrive();
}

void TeleportCover::Arrive()
{
    fade = 0;
    cover->object().active(false);
    GameSession::Current().commands->suspendAction(false);
}
