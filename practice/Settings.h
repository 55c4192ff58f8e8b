#pragma once

#include "practice/Accounts.h"

#include <filesystem>

namespace practice
{

// What a game server begins with.
struct Settings
{
    std::filesystem::path content; // holds the packaged definitions
    std::filesystem::path folder;  // keeps the certificate; empty: it is made anew each time
    int port = 0;                  // 0: any free one
    double secondsAYear = 12;      // a life takes about ten minutes
    double secondsAMeal = 15;      // until a point of food is gone
    std::string wishes = "";       // of everybody who joins; see the README
    Accounts* accounts = nullptr;  // of a head server; without, anybody can come with any token
    std::function<std::chrono::system_clock::time_point()> now = &std::chrono::system_clock::now;
};

} // namespace practice
