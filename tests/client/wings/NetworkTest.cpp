#include "client/wings/network/MessagePlaybackDevice.h"

#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

// Messages come when they are due, several in one frame if need be; a pause holds them, and then the next one comes at
// once and the others keep their distance.
TEST(MessagePlaybackDevice, KeepsTheTimeOfTheRecording)
{
    engine::Runtime runtime;
    auto& device = runtime.sceneRoot().Add<MessagePlaybackDevice>();
    std::string played;
    device.SetPlaybackCallback([&](const std::string& text, auto&) { played += text; });
    device.SetOnPauseCallback([&] { played += '|'; });
    EXPECT_FALSE(device.LoadJsonRecording("{"));
    ASSERT_TRUE(device.LoadJsonRecording(R"({"recs": [{"time": 0, "bytes": [97]}, {"time": 0.5, "bytes": [98]},
        {"time": 1, "action": "RECORD_PAUSE"}, {"time": 5, "bytes": [99]}, {"time": 6, "bytes": [100]}]})"));
    device.PlaybackStart();

    auto after = [&](double seconds)
    {
        runtime.Frame(seconds);
        return played;
    };
    EXPECT_EQ(after(0.1), "a");
    EXPECT_EQ(after(0.6), "ab");
    EXPECT_EQ(after(9), "ab|");
    EXPECT_EQ(after(9), "ab|");
    device.ResumePause();
    EXPECT_EQ(after(0), "ab|c");
    EXPECT_EQ(after(0.9), "ab|c");
    EXPECT_EQ(after(0.1), "ab|cd");
    device.ResumePause();
}
