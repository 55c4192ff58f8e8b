#pragma once

#include "engine/base/Standard.h"

// A part of a text that must not be read, in UTF-16 units; the end belongs to it.
struct CensorMark
{
    int startPos = 0, endPos = 0;
    bool operator==(const CensorMark&) const = default;
};

// The text with a star for each unit that is marked. Marks may overlap and reach beyond the text.
std::string ReplaceCensoredText(std::string_view text, std::span<const CensorMark> marks);
