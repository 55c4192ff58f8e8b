/*
 * Checks the state a player has with the head server: which tribes fill which slots, which account
 * values are announced, how a login begins and ends, and how tribes are ordered by age. Each test
 * has its own data folder, log and Runtime. Answers of the server are given as JSON or set
 * directly, and the tests then read the managers, their events and the stored preferences. The
 * steps within a test build on each other, so their order can't be changed freely.
 */
#include "client/head/AuthenticationManager.h"
#include "client/head/TribeSlotManager.h"
#include "client/head/UserAccountManager.h"
#include "engine/base/Log.h"
#include "engine/store/DataFolder.h"
#include "engine/store/Preferences.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct AccountState : testing::Test
{
    TemporaryDataFolder folder;
    LogCapture log;
    Runtime runtime;
};

PlayerAwareTribesDTO List(std::string_view json)
{
    auto list = FromJson<PlayerAwareTribesDTO>(json);
    // Process() has to run before the list is handed to the slots; the parsed JSON alone isn't
    // what they are tested with.
    list->Process();
    return *list;
}

std::string Ids(const TribeSlotManager::Tribes& tribes)
{
    std::string text;
    for (auto& tribe : tribes)
        text += std::to_string(tribe->tribeId) + " ";
    return text;
}

} // namespace

TEST_F(AccountState, TribesFindTheirSlots)
{
    auto& slots = TribeSlotManager::Current();
    std::vector<bool> applications;
    Connection connection =
        slots.anyUnviewedMemberApplicationChanged.Add([&](bool any) { applications.push_back(any); });
    slots.cachedGuestInvitationCode("GUEST1");

    auto list = List(R"({"tribes":[{"tribeId":17},{"tribeId":5},null,{"tribeId":8},{"tribeId":9},
        {"tribeId":7,"gameMode":"normal","status":"online"},{"tribeId":12,"gameMode":"normal","status":"online"},
        {"tribeId":13,"gameMode":"normal","status":"online","requireInvitation":true}],
        "ownMemberships":[{"tribeId":17,"role":"owner","hasUnviewedApplication":true},{"tribeId":5,"role":"owner"},
        {"tribeId":8,"role":"member","slotIndex":2},{"tribeId":9,"role":"admin"},{"tribeId":99,"role":"owner"}],
        "ownerlessIds":[7,-1,98],"queryCode":"GUEST1","queryTribeId":13})");
    slots.Update(list);
    // The same list again must neither double a tribe nor announce the application a second time.
    slots.Update(list);
    // Owned tribes come out as 5, 17 although the list names 17 first. The null entry, the
    // membership in 99 and the ownerless ids -1 and 98 have no tribe in the list and vanish. 13
    // needs an invitation, so it isn't among the public ones; it is the guest tribe because the
    // query code equals the cached one.
    EXPECT_EQ(Ids(slots.ownedTribes), "5 17 ");
    EXPECT_EQ(Ids(slots.memberTribes), "9 8 ");
    EXPECT_EQ(Ids(slots.ownerlessTribes), "7 ");
    EXPECT_EQ(Ids(slots.ownerfulPublicOnlineTribes), "12 ");
    EXPECT_EQ(slots.cachedGuestTribe->tribeId, 13);
    EXPECT_EQ(applications, std::vector{true});

    // A public tribe takes the player in, and he leaves it again: it stays in sight, once.
    auto joined = std::make_shared<TribeInfo>(*slots.ownerfulPublicOnlineTribes[0]);
    joined->ownMembership = PlayersOwnMembership{.tribeId = 12, .role = EPlayerRole::member, .slotIndex = 1};
    slots.AddOrUpdateMemberTribe(joined);
    // 12 has slotIndex 1 and lands between 9, which has none, and 8, which has 2. In the list of
    // all visible tribes it keeps its place and isn't added again.
    EXPECT_EQ(Ids(slots.memberTribes), "9 12 8 ");
    EXPECT_EQ(Ids(*slots.allVisibleTribes), "17 5 8 9 7 12 13 ");
    slots.RemoveMemberTribe(*joined);
    slots.RemoveMemberTribe(*slots.memberTribes[0]);
    slots.RemoveOwnedTribe(*slots.ownedTribes[1]);
    // 12 stays because it is still public. 9 and 17 were visible through their membership alone
    // and go; with 17 goes the last unviewed application, hence the false.
    EXPECT_EQ(Ids(*slots.allVisibleTribes), "5 8 7 12 13 ");
    EXPECT_EQ(applications, (std::vector{true, false}));

    // An answer for another code than the cached one is ignored. For the cached code, -1 means no
    // tribe and clears both the guest and the saved code.
    slots.UpdateCachedGuest("OTHER1", -1);
    EXPECT_TRUE(slots.cachedGuestTribe);
    slots.UpdateCachedGuest("GUEST1", -1);
    EXPECT_FALSE(slots.cachedGuestTribe);
    // The fallback "missing" tells an empty stored value from one that isn't there.
    EXPECT_EQ(Preferences::Player().GetText("SavedGuestInvitationCode", "missing"), "");
    slots.Reset();
    EXPECT_FALSE(slots.allVisibleTribes);
    // Reset() leaves no list of visible tribes, so adding one has to create it.
    slots.AddOrUpdateOwnedTribe(joined); // bought before any list came
    EXPECT_EQ(Ids(*slots.allVisibleTribes), "12 ");
}

TEST_F(AccountState, TheAccountTellsOnlyWhatChanged)
{
    auto& account = UserAccountManager::Current();
    int changes = 0, subscriptions = 0;
    std::vector<Connection> connections;
    auto count = [&](auto&&...) { changes++; };
    connections.push_back(account.onSoulPointsChanged.Add(count));
    connections.push_back(account.onMedalsChanged.Add(count));
    connections.push_back(account.onMaxAmuletChanged.Add(count));
    connections.push_back(account.onClaimableSubscriptionSpRewardChanged.Add(count));
    connections.push_back(account.onSubscriptionChanged.Add([&](auto&) { subscriptions++; }));

    auto stats = FromJson<Statistics>(R"({"id":3,"soulPoints":5,"survivalMedals":1,"lives":2,
        "claimableSpRewardFromSubscription":20,"subscription":{"remained_days":0},
        "mortalLevel":{"currLevel":1,"currEffects":{"max_amulets":3},"upgradeOption":{}}})");
    account.UpdateFrom(*stats);
    account.UpdateFrom(*stats);
    // Soul points, medals and the amulet limit count once each, and the repeated update adds
    // nothing. The claimable reward of 20 isn't announced, as no days remain.
    EXPECT_EQ(changes, 3); // the subscription has expired
    // Unlike the others, this event comes with each update, even an identical one.
    EXPECT_EQ(subscriptions, 2);
    EXPECT_TRUE(account.anyUpgradable());
    EXPECT_EQ(account.numOfLives(), 2);
    account.Reset();
    EXPECT_EQ(changes, 3);
    // After Reset() the soul points read -1 for unknown, while the amulet limit keeps its last
    // value. Neither is announced.
    EXPECT_EQ(account.soulPoints(), -1);
    EXPECT_EQ(account.maxAmulet(), 3);
}

TEST_F(AccountState, ALoginEndsWithItsToken)
{
    auto& manager = AuthenticationManager::Current();
    EXPECT_TRUE(manager.currPortal());
    manager.Login();
    EXPECT_TRUE(manager.processing());
    // While a login is running, a logout is refused with a line in the log and the login goes on.
    manager.LogoutAndRestart();
    EXPECT_TRUE(manager.processing());
    EXPECT_TRUE(log.Has("login is in progress"));

    std::string answers;
    manager.SetUserLogin("", [&](std::string answer) { answers += answer; }); // a cancelled one is a login too
    EXPECT_FALSE(manager.processing());
    EXPECT_EQ(Preferences::Player().GetText("auth.curr_portal"), "China_specific");
    manager.InvokeLoginCb("a");
    manager.InvokeLoginCb("b");
    // The callback is used up by the first answer, so "b" reaches nobody.
    EXPECT_EQ(answers, "a");
    // Even the empty token counts as held, so no second login starts.
    manager.Login(); // it is held already
    EXPECT_FALSE(manager.processing());

    manager.LogoutAndRestart();
    // Logging out drops the token altogether, which is different from holding an empty one; only
    // then can Login() begin again.
    EXPECT_FALSE(manager.loginToken());
    EXPECT_FALSE(manager.currPortal());
    EXPECT_EQ(Preferences::Player().GetText("auth.curr_portal", "missing"), "");
    manager.Login();
    manager.SetUserLogin("next", {});
    EXPECT_EQ(manager.currPortal(), AuthenticationManager::ELoginPortal::China_specific);
}

TEST_F(AccountState, TribesKnowTheirAge)
{
    struct Case
    {
        const char* text;
        TechLevel level;
        int bonus;
        const char* complaint;
    };
    const Case cases[] = {
        {"iron_age_2", TechLevel::iron_age_2, 0, nullptr},
        {"bonus_age_3", TechLevel::bonus_age, 3, nullptr},
        {"bonus_age_x", TechLevel::bonus_age, 0, "fail to parse bonus_age_x"},
        {"IRON_AGE_2", TechLevel::stone_age_1, 0, "fail to parse IRON_AGE_2 as TechLevel enum"},
    };
    for (const Case& each : cases)
    {
        // Starts at -1 so that an expected 0 proves that the parser has written it.
        int bonus = -1;
        // An unreadable number after bonus_age still gives bonus_age, with 0. A name in the wrong
        // case matches nothing and falls back to stone_age_1.
        EXPECT_EQ(TribeInfo::ParseTechAgeString(each.text, bonus), each.level) << each.text;
        EXPECT_EQ(bonus, each.bonus);
        EXPECT_TRUE(!each.complaint || log.Has(each.complaint));
    }
    ClanStats clan{.endTechAge = "bonus_age_1", .endAgeProgress = 0.3f};
    // A bonus age counts as complete, whatever progress was sent: 0.3 becomes 1.
    EXPECT_EQ(clan.endTech().ageProgress, 1);

    auto tribe = [](const char* techAge, int players)
    {
        TribeInfo made;
        made.techAge = techAge;
        made.players = players;
        return made;
    };
    TribeInfo many = tribe("stone_age_2", 5), few = tribe("stone_age_2", 3), bronze = tribe("bronze_age_1", 0);
    // Age decides first and the number of players only within the same age: 3 players rank below
    // 5, but a bronze age tribe with none ranks above both. A missing tribe compares as equal.
    EXPECT_EQ(TribeInfoComparer::Compare(&few, &many), -1);
    EXPECT_EQ(TribeInfoComparer::Compare(&bronze, &many), 1);
    EXPECT_EQ(TribeInfoComparer::Compare(&many, nullptr), 0);
}
