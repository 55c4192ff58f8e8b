#pragma once

#include "engine/net/Ping.h"
#include "engine/time/Routine.h"

struct NetworkUtils
{
    enum class PingError
    {
        None,
        NoHost,   // the text is neither a name nor an address
        NotFound, // nobody knows the name
    };
    struct PingResult
    {
        PingError error{};
        engine::Ping::Answer answer; // without an error
    };

    // Asks a host, by its name or its address, for a sign of life.
    static engine::RoutineOf<PingResult> Ping(std::string address);
};
