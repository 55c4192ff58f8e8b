/*
 * Turns announcements of a server into translated notices. Both methods pick a sentence by their
 * arguments and end in Tell, which adds the player's first language and passes the notice to the
 * listeners of the session's notified event.
 */
#include "client/wings/session/ServerNews.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/services/GameSession.h"

using Tr = CultureManager::Tr;

static void Tell(const std::string& text)
{
    GameSession::Current().notified({text, GlobalSettingsManager::Current().firstLanguage(), 5, 10, ""});
}

void ServerNews::ServerSoftShutdownReceived(int forceShutdownInSeconds) const
{
    constexpr int hour = 3600;
    // From an hour on, the notice names no time. Below that the seconds are divided down to whole
    // minutes: 3599 gives 59, 90 gives 1, and 59 gives 0.
    if (forceShutdownInSeconds >= hour)
        return Tell(Tr::ui("This server will shut down for system maintenance. No new players may join."));
    Tell(CultureManager::Format(
        Tr::ui("This server will shut down for system maintenance in about {0} minutes. No new players may join."),
        forceShutdownInSeconds / 60));
}

void ServerNews::ServerPowerlessModeUpdated(bool powerlessOn, int shutdownInSeconds) const
{
    // The seconds are not read in this case, as the shutdown is called off.
    if (!powerlessOn)
        return Tell(Tr::ui("Server shutdown aborted, at least one premium user has returned to the server."));
    Tell(CultureManager::Format(
        Tr::ui("All premium players have left and the server will shut down in about {0} minutes."),
        shutdownInSeconds / 60));
}
