#include <gmock/gmock.h>

#include "app/ui/RewardView.h"
#include "city/City.h"
#include "city/chests/ChestWindow.h"
#include "config/ConfigManager.h"
#include "config/economy/ChestConfig.h"
#include "game/GameManager.h"
#include "platform/ui/TemplateCheck.h"
#include "player/UserInfo.h"

using testing::IsEmpty;

namespace {

constexpr int GoldChest = 315, GoldKey = 318;

class ChestTest : public City {
protected:
    void SetUp() override {
        StartLoggedIn([](local_server::Role& role) {
            role.GainItem(GoldChest, 2);
            role.GainItem(GoldKey, 1);
        });
        Enter();
        ASSERT_TRUE(Tap("chestBtn"));
        ASSERT_TRUE(Tap("rightChest"));  // the golden chest
        Seconds(0.5f);
    }
    // How many of each possible prize are in the bag.
    static std::vector<int> Prizes() {
        std::vector<int> counts;
        for (const ChestItem& item : ConfigManager::chestConfig.GetConfigByID(GoldChest)->itemList) {
            counts.push_back(UserInfo::GetItemNum(item.itemId));
        }
        return counts;
    }
};

}  // namespace

TEST_F(ChestTest, OpeningAChestCostsAKeyAndGivesAPrize) {
    EXPECT_THAT(FindLayoutFaults(Manager().Window<ChestWindow>()->gameObject), IsEmpty());
    SavePicture("chest");
    const std::vector<int> before = Prizes();
    EXPECT_TRUE(Tap("openBtn"));
    EXPECT_TRUE(WaitFor([&] { return Prizes() != before; }));
    EXPECT_EQ(UserInfo::GetItemNum(GoldChest), 1);
    EXPECT_EQ(UserInfo::GetItemNum(GoldKey), 0);
    EXPECT_FALSE(Sees("开 启"));
    Seconds(3.3f);
    SavePicture("chest drawing");
    EXPECT_TRUE(WaitFor("收下"));
    SavePicture("chest won");
    TapTwiceInPlace("收下");
    EXPECT_FALSE(Sees("确定"));

    // Without a key, the chest stays closed and the game offers to buy one.
    const int diamonds = UserInfo::diamondNum();
    EXPECT_TRUE(Tap("openBtn"));
    EXPECT_TRUE(Sees("是否要花费10钻石购买金钥匙?"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("购买成功"));
    EXPECT_EQ(UserInfo::GetItemNum(GoldKey), 1);
    EXPECT_EQ(UserInfo::GetItemNum(GoldChest), 1);
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 10);
    EXPECT_TRUE(Tap("leftChest"));  // the player has no chest of this kind
    Seconds(0.5f);
    SavePicture("no chest");
}

TEST_F(ChestTest, ChestPrizeIsKeptIfTheDrawAnimationIsInterrupted) {
    const std::vector<int> before = Prizes();
    server.BreakNextReply(ActionType::ChestInfo);  // the reply with the new counts is lost
    EXPECT_TRUE(Tap("openBtn"));
    EXPECT_TRUE(WaitFor([&] { return Prizes() != before; }));
    Seconds(1);
    EXPECT_FALSE(Sees("开 启"));  // the button is hidden while the animation of the draw runs
    const std::vector<int> won = Prizes();
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
    Frames(2);
    Enter();
    EXPECT_EQ(Prizes(), won);
    Seconds(9);
    EXPECT_THAT(OpenWindows(), IsEmpty());
    EXPECT_TRUE(Tap("chestBtn"));
    EXPECT_TRUE(WaitFor("开 启"));
}
