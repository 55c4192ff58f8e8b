/*
 * Checks the settings menu together with the managers behind it: what its switches store, how
 * leaving is confirmed, and what the about window offers. Elements are found by their path below
 * "menu" and changed directly, and the result is read from GlobalSettingsManager, from callbacks
 * or from the texts on the screen. The last test also replaces the program that opens letters, by
 * way of the PATH of the process.
 */
#include "client/core/RegisterCore.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/settings/AboutInformationUIController.h"
#include "client/kit/settings/InGameMenuUIController.h"
#include "client/kit/settings/SupportButtonController.h"
#include "engine/scene/Runtime.h"
#include "engine/store/Preferences.h"
#include "tests/client/kit/KitFixture.h"

#include <fstream>

struct SettingsTest : KitTest
{
    // The base is built before this member, so the temporary data folder is in place when the
    // manager is asked for here.
    GlobalSettingsManager& settings = GlobalSettingsManager::Current();

    engine::Toggle& Switch(const std::string& row)
    {
        return Get<engine::Toggle>("menu/list/view/content/" + row + "/switch");
    }
};

TEST_F(SettingsTest, WhatIsChangedCountsAtOnceAndIsKept)
{
    settings.muteSound(false);
    settings.targetFPSLevel(1);
    // This value and the 3 below are out of range. The -5 ends at the first choice of the
    // distance, the 3 reads back as 0.
    settings.cameraSizeLevel(-5);
    settings.SeeBehindWallOption(3);
    Show(R"(<object name="menu" template="ui/SettingsMenu"/>)");
    EXPECT_EQ(settings.SeeBehindWallOption(), 0);
    EXPECT_TRUE(Get<engine::Toggle>("menu/list/view/content/distance/choices/1").isOn());

    Switch("mute").isOn(true);
    Switch("slow").isOn(true);
    // Option 3 of the resolution is kept as a scale of 0.375.
    Get<engine::Dropdown>("menu/list/view/content/resolution/options").value(3);
    // Choice 3 is kept as level 1 and brings the largest scaler of the camera.
    Get<engine::Toggle>("menu/list/view/content/distance/choices/3").isOn(true);
    Get<engine::Dropdown>("menu/list/view/content/click/options").value(1);
    // The exception among these settings: the running manager keeps its old value, and the new one
    // is found only by a manager built later.
    EXPECT_EQ(settings.LMBOption(), 0);

    GlobalSettingsManager afterwards; // reads what a next run would find
    EXPECT_TRUE(afterwards.muteSound());
    EXPECT_EQ(afterwards.targetFPSLevel(), 0);
    EXPECT_FLOAT_EQ(afterwards.renderScale(), 0.375f);
    EXPECT_EQ(afterwards.cameraSizeLevel(), 1);
    EXPECT_EQ(afterwards.cameraAspectToSizeScaler(), settings.cameraAspectToSizeScalerMaxValue);
    EXPECT_EQ(afterwards.LMBOption(), 1);
}

TEST_F(SettingsTest, LeavingIsAskedForOnceHoweverOftenTheMenuWasShown)
{
    Show(R"(<object name="menu" template="ui/SettingsMenu"/>)");
    auto& menu = Get<InGameMenuUIController>("menu");
    auto& popUp = Get<PopUpController>("menu");
    auto& quit = Get<SkinnableButton>("menu/list/view/content/buttons/quit");
    // Without a way to quit the button is hidden; Show brings it out by passing one.
    EXPECT_FALSE(quit.object().active());

    int left = 0;
    menu.Show({.quit = [&] { left++; }});
    // Shown twice on purpose: if each Show added another listener, one accepted question would
    // count two departures.
    menu.Show({.quit = [&] { left++; }});
    // The click only asks. Nothing may happen until the question is accepted, and after a refusal
    // it can be asked again.
    quit.Click();
    EXPECT_EQ(left, 0);
    popUp.OnReject();
    quit.Click();
    popUp.OnAccept();
    EXPECT_EQ(left, 1);
}

// The letter says whose account it is, and nothing that would let its reader into it.
TEST_F(SettingsTest, AboutTellsWhomToWriteTo)
{
    Show(R"(<object name="menu" template="ui/SettingsMenu"/>)");
    Get<SkinnableButton>("menu/list/view/content/buttons/about").Click();
    auto& about = Get<AboutInformationUIController>("menu/about");
    auto& ok = Get<SkinnableButton>("menu/about/ok");
    ok.Click();
    EXPECT_FALSE(about.object().active());
    about.Open();
    // Hiding the menu around the open window must close it, so that it isn't there when the menu
    // returns.
    about.object().parent()->active(false);
    about.object().parent()->active(true);
    EXPECT_FALSE(about.object().active());
    about.Display(2);
    // A second Display must not shorten the wait of the first: the button is still missing after
    // 1.9 and there after 2.1.
    about.Display(0); // it is open already
    Frame(1.9);
    EXPECT_FALSE(ok.object().active());
    Frame(0.2);
    EXPECT_TRUE(ok.object().active());

    Statistics account;
    account.id = 471;
    UserAccountManager::Current().UpdateFrom(account);
    const std::string letter = Get<SupportButtonController>("menu/about/support").Letter();
    EXPECT_TRUE(letter.starts_with("mailto:")) << letter;
    // The percent signs encode "Account: 471" and the end of the line, as an address of a letter
    // demands.
    EXPECT_NE(letter.find("Account%3A%20471%0A"), std::string::npos) << letter;
}

// On a machine without the program that opens things, or where that finds none for letters.
TEST_F(SettingsTest, WhoeverCanNotWriteALetterIsToldSo)
{
    RegisterCore();
    Show(R"(<object name="menu" template="ui/SettingsMenu"/>)");
    Get<SkinnableButton>("menu/list/view/content/buttons/about").Click();
    // Copied into a string, because setenv may invalidate what getenv points to.
    const std::string path = std::getenv("PATH");
    const std::filesystem::path opener = engine::DataFolder() / "xdg-open";
    // With this folder as the whole PATH, no xdg-open of the machine can be found, only the one
    // written below.
    setenv("PATH", opener.parent_path().c_str(), 1);
    auto noticesAfter = [&](const std::string& answer)
    {
        if (!answer.empty())
        {
            // The stream is a temporary and closes with this statement, so the script is complete
            // before it is run.
            std::ofstream(opener) << "#!/bin/sh\n" << answer;
            permissions(opener, std::filesystem::perms::owner_all);
        }
        engine::LogCapture expected;
        Get<SkinnableButton>("menu/about/support").Click();
        int notices = 0;
        engine::Runtime::Current().keptRoot().ForEach<engine::Text>(
            engine::Inactive::Leave, [&](engine::Text& text) { notices += text.text() == "邮件程序暂时无法打开"; });
        return notices;
    };
    // The notices stay on the screen and add up: a missing program brings the first, exit code 3
    // the second, and success none.
    EXPECT_EQ(noticesAfter(""), 1);
    EXPECT_EQ(noticesAfter("exit 3"), 2);
    EXPECT_EQ(noticesAfter("exit 0"), 2);
    // The PATH belongs to the process and would otherwise follow into later tests.
    setenv("PATH", path.c_str(), 1);
}
