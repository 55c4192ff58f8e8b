/*
 * Turns a clock reading into place, alpha and angles. LocalTime takes the pauses out of the view's
 * clock, and the other functions are plain formulas over its result, not over the raw clock. None
 * of them changes the data, so they can be asked for any time in any order.
 */
#include "client/puppet/SpriteAnimData.h"

static constexpr float fullTurn = 2 * std::numbers::pi_v<float>;

void SpriteAnimData::Describe(engine::Fields& fields)
{
    fields(NAMED(type, offset, xOscPerSec, xAmp, xPhase, yOscPerSec, yAmp, yPhase, rotationCenterOffset, rotPerSec,
        rotPhase, rockOscPerSec, rockAmp, rockPhase, durationSec, pauseSec, startPauseSec, alphaOscPerSec,
        alphaHardness, alphaMin, alphaMax, alphaPhase));
}

float SpriteAnimData::LocalTime(double clock) const
{
    constexpr float shortestPause = 0.0001f;
    double running = clock - startPauseSec;
    if (running < 0)
        return 0;
    // Without a pause there are no cycles to count, and a duration of zero can't lead to a
    // division by zero below.
    if (pauseSec < shortestPause)
        return float(running);
    // With a duration of 2 and a pause of 1, 7.5 seconds are two cycles and 1.5, which gives 5.5.
    // At 8.5 the rest is cut to 2, and the time holds at 6 until the next cycle.
    double cycle = double(durationSec) + pauseSec, finished = std::floor(running / cycle);
    return float(finished * durationSec + std::min<double>(running - finished * cycle, durationSec));
}

engine::Vector2 SpriteAnimData::Position(float time) const
{
    return offset + engine::Vector2(xAmp * std::sin(fullTurn * (xOscPerSec * time + xPhase)),
                        yAmp * std::sin(fullTurn * (yOscPerSec * time + yPhase)));
}

float SpriteAnimData::Alpha(float time) const
{
    constexpr float hardest = 0.999f, softest = 0.001f;
    float wave = std::cos(fullTurn * (alphaOscPerSec * time + alphaPhase));
    // Hardness pushes the wave towards its ends: at 0.5 the exponent is 1/6, and 0.5 becomes about
    // 0.89. The power is taken of the absolute value because a negative base would give no number,
    // and the sign is put back after.
    if (alphaHardness > hardest)
        wave = wave > 0 ? 1.f : -1.f;
    else if (alphaHardness > softest)
        wave = std::copysign(std::pow(std::abs(wave), 1 / (10 * alphaHardness + 1)), wave);
    // From 0.2 to 1 the middle is 0.6, and the wave moves alpha by up to 0.4 either way.
    float middle = (alphaMax + alphaMin) / 2;
    return middle + wave * (alphaMax - middle);
}

float SpriteAnimData::Rocking(float time) const
{
    // The amplitude counts in turns, so 0.25 rocks by up to about 1.57 radians to either side.
    return -fullTurn * rockAmp * std::sin(fullTurn * (rockOscPerSec * time + rockPhase));
}

float SpriteAnimData::Rotation(float time) const { return -fullTurn * (rotPerSec * time + rotPhase); }
