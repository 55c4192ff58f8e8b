/*
 * Checks the screen with the skills of an account, where levels are bought and a name is chosen,
 * and the arithmetic beneath it. The fixture signs in to the practice head server, opens the
 * screen from the lobby and answers questions by the words they show. Troubles given to the server
 * decide how a purchase ends, and the tests then compare the level and medals shown with those
 * from before.
 */
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/lobby/experiences/LifeExperiencesController.h"
#include "tests/client/lobby/LobbyFixture.h"

// What all lives came to.
struct ExperiencesTest : LobbyTest
{
    void Open(const std::string& login = "practice")
    {
        Begin(login);
        SignIn();
        Press("others/stats");
        ASSERT_TRUE(Until([&] { return FirstSkill(); }));
    }
    // Null until the rows have been built, which is what Open waits for.
    SkillInfoController* FirstSkill() { return screen().GetInChildren<SkillInfoController>(); }
    // To what is told with these words.
    void Agree(std::string_view words)
    {
        // Waiting for the words as well keeps this from accepting an earlier question that is
        // still on the screen.
        ASSERT_TRUE(Until([&] { return popUp()->isShowing() && Shows(words); })) << words;
        popUp()->OnAccept();
    }
};

TEST_F(ExperiencesTest, ALevelIsBoughtAndARefusalChangesNothing)
{
    Open();
    const int level = FirstSkill()->skillInfo().level;
    const auto medals = UserAccountManager::Current().medals();

    // A purchase takes two consents: one to level 3, the other to paying for the missing medal
    // with soul shards.
    auto upgrade = [&]
    {
        Press("skills/SkillRow/head/upgrade");
        Agree("把原始工具制作升到 3 级");
        Agree("可以用灵魂碎片补足"); // a medal is missing
    };
    using practice::Trouble;
    // A failure, an answer without content and one that isn't JSON. After each the old level and
    // medals must still stand, so nothing may be deducted before a valid answer.
    for (const Trouble& trouble : {Trouble{.path = "/user/upgradeskill", .status = 500},
             Trouble{.path = "/user/upgradeskill", .body = "{}"}, Trouble{.path = "/user/upgradeskill", .body = "<p>"}})
    {
        head.Behave({trouble});
        upgrade();
        Agree("出错了");
        EXPECT_EQ(FirstSkill()->skillInfo().level, level) << trouble.body;
        EXPECT_EQ(UserAccountManager::Current().medals(), medals) << trouble.body;
    }

    head.Behave({});
    upgrade();
    EXPECT_TRUE(Until([&] { return FirstSkill()->skillInfo().level == level + 1; }));
    EXPECT_FALSE(UserAccountManager::Current().medals() >= medals);
}

TEST_F(ExperiencesTest, WhatWasBoughtElsewhereIsNoLongerOffered)
{
    Open();
    auto* upgrade = Find("skills/SkillRow/head/upgrade")->Get<engine::Button>();
    EXPECT_TRUE(upgrade->interactable());
    // Another client of the same account buys the level first, while this screen still offers it.
    EXPECT_EQ(Elsewhere("practice", "/user/upgradeskill", R"({"type":1})"), 200);
    EXPECT_EQ(Elsewhere("practice", "/user/upgradeskill", R"({"type":1})"), 403); // for want of experience
    Press("skills/SkillRow/head/upgrade");
    Agree("把原始工具制作升到 3 级");
    Agree("可以用灵魂碎片补足");
    Agree("出错了");
    // The refusal makes the screen catch up: it shows level 3, bought elsewhere, and the button is
    // disabled.
    EXPECT_TRUE(Until([&] { return FirstSkill()->skillInfo().level == 3; }));
    EXPECT_FALSE(upgrade->interactable());
}

TEST_F(ExperiencesTest, ANameIsChosenOnce)
{
    Open("somebody new");
    Press("choose");
    auto* names = screen().GetInChildren<PickNamePopupController>();
    auto enter = [&](const std::string& name)
    {
        names->object().GetInChildren<engine::InputField>()->text(name);
        Press("buttons/ok");
    };
    // One character is too few. Once that notice is accepted the window for the name must come
    // back, and two characters pass.
    enter("安");
    Agree("太短");
    ASSERT_TRUE(Until([&] { return names->object().active(); })); // he is asked again
    enter("安安");
    EXPECT_TRUE(Until([&] { return UserAccountManager::Current().accountName() == "安安"; }));
    EXPECT_FALSE(Find("choose")->active());
}

TEST(SkillHelper, TheLastLevelNeverEnds)
{
    const SkillHelper levels({0, 100, 300});
    // Level 1 reaches from its own threshold to the next, 100 to 300. The last level, and any
    // level without thresholds, has no upper end.
    EXPECT_EQ(levels.GetExperienceRangeForLevel(1), std::pair(100, 300));
    EXPECT_EQ(levels.GetExperienceRangeForLevel(2), std::pair(300, noNextLevel));
    EXPECT_EQ(SkillHelper().GetExperienceRangeForLevel(4), std::pair(0, noNextLevel));
}

TEST(LifeExperiences, CostsAreWrittenWithTheLargestFirst)
{
    // The medal with no cost is left out, and the soul shards come after the medals.
    std::string text = LifeExperiencesController::PrintCostString({5, 0, 12}, 3);
    EXPECT_LT(text.find("culture_medal"), text.find("survival_medal"));
    EXPECT_LT(text.find("survival_medal"), text.find("soul_shards"));
    EXPECT_EQ(text.find("prosperity_medal"), text.npos);
}

TEST(SkillHelper, TellsHowFarTheNextLevelIs)
{
    const SkillHelper levels({0, 100, 300, 300, 500});
    engine::LogCapture log;
    // Level 1 spans 100 to 300: 299 is 99.5 percent and rounds down to 99, while 99 lies below it
    // and gives 0. Level 2 spans nothing, from 300 to 300, and counts as complete instead of
    // dividing by zero. So do the last level and the unknown level 9.
    for (auto [level, experience, percent] :
        {std::tuple(0, 50, 50), {0, 500, 100}, {1, 99, 0}, {1, 299, 99}, {2, 300, 100}, {4, 0, 100}, {9, 0, 100}})
        EXPECT_EQ(levels.CalculateProgressAsPercent(level, experience), percent) << level << " " << experience;
    EXPECT_EQ(SkillHelper().CalculateProgressAsPercent(0, 5), 100);
}
