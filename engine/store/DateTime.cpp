/*
 * Turns text into a moment in UTC with the offset of the clock that told it, and back again. Parse
 * subtracts the offset and ToText adds it, so the text shows the local time once more. Fractions
 * are kept to the millisecond but not written.
 */
#include "engine/store/DateTime.h"

#include <regex>

namespace engine
{

using namespace std::chrono;

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
    static const std::regex form(
        R"((\d{4})-(\d\d)-(\d\d)[T ](\d\d):(\d\d):(\d\d)(\.\d{1,9})?(Z|([+-])(\d\d):?(\d\d))?)");
    std::cmatch part;
    if (!std::regex_match(text.data(), text.data() + text.size(), part, form))
        return std::nullopt;
    auto number = [&](size_t index) { return ParseInt(part[index].str()).value_or(0); };

    year_month_day date(year(number(1)), month(unsigned(number(2))), day(unsigned(number(3))));
    // Second 60 is let through for leap seconds; 23:59:60 becomes 00:00:00 of the next day.
    if (!date.ok() || number(4) > 23 || number(5) > 59 || number(6) > 60)
        return std::nullopt;
    date = std::clamp(date, year(1700) / 1 / 1, year(2250) / 12 / 31); // the clock reaches no further
    DateTime result;
    // "-03:30" gives 3 * 60 + 30 = 210, and the sign makes it -210 minutes.
    result.offset = minutes((number(10) * 60 + number(11)) * (part[9] == "-" ? -1 : 1));
    double fraction = part[7].matched ? ParseFloat("0" + part[7].str()).value_or(0) : 0;
    // 18:30 at +08:00 is stored as 10:30 UTC.
    result.time = sys_days(date) + hours(number(4)) + minutes(number(5)) + seconds(number(6)) +
                  milliseconds(int(fraction * 1000)) - result.offset;
    return result;
}

std::string DateTime::ToText() const
{
    // floor rounds downwards also before 1970, where a plain cast would give the following day.
    auto day = floor<days>(time + offset);
    year_month_day date = day;
    auto seconds = floor<std::chrono::seconds>(time + offset - day).count();
    auto away = abs(offset).count();
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}{}{:02}:{:02}", int(date.year()), unsigned(date.month()),
        unsigned(date.day()), seconds / 3600, seconds / 60 % 60, seconds % 60, offset.count() < 0 ? '-' : '+',
        away / 60, away % 60);
}

} // namespace engine
