/*
 * Compares what the panels compute for display with tables of expected results: time left, columns
 * of goals, scaled costs, the button of a blessing and the text on a skill. The functions are
 * called directly, without opening a panel; only the skill texts run on the KitTest fixture.
 */
#include "client/panels/TimeLeft.h"
#include "client/panels/blessings/BlessingOptionViewController.h"
#include "client/panels/book/SimpleDescription.h"
#include "client/panels/missions/MissionViewController.h"
#include "client/panels/technology/NodeProgressBarController.h"
#include "tests/client/kit/KitFixture.h"

using namespace std::chrono;

TEST(Panels, TimeThatIsLeft)
{
    // The field for days appears only when needed: 26 hours give 1:02:00:00, but 3599 seconds give
    // 00:59:59. Parts of a second are cut off, and a time already past shows as zero.
    for (auto [left, text] : {std::pair<system_clock::duration, std::string>{hours(26), "1:02:00:00"},
             {seconds(3599), "00:59:59"}, {milliseconds(50), "00:00:00"}, {-hours(1), "00:00:00"}})
        EXPECT_EQ(FormatTimeLeft(left), text);
}

TEST(Panels, GoalsStandInEvenRows)
{
    // Up to five goals stay in one row. More are split over two rows with the odd one rounded up,
    // so 7 goals take 4 columns, and five columns remain the limit: 12 goals would need 6 but get
    // 5.
    for (auto [goals, columns] : {std::pair(1, 1), {5, 5}, {6, 3}, {7, 4}, {8, 4}, {9, 5}, {12, 5}})
        EXPECT_EQ(MissionViewController::CalculateColumnConstraint(goals), columns) << goals;
}

TEST(Panels, CostsFollowTheScaler)
{
    // The amount reached is rounded down and the total up, so progress is never overstated: 5/2 =
    // 2.5 shows as 2, and in the last case 10/3 = 3.33 shows as 4.
    EXPECT_EQ(NodeProgressBarController::FormatValue(5, 10, 2), "2/5");
    EXPECT_EQ(NodeProgressBarController::FormatValue(10, 10, 2), "5/5");
    EXPECT_EQ(NodeProgressBarController::FormatValue(9, 10, 3), "3/4");
}

TEST(Panels, ButtonsOfBlessings)
{
    using Look = BlessingOptionViewController::ButtonLook;
    enum Now
    {
        Idle,
        Running,
        Paused
    };
    // Each look names only the fields that differ from the defaults of ButtonLook; the comparison
    // covers the others too.
    struct
    {
        bool canActivate;
        Now now;
        bool oneLife, optionless;
        Look look;
    } cases[] = {
        {true, Idle, false, false, {.label = "Activate"}},
        {true, Paused, false, false, {.cost = false, .label = "Reactivate"}},
        {true, Running, false, false, {.label = "Extend"}},
        {false, Running, true, false, {.shown = false}},
        {false, Running, false, true, {.cost = false, .label = "Not Extendable"}},
        {false, Running, false, false, {.label = "Extend"}},
        {false, Idle, false, false, {.label = "Activate"}},
    };
    for (auto& one : cases)
    {
        auto def = std::make_shared<Game::Blessing::BlessingDef>();
        def->lastForOneLife = one.oneLife;
        BlessingViewModel::BlessingAggregate entry;
        entry.option = std::make_shared<BlessingViewModel::BlessingOption>(def, one.canActivate);
        entry.optionless = one.optionless;
        // An idle blessing has no activated entry at all; running and paused ones differ only in
        // the flag.
        if (one.now != Idle)
            entry.activated.emplace(def, one.now == Paused, 1000, system_clock::now());
        // The pointer difference prints the index of the failing case.
        EXPECT_EQ(BlessingOptionViewController::LookOfButton(entry), one.look) << &one - cases;
    }
}

struct PanelTexts : KitTest
{
};

TEST_F(PanelTexts, SkillsAreCompared)
{
    // The required level is fixed at 3. One level short costs 20% and two cost 35%, both in red;
    // an equal level has no colour, and three levels above give 30% in green.
    auto tell = [](int level)
    { return HintBook::SimpleDescription::TellSkill(Data::Actions::SkillType::Weaving, level, 3); };
    EXPECT_EQ(tell(1), "<color=#CD0400>你的编织等级为 1/3：完成速度慢 35%</color>");
    EXPECT_EQ(tell(2), "<color=#CD0400>你的编织等级为 2/3：完成速度慢 20%</color>");
    EXPECT_EQ(tell(3), "你的编织等级为 3/3：正常速度");
    EXPECT_EQ(tell(6), "<color=#366309>你的编织等级为 6/3：完成速度快 30%</color>");
}
