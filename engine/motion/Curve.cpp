/*
 * Keeps keys sorted by time and evaluates the curve between them as cubic Hermite pieces. Adding
 * or removing a key recalculates the slopes of the smooth ones, so Evaluate finds finished slopes
 * and needs just the two keys around its time. Straighten and CloseLoop write slopes of their own
 * and clear `smooth` on those keys, which keeps a later Add or Remove from overwriting them.
 * Reading a curve from text goes through the same Add.
 */
#include "engine/motion/Curve.h"

#include <cassert>

namespace engine
{

Curve::Curve(const char* text)
{
    // Read fills the curve, so it must stay outside the assert, which vanishes with its argument
    // under NDEBUG.
    [[maybe_unused]] bool sound = FieldText<Curve>::Read(text, *this);
    assert(sound);
}

std::optional<int> Curve::Add(const Key& key)
{
    auto place = std::lower_bound(
        allKeys.begin(), allKeys.end(), key.time, [](const Key& other, float time) { return other.time < time; });
    // Two keys at one time would make Slope and Evaluate divide by zero.
    if (place != allKeys.end() && place->time == key.time)
        return std::nullopt;
    int index = int(place - allKeys.begin());
    allKeys.insert(place, key);
    Smooth();
    return index;
}

void Curve::Remove(int index)
{
    allKeys.erase(allKeys.begin() + index);
    Smooth();
}

static float Slope(const Curve::Key& from, const Curve::Key& to)
{
    return (to.value - from.value) / (to.time - from.time);
}

void Curve::Smooth()
{
    // A smooth key takes the slope of the line from its left to its right neighbour, and the two
    // ends lie flat. With "0 0, 1 1, 2 4" the middle key gets (4 - 0) / (2 - 0) = 2.
    for (size_t i = 0; i < allKeys.size(); i++)
        if (Key& key = allKeys[i]; key.smooth)
            key.in = key.out = i == 0 || i + 1 == allKeys.size() ? 0 : Slope(allKeys[i - 1], allKeys[i + 1]);
}

void Curve::Straighten()
{
    for (size_t i = 0; i + 1 < allKeys.size(); i++)
        allKeys[i].out = allKeys[i + 1].in = Slope(allKeys[i], allKeys[i + 1]);
    for (Key& key : allKeys)
        key.smooth = false;
}

void Curve::CloseLoop()
{
    if (allKeys.size() < 3)
        return;
    Key &first = allKeys.front(), &last = allKeys.back();
    if (!first.smooth || !last.smooth || first.value != last.value)
        return;
    const Key &second = allKeys[1], &beforeLast = allKeys[allKeys.size() - 2];
    // Treats the end and the beginning as one key, whose neighbours are the key before the last
    // and the second. With "0 0, 1 2, 3 -2, 4 0" the slope is (2 + 2) / (1 + 1) = 2.
    float time = second.time - first.time + last.time - beforeLast.time;
    first.smooth = last.smooth = false;
    first.out = last.in = (second.value - beforeLast.value) / time;
}

float Curve::Evaluate(float time) const
{
    // The first key later than `time`; at exactly a key's time, that key is the one before it.
    auto after = std::upper_bound(
        allKeys.begin(), allKeys.end(), time, [](float time, const Key& key) { return time < key.time; });
    if (after == allKeys.begin())
        return allKeys.empty() ? 0 : allKeys.front().value;
    const Key& from = after[-1];
    // This must come before the cubic, where an infinite slope times 0 would give NaN.
    if (after == allKeys.end() || std::isinf(from.out) || std::isinf(after->in))
        return from.value;

    const Key& to = *after;
    float span = to.time - from.time, t = (time - from.time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.out + (3 * t2 - 2 * t3) * to.value +
           (t3 - t2) * span * to.in;
}

bool FieldText<Curve>::Read(std::string_view text, Curve& value)
{
    // A failed read leaves the keys that came before the fault.
    value = {};
    if (Trim(text).empty())
        return true;
    for (std::string_view part : Split(text, ','))
    {
        std::vector<float> numbers;
        Curve::Key key{.smooth = true};
        for (std::string_view word : Split(Trim(part), ' '))
        {
            if (word.empty())
                continue;
            bool in = word.starts_with("in="), out = word.starts_with("out=");
            auto number = word == "hold" ? std::numeric_limits<float>::infinity()
                                         : ParseFloat(in    ? word.substr(3)
                                                      : out ? word.substr(4)
                                                            : word);
            if (!number)
                return false;
            if (in)
                key.in = *number;
            else if (out || word == "hold")
                key.out = *number;
            else
                numbers.push_back(*number);
            // One explicit slope or a hold makes the key unsmooth; a slope that isn't given stays
            // 0.
            key.smooth &= !in && !out && word != "hold";
        }
        if (numbers.size() != 2 || !std::isfinite(numbers[0]) || !std::isfinite(numbers[1]))
            return false;
        key.time = numbers[0];
        key.value = numbers[1];
        if (!value.Add(key))
            return false;
    }
    return true;
}

std::string FieldText<Curve>::Write(const Curve& value)
{
    std::string text;
    for (const Curve::Key& key : value.keys())
    {
        text += fmt::format("{}{} {}", text.empty() ? "" : ", ", key.time, key.value);
        if (std::isinf(key.out))
            text += " hold";
        else if (!key.smooth)
            text += fmt::format(" in={} out={}", key.in, key.out);
    }
    return text;
}

} // namespace engine
