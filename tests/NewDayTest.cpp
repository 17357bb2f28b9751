/*
 * Moves the clocks of server and client across midnight and checks when the client reloads the
 * player's state, and what is reset by it. The tests set a time shortly before midnight, enter the
 * city, note some counts, then jump ahead and compare. Reloads are not observed directly: the
 * number of AllFighterInfo requests stands for them, and DailyTaskInfo requests for the refresh
 * that follows. The helpers find a battle with limited attempts, send requests and wait for the
 * reply, and use up what a new day should give back.
 */
#include <gmock/gmock.h>

#include "Protocol.h"
#include "app/texts/TextManger.h"
#include "city/City.h"
#include "city/shops/ShopView.h"
#include "config/ConfigManager.h"
#include "config/economy/VipConfig.h"
#include "config/items/ItemConfig.h"
#include "game/PlayerStateLoader.h"
#include "login/ads/AdManager.h"
#include "login/payment/ChargeMgr.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "net/Net.h"
#include "net/NetReader.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

// Midnight passes while the player is in the game.
class NewDayTest : public City {
protected:
    // Seconds from the beginning of the current day, as SetClocks takes them: Midnight - 600 is
    // 23:50.
    static constexpr int64_t Midnight = 24 * 3600;
    static constexpr int64_t AfterMidnight = Midnight + 70;  // all clients reload within the first minute

    // An elite battle that the player can sweep.
    static std::shared_ptr<BattleRecordInfo> FindSweepableEliteBattle() {
        // The records must have been loaded, so call this after entering the city. It returns null
        // if no battle fits, which the tests check before they go on.
        for (const auto& [id, record] : UserInfo::battleRecordMap) {
            if (record->HasAttemptLimit() && record->curStar == BattleRecordInfo::MaxStar) return record;
        }
        return nullptr;
    }
    bool SendAndWait(ActionType action, const ActionParam& param = {}) {
        bool isAnswered = false;
        // The callback ignores the result, so true means that an answer came, not that the server
        // granted the request.
        Net::Send(action, {UserInfo::Session(), [&](ActionResult*) { isAnswered = true; }}, param);
        return WaitFor([&] { return isAnswered; });
    }
    // Leaves one purchase of new attempts.
    void UseUpAttempts(int battle) {
        // A new parameter object for each request, so that swipeCnt does not end up in the
        // purchase.
        const auto param = [&] { return ActionParam().Short("battleConfigId", battle); };
        const auto record = UserInfo::GetBattleRecordInfo(battle);
        // Each round sweeps all attempts that are left, then buys new ones, except in the last
        // round. With 3 purchases it sweeps three times and buys twice, which leaves no attempts
        // and one purchase.
        for (int purchases = record->leftBuyCnt; purchases > 0; --purchases) {
            ASSERT_TRUE(SendAndWait(ActionType::PveBattleSwipe, param().Short("swipeCnt", record->leftCnt)));
            if (purchases == 1) break;
            ASSERT_TRUE(SendAndWait(ActionType::PveBattleBuyCnt, param()));
        }
        while (UserInfo::strength->leftBuyCnt > 0) ASSERT_TRUE(SendAndWait(ActionType::BuyStrength));
        while (VideosLeft() > 0) ASSERT_TRUE(SendAndWait(ActionType::GetStrengthAdReward));
    }
    static int VideosLeft() { return AdManager::Instance()->GetLeftWatchCnt(AdManager::AddStrengthAdID); }
};

TEST_F(NewDayTest, MidnightResetsBattleAttemptsOnceOpenDialogsAreClosed) {
    SetClocks(Midnight - 600);
    BeginAsConqueror();
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.GainItem(local_server::Diamond, 50000); });
    ASSERT_TRUE(SendAndWait(ActionType::VipInfo));
    const auto record = FindSweepableEliteBattle();
    ASSERT_TRUE(record);
    // Copied as plain numbers, because the record changes as the attempts are used up.
    const int battle = record->typeId, attempts = record->leftCnt, resets = record->leftBuyCnt;
    const int purchases = UserInfo::strength->leftBuyCnt, videos = VideosLeft();
    UseUpAttempts(battle);
    auto* window = Manager().Window<BattleInfoWindow>();
    window->Show(UserInfo::GetBattleRecordInfo(battle)->config);
    // With 3 attempts a day the window shows "0/3" now and "3/3" after the reset.
    const std::string all = "/" + std::to_string(attempts);
    ASSERT_TRUE(WaitFor("0" + all));

    EXPECT_TRUE(Tap("重置"));
    EXPECT_TRUE(Sees("今日可购买次数1"));
    SetClocks(AfterMidnight);
    // The first minute is long over, yet the open dialog holds the reload back, so the old count
    // has to stay.
    Seconds(70);
    EXPECT_TRUE(Sees("0" + all));
    EXPECT_TRUE(Tap("取消"));
    EXPECT_TRUE(WaitFor(std::to_string(attempts) + all));
    EXPECT_EQ(UserInfo::GetBattleRecordInfo(battle)->leftBuyCnt, resets);
    EXPECT_EQ(UserInfo::strength->leftBuyCnt, purchases);
    EXPECT_EQ(VideosLeft(), videos);
    // The new day has been loaded by now. Another 70 seconds would reveal a client that keeps
    // reloading.
    const int asked = CountRequests(ActionType::AllFighterInfo);
    Seconds(70);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), asked);  // only one reload per day
}

TEST_F(NewDayTest, MidnightDuringAStateReloadStillResetsBattleAttempts) {
    SetClocks(Midnight - 600);
    BeginAsConqueror();
    const auto record = FindSweepableEliteBattle();
    ASSERT_TRUE(record);
    const int battle = record->typeId, attempts = record->leftCnt;
    // Without a used attempt, the count would be full from the start and the last check would
    // prove nothing.
    ASSERT_TRUE(
        SendAndWait(ActionType::PveBattleSwipe, ActionParam().Short("battleConfigId", battle).Short("swipeCnt", 1)));
    const int requests = CountRequests(ActionType::UserTotalInfo);
    PlayerStateLoader::Instance()->MarkStale();
    // UserTotalInfo is requested after the battle records, so those were reloaded before midnight.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::UserTotalInfo) > requests; }));
    // The running reload now spans midnight. It must not pass for the reload of the new day, since
    // its battle records are yesterday's.
    SetClocks(AfterMidnight);
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetBattleRecordInfo(battle)->leftCnt == attempts; }, 70));
}

TEST_F(NewDayTest, VipLevelUpAddsBattleResetsAndKeepsTheUsedCount) {
    BeginAsConqueror();
    const auto record = FindSweepableEliteBattle();
    ASSERT_TRUE(record);
    const auto param = ActionParam().Short("battleConfigId", record->typeId);
    ASSERT_TRUE(SendAndWait(ActionType::PveBattleSwipe, ActionParam(param).Short("swipeCnt", 1)));
    // Uses one of the day's resets, the count that has to survive the level-up.
    ASSERT_TRUE(SendAndWait(ActionType::PveBattleBuyCnt, param));
    const int left = record->leftBuyCnt;
    const auto resets = [](int level) { return ConfigManager::vipConfig.GetConfigByID(level)->resetEliteCnt; };
    const int now = UserInfo::chargeMgr->VipLv;
    // Some levels may grant no more resets than the one before, so look for the next that differs.
    int next = now + 1;
    while (resets(next) == resets(now)) ++next;
    // Server and client both get the new level, so that they agree whichever of them works out the
    // resets.
    server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) { role.vipLevel = next; });
    UserInfo::chargeMgr->UpdateVipLv(next);
    // With 1 reset left and a limit that rises from 2 to 3, 2 must be left: the used one stays
    // used.
    const int more = left + resets(next) - resets(now);
    EXPECT_TRUE(WaitFor([&] { return record->leftBuyCnt == more; }));
}

// A new day begins by the server's clock, even if the device's clock is ahead.
TEST_F(NewDayTest, DailyResetFollowsTheServerClockNotTheDeviceClock) {
    SetClocks(Midnight - 600);
    // The device now shows 00:10 of the next day while the server is still at 23:50, so nothing
    // may be reloaded.
    Clock::Advance(1200);
    BeginAsConqueror();
    const int fetched = CountRequests(ActionType::AllFighterInfo);
    Seconds(70);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), fetched);
    SetClocks(Midnight + 600);
    Clock::Advance(-1200);  // now it is behind
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::AllFighterInfo) > fetched; }, 70));
}

// Otherwise all clients would reload in the same second. A tap must not buy anything at yesterday's price, though.
TEST_F(NewDayTest, FirstTouchAfterMidnightReloadsTheStateBeforeItCounts) {
    SetClocks(Midnight - 600);
    BeginAsConqueror();
    Manager().Open(UIType::GetGoldWindow);
    ASSERT_TRUE(WaitFor("兑 换"));
    Seconds(1);
    const int loads = CountRequests(ActionType::AllFighterInfo), refreshes = CountRequests(ActionType::DailyTaskInfo);
    // Still within the first minute, in which clients spread their reloads, so without a touch
    // nothing is requested yet.
    SetClocks(Midnight + 1);
    Seconds(5);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), loads);
    EXPECT_EQ(CountRequests(ActionType::DailyTaskInfo), refreshes);

    // Sent straight to the input, as the touch itself has to start the reload before the button
    // acts on it.
    Input::Tap(Ui::PositionOf(UiDriver::Find("兑 换")));  // within one frame
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::DailyTaskInfo) > refreshes; }));
    // The first tap was spent on the reload. Only the second one below may exchange gold.
    EXPECT_EQ(CountRequests(ActionType::GoldExchangeStart), 0);
    EXPECT_TRUE(Tap("兑 换"));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GoldExchangeStart) == 1; }));
    // The current day has changed, so the time is counted from the new midnight; AfterMidnight
    // itself would lead one day further.
    SetClocks(AfterMidnight - Midnight);  // on the new day
    Seconds(5);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), loads + 1);
}

TEST_F(NewDayTest, BackgroundReloadRefreshesRedDotsOnceAndFailsSilently) {
    SetClocks(Midnight - 600);
    BeginAsConqueror();
    Seconds(1);
    const int loads = CountRequests(ActionType::AllFighterInfo), refreshes = CountRequests(ActionType::DailyTaskInfo);
    // Makes the first reload after midnight fail halfway.
    server.BreakNextReply(ActionType::PveBattleRecord);
    SetClocks(AfterMidnight);
    Seconds(25);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), loads + 1);
    EXPECT_FALSE(Sees(TextManger::DisconectFromGame));
    // Time enough for a second try. Two loads but just one refresh show that the failed reload did
    // not refresh the red dots.
    Seconds(75);
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), loads + 2);
    EXPECT_EQ(CountRequests(ActionType::DailyTaskInfo), refreshes + 1);
}

// On a phone far west of the server, the server's day seems to have begun yesterday.
TEST_F(NewDayTest, BeginningOfTheServersDayIsAskedForLessAndLessOften) {
    const int64_t yesterday = Clock::Now() - 24 * 3600;
    StartLoggedIn();
    // Every reply to GetAdDataInfo gets yesterday's date, so the client never learns that the new
    // day has begun and has to keep asking. Other replies pass unchanged.
    Net::Instance()->CommonCallback = [yesterday](NetReader& reader) {
        const local_server::Body body = local_server::Body().Date(yesterday).Date(0).Int(0);
        if (reader.ActionId() == static_cast<int>(ActionType::GetAdDataInfo)) reader.SetBuffer(body.bytes);
        return true;
    };
    ASSERT_TRUE(SendAndWait(ActionType::GetAdDataInfo));
    const int requests = CountRequests(ActionType::GetAdDataInfo);
    Seconds(300);
    // Asking once a minute would make 5 requests in these 300 seconds; growing pauses allow only 3
    // or 4.
    EXPECT_GE(CountRequests(ActionType::GetAdDataInfo), requests + 3);
    EXPECT_LE(CountRequests(ActionType::GetAdDataInfo), requests + 4);
}

TEST_F(NewDayTest, MysteryShopSellsTheDisplayedItemAfterMidnight) {
    SetClocks(Midnight - 600);
    BeginAsConqueror();
    ASSERT_TRUE(Tap("ShenMiShopArea"));
    ASSERT_TRUE(WaitFor([] { return ShopView::Current()->IsShown(); }));
    // Kept for comparison: another object in its place shows that the shop was reloaded.
    const auto yesterdaysShop = UserInfo::shops[ShopType::ShenMiShop];
    SetClocks(Midnight + 5);
    Input::Tap({0, 0});  // the first touch reloads the shop
    ASSERT_TRUE(WaitFor([&] {
        const auto shop = UserInfo::shops[ShopType::ShenMiShop];
        return shop && shop != yesterdaysShop;
    }));
    Seconds(1);
    // A copy, so that the name and count stay the same whatever the purchase changes in the shop.
    const ShopItemInfo goods = UserInfo::shops[ShopType::ShenMiShop]->shopItemMap.begin()->second;
    const int held = UserInfo::GetItemNum(goods.itemTypeId);
    EXPECT_TRUE(Tap(goods.itemConfig->name + "X" + std::to_string(goods.itemNum)));
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(WaitFor("购买成功!"));
    EXPECT_EQ(UserInfo::GetItemNum(goods.itemTypeId), held + goods.itemNum);
    // Goes past the first minute, to see that the shop stays open and the item stays sold out.
    Seconds(70);
    EXPECT_TRUE(ShopView::Current()->IsShown());
    EXPECT_TRUE(WaitFor("售罄"));
}
