#include "client/customanim/recorders/AnimCurveUtil.h"

using engine::Curve;

// From the end towards the start. The first and the last key stay.
Curve AnimCurveUtil::Compress(const Curve& curve, float maxDelta, int checkSteps)
{
    const auto& keys = curve.keys();
    Curve thinned = curve;
    float next = curve.end(); // of the last key that was kept
    for (int i = int(keys.size()) - 2; i > 0; i--)
    {
        const Curve::Key &key = keys[size_t(i)], &before = keys[size_t(i) - 1];
        thinned.Remove(i);
        auto differs = [&](float time) { return std::abs(curve.Evaluate(time) - thinned.Evaluate(time)) >= maxDelta; };
        for (int step = 0; step < checkSteps; step++)
        {
            float share = checkSteps > 1 ? float(step) / float(checkSteps - 1) : 0;
            if (differs(key.time + share * (before.time - key.time)) || differs(key.time + share * (next - key.time)))
            {
                thinned.Add(key);
                next = key.time;
                break;
            }
        }
    }
    return thinned;
}
