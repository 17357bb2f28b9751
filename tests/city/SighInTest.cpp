/*
 * Tests the monthly sign-in: a reward for each day, and gift bags for reaching a number of
 * sign-ins. The fixture logs in without entering the city, so a test can write the server's record
 * with Signed before the client reads it. Calling Signed later makes the two disagree, which is
 * how refusals by the server are provoked. Results are read from the visible texts, the toasts and
 * the red dot on the sign-in button.
 */
#include <gmock/gmock.h>

#include "ReplaceReply.h"
#include "app/ui/RewardView.h"
#include "city/City.h"
#include "city/signin/SighInManager.h"
#include "city/signin/SighInWindow.h"
#include "config/ConfigManager.h"
#include "config/economy/SighInConfig.h"
#include "game/GameManager.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "replies/SignIn.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

class SighInTest : public City {
protected:
    void SetUp() override { StartLoggedIn(); }

    // Sets how often the player has signed in this month, on the server only.
    void Signed(int days, bool today, int giftBags = 0) {
        server.EditWorld([&](local_server::World& world) {
            // Subtracts 1 if the player hasn't signed in today: on day 20, the last sign-in is day
            // 20 or day 19.
            const int lastDay = world.Today() - !today;
            // Replaces the whole record, so gift bags that aren't passed count as unclaimed.
            world.FindRole(UserInfo::nickname)->Of<local_server::SignIn>() = {world.Month(), days, lastDay, giftBags};
        });
    }
    void Open() {
        ASSERT_TRUE(Tap("signBtn"));
        ASSERT_TRUE(WaitFor("每日签到"));
        Seconds(0.5f);
    }
};

}  // namespace

TEST_F(SighInTest, DailySignInIsRewardedOnce) {
    Enter();
    EXPECT_EQ(RedDotCount("signBtn"), 1);
    Open();
    SavePicture("sign-in before");
    EXPECT_TRUE(Tap("第2天"));  // ignored: day 1 comes first
    const int gold = UserInfo::goldNum();
    const glm::vec2 firstDay = Ui::PositionOf(Manager().Window<SighInWindow>()->itemList[0]->gameObject);
    Input::Press(firstDay);
    Seconds(0.6f);
    EXPECT_TRUE(Sees("通行天下的钱币"));  // a long press explains the reward without signing in
    Input::Release(firstDay);
    // Gives a sign-in caused by the release time to show up before the check.
    Seconds(1);
    EXPECT_FALSE(Sees("签到奖励"));
    EXPECT_TRUE(Tap("第1天"));
    EXPECT_TRUE(WaitFor("签到奖励"));
    EXPECT_TRUE(Sees("X10000"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 10000);
    EXPECT_TRUE(Sees("本月签到1次"));
    EXPECT_EQ(RedDotCount("signBtn"), 0);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(Tap("第2天"));
    EXPECT_THAT(toasts, ElementsAre("主公今天已经签到过了,请明日再来吧！"));
    SavePicture("sign-in after");
    // The taps at day 2, before and after the sign-in, were turned away without asking the server.
    EXPECT_EQ(CountRequests(ActionType::SighInToday), 1);
}

TEST_F(SighInTest, GiftBagCanBeClaimedAfterEnoughSignIns) {
    // The first bag needs two sign-ins, so the player is one short and can still sign in today.
    Signed(1, false);
    Enter();
    Open();
    EXPECT_TRUE(Sees("1/2"));
    EXPECT_TRUE(Tap("领取"));
    EXPECT_THAT(toasts, ElementsAre("未达到签到次数"));
    EXPECT_TRUE(Tap("第2天"));
    EXPECT_TRUE(WaitFor("签到奖励"));
    EXPECT_EQ(RedDotCount("signBtn"), 1);  // the red dot is for the gift bag, which can be claimed
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(Tap("领取"));
    EXPECT_TRUE(WaitFor("礼包奖励"));
    EXPECT_TRUE(Sees("2/5"));
    EXPECT_EQ(RedDotCount("signBtn"), 0);
}

TEST_F(SighInTest, ClaimingTheLastGiftBagShowsThatNoneAreLeft) {
    const auto& bags = ConfigManager::sighInGiftConfig.ConfigMap();
    // Bags are numbered from 1, so the one whose number equals their count is the last. The player
    // has claimed all before it and has just enough sign-ins for it.
    const int count = static_cast<int>(bags.size()), days = bags.Find(count)->needSignCnt;
    Signed(days, true, count - 1);
    Enter();
    Open();
    EXPECT_TRUE(Sees("第" + std::to_string(days) + "天"));  // the list scrolls to the current day
    EXPECT_TRUE(Tap("领取"));
    EXPECT_TRUE(WaitFor("礼包奖励"));
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(Sees("本月礼包已领完"));
    EXPECT_TRUE(Sees(std::to_string(days) + "/" + std::to_string(days)));
    EXPECT_FALSE(Sees("领取"));
    SavePicture("sign-in without bags");
}

TEST_F(SighInTest, RefusedSignInShowsAMessage) {
    Signed(2, false);
    Enter();
    // Replaces one reply with a lone number, so the first tap gives a message and the next one
    // opens the window as usual.
    ReplaceNextReply(ActionType::SignInInfo, local_server::Body().Int(1));
    ASSERT_TRUE(Tap("signBtn"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("数据错误, 请稍后重试"));
    toasts.clear();
    Open();
    Signed(2, true, 1);  // as if signed in on another device
    EXPECT_TRUE(Tap("第3天"));
    // Waits for the first refusal before the next tap, so that the order of the toasts is certain.
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_TRUE(Tap("领取"));
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 2; }));
    EXPECT_THAT(toasts, ElementsAre("签到失败", "获取礼包失败"));
    // A refused sign-in must not raise the count.
    EXPECT_TRUE(Sees("本月签到2次"));
}

TEST_F(SighInTest, SignInWindowIsResetForTheNextPlayer) {
    // The first player's sign-ins, bags and icon all differ from those of a new player, so
    // anything left over would be noticed below.
    Signed(12, true, 3);
    Enter();
    Open();
    UserInfo::SetUserIcon("hero111");
    GameManager::m_instance->ClearInfoLeave();
    ASSERT_TRUE(WaitFor("加入群聊"));
    LogIn("翼德");
    Enter();
    EXPECT_THAT(OpenWindows(), testing::IsEmpty());
    EXPECT_TRUE(Sees("翼德"));
    EXPECT_EQ(RedDotCount("signBtn"), 1);
    EXPECT_EQ(GameObject::Find("UserInfoUI")->FindInSubtree<Sprite>()->name, "lord1");
    Open();
    EXPECT_TRUE(Sees("本月签到0次"));
    EXPECT_TRUE(Tap("第1天"));
    EXPECT_TRUE(WaitFor("签到奖励"));
    // A second reward view would mean that something of the first player's window had reacted to
    // the sign-in too.
    EXPECT_EQ(FindComponents<RewardView>().size(), 1u);
}
