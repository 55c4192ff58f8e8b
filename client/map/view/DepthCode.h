#pragma once

#include <string_view>

// The part of the shaders of ground and water that reads Map::GroundDepth. `place` goes from -0.5 to 0.5 over the tile;
// the values "_depths0" to "_depths3" are its rows.
inline constexpr std::string_view depthCode = R"(
vec4 Weights(float place)
{
    vec4 away = abs(place * 2.0 - vec4(-1.5, -0.5, 0.5, 1.5));
    vec4 wide = max(1.5 - away, 0.0), narrow = max(0.5 - away, 0.0);
    return 0.5 * wide * wide - 1.5 * narrow * narrow;
}

vec4 WeightSlopes(float place)
{
    vec4 from = place * 2.0 - vec4(-1.5, -0.5, 0.5, 1.5), away = abs(from);
    return -2.0 * sign(from) * (max(1.5 - away, 0.0) - 3.0 * max(0.5 - away, 0.0));
}

// The share of water, and how it grows to the east and to the north.
vec3 Share(vec2 place)
{
    vec4 row0 = _depths0, row1 = _depths1, row2 = _depths2, row3 = _depths3;
    vec4 across = Weights(place.x), slopes = WeightSlopes(place.x), along = Weights(place.y);
    vec4 rows = vec4(dot(across, row0), dot(across, row1), dot(across, row2), dot(across, row3));
    return vec3(dot(along, rows),
        dot(along, vec4(dot(slopes, row0), dot(slopes, row1), dot(slopes, row2), dot(slopes, row3))),
        dot(WeightSlopes(place.y), rows));
}

float DepthOf(float share)
{
    return max((share > 0.0 ? share / max(1.0 - 2.0 * share, 0.01) : share) + 0.12, 0.0);
}
)";
