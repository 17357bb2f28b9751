#include <gmock/gmock.h>

#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/special/DiffcultyChooseWindow.h"
#include "modes/special/SpecialBattleWindow.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

constexpr int Ticket = 311;

class SpecialBattleTest : public City {
protected:
    void Play(int level, const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            role.level = level;
            if (change) change(role);
        });
    }
    SpecialBattleWindow& Window() { return *Manager().Window<SpecialBattleWindow>(); }
    DiffcultyChooseWindow& Difficulties() { return *Manager().Window<DiffcultyChooseWindow>(); }
    void Open(UIType kind) {
        MainCityManager::Open(kind);
        ASSERT_TRUE(WaitFor([&] { return Window().IsShown(); }));
        Seconds(0.3f);
    }
    // The leaves that can be seen, by their signatures.
    std::vector<std::string> Leaves() {
        std::vector<std::string> seals;
        for (const SpecialBattleItem* item : Window().itemList)
            if (item->gameObject->IsActive()) seals.push_back(item->descLb->seal);
        return seals;
    }
    void ChooseFirst() {
        ASSERT_TRUE(Player::Tap(Window().itemList[0]->gameObject->name));
        ASSERT_TRUE(WaitFor([&] { return Difficulties().IsShown(); }));
        Seconds(0.3f);
    }
};

}  // namespace

TEST_F(SpecialBattleTest, EachKindHasItsOwnScreenOfToday) {
    Play(40);
    Open(UIType::WeaponBattle);
    SavePicture("weapon");
    EXPECT_GE(Leaves().size(), 2u);
    EXPECT_THAT(Leaves(), testing::Each("武器战"));
    EXPECT_TRUE(Sees("tieJiangPuBtn"));
    EXPECT_TRUE(Tap("close"));
    Open(UIType::BossBattle);
    SavePicture("boss");
    EXPECT_THAT(Leaves(), testing::Each("群雄战"));
    EXPECT_FALSE(Sees("tieJiangPuBtn"));
}

TEST_F(SpecialBattleTest, ADifficultyIsSweptOrFought) {
    Play(40, [](local_server::Role& role) { role.bag[Ticket] = 1; });
    Open(UIType::BossBattle);
    ChooseFirst();
    SavePicture("boss difficulty");
}
