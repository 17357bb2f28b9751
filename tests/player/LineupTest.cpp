/*
 * Checks how heroes, a beast and the order of skills are chosen before a battle. Start gives the
 * player his heroes and a lineup of two, and Open shows the window for one battle. Results are
 * read in two places that differ in order: the widgets on the board and the data in
 * UserInfo::pveZhenRong. Confirming sends the lineup to the local server, which can be told to
 * refuse it or to reply late. CastPlanTest opens the same view with a BattleStrategy and handlers
 * of its own, so it counts saves and confirmations instead of requests.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "battle/BattleInfo.h"
#include "battle/BattleStrategy.h"
#include "battle/FighterBattleAttribute.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "game/GameManager.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Input.h"
#include "platform/ui/TemplateCheck.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"
#include "player/lineup/BeastChooseWindow.h"
#include "player/lineup/StrategyWindow.h"
#include "player/lineup/ZhenRongView.h"
#include "player/lineup/ZhenRongWindow.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// These are hero types. The id of a player's own hero is ten times his type, such as 1210 for type
// 121, and the tests convert between the two in both directions.
constexpr int GuanYu = 121, ZhangFei = 122, ZhuGe = 124, HuangZhong = 125, ZhaoYun = 126, CaoRen = 112;

// Sets up a player with chosen heroes and reads the lineup window. Types returns the lineup as
// stored and Board as drawn, so a test can tell an error in the data from one in the display.
class LineupTest : public City {
protected:
    // Logs in a player with these heroes; the first two are in the lineup.
    void Start(const std::vector<int>& heroes, int lordLevel = 40) {
        Begin([&](local_server::Role& role) {
            role.level = lordLevel;
            GiveHeroes(role, heroes);
            int number = 0;
            for (local_server::Hero& hero : role.heroes) {
                ++number;
                // Gives the heroes different values that stay in range. The first one of type 124
                // gets level 98, stage 2 and star 1 + 124 % 5 = 5.
                hero.level = 99 - number;
                hero.stage = 1 + number % 12;
                hero.star = 1 + hero.typeId % 5;
                // The server's lineup holds hero ids, not types.
                if (number <= 2) role.lineup.heroes.push_back(hero.id);
            }
        });
    }
    void Open(int battle = 1001) {
        // The lineup is requested from the server before the view appears, hence the wait. A
        // failed ASSERT leaves only this method, and the test itself goes on.
        ZhenRongWindow::Show(ConfigManager::battleConfig.GetConfigByID(battle));
        ASSERT_TRUE(WaitFor([&] { return View().IsShown(); }));
        Frames(2);
    }
    static ZhenRongView& View() { return *MainCityManager::Window<ZhenRongView>(); }

    // Returns the types in the order in which the heroes joined, which is also the order of the
    // ids sent to the server.
    static std::vector<int> Types(const ZhenRongInfo& lineup) {
        std::vector<int> types;
        for (const auto& fighter : lineup.shangzhenFighterList) types.push_back(fighter->configInfo->typeId);
        return types;
    }
    // Hero types on the board, from the front to the back.
    static std::vector<int> Board() {
        std::vector<int> types;
        for (const ShangZhenSlot* slot : View().shangzhenSlotList) {
            // A slot whose item is inactive is empty and is skipped, so the result has no gaps.
            if (slot->fighterItem->IsActive()) types.push_back(slot->fighterItem->info()->configInfo->typeId);
        }
        return types;
    }
    // Number of a hero's pieces that are visible anywhere in the window.
    static auto Seen(int type) {
        // Pieces carry the name of their hero's icon, which makes them countable wherever they
        // are, also on the way between list and board.
        const std::string& icon = ConfigManager::fighterConfig.GetConfigByID(type)->iconName;
        const std::vector<PieceWidget*> pieces = View().gameObject->FindAllInSubtree<PieceWidget>();
        // The empty place that a hero leaves in the list has his name too, but isn't a picture of
        // him.
        return std::ranges::count_if(
            pieces, [&](const PieceWidget* piece) { return piece->name == icon && !piece->isEmptySlot; });
    }
};

}  // namespace

TEST_F(LineupTest, LineupHoldsUpToFourHeroesSortedByAttackRange) {
    Start({ZhuGe, GuanYu, HuangZhong, ZhaoYun, ZhangFei, CaoRen});
    Open();
    EXPECT_THAT(FindLayoutFaults(View().gameObject), IsEmpty());
    EXPECT_THAT(Board(), ElementsAre(GuanYu, ZhuGe));  // sorted by attack range, the shortest in front

    EXPECT_TRUE(Tap("黄忠"));
    EXPECT_TRUE(Tap("张飞"));
    Seconds(0.5f);
    SavePicture("lineup");
    EXPECT_THAT(Board(), ElementsAre(ZhangFei, GuanYu, ZhuGe, HuangZhong));
    // The data keeps the order of joining, while the board is sorted again with each new hero.
    EXPECT_THAT(Types(*UserInfo::pveZhenRong), ElementsAre(ZhuGe, GuanYu, HuangZhong, ZhangFei));

    EXPECT_TRUE(Tap("赵云"));
    EXPECT_THAT(toasts, ElementsAre("最多只能4个武将参加战斗!"));
    // The toast alone wouldn't show that the fifth hero was kept out of the data.
    EXPECT_EQ(Types(*UserInfo::pveZhenRong).size(), 4u);

    // A hero leaves the lineup by a tap on the board, or on his empty place in the list.
    ClickListener::Of(View().shangzhenSlotList[0]->fighterItem->gameObject)->Click();
    // Names are shown in the list and not on the board, so a tap on a name always goes to the
    // list.
    EXPECT_TRUE(Tap("关羽"));
    Seconds(0.5f);
    EXPECT_THAT(Board(), ElementsAre(ZhuGe, HuangZhong));

    // The tabs filter the list only, not the board.
    EXPECT_TRUE(Tap("前排"));
    EXPECT_FALSE(Sees("黄忠"));
    EXPECT_TRUE(Sees("关羽"));
    // Both heroes on the board are hidden from the list by this tab, yet they stay in the lineup.
    EXPECT_THAT(Board(), ElementsAre(ZhuGe, HuangZhong));
}

TEST_F(LineupTest, HeroIsNeverDrawnTwiceWhileMovingToTheLineup) {
    Start({ZhuGe, GuanYu, HuangZhong});
    Open();
    const int id = HuangZhong * 10;
    const auto tap = [&] {
        // Finds the row by the hero's id. It must work in every phase of the movement, whatever
        // the row shows at that moment.
        for (const FighterZhenrongSlot* row : View().fighterGrid->gameObject->FindAllInSubtree<FighterZhenrongSlot>()) {
            if (row->item->info()->id == id) ClickListener::Of(row->gameObject)->Click();
        }
    };
    // Each tap reverses the one before, so five taps end with the hero in the lineup. The short
    // pauses interrupt a movement that is still going on, and the last one is long enough for it
    // to end.
    for (const int pause : {3, 1, 7, 2, 40}) {
        tap();
        for (int frame = 0; frame < pause; ++frame) {
            Frames();
            // Zero would mean that the picture vanishes for a frame, and two that list and board
            // show it at once.
            ASSERT_EQ(Seen(HuangZhong), 1) << "frame " << frame << " of " << pause;
        }
    }
    EXPECT_THAT(Board(), ElementsAre(GuanYu, ZhuGe, HuangZhong));
    // If the window is closed while a hero's picture is moving to the board, the hero isn't in the lineup when the
    // window opens again.
    tap();
    Frames(7);
    SavePicture("lineup in motion");
    View().Hide();
    Open();
    EXPECT_EQ(Seen(HuangZhong), 1);
    EXPECT_THAT(Board(), ElementsAre(GuanYu, ZhuGe));
    // Gives anything left over from the interrupted movement time to act. The board must not
    // change any more.
    Seconds(0.5f);
    EXPECT_THAT(Board(), ElementsAre(GuanYu, ZhuGe));
}

TEST_F(LineupTest, HeroInTheFormationCannotJoinTheLineup) {
    Start({ZhuGe, GuanYu, HuangZhong});
    bool done = false;
    Tracked target;
    // The handler refers to done and target, so both are declared before it and live until the
    // reply has come.
    UserInfo::ZhenFaManager->ChangeSlotFighter({&target, [&](const ZhenFaSlotInfo&) { done = true; }}, 1, false,
                                               HuangZhong * 10);
    ASSERT_TRUE(WaitFor([&] { return done; }));
    // The formation is loaded when the player enters the city, even if its window was never opened.
    done = false;
    // The new manager knows nothing of the change made above, so what the window shows later must
    // come from the data loaded by UpdateUserInfo.
    UserInfo::ZhenFaManager = std::make_shared<ZhenFaManager>();
    GameManager::m_instance->UpdateUserInfo([&] { done = true; });
    ASSERT_TRUE(WaitFor([&] { return done; }));
    Open();
    EXPECT_TRUE(Sees("站阵"));
    EXPECT_TRUE(Tap("黄忠"));
    EXPECT_THAT(toasts, ElementsAre("武将在站阵中，无法参与战斗"));
    EXPECT_THAT(Board(), ElementsAre(GuanYu, ZhuGe));

    // The server also refuses a hero who is in the formation, in case the client doesn't know that he is.
    toasts.clear();
    // Goes past the window, which would refuse him, and puts him straight into the lineup. The
    // refusal below can then only come from the server.
    UserInfo::pveZhenRong->UpFighter(UserInfo::GetEnableFighter(HuangZhong * 10));
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    // This toast comes with a reply and has to be awaited, unlike the one above, which the client
    // shows at once.
    ASSERT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("武将在站阵中，无法参与战斗"));
}

TEST_F(LineupTest, ConfirmButtonSendsTheLineupToTheChosenBattle) {
    Start({ZhuGe, GuanYu, HuangZhong});
    // Ordinary and boss battles differ in the request and in the name of the parameter that holds
    // the battle.
    struct Case {
        int battle;
        ActionType action;
        const char* battleKey;
    };
    for (const auto& [battle, action, battleKey] :
         {Case{1001, ActionType::PveBattle, "battleTypeId"}, {6011, ActionType::BossBattle, "battleConfigId"}}) {
        SCOPED_TRACE(battle);
        // A refused request keeps the player in the city, so the loop can go on to the second kind
        // of battle.
        server.FailNextRequest(action, 1, "系统繁忙");
        Open(battle);
        EXPECT_TRUE(Tap("黄忠"));
        EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
        ASSERT_TRUE(WaitFor([&] { return CountRequests(action) == 1; }));
        ASSERT_TRUE(WaitFor([&] { return !toasts.empty(); }));
        // The last request must be the one for the battle, so it is read before anything else is
        // tapped.
        const auto sent = server.ReceivedRequests().back().parameters;
        EXPECT_EQ(sent.Int(battleKey), battle);
        EXPECT_EQ(sent.Int("fCnt"), 3);
        // The ids are numbered from 0 in the order of joining. The two heroes from Start have 0
        // and 1, so the newly chosen one has 2.
        EXPECT_EQ(sent.Int("fId2"), HuangZhong * 10);
        Seconds(0.5f);
        // After the server has refused the lineup, the window stays open with the chosen heroes.
        EXPECT_TRUE(View().IsShown());
        EXPECT_EQ(Board().size(), 3u);
        // Otherwise the wait for a toast in the next round would end at once because of this one.
        toasts.clear();
        View().Hide();
    }
}

// The window has room for all heroes of the game, even with the largest numbers.
TEST_F(LineupTest, LineupWindowFitsAllHeroesOfTheGame) {
    std::vector<int> all;
    Begin([&](local_server::Role& role) {
        for (const auto& [type, config] : ConfigManager::fighterConfig.GetAllConfig()) {
            // Only heroes with soul stones are taken from the configuration.
            if (config.soulStoneID > 0) all.push_back(type);
        }
        GiveHeroes(role, all);
        for (local_server::Hero& hero : role.heroes) {
            hero.level = 99;
            hero.stage = 12;
            hero.star = 5;
        }
        // Takes the heroes at 0, 5, 10 and 15, so the configuration must have at least 16 of them.
        for (int i = 0; i < 4; ++i) role.lineup.heroes.push_back(role.heroes[i * 5].id);
    });
    Open();
    EXPECT_THAT(FindLayoutFaults(View().gameObject), IsEmpty());
    SavePicture("lineup of many");
    EXPECT_LT(View().fighterGrid->gameObject->FindAllInSubtree<FighterBriefItem>().size(),
              33u);  // only rows in view have widgets
    // The last hero must be within reach of a tap even though few rows have widgets. The lineup is
    // already full, so the toast proves that the tap reached him.
    EXPECT_TRUE(Tap(ConfigManager::fighterConfig.GetConfigByID(all.back())->name));
    EXPECT_THAT(toasts, ElementsAre("最多只能4个武将参加战斗!"));
}

TEST_F(LineupTest, ConfirmedLineupEntersTheBattle) {
    Start({ZhuGe, GuanYu, HuangZhong});
    Open(1001);
    EXPECT_TRUE(Tap("黄忠"));
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    ASSERT_TRUE(WaitForScene("Battle"));
    EXPECT_EQ(GameManager::m_instance->curBattleConfig->typeID, 1001);
    Seconds(4);
    SavePicture("battle begins");
    const auto& fighters = GameManager::m_instance->curBattleInfo->allUserFighterList;
    // The list of fighters includes the lord, who isn't one of the three chosen heroes.
    EXPECT_EQ(std::ranges::count_if(fighters, [](const auto& fighter) { return !fighter->isLord; }), 3);
}

TEST_F(LineupTest, ClosingTheLineupWindowCancelsALateBattleStart) {
    Start({ZhuGe, GuanYu});
    Open();
    server.DelayNextReply(ActionType::PveBattle, 0.3);
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    // Closes the window while the reply is still 0.3 seconds away. The request has been made by
    // then and does reach the server.
    View().ClickOnClose(nullptr);
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::PveBattle) == 1; }));
    // Longer than the delay, so the reply has arrived by the time the scene is checked.
    Seconds(1);
    EXPECT_EQ(Scenes::Current(), GameManager::MainSceneName);
}

TEST_F(LineupTest, LateLineupReplyDoesNotChangeTheChosenBattle) {
    Start({ZhuGe, GuanYu, HuangZhong});
    // Only the first request is delayed. The second window opens with its own reply, and the late
    // one arrives afterwards.
    server.DelayNextReply(ActionType::PveBattleZhenrongInfo, 0.3);
    ZhenRongWindow::Show(ConfigManager::battleConfig.GetConfigByID(1001));
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::PveBattleZhenrongInfo) == 1; }));
    Open(6011);  // the player has opened another battle meanwhile
    EXPECT_TRUE(Tap("黄忠"));
    // Lets the late reply arrive after the hero was chosen. If it were applied, the lineup would
    // be back to two heroes or the battle back to 1001.
    Seconds(1);
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::BossBattle) == 1; }));
    EXPECT_EQ(server.ReceivedRequests().back().parameters.Int("fCnt"), 3);
}

TEST_F(LineupTest, OnlyUnlockedBeastsCanBeChosenForTheLineup) {
    Start({ZhuGe, GuanYu});
    const auto& beasts = UserInfo::lordInfo->beastMap;
    (*beasts.Find(21))->UpdateInfo(5, 0);
    Open();
    const std::string power = View().powerNumLb->text;
    EXPECT_EQ(View().beastIcon->text, "朱");
    EXPECT_TRUE(Tap("神兽"));
    auto& beastList = *View().beastChooseWindow->itemList;
    ASSERT_EQ(beastList.Count(), 4);
    EXPECT_THAT(FindLayoutFaults(View().beastChooseWindow->gameObject), IsEmpty());
    Seconds(0.5f);
    SavePicture("beasts");
    // Rows count from 0. This beast is still locked, so the tap gives a toast and the window stays
    // open for the next choice.
    ClickListener::Of(beastList.RowObject(2))->Click();
    Frames();
    EXPECT_THAT(toasts, ElementsAre("主公等级达到20解锁该神兽!加油吧!"));
    ClickListener::Of(beastList.RowObject(1))->Click();
    EXPECT_FALSE(View().beastChooseWindow->IsShown());
    EXPECT_EQ(View().beastIcon->text, "白");
    EXPECT_EQ(UserInfo::pveZhenRong->CurChooseBeastTypeId, 21);
    // The window also opens for a lineup without a valid beast.
    UserInfo::pveZhenRong->CurChooseBeastTypeId = 0;
    // Setting the field doesn't redraw anything, so the view is told to read it again.
    View().UpdateChooseBeast();
    EXPECT_EQ(View().beastIcon->text, "＋");
    SavePicture("lineup without a beast");
}

namespace {

// Opens the lineup view for a plan of casts instead of a battle. It is Tracked itself, so its own
// methods can serve as the view's handlers.
class CastPlanTest : public LineupTest, public Tracked {
protected:
    void OpenWithPlan(int lordLevel = 40) {
        Start({ZhuGe, GuanYu, HuangZhong}, lordLevel);
        Open();  // so that the lineup is loaded
        View().Hide();
        // The heroes in the lineup are ZhuGe and GuanYu, in this order. HuangZhong is owned but
        // not chosen, so he has no part in the plan.
        View().ShowWithStrategy(plan, UserInfo::pveZhenRong, {this, &CastPlanTest::OnSave},
                                {this, &CastPlanTest::OnConfirm}, nullptr, true);
        Frames(2);
    }
    void OnSave(const ZhenRongView::Strategy& saved, const Handler<>& onSaved) {
        // Compares the pointers: the view must hand over the very plan it was given, not a copy.
        EXPECT_EQ(saved, plan);
        ++saves;
        // Reports success at once. The view waits for this before it goes on, for instance to the
        // confirmation after an automatic plan.
        onSaved();
    }
    void OnConfirm() { ++confirms; }
    std::vector<std::pair<int, int>> Casts() const {  // pairs of priority and hero type
        std::vector<std::pair<int, int>> casts;
        for (const auto& entry : plan->CastList()) {
            // Places without a usable cast are left out. Dividing the id by 10 gives the type, so
            // 1210 becomes 121.
            if (entry->Available()) casts.emplace_back(entry->Priority, entry->FighterId / 10);
        }
        return casts;
    }

    const ZhenRongView::Strategy plan = std::make_shared<BattleStrategy>();
    int saves = 0;
    int confirms = 0;
};

using Order = std::vector<std::pair<int, int>>;

}  // namespace

TEST_F(CastPlanTest, OnlyTheSaveButtonChangesTheCastOrder) {
    OpenWithPlan();
    EXPECT_TRUE(Tap("技能顺序"));
    StrategyWindow& editor = *View().StrategyWindow;
    ASSERT_TRUE(editor.IsShown());
    // Here the pairs mean a place in the plan and a row of the choice list. Row 0 is ZhuGe and row
    // 1 is GuanYu, as in the lineup.
    for (const auto& [place, hero] : Order{{1, 1}, {3, 0}, {8, 1}}) {
        EXPECT_TRUE(Tap("StrategyItem" + std::to_string(place)));
        if (place == 1) SavePicture("plan choices");
        ASSERT_TRUE(editor.skillChoiceList->Row(hero));
        // A held press only shows what the skill does.
        const glm::vec2 position = Ui::PositionOf(editor.skillChoiceList->RowObject(hero));
        Input::Press(position);
        Seconds(0.5f);
        Input::Release(position);
        // The list would have closed if the release had counted as a choice. The click that
        // follows does choose.
        ASSERT_TRUE(editor.skillChoiceList->IsActive());
        ClickListener::Of(editor.skillChoiceList->RowObject(hero))->Click();
        Frames();
    }
    EXPECT_THAT(FindLayoutFaults(editor.gameObject), IsEmpty());
    SavePicture("plan");
    EXPECT_TRUE(Tap("保存"));
    // Places left empty stay empty, and the same hero may stand in several places.
    EXPECT_EQ(Casts(), (Order{{1, GuanYu}, {3, ZhuGe}, {8, GuanYu}}));
    EXPECT_EQ(saves, 1);

    // Both rounds clear place 8. Cancelling comes first and must leave three casts, so that saving
    // then has something to remove and leaves two.
    for (const char* button : {"取消", "保存"}) {
        EXPECT_TRUE(Tap("技能顺序"));
        EXPECT_TRUE(Tap("StrategyItem8"));
        EXPECT_TRUE(Tap("清空此位"));
        EXPECT_TRUE(Tap(button));
        // The string_view makes this a comparison of texts. Two plain pointers would be compared
        // by address.
        EXPECT_EQ(Casts().size(), button == std::string_view("取消") ? 3u : 2u);
    }
    // One save from above and one from the loop, so cancelling never called OnSave.
    EXPECT_EQ(saves, 2);

    // A hero who leaves the lineup is removed from the automatic cast order.
    EXPECT_TRUE(Tap("关羽"));
    EXPECT_TRUE(Tap("技能顺序"));
    EXPECT_TRUE(Tap("保存"));
    // The hero who stays keeps place 3 and doesn't move up into the gap.
    EXPECT_EQ(Casts(), (Order{{3, ZhuGe}}));
}

TEST_F(CastPlanTest, IncompleteCastOrderCanBeFilledAutomatically) {
    OpenWithPlan();
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    EXPECT_TRUE(WaitFor("有上阵武将没有配置在技能顺序中,是否由系统自动配置?"));
    EXPECT_TRUE(Tap("取消"));
    // Declining the automatic plan opens the editor and doesn't confirm, so the player can fill
    // the plan himself.
    EXPECT_TRUE(View().StrategyWindow->IsShown());
    EXPECT_EQ(confirms, 0);
    View().StrategyWindow->Hide();
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    EXPECT_TRUE(Tap("确定"));
    // The automatic plan gives each hero one place, in the order of the lineup rather than of the
    // board.
    EXPECT_EQ(Casts(), (Order{{1, ZhuGe}, {2, GuanYu}}));
    EXPECT_EQ(saves, 1);
    EXPECT_EQ(confirms, 1);
    // The plan is complete now, so this tap confirms without a question and without another save.
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    EXPECT_EQ(confirms, 2);
}

TEST_F(CastPlanTest, CastOrderEditorNeedsHeroes) {
    OpenWithPlan();
    for (int i = 0; i < 2; ++i) {  // both heroes leave the lineup
        // The front slot is tapped both times, because the remaining hero moves up after the first
        // has left. The wait lets him get there.
        ClickListener::Of(View().shangzhenSlotList.front()->fighterItem->gameObject)->Click();
        Seconds(0.5f);
    }
    EXPECT_THAT(Board(), IsEmpty());
    EXPECT_TRUE(Tap("技能顺序"));
    EXPECT_THAT(toasts, ElementsAre("请先安排上阵武将"));
    EXPECT_FALSE(View().StrategyWindow->IsShown());
}

TEST_F(CastPlanTest, CastOrderEditorUnlocksAtTheRequiredLordLevel) {
    // One level below the required 12, the highest level at which the editor is still locked.
    OpenWithPlan(11);
    EXPECT_TRUE(Tap("技能顺序"));
    EXPECT_THAT(toasts, ElementsAre("需要主公达到12级，才能设置技能施放顺序，加油吧!"));
    // A lord who can't edit the plan isn't asked about it either, so even an empty plan is
    // confirmed at once.
    EXPECT_TRUE(Tap("ZhenRongConfirmBtn"));
    EXPECT_EQ(confirms, 1);
}
