/*
 * Routines that wait for the head server while the lobby goes on, each with its own way to fail:
 * the token is asked for again every 5 seconds, the statistics every second unless the error rules
 * that out, and the server list not at all until the next call. They share the lobby's pop-up. A
 * ban closes whatever is shown there, while a shutdown notice waits until the player has answered.
 */
#include "client/china/CheckMaintenanceExtension.h"
#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/TempLobbyUIController.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "client/lobby/tribes/ServerSelectionController.h"

// What keeps the account usable and up to date while the lobby is open.

using Tr = CultureManager::Tr;

engine::Routine TempLobbyUIController::RenewAuthToken()
{
    while (!co_await HeadService::RenewToken())
        co_await engine::Seconds(5);
    // Looked at only after a renewal has succeeded.
    if (HeadService::globalBan())
        DisplayGlobalBanAndBlock();
}

// There is no way past it.
void TempLobbyUIController::DisplayGlobalBanAndBlock()
{
    // Needs a ban on record, as it is read without a check.
    const GlobalBanRecord& ban = *HeadService::globalBan();
    std::string text = ban.liftTime
                           ? CultureManager::Format(Tr::ui("Account (id: {0}) has a system-wide ban until {1:date}."),
                                 std::to_string(ban.playerId), DateText(*ban.liftTime))
                           : CultureManager::Format(Tr::ui("Account (id: {0}) has a permanent system-wide ban."),
                                 std::to_string(ban.playerId));
    popUp->Close();
    popUp->Show(
        text, Tr::ui("Quit"), AuthenticationManager::Current().supportLogout ? Tr::ui("log out") : "",
        [self = engine::Ref(this)](PopUpController::Result result, auto&)
        {
            // The second button, which is there only where logging out is supported.
            if (result == PopUpController::Rejected)
                return AuthenticationManager::Current().Logout();
            // The callback puts the notice up again, provided that the lobby still exists by then.
            AppUtils::Quit(
                [self]
                {
                    if (self)
                        self->DisplayGlobalBanAndBlock();
                });
        },
        true);
}

void TempLobbyUIController::FetchLiteUserStats()
{
    statsFetch.Stop(); // its answer would be older
    statsFetch = Start(FetchStats());
}

engine::Routine TempLobbyUIController::FetchStats()
{
    while (true)
    {
        engine::Log::Information("fetching lite user stats...");
        auto statistics = co_await HeadService::GetPlayerStats(true);
        if (statistics)
            co_return UserAccountManager::Current().UpdateFrom(*statistics);
        // Asking again with the same sign-in or the same program would only fail again.
        if (statistics.error() == EHeadError::unauthorized || statistics.error() == EHeadError::server_version_high)
            co_return; // who has to sign in again asks again then
        engine::Log::Information("fetching lite user stats failed, will retry again");
        co_await engine::Seconds(1);
    }
}

engine::Routine TempLobbyUIController::UpdateServerList()
{
    // Fixed before the wait, so that the flag below is set for what this request really asked for.
    // After a failure it stays unset, and the next call asks for them again.
    const bool withPubOptions = !serverSelectionController->hasPubOptions;
    if (!co_await HeadService::GetServerList(withPubOptions))
        co_return;
    // Or-ed, because a later request without the options must not clear what an earlier one has
    // brought.
    serverSelectionController->hasPubOptions |= withPubOptions;
    serverSelectionController->Show(false);
}

// --- Notices

static int lastShutdownNotice = -1; // each is told once a run

engine::Routine TempLobbyUIController::RegularlyPullNotices()
{
    while (true)
    {
        // Checked in every round, since the token can be missing again after the pause.
        co_await engine::Until([] { return HeadService::hasToken(); });
        auto notice = co_await HeadService::PullServerNotice(lastShutdownNotice);
        if (notice.status() != 200)
            co_await CheckMaintenanceExtension::CheckMaintenance(popUp);
        else if (notice && notice->type == "shutdown" && notice->id != lastShutdownNotice)
        {
            lastShutdownNotice = notice->id;
            // No further notices are pulled during this wait.
            co_await engine::Until([this] { return !popUp->isShowing(); });
            TellOfShutdown(notice->arg_in_x_seconds);
        }
        co_await engine::Seconds(5);
    }
}

// The nearer the shutdown, the finer the answer: 4201 seconds are "two hours", 1801 are "one
// hour", and up to 1800 it counts minutes.
static std::string RoughTime(int seconds)
{
    if (seconds > 4200)
        return Tr::ui("two hours");
    if (seconds > 1800)
        return Tr::ui("one hour");
    // Rounded up, so 61 seconds give (61 + 59) / 60 = 2 minutes, and 60 give 119 / 60 = 1.
    const int minutes = (seconds + 59) / 60;
    return CultureManager::Format(Tr::ui(minutes > 1 ? "{0} minutes" : "{0} minute"), minutes);
}

void TempLobbyUIController::TellOfShutdown(int seconds)
{
    std::string text =
        "<b><size=40>" + Tr::ui("Scheduled Maintenance") + "</size></b>\n" +
        CultureManager::Format(Tr::ui("The servers will be temporarily offline for maintenance, starting "
                                      "in roughly {0:time}."),
            "<color=red>" + RoughTime(seconds) + "</color>") +
        "\n" + Tr::ui("Maintenance usually takes less than one hour (sometimes only a few minutes).");
    // Nothing depends on the answer, hence the empty callback.
    popUp->Show(text, Tr::ui("OK"), "", {});
}
