/*
 * Checks that a server is picked only with a token and that a tech level is turned into the age it
 * falls in.
 */
#include "client/session/outcome/AgeUtils.h"
#include "client/session/servers/GameServerManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

TEST(Servers, NobodyComesInWithoutAToken)
{
    engine::Runtime runtime;
    engine::Resources resources;
    resources.AddFolder("content");
    engine::LogCapture log;
    GameServerManager servers;
    EXPECT_FALSE(servers.SelectServer("", "host", "", "", "", false));
    EXPECT_TRUE(servers.SelectServer("token", "host", "", "Tribe", "", false));
    EXPECT_EQ(servers.selected->name, "Tribe");
    EXPECT_TRUE(log.Has("invalid uid"));
}

TEST(Ages, BeginWithTheirFirstLevel)
{
    // Ages are spans of ten from 1, so 30 gives 21; 0 stays 0, lower levels give 1 and 40 stays
    // with 31.
    for (auto [level, age] : {std::pair(0, 0), {-5, 1}, {10, 1}, {11, 11}, {30, 21}, {31, 31}, {40, 31}})
        EXPECT_EQ(int(AgeUtils::GetAge(TechLevel(level))), age) << level;
}
