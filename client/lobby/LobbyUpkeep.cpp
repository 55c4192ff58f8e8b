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
    for (bool again = true; again;)
    {
        again = false;
        co_await HeadService::RenewToken([&again] { again = true; });
        if (again)
            co_await engine::Seconds(5);
    }
    if (HeadService::globalBan())
        DisplayGlobalBanAndBlock();
}

// There is no way past it.
void TempLobbyUIController::DisplayGlobalBanAndBlock()
{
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
            if (result == PopUpController::Rejected)
                return AuthenticationManager::Current().Logout();
            AppUtils::Quit(
                [self]
                {
                    if (self)
                        self->DisplayGlobalBanAndBlock();
                });
        },
        true);
}

void TempLobbyUIController::FetchLiteUserStats() { Start(FetchStats()); }

engine::Routine TempLobbyUIController::FetchStats()
{
    for (bool done = false; !done;)
    {
        engine::Log::Information("fetching lite user stats...");
        co_await HeadService::GetPlayerStats(true,
            [&done](EHeadError error, const std::optional<Statistics>& statistics)
            {
                const bool told = error == EHeadError::none && statistics;
                done = told || error == EHeadError::unauthorized; // who has to sign in again asks again then
                if (told)
                    UserAccountManager::Current().UpdateFrom(*statistics);
            });
        if (!done)
        {
            engine::Log::Information("fetching lite user stats failed, will retry again");
            co_await engine::Seconds(1);
        }
    }
}

void TempLobbyUIController::UpdateServerList()
{
    const bool withPubOptions = !serverSelectionController->hasPubOptions;
    Start(HeadService::GetServerList(withPubOptions,
        [this, withPubOptions](EHeadError error, const auto&)
        {
            if (error != EHeadError::none)
                return;
            serverSelectionController->hasPubOptions |= withPubOptions;
            serverSelectionController->Show(false);
        }));
}

// --- Notices

static int lastShutdownNotice = -1; // each is told once a run

engine::Routine TempLobbyUIController::RegularlyPullNotices()
{
    while (true)
    {
        co_await engine::Until([] { return HeadService::hasToken(); });
        bool pulled = false;
        std::optional<NoticeResultDTO> notice;
        co_await HeadService::PullServerNotice(lastShutdownNotice,
            [&](bool ok, auto received)
            {
                pulled = ok;
                notice = std::move(received);
            });
        if (!pulled)
        {
            auto checked = std::make_shared<bool>(false);
            CheckMaintenanceExtension::CheckMaintenance(*popUp, [checked] { *checked = true; });
            co_await engine::Until([checked] { return *checked; });
        }
        else if (notice && notice->type == "shutdown" && notice->id != lastShutdownNotice)
        {
            lastShutdownNotice = notice->id;
            co_await engine::Until([this] { return !popUp->isShowing(); });
            TellOfShutdown(notice->arg_in_x_seconds);
        }
        co_await engine::Seconds(5);
    }
}

static std::string RoughTime(int seconds)
{
    if (seconds > 4200)
        return Tr::ui("two hours");
    if (seconds > 1800)
        return Tr::ui("one hour");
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
    popUp->Show(text, Tr::ui("OK"), "", {});
}
