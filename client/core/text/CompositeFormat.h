#pragma once

#include "engine/base/Standard.h"

// A value for a placeholder of CompositeFormat: a text or a number.
class FormatArgument
{
public:
    FormatArgument(std::string_view text) : text(text) {}
    FormatArgument(const std::string& text) : text(text) {}
    FormatArgument(const char* text) : text(text) {}
    template <typename Number>
        requires(std::is_arithmetic_v<Number> && !std::is_same_v<Number, bool>)
    FormatArgument(Number value) : text(Digits(value)), isNumber(true)
    {
    }

    // Numbers know "0.0#" and its like, "F1" (decimals) and "P1" (a percentage). Halves are rounded away from zero.
    // Any other format is a note to the translators, and so is every format of a text.
    std::string ToText(std::string_view format = "") const;

private:
    static std::string Digits(float value); // as few as tell the value from its neighbours
    static std::string Digits(double value);
    template <std::integral Integer>
    static std::string Digits(Integer value)
    {
        return fmt::format("{}", value);
    }

    std::string text;
    bool isNumber = false;
};

// Fills the placeholders of a pattern: "{0}", "{1:a note or a number format}", "{0,8}" to fill up with blanks on the
// left and "{0,-8}" on the right; "{{" and "}}" are braces. Patterns come from translators and from the server: one
// that is broken or asks for a missing argument gives none.
std::optional<std::string> CompositeFormat(std::string_view pattern, std::span<const FormatArgument> arguments);

// "0.0#" and the other formats of a FormatArgument, for a number alone.
inline std::string FormatNumber(const FormatArgument& number, std::string_view format) { return number.ToText(format); }
