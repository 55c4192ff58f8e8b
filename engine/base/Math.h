#pragma once

#include "engine/base/Standard.h"

namespace engine
{

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

// A colour with straight alpha, each part 0 to 1; parts above 1 glow.
struct Color
{
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
    Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    static const Color white, black, clear;

    // "#rgb", "#rrggbb", "#rrggbbaa" or a name ("red", "silver"); none for anything else.
    static std::optional<Color> Parse(std::string_view text);
    std::string ToText() const; // "#rrggbbaa"
};

inline const Color Color::white{1, 1, 1, 1}, Color::black{0, 0, 0, 1}, Color::clear{0, 0, 0, 0};

// An axis-parallel rectangle; y grows upwards.
struct Rectangle
{
    Vector2 min{0, 0}, max{0, 0};

    bool operator==(const Rectangle&) const = default;
    float width() const { return max.x - min.x; }
    float height() const { return max.y - min.y; }
    Vector2 size() const { return max - min; }
    Vector2 center() const { return (min + max) * 0.5f; }
    bool Contains(Vector2 point) const
    {
        return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
    }
    bool Overlaps(const Rectangle& other) const
    {
        return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y && other.min.y < max.y;
    }
};

// Angles are in degrees everywhere outside of this header.
inline float ToRadians(float degrees) { return degrees * 0.017453292519943295f; }
inline float ToDegrees(float radians) { return radians * 57.29577951308232f; }

// Turns about z, then x, then y, each in degrees.
Quaternion FromEuler(Vector3 degrees);
Vector3 ToEuler(const Quaternion& rotation); // each part 0 to 360

} // namespace engine
