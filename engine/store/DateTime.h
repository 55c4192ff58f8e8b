#pragma once

#include "engine/scene/FieldText.h"

namespace engine
{

// A moment with the clock by which it was told: "2030-01-05T18:30:00+08:00". Years before 1700 and after 2250, which
// servers send for "never" and "for good", become these.
struct DateTime
{
    std::chrono::system_clock::time_point time;
    std::chrono::minutes offset{0}; // of that clock from UTC

    static std::optional<DateTime> Parse(std::string_view text); // without an offset it is UTC
    std::string ToText() const;
    std::chrono::year_month_day date() const // by that clock
    {
        return std::chrono::floor<std::chrono::days>(time + offset);
    }

    auto operator<=>(const DateTime& other) const { return time <=> other.time; }
    bool operator==(const DateTime& other) const { return time == other.time; }
};

template <>
struct FieldText<DateTime>
{
    static bool Read(std::string_view text, DateTime& value)
    {
        auto read = DateTime::Parse(text);
        value = read.value_or(DateTime{});
        return read.has_value();
    }
    static std::string Write(const DateTime& value) { return value.ToText(); }
};

} // namespace engine
