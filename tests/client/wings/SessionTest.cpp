/*
 * Checks small helpers around a session: tickets that outlive the object holding them, server
 * entries split at their spaces, and the points of a curve.
 */
#include "client/wings/session/EventTickets.h"
#include "client/wings/session/GameServerList.h"
#include "client/wings/widgets/CurvedLine.h"
#include "engine/store/DataFolder.h"
#include "engine/store/Preferences.h"

#include <gtest/gtest.h>

TEST(EventTickets, AreKeptUntilTheyExpire)
{
    engine::TemporaryDataFolder data;
    EventTickets tickets;
    // This one is due at the very moment it is added, so it counts as expired by the time the
    // second object reads the store.
    tickets.Add({.ticketId = "old", .expireMills = EventTickets::Now()});
    tickets.Add({.ticketId = "new", .expireMills = EventTickets::Now() + 60'000});
    const EventTickets later;
    ASSERT_EQ(later.tickets().size(), 1u);
    EXPECT_EQ(later.tickets()[0].ticketId, "new");
    EXPECT_EQ(engine::Preferences::Player().GetText("CachedEventTickets").find("old"), std::string::npos);
}

TEST(GameServerList, TakesApartWhatComesWithIdAndAddress)
{
    ListedGameServer server;
    server.serverId = "7 lan ";
    // Two spaces enclose an empty second part, so extraAddr is empty and "none" is dropped.
    server.addr = "localhost:4433  none";
    GameServerList list;
    list.SetRawServerList({server, {}});
    const ListedGameServer* found = list.FindServerInfo("7");
    ASSERT_TRUE(found);
    EXPECT_EQ(found->extraId, "lan");
    EXPECT_EQ(found->addr, "localhost:4433");
    EXPECT_EQ(found->extraAddr, "");
    EXPECT_FALSE(list.FindServerInfo("9"));
}

TEST(CurvedLineUtils, LeavesAndArrivesUpright)
{
    // With 1 there is a single point between the ends, here their middle: (5, 1.5).
    const auto points = CurvedLineUtils::CreateCurve({0, 0}, {10, 3}, 1);
    ASSERT_EQ(points.size(), 3u);
    EXPECT_EQ(points[1], engine::Vector2(5, 1.5f));
    EXPECT_EQ(CurvedLineUtils::CreateCurve({0, 0}, {10, 0}, 1).back(), engine::Vector2(10, 0));
}
