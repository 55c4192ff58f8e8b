/*
 * Buys, claims, restores and redeems through the lobby's screens, and checks the balance, the
 * purchases waiting in PersistProductQueue and the number of claims against each other. What is
 * paid with money goes into the queue with a receipt and stays stored until the server gives a
 * clear answer; what costs fragments leaves nothing on the disk. A queue added to a new object
 * reads the same stored entries, so it plays the next run or a second program. The player
 * "practice" starts with 240 fragments, hence the 340 after sp_100.
 */
#include "client/china/ChinaSpecificRedeemUtils.h"
#include "client/china/stores/PlatformShopManager.h"
#include "client/china/stores/StandInPlatformStore.h"
#include "client/head/TribeSlotManager.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "engine/scene/Runtime.h"
#include "engine/store/Preferences.h"
#include "engine/ui/InputField.h"
#include "tests/client/lobby/LobbyFixture.h"

using testing::HasSubstr;
using testing::Not;

// What is bought in the lobby's shop is paid once and arrives, whatever happens meanwhile.
struct ShopTest : LobbyTest
{
    // Goods and balance come in separate answers, and the balance is below zero until it is known,
    // so both are waited for. A failed ASSERT here leaves this helper and not the test.
    void EnterShop(const std::string& login = "practice")
    {
        EnterLobby(login);
        Press("others/shop");
        ASSERT_TRUE(Until([&] { return Find("sp_100/buy") && soulPoints() >= 0; }));
    }
    // Answers the question, and gives the next words.
    std::string Accept()
    {
        popUp()->OnAccept();
        return UntilTold();
    }
    int soulPoints() { return UserAccountManager::Current().soulPoints(); }
    int claims() const { return Asked("/user/purchase"); }
};

TEST_F(ShopTest, FragmentsAndMoneyBuyThings)
{
    EnterShop();
    Press("amulet_survival/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("要花费 30"));
    EXPECT_THAT(Accept(), HasSubstr("购买成功"));
    EXPECT_THAT(Accept(), HasSubstr("1 x 生存护符"));
    // 240 - 30 = 210, then the 100 bought make 310, and the tribe below costs 200 and leaves 110.
    EXPECT_EQ(soulPoints(), 210);
    EXPECT_FALSE(Find("amulet_survival/buy")->activeInTree()); // two are enough
    popUp()->OnAccept();

    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    EXPECT_EQ(soulPoints(), 310);
    popUp()->OnAccept();
    popUp()->OnAccept();

    Press("island_30/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("警告"));
    EXPECT_THAT(Accept(), HasSubstr("购买成功"));
    EXPECT_THAT(Accept(), HasSubstr("新部落"));
    EXPECT_EQ(soulPoints(), 110);
    EXPECT_TRUE(Find("tribe_6")); // in the list that opens
    EXPECT_EQ(TribeSlotManager::Current().ownedTribes.back()->ownMembership->guestCode->code.size(), 6);
    EXPECT_TRUE(PersistProductQueue::Current().empty());
}

TEST_F(ShopTest, ACatalogueWithoutGoodsIsAskedForAgain)
{
    head.Behave({{.path = "/user/fetchproducts", .body = "{}", .times = 1}});
    // EnterShop waits for sp_100, so it passes only once a second catalogue has come.
    EnterShop();
}

TEST_F(ShopTest, WhoHasTooLittleIsToldSo)
{
    EnterShop("somebody new");
    Press("amulet_set/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("不够"));
    EXPECT_THAT(Accept(), HasSubstr("已取消"));
    popUp()->OnAccept();
    Frames(1);
    EXPECT_EQ(claims(), 0);
    EXPECT_EQ(soulPoints(), 50);
}

TEST_F(ShopTest, WhatTheServerDidNotDeliverIsClaimedWhenTheShopOpensAgain)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .status = 500, .times = 1}});
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    popUp()->OnAccept();
    EXPECT_FALSE(Find("sp_100/buy")->activeInTree());
    // Nothing is sent again while the shop is closed; opening it sends the second claim, without a
    // second payment.
    Frames(10);
    EXPECT_EQ(claims(), 1);

    Press("others/shop");
    EXPECT_THAT(UntilTold(), HasSubstr("发现一笔中断的购买"));
    ASSERT_TRUE(Until([&] { return soulPoints() == 340; }));
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    EXPECT_EQ(claims(), 2);
}

// Such answers say nothing of the purchase, however often they come. After two of them the shop does without it, until
// the player or the next run asks again.
TEST_F(ShopTest, AnOverloadedServerRefusesNothing)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .status = 503, .times = 1}});
    Press("sp_100/buy");
    ASSERT_TRUE(Until([&] { return Shows("购买意外中断"); }));
    popUp()->OnAccept();
    Press("others/shop");
    for (auto [status, body] : {std::pair(503, ""), {500, ""}, {429, ""}, {408, ""}, {200, "<html>Maintenance</html>"}})
    {
        SCOPED_TRACE(status);
        head.Behave({{.path = "user/purchase", .status = status, .body = body, .times = 1}});
        ASSERT_TRUE(Until([&] { return Shows("未知错误"); }));
        popUp()->OnAccept();
        EXPECT_TRUE(Find("sp_100/buy")->activeInTree());
        // This run has set the purchase aside, so the shop can be used, while a new queue still
        // finds it on the disk. Restoring takes it up again.
        EXPECT_TRUE(PersistProductQueue::Current().empty());
        EXPECT_FALSE(engine::NewObject("next run").Add<PersistProductQueue>().empty());
        Press("others/settings");
        Press("restore");
        EXPECT_THAT(UntilTold(), HasSubstr("发现一笔中断的购买"));
    }
    EXPECT_TRUE(Until([&] { return soulPoints() == 340; }));
    // One claim from the purchase, five that meet the answers in the list, and the last one that
    // delivers: 1 + 5 + 1.
    EXPECT_EQ(claims(), 7);
}

// The price is taken by the request that delivers: a second one would buy the same again.
TEST_F(ShopTest, WhatCostsFragmentsGoesOutOnce)
{
    using practice::Trouble;
    EnterShop();
    int balance = soulPoints();
    // The first trouble lets the server hear the request and loses the answer; in the two others
    // nothing is booked. The client can't tell them apart, so it says the same words in all three
    // rounds.
    for (const Trouble& trouble : {Trouble{.path = "user/purchase", .hangUp = true, .heard = true},
             {.path = "user/purchase", .status = 503}, {.path = "user/purchase", .body = "<html>Maintenance</html>"}})
    {
        SCOPED_TRACE(trouble.status);
        const int before = claims();
        head.Behave({trouble});
        Press("amulet_culture/buy");
        UntilTold();
        popUp()->OnAccept();
        ASSERT_TRUE(Until([&] { return claims() > before; }));
        // Had it been stored, another program could send it and pay a second time.
        EXPECT_TRUE(engine::NewObject("the other program").Add<PersistProductQueue>().empty());
        EXPECT_THAT(UntilTold(), HasSubstr("购买未得到确认"));
        // The server takes the 30 where it heard the request: 240 becomes 210 in the first round
        // and stays there in the others.
        balance -= trouble.heard ? 30 : 0;
        Frames(2);
        EXPECT_EQ(soulPoints(), balance);
        popUp()->OnAccept();
        head.Behave({});
        Press("others/shop");
        Frames(10);
        EXPECT_FALSE(popUp()->isShowing());
        EXPECT_EQ(claims(), before + 1);
    }
}

TEST_F(ShopTest, WhoMustSignInAgainStillHearsOfAnUnconfirmedPurchase)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .status = 401, .times = 1}});
    Press("amulet_survival/buy");
    UntilTold();
    popUp()->OnAccept();
    ASSERT_TRUE(Until([&] { return Shows("登录已过期"); }));
    popUp()->OnAccept();
    ASSERT_TRUE(UntilIn("entry"));
    // The notice outlives the sign-in and comes with the next lobby, but the purchase isn't sent
    // again: the count stays at 1.
    EnterLobby();
    EXPECT_THAT(UntilTold(), HasSubstr("购买未得到确认"));
    popUp()->OnAccept();
    Frames(5);
    EXPECT_FALSE(popUp()->isShowing());
    EXPECT_EQ(claims(), 1);
}

// Earlier versions kept such purchases on the disk, and sent them until an answer came.
TEST_F(ShopTest, AnOldEntryWithoutAReceiptIsDropped)
{
    EnterLobby();
    PersistProductQueue::Current().Enqueue({.productId = "island_30", .storeId = "zqstore"});
    // Reading drops the entry from the disk and leaves a mark in this queue, so the order counts:
    // the later run finds neither.
    auto& next = engine::NewObject("next run").Add<PersistProductQueue>();
    EXPECT_TRUE(next.hasUnconfirmed());
    EXPECT_TRUE(next.empty());
    EXPECT_FALSE(engine::NewObject("later run").Add<PersistProductQueue>().hasUnconfirmed());
}

// One that the server never wants to hear of is kept, and later ones arrive.
TEST_F(ShopTest, APurchaseThatIsAlwaysRefusedIsInNobodysWay)
{
    EnterShop();
    // One refusal meets the purchase and one the shop's next opening. After the second the entry
    // is set aside.
    head.Behave({{.path = "user/purchase", .status = 400, .times = 2}});
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    popUp()->OnAccept();
    Press("others/shop");
    ASSERT_TRUE(Until([&] { return Shows("未知错误"); }));
    popUp()->OnAccept();
    EXPECT_TRUE(Find("sp_100/buy")->activeInTree());

    // Within the same second the new purchase could carry the receipt of the refused one.
    Frames(1.1); // receipts have the second in them
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    EXPECT_EQ(soulPoints(), 340);
    EXPECT_EQ(claims(), 3);
    EXPECT_FALSE(engine::NewObject("next run").Add<PersistProductQueue>().empty());
    popUp()->OnAccept();
    popUp()->OnAccept();

    Press("others/settings");
    Press("restore");
    EXPECT_TRUE(Until([&] { return soulPoints() == 440; }));
}

TEST_F(ShopTest, ASilentServerLeavesAWayOut)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .late = std::chrono::minutes(2)}});
    Press("sp_100/buy");
    ASSERT_TRUE(Until([&] { return lobby().hasBlockingAction(); }));
    // 31 seconds are enough for the shop to give up, long before the answer due after 120. The
    // money is paid, so the entry has to stay in the queue.
    Frames(31);
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    EXPECT_FALSE(lobby().hasBlockingAction());
    EXPECT_FALSE(PersistProductQueue::Current().empty());
}

TEST_F(ShopTest, ARefusedPurchaseIsNotClaimedAgain)
{
    EnterShop();
    // These answers settle the matter at once, where a 500 would leave the entry waiting. An empty
    // list is proper JSON and counts as an answer, unlike the page of HTML in the test of the
    // overloaded server.
    for (auto [status, body, words] : {std::tuple(409, "", "未知错误"), {200, "[]", "未知错误"},
             {200, R"({"error": "already_claimed", "productId": "sp_100"})", "已经处理"}})
    {
        head.Behave({{.path = "user/purchase", .status = status, .body = body}});
        Press("sp_100/buy");
        EXPECT_THAT(UntilTold(), HasSubstr(words)) << body;
        popUp()->OnAccept();
        EXPECT_TRUE(PersistProductQueue::Current().empty()) << body;
        Frames(1.1); // receipts have the second in them
    }
}

TEST_F(ShopTest, ProductsOfALaterVersionAreLeftOut)
{
    // One good product stands among those with an unknown type, a quantity in words or no object
    // at all, and a bad entry must not cost the rest. EnterShop would wait in vain for sp_100
    // otherwise.
    head.Behave({{.path = "fetchproducts",
        .body = R"({"products": [null, 7, {"id": "hat", "type": "hats"}, {"id": "odd", "type": 9},
            {"id": "sp_100", "type": 0, "quantity": 100, "meta": "small", "zq_price_yuan": 6},
            {"id": "broken", "type": "amulets", "quantity": "many"}]})"}});
    EnterShop();
    EXPECT_TRUE(Find("sp_100/buy")->activeInTree());
    for (const char* id : {"hat", "odd", "broken"})
        EXPECT_FALSE(Find(id)) << id;
}

// The publisher's SDK while somebody looks for his card.
struct SlowSdk : StandInSdk
{
    using StandInSdk::StandInSdk;
    // Keeps the callback of a payment in place of calling it, so the test decides when the payment
    // ends. Other calls go the usual way.
    std::string invoke(const std::string& apiName, const ZQParam& param, Back callback) override
    {
        if (apiName != "pay")
            return StandInSdk::invoke(apiName, param, callback);
        paid = callback;
        return {};
    }
    static inline Back paid;
};

TEST_F(ShopTest, APaymentMayEndAfterTheLobby)
{
    EnterShop();
    SDKManager::sdk = std::make_unique<SlowSdk>("practice", StandInSdk::Mood::good);
    Press("sp_100/buy");
    ASSERT_TRUE(Until([] { return bool(SlowSdk::paid); }));
    runtime->LoadScene("entry");
    ASSERT_TRUE(UntilIn("entry"));
    std::exchange(SlowSdk::paid, {})(1, "", "{}");
    ASSERT_FALSE(PersistProductQueue::Current().empty());

    // It is there for the next run, and nobody can read it at a glance.
    auto& next = engine::NewObject("next run").Add<PersistProductQueue>();
    ASSERT_FALSE(next.empty());
    EXPECT_THAT(next.Peek().payload, HasSubstr("1001_"));
    constexpr const char* key = "ThqxlzauyGhsujjdCcrmyjzDhktz";
    auto& preferences = engine::Preferences::Player();
    EXPECT_THAT(preferences.GetText(key), Not(HasSubstr("sp_100")));

    preferences.SetText(key, "damaged");
    // What can't be read doesn't stop the queue: it starts empty and keeps the text under a second
    // key.
    EXPECT_TRUE(engine::NewObject("later run").Add<PersistProductQueue>().empty());
    EXPECT_EQ(preferences.GetText(std::string(key) + ".bad"), "damaged");
}

TEST_F(ShopTest, TheGameMayRunTwice)
{
    EnterShop();
    auto& here = PersistProductQueue::Current();
    auto& there = engine::NewObject("the other program").Add<PersistProductQueue>();
    here.Enqueue({.productId = "first", .payload = "1"});
    there.Enqueue({.productId = "second", .payload = "2"});
    // Both objects work on the same stored list, and BeginClaim lets one in at a time. It is also
    // false when nothing is left, as in the last line.
    EXPECT_TRUE(there.BeginClaim());
    EXPECT_EQ(there.Peek().productId, "first");
    EXPECT_FALSE(here.BeginClaim());
    // Taken out before the claim ends, else the other program could begin with a purchase that has
    // been delivered.
    there.Dequeue(there.Peek());
    there.EndClaim();
    EXPECT_TRUE(here.BeginClaim());
    EXPECT_EQ(here.Peek().productId, "second");
    here.Dequeue(here.Peek());
    here.EndClaim();
    EXPECT_FALSE(there.BeginClaim()) << "it has been delivered";
}

TEST_F(ShopTest, CodesAndLostPurchasesAreRedeemedInTheSettings)
{
    EnterShop();
    Press("others/settings");
    Press("restore");
    EXPECT_THAT(UntilTold(), HasSubstr("没有可恢复的购买"));
    popUp()->OnAccept();
    for (auto [code, words] : {std::pair("short", "兑换码无效"), {"UNKNOWN12345", "兑换码无效"},
             {"GIFT20300105", "兑换成功"}, {"GIFT20300105", "您无法兑换此物品"}})
    {
        if (!popUp()->isShowing())
        {
            Press("others/settings");
            Press("redeem");
        }
        UntilTold();
        popUp()->window()->TextInput().text(code);
        EXPECT_THAT(Accept(), HasSubstr(words)) << code;
        popUp()->OnAccept();
        if (std::string(words) == "兑换成功")
            popUp()->OnAccept(); // what it has brought
    }
    // The gift code was entered twice and paid once: 240 + 100.
    EXPECT_EQ(soulPoints(), 340);
}

TEST_F(ShopTest, ACodeWhoseAnswerIsLostIsInTheBalance)
{
    EnterShop();
    head.Behave({{.path = "redeemproduct", .hangUp = true, .heard = true}});
    Press("others/settings");
    Press("redeem");
    UntilTold();
    popUp()->window()->TextInput().text("GIFT20300105");
    EXPECT_THAT(Accept(), HasSubstr("出错了"));
    EXPECT_TRUE(Until([&] { return soulPoints() == 340; }));
}

TEST_F(ShopTest, APurchaseIsForWhoeverBeganToPay)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .hangUp = true, .times = 1}});
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    EXPECT_FALSE(PersistProductQueue::Current().empty());

    EnterShop("lan");
    UntilTold(); // about a gift
    // Closed and not accepted, so the gift stays out of her balance: 900 + 100 = 1000 below.
    popUp()->Close();
    Frames(10);
    // The waiting purchase belongs to another player, so it isn't sent for her, and her queue
    // looks empty.
    EXPECT_EQ(claims(), 1);
    EXPECT_TRUE(PersistProductQueue::Current().empty());
    Press("sp_100/buy"); // nothing is in her way
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    EXPECT_EQ(soulPoints(), 1000);

    EnterShop();
    EXPECT_THAT(UntilTold(), HasSubstr("发现一笔中断的购买"));
    EXPECT_TRUE(Until([&] { return soulPoints() == 340; }));
}

TEST_F(ShopTest, NobodyPaysForLessThanHeHas)
{
    EnterShop();
    Press("vip_plus_30/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->Close();
    EXPECT_FALSE(Find("vip_30/buy")->Get<engine::Button>()->interactable());
    EXPECT_TRUE(Find("vip_plus_30/buy")->Get<engine::Button>()->interactable());
    EXPECT_THAT(Read("vip_30"), HasSubstr("已有更高级的会员"));

    // One that was paid elsewhere is refused, but can be brought back.
    PersistProductQueue::Current().Enqueue({.productId = "vip_30", .storeId = "zqstore", .payload = "1003_1"});
    // Put into the queue by hand, the claim goes out without a press. It is refused while the
    // better membership runs, and the restore adds its 30 days to the 30 there are.
    EXPECT_THAT(UntilTold(), HasSubstr("未知错误"));
    EXPECT_TRUE(PersistProductQueue::Current().empty());
    popUp()->OnAccept();
    Press("others/settings");
    Press("restore");
    EXPECT_THAT(UntilTold(), HasSubstr("已成功找回购买内容"));
    popUp()->OnAccept();
    Frames(1);
    EXPECT_EQ(UserAccountManager::Current().subscription()->remained_days, 60);
}

TEST_F(ShopTest, NobodyPaysWhatCanNotBeRemembered)
{
    EnterShop();
    // A folder of that name keeps the file from being written, and the shop finds out before it
    // asks for money.
    std::filesystem::create_directory(engine::DataFolder() / "room_for_purchases"); // in the way of the trial
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("没有付款"));
    popUp()->OnAccept();
    EXPECT_TRUE(PersistProductQueue::Current().empty());
    std::filesystem::remove(engine::DataFolder() / "room_for_purchases");
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
}

// Else a disk that fills up meanwhile brings the same things again in the next run.
TEST_F(ShopTest, RoomIsKeptUntilWhatWasPaidIsDelivered)
{
    const auto room = engine::DataFolder() / "room_for_purchases";
    EnterShop();
    head.Behave({{.path = "user/purchase", .status = 500, .times = 1}});
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    // More than 256 KiB stay reserved while the delivery is open. file_size throws when there is
    // no file, so this also shows that it exists.
    EXPECT_GT(std::filesystem::file_size(room), 256 * 1024);
    popUp()->OnAccept();
    Press("others/shop");
    ASSERT_TRUE(Until([&] { return soulPoints() == 340; }));
    EXPECT_FALSE(std::filesystem::exists(room));
}

TEST_F(ShopTest, AClaimIsAnsweredForWithoutTheLobby)
{
    EnterShop();
    // The server books the claim at once and answers three seconds later, when the lobby that sent
    // it is gone. Something that outlives the lobby must take the answer, else the entry would
    // stay and be claimed a second time.
    head.Behave({{.path = "user/purchase", .body = "{}", .late = std::chrono::seconds(3), .heard = true}});
    Press("sp_100/buy");
    ASSERT_TRUE(Until([&] { return claims() == 1; }));
    runtime->LoadScene("tempLobby");
    Frames(10);
    EXPECT_TRUE(PersistProductQueue::Current().empty());
    EXPECT_EQ(claims(), 1);
}

TEST_F(ShopTest, AClaimThatOutlivesTheLobbyLeavesNoNoticeBehind)
{
    EnterShop();
    head.Behave({{.path = "user/purchase", .body = "{}", .late = std::chrono::seconds(3), .heard = true}});
    Press("sp_100/buy");
    ASSERT_TRUE(Until([&] { return claims() == 1; }));
    runtime->LoadScene("tempLobby");
    Press("others/shop");
    EXPECT_THAT(UntilTold(), HasSubstr("发现一笔中断的购买"));
    // The answer arrives within these six seconds and takes the notice away with it, with nobody
    // pressing a button.
    Frames(6);
    EXPECT_FALSE(popUp()->isShowing());
    EXPECT_EQ(claims(), 1);
}

TEST_F(ShopTest, NothingIsForSaleUntilItIsKnownWhoPays)
{
    Begin();
    head.Behave({{.path = "user/stats", .status = 500, .times = 1}});
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Press("others/shop");
    // The first request for the account has failed; the goods stay out until another one brings
    // its id.
    Frames(0.5);
    EXPECT_FALSE(Find("sp_100/buy"));
    EXPECT_TRUE(Until([&] { return Find("sp_100/buy"); }));
    EXPECT_GE(UserAccountManager::Current().accountId(), 0);
}

// The store that is set in place of the publisher's.
struct OtherStoreTest : ShopTest
{
    // Both are static and would hand this test's store to the next one. A destructor also runs
    // after a failed ASSERT.
    ~OtherStoreTest() override
    {
        ShopUtils::store.clear();
        PlatformShopManager::platform.reset();
    }
};

TEST_F(OtherStoreTest, ThePlatformsOrderIsOpenUntilThePurchaseIsClaimed)
{
    ShopUtils::store = "platform";
    EnterShop();
    auto& platform = static_cast<StandInPlatformStore&>(*PlatformShopManager::platform);
    head.Behave({{.path = "user/purchase", .status = 500, .times = 1}});
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买意外中断"));
    EXPECT_EQ(platform.open.size(), 1);
    popUp()->OnAccept();
    Press("others/shop");
    ASSERT_TRUE(Until([&] { return soulPoints() == 340; }));
    EXPECT_TRUE(platform.open.empty());

    // After a restart the store may tell of its order later than the head server of its claim.
    auto& store = ShopUtils::GetManager();
    store.ConfirmPendingPurchase("early", "sp_100");
    for (const char* receipt : {R"({"Payload": "early"})", R"({"Payload": "unclaimed"})", "broken", "{}"})
    {
        platform.open.push_back({int(platform.open.size()) + 100, receipt});
        platform.purchasePending(PlatformStore::Order(platform.open.back()));
    }
    // Of four orders, "early" closes at once because its claim was confirmed beforehand. The three
    // others stay open, two of them for want of a readable Payload; confirming "unclaimed" leaves
    // those two.
    EXPECT_EQ(platform.open.size(), 3);
    store.ConfirmPendingPurchase("unclaimed", "sp_100");
    EXPECT_EQ(platform.open.size(), 2);
}

TEST_F(OtherStoreTest, DevelopersPayNothingAndTheTrialTakesNoMoney)
{
    ShopUtils::store = "dev";
    EnterShop();
    Press("sp_100/buy");
    EXPECT_THAT(UntilTold(), HasSubstr("购买成功"));
    EXPECT_EQ(soulPoints(), 340);

    std::optional<StoreFailureReason> failure;
    auto fail = [&](StoreFailureReason reason) { failure = reason; };
    // Opened by name beside the store in use. The failure must come within the call, since no
    // frame passes before it is compared.
    ShopUtils::Open("beta").OnPurchaseClicked("sp_100", {}, fail);
    EXPECT_EQ(failure, StoreFailureReason::PaymentDeclined);
    EXPECT_TRUE(ShopUtils::Open("beta").ValidateRedeemCode("GIFT20300105"));
}

TEST_F(OtherStoreTest, WithoutAStoreThereIsNoShop)
{
    ShopUtils::store = "none";
    EnterLobby();
    EXPECT_FALSE(Find("others/shop")->active());
    lobby().OnOpenStoreMenu(EProductType::soul_points);
    EXPECT_TRUE(Until([&] { return Shows("DISABLED"); }));
}

TEST(ProductCodeTest, TheServersWordsBecomeMessages)
{
    auto message = [](const char* error)
    { return ChinaSpecificRedeemUtils::ParseRedeemCodeError(error).value_or("-"); };
    // The words are split at the colons into code and text. A text is shown as it is, a code
    // without one goes into the standard sentence, and an empty error gives no message at all,
    // which the lambda turns into a dash.
    for (auto [error, text] : {std::pair("", "-"), {"no_player", "找不到玩家数据"},
             {"custom_codes", "兑换失败，错误码为空"}, {"custom_codes:E42:", "兑换失败，错误码：E42"},
             {"custom_codes:E42:每天一次", "每天一次"}, {"else", "未知错误"}})
        EXPECT_EQ(message(error), text) << error;
}
