/*
 * Checks how won battles unlock parts of the game, how the city shows what is locked, and how
 * dragging moves the city's camera. The first three tests set the progress through
 * UserInfo::curCommonBattleProgressInfo and then ask NewFeatureOpenManager, the city's objects or
 * the toasts what is open. Where the progress changes while the city is shown, Enter is called
 * again before the buildings are looked at. The camera test sends touches through Input and
 * compares the camera's x with the two limit objects.
 */
#include "city/City.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "platform/scene/Camera.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"

class FeatureTest : public City {
protected:
    void SetUp() override { StartLoggedIn(); }
    // The visible variant of a building in the city: "open" or "closed".
    static std::string BuildingState(const std::string& house) {
        std::string look;
        // Joins the names of the active children, so a house that shows both variants or none
        // gives a text that equals neither "open" nor "closed".
        for (const GameObject* walls : GameObject::Find(house)->Children())
            if (walls->ActiveSelf()) look += walls->name;
        return look;
    }
};

TEST_F(FeatureTest, FeatureUnlocksWhenItsRequiredBattleIsWon) {
    // needBattleProgress is chapter * 1000 + battle: progress (2, 3) opens 2003 but not 2004. 404
    // must stay closed although it is smaller than 2003, so comparing the plain numbers wouldn't
    // do. Types 0 and 7 aren't listed and count as open.
    ConfigManager::newFeatureOpenConfig.LoadText(R"([
        {"featureType": 1, "needBattleProgress": 2003, "notOpenTips": "第二章第3关"},
        {"featureType": 2, "needBattleProgress": 2004}, {"featureType": 3, "needBattleProgress": 1010},
        {"featureType": 4, "needBattleProgress": 404}, {"featureType": 5, "needBattleProgress": 10001}])");
    const auto isOpen = [](int type) { return NewFeatureOpenManager::IsFeatureOpen(static_cast<FeatureType>(type)); };
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 3);
    EXPECT_TRUE(isOpen(0) && isOpen(1) && isOpen(3) && isOpen(7));
    EXPECT_FALSE(isOpen(2) || isOpen(4));
    EXPECT_EQ(NewFeatureOpenManager::GetFeatureNotOpenTips(FeatureType::Arena), "第二章第3关");
    EXPECT_EQ(NewFeatureOpenManager::GetFeatureNotOpenTips(FeatureType::Gang), "");
    // Battle -1 counts 2004 as won too, although -1 is less than 4.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, -1);
    EXPECT_TRUE(isOpen(2));
    EXPECT_FALSE(isOpen(4));
}

TEST_F(FeatureTest, LockedFeaturesHaveClosedBuildingsAndPaleButtons) {
    Enter();
    EXPECT_EQ(BuildingState("arenaArea"), "closed");
    EXPECT_EQ(BuildingState("mailArea"), "open");
    const auto isPale = [](const char* slip) { return GameObject::Find(slip)->Get<Widget>()->Alpha() < 1; };
    EXPECT_TRUE(isPale("friendBtn") && isPale("ZhenFaBtn"));
    EXPECT_FALSE(isPale("bagBtn"));
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 1);
    Enter();
    EXPECT_EQ(BuildingState("arenaArea"), "open");
    EXPECT_EQ(BuildingState("gangArea"), "closed");
    EXPECT_FALSE(isPale("friendBtn"));
    EXPECT_TRUE(isPale("ZhenFaBtn"));
}

TEST_F(FeatureTest, WeaponBattlesOpenBeforeBossBattles) {
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(1, 9);
    Enter();
    MainCityManager::Open(UIType::BossBattle);
    Frames(2);
    // Compares the whole list, so a second toast would fail as well.
    EXPECT_EQ(toasts, std::vector<std::string>{"通关第二章第4关后开启首领"});
    MainCityManager::Open(UIType::WeaponBattle);
    EXPECT_TRUE(WaitFor("tieJiangPuBtn"));
}

TEST_F(FeatureTest, CityCameraFollowsDragsUpToTheCityLimits) {
    Enter();
    ASSERT_TRUE(WaitFor([] { return !Input::HitTest({-100, 250}); }));  // pending requests block taps
    const GameObject* camera = Camera::Main()->gameObject;
    const float left = GameObject::Find("cameraLeft")->Position().x,
                right = GameObject::Find("cameraRight")->Position().x;
    Input::Drag({-100, 250}, {-60, 250});
    const float moved = camera->Position().x;
    // The city follows the finger: dragging it 40 to the right moves the camera left.
    EXPECT_LT(moved, 0);
    EXPECT_GT(moved, left);
    Seconds(0.5f);
    EXPECT_LT(camera->Position().x, moved);  // the view glides on after the drag

    Input::Press({-100, 250});
    Input::Move({0, 250});
    const float turned = camera->Position().x;
    Input::Move({-40, 250});  // the finger turns back, still right of its starting point
    const float resting = camera->Position().x;
    EXPECT_GT(resting, turned);
    Seconds(0.3f);
    Input::Release({-40, 250});
    Seconds(0.5f);
    EXPECT_EQ(camera->Position().x, resting);  // no inertia after the finger has stopped

    Input::Drag({-400, 250}, {400, 250});
    EXPECT_EQ(camera->Position().x, left);
    // Two drags, as the way from the left limit to the right one may be longer than one drag.
    Input::Drag({400, 250}, {-400, 250});
    Input::Drag({400, 250}, {-400, 250});
    Seconds(1);
    EXPECT_EQ(camera->Position().x, right);
}
