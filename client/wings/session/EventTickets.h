#pragma once

#include "engine/scene/Fields.h"

// Lets its owner into an event, until it expires.
struct EventTicket
{
    std::string eventId, ticketId, signature, description;
    int64_t expireMills = 0; // since 1970
    void Describe(engine::Fields& fields) { fields(NAMED(eventId, ticketId, signature, description, expireMills)); }
};

// The player's tickets, kept from run to run.
class EventTickets
{
public:
    EventTickets(); // without those that have expired meanwhile

    const std::vector<EventTicket>& tickets() const { return kept.tickets; }
    void Add(EventTicket ticket);
    static bool HasExpired(int64_t expireMills) { return Now() >= expireMills; }
    static int64_t Now();

private:
    struct TicketArray
    {
        std::vector<EventTicket> tickets;
        void Describe(engine::Fields& fields) { fields(NAMED(tickets)); }
    };
    void Save() const;

    TicketArray kept;
};
