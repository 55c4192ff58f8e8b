/*
 * Measures UTF-8 text in UTF-16 units and cuts it to a number of them, without converting it.
 */
#include "engine/text/Utf16.h"

#include "engine/base/Text.h"

namespace engine
{

static size_t UnitsOf(char32_t character) { return character > 0xFFFF ? 2 : 1; }

size_t Utf16Length(std::string_view utf8)
{
    size_t units = 0;
    for (char32_t character : ToCodePoints(utf8))
        units += UnitsOf(character);
    return units;
}

std::string_view CutToUtf16Length(std::string_view utf8, size_t units)
{
    size_t end = 0;
    while (end < utf8.size())
    {
        size_t next = end + 1;
        // Bytes of the form 10xxxxxx belong to the character before them. With 2 units, an a and
        // an emoji give just the a.
        while (next < utf8.size() && (utf8[next] & 0xC0) == 0x80)
            next++;
        size_t needed = Utf16Length(utf8.substr(end, next - end));
        if (needed > units)
            break;
        units -= needed;
        end = next;
    }
    return utf8.substr(0, end);
}

} // namespace engine
