/*
 * Turns a date into words relative to the current local day, and a player's role into its
 * translated title, both as texts for the lobby.
 */
#include "client/lobby/members/MembershipTexts.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

std::string MembershipTexts::PrintTimeInRelativeDays(const engine::DateTime& time)
{
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    const std::chrono::year_month_day today{std::chrono::year(local.tm_year + 1900),
        std::chrono::month(unsigned(local.tm_mon + 1)), std::chrono::day(unsigned(local.tm_mday))};
    // Calendar days are subtracted, not hours: something from 23:50 is "yesterday" at 00:10
    // already, though only 20 minutes have passed.
    const auto days = (std::chrono::sys_days(today) - std::chrono::sys_days(time.date())).count();
    if (days == 0)
        return Tr::ui("today");
    if (days == 1)
        return Tr::ui("yesterday");
    return CultureManager::Format(Tr::ui("{0} days ago"), int(days));
}

std::string MembershipTexts::RoleName(EPlayerRole role)
{
    switch (role)
    {
        case EPlayerRole::owner: return Tr::ui("leader");
        case EPlayerRole::admin: return Tr::ui("co-leader");
        case EPlayerRole::member: return Tr::ui("member");
        case EPlayerRole::guest: break;
    }
    return "";
}
