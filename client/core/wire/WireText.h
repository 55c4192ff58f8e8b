#pragma once

#include "engine/base/Text.h"

#include <flatbuffers/flatbuffers.h>

// Texts and lists of messages, in which any field can be absent. Include it in source files only.

inline std::string ToText(const flatbuffers::String* text)
{
    return text ? engine::ValidUtf8({text->c_str(), text->size()}) : std::string();
}

// For loops over a list of tables or texts: an absent one has no items.
template <typename T>
const flatbuffers::Vector<flatbuffers::Offset<T>>& Each(const flatbuffers::Vector<flatbuffers::Offset<T>>* list)
{
    alignas(4) static constexpr std::array<uint8_t, 4> empty{};
    return list ? *list : *reinterpret_cast<const flatbuffers::Vector<flatbuffers::Offset<T>>*>(empty.data());
}

inline std::vector<std::string> ToTexts(const flatbuffers::Vector<flatbuffers::Offset<flatbuffers::String>>* list)
{
    std::vector<std::string> texts;
    for (const flatbuffers::String* text : Each(list))
        texts.push_back(ToText(text));
    return texts;
}
