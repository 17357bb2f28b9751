/*
 * Runs the player info bar inside a whole city that talks to a test server. The tests change
 * UserInfo directly or tap buttons, then read the bar's labels, the texts on the screen, the
 * toasts and the number of requests sent. Where a reply or a timer is involved, they wait for the
 * result for a limited time. Dialogs must be closed before the next tap, and diamonds or video
 * counts that one step changes decide what the next step is offered.
 */
#include "player/UserInfoUI.h"

#include <gmock/gmock.h>

#include "app/EventManager.h"
#include "city/City.h"
#include "config/items/ItemConfig.h"
#include "login/ads/AdInfo.h"
#include "platform/services/Clock.h"
#include "platform/services/VideoAdsStandIn.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

using testing::ElementsAre;

namespace {

class UserInfoUITest : public City {
protected:
    // The bar is part of the city, so it can be looked up only after Begin. The test doesn't own
    // it.
    void SetUp() override {
        Begin();
        bar = FindComponent<UserInfoUI>();
    }
    UserInfoUI* bar = nullptr;
};

}  // namespace

TEST_F(UserInfoUITest, PlayerInfoBarFollowsCurrencyStaminaAndLevel) {
    EXPECT_EQ(bar->nameLb->text, "云长");
    EXPECT_EQ(bar->strengthLb->text, "120/120");
    UserInfo::SetGoldNum(1234567);
    UserInfo::UpdateCurrencyNum(CurrencyType::Diamond, 77);
    // Stamina above the maximum is kept and shown as it is, not cut to 120.
    UserInfo::strength->UpdateCurStrength(130);
    UserInfo::lordInfo->ChangeExp(UserInfo::lordInfo->maxExp / 2);
    EXPECT_EQ(bar->goldLb->text, "1234567");
    EXPECT_EQ(bar->diamondLb->text, "77");
    EXPECT_EQ(bar->strengthLb->text, "130/120");
    EXPECT_NEAR(bar->lordExpBar->Value(), 0.5f, 0.1f);
    UserInfo::lordInfo->UpdateLevel(12);
    // The level label is read after two frames, while the labels above are right at once.
    Frames(2);
    EXPECT_EQ(bar->lordLvLb->text, "12");
}

TEST_F(UserInfoUITest, StaminaIsRequestedTwoSecondsAfterItsRegenerationTime) {
    const auto countRequests = [this] { return CountRequests(ActionType::GetStrengthInfo) - 1; };  // 1 by the city
    Seconds(5);
    EXPECT_EQ(countRequests(), 0);  // no request, since the stamina is full
    UserInfo::strength->UpdateInfo(100, 120, 60);
    // The second update replaces the 60 seconds with 5, so the request is due after 5 + 2 = 7
    // seconds. None may have been sent at 6.5, and the refilled stamina must show within the 2
    // seconds after that.
    UserInfo::strength->UpdateInfo(101, 120, 5);
    Seconds(6.5f);
    EXPECT_EQ(countRequests(), 0);
    EXPECT_TRUE(WaitFor([&] { return bar->strengthLb->text == "120/120"; }, 2));
    EXPECT_EQ(countRequests(), 1);
    UserInfo::strength->UpdateInfo(100, 120, 100);
    // 150 seconds are more than the 100 left, so the request is overdue at once. Its reply is
    // lost, the label stays at 100, and a repeated request must bring the full stamina.
    Clock::Advance(150);  // as if the phone had slept, but not so long that the city asks for mails, which load stamina
    server.BreakNextReply(ActionType::GetStrengthInfo);  // the first request after the phone wakes up is lost
    EXPECT_TRUE(WaitFor([&] { return countRequests() == 2; }, 4));
    EXPECT_EQ(bar->strengthLb->text, "100/120");
    EXPECT_TRUE(WaitFor([&] { return bar->strengthLb->text == "120/120"; }, 40));
    // With full stamina, another minute must pass without a request: one after the first
    // countdown, the lost one and its repetition make 3.
    Seconds(60);
    EXPECT_EQ(countRequests(), 3);
}

TEST_F(UserInfoUITest, StaminaIsOfferedForAVideoBeforeDiamonds) {
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Sees("观看广告后可获得体力120"));
    EXPECT_TRUE(Tap("取消"));

    // Without a video, the next tap offers stamina for diamonds, unless the player has too few.
    VideoAdsStandIn::Instance().loadError = "没有广告";
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    // Emptied here because the last check of this test compares the whole list of toasts.
    toasts.clear();
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Sees("购买120体力需要花费50钻石"));
    EXPECT_TRUE(Tap("取消"));
    const int ownedDiamonds = UserInfo::diamondNum();
    // With no diamonds, offering stamina for them would be pointless, so the video is offered
    // again although it failed to load before.
    UserInfo::SetDiamondNum(0);
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Sees("观看广告后可获得体力120"));
    EXPECT_TRUE(Tap("取消"));
    UserInfo::SetDiamondNum(ownedDiamonds);

    // So many views today use up the videos, and the diamond offer comes straight away. Buying
    // adds 120 to the full 120 and takes 50 diamonds.
    UserInfo::AdData->AdDataMap.Find("获得体力")->TodayWatchCnt = 1000;
    const int diamonds = UserInfo::diamondNum();
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Sees("购买120体力需要花费50钻石"));
    SavePicture("buy stamina");
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return bar->strengthLb->text == "240/120"; }));
    EXPECT_EQ(bar->diamondLb->text, std::to_string(diamonds - 50));

    UserInfo::SetDiamondNum(0);
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(Sees("前往充值"));
    EXPECT_TRUE(Tap("确定"));
    // The one request is from the purchase above. Without diamonds, confirming leads to the
    // recharge question and sends nothing.
    EXPECT_EQ(CountRequests(ActionType::BuyStrength), 1);

    // The button beside the diamonds says the same, but doesn't claim that the player has too few.
    UserInfo::SetDiamondNum(5000);
    EXPECT_TRUE(Tap("getDiamondBtn"));
    EXPECT_TRUE(Sees("获取钻石"));
    EXPECT_TRUE(Sees("前往充值"));
    SavePicture("get diamonds");
    EXPECT_TRUE(Tap("确定"));

    // With no purchases left, the tap gives a toast in place of an offer.
    UserInfo::strength->leftBuyCnt = 0;
    EXPECT_TRUE(Tap("buyStrengthBtn"));
    EXPECT_THAT(toasts, ElementsAre("今天的购买次数已经用完了"));
}
