/*
 * Turns each round-trip time from the keep-alive service into a sign with icon, text and color,
 * and reports when the connection becomes unplayable or playable again.
 */
#include "client/hud/NetworkConditionIndicator.h"

#include "client/protocol/connection/IRemoteIOHandle.h"
#include "client/session/services/KeepAliveService.h"

using Game::ServiceLocator;
using Game::Services::IKeepAliveService;

void NetworkConditionIndicator::Level::Describe(engine::Fields& fields) { fields(NAMED(atMost, sprite, color)); }

void NetworkConditionIndicator::Describe(engine::Fields& fields)
{
    fields(NAMED(sign, icon, text, unnoticed));
    fields("level", levels);
}

void NetworkConditionIndicator::OnCreate()
{
    if (auto* keepAlive = ServiceLocator::Get<IKeepAliveService>())
        Listen(keepAlive->onUpdateAvgRttInMs, &NetworkConditionIndicator::OnRefreshRttTimeInMs);
}

void NetworkConditionIndicator::OnRefreshRttTimeInMs(int ms)
{
    const bool measured = ms != IRemoteIOHandle::unknownRtt;
    sign->active(measured && ms > unnoticed);
    if (!measured)
        return;
    // The first limit not exceeded wins: with 100 and 300, 150 ms takes the second. Limits must
    // rise, and the last must cover everything, as the default atMost does.
    auto level = std::ranges::find_if(levels, [&](const Level& level) { return ms <= level.atMost; });
    icon->sprite(level->sprite);
    text->text(fmt::format("{} ms", ms));
    text->color(level->color);

    constexpr int playable = 1500;
    // Exactly 1500 ms leaves the state as it was.
    if (ms != playable)
        SetDisconnected(ms > playable);
}

void NetworkConditionIndicator::SetDisconnected(bool value)
{
    if (std::exchange(isDisconnected, value) != value)
        onDisconnectedChanged(value);
}
