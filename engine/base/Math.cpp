/*
 * Converts colours to text and back, and Euler angles to quaternions and back. ToEuler takes apart
 * the very order of turns that FromEuler puts together, so the two must change together. A round
 * trip keeps the rotation but not always the numbers, and a colour is clamped and rounded to
 * bytes.
 */
#include "engine/base/Math.h"

namespace engine
{

std::optional<Color> Color::Parse(std::string_view text)
{
    static const std::map<std::string_view, std::string_view> names{{"white", "#ffffff"}, {"black", "#000000"},
        {"red", "#ff0000"}, {"green", "#008000"}, {"blue", "#0000ff"}, {"yellow", "#ffff00"}, {"orange", "#ffa500"},
        {"purple", "#a020f0"}, {"silver", "#c0c0c0"}, {"grey", "#808080"}, {"gray", "#808080"},
        {"lightblue", "#add8e6"}, {"lime", "#00ff00"}, {"cyan", "#00ffff"}, {"magenta", "#ff00ff"},
        {"brown", "#a52a2a"}, {"clear", "#00000000"}};
    if (auto named = names.find(text); named != names.end())
        text = named->second;
    if (text.empty() || text[0] != '#')
        return std::nullopt;
    text.remove_prefix(1);

    std::array<int, 8> digits{};
    if (text.size() > digits.size())
        return std::nullopt;
    for (size_t i = 0; i < text.size(); i++)
    {
        char c = text[i];
        if (c >= '0' && c <= '9')
            digits[i] = c - '0';
        else if (c >= 'a' && c <= 'f')
            digits[i] = c - 'a' + 10;
        else if (c >= 'A' && c <= 'F')
            digits[i] = c - 'A' + 10;
        else
            return std::nullopt;
    }
    auto pair = [&](int i) { return float(digits[i] * 16 + digits[i + 1]) / 255.f; };
    switch (text.size())
    {
        // A single digit covers the range by itself: f gives 15/15 = 1, and 8 gives 8/15, the same
        // as 88 in the long form (136/255).
        case 3: return Color{digits[0] / 15.f, digits[1] / 15.f, digits[2] / 15.f, 1};
        case 6: return Color{pair(0), pair(2), pair(4), 1};
        case 8: return Color{pair(0), pair(2), pair(4), pair(6)};
        default: return std::nullopt;
    }
}

std::string Color::ToText() const
{
    auto part = [](float value) { return int(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", part(r), part(g), part(b), part(a));
}

Quaternion FromEuler(Vector3 degrees)
{
    Vector3 angle{ToRadians(degrees.x), ToRadians(degrees.y), ToRadians(degrees.z)};
    return glm::angleAxis(angle.y, Vector3(0, 1, 0)) * glm::angleAxis(angle.x, Vector3(1, 0, 0)) *
           glm::angleAxis(angle.z, Vector3(0, 0, 1));
}

Vector3 ToEuler(const Quaternion& rotation)
{
    glm::mat3 m = glm::mat3_cast(rotation); // m[column][row]
    // With the product y * x * z this entry is -sin(x). Rounding can push it slightly past 1,
    // where asin would give NaN.
    float sinX = std::clamp(-m[2][1], -1.f, 1.f);
    Vector3 angle;
    angle.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f)
    {
        // Both arguments carry the factor cos(x), which cancels in atan2 but nears zero as x nears
        // 90 degrees, hence the other branch.
        angle.y = std::atan2(m[2][0], m[2][2]);
        angle.z = std::atan2(m[0][1], m[1][1]);
    }
    else // looking straight up or down: the turn about y alone tells
    {
        angle.y = std::atan2(-m[0][2], m[0][0]);
        angle.z = 0;
    }
    auto wrap = [](float radians)
    {
        // asin gives -90 to 90, so -30 becomes 330, and a turn of 100 about x comes back as 80,
        // 180, 180.
        float degrees = std::fmod(ToDegrees(radians), 360.f);
        return degrees < 0 ? degrees + 360.f : degrees;
    };
    return {wrap(angle.x), wrap(angle.y), wrap(angle.z)};
}

} // namespace engine
