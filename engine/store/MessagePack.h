#pragma once

#include "engine/scene/Fields.h"

namespace engine
{

// Raw bytes in a described record.
struct Bytes
{
    std::string content;
};
template <>
struct FieldText<Bytes>
{
    static bool Read(std::string_view text, Bytes& value)
    {
        value.content = text;
        return true;
    }
    static std::string Write(const Bytes& value) { return value.content; }
};

bool ReadMessagePack(std::string_view bytes, const FieldType& type, void* value);
std::string WriteMessagePack(const FieldType& type, const void* value);

// The same values as JSON has (see Json.h), in fewer bytes. Enums stand there by name. None for damaged bytes.
template <typename T>
std::optional<T> FromMessagePack(std::string_view bytes)
{
    T value{};
    return ReadMessagePack(bytes, FieldTypeOf<T>(), &value) ? std::optional<T>(std::move(value)) : std::nullopt;
}
template <typename T>
std::string ToMessagePack(const T& value)
{
    return WriteMessagePack(FieldTypeOf<T>(), &value);
}

} // namespace engine
