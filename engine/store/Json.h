#pragma once

#include "engine/scene/Fields.h"

namespace engine
{

// JSON that a record carries without looking into it.
struct JsonText
{
    std::string text = "null";
};
template <>
struct FieldText<JsonText>
{
    static bool Read(std::string_view text, JsonText& value)
    {
        value.text = text;
        return true;
    }
    static std::string Write(const JsonText& value) { return value.text; }
};

std::string ReadJson(std::string_view text, const FieldType& type, void* value); // answers what is wrong, or nothing
std::string WriteJson(const FieldType& type, const void* value);

// Reads a record, a list or any other described value. What is missing or null keeps its default, what isn't known is
// passed over. The fault names a place, never what stands there: that may be a secret.
//     auto quests = FromJson<PlayerDailyQuests>(answer.body);
template <typename T>
std::optional<T> FromJson(std::string_view text, std::string* fault = nullptr)
{
    T value{};
    std::string wrong = ReadJson(text, FieldTypeOf<T>(), &value);
    if (fault)
        *fault = wrong;
    return wrong.empty() ? std::optional<T>(std::move(value)) : std::nullopt;
}

// All fields in the order in which they are described, enums as numbers.
template <typename T>
std::string ToJson(const T& value)
{
    return WriteJson(FieldTypeOf<T>(), &value);
}

} // namespace engine
