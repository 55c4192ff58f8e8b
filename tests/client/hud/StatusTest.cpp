/*
 * Lowers the food to 10 of 20 and checks on ten short frames that the bar's value stays narrower
 * than its frame.
 */
#include "client/hud/status/StatusBarController.h"
#include "tests/client/hud/HudFixture.h"

using Protocol::Changes::HumanoidUpdate;

struct StatusTest : HudTest
{
};

// Who has just been born holds less than the bar showed before.
TEST_F(StatusTest, AShorterBarIsNeverOverfull)
{
    // Lets the bar show its earlier state first, so there is something to shrink from.
    Seconds(0.5);
    HumanoidUpdate update;
    update.status.food = 10;
    update.status.maxFood = 20;
    people->HandleSelfUpdate(update);
    const engine::SceneObject& frame = *hud->child("status/bars/food/frame");
    for (int i = 0; i < 10; i++)
    {
        EXPECT_LT(frame.child("value")->Get<engine::Element>()->size().x, frame.Get<engine::Element>()->size().x);
        Frame(0.03);
    }
}
