#pragma once

#include "engine/scene/FieldText.h"

namespace engine
{

// The first and strongest part of a drawing order: what lies in a later layer covers what lies in an earlier one.
struct SortingLayer
{
    int index = 2; // "Default"

    auto operator<=>(const SortingLayer&) const = default;
    const std::string& name() const;
    static std::optional<SortingLayer> Find(std::string_view name);

    // From back to front.
    static const std::vector<std::string>& Names();
};

template <>
struct FieldText<SortingLayer>
{
    static bool Read(std::string_view text, SortingLayer& value);
    static std::string Write(const SortingLayer& value) { return value.name(); }
};

} // namespace engine
