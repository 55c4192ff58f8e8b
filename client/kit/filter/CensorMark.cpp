/*
 * Walks through a UTF-8 text by characters while it counts UTF-16 units, the measure of the marks,
 * and puts stars where a mark touches a character.
 */
#include "client/kit/filter/CensorMark.h"

#include "engine/text/Utf16.h"

static size_t BytesOfCharacter(unsigned char first)
{
    return first < 0x80 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
}

std::string ReplaceCensoredText(std::string_view text, std::span<const CensorMark> marks)
{
    std::string result;
    int unit = 0;
    while (!text.empty())
    {
        std::string_view character = text.substr(0, BytesOfCharacter(uint8_t(text[0])));
        int end = unit + int(engine::Utf16Length(character));
        // A character is hidden whole: if it takes units 0 and 1, a mark from 1 to 1 is enough and
        // gives two stars.
        bool hidden = std::ranges::any_of(
            marks, [&](const CensorMark& mark) { return mark.startPos < end && mark.endPos >= unit; });
        result += hidden ? std::string(size_t(end - unit), '*') : std::string(character);
        text.remove_prefix(character.size());
        unit = end;
    }
    return result;
}
