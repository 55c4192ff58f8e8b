#pragma once

#include "engine/base/Math.h"

namespace engine
{

// The part of its parent that an element hangs on: two corners in shares of the parent's size. Where both are the same,
// the element keeps its own size; where they differ, it stretches with the parent.
// Written as "0 0, 1 1", as one point "0.5 1", or in words: "top left", "center", "stretch", "stretch bottom".
struct Anchors
{
    Vector2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
    bool operator==(const Anchors&) const = default;
};

// Width and height, on an axis that stretches what is added to the stretched length. Written as "120 40" or
// "120 auto": as long as what is in it.
struct ElementSize
{
    static constexpr float automatic = std::numeric_limits<float>::infinity();
    Vector2 value{automatic, automatic};
    bool operator==(const ElementSize&) const = default;
};

// Everything that decides where an element lies in its parent. As a whole it is written in short: "top left" (hangs by
// this corner), "stretch" (fills the parent), "stretch 8" (with margins; or two: sides and ends, or four: left, top,
// right, bottom), "stretch bottom 12" (a strip along the lower edge with 12 free at both sides).
struct ElementPlacement
{
    Anchors anchors;
    Vector2 pivot{0.5f, 0.5f};  // the point of the element that it is placed and turned by, in shares of its size
    Vector2 offset{0.0f, 0.0f}; // from the anchors to the pivot
    ElementSize size;
};

// Room along the edges. Written as one number, as two (sides, ends) or as four: left, top, right, bottom.
struct Margins
{
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Margins&) const = default;
};

template <typename T>
struct FieldText;
template <>
struct FieldText<Anchors>
{
    static bool Read(std::string_view text, Anchors& value);
    static std::string Write(const Anchors& value);
};
template <>
struct FieldText<ElementSize>
{
    static bool Read(std::string_view text, ElementSize& value);
    static std::string Write(const ElementSize& value);
};
template <>
struct FieldText<ElementPlacement>
{
    static bool Read(std::string_view text, ElementPlacement& value);
    static std::string Write(const ElementPlacement& value);
};
template <>
struct FieldText<Margins>
{
    static bool Read(std::string_view text, Margins& value);
    static std::string Write(const Margins& value);
};

} // namespace engine
