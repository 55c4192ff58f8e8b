/*
 * Converts field values to text and back, with one specialisation per kind of type. Read answers
 * whether the text was valid. A failed Read may still change the value: floats, enums and colors
 * fall back to a default, while integers keep what they had. The general template is only
 * declared, so a type without a specialisation has no text form, which HasTextForm in FieldTypes.h
 * tests.
 */
#pragma once

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/scene/EnumNames.h"

namespace engine
{

// How a value stands in a template, a settings file or a printed tree. Specialise it for a type that has a
// text form, an asset for instance:
//     template <> struct FieldText<SpriteRef> { static bool Read(...); static std::string Write(...); };
template <typename T>
struct FieldText;

template <>
struct FieldText<bool>
{
    static bool Read(std::string_view text, bool& value)
    {
        // Any text but "true" sets false, and only "false" does so with success.
        value = text == "true";
        return value || text == "false";
    }
    static std::string Write(bool value) { return value ? "true" : "false"; }
};

template <typename T>
    requires std::is_integral_v<T>
struct FieldText<T>
{
    static bool Read(std::string_view text, T& value)
    {
        auto number = ParseInteger(text);
        // Refuses what T can't hold instead of cutting it: "300" for a uint8_t fails and leaves
        // value alone.
        if (!number || !std::in_range<T>(*number))
            return false;
        value = T(*number);
        return true;
    }
    static std::string Write(T value) { return fmt::format("{}", value); }
};

template <typename T>
    requires std::is_floating_point_v<T>
struct FieldText<T>
{
    static bool Read(std::string_view text, T& value)
    {
        auto number = ParseFloat(text);
        value = T(number.value_or(0));
        return number.has_value();
    }
    static std::string Write(T value) { return fmt::format("{}", value); }
};

template <typename T>
    requires std::is_enum_v<T>
struct FieldText<T>
{
    static bool Read(std::string_view text, T& value)
    {
        auto known = EnumNames<T>::Find(text);
        value = known.value_or(T{});
        return known.has_value();
    }
    // A value without a known name is written as an empty text, which Read refuses.
    static std::string Write(T value) { return std::string(EnumNames<T>::Of(value)); }
};

template <>
struct FieldText<std::string>
{
    static bool Read(std::string_view text, std::string& value)
    {
        value = text;
        return true;
    }
    static std::string Write(const std::string& value) { return value; }
};

template <>
struct FieldText<Color>
{
    static bool Read(std::string_view text, Color& value)
    {
        auto color = Color::Parse(text);
        value = color.value_or(Color{});
        return color.has_value();
    }
    static std::string Write(const Color& value) { return value.ToText(); }
};

// Numbers separated by blanks: "1 0.5".
template <int length>
struct FieldText<glm::vec<length, float, glm::defaultp>>
{
    using Vector = glm::vec<length, float, glm::defaultp>;
    static bool Read(std::string_view text, Vector& value)
    {
        int count = 0;
        for (std::string_view part : Split(text, ' '))
        {
            // Extra blanks between numbers are allowed.
            if (part.empty())
                continue;
            auto number = ParseFloat(part);
            // A vector of 2 reads "1 0.5" with count ending at 2; in "1 2 3" the third number
            // meets count == length and fails. With "1" alone, value[0] is already set when the
            // last check fails.
            if (!number || count == length)
                return false;
            value[count++] = *number;
        }
        return count == length;
    }
    static std::string Write(const Vector& value)
    {
        std::string text;
        for (int i = 0; i < length; i++)
            text += fmt::format("{}{}", i ? " " : "", value[i]);
        return text;
    }
};

} // namespace engine
