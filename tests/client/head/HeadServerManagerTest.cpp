/*
 * Checks how a head server moves through its proxies and how regions are found by name. next()
 * selects the address that apiUrl(), baseUrl() and modifyEndpoint() then use.
 */
#include "client/head/HeadServerManager.h"

#include "engine/content/Resources.h"
#include "engine/content/Templates.h"

#include <gtest/gtest.h>

TEST(HeadServers, ProxiesAreTriedInTurn)
{
    HeadServerManager::HeadServerInfo server;
    server.domain = "https://head.test";
    EXPECT_FALSE(server.next()); // there is only the domain
    server.proxies = {"https://one.test", "https://two.test"};
    EXPECT_EQ(server.modifyEndpoint("head.test:99/a"), "head.test:99/a");
    // The turn goes from the domain to one, to two and back to the domain; the false marks the
    // return.
    EXPECT_TRUE(server.next());
    EXPECT_EQ(server.apiUrl(), "https://one.test/api/v1");
    // Only the host is exchanged; port and path stay, and endpoints on other hosts are left alone.
    EXPECT_EQ(server.modifyEndpoint("head.test:99/a"), "one.test:99/a");
    EXPECT_EQ(server.modifyEndpoint("other.test:99"), "other.test:99");
    EXPECT_TRUE(server.next());
    EXPECT_FALSE(server.next());
    EXPECT_EQ(server.baseUrl(), "https://head.test");
}

TEST(HeadServers, RegionsComeFromThePackage)
{
    engine::Runtime runtime;
    engine::Resources resources;
    engine::Templates templates;
    resources.AddFolder("content");
    auto& regions = HeadServerManager::Current();
    ASSERT_EQ(regions.GetVisibleHeadServers().size(), 1u);
    EXPECT_EQ(regions.GetHeadServerByName("China - preview")->name, "China - preview");
    // An unknown name falls back to the first visible region.
    EXPECT_EQ(regions.GetHeadServerByName("nowhere"), regions.GetVisibleHeadServers()[0]);
}
