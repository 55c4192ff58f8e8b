/*
 * Changes settings through one manager, lets it go, and reads them back through a second one over
 * the same temporary data folder. The folder has to outlive both managers, or the second would
 * find nothing to read.
 */
#include "client/core/settings/GlobalSettingsManager.h"

#include "engine/store/DataFolder.h"

#include <gtest/gtest.h>

TEST(Settings, LastFromRunToRun)
{
    engine::TemporaryDataFolder folder;
    {
        GlobalSettingsManager settings;
        EXPECT_EQ(settings.targetFrameRate(), 60);
        EXPECT_FLOAT_EQ(settings.renderScale(), 0.7f);
        EXPECT_TRUE(settings.shadowIsOn());
        EXPECT_EQ(settings.orientationMode(), GlobalSettingsManager::Automatic);

        // Two setters that touch the display follow, and one notice is expected for each.
        int changes = 0;
        auto listening = settings.displayChanged.Add([&] { changes++; });
        settings.targetFPSLevel(2);
        settings.shadowLowRes(true);
        EXPECT_EQ(changes, 2);
        EXPECT_EQ(settings.targetFrameRate(), 10000);
        EXPECT_EQ(settings.shadowResolution(), 1024);
        settings.cameraAspectToSizeScaler(20);
        settings.LMBOption(0);
        settings.nudityInGame(true);
        EXPECT_FALSE(settings.nudityInGame());
        settings.region("Asia");
        settings.region("Europe - preview");
        EXPECT_EQ(settings.region(), "Europe - preview");
    }
    GlobalSettingsManager settings;
    // 20 was set above and 11 comes back, so the scaler is limited. In the same way the button
    // option 0 returns as 1 and frame rate level 2 as 1.
    EXPECT_FLOAT_EQ(settings.cameraAspectToSizeScaler(), 11);
    EXPECT_TRUE(settings.shadowLowRes());
    EXPECT_EQ(settings.region(), "Asia"); // a preview is for one run
    EXPECT_EQ(settings.LMBOption(), 1);
    EXPECT_EQ(settings.targetFPSLevel(), 1);
}
