#pragma once

#include "engine/time/Routine.h"

enum class EHeadError
{
    none,
    server_version_high, // it wants a newer client
    server_version_low,  // it is behind this client
    not_found,
    network_error,
    unauthorized,
    conflict,
    too_late, // the player has waited long enough
    busy,     // he waits for something else already, and nothing was asked
};

struct Success // the record of an operation that has but to succeed
{
};

std::string ReasonOf(EHeadError error, const char* usual = "Something went wrong. Please try again.");

// What an operation of the head server has come to: its record, or why there is none.
//     auto tribes = co_await HeadService::GetMemberTribeCandidates();
//     if (!tribes)
//         co_return lobby().Tell(tribes.reason());
//     Show(tribes->tribes);
template <typename Record = Success>
class HeadAnswer
{
public:
    HeadAnswer(EHeadError error, int status = 0, std::optional<Record> record = {})
        : ownError(error), ownStatus(status), record(std::move(record))
    {
    }

    HeadAnswer(Record record) : HeadAnswer(EHeadError::none, 200, std::move(record)) {}

    explicit operator bool() const { return record.has_value(); }
    Record& operator*() { return *record; }
    const Record& operator*() const { return *record; }
    Record* operator->() { return &*record; }
    const Record* operator->() const { return &*record; }

    // None without a record: the server's answer had none that could be read.
    EHeadError error() const { return ownError; }
    int status() const { return ownStatus; } // of HTTP; 0 when the server hasn't answered
    // The key of what to tell the player; empty when there is nothing to tell. `usual`: for most errors.
    std::string reason() const { return record ? "" : ReasonOf(ownError); }
    std::string reason(const char* usual) const { return record ? "" : ReasonOf(ownError, usual); }

private:
    EHeadError ownError;
    int ownStatus;
    std::optional<Record> record;
};

// What an operation of the head server is: whoever wants the answer awaits it. Dropped, it is cancelled.
template <typename Record = Success>
using Asking = engine::RoutineOf<HeadAnswer<Record>>;
