/*
 * Plays the formation windows: putting heroes into slots, renewing a slot's bonus, learning the
 * next formation, and the list of bonds between heroes. Start() logs in with given heroes, scrolls
 * and diamonds, and Open() then enters the window from the city. Changes go to the server, and the
 * tests wait until UserInfo::ZhenFaManager or the screen shows the answer. Several tests count
 * requests, to show that a tap was ignored or stopped by a question before anything was sent.
 */
#include <gmock/gmock.h>

#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/fighters/ZhenFaConfig.h"
#include "platform/ui/TemplateCheck.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/formation/JiBanView.h"
#include "player/formation/ZhenFaChangeFighterWindow.h"
#include "player/formation/ZhenFaUpLvWindow.h"
#include "player/formation/ZhenFaWindow.h"
#include "replies/Chapters.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Scroll = 320;  // id of the item that pays for formation upgrades and new slot bonuses

class FormationTest : public City {
protected:
    void Start(const std::vector<int>& heroes, int scrolls, int diamonds = 0) {
        Begin([&](local_server::Role& role) {
            // Gives the role enough progress in the battles; without it the button is locked, as
            // the test of the locked button shows.
            role.Of<local_server::Chapters>().common = {3, 0};
            GiveHeroes(role, heroes);
            role.bag[Scroll] = scrolls;
            role.bag[local_server::Diamond] = diamonds;
        });
    }
    void Open() {
        EXPECT_TRUE(Tap("ZhenFaBtn"));
        ASSERT_TRUE(WaitFor([&] { return Window().IsShown(); }));
        // Counts the requests since the test began, so Open() suits just one opening per test.
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ZhenFa_GetInfo) == 2; }));
        Seconds(0.3f);
    }
    static ZhenFaWindow& Window() { return *MainCityManager::Window<ZhenFaWindow>(); }
    // The slot must be unlocked, because the result of Find() is dereferenced unchecked.
    static const ZhenFaSlotInfo& Slot(int index) { return *UserInfo::ZhenFaManager->CurZhenFa.Find(index); }
};

}  // namespace

TEST_F(FormationTest, HeroesCanBeAssignedToFormationSlots) {
    Start({121, 122, 124}, 0);
    Open();
    EXPECT_THAT(FindLayoutFaults(Window().gameObject), IsEmpty());
    EXPECT_TRUE(Sees("天覆:空"));
    EXPECT_EQ(Window().ChooseSlotRequireFighterLb->text, "");  // no hero is preferred: all give the same bonus
    EXPECT_TRUE(Tap("ChooseSlotFighterIcon"));  // the large plus of an empty slot opens the list of heroes
    EXPECT_THAT(FindLayoutFaults(Window().ChangeFighterWindow->gameObject), IsEmpty());
    SavePicture("formation heroes");
    EXPECT_TRUE(Tap("关羽"));
    EXPECT_TRUE(WaitFor("天覆:关羽"));
    EXPECT_EQ(Slot(1).CurFighterTypeId, 121);

    // A hero in a slot isn't offered again, and a locked slot names the formation that unlocks it.
    EXPECT_TRUE(Tap("ZhenFaSlot2"));  // as does the small one
    EXPECT_TRUE(Sees("地载:空"));
    EXPECT_NE(TextOf(UiDriver::Find("关羽")), "关羽");  // not offered: only his slot behind the list has his name
    EXPECT_TRUE(Tap("张飞"));
    EXPECT_TRUE(WaitFor("地载:张飞"));
    // The tap on a locked slot doesn't change the choice: the window still shows slot 2 with its
    // hero.
    EXPECT_TRUE(Tap("ZhenFaSlot5"));
    EXPECT_THAT(toasts, ElementsAre("该栏位需要学习四门斗底阵才能解锁"));
    EXPECT_TRUE(Sees("地载:张飞"));
    SavePicture("formation");

    EXPECT_TRUE(Tap("换将"));
    EXPECT_TRUE(Tap("撤下武将"));
    EXPECT_TRUE(WaitFor("地载:空"));
    // Taking a hero out uses the last request sent, marked by the parameter empty.
    EXPECT_EQ(server.ReceivedRequests().back().parameters.Int("empty"), 1);
}

TEST_F(FormationTest, HeroOfTheLineupJoinsTheFormationOnlyAfterAQuestion) {
    Start({121, 122}, 0);
    // Changes the role on the server after the log-in. The last hero given is 122, who thereby
    // stands in the lineup.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        role.lineup.heroes = {role.heroes.back().id};  // 张飞
    });
    Open();
    // The first pass declines and must leave the list open with nothing sent. The second one
    // accepts, which closes the list.
    for (const char* answer : {"取消", "确定"}) {
        EXPECT_TRUE(Tap("换将"));
        EXPECT_TRUE(Tap("张飞"));
        EXPECT_TRUE(WaitFor("张飞已经上阵，站阵后会离开阵容。"));
        EXPECT_EQ(CountRequests(ActionType::ZhenFa_ChangeFighter), 0);
        EXPECT_TRUE(Tap(answer));
        EXPECT_EQ(Window().ChangeFighterWindow->IsShown(), answer == std::string("取消"));
        // Closes the list after the first pass, so that the second one starts from the same state.
        Window().ChangeFighterWindow->Hide();
    }
    EXPECT_TRUE(WaitFor("天覆:张飞"));
}

// The list of heroes opens below the finger, so a second tap would hit a hero.
TEST_F(FormationTest, DoubleTapOnAFormationSlotOpensTheHeroListWithoutChoosingAHero) {
    // Eighteen heroes make the list long enough to lie under the finger.
    Start({111, 112, 113, 114, 115, 116, 121, 122, 123, 124, 125, 126, 131, 132, 133, 134, 135, 136}, 0);
    Open();
    TapTwiceInPlace("ChooseSlotFighterIcon");
    EXPECT_TRUE(Window().ChangeFighterWindow->IsShown());
    EXPECT_EQ(CountRequests(ActionType::ZhenFa_ChangeFighter), 0);
}

TEST_F(FormationTest, NewFormationSlotBonusCostsScrollsOrDiamonds) {
    // Enough for two new bonuses: the first takes both scrolls, the second 20 diamonds. The third
    // must fail.
    Start({121}, 2, 20);
    Open();
    const auto bonus = [] { return std::pair(Slot(1).AddAttrType, Slot(1).AddAttrNum); };
    const auto before = bonus();
    EXPECT_TRUE(Tap("刷新加成"));  // enough scrolls: the game doesn't ask for diamonds
    ASSERT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Scroll) == 0; }));
    Frames(2);
    EXPECT_TRUE(Tap("刷新加成"));  // ignored: the player can't have seen the new bonus yet
    EXPECT_FALSE(Sees("物品数量不足,是否花费20钻石直接刷新?"));
    // After a pause the button works again.
    Seconds(0.7f);
    EXPECT_TRUE(Tap("刷新加成"));
    EXPECT_TRUE(WaitFor("物品数量不足,是否花费20钻石直接刷新?"));
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([&] { return UserInfo::diamondNum() == 0; }));
    EXPECT_NE(bonus(), before);
    Seconds(0.7f);
    EXPECT_TRUE(Tap("刷新加成"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("您的钻石不足了"));
    // The ignored tap and the attempt without diamonds sent nothing.
    EXPECT_EQ(CountRequests(ActionType::ZhenFa_RefreshSlot), 2);
}

TEST_F(FormationTest, FormationUpgradesUnlockTheNextFormationAndSlot) {
    Start({121}, 400);
    Open();
    const auto* level = ConfigManager::ZhenFaConfig.GetConfigByID(1);
    const auto* next = ConfigManager::ZhenFaConfig.GetConfigByID(2);
    EXPECT_TRUE(Tap("研习阵法"));
    EXPECT_TRUE(WaitFor("0/" + std::to_string(level->expToNextLv)));
    EXPECT_THAT(FindLayoutFaults(Window().UpLvWindow->gameObject), IsEmpty());
    SavePicture("formation lesson");
    for (int lesson = 1; UserInfo::ZhenFaManager->CurLv == 1; ++lesson) {
        // Ends the test if the lessons don't lead to the next formation; the loop would otherwise
        // not stop.
        ASSERT_LT(lesson, 100);
        const int learnt = UserInfo::ZhenFaManager->CurExp;
        EXPECT_TRUE(Tap("研习"));
        // Compares for a difference, not a rise, because the experience may start again from a
        // lower value at the new formation.
        ASSERT_TRUE(WaitFor([&] { return UserInfo::ZhenFaManager->CurExp != learnt; }));
        EXPECT_EQ(CountRequests(ActionType::ZhenFa_UpLv), lesson);
        Seconds(0.2f);
    }
    ExpectTheServersBag();
    ASSERT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("恭喜主公领悟新的阵法，解锁阵法栏位!"));
    EXPECT_FALSE(Window().UpLvWindow->IsShown());
    EXPECT_TRUE(Sees(next->name));
    EXPECT_TRUE(UserInfo::ZhenFaManager->CurZhenFa.Contains(3));

    // At the last formation, the button says that there is no further one.
    toasts.clear();
    // Sets the last formation in the client's data alone. That doesn't refresh the window, hence
    // the call after it.
    UserInfo::ZhenFaManager->CurLv = static_cast<int>(ConfigManager::ZhenFaConfig.ConfigMap().size());
    Window().UpdateDisplay();
    SavePicture("formation last");
    // The button looks unavailable but still takes a tap, which gives the reason as a toast.
    EXPECT_FALSE(Window().UpLvBtn->Get<Button>()->IsActionAvailable());
    EXPECT_THAT(FindLayoutFaults(Window().gameObject), IsEmpty());
    Seconds(3);
    EXPECT_TRUE(Tap("研习阵法"));
    EXPECT_THAT(toasts, ElementsAre("已经达到最高等级!"));
}

TEST_F(FormationTest, LateFormationUpgradeReplyUpdatesTheOpenWindow) {
    Start({121}, 400);
    Open();
    // Learns through the manager, without the window, until one more lesson brings the second
    // formation. The experience must rise at each step, as the formation doesn't change yet.
    while (UserInfo::ZhenFaManager->CurExp < 80) {
        const int learnt = UserInfo::ZhenFaManager->CurExp;
        UserInfo::ZhenFaManager->UpZhenFaExp(nullptr, 1);
        ASSERT_TRUE(WaitFor([&] { return UserInfo::ZhenFaManager->CurExp > learnt; }));
    }
    EXPECT_TRUE(Tap("研习阵法"));
    server.DelayNextReply(ActionType::ZhenFa_UpLv, 0.3);
    EXPECT_TRUE(Tap("研习"));
    // The lesson window is gone before its reply arrives, so the formation window has to show the
    // new name by itself.
    Window().UpLvWindow->Hide();
    EXPECT_FALSE(Sees("二龙出水阵"));
    EXPECT_TRUE(WaitFor("二龙出水阵"));
}

TEST_F(FormationTest, LockedFormationButtonNamesTheBattleThatUnlocksTheFeature) {
    // A role without the progress that Start() gives.
    Begin();
    EXPECT_TRUE(Tap("ZhenFaBtn"));
    EXPECT_THAT(toasts, ElementsAre("通关第二章第8关后开启阵法"));
    EXPECT_FALSE(Window().IsShown());
}

TEST_F(FormationTest, BondListShowsActiveBondsAndMissingHeroes) {
    Start({121, 122, 124, 125}, 0);
    const auto lineup = std::make_shared<ZhenRongInfo>();
    MainCityManager::Open<JiBanView>(lineup);
    // Owning heroes isn't enough: the lineup is empty and no slot is filled, so no bond counts.
    EXPECT_TRUE(Sees("上阵与站阵的武将之间还没有羁绊"));
    MainCityManager::Window<JiBanView>()->Hide();

    // These are ids of owned heroes, not type ids: hero 1210 is of type 121.
    lineup->UpFighter(UserInfo::GetEnableFighter(1210));
    lineup->UpFighter(UserInfo::GetEnableFighter(1240));
    bool moved = false;
    Tracked target;
    UserInfo::ZhenFaManager->ChangeSlotFighter({&target, [&](const ZhenFaSlotInfo&) { moved = true; }}, 1, false, 1220);
    // The list must be opened after the server has confirmed the hero's slot, or his bond would
    // still be missing.
    ASSERT_TRUE(WaitFor([&] { return moved; }));
    MainCityManager::Open<JiBanView>(lineup);
    Frames(2);
    const JiBanView& view = *MainCityManager::Window<JiBanView>();
    SavePicture("bonds");
    EXPECT_THAT(FindLayoutFaults(view.gameObject), IsEmpty());
    // Removes the markup from a row's text, so that the names can be compared as plain text.
    const auto row = [&](int index) { return Label::WithoutTags(view.ItemTable->Row(index)->NameLb->text); };
    EXPECT_EQ(row(0), "桃园结义:关羽,张飞");            // active bond: one hero is in the lineup, one in the formation
    EXPECT_EQ(row(1), "虎将同心:关羽,张飞,黄忠,赵云");  // inactive bond: two heroes are missing, one of them is owned
    EXPECT_TRUE(view.ItemTable->Row(0)->activeGlow->enabled);
    EXPECT_FALSE(view.ItemTable->Row(1)->activeGlow->enabled);
}
