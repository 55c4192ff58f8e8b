#pragma once

#include "engine/base/Standard.h"

// Whether characters of Chinese writing, or marks that stand among them, are in a text. Kana and Hangul are none.
struct CjkCharacters
{
    static bool IsCJKChar(char32_t codePoint);
    static bool ContainsCJKCharacter(std::string_view text);
};
