/*
 * Feeds touches of three fingers to the controller and checks that only the first to land beside
 * the panel is reported, from down to up.
 */
#include "client/wings/pointers/InputController.h"

#include "tests/engine/ui/UiFixture.h"

using namespace engine;

// One finger at a time is followed, and none that lands on the interface.
TEST_F(UiTest, InputControllerFollowsOneFingerOutsideOfTheInterface)
{
    Show(R"(<object name="panel" rect="top left" size="100 100"><Image/></object>)");
    auto& pointers = runtime->sceneRoot().Add<InputController>();
    std::string told;
    pointers.onButtonDownCB.Add([&](Vector2 place) { told += fmt::format("down {} ", place.x); }).Release();
    pointers.onButtonDragCB.Add([&](Vector2 now, Vector2 last, float) { told += fmt::format("{}-{} ", last.x, now.x); })
        .Release();
    pointers.onButtonUpCB.Add([&](Vector2 place) { told += fmt::format("up {} ", place.x); }).Release();
    auto touch = [&](int finger, TouchPhase phase, Vector2 place)
    {
        // Each change gets a frame of its own, so none is merged with the next.
        input.TouchChanged(finger, phase, place);
        Frame();
    };
    touch(7, TouchPhase::Began, {50, 250});  // on the panel
    touch(8, TouchPhase::Began, {200, 100}); // beside it
    touch(9, TouchPhase::Began, {300, 100}); // too late
    // Finger 7 has left the panel but began on it, so it stays ignored.
    touch(7, TouchPhase::Moved, {210, 90});
    touch(8, TouchPhase::Moved, {220, 100});
    // A frame without movement must add no drag.
    Frame();
    touch(9, TouchPhase::Ended, {300, 100});
    touch(8, TouchPhase::Ended, {220, 100});
    EXPECT_EQ(told, "down 200 200-220 up 220 ");
}
