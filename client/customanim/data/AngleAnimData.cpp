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

void AngleAnimData::TrimData()
{
    if (!hasPendingTrimming())
        return;
    constexpr int beside = 2; // ticks: a key there keeps the motion from slowing down before the cut
    const Curve curve = ToCurve();
    int first = trimStart, last = keys.empty() ? 0 : keys.back().time;
    std::vector<int> added;
    if (trimStart > 0)
        added = {first, first + beside};
    if (trimStart + length < last)
    {
        last = trimStart + length;
        added.insert(added.end(), {last - beside, last});
    }

    std::erase_if(keys, [&](const KeyData& key) { return key.time < first || key.time > last; });
    for (int tick : added)
        if (tick >= first && tick <= last && std::ranges::find(keys, tick, &KeyData::time) == keys.end())
            keys.push_back({int16_t(tick), KeyData::ToValue(curve.Evaluate(ToFloatTime(tick)))});
    std::ranges::sort(keys, {}, &KeyData::time);
    for (KeyData& key : keys)
        key.time = int16_t(key.time - trimStart);
    trimStart = 0;
}
