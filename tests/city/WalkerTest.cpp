/*
 * Puts a logged-in player into his city with two captured lords and checks that their figures
 * walk, answer taps and vanish once freed. SetUp changes the server's world first, then fetches
 * the slave list and only then enters the city, so the list is on the client by that time. Names
 * and walkers share their order: walker 0 is names[0], walker 1 is names[1], and the tests depend
 * on it.
 */
#include <gmock/gmock.h>

#include "Lords.h"
#include "city/City.h"
#include "city/walkers/CityWalkers.h"
#include "city/walkers/MainCityTourist.h"
#include "player/UserInfo.h"
#include "replies/Friends.h"
#include "replies/Slaves.h"
#include "social/friends/FriendManager.h"
#include "social/friends/FriendSlaveWindow.h"

using testing::IsEmpty;

namespace {

// Two NPC lords are the player's slaves and walk through his city.
class WalkerTest : public City {
protected:
    void SetUp() override {
        StartLoggedIn();
        server.EditWorld([&](local_server::World& world) {
            local_server::Role& role = *world.FindRole(UserInfo::nickname);
            for (local_server::Role& lord : NpcLords(world)) {
                if (names.size() == 2) break;
                names.push_back(lord.nickname);
                lord.Of<local_server::Slaves>().masterId = role.id;
                role.Of<local_server::Friends>().friendIds.push_back(lord.id);
                role.Of<local_server::Slaves>().list.push_back({.roleId = lord.id, .captureTime = world.Now()});
            }
        });
        UserInfo::friendManager->SendSlaverListReq(nullptr);
        ASSERT_TRUE(WaitFor([] { return UserInfo::friendManager->slaverListModel.slavers.size() == 2; }));
        Enter();
    }
    static const std::vector<MainCityTourist*>& Walkers() { return FindComponent<CityWalkers>()->GetTourists(); }
    static void TapWalker(size_t index) { ClickListener::Of(Walkers()[index]->gameObject)->Click(); }

    std::vector<std::string> names;
};

}  // namespace

TEST_F(WalkerTest, SlavesWalkSeparateCityStreetsAndReactToTaps) {
    ASSERT_EQ(Walkers().size(), 2u);
    EXPECT_TRUE(Sees(names[0]));
    EXPECT_TRUE(Sees(names[1]));
    const glm::vec3 before = Walkers()[0]->gameObject->localPosition;
    EXPECT_TRUE(WaitFor([&] { return Walkers()[0]->gameObject->localPosition != before; }, 60));
    SavePicture("walkers");
    // The streets lie on either side of x = 0: the first walker keeps to negative values and the
    // second to positive ones.
    EXPECT_LT(Walkers()[0]->gameObject->localPosition.x, 0);
    EXPECT_GT(Walkers()[1]->gameObject->localPosition.x, 0);
    EXPECT_TRUE(Tap("walker"));
    EXPECT_TRUE(WaitFor("压榨"));
}

// A tapped slave turns to the player before his window opens.
TEST_F(WalkerTest, OnlyTheLastTapOpensAWindow) {
    TapWalker(0);
    Seconds(0.2f);
    TapWalker(1);
    ASSERT_TRUE(WaitFor("压榨"));
    // The reference is used again after the window is closed, so the window object has to outlive
    // its closing.
    const auto& window = *Manager().Window<FriendSlaveWindow>();
    EXPECT_EQ(window.nickNameLb->text, names[1]);
    Seconds(2);
    // One request after two more seconds proves that the first tap was dropped, not just delayed.
    EXPECT_EQ(CountRequests(ActionType::ShowSlaveFriendInfo), 1);
    ASSERT_TRUE(Tap("close"));

    TapWalker(0);
    ASSERT_TRUE(Tap("signBtn") && WaitFor("每日签到"));
    Seconds(2);
    EXPECT_FALSE(window.IsShown());
}

TEST_F(WalkerTest, FreedSlaveDisappearsFromTheCity) {
    const int id = Walkers()[0]->slaveId;
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.Of<local_server::Slaves>().list.clear(); });
    // Both are freed on the server, but just the tapped one leaves the city, so names[1] is still
    // seen.
    TapWalker(0);
    EXPECT_TRUE(WaitFor("该好友不是你的奴隶"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(Sees(names[0]));
    EXPECT_TRUE(Sees(names[1]));
    EXPECT_FALSE(Exists(Walkers()[0]));
    EXPECT_FALSE(UserInfo::friendManager->GetSlaverBySlaverId(id));
}
