#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Finds the addresses of a host, for a routine to wait for; none when there are none.
//     std::vector<std::string> addresses = co_await NameLookup::Start("play.example.org");
class NameLookup
{
public:
    using Addresses = std::vector<std::string>;
    static std::shared_ptr<NameLookup> Start(const std::string& host);

    bool finished() const { return done; }
    Addresses TakeResult() { return std::move(addresses); }

private:
    std::atomic<bool> done = false; // after the addresses have been written
    Addresses addresses;
};

// Asks a numeric address for a sign of life, for a routine to wait for. Systems may keep programs from doing so: then
// the outcome is Refused.
//     Ping::Answer answer = co_await Ping::Start("192.0.2.7");
class Ping
{
public:
    enum class Outcome
    {
        Answered,
        Refused,
        Silent, // no answer within the time
    };
    struct Answer
    {
        Outcome outcome = Outcome::Silent;
        int milliseconds = 0;
    };
    static constexpr std::chrono::milliseconds usualPatience{4000};
    static std::shared_ptr<Ping> Start(const std::string& address, std::chrono::milliseconds patience = usualPatience);

    void Finish(Answer received); // the network's side does
    bool finished() const { return done; }
    Answer TakeResult() const { return answer; }

    // Answers in place of the network; for tests.
    static inline std::function<Answer(const std::string& address)> standIn;

private:
    std::atomic<bool> done = false; // after the answer has been written
    Answer answer;
};

} // namespace engine
