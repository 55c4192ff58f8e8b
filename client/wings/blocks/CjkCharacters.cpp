/*
 * Decides by fixed ranges of code points, and a text counts as soon as one of its characters does.
 */
#include "client/wings/blocks/CjkCharacters.h"

#include "engine/base/Text.h"

bool CjkCharacters::IsCJKChar(char32_t codePoint)
{
    struct Range
    {
        char32_t first, last;
    };
    // Both ends belong to a range. Kana fall into the gap after 0x303F: U+3042 gives false, while
    // U+4E2D lies in 0x4E00 to 0x9FFF and gives true.
    static constexpr Range ranges[]{{0x2E80, 0x2FDF}, {0x2FF0, 0x303F}, {0x31C0, 0x31EF}, {0x3200, 0x4DBF},
        {0x4E00, 0x9FFF}, {0xF900, 0xFAFF}, {0xFE30, 0xFE4F}, {0x1F200, 0x1F2FF}, {0x20000, 0x2A6DF},
        {0x2A700, 0x2EBEF}, {0x2F800, 0x2FA1F}};
    return std::ranges::any_of(
        ranges, [codePoint](const Range& range) { return range.first <= codePoint && codePoint <= range.last; });
}

bool CjkCharacters::ContainsCJKCharacter(std::string_view text)
{
    return std::ranges::any_of(engine::ToCodePoints(text), &IsCJKChar);
}
