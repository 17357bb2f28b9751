/*
 * Tests the shops from the player's view: a test opens a shop, taps by the visible text, and
 * compares the screen, the player's items and the server's count of requests. The client keeps
 * loaded shops in UserInfo::shops, and several tests check when it uses them and when it fetches
 * again. Tests set the clocks or edit the server's role before Enter if the city has to start with
 * that state. Others delay or break a reply first and then do what sends the request, as this
 * affects the next reply of that type.
 */
#include <gmock/gmock.h>

#include <set>

#include "city/City.h"
#include "city/shops/ShenMiShopController.h"
#include "city/shops/ShopView.h"
#include "city/shops/scenery/ShopShelf.h"
#include "config/items/ItemConfig.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Http.h"
#include "platform/ui/Input.h"
#include "platform/ui/TemplateCheck.h"
#include "player/UserInfo.h"

using testing::IsEmpty;

namespace {

class ShopTest : public City {
protected:
    void SetUp() override {
        // A million of each currency, so that no purchase or refresh fails for lack of money.
        StartLoggedIn([](local_server::Role& role) {
            role.level = 40;
            for (const int currency : {1000, 1001, 1002, 1003, 322, 2001}) role.GainItem(currency, 1'000'000);
        });
    }
    // Returns once the view is shown. A test that must act while the shop is still loading calls
    // ShopView::Open itself.
    void Open(ShopType type) {
        ShopView::Open(type);
        ASSERT_TRUE(WaitFor([] { return ShopView::Current()->IsShown(); }));
    }
    // Reads the client's copy, so the shop must have been loaded before.
    static ShopViewModel& Shop(ShopType type) { return *UserInfo::shops.at(type); }
};

// A scene with nothing but a UI root, as a place outside the city where a shop can be opened.
const SceneTemplate garden("Garden", [] { UIRoot::Create(); });

}  // namespace

TEST_F(ShopTest, EveryShopOffersTheSameItemsInsideAndOutsideTheCity) {
    Enter();
    std::set<int> soldStones;
    // In the order of the shop types, which start at 1: type 1 has the name at index 0.
    constexpr const char* ShopNames[] = {"竞技场的军需商店", "珍宝阁", "护送兑换", "神兵商店", "神秘商店", "帮派商店"};
    for (int type = 1; type <= 6; ++type) {
        SCOPED_TRACE(type);
        Open(static_cast<ShopType>(type));
        const ShopViewModel& shop = Shop(static_cast<ShopType>(type));
        EXPECT_EQ(shop.shopItemMap.size(), 8u);
        // The first item of the map stands for its shop. The set has six entries at the end only
        // if no two shops begin with the same item.
        const auto& [stoneId, stones] = *shop.shopItemMap.begin();
        soldStones.insert(stoneId);
        EXPECT_THAT(stones.itemConfig->produceDesc, testing::HasSubstr(ShopNames[type - 1]));
        EXPECT_EQ(ShopView::Current()->refreshCost->icon->name, std::to_string(shop.refreshCurrencyTypeId));
        for (const auto& [id, goods] : shop.shopItemMap) {  // the player's amount of each currency is shown
            const std::string currency = std::to_string(goods.currencyTypeId);
            // The view shows two balances, one for the refresh and one for the goods. Each item's
            // currency must be one of them, or the player couldn't see what is left to pay with.
            EXPECT_THAT((std::vector{ShopView::Current()->refreshCurrencyBalance->icon->name,
                                     ShopView::Current()->goodsCurrencyBalance->icon->name}),
                        testing::Contains(currency));
        }
        Seconds(0.5f);
        EXPECT_THAT(FindLayoutFaults(ShopView::Current()->gameObject), IsEmpty());
        SavePicture("shop " + std::to_string(type));
        ShopView::Current()->Hide();
    }
    EXPECT_EQ(soldStones.size(), 6u);

    GameManager::m_instance->GoScene("Garden");
    Frames(2);
    ASSERT_TRUE(WaitForScene("Garden"));
    Open(ShopType::GangShop);
    EXPECT_TRUE(Sees(Shop(ShopType::GangShop).shopItemMap.begin()->second.itemConfig->name));
    // One request for each of the six shops: opening the gang shop again in the other scene uses
    // the goods that are already loaded.
    EXPECT_EQ(CountRequests(ActionType::ShopInfo), 6);
}

TEST_F(ShopTest, ShopsOfferTheEquipmentThatTheLineupLacks) {
    Enter();
    std::set<int> lacking;
    // Reads the server's role without changing it, to collect the equipment types in the slots of
    // all heroes in the lineup.
    server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
        for (const int hero : role.lineup.heroes)
            for (const local_server::EquipSlot& slot : role.GetHero(hero).slots) lacking.insert(slot.typeId);
    });
    for (const ShopType type : {ShopType::NormalShop, ShopType::WeaponShop}) {
        Open(type);
        int pieces = 0;
        for (const auto& [id, item] : Shop(type).shopItemMap) {
            const bool isPiece = id > 5000 && id < 7000;
            pieces += isPiece;
            // Items outside the range of equipment ids pass; a piece of equipment has to be in the
            // set.
            EXPECT_TRUE(!isPiece || lacking.contains(id)) << id;
        }
        // The exact number also keeps the loop above from passing because a shop had no equipment
        // at all.
        EXPECT_EQ(pieces, type == ShopType::NormalShop ? 2 : 4);
        ShopView::Current()->Hide();
    }
}

TEST_F(ShopTest, ShopsDontSellWhatCantBeUsedAnyMore) {
    constexpr int ZhaoYun = 126, StoneOfZhaoYun = 4126, BronzeToken = 361, DragonFood = 303;
    const auto setZhaoYunsStar = [&](int star) {
        server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
            GiveHeroes(role, {ZhaoYun});
            role.heroes[0].star = star;
            role.vipLevel = 16;
            // Sets the last digit to 5: 12 becomes 12 + 5 - 2 = 15, and 15 stays 15, so the second
            // call changes nothing here.
            for (local_server::Beast& beast : role.beasts) beast.typeId += 5 - beast.typeId % 10;  // the last stage
        });
    };
    // One star below the value used later, so that the shop still offers his soul stone when it is
    // opened.
    setZhaoYunsStar(4);
    Enter();
    Open(ShopType::NormalShop);
    EXPECT_TRUE(Tap("赵云魂石"));
    const int diamonds = UserInfo::diamondNum();
    // The server's hero changes while the purchase is already on the screen. The client doesn't
    // know this, so the refusal has to come from the server, and without taking diamonds.
    setZhaoYunsStar(5);
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(WaitFor("您已经用不上这件物品了"));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds);
    ShopView::Current()->Hide();
    std::set<int> goods;
    for (const ShopType type : {ShopType::NormalShop, ShopType::SurviveShop}) {
        Open(type);
        // The stock varies, so several are collected. A useless item could be missing from a
        // single one by chance.
        for (int i = 0; i < 5; ++i) {
            // Counted before the taps, so that the wait below ends with the new request and not
            // with an earlier one. The frames after it give the client time to take in the reply.
            const int restocks = CountRequests(ActionType::ShopRefresh);
            EXPECT_TRUE(Tap("refresh"));
            EXPECT_TRUE(Tap("确定"));
            ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ShopRefresh) > restocks; }));
            Frames(3);
            // Leaving out useless goods must not leave gaps on the shelf.
            EXPECT_EQ(Shop(type).shopItemMap.size(), 8u);
            for (const auto& [id, item] : Shop(type).shopItemMap) goods.insert(id);
        }
        ShopView::Current()->Hide();
    }
    for (const int useless : {StoneOfZhaoYun, BronzeToken, DragonFood})
        EXPECT_FALSE(goods.contains(useless)) << useless;
}

// At every level, a shop has more goods than fit on its shelf.
TEST_F(ShopTest, RestockedArenaShopHasOtherGoods) {
    Enter();
    Open(ShopType::ArenaShop);
    std::set<int> goods;
    for (int i = 0; i < 5; ++i) {
        // Collected before the refresh, so the first stock counts and the one after the last
        // refresh doesn't. If all five stocks were alike, the set would hold just 8 ids.
        for (const auto& [id, item] : Shop(ShopType::ArenaShop).shopItemMap) goods.insert(id);
        const int restocks = CountRequests(ActionType::ShopRefresh);
        EXPECT_TRUE(Tap("refresh"));
        EXPECT_TRUE(Tap("确定"));
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ShopRefresh) > restocks; }));
        Frames(3);
    }
    EXPECT_GT(goods.size(), 8u);
}

TEST_F(ShopTest, PurchasedItemIsSoldOutUntilTheShopIsRefreshed) {
    Enter();
    Open(ShopType::NormalShop);
    // A copy, because the purchase changes the entry in the map, and the prices and amounts are
    // compared afterwards.
    const ShopItemInfo goods = Shop(ShopType::NormalShop).shopItemMap.begin()->second;
    // The label of an item is its name with the amount, such as "X5" at the end for five pieces.
    const std::string name = goods.itemConfig->name + "X" + std::to_string(goods.itemNum);
    const int held = UserInfo::GetItemNum(goods.itemTypeId), diamonds = UserInfo::diamondNum();
    EXPECT_TRUE(Tap(name));
    SavePicture("shop chosen");
    const auto isAnyChosen = [] {
        // Looks at the glow of all items, so it also notices one that stays lit after the purchase
        // was cancelled.
        return std::ranges::any_of(FindComponents<ShopItemView>(),
                                   [](const ShopItemView* item) { return item->selectedGlow->enabled; });
    };
    EXPECT_TRUE(isAnyChosen());
    ShopView::Current()->buyItemView->ClickOnClose(nullptr);  // cancels the purchase
    EXPECT_FALSE(isAnyChosen());
    EXPECT_TRUE(Tap(name));
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(WaitFor("购买成功!"));
    EXPECT_EQ(UserInfo::GetItemNum(goods.itemTypeId), held + goods.itemNum);
    // The price is for the whole lot: itemNum pieces are gained for costNum diamonds.
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - goods.costNum);
    EXPECT_FALSE(Sees("购 买"));
    EXPECT_TRUE(Sees("售罄"));

    ShopView::Current()->Hide();
    Open(ShopType::NormalShop);
    EXPECT_TRUE(Sees("售罄"));
    EXPECT_TRUE(Tap("refresh"));
    EXPECT_TRUE(Sees("是否花费20钻石刷新该商店!"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([] { return !Sees("售罄"); }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - goods.costNum - 20);
    // Reopening the shop used the loaded goods, and the refresh is a request of another type.
    EXPECT_EQ(CountRequests(ActionType::ShopInfo), 1);
}

// A late reply must change the shop in which the item was bought, not the one that is open by then.
TEST_F(ShopTest, DelayedPurchaseReplyUpdatesTheShopOfThePurchase) {
    Enter();
    Open(ShopType::NormalShop);
    const int goods = Shop(ShopType::NormalShop).shopItemMap.begin()->first;
    EXPECT_TRUE(Tap(Shop(ShopType::NormalShop).shopItemMap.begin()->second.itemConfig->name));
    // Long enough to leave the shop and open another one before the reply arrives.
    server.DelayNextReply(ActionType::ShopBuyItem, 0.3);
    EXPECT_TRUE(Tap("购 买"));
    ShopView::Current()->Hide();
    // Doesn't wait until the shop is shown, so the reply to the purchase can arrive during the
    // change of shops.
    ShopView::Open(ShopType::ArenaShop);
    EXPECT_TRUE(WaitFor("购买成功!"));
    EXPECT_TRUE(WaitFor("群英会军需商店"));
    EXPECT_FALSE(Sees("购 买"));
    EXPECT_TRUE(Shop(ShopType::NormalShop).shopItemMap.Find(goods)->IsSoldOut());
    EXPECT_FALSE(Shop(ShopType::ArenaShop).shopItemMap.begin()->second.IsSoldOut());
}

TEST_F(ShopTest, MysteryShopOffersNewItemsAfterItHasClosed) {
    // Lists the ids in the order of the map, so two stocks are equal only if they hold the same
    // items.
    const auto goods = [] {
        std::vector<int> ids;
        for (const auto& [id, item] : Shop(ShopType::ShenMiShop).shopItemMap) ids.push_back(item.itemConfig->typeID);
        return ids;
    };
    Enter();
    EXPECT_TRUE(Tap("ShenMiShopArea"));
    EXPECT_TRUE(WaitFor([] { return ShopView::Current()->IsShown(); }));
    const std::vector<int> first = goods();
    server.EditWorld(
        [](local_server::World& world) { world.clockOffsetSeconds += world.Midnight() + 86400 - world.Now() + 7200; });
    // The client still holds yesterday's goods here. They are dropped after the city is entered
    // again, and without that the next tap would show the old stock.
    EXPECT_TRUE(UserInfo::shops[ShopType::ShenMiShop]);
    Enter();
    EXPECT_TRUE(WaitFor([] { return !UserInfo::shops[ShopType::ShenMiShop]; }));
    EXPECT_TRUE(Tap("ShenMiShopArea"));
    EXPECT_TRUE(WaitFor([] { return ShopView::Current()->IsShown(); }));
    EXPECT_NE(goods(), first);
    // One request for the first stock and one for the new one.
    EXPECT_EQ(CountRequests(ActionType::ShopInfo), 2);
}

TEST_F(ShopTest, MysteryShopClosesOnTimeWhileThePhoneSleeps) {
    // Times of day are in seconds since midnight, so noon + hour + 60 is 13:01.
    constexpr int64_t noon = 12 * 3600, hour = 3600;
    SetClocks(noon);
    Enter();
    const auto isThere = [] { return FindComponent<ShenMiShopController>()->Hud->IsActive(); };
    ASSERT_TRUE(WaitFor(isThere));
    server.BreakNextReply(ActionType::ShenMiShopInfo);  // the first request after the phone wakes up is lost
    SetClocks(noon + hour + 60);
    // The reply is lost, so the merchant has to vanish by the clock alone.
    EXPECT_TRUE(WaitFor([&] { return !isThere(); }, 3));
    // Leaves time for the request to be repeated, which must not bring him back.
    Seconds(31);
    EXPECT_FALSE(isThere());
    EXPECT_TRUE(Tap("ShenMiShopArea"));
    EXPECT_EQ(toasts.back(), "神秘商人外出了，今天20:00回来");
    server.BreakNextReply(ActionType::ShenMiShopInfo);
    SetClocks(20 * hour);  // he comes back in the evening
    // The first reply is lost again, so the limit has to leave room for a second request.
    EXPECT_TRUE(WaitFor(isThere, 33));
}

TEST_F(ShopTest, MerchantWhoLeavesDuringAPurchaseSaysSo) {
    constexpr int64_t noon = 12 * 3600, hour = 3600;
    SetClocks(noon);
    Enter();
    ASSERT_TRUE(WaitFor([] { return FindComponent<ShenMiShopController>()->Hud->IsActive(); }));
    Open(ShopType::ShenMiShop);
    // Leaves the question about the refresh open, with its cancel button. It has to close along
    // with the shop when the merchant goes.
    EXPECT_TRUE(Tap("refresh"));
    ASSERT_TRUE(WaitFor("取消"));
    SetClocks(noon + hour + 60);
    EXPECT_TRUE(WaitFor("神秘商人已经离开了", 3));
    Seconds(0.5f);
    SavePicture("merchant has left");
    EXPECT_FALSE(Sees("取消"));
    EXPECT_FALSE(ShopView::Current()->IsShown());
}

// The requests run in the background. A late reply to the first one arrives after that to the second, while the player
// is in the shop.
TEST_F(ShopTest, LateMerchantRepliesNeitherBlockTapsNorCloseTheShop) {
    SetClocks(12 * 3600);
    server.DelayNextReply(ActionType::ShenMiShopInfo, 36);
    Enter();
    // The first reply is still 33 seconds or more away, so a request that blocked taps would fail
    // this check.
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }, 3));
    // The limit ends before the delayed reply is due, so the merchant has to appear through a
    // later request.
    ASSERT_TRUE(WaitFor([] { return FindComponent<ShenMiShopController>()->Hud->IsActive(); }, 33));
    Open(ShopType::ShenMiShop);
    Seconds(10);
    // Shows that the late reply has really been sent, as otherwise the checks below would prove
    // nothing.
    EXPECT_EQ(server.DelayedReplyCount(), 0);
    EXPECT_TRUE(ShopView::Current()->IsShown());
    EXPECT_TRUE(UserInfo::shops[ShopType::ShenMiShop]);
}

TEST_F(ShopTest, MysteryShopWaitsInTheMorningUntilThePlayerIsThere) {
    constexpr int64_t hour = 3600;
    SetClocks(22 * hour);
    Enter();
    const auto isThere = [] { return FindComponent<ShenMiShopController>()->Hud->IsActive(); };
    ASSERT_TRUE(WaitFor(isThere));
    SetClocks(23 * hour + 60);
    ASSERT_TRUE(WaitFor([&] { return !isThere(); }, 3));
    Seconds(1);
    // At both times nobody touches the screen for more than a minute, and the merchant stays away.
    for (const int64_t time : {24 * hour, 9 * hour}) {
        SetClocks(time);
        Seconds(70);
        EXPECT_FALSE(isThere());
    }
    // A press anywhere shows that the player is there. It needn't hit a button.
    Input::Press({0, 0});
    EXPECT_TRUE(WaitFor(isThere, 3));
    Input::Release({0, 0});
}

// After a lost reply, the client doesn't know whether the item was bought, so it fetches the open shop again.
TEST_F(ShopTest, LostPurchaseReplyReloadsTheOpenShop) {
    Enter();
    Open(ShopType::ArenaShop);
    const ShopItemInfo goods = Shop(ShopType::ArenaShop).shopItemMap.begin()->second;
    const int held = UserInfo::GetItemNum(goods.itemTypeId);
    EXPECT_TRUE(Tap(goods.itemConfig->name));
    // Breaks the reply but not the purchase: the server has carried it out, so the player's items
    // must show it after the reload.
    server.BreakNextReply(ActionType::ShopBuyItem);
    EXPECT_TRUE(Tap("购 买"));
    // The client can learn this only from the reloaded goods, since the purchase itself was never
    // confirmed.
    EXPECT_TRUE(WaitFor("售罄"));
    EXPECT_EQ(UserInfo::GetItemNum(goods.itemTypeId), held + goods.itemNum);
    EXPECT_EQ(ShopView::Current()->title->text, "群英会军需商店");
    EXPECT_FALSE(Sees("购 买"));
}

TEST_F(ShopTest, ShopClosesIfItsGoodsCantBeReloaded) {
    Enter();
    Open(ShopType::ArenaShop);
    // Makes the reload fail, so that the shop has no current goods to show and has to close.
    server.BreakNextReply(ActionType::ShopInfo);
    Net::Instance()->StateOutOfSync.Call();  // as after a lost reply
    EXPECT_TRUE(WaitFor([] { return !ShopView::Current()->IsShown(); }));
}

// The first request gets no reply, and the player taps again after the loading mask has gone.
TEST_F(ShopTest, OpenShopIgnoresTheFailureOfAnEarlierRequest) {
    Enter();
    // Longer than the whole test, so the first request can end only by a timeout.
    server.DelayNextReply(ActionType::ShopInfo, 60);
    ShopView::Open(ShopType::ArenaShop);
    Seconds(11);
    Open(ShopType::ArenaShop);
    // Makes the waiting request fail now, while the shop opened by the second one is on the
    // screen. The toast tells when that has happened.
    Http::SetIdleTimeout(0.2);
    EXPECT_TRUE(WaitFor([this] { return !toasts.empty(); }));
    // The timeout is a static setting, so it is set back for whatever runs later.
    Http::SetIdleTimeout(20);
    EXPECT_TRUE(ShopView::Current()->IsShown());
}
