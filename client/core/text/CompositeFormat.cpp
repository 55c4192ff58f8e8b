/*
 * Fills translated patterns such as "{0,8:F1}" with texts and numbers. CompositeFormat walks the
 * pattern and hands the inside of each placeholder to Fill, which picks the argument, lets ToText
 * shape it and pads the result. A number is kept as its decimal digits, and ToText rounds those
 * digits as text instead of calculating with the value. One broken placeholder makes the whole
 * pattern give none.
 */
#include "client/core/text/CompositeFormat.h"

#include "engine/base/Text.h"

#include <charconv>

using namespace engine;

// Without a precision, to_chars writes the fewest digits that read back as the same value. The
// fixed form keeps out exponents, which RoundDigits couldn't read.
template <typename Number>
static std::string ShortestDigits(Number value)
{
    std::array<char, 400> buffer; // the longest double has some 330
    auto end = std::to_chars(buffer.begin(), buffer.end(), value, std::chars_format::fixed).ptr;
    return {buffer.data(), size_t(end - buffer.data())};
}
// Floats need their own overload: widened to double, 0.1f would come out as 0.10000000149011612.
std::string FormatArgument::Digits(float value) { return ShortestDigits(value); }
std::string FormatArgument::Digits(double value) { return ShortestDigits(value); }

namespace
{
struct NumberFormat
{
    size_t leastWhole = 1;
    size_t leastDecimals = 0, mostDecimals = 0;
    bool percent = false;
};
} // namespace

// None marks a note, which ToText then ignores. "F" alone means two decimals. In "0.0#" each "0"
// is a digit that must appear and the "#" one that may, so 2 becomes "2.0" and 1.25 stays "1.25".
static std::optional<NumberFormat> ParseNumberFormat(std::string_view format)
{
    if (format.starts_with('F') || format.starts_with('P'))
    {
        std::optional<int64_t> decimals = format.size() == 1 ? 2 : ParseInteger(format.substr(1));
        if (!decimals || *decimals < 0 || *decimals > 99)
            return std::nullopt;
        return NumberFormat{1, size_t(*decimals), size_t(*decimals), format[0] == 'P'};
    }
    if (format.empty() || format.find_first_not_of("0#.") != format.npos)
        return std::nullopt;
    size_t point = std::min(format.find('.'), format.size());
    std::string_view whole = format.substr(0, point), decimals = format.substr(std::min(point + 1, format.size()));
    return NumberFormat{size_t(std::count(whole.begin(), whole.end(), '0')),
        size_t(std::count(decimals.begin(), decimals.end(), '0')), decimals.size()};
}

// Works on the decimal digits, so that what people read as a half is one.
static std::string RoundDigits(std::string_view number, const NumberFormat& format)
{
    bool negative = number.starts_with('-');
    number.remove_prefix(negative);
    size_t point = std::min(number.find('.'), number.size());
    std::string digits(number.substr(0, point));
    digits += number.substr(std::min(point + 1, number.size()));
    // A percentage only moves the point: 0.125 with "P1" has the digits "0125", the point goes
    // from 1 to 3, and the result is "12.5%".
    point += format.percent ? 2 : 0;
    size_t end = point + format.mostDecimals;
    digits.resize(std::max(digits.size(), end + 1), '0');

    // The first dropped digit decides: 2.675 with "F2" keeps "267", sees the 5 and gives 2.68,
    // although the binary value lies just below the half.
    bool up = digits[end] >= '5';
    digits.resize(end);
    for (size_t i = end; up && i > 0; i--)
    {
        up = digits[i - 1] == '9';
        digits[i - 1] = up ? '0' : char(digits[i - 1] + 1);
    }
    // The carry ran through all digits: 9.96 with "F1" turns "99" into "00", then into "100" with
    // the point at 2, which reads "10.0".
    if (up)
    {
        digits.insert(0, 1, '1');
        point++;
    }

    std::string whole = digits.substr(0, point), decimals = digits.substr(point);
    whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
    whole.insert(0, format.leastWhole - std::min(format.leastWhole, whole.size()), '0');
    while (decimals.size() > format.leastDecimals && decimals.back() == '0')
        decimals.pop_back();
    std::string text = decimals.empty() ? whole : whole + "." + decimals;
    // A value rounded to nothing loses its minus: -0.04 with "F1" is "0.0".
    bool zero = text.find_first_not_of("0.") == text.npos;
    return (negative && !zero ? "-" : "") + text + (format.percent ? "%" : "");
}

std::string FormatArgument::ToText(std::string_view format) const
{
    std::optional<NumberFormat> numberFormat = isNumber ? ParseNumberFormat(format) : std::nullopt;
    // Infinities and NaN are written with letters, so they skip the rounding and stay words.
    bool finite = !text.empty() && text.find_first_not_of("-.0123456789") == text.npos;
    return numberFormat && finite ? RoundDigits(text, *numberFormat) : text;
}

// "0", "0:note" or "0,-8:note", without the braces.
static std::optional<std::string> Fill(std::string_view item, std::span<const FormatArgument> arguments)
{
    // The first colon ends the index and width, so a note may itself hold commas and colons.
    size_t colon = std::min(item.find(':'), item.size());
    std::string_view format = item.substr(std::min(colon + 1, item.size()));
    std::vector<std::string_view> place = Split(item.substr(0, colon), ',');
    std::optional<int64_t> index = ParseInteger(Trim(place[0]));
    std::optional<int64_t> width = place.size() == 2 ? ParseInteger(Trim(place[1])) : 0;
    if (place.size() > 2 || !width || *width < -1000 || *width > 1000 || !index || *index < 0 ||
        *index >= int64_t(arguments.size()))
        return std::nullopt;

    std::string text = arguments[size_t(*index)].ToText(format);
    // The width counts code points, not bytes. A longer text is left whole, and std::min keeps the
    // unsigned difference from wrapping.
    size_t length = ToCodePoints(text).size(), wanted = size_t(std::abs(*width));
    text.insert(*width < 0 ? text.size() : 0, wanted - std::min(wanted, length), ' ');
    return text;
}

std::optional<std::string> CompositeFormat(std::string_view pattern, std::span<const FormatArgument> arguments)
{
    std::string text;
    while (!pattern.empty())
    {
        size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        text += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty())
            break;
        // Tested before placeholders, so "{{0}}" gives "{0}".
        if (pattern.starts_with("{{") || pattern.starts_with("}}"))
        {
            text += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }

        size_t end = pattern.find('}');
        if (pattern[0] == '}' || end == pattern.npos)
            return std::nullopt;
        std::optional<std::string> filled = Fill(pattern.substr(1, end - 1), arguments);
        if (!filled)
            return std::nullopt;
        // This goes to the output and not back into the pattern, so braces inside an argument are
        // not read again.
        text += *filled;
        pattern.remove_prefix(end + 1);
    }
    return text;
}
