#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// UTF-8 in and out of code points. Broken bytes read as U+FFFD, so any input can be shown.
std::u32string ToCodePoints(std::string_view utf8);
std::string ToUtf8(std::u32string_view codePoints);
void AppendUtf8(std::string& out, char32_t codePoint);
std::string ValidUtf8(std::string_view utf8); // the same text, broken bytes replaced

std::string_view Trim(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, char separator); // keeps empty pieces

// The whole text as a number, independent of the locale; none when anything else stands in it.
std::optional<float> ParseFloat(std::string_view text);
std::optional<int64_t> ParseInteger(std::string_view text);
std::optional<int> ParseInt(std::string_view text);

std::string ToLower(std::string text); // letters of every alphabet

} // namespace engine
