#include <gmock/gmock.h>

#include "ChangedTables.h"
#include "city/City.h"
#include "platform/ui/TemplateCheck.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/formation/JiBanView.h"

namespace {

// Tables with at least one row more than each window shows with the shipped tables.
const std::vector<ChangedTables::Change>& NextSeason() {
    using Tables = ChangedTables;
    static const std::vector<Tables::Change> changes{
        Tables::Row("bossBattleConfig", "5",
                    R"("typeId": 5, "strengthCost": 10, "desc": "孙策横扫江东，锐不可当。", "icon": "hero131",
                    "bgTex": "battleBg144", "awardList": "301,320,331,332,333", "battleConfigId1": 7011)"),
        Tables::Row("guardBattleConfig", "6",
                    R"("typeId": 6, "battleConfigId": 8001, "diffculty": 0, "desc": "城外又起狼烟。",
                    "awardList": "320,331,421,422,424,333")"),
        Tables::Row("QunXiongScoreDailyReward", "0", R"("RequireScore": 0, "Awards": "1000,4000;1001,5;311,2;331,3")"),
        {"ChestConfig", "]",
         R"(, {\"itemId\": 331, \"count\": 77, \"ratio\": 1}, {\"itemId\": 332, \"count\": 88, \"ratio\": 90000000})"},
        {"ActivityTaskConfig", R"(1000,16000;320,4)", "331,1;332,2;333,3;"},
        {"QunXiongStageConfig", R"(3, "EveryDayAward": "1000,5000)", "1"},
        {"dailyTaskConfig", R"(在竞技场挑战3次)", "无论胜负，只要不是与自己的盟友切磋，"},
        Tables::Row("SurviveStageConfig", "8", R"("stageID": 8, "title": "江夏城", "icon": "ss1")"),
        {"JiBanConfig", R"(125,126")", "123,124,"},
        {"TextConfig", R"("},
"2002")",
         R"(\n每日可多领一份体力\n招募武将时多得一枚魂石\n可随时重置阵法)"},
    };
    return changes;
}

class MoreRowsTest : ChangedTables, public City {
protected:
    MoreRowsTest() : ChangedTables(NextSeason()) {}
};

}  // namespace

// The last row in each window can be reached, tapped and claimed.
TEST_F(MoreRowsTest, RowsAddedToTheTablesAreReachableInTheirWindows) {
    struct Case {
        const char* name;
        std::vector<std::string> taps;  // widgets to tap, starting in the city or in `window`
        std::string seen;
        UIType window = UIType::None;
    };
    const std::vector<Case> cases{
        {"boss battles", {}, "SpecialBattleItem5", UIType::BossBattle},
        {"a boss battle", {"SpecialBattleItem5"}, "今日次数", UIType::BossBattle},
        {"guard battles", {"GuardItem6"}, "曹军水陆并进直逼江陵，撑过八波方有生机。", UIType::GuardBattle},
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
    server.Edit([&](local_server::World& world) { daysToSunday = (10 - world.Today() % 7) % 7; });
    TurnClocks(daysToSunday * 86400 + 12 * 3600);
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        Enter();
        if (one.window != UIType::None) MainCityManager::Open(one.window);
        Seconds(0.5f);
        for (const std::string& tap : one.taps) {
            EXPECT_TRUE(Tap(tap)) << tap;
            Seconds(0.5f);
        }
        EXPECT_TRUE(WaitFor(one.seen)) << one.seen;
        Seconds(0.5f);
        SavePicture(std::string("more ") + one.name);
        for (const std::string& fault : CheckLook(UIRoot::Current()->gameObject))
            EXPECT_TRUE(fault.ends_with("cover each other")) << fault;  // allowed: a window covers the city behind it
    }

    Enter();
    const auto lineup = std::make_shared<ZhenRongInfo>();
    for (const auto& hero : UserInfo::enableFighterList) lineup->UpFighter(hero);
    MainCityManager::Open<JiBanView>(lineup);
    Seconds(0.5f);
    SavePicture("more heroes of a bond");
    const auto& bonds = *MainCityManager::Window<JiBanView>()->ItemTable;
    int most = 0;
    for (const JiBanItem* bond : bonds.gameObject->GetAllBelow<JiBanItem>())
        most = std::max(most, bond->fighters->Count());
    EXPECT_EQ(most, 6);
}
