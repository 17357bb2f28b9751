/*
 * Gives the player and the NPC lords a name of twelve characters, walks through the windows that
 * show names, and looks for places where the name is cut off or too small. The walk is a single
 * path through the city, so each step relies on the one before.
 */
#include "Lords.h"
#include "city/City.h"
#include "platform/ui/TemplateCheck.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"

// Names of twelve characters must be legible in every window. (Names may have up to 31.)
class LongNamesTest : public City {
protected:
    static constexpr const char* Name = "诸葛南宫慕容司马欧阳上官";

    void SetUp() override {
        BeginAsConqueror();
        server.EditWorld([](local_server::World& world) {
            for (local_server::Role& lord : local_server::NpcLords(world)) lord.nickname = Name;
            world.accounts.front().roles.front().nickname = Name;
        });
        // The edit reaches just the server's world, so the client's own copy of the name is set as
        // well.
        UserInfo::nickname = Name;
        Enter();
    }
};

TEST_F(LongNamesTest, PlayerNamesOfTwelveCharactersAreLegibleInAllWindows) {
    struct Step {
        const char* tap;
        const char* appears;
    };
    // A step often waits for what the next one taps: {"close", "rankBtn"} closes a window until
    // rankBtn is visible, and then {"rankBtn", ...} taps it. New steps must fit in between.
    constexpr Step WindowEntry[] = {
        {"arenaArea", "我的名次"}, {"fightBtn", "confirmFightBtn"},
        {"close", "arenaRankBtn"}, {"arenaRankBtn", "排行"},
        {"close", "arenaRankBtn"}, {"close", "rankBtn"},
        {"rankBtn", "我的名次"},   {"close", "friendBtn"},
        {"friendBtn", "我的阵容"}, {"申请", "同意"},
        {"添加", "换一批"},        {"好友", "刷新"},
        {"close", "gangArea"},     {"gangArea", "桃园结义"},
        {"close", "QunXiongArea"}, {"QunXiongArea", "俸禄"},
        {"排行", "我的名次"},      {"close", "俸禄"},
        {"close", "lordBtn"},      {"lordBtn", "close"},
    };
    int picture = 0;
    for (const Step& step : WindowEntry) {
        ASSERT_TRUE(Tap(step.tap)) << step.tap;
        ASSERT_TRUE(WaitFor(step.appears)) << step.appears;
        Seconds(0.7f);
        SavePicture("long names " + std::to_string(++picture));
        // A fault in one window doesn't stop the walk, so one run reports them all. Faults that
        // don't concern the name are ignored here.
        for (const std::string& fault : FindLayoutFaults(UIRoot::Current()->gameObject)) {
            const bool isCut = fault.starts_with("cut off") || fault.starts_with("too small");
            EXPECT_FALSE(isCut && fault.find(Name) != std::string::npos) << fault;
        }
    }
}
