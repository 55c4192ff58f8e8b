#pragma once

#include "client/customanim/data/DiscreteTimeSpan.h"
#include "engine/motion/Curve.h"

// The angle of a joint at a tick of its span.
struct KeyData
{
    int16_t time = 0;
    int16_t value = 0; // whole degrees

    void Describe(engine::Fields& fields)
    {
        fields("t", time);
        fields("v", value);
    }

    static int16_t ToValue(float degrees);
};

// What was recorded of one joint in one go.
class AngleAnimData : public DiscreteTimeSpan
{
public:
    std::vector<KeyData> keys;

    void Describe(engine::Fields& fields)
    {
        DiscreteTimeSpan::Describe(fields);
        fields("k", keys);
    }

    engine::Curve ToCurve() const; // seconds from the span's start → degrees
    void FromCurve(const engine::Curve& curve);

    // Moves start or end to a tick within the span. The keys follow with TrimData: while one records over this span,
    // it gets shorter in each frame.
    void StartAt(int tick);
    void EndAt(int tick) { length = int16_t(tick - timeOffset); }
    bool hasPendingTrimming() const;
    void TrimData();

private:
    int16_t trimStart = 0; // by how much the start has moved since the keys were made
};
