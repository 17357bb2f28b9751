#include <gmock/gmock.h>

#include "city/City.h"
#include "modes/guard/GuardBattleWindow1.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Guard.h"

using testing::ElementsAre;

namespace {

class GuardLobbyTest : public City {
protected:
    void Play(int level, const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            role.level = level;
            if (change) change(role);
        });
    }
    void Open() {
        MainCityManager::Open(UIType::GuardBattle);
        ASSERT_TRUE(WaitFor([&] { return Manager().Window<GuardBattleWindow1>()->IsShown(); }));
        Seconds(0.3f);
    }
};

}  // namespace

TEST_F(GuardLobbyTest, TheNextBeaconCallsForHelp) {
    Play(40);
    Open();
    SavePicture("guard");
    EXPECT_TRUE(Sees("guardConfirmBtn1"));
}
