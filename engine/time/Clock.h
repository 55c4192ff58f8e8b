#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Every time that the main thread reads. It stands still within a frame; the run loop moves it, or a test by hand.
class Clock
{
public:
    double time() const { return gameTime; }            // scaled seconds since the start
    double unscaledTime() const { return realSeconds; } // seconds since the start, whatever the scale
    double realTime() const { return realSeconds; }     // the same; deadlines use this name
    double sceneTime() const { return gameTime - sceneStart; }
    float delta() const { return frameDelta; } // scaled seconds of this frame
    float unscaledDelta() const { return unscaledFrameDelta; }
    int64_t frame() const { return frameNumber; }
    std::chrono::system_clock::time_point utc() const { return utcNow; }
    int64_t utcMilliseconds() const
    {
        return std::chrono::duration_cast<std::chrono::milliseconds>(utcNow.time_since_epoch()).count();
    }

    float scale = 1;

    // Begins the next frame. The UTC time moves along unless the caller knows better.
    void Advance(double seconds, std::optional<std::chrono::system_clock::time_point> utc = {})
    {
        frameNumber++;
        unscaledFrameDelta = float(seconds);
        frameDelta = float(seconds * scale);
        realSeconds += seconds;
        gameTime += seconds * scale;
        utcNow = utc ? *utc
                     : utcNow + std::chrono::duration_cast<std::chrono::system_clock::duration>(
                                    std::chrono::duration<double>(seconds));
    }
    void BeginScene() { sceneStart = gameTime; }

private:
    double gameTime = 0, realSeconds = 0, sceneStart = 0;
    float frameDelta = 0, unscaledFrameDelta = 0;
    int64_t frameNumber = 0;
    std::chrono::system_clock::time_point utcNow = std::chrono::system_clock::now();
};

} // namespace engine
