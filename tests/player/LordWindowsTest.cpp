/*
 * Opens the lord's windows in a running city and checks their texts, buttons and timing. Begin
 * prepares the role on the test server and logs in; the beast window and the level-up window are
 * then reached through the game's own code, while the detail windows are placed by hand and filled
 * from UserInfo::lordInfo. Wear has to run before a test reads equipment, because Equip looks it
 * up in the lord's map. Many checks wait, since windows are animated and some depend on a server
 * reply.
 */
#include <gmock/gmock.h>

#include "app/ui/RewardView.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/lords/LordEquipConfig.h"
#include "platform/ui/Input.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/items/CompoundWindow.h"
#include "player/lord/DisplayLord.h"
#include "player/lord/LordBeastWindow.h"
#include "player/lord/LordDetailWindow.h"
#include "player/lord/LordEquipDetailWindow.h"
#include "player/lord/LordUpLvWindow.h"

using testing::ElementsAre;

namespace {

class LordWindows : public City {
protected:
    void Begin(int level) {
        City::Begin([level](local_server::Role& role) {
            role.level = level;
            // Less than the cost of an equipment upgrade, so that a test can first see the refusal
            // for lack of gold.
            role.bag[local_server::Gold] = 999;
        });
    }
    // Creates a window from its template. Nothing in the game opens these windows yet, so the tests fill them.
    template <class W>
    static W& Place(const char* name) {
        W* window = Templates::Create<W>("Prefabs/UI/" + std::string(name), UIRoot::Current()->gameObject);
        window->Init();
        return *window;
    }
    static void Wear(std::initializer_list<int> levels) {
        int position = 0;
        for (const int level : levels) {
            const auto equip = std::make_shared<LordEquipInfo>();
            equip->positionIndex = ++position;
            // Each position has its own block of ten ids: position 1 starts at 7011, position 2 at
            // 7021, position 4 at 7041.
            equip->config = ConfigManager::lordEquipData.GetConfigByID(7001 + 10 * position);
            equip->curLv = level;
            UserInfo::lordInfo->curEquipMap.Set(position, equip);
        }
        // The levels were assigned directly, so the lord's equipment data is brought up to date
        // once, after the last piece.
        UserInfo::lordInfo->UpdateEquipInfo();
    }
    static const LordEquipDetailWindow::Equip& Equip(int position) {
        return *UserInfo::lordInfo->curEquipMap.Find(position);
    }
};

}  // namespace

TEST_F(LordWindows, LordWindowShowsTheBeastOfTheCurrentLineup) {
    Begin(20);
    // Opens the window, waits for the lineup to arrive, and returns the displayed lord. Hiding the
    // window again makes the next call a real reopening.
    const auto open = [&] {
        MainCityManager::Open(UIType::LordBeastWindow);
        auto& window = *Manager().Window<LordBeastWindow>();
        EXPECT_TRUE(WaitFor([&] { return window.IsShown(); }));
        auto* lord = window.lordDisplayPosition->FindInSubtree<DisplayLord>();
        window.Hide();
        return lord;
    };
    const DisplayLord* before = open();
    // An unchanged lineup must reuse the displayed lord instead of building another one. The
    // pointers are only compared.
    EXPECT_EQ(open(), before);
    // The lineup is fetched from the server each time the window opens.
    server.EditWorld("云长", [](local_server::Role& role) { role.lineup.beast = 21; });
    EXPECT_NE(open(), before);
}

TEST_F(LordWindows, TapAnywhereClosesTheLevelUpWindow) {
    Begin(2);
    // One tap far from the centre and one near it, each for a different content of the window.
    const std::pair<int, glm::vec2> taps[] = {{3, {-560, -300}}, {12, {0, -100}}};  // level 12 unlocks a beast
    for (const auto& [level, place] : taps) {
        UserInfo::lordInfo->UpdateLevel(level);
        Seconds(1);
        ASSERT_TRUE(Sees("主公升级"));
        SavePicture("lord level " + std::to_string(level));
        EXPECT_TRUE(WaitFor([&] {  // taps are blocked while a request is pending
            Input::Tap(place);
            return !Sees("主公升级");
        }));
    }
}

TEST_F(LordWindows, LevelUpWindowWaitsUntilTheRewardWindowIsClosed) {
    Begin(2);
    MainCityManager::Open<RewardView>("任务完成", AwardViewModel::List{{AwardViewType::Gold, 1}});
    UserInfo::lordInfo->UpdateLevel(3);
    Seconds(3);
    EXPECT_FALSE(Sees("主公升级"));
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(WaitFor("主公升级", 1));
    // The window must ignore a tap that comes right after it appears, or a player who is still
    // tapping the rewards away would never see it. The test above waits a second before it taps.
    Input::Tap({0, 0});  // meant for the reward window
    EXPECT_TRUE(Sees("主公升级"));
}

TEST_F(LordWindows, LateLineupReplyDoesNotOpenTheLordWindow) {
    Begin(20);
    server.DelayNextReply(ActionType::PveBattleZhenrongInfo, 0.3);
    MainCityManager::Open(UIType::LordBeastWindow);
    // The scene is left while the reply is still on its way.
    Manager().OnLeaveScene();
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::PveBattleZhenrongInfo) > 0; }));
    // Well beyond the 0.3 seconds of delay, so the reply has come by the time of the check.
    Seconds(2);
    EXPECT_FALSE(Manager().Window<LordBeastWindow>()->IsShown());
}

TEST_F(LordWindows, LordDetailsShowEquipmentBonusesAndSkills) {
    Begin(30);
    Wear({30, 28, 25, 30});
    LordInfo& lord = *UserInfo::lordInfo;
    lord.InitSkill({37, 11}, {45});
    lord.UpdateStage(2);
    auto& window = Place<LordDetailWindow>("LordDetailWindow");
    window.Show();
    Seconds(0.6f);
    SavePicture("lord details");
    EXPECT_TRUE(Sees("+804"));
    window.displayFighterControl->gameObject->Get<ClickListener>()->Click();
    // Gives the click time to reach the animators.
    Frames(2);
    for (const Animator* body : window.lordDisplayPosition->FindAllInSubtree<Animator>()) {
        EXPECT_EQ(body->Current(), "shout");  // the lord and his horse react to the tap
    }
    EXPECT_TRUE(Tap("技能"));
    Seconds(0.5f);
    SavePicture("lord skills");
    // Counts the lights that are switched on; their number follows the lord's stage.
    const auto lit = [&] {
        return std::ranges::count_if(window.skillWindow->stageObj->enableObjects,
                                     [](const GameObject* light) { return light->IsActive(); });
    };
    EXPECT_EQ(lit(), 2);
    // The window is still open and must follow the change without being shown again.
    lord.UpdateStage(3);
    EXPECT_EQ(lit(), 3);
    window.Hide();
}

TEST_F(LordWindows, LordEquipmentLevelIsLimitedByTheLordsLevel) {
    Begin(30);
    Wear({30, 28, 25, 30});
    auto& window = Place<LordEquipDetailWindow>("LordEquipDetailWindow");
    window.Show(Equip(3));
    Seconds(0.6f);
    SavePicture("lord equipment");
    // Position 3 is 5 levels below the lord's 30, and position 2 is 2 levels below. That fits 1000
    // gold a level: 5 * 1000 for this piece and 7 * 1000 for all of them.
    EXPECT_EQ(window.upLvWindow->upToMaxCostLb->number->text, "5000");
    EXPECT_EQ(window.upLvWindow->upAllCostLb->number->text, "7000");
    // Refused, since the role owns only 999 gold.
    EXPECT_TRUE(Tap("LordEquipUpBtn"));
    UserInfo::SetGoldNum(100000);
    EXPECT_TRUE(Tap("LordEquipUpAllBtn"));
    // Changes the level behind the window's back; the list must follow. Positions count from 1 and
    // the list from 0, so position 3 is entry 2.
    Equip(3)->UpdateLv(26);
    EXPECT_EQ(window.itemList[2]->lv_lb->text, "26");
    // Selects a piece that already has the lord's level, so that raising it is refused even with
    // enough gold.
    EXPECT_TRUE(Tap(Equip(1)->config->name));
    EXPECT_TRUE(Tap("LordEquipUpToMaxBtn"));
    EXPECT_THAT(toasts, ElementsAre("您的金币不足了", "暂未开放", "装备等级不能超过主公等级!"));

    EXPECT_TRUE(Tap("进阶"));
    Seconds(0.5f);
    SavePicture("lord equipment stage");
    EXPECT_TRUE(window.upStageWindow->gameObject->IsActive());
    EXPECT_EQ(TextOf(window.upStageWindow->formularWindow->compoundBtn), "进阶");
    // The next check compares the whole list of messages, so the earlier ones must go.
    toasts.clear();
    window.ShowUpStageCurEquip(7016, 30);
    EXPECT_TRUE(Tap("进阶"));
    EXPECT_THAT(toasts, ElementsAre("该装备已经达到最高阶，无需升阶！"));
    // With no stage left to reach, the window shows the level page and not the stage page.
    EXPECT_TRUE(window.upLvWindow->gameObject->IsActive());
    window.Hide();
}
