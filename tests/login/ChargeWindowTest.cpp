/*
 * Opens the payment, VIP, first-payment and video windows by tapping their buttons in the city,
 * then checks the texts, payments and rewards that follow. A test reads the live window object
 * besides the texts on screen, and pushes some changes straight into the charge manager to see an
 * open window follow them. Fake channels and video services live on a test's stack but are
 * installed globally, so they are taken out again before the test returns.
 */
#include <gmock/gmock.h>

#include "app/ui/NetLoadingMask.h"
#include "city/City.h"
#include "login/ads/UIAdTaskWindow.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/ChargeWindow.h"
#include "login/payment/VipDescWindow.h"
#include "platform/services/VideoAdsStandIn.h"
#include "player/UserInfo.h"

using testing::ElementsAre;

namespace {

class ChargeWindowTest : public City {
protected:
    // The change goes to Begin ahead of the tap, so the window opens with the edited role. A
    // failed ASSERT leaves only this helper; the calling test goes on.
    void Open(const char* button, const std::function<void(local_server::Role&)>& change = {}) {
        Begin(change);
        ASSERT_TRUE(Tap(button));
        Seconds(0.5f);
    }
    static ChargeWindow& Window() { return *MainCityManager::Window<ChargeWindow>(); }
};

// Records the payments that the game requests from the app store's SDK.
struct Channel : ISdk {
    std::vector<int> paid;  // ids of the paid products
    void InitSDK() override {}
    int GetRetailId() override { return 0; }
    void SetAuthUrl(const std::string&) override {}
    void SubmitGameData(const U8ExtraGameData&) override {}
    bool SDKExit() override { return false; }
    std::string GetRetailTypeStr() override { return {}; }
    // Keeps just the product id and reports no result back to the game.
    void PayFixNum(int, int, const std::string&, int productId) override { paid.push_back(productId); }
    void Login() override {}
    void LogOut() override {}
};

}  // namespace

TEST_F(ChargeWindowTest, PaymentWindowShowsVipProgressAndProducts) {
    Open("chargeBtn", [](local_server::Role& role) { role.vipLevel = 3, role.vipExp = 80; });
    EXPECT_TRUE(WaitFor("VIP 3"));
    EXPECT_TRUE(Sees("80/380"));
    EXPECT_TRUE(Sees("VIP 4"));
    // From 80 to 380 points 300 are missing, offered as 30￥, so one yuan counts as ten points.
    EXPECT_EQ(Label::WithoutTags(Window().tipLb->text), "再充值30￥即可成为");
    EXPECT_TRUE(Sees("首次充值加送60钻石"));
    SavePicture("charge");
    EXPECT_TRUE(Tap("6元"));
    EXPECT_THAT(toasts, ElementsAre("当前版本无法充值"));

    Channel channel;
    // The tap above ended in a toast; with a manager set and the flag on, the next one must reach
    // PayFixNum.
    UserInfo::SetSdkMgr(&channel);
    UserInfo::IsUsingSdk = true;
    EXPECT_TRUE(Tap("30元"));
    EXPECT_THAT(channel.paid, ElementsAre(2));
    // The key is a price in yuan: with 0 for it, the row of 6元 loses its tip and the other rows
    // keep theirs.
    UserInfo::chargeMgr->UpdateDoubleMap({{6, 0}});
    Frames(2);
    // Row returns null behind the last item, which ends the loop.
    for (int i = 0; const ChargeItem* item = Window().itemList->Row(i); ++i)
        EXPECT_EQ(item->tipLb->enabled, TextOf(item->buyBtn) != "6元") << i;
    SavePicture("charge by channel");
    // Only EXPECT checks follow the installation, so even after a failed one this reset runs
    // before the channel is destroyed.
    UserInfo::SetSdkMgr(nullptr);
    UserInfo::IsUsingSdk = false;
}

TEST_F(ChargeWindowTest, VipWindowShowsTheBenefitsOfEachLevel) {
    Open("vipBtn", [](local_server::Role& role) { role.vipLevel = 15, role.vipExp = 99999; });
    EXPECT_TRUE(WaitFor("SVIP 5"));
    Seconds(0.5f);
    // Raises the level from 15 to 16 while the window is open; the texts must follow without
    // reopening it.
    UserInfo::chargeMgr->UpdateVipLv(16);
    Frames(2);
    EXPECT_TRUE(Sees("已达最高等级"));
    EXPECT_FALSE(Sees("即可成为"));
    EXPECT_TRUE(Sees("充 值"));
    // These results are ignored, unlike those of the 15 taps back, which lead from the last page
    // to the first.
    for (int i = 0; i < 2; ++i) Tap("nextVipBtn");
    EXPECT_TRUE(Sees("累计充值36000元"));
    SavePicture("vip last");
    for (int i = 0; i < 15; ++i) EXPECT_TRUE(Tap("preVipBtn"));
    EXPECT_TRUE(Sees("人人皆可享有"));
    SavePicture("vip first");
    EXPECT_TRUE(Tap("充 值"));
    EXPECT_TRUE(Sees("6元"));
    EXPECT_FALSE(Sees("人人皆可享有"));
}

TEST_F(ChargeWindowTest, FirstPaymentGiftWindowLinksToThePaymentWindow) {
    Open("ShouChongBtn");
    EXPECT_TRUE(Sees("50000"));
    SavePicture("first charge");
    EXPECT_TRUE(Tap("充 值"));
    // The list has exactly one entry, so the gift window must have closed.
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::ChargeWindow));
}

TEST_F(ChargeWindowTest, RewardedVideosUnlockOneAfterTheOther) {
    Open("ADTaskBtn");
    auto& window = *MainCityManager::Window<UIAdTaskWindow>();
    // Tasks count from 1, rows from 0. The mask covers a task that is still locked and also one
    // already watched.
    const auto isOpen = [&](int task) { return !window.ItemGrid->Row(task - 1)->MaskObj->IsActive(); };
    EXPECT_TRUE(isOpen(1));
    EXPECT_FALSE(isOpen(2));
    EXPECT_TRUE(Sees("今日还可观看25次"));
    const int gold = UserInfo::goldNum();
    SavePicture("videos");
    EXPECT_TRUE(Tap("观看广告"));
    EXPECT_TRUE(WaitFor("广告任务奖励"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 20000);
    EXPECT_TRUE(WaitFor([&] { return isOpen(2); }));
    EXPECT_FALSE(isOpen(1));
    EXPECT_TRUE(Tap("收下"));
    Seconds(0.5f);
    SavePicture("videos watched");

    // Taps stay blocked after the video until the reward has arrived.
    server.DelayNextReply(ActionType::GetAdTaskAdReward, 0.5);
    EXPECT_TRUE(Tap("观看广告"));
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::GetAdTaskAdReward) == 2; }));
    // Still within the 0.5 seconds by which the reply is delayed.
    Seconds(0.3f);
    EXPECT_TRUE(FindComponent<NetLoadingMask>()->clickShelter->IsActive());
    EXPECT_TRUE(Tap("收下"));

    VideoAdsStandIn::Instance().reportsEnd = false;  // the video never reports its end
    EXPECT_TRUE(Tap("观看广告"));
    EXPECT_TRUE(WaitFor([&] { return !window.WatchAdBtn->IsActive(); }));
    // Watching hid the button and no callback will bring it back, so opening the window again has
    // to.
    MainCityManager::Open(UIType::UIAdTaskWindow);
    EXPECT_TRUE(window.WatchAdBtn->IsActive());

    struct : VideoAdsStandIn {
        void Show(std::shared_ptr<VideoAd>, std::shared_ptr<VideoAdInteractionListener> listener,
                  const std::map<std::string, int>&) override {
            shownSlots.emplace_back();
            // Closes the video from within Show, without verifying a reward.
            listener->OnAdClose();
        }
    } videosClosedEarly;
    VideoAds::SetCurrent(&videosClosedEarly);
    EXPECT_TRUE(Tap("观看广告"));
    EXPECT_TRUE(WaitFor([&] { return !videosClosedEarly.shownSlots.empty(); }));
    EXPECT_TRUE(window.WatchAdBtn->IsActive());
    VideoAds::SetCurrent(nullptr);
}
