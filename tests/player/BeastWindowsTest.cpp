/*
 * Plays the lord's window and the beast pages inside it: raising levels with gold, feeding a beast
 * to its next stage, buying food, and the red dots that announce possible upgrades. Begin() logs
 * in with a prepared role and opens the lord's window, and OpenBeast() then taps a beast there, so
 * it must come second. The tests compare the pages with the beast's data in UserInfo, and count
 * requests to tell a refusal by the client from one by the server.
 */
#include <gmock/gmock.h>

#include "app/NotifyManager.h"
#include "city/City.h"
#include "config/lords/BeastConfig.h"
#include "config/skills/SkillConfig.h"
#include "player/BeastInfo.h"
#include "player/GrowthWindow.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/beasts/BeastEvolveWindow.h"
#include "player/beasts/BeastInfoWindow.h"
#include "player/beasts/BeastLvUpWindow.h"
#include "player/beasts/BeastStageUpWindow.h"
#include "player/items/SkillItems.h"
#include "player/lord/LordBeastWindow.h"
#include "skills/SkillInfo.h"

using testing::ElementsAre;

namespace {

using local_server::Role;

class BeastWindows : public City {
protected:
    // Hides City::Begin and calls it first, so a test of this class lands in the lord's window. An
    // empty function leaves the role as it is.
    void Begin(const std::function<void(Role&)>& change = {}) {
        City::Begin(change);
        MainCityManager::Open(UIType::LordBeastWindow);
        ASSERT_TRUE(WaitFor([&] { return Lord().IsShown(); }));
        Seconds(0.6f);
    }
    // The name must be visible in the lord's window. Its details belong to that window, so
    // Detail() works only while Lord() finds it.
    void OpenBeast(const char* name = "朱雀") {
        ASSERT_TRUE(Tap(name));
        Seconds(0.6f);
        ASSERT_TRUE(Detail().IsShown());
    }
    LordBeastWindow& Lord() { return *Manager().Window<LordBeastWindow>(); }
    BeastInfoWindow& Detail() { return *Lord().beastInfoWindow; }
    // Finds a beast by type id, which changes with its stage: after the first stage-up, the
    // default 11 is out of date.
    static BeastInfo& Beast(int typeId = 11) { return **UserInfo::lordInfo->beastMap.Find(typeId); }

    // Leaves room for upgrades to the first beast only, at level 5 under a lord of level 20; the
    // next two are already at his level. Indexing needs a role that has at least three beasts. The
    // single piece of item 301 is enough for one feeding.
    static void PrepareUpgrades(Role& role) {
        role.level = 20;
        role.beasts[0].level = 5;
        role.beasts[1].level = 20;
        role.beasts[2].level = 20;
        role.bag[local_server::Gold] = 30000;
        role.bag[301] = 1;
    }
};

}  // namespace

TEST_F(BeastWindows, LockedBeastShowsItsUnlockLevel) {
    Begin([](Role& role) {
        PrepareUpgrades(role);
        role.nickname = "燕人张翼德在此";
    });
    SavePicture("lord");
    EXPECT_TRUE(Sees("等级：20"));
    EXPECT_TRUE(Sees("1阶  5级"));
    // This beast needs a lord of level 30, and the role has level 20. The tap must give the reason
    // and leave the details closed.
    EXPECT_TRUE(Tap("玄武"));
    EXPECT_THAT(toasts, ElementsAre("主公等级达到30解锁该神兽!加油吧!"));
    EXPECT_FALSE(Detail().IsShown());
    EXPECT_TRUE(Tap("属性"));
    Seconds(0.3f);
    SavePicture("lord attributes");
    EXPECT_TRUE(Sees("生命上限"));
    EXPECT_TRUE(Tap("rule"));
    EXPECT_TRUE(WaitFor("功能说明"));
}

TEST_F(BeastWindows, BeastLevelUpCostsGoldAndStopsAtTheLordsLevel) {
    Begin(PrepareUpgrades);
    OpenBeast();
    SavePicture("beast level");
    // The prices fit 100 gold times the current level: one level from 5 costs 500, and the way
    // from 5 to 20 costs 100 x (5 + ... + 19) = 18000.
    EXPECT_EQ(Detail().lvUpWindow->oneCostLb->number->text, "500");
    EXPECT_EQ(Detail().lvUpWindow->maxCostLb->number->text, "18000");
    EXPECT_TRUE(Tap("BeastUpOneBtn"));
    ASSERT_TRUE(WaitFor([] { return Beast().curLv == 6; }));
    Seconds(0.5f);
    SavePicture("beast level gained");
    // The page previews the next level, so it shows 7 as soon as the beast has reached 6.
    EXPECT_EQ(Detail().lvUpWindow->lvChangeView->curValue->text, "7");
    // One gold less than the 18000 - 500 = 17500 still needed from level 6. The client refuses on
    // its own, so the number of requests stays at 1.
    UserInfo::SetGoldNum(17499);
    EXPECT_TRUE(Tap("BeastUpMaxBtn"));
    EXPECT_TRUE(WaitFor("金币"));
    EXPECT_EQ(CountRequests(ActionType::BeastUpLv), 1);
    EXPECT_TRUE(Tap("确定"));
    // Exactly enough must be accepted. Just the client's number is changed; the server still has
    // 29500 gold, so it can carry out the upgrade.
    UserInfo::SetGoldNum(17500);
    EXPECT_TRUE(Tap("BeastUpMaxBtn"));
    ASSERT_TRUE(WaitFor([] { return Beast().curLv == 20; }));
    Frames(2);
    EXPECT_EQ(Detail().lvUpWindow->oneCostLb->number->text, "2000");  // the price once the lord has a higher level
    EXPECT_EQ(Detail().lvUpWindow->maxCostLb->number->text, "");
    SavePicture("beast at its lord's level");
    EXPECT_TRUE(Tap("BeastUpOneBtn"));
    EXPECT_TRUE(Tap("BeastUpMaxBtn"));
    // Two upgrades and two refusals at the lord's level, in the order of the taps. The attempt
    // without enough gold gave a message box, not a toast.
    EXPECT_THAT(toasts,
                ElementsAre("升级成功!", "升级成功!", "神兽等级不能超过主公等级:(", "神兽等级不能超过主公等级:("));
}

TEST_F(BeastWindows, FeedingUpgradesABeastToItsNextStage) {
    Begin([](Role& role) {
        PrepareUpgrades(role);
        // Two points short of the 100 that the stage-up needs, so one feeding shows normal
        // progress and the next one the stage-up.
        role.beasts[0].lucky = 98;
        role.bag[local_server::Diamond] = 100;
    });
    OpenBeast();
    // Holds the object itself, because its type id becomes 12 and Beast() looks for 11.
    const auto beast = Beast().shared_from_this();
    EXPECT_TRUE(Tap("喂养"));
    Seconds(0.3f);
    SavePicture("beast feeding");
    EXPECT_TRUE(Sees("98/100"));
    // Uses up the only piece of food, which is why the next tap leads to the offers.
    EXPECT_TRUE(Tap("FeedBeastBtn"));
    ASSERT_TRUE(WaitFor("99/100"));
    EXPECT_THAT(toasts, ElementsAre("喂养成功,灵犀值+1！"));

    // With too little food, the window offers to buy it.
    EXPECT_TRUE(Tap("FeedBeastBtn"));
    ASSERT_TRUE(WaitFor("喂养物品不足"));
    Seconds(0.4f);
    SavePicture("beast food");
    EXPECT_TRUE(Tap("BuyOffer4"));  // costs 150 diamonds, more than the player has
    EXPECT_TRUE(WaitFor("钻石"));
    EXPECT_TRUE(Tap("确定"));
    // Five pieces at 3 diamonds each cost 15, which the 100 diamonds cover.
    EXPECT_TRUE(Tap("BuyOffer2"));
    ASSERT_TRUE(WaitFor([] { return UserInfo::GetItemNum(301) == 5; }));
    EXPECT_EQ(UserInfo::diamondNum(), 100 - 5 * 3);
    Frames(2);
    EXPECT_TRUE(Tap("BuyBeastFoodBtn"));
    Seconds(0.3f);
    SavePicture("beast food by count");
    EXPECT_TRUE(Tap("取消"));

    // Raises the value from 99 to 100, which brings the next stage.
    EXPECT_TRUE(Tap("FeedBeastBtn"));
    ASSERT_TRUE(WaitFor("进阶成功"));
    Seconds(3);
    SavePicture("beast stage-up");
    EXPECT_EQ(beast->typeId, 12);
    const auto& result = *Detail().beastEvolveWindow;
    EXPECT_EQ(result.attrChangeViewList[0]->preValue->text, "30");
    EXPECT_EQ(result.attrChangeViewList[0]->curValue->text, "36");
    // Asserted, because the lines after it compare the text of the new skill, the second one in
    // the beast's list.
    ASSERT_TRUE(result.newSkill->IsActive());
    EXPECT_EQ(result.newSkill->nameLb->text, beast->activeSkillList[1]->config->name);
    EXPECT_TRUE(Tap("close"));
    // Closing the result leads back to the level page, not to the feeding page.
    EXPECT_TRUE(Detail().lvUpWindow->IsShown());
    EXPECT_FALSE(Detail().stageUpWindow->IsShown());
    EXPECT_EQ(Detail().nameLb->text, "朱雀2阶");
}

// The reply to a feeding is lost while the player taps on: the next taps must not buy levels.
TEST_F(BeastWindows, LostFeedingReplyKeepsTheFeedingPageOpen) {
    Begin([](Role& role) {
        PrepareUpgrades(role);
        role.bag[301] = 50;
    });
    OpenBeast();
    EXPECT_TRUE(Tap("喂养"));
    Seconds(0.3f);
    server.BreakNextReply(ActionType::BeastUpStage);
    EXPECT_TRUE(Tap("FeedBeastBtn"));
    // The client learns of the used food even though the reply itself is lost. The taps start only
    // then.
    ASSERT_TRUE(WaitFor([] { return UserInfo::GetItemNum(301) < 50; }));
    TapRepeatedly("FeedBeastBtn", 5);
    SavePicture("beast fed after a lost reply");
    EXPECT_TRUE(Detail().stageUpWindow->IsShown());
    EXPECT_FALSE(Detail().lvUpWindow->IsShown());
    EXPECT_EQ(Beast().curLv, 5);
    EXPECT_EQ(CountRequests(ActionType::BeastUpLv), 0);
    // More than 3 of the six taps must have reached the server. The exact number is left open, as
    // it depends on how the taps fall between the replies.
    EXPECT_GT(CountRequests(ActionType::BeastUpStage), 3);
}

TEST_F(BeastWindows, BeastAtItsLastStageCannotBeFed) {
    Begin([](Role& role) {
        role.level = 99;
        role.bag[local_server::Gold] = 2000000000;
        // Type 15 is this beast's last stage. Level 98 is below the lord's 99, so the level page
        // has nothing to do with the refusal.
        role.beasts[0] = {.typeId = 15, .level = 98};
    });
    OpenBeast();
    SavePicture("beast at the end");
    EXPECT_TRUE(Tap("喂养"));
    EXPECT_THAT(toasts, ElementsAre("主公的朱雀已达到最高阶了,不能再进阶了!"));
    EXPECT_TRUE(Detail().lvUpWindow->IsShown());
    EXPECT_FALSE(Detail().StageNotifyObj->IsActive());
}

TEST_F(BeastWindows, BeastRedDotsFollowGoldAndFood) {
    Begin([](Role& role) {
        PrepareUpgrades(role);
        role.bag[local_server::Gold] = 0;
    });
    // Gives the notifications two frames to follow a change before their number is read.
    const auto dots = [&] {
        Frames(2);
        return NotifyManager::Instance().GetNotifyNum(NotifyType::BeastInfoNotify);
    };
    OpenBeast();
    EXPECT_EQ(dots(), 0);
    EXPECT_FALSE(Detail().LvNotifyObj->IsActive());
    // Enough for the 500 gold of the next level. The number rises to 1 although both the level
    // page and the feeding page show a dot.
    UserInfo::SetGoldNum(1000);
    EXPECT_EQ(dots(), 1);
    EXPECT_TRUE(Detail().LvNotifyObj->IsActive());
    EXPECT_TRUE(Detail().StageNotifyObj->IsActive());
    // Without food the dot of the feeding page must go out, even though the gold is still there.
    UserInfo::UpdateBagInfo(301, 0);
    Frames();
    EXPECT_FALSE(Detail().StageNotifyObj->IsActive());
}
