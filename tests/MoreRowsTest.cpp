/*
 * Opens game windows on config tables that were given extra rows, and checks that the added
 * content shows up and is laid out properly. The changed tables are handed over first, then one
 * player is used for a list of cases. A case enters the city, opens a window if it names one, taps
 * its way in and waits for a text, then takes a picture and checks the layout. The test ends with
 * a lineup of the enabled heroes, to see the longest bond.
 */
#include <gmock/gmock.h>

#include "ChangedTables.h"
#include "city/City.h"
#include "platform/ui/TemplateCheck.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/formation/JiBanView.h"

namespace {

// Tables with at least one row or list entry more than each window shows with the shipped tables.
const std::vector<ChangedTables::Change> LongerTables{
    {"bossBattleConfig",
     "5",
     {{"typeId", "5"},
      {"strengthCost", "10"},
      {"desc", "孙策横扫江东，锐不可当。"},
      {"icon", "hero131"},
      {"bgTex", "battleBg144"},
      {"awardList", "301,320,331,332,333"},
      {"battleConfigId1", "7011"}}},
    {"guardBattleConfig",
     "6",
     {{"typeId", "6"},
      {"battleConfigId", "8001"},
      {"diffculty", "0"},
      {"desc", "城外又起狼烟。"},
      {"awardList", "320,331,421,422,424,333"}}},
    {"QunXiongScoreDailyReward", "0", {{"RequireScore", "0"}, {"Awards", "1000,4000;1001,5;311,2;331,3"}}},
    // The shipped chests have eight possible prizes. The last one here is drawn almost always.
    {"ChestConfig",
     "316",
     {{"items", R"([{"itemId": 1000, "count": 8000, "ratio": 1}, {"itemId": 421, "count": 4, "ratio": 1},
                    {"itemId": 422, "count": 4, "ratio": 1}, {"itemId": 423, "count": 4, "ratio": 1},
                    {"itemId": 424, "count": 3, "ratio": 1}, {"itemId": 300, "count": 5, "ratio": 1},
                    {"itemId": 441, "count": 6, "ratio": 1}, {"itemId": 442, "count": 6, "ratio": 1},
                    {"itemId": 331, "count": 77, "ratio": 1}, {"itemId": 332, "count": 88, "ratio": 90000000}])"}}},
    {"ActivityTaskConfig", "501", {{"RewardItemList", "331,1;332,2;333,3;1000,16000;320,4"}}},
    {"QunXiongStageConfig", "1", {{"StarToNextStage", "13"}}},
    {"dailyTaskConfig", "1031", {{"desc", "无论胜负，只要不是与自己的盟友切磋，在竞技场挑战3次"}}},
    {"SurviveStageConfig", "8", {{"stageID", "8"}, {"title", "江夏城"}, {"icon", "ss1"}}},
    {"JiBanConfig", "2", {{"RequireFighterList", "121,122,123,124,125,126"}}},
    {"TextConfig",  // the benefits of the first VIP level
     "2001",
     {{"textContent",
       "人人皆可享有\n每个精英关卡每天可重置1次\n最多同时占领2座矿产\n最多拥有2名奴隶\n每日可多领一份体力\n"
       "招募武将时多得一枚魂石\n可随时重置阵法"}}},
};

// ChangedTables has to stay the first base: bases are constructed in the order listed and
// destroyed in reverse, so the tables are changed before City is set up and outlive it.
class MoreRowsTest : ChangedTables, public City {
protected:
    MoreRowsTest() : ChangedTables(LongerTables) {}
};

}  // namespace

// The last row in each window can be reached, tapped and claimed.
TEST_F(MoreRowsTest, RowsAddedToTheTablesAreReachableInTheirWindows) {
    // `window` comes last and has a default, so cases that start from a button in the city can
    // leave it out.
    struct Case {
        const char* name;
        std::vector<std::string> taps;  // widgets to tap, starting in the city or in `window`
        std::string expectedText;
        UIType window = UIType::None;
    };
    // Many expected texts come from the changed rows. For example, "88" is the count of the tenth
    // chest prize, whose ratio of 90000000 stands against nine prizes of 1 each, and "16000" is
    // the fourth reward of task 501.
    const std::vector<Case> cases{
        {"boss battles", {}, "SpecialBattleItem5", UIType::BossBattle},
        {"a boss battle", {"SpecialBattleItem5"}, "今日次数", UIType::BossBattle},
        {"guard battles", {"GuardItem6"}, "曹军水陆并进直逼夏口，撑过八波方有生机。", UIType::GuardBattle},
        {"stars of an office", {}, "胜利积分+15", UIType::QunXiongWindow},
        {"daily league rewards", {"每日积分"}, "领 取", UIType::QunXiongWindow},
        {"a daily league reward", {"每日积分", "领 取"}, "每日积分奖励", UIType::QunXiongWindow},
        {"prizes of a chest", {"chestBtn", "leftChest"}, "88"},
        {"a prize of a chest", {"chestBtn", "leftChest", "openBtn"}, "培元丹 X88"},
        {"rewards of a goal", {"activityBtn", "建功立业"}, "16000"},
        {"benefits of a VIP level", {"vipBtn", "preVipBtn", "preVipBtn"}, "可随时重置阵法"},
        {"islands", {}, "江夏城", UIType::SurviveBattle},
        {"a long task", {}, "切磋武艺", UIType::DailyTask},
    };
    BeginAsConqueror();
    int daysToSunday = 0;  // all boss battles are open on Sundays
    // A day number that leaves 3 when divided by 7 is a Sunday. A remainder of 3 gives 7 % 7 = 0
    // days to wait, 5 gives 5, and 0 gives 10 % 7 = 3.
    server.EditWorld([&](local_server::World& world) { daysToSunday = (10 - world.Today() % 7) % 7; });
    // Noon keeps the whole run on that Sunday, far from either midnight.
    SetClocks(daysToSunday * 86400 + 12 * 3600);
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        Enter();
        if (one.window != UIType::None) MainCityManager::Open(one.window);
        Seconds(0.5f);
        for (const std::string& tap : one.taps) {
            // A failed tap is only recorded, so the later cases still run and the picture shows
            // where this one got stuck.
            EXPECT_TRUE(Tap(tap)) << tap;
            Seconds(0.5f);
        }
        EXPECT_TRUE(WaitFor(one.expectedText)) << one.expectedText;
        Seconds(0.5f);
        SavePicture(std::string("more ") + one.name);
        for (const std::string& fault : FindLayoutFaults(UIRoot::Current()->gameObject))
            EXPECT_TRUE(fault.ends_with("cover each other")) << fault;  // allowed: a window covers the city behind it
    }

    Enter();
    // With every enabled hero in the lineup, the view has bonds to list, among them the one that
    // the tables lengthened.
    const auto lineup = std::make_shared<ZhenRongInfo>();
    for (const auto& hero : UserInfo::enableFighterList) lineup->UpFighter(hero);
    MainCityManager::Open<JiBanView>(lineup);
    Seconds(0.5f);
    SavePicture("more heroes of a bond");
    const auto& bonds = *MainCityManager::Window<JiBanView>()->ItemTable;
    // The bonds differ in length, so only the longest is compared. Bond 2 was given the six heroes
    // 121 to 126.
    int maxCount = 0;
    for (const JiBanItem* bond : bonds.gameObject->FindAllInSubtree<JiBanItem>())
        maxCount = std::max(maxCount, bond->fighters->Count());
    EXPECT_EQ(maxCount, 6);
}
