#include <algorithm>

#include "city/lottery/LotteryAward.h"
#include "city/menu/MainCityUiMenu.h"
#include "game/PlayerStateLoader.h"
#include "login/LoginFixture.h"
#include "login/ads/AdInfo.h"
#include "login/ads/AdManager.h"
#include "login/channel/QuickSdkMgr.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/PayCheckMono.h"
#include "net/Net.h"
#include "platform/services/ChannelSdkStandIn.h"
#include "platform/services/VideoAdsStandIn.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

class PaymentTest : public LoginFixture {
protected:
    void SetUp() override {
        StartLoggedIn();
        FetchVipInfo();
    }
    // The reply comes later than the call, so this waits for the callback. Only then do the VIP
    // level and the total paid match the server.
    void FetchVipInfo() {
        bool known = false;
        UserInfo::chargeMgr->UpdateAllInfo({UserInfo::Session(), [&] { known = true; }});
        ASSERT_TRUE(WaitFor([&] { return known; }));
    }
    size_t CountOrderRequests() const { return Sent(ActionType::OrderSuccess).size(); }
    // Begins a payment that the app store doesn't report, and waits until its order is polled. Returns the order's id.
    std::string PayWithoutReport(int price, int productId) {
        ChannelSdkStandIn::Instance().paymentResult = ChannelSdkStandIn::PaymentResult::NoAnswer;
        // Counted before the payment, so that the wait needs a new request and isn't satisfied by
        // older ones.
        const size_t asked = CountOrderRequests();
        UserInfo::SdkMgr()->PayFixNum(price, 1, "钻石", productId);
        EXPECT_TRUE(WaitFor([&] { return CountOrderRequests() > asked; }));
        return ChannelSdkStandIn::Instance().payments.back().first.cpOrderID;
    }
    // Lets a test play the app store and send its callbacks by hand.
    static ChannelSdkListener& AppStoreReports() { return *QuickSdkMgr::Instance(); }
};

TEST_F(PaymentTest, PendingOrderIsPolledUntilItIsPaid) {
    ChargeMgr& charge = *UserInfo::chargeMgr;
    EXPECT_FALSE(charge.HaveCharge);
    charge.DirectPay(30, 3);
    ASSERT_TRUE(WaitForToast("小手一抖，钻石到手!主公，充值已经成功了！"));
    // A new role has 500 diamonds, and 30 yuan buy 300, doubled at the first purchase: 500 + 2 *
    // 300 = 1100.
    EXPECT_EQ(UserInfo::diamondNum(), 500 + 2 * 300);
    EXPECT_EQ(charge.TotalChargeCnt, 30);
    EXPECT_EQ(charge.VipLv, 3);
    EXPECT_TRUE(charge.HaveCharge);
    // The doubling is counted for each price: it is used up for 30 yuan and still open for 6.
    EXPECT_FALSE(charge.CanGetFirstDoublePay(30));
    EXPECT_TRUE(charge.CanGetFirstDoublePay(6));
    EXPECT_EQ(CountOrderRequests(), 1u);
    EXPECT_TRUE(WaitFor([&] { return Sent(ActionType::ActivityList).size() == 1; }));  // payments change the activities
    // Long enough for further polls, which must not come after the order is paid.
    Seconds(11);
    EXPECT_EQ(CountOrderRequests(), 1u);
}

TEST_F(PaymentTest, DelayedOrderRepliesReportAPaymentOnce) {
    constexpr const char* Paid = "小手一抖，钻石到手!主公，充值已经成功了！";
    // At this interval about three polls fit into the 0.3 seconds by which the first reply is
    // delayed.
    PayCheckMono::Instance()->PayCheckInterval = 0.1f;
    server.DelayNextReply(ActionType::OrderSuccess,
                          0.3);  // delays the first reply, so that later ones arrive before it
    UserInfo::chargeMgr->DirectPay(30, 3);
    ASSERT_TRUE(WaitForToast(Paid));
    // The delayed reply also reports the payment and must not bring a second toast.
    Seconds(1);
    EXPECT_EQ(std::ranges::count(toasts, Paid), 1);
}

TEST_F(PaymentTest, FirstPaymentSendsAGiftAndTheHeroBundleReloadsHeroes) {
    ChargeMgr& charge = *UserInfo::chargeMgr;
    // The client now knows a total above zero before the order is confirmed, and still has to
    // recognise the first payment.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.payTotal = 6; });
    FetchVipInfo();  // the charge window also does this while an order is pending
    const size_t fetched = Sent(ActionType::AllFighterInfo).size();
    charge.DirectPay(100, MainCityUiMenu::AllFighterBagChargeId);
    ASSERT_TRUE(WaitForToast("主公，充值已经成功了！首充礼包已发送至主公邮箱"));
    // The bundle contains heroes, so the list is fetched exactly once more.
    EXPECT_TRUE(WaitFor([&] { return Sent(ActionType::AllFighterInfo).size() == fetched + 1; }));
    EXPECT_FALSE(charge.ShowGetFirstParReward);
}

// The player begins a second payment before the app store has reported the first one.
TEST_F(PaymentTest, AppStoreReportEndsOnlyTheOrderThatItNames) {
    // In the first round the second order is cancelled and the first one pays 6 yuan; in the
    // second round the first order fails and the second one pays 30.
    for (const bool isFirstPaid : {true, false}) {
        SCOPED_TRACE(isFirstPaid);
        const int paidBefore = UserInfo::chargeMgr->TotalChargeCnt;
        const std::string first = PayWithoutReport(6, 1), second = PayWithoutReport(30, 3);
        isFirstPaid ? AppStoreReports().onPayCancel(second) : AppStoreReports().onPayFailed(first);
        Seconds(11);
        EXPECT_EQ(UserInfo::chargeMgr->TotalChargeCnt, paidBefore + (isFirstPaid ? 6 : 30));
    }
}

TEST_F(PaymentTest, HeroBundleReloadsHeroesAlthoughAnotherOrderIsPaidFirst) {
    const size_t fetched = Sent(ActionType::AllFighterInfo).size();
    PayWithoutReport(6, 1);
    // Puts the polls of the two orders apart, so that the small one is confirmed well before the
    // bundle.
    Seconds(2);
    PayWithoutReport(100, MainCityUiMenu::AllFighterBagChargeId);
    ASSERT_TRUE(WaitFor([] { return UserInfo::chargeMgr->TotalChargeCnt == 6; }));
    Seconds(1);
    // The payment of 6 yuan must not trigger the reload that belongs to the bundle.
    EXPECT_EQ(Sent(ActionType::AllFighterInfo).size(), fetched);
    EXPECT_TRUE(WaitFor([] { return UserInfo::enableFighterList.size() > 20; }));
    // One toast for each of the two orders.
    EXPECT_EQ(toasts.size(), 2u);
}

// An app store's payment is confirmed while the player draws heroes or a window loads, and the replies arrive in the
// wrong order.
TEST_F(PaymentTest, DiamondsAreCorrectIfOtherRepliesCrossThatOfAPayment) {
    ChannelSdkStandIn::Instance().paymentResult = ChannelSdkStandIn::PaymentResult::NoAnswer;
    PayCheckMono::Instance()->PayCheckInterval = 0.5f;
    // Item 1001 is the diamonds, as the comparison at the end of each round shows. The server's
    // copy gets enough of them to pay for the draws.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.GainItem(1001, 10000); });
    const ActionParam oneHero = ActionParam().Short("lotteryType", static_cast<int>(LotteryDrawType::DiamondOne));
    // The replies cross in both directions. Only a draw whose reply comes after that of the order
    // makes the client load its whole state again.
    const struct {
        const char* name;
        ActionType request;
        ActionParam param;
        bool isOrderLate;  // the order's reply is late, else that of the other request
        bool isStateReloaded;
    } cases[] = {
        {"late draw", ActionType::LotteryStart, oneHero, false, true},
        {"late VIP query", ActionType::VipInfo, {}, false, false},
        {"late order", ActionType::LotteryStart, oneHero, true, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const size_t orderRequests = CountOrderRequests(), reloads = Sent(ActionType::AllFighterInfo).size();
        const int paidBefore = UserInfo::chargeMgr->TotalChargeCnt;
        const auto waitForOrderRequests = [&](size_t count) {
            return WaitFor([&] { return CountOrderRequests() == orderRequests + count; });
        };
        UserInfo::SdkMgr()->PayFixNum(6, 60, "钻石", 1);
        ASSERT_TRUE(waitForOrderRequests(1));  // the server reports the payment when it is asked again
        if (each.isOrderLate) {
            server.DelayNextReply(ActionType::OrderSuccess, 0.3);
            // The poll with the delayed reply has to be on its way before the other request is
            // sent, or the replies wouldn't cross.
            ASSERT_TRUE(waitForOrderRequests(2));
        } else {
            // One second is longer than the polling interval of 0.5, so the next poll confirms the
            // payment before this reply arrives.
            server.DelayNextReply(each.request, 1);
        }
        Net::Send(each.request, nullptr, each.param, false);
        ASSERT_TRUE(WaitFor([&] { return UserInfo::chargeMgr->TotalChargeCnt == paidBefore + 6; }));
        Seconds(2);
        // The flag counts as 1 or 0, so a missing reload fails as well as a needless one.
        EXPECT_EQ(Sent(ActionType::AllFighterInfo).size(), reloads + each.isStateReloaded);
        // The server's count is the reference: a late reply with an older number would leave the
        // client with a different one.
        server.EditWorld(UserInfo::nickname, [](const local_server::Role& role) {
            EXPECT_EQ(role.ItemCount(1001), UserInfo::diamondNum());
        });
    }
}

TEST_F(PaymentTest, LostRepliesAfterAPaymentAreMadeUpFor) {
    // The payment itself is confirmed, but the list with the new heroes gets lost, so the client
    // has to ask for it again.
    server.BreakNextReply(ActionType::AllFighterInfo);
    UserInfo::chargeMgr->DirectPay(100, MainCityUiMenu::AllFighterBagChargeId);
    EXPECT_TRUE(WaitFor([] { return UserInfo::enableFighterList.size() > 20; }));

    // A higher VIP level raises the daily limits.
    ASSERT_TRUE(WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); }));
    const int purchases = UserInfo::strength->leftBuyCnt;
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.vipLevel = 15; });
    server.BreakNextReply(ActionType::AllItemAndStrengthInfo);
    UserInfo::chargeMgr->UpdateVipLv(15);
    // The number can only rise if the client repeats the request whose reply was lost.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::strength->leftBuyCnt > purchases; }));
}

TEST_F(PaymentTest, EachAppStorePaymentResultShowsItsMessage) {
    using Payment = ChannelSdkStandIn::PaymentResult;
    // A store that doesn't answer ends like a success, since the polls find the payment on the
    // server.
    const struct {
        Payment payment;
        std::string toast;
        bool paid;
    } cases[] = {
        {Payment::Cancel, "取消充值", false},
        {Payment::Failed, "充值失败", false},
        {Payment::Success, "小手一抖，钻石到手!主公，充值已经成功了！", true},
        {Payment::NoAnswer, "小手一抖，钻石到手!主公，充值已经成功了！", true},
    };
    ChannelSdkStandIn& channel = ChannelSdkStandIn::Instance();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.toast);
        // The last two rows expect the same toast, so the older one must not count.
        toasts.clear();
        channel.paymentResult = each.payment;
        const size_t askedBefore = CountOrderRequests();
        const int paidBefore = UserInfo::chargeMgr->TotalChargeCnt;
        UserInfo::SdkMgr()->PayFixNum(6, 60, "钻石", 1);
        ASSERT_TRUE(WaitForToast(each.toast));
        // Even a cancelled payment asks the server at least once; after that, no row may go on
        // polling.
        ASSERT_TRUE(WaitFor([&] { return CountOrderRequests() > askedBefore; }));
        const size_t asked = CountOrderRequests();
        Seconds(11);
        EXPECT_EQ(CountOrderRequests(), asked);
        EXPECT_EQ(UserInfo::chargeMgr->TotalChargeCnt, paidBefore + (each.paid ? 6 : 0));
    }
    ASSERT_EQ(channel.payments.size(), 4u);
    const auto& [order, role] = channel.payments[0];
    // The store's order carries the id under which the client polls it. The other fields come from
    // the first call: price 6, count 60 and product 1.
    EXPECT_EQ(order.cpOrderID, Sent(ActionType::OrderSuccess)[0].Text("selfOrderId"));
    EXPECT_EQ(order.goodsID, "1");
    EXPECT_EQ(order.count, 60);
    EXPECT_EQ(order.price, 6);
    EXPECT_EQ(role.gameRoleID, std::to_string(UserInfo::RoleId));
}

// Some app stores report the result before the call that began the payment has returned.
TEST_F(PaymentTest, PaymentRefusedAtOnceIsNotPolled) {
    struct RefusingStore : ChannelSdkStandIn {
        void Pay(const ChannelOrder& order, const ChannelRole&) override {
            // Calls back from within Pay, so the order has to be ready to be ended before Pay
            // returns.
            AppStoreReports().onPayCancel(order.cpOrderID);
        }
    } store;
    ChannelSdk::SetCurrent(&store);
    UserInfo::SdkMgr()->PayFixNum(6, 60, "钻石", 1);
    EXPECT_TRUE(WaitForToast("取消充值"));
    // Whatever was asked up to the toast is accepted; only later polls would be wrong.
    const size_t asked = CountOrderRequests();
    Seconds(11);
    EXPECT_EQ(CountOrderRequests(), asked);
    ChannelSdk::SetCurrent(nullptr);
}

// The player closes the receipt before the server has confirmed the payment.
TEST_F(PaymentTest, CancellationAfterAPaymentDoesNotEndItsPolling) {
    const std::string order = PayWithoutReport(6, 1);
    // The next poll fails, so the order is still unconfirmed when the store's two reports arrive.
    server.FailNextRequest(ActionType::OrderSuccess, 1, "");
    AppStoreReports().onPaySuccess(order);
    // The store has already reported the success, so this must not end the order. Polling has to
    // survive the failed request too.
    AppStoreReports().onPayCancel(order);
    Seconds(20);
    EXPECT_EQ(UserInfo::chargeMgr->TotalChargeCnt, 6);
}

TEST_F(PaymentTest, LateAppStoreConfirmationOnlyRestartsThePollingOfAnUnpaidOrder) {
    // Allows one interval in all, so the client gives the order up after a single poll.
    PayCheckMono::Instance()->maxCheckTime = PayCheckMono::Instance()->PayCheckInterval;
    const std::string order = PayWithoutReport(6, 1);
    Seconds(20);
    EXPECT_EQ(CountOrderRequests(), 1u);  // the order is too old
    AppStoreReports().onPaySuccess(order);
    ASSERT_TRUE(WaitForToast("小手一抖，钻石到手!主公，充值已经成功了！"));
    const size_t asked = CountOrderRequests();
    // The order is paid by now, so reporting it again brings neither a toast nor a poll.
    AppStoreReports().onPaySuccess(order);
    Seconds(6);
    EXPECT_EQ(toasts.size(), 1u);
    EXPECT_EQ(CountOrderRequests(), asked);
}

TEST_F(PaymentTest, LogoutDiscardsPendingPayment) {
    const std::string order = PayWithoutReport(6, 1);
    UserInfo::OnLogOut();
    AppStoreReports().onPaySuccess(order);  // ignored after the log-out
    Seconds(11);
    // The only request is the one sent before the log-out.
    EXPECT_EQ(CountOrderRequests(), 1u);
}

TEST_F(PaymentTest, VideoRewardIsGivenOnlyAfterVerification) {
    VideoAdsStandIn& videos = VideoAdsStandIn::Instance();
    AdManager& manager = *AdManager::Instance();
    // Tells how many videos of this kind the player can still watch today.
    const auto left = [&] { return manager.GetLeftWatchCnt(AdManager::AddStrengthAdID); };
    const int strength = UserInfo::strength->curStrength();
    EXPECT_EQ(left(), 3);

    manager.StartWatchAd("别处");
    EXPECT_TRUE(WaitForToast("错误的广告位ID：别处"));
    server.FailNextRequest(ActionType::StartWatchAd, 1, "稍后再试");
    manager.StartWatchAd(AdManager::AddStrengthAdID);
    EXPECT_TRUE(WaitForToast("稍后再试"));
    // The server is asked before a video is loaded, so its refusal keeps the video service out of
    // it.
    EXPECT_TRUE(videos.requests.empty());
    videos.loadError = "没有广告";
    manager.StartWatchAd(AdManager::AddStrengthAdID);
    EXPECT_TRUE(WaitForToast("获取广告奖励错误：没有广告"));
    videos.loadError.clear();
    // The video now plays to the player but earns nothing, which is the last of four ways to fail.
    videos.earnsReward = false;
    manager.StartWatchAd(AdManager::AddStrengthAdID);
    EXPECT_TRUE(WaitForToast("获取广告奖励错误：fail"));
    // None of the four failed tries has used up one of the day's videos.
    EXPECT_EQ(left(), 3);

    videos.earnsReward = true;
    manager.StartWatchAd(AdManager::AddStrengthAdID);
    EXPECT_TRUE(WaitForToast("获得广告奖励体力"));
    EXPECT_EQ(left(), 2);
    EXPECT_EQ(UserInfo::strength->curStrength(), strength + 120);  // the offer promises 120 stamina
    // Only the unearned video and the rewarded one were played; the other tries ended before that.
    EXPECT_EQ(videos.shownSlots.size(), 2u);

    manager.StartWatchAd(AdManager::ADTaskAdID);
    EXPECT_TRUE(WaitFor([&] { return manager.GetLeftWatchCnt(AdManager::ADTaskAdID) == 24; }));
    EXPECT_EQ(UserInfo::GetItemNum(400), 1);
    // The role began with 500 diamonds, so this video brought 30, besides one piece of item 400.
    EXPECT_EQ(UserInfo::diamondNum(), 530);
}

TEST_F(PaymentTest, FailedRewardRequestOfAVideoCanBeRepeated) {
    const auto left = [] { return AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID); };
    server.FailNextRequest(ActionType::GetAdTaskAdReward, 1, "服务器繁忙");
    AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID);
    ASSERT_TRUE(WaitFor("广告奖励没有领到，要再试一次吗？"));
    EXPECT_TRUE(Press("确定"));
    EXPECT_TRUE(WaitFor([&] { return left() == 24; }));

    // The server has granted the reward, and only its reply is lost: it isn't claimed twice.
    server.BreakNextReply(ActionType::GetAdTaskAdReward);
    AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID);
    ASSERT_TRUE(WaitFor("广告奖励没有领到，要再试一次吗？"));
    EXPECT_TRUE(Press("确定"));
    EXPECT_TRUE(WaitForToast("广告奖励已发放"));
    EXPECT_TRUE(WaitFor([] { return UserInfo::diamondNum() == 560; }));
    EXPECT_EQ(left(), 23);
    // Two claims for the first video, refused and repeated, but one for the second: after the lost
    // reply the client finds out about the reward without claiming it again.
    EXPECT_EQ(Sent(ActionType::GetAdTaskAdReward).size(), 3u);

    // The player tries again after midnight, when the videos are counted anew.
    server.FailNextRequest(ActionType::GetAdTaskAdReward, 1, "服务器繁忙");
    AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID);
    ASSERT_TRUE(WaitFor("广告奖励没有领到，要再试一次吗？"));
    // Moves the clocks past midnight while the question is open. Of the new day's 25 videos the
    // repeated claim uses one, which leaves 24.
    SetClocks(24 * 3600 + 70);
    EXPECT_TRUE(Press("确定"));
    EXPECT_TRUE(WaitFor([&] { return left() == 24; }));
}

namespace {

// Answers nothing by itself. It keeps the callbacks, so that a test decides when a video is
// loaded, cached or verified, and in which order.
struct SlowVideos : VideoAds {
    std::vector<std::shared_ptr<VideoAdLoadListener>> loading;
    std::vector<std::shared_ptr<VideoAd>> shown;
    std::vector<std::shared_ptr<VideoAdInteractionListener>> results;  // callbacks of the shown videos

    void Load(const VideoAdRequest&, std::shared_ptr<VideoAdLoadListener> listener) override {
        loading.push_back(std::move(listener));
    }
    void Show(std::shared_ptr<VideoAd> ad, std::shared_ptr<VideoAdInteractionListener> listener,
              const std::map<std::string, int>&) override {
        shown.push_back(std::move(ad));
        results.push_back(std::move(listener));
    }
};

}  // namespace

TEST_F(PaymentTest, VideoLoadedTwiceIsPlayedOnceAndCachedForTheNextRequest) {
    SlowVideos videos;
    VideoAds::SetCurrent(&videos);
    const auto watch = [] { AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID); };
    const auto load = [&](int number) { videos.loading[number]->OnRewardVideoAdLoad(std::make_shared<VideoAd>()); };
    watch();
    watch();  // a second tap before the first video is loaded
    watch();  // and a third one
    ASSERT_TRUE(WaitFor([&] { return videos.loading.size() == 3; }));
    videos.loading[0]->OnError(1, "没有广告");  // the newer ones are still loading
    // Shifts the numbers: from here on, 0 and 1 mean the second and third request.
    videos.loading.erase(videos.loading.begin());
    EXPECT_TRUE(toasts.empty());
    load(0);
    load(1);
    // Both videos are loaded before either is cached. The first one plays, and the second is kept
    // for later.
    videos.loading[0]->OnRewardVideoAdCached();
    videos.loading[1]->OnRewardVideoAdCached();
    EXPECT_EQ(videos.shown.size(), 1u);
    watch();  // plays the second video, which is loaded already
    ASSERT_TRUE(WaitFor([&] { return videos.shown.size() == 2; }));
    EXPECT_TRUE(videos.shown[0] && videos.shown[1]);

    watch();
    // Two listeners were left after the removal, so a third one shows that the request before this
    // one loaded nothing.
    ASSERT_TRUE(WaitFor([&] { return videos.loading.size() == 3; }));
    // The log-out comes while a video is loading; when it is ready, it must not be played any
    // more.
    UserInfo::OnLogOut();
    load(2);
    videos.loading[2]->OnRewardVideoAdCached();
    EXPECT_EQ(videos.shown.size(), 2u);
    VideoAds::SetCurrent(nullptr);
}

TEST_F(PaymentTest, EachVideoEarnsItsRewardHoweverLateItIsVerified) {
    SlowVideos videos;
    VideoAds::SetCurrent(&videos);
    // Waits until the service has the new listener, since load always answers the latest one.
    const auto watch = [&] {
        const size_t loadingBefore = videos.loading.size();
        AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID);
        EXPECT_TRUE(WaitFor([&] { return videos.loading.size() > loadingBefore; }));
    };
    const auto load = [&] {
        videos.loading.back()->OnRewardVideoAdLoad(std::make_shared<VideoAd>());
        videos.loading.back()->OnRewardVideoAdCached();
        videos.loading.back()->OnRewardVideoAdCached();  // some SDKs report it twice
    };
    watch();
    load();
    watch();
    load();
    watch();
    videos.loading.back()->OnError(1, "没有广告");
    ASSERT_EQ(videos.results.size(), 2u);
    // Both videos are verified only after the third request has failed, and each of them twice.
    for (const auto& listener : videos.results) {
        listener->OnRewardVerify(true);
        listener->OnRewardVerify(true);
    }
    EXPECT_TRUE(WaitFor([] { return AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID) == 23; }));
    Seconds(1);
    // Four verifications lead to two claims, one for each video.
    EXPECT_EQ(Sent(ActionType::GetAdTaskAdReward).size(), 2u);
    EXPECT_THAT(toasts, testing::ElementsAre("获取广告奖励错误：没有广告"));

    // The first reward is refused, and claimed again after the second one.
    for (int i = 0; i < 2; ++i) {
        watch();
        load();
    }
    server.FailNextRequest(ActionType::GetAdTaskAdReward, 1, "服务器繁忙");
    // The results 0 and 1 belong to the videos above, so the new ones are 2 and 3.
    for (size_t i = 2; i < 4; ++i) videos.results[i]->OnRewardVerify(true);
    // Of the 23 videos left, only the claim that wasn't refused uses one. Confirming the question
    // then claims the other reward, which leaves 21.
    EXPECT_TRUE(WaitFor([] { return AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID) == 22; }));
    EXPECT_TRUE(Press("确定"));
    EXPECT_TRUE(WaitFor([] { return AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID) == 21; }));
    VideoAds::SetCurrent(nullptr);
}
