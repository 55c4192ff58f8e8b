/*
 * Converts between UTF-8 and code points, and trims, splits, parses and lowercases text. Decoding
 * runs through TakeCodePoint and encoding through AppendUtf8; ValidUtf8 and ToLower are round
 * trips through both, so broken input leaves them as valid UTF-8. Trim and Split return views into
 * the caller's text, which must outlive them.
 */
#include "engine/base/Text.h"

#include <charconv>
#include <cwctype>
#include <locale.h>

namespace engine
{

static constexpr char32_t replacement = 0xFFFD;

// Reads one character at the front and removes its bytes; a broken sequence costs one byte.
static char32_t TakeCodePoint(std::string_view& rest)
{
    auto byte = [&](size_t i) { return static_cast<unsigned char>(rest[i]); };
    unsigned first = byte(0);
    // The leading bits of the first byte tell the length; 0 marks a byte that can't start a
    // character, such as a continuation byte. The caller must pass at least one byte.
    size_t length = first < 0x80 ? 1 : (first >> 5) == 0x6 ? 2 : (first >> 4) == 0xE ? 3 : (first >> 3) == 0x1E ? 4 : 0;
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};

    // The mask drops the length bits. For E2 82 AC: E2 & 0F = 2, then 82 adds 2 to give 0x82, and
    // AC adds 0x2C to give 0x20AC.
    char32_t value = length == 1 ? first : first & (0x7F >> length);
    bool valid = length > 0 && length <= rest.size();
    for (size_t i = 1; valid && i < length; i++)
    {
        valid = (byte(i) & 0xC0) == 0x80;
        value = (value << 6) | (byte(i) & 0x3F);
    }
    // Rejects characters written longer than needed (C0 80 gives 0, below 0x80), surrogates and
    // values past the end of Unicode. Skipping one byte then lets a good character right behind
    // the broken one still be read.
    valid = valid && value >= smallest[length] && value <= 0x10FFFF && (value < 0xD800 || value > 0xDFFF);
    rest.remove_prefix(valid ? length : 1);
    return valid ? value : replacement;
}

std::u32string ToCodePoints(std::string_view utf8)
{
    std::u32string result;
    result.reserve(utf8.size());
    while (!utf8.empty())
        result.push_back(TakeCodePoint(utf8));
    return result;
}

void AppendUtf8(std::string& out, char32_t c)
{
    if (c > 0x10FFFF || (c >= 0xD800 && c <= 0xDFFF))
        c = replacement;
    if (c < 0x80)
        out += char(c);
    else if (c < 0x800)
        out += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    else if (c < 0x10000)
        out += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    else
        out += {
            char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
}

std::string ToUtf8(std::u32string_view codePoints)
{
    std::string result;
    for (char32_t c : codePoints)
        AppendUtf8(result, c);
    return result;
}

std::string ValidUtf8(std::string_view utf8) { return ToUtf8(ToCodePoints(utf8)); }

std::string_view Trim(std::string_view text)
{
    // Blanks are strings because U+3000 takes three bytes. One round takes a blank of one kind
    // from one end at most, so rounds repeat until the size stays the same.
    constexpr std::array<std::string_view, 5> blanks{" ", "\t", "\r", "\n", "\u3000"};
    for (size_t before = text.npos; text.size() != before;)
    {
        before = text.size();
        for (std::string_view blank : blanks)
            if (text.starts_with(blank))
                text.remove_prefix(blank.size());
            else if (text.ends_with(blank))
                text.remove_suffix(blank.size());
    }
    return text;
}

std::vector<std::string_view> Split(std::string_view text, char separator)
{
    std::vector<std::string_view> pieces;
    for (;;)
    {
        // Without a separator the rest becomes the last piece, so an empty text gives one empty
        // piece, not none.
        size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == text.npos)
            return pieces;
        text.remove_prefix(end + 1);
    }
}

template <typename Number>
static std::optional<Number> ParseWhole(std::string_view text)
{
    Number value{};
    // from_chars stops at the first character that doesn't fit, so "12px" is caught by comparing
    // the end. Leading blanks or a plus sign fail too, as does a value out of range.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || text.empty())
        return std::nullopt;
    return value;
}

std::optional<float> ParseFloat(std::string_view text) { return ParseWhole<float>(text); }
std::optional<int64_t> ParseInteger(std::string_view text) { return ParseWhole<int64_t>(text); }
std::optional<int> ParseInt(std::string_view text) { return ParseWhole<int>(text); }

std::string ToLower(std::string text)
{
    // Whatever language the system speaks. Where this one is missing, only A to Z have small letters.
    static const locale_t utf8 = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    static const locale_t letters = utf8 ? utf8 : newlocale(LC_CTYPE_MASK, "C", nullptr);
    std::u32string lower = ToCodePoints(text);
    // Maps one code point to one, though the length in bytes may change.
    for (char32_t& c : lower)
        c = char32_t(towlower_l(wint_t(c), letters));
    return ToUtf8(lower);
}

} // namespace engine
