/*
 * Plays gold exchanges in their window against the local server and checks gold, diamonds,
 * remaining tries and messages. Begin prepares the role, Open shows the window, and a tap on its
 * button starts an exchange. Results are read from UserInfo and the window's texts, while lucky
 * exchanges are heard through the GoldExchangeCrit event.
 */
#include <gmock/gmock.h>

#include "app/EventManager.h"
#include "city/City.h"
#include "city/gold/GoldExchangeViewModel.h"
#include "city/gold/GoldExchangeWindow.h"
#include "platform/ui/TemplateCheck.h"
#include "player/UserInfo.h"

using testing::Contains;
using testing::IsEmpty;

namespace {

class GoldExchangeTest : public City {
protected:
    // Records the multipliers of lucky exchanges.
    struct Heard : Tracked {
        std::vector<int> times;
        Heard() { EventManager::AddEventListener(CustomEventType::GoldExchangeCrit, {this, &Heard::OnCrit}); }
        void OnCrit(BaseEventBody& info) {
            times.push_back(info.eventData().Record<GoldExchangeViewModel>()->critTimes);
        }
    };
    void Open() {
        Manager().Open(UIType::GetGoldWindow);
        // A failed ASSERT leaves just this function; the calling test goes on.
        ASSERT_TRUE(WaitFor("兑 换"));
    }
};

}  // namespace

TEST_F(GoldExchangeTest, GoldExchangeHasABonusAtLeastOnceInFiveTries) {
    Begin([](local_server::Role& role) { role.level = 40; });
    Heard heard;
    Open();
    SavePicture("gold before");
    const int gold = UserInfo::goldNum(), diamonds = UserInfo::diamondNum();
    // The first five exchanges cost 10 diamonds each: after the third the window shows 17/20 and
    // 30 diamonds are gone. The loop ends at the first lucky exchange, and a sixth round fails.
    for (int i = 1; heard.times.empty(); ++i) {
        ASSERT_LE(i, 5);
        EXPECT_TRUE(Tap("兑 换"));
        EXPECT_TRUE(WaitFor(std::to_string(20 - i) + "/20"));
        EXPECT_EQ(UserInfo::diamondNum(), diamonds - 10 * i);
    }
    EXPECT_TRUE(Sees("暴击x" + std::to_string(heard.times[0])));
    // A lower bound, as exchanges before the lucky one have added gold too.
    EXPECT_GE(UserInfo::goldNum(), gold + 20000 * heard.times[0]);
    Seconds(0.6f);
    EXPECT_THAT(FindLayoutFaults(Manager().Window<GoldExchangeWindow>()->gameObject), IsEmpty());
    SavePicture("gold luck");
}

TEST_F(GoldExchangeTest, GoldExchangeIsAppliedAfterItsWindowWasClosed) {
    Begin();
    Open();
    const int gold = UserInfo::goldNum();
    // Holds the reply back so that the window is hidden before it arrives.
    server.DelayNextReply(ActionType::GoldExchangeStart, 0.2);
    EXPECT_TRUE(Tap("兑 换"));
    Manager().Window<GoldExchangeWindow>()->Hide();
    EXPECT_TRUE(WaitFor([&] { return UserInfo::goldNum() > gold; }));
    Open();
    EXPECT_TRUE(Sees("19/20"));
    EXPECT_FALSE(Sees("获得金币"));
}

TEST_F(GoldExchangeTest, GoldExchangeWithoutDiamondsShowsAMessage) {
    Begin([](local_server::Role& role) { role.PayItem(local_server::Diamond, role.ItemCount(local_server::Diamond)); });
    Open();
    EXPECT_TRUE(Tap("兑 换"));
    EXPECT_TRUE(WaitFor("您的钻石不足了"));
    EXPECT_EQ(CountRequests(ActionType::GoldExchangeStart), 0);
}

TEST_F(GoldExchangeTest, NoDiamondsAreAskedForAfterTheLastExchangeOfTheDay) {
    // Five exchanges at each of four prices make 20 and cost 550. Diamonds and tries thus run out
    // together, and the message about the tries must win.
    constexpr int PriceOfAllExchanges = 5 * (10 + 20 + 30 + 50);
    Begin([](local_server::Role& role) { role.bag[local_server::Diamond] = PriceOfAllExchanges; });
    Open();
    for (int left = 19; left >= 0; --left) {
        EXPECT_TRUE(Tap("兑 换"));
        ASSERT_TRUE(WaitFor(std::to_string(left) + "/20"));
    }
    EXPECT_FALSE(Manager().Window<GoldExchangeWindow>()->startBtn->Get<Button>()->IsActionAvailable());
    EXPECT_TRUE(Tap("兑 换"));
    EXPECT_TRUE(WaitFor("今日金币兑换次数用完了!"));
    EXPECT_FALSE(Sees("您的钻石不足了"));
}
