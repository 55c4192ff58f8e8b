#include "client/customanim/data/AngleAnimData.h"

using engine::Curve;

int16_t KeyData::ToValue(float degrees)
{
    constexpr float rounding = 1 / 64.f; // a whole degree that a joint was set to is read from it as the same one
    return int16_t(int(std::floor(degrees + rounding)));
}

Curve AngleAnimData::ToCurve() const
{
    Curve curve;
    for (const KeyData& key : keys)
        curve.Add(ToFloatTime(key.time), key.value);
    return curve;
}

void AngleAnimData::FromCurve(const Curve& curve)
{
    keys.clear();
    for (const Curve::Key& key : curve.keys())
        keys.push_back({ToIntTime(key.time), KeyData::ToValue(key.value)});
}

void AngleAnimData::StartAt(int tick)
{
    int moved = tick - timeOffset;
    trimStart = int16_t(trimStart + moved);
    length = int16_t(length - moved);
    timeOffset = int16_t(tick);
}

bool AngleAnimData::hasPendingTrimming() const
{
    return trimStart > 0 || (!keys.empty() && trimStart + length < keys.back().time);
}

// The key at that time, which gets the curve's value there if it is new.
static int KeyAt(Curve& curve, float time)
{
    for (size_t i = 0; i < curve.keys().size(); i++)
        if (float key = curve.keys()[i].time; std::abs(key - time) <= 1e-6f * std::max(key, time))
            return int(i);
    return *curve.Add(time, curve.Evaluate(time));
}

void AngleAnimData::TrimData()
{
    if (!hasPendingTrimming())
        return;
    Curve curve = ToCurve();
    bool shortened = !keys.empty() && trimStart + length < keys.back().time;
    if (trimStart > 0)
        for (int first = KeyAt(curve, ToFloatTime(trimStart)); first > 0; first--)
            curve.Remove(0);
    if (shortened)
        for (int last = KeyAt(curve, ToFloatTime(trimStart + length)); int(curve.keys().size()) > last + 1;)
            curve.Remove(last + 1);
    FromCurve(curve);
    for (KeyData& key : keys)
        key.time = int16_t(key.time - trimStart);
    trimStart = 0;
}
