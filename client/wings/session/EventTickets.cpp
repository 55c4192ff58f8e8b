/*
 * Keeps the tickets as one JSON text in the player's preferences. The constructor reads them,
 * drops what has expired and writes back only if something was dropped, while each Add writes the
 * whole list at once.
 */
#include "client/wings/session/EventTickets.h"

#include "engine/store/Json.h"
#include "engine/store/Preferences.h"

using engine::Preferences;

static constexpr std::string_view ticketsLabel = "CachedEventTickets";

// The same scale as expireMills. It follows the system clock, so setting that clock changes which
// tickets count as expired.
int64_t EventTickets::Now()
{
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

EventTickets::EventTickets()
{
    if (!Preferences::Player().Has(ticketsLabel))
        return;
    // Text that cannot be read as tickets counts as an empty list.
    kept = engine::FromJson<TicketArray>(Preferences::Player().GetText(ticketsLabel)).value_or(TicketArray{});
    if (std::erase_if(kept.tickets, [](const EventTicket& ticket) { return HasExpired(ticket.expireMills); }))
        Save();
}

void EventTickets::Add(EventTicket ticket)
{
    kept.tickets.push_back(std::move(ticket));
    Save();
}

void EventTickets::Save() const
{
    Preferences::Player().SetText(ticketsLabel, engine::ToJson(kept));
    Preferences::Player().Save();
}
