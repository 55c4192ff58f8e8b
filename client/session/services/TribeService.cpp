/*
 * Compares each tribe update with the last known one and announces just the parts that changed,
 * field by field. Portal lists are replaced and announced without comparison.
 */
#include "client/session/services/TribeService.h"

namespace Game::Services
{

using namespace Protocol::Changes;

TribeService::TribeService(MessageBroker& broker)
{
    subscriptions = broker.Subscribe(this, &TribeService::OnTribeUpdate, &TribeService::OnPortalListUpdate);
}

void TribeService::OnTribeUpdate(const MessagePayload<TribeUpdate>& message)
{
    constexpr std::chrono::milliseconds noise(100); // the server works the time out anew each time
    const TribeUpdate& update = message.What;
    // Small differences leave known.TimeUntil untouched, so they cannot creep by unseen: two
    // shifts of 60 ms in one direction make 120 against the stored time, and the second is
    // announced.
    if (std::chrono::abs(update.TimeUntil - known.TimeUntil) > noise)
    {
        known.TimeUntil = update.TimeUntil;
        onTimeUntilChanged(known.TimeUntil);
    }
    // The flag is set on every path, and the first name is announced even if it is empty.
    if (!std::exchange(hasName, true) || update.Name != known.Name)
    {
        known.Name = update.Name;
        onNameChanged(known.Name);
    }
    if (update.IsOwnerless != known.IsOwnerless)
    {
        known.IsOwnerless = update.IsOwnerless;
        onIsOwnerlessChanged(known.IsOwnerless);
    }
    known.SpawnMarkerId = update.SpawnMarkerId;
}

void TribeService::OnPortalListUpdate(const MessagePayload<PortalListUpdate>& message)
{
    ownPortals = message.What.portals;
    onPortalListChanged();
}

} // namespace Game::Services
