/*
 * Runs the game frame by frame and checks what GameManager does with scene changes, the quit
 * dialog, the loading mask, sound and logout. Each test first calls one of the fixture's start
 * methods, because GameManager::m_instance and the interface are used right after it. Many effects
 * show up only in later frames, so the tests let frames or seconds pass, or wait for a condition,
 * between an action and its check.
 */
#include <gmock/gmock.h>

#include "Game.h"
#include "app/EventManager.h"
#include "app/sound/BGMManager.h"
#include "app/ui/NetLoadingMask.h"
#include "app/ui/TipOption.h"
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "game/GameManager.h"
#include "net/ActionType.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Sound.h"
#include "platform/ui/Input.h"
#include "platform/ui/Ui.h"

using testing::ElementsAre;

static const SceneTemplate room("Room", [] { UIRoot::Create(); });
// The named object lets a test see whether this scene is loaded on top of another one.
static const SceneTemplate ground("Ground", [] { GameObject::Create("ground"); });

class GameManagerTest : public Game {};

TEST_F(GameManagerTest, LogoScreenContinuesToTheLogin) {
    Start();
    EXPECT_TRUE(WaitFor("群英录"));
    EXPECT_TRUE(Device::KeepsScreenOn());
    Seconds(1.8f);
    SavePicture("Logo");
    EXPECT_TRUE(WaitForScene("Loading"));
    // currentScene already names the destination while the loading screen is still shown.
    EXPECT_EQ(GameManager::m_instance->currentScene, GameManager::LoginSceneName);
}

TEST_F(GameManagerTest, EverySceneChangeGoesThroughTheLoadingScreen) {
    StartEmpty();
    GameManager& manager = *GameManager::m_instance;
    // The second scene is loaded in addition to the first, so the object of "Ground" must exist
    // once "Room" is reached.
    manager.GoScene("Room", "Ground");
    Frames();
    EXPECT_EQ(Scenes::Current(), "Loading");
    Frames(4);
    SavePicture("Loading");
    ASSERT_TRUE(WaitForScene("Room"));
    EXPECT_TRUE(GameObject::Find("ground"));
    // The name is cleared after use. Otherwise the next GoScene would bring "Ground" along again,
    // which the change to "Empty" checks.
    EXPECT_EQ(manager.addtiveScene, "");
    manager.GoScene("Empty");
    ASSERT_TRUE(WaitForScene("Empty"));
    EXPECT_FALSE(GameObject::Find("ground"));
    // Going back leads to "Room", not to the loading screen that was shown in between.
    manager.GoBackScene();
    EXPECT_TRUE(WaitForScene("Room"));
}

TEST_F(GameManagerTest, BackKeyOpensTheQuitDialogAndClosesItAgain) {
    StartEmpty();
    // Time stays paused for the whole test, so the dialog has to open and close without it.
    Time::Pause();
    // Holds the key, releases it and tells whether the dialog is visible afterwards. A long hold
    // must count as one press: if it repeated, the dialog could toggle several times within the
    // 3.5 seconds.
    const auto press = [&](float seconds) {
        Device::SetBackKeyHeld(true);
        Seconds(seconds);
        Device::SetBackKeyHeld(false);
        Frames();
        return Sees("是否确定退出游戏?");
    };
    EXPECT_TRUE(press(3.5f));
    EXPECT_FALSE(press(3.5f));
    EXPECT_TRUE(press(0.1f));
    // The dialog was opened twice by now, yet only one exists, so closed dialogs don't pile up.
    EXPECT_EQ(FindComponents<TipOption>(true).size(), 1u);
    EXPECT_TRUE(Tap("取消"));
    EXPECT_FALSE(Sees("是否确定退出游戏?"));
    // This opens the same question as the back key. Nothing ends until the answer is tapped.
    GameManager::m_instance->exit();
    Frames();
    EXPECT_FALSE(Device::IsQuitRequested());
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(Device::IsQuitRequested());
}

// The player can answer the question at any time, and doesn't type behind it.
TEST_F(GameManagerTest, QuitDialogLiesInFrontOfTheLoadingMaskAndSurvivesSceneChanges) {
    StartEmpty();
    TextInput* input = nullptr;
    World::Build([&] { input = Layout(*UIRoot::Current()->gameObject).Input("说点什么", 300); });
    // The field has the focus before the dialog opens, so the typed "x" would land in it if the
    // dialog didn't take the input away.
    input->SetFocus(true);
    GameManager& manager = *GameManager::m_instance;
    manager.OnDravikRequest(Net::Status::eStartRequest);
    Frames(3);
    manager.exit();
    Input::Type("x");
    EXPECT_EQ(input->text, "");
    manager.GoScene("Room");
    Frames(3);
    EXPECT_EQ(Scenes::Current(), "Loading");
    SavePicture("Quit while loading");
    ASSERT_TRUE(WaitForScene("Room"));
    EXPECT_TRUE(Sees("是否确定退出游戏?"));
    // A new request brings up the mask while the dialog is already open. The tap on the button
    // must still reach the dialog.
    manager.OnDravikRequest(Net::Status::eStartRequest);
    Frames(3);
    EXPECT_TRUE(Tap("取消"));
    EXPECT_FALSE(Sees("是否确定退出游戏?"));
}

TEST_F(GameManagerTest, CloseButtonOfTheWindowAsksOnceBeforeTheGameEnds) {
    StartEmpty();
    Device::RequestClose();
    Frames();
    EXPECT_TRUE(Sees("是否确定退出游戏?"));
    EXPECT_FALSE(Device::IsQuitRequested());
    // A second close request while the question is open counts as a yes, so the window can be
    // closed without tapping a button.
    Device::RequestClose();
    Frames();
    EXPECT_TRUE(Device::IsQuitRequested());
}

TEST_F(GameManagerTest, SeveralPendingRequestsRaiseTheLoadingEventOnce) {
    struct Subscriber : Tracked {
        // Both handlers write into one list, so the checks cover the order of the events as well
        // as their number.
        std::vector<std::string> received;
        void OnLoading(BaseEventBody&) { received.push_back("loading"); }
        void OnEnd(BaseEventBody&) { received.push_back("end"); }
    } subscriber;
    StartEmpty();
    EventManager::AddEventListener(CustomEventType::Net_Loading, {&subscriber, &Subscriber::OnLoading});
    EventManager::AddEventListener(CustomEventType::Net_LoadEnd, {&subscriber, &Subscriber::OnEnd});
    GameManager& manager = *GameManager::m_instance;
    Frames(3);
    EXPECT_THAT(subscriber.received, ElementsAre());
    manager.OnDravikRequest(Net::Status::eStartRequest);
    manager.OnDravikRequest(Net::Status::eStartRequest);
    Frames(3);
    EXPECT_THAT(subscriber.received, ElementsAre("loading"));
    manager.OnDravikRequest(Net::Status::eEndRequest);
    Frames(3);
    manager.OnDravikRequest(Net::Status::eEndRequest);  // end of a request that didn't block taps
    Frames(3);
    // The two starts raised one loading event, but each end raised its own. A listener therefore
    // can't match the events in pairs and has to accept an end without a loading event before it.
    EXPECT_THAT(subscriber.received, ElementsAre("loading", "end", "end"));
}

// Taps are blocked until the last reply has arrived: the item counts in a late reply could undo a purchase made before.
TEST_F(GameManagerTest, TapsAreBlockedUntilTheLastPendingReplyArrives) {
    StartLoggedIn();
    const auto shelters = [] { return FindComponents<NetLoadingMask>().front()->clickShelter->IsActive(); };
    // Requests from the login may still block taps. Without this wait, the mask seen below could
    // belong to them.
    ASSERT_TRUE(WaitFor([&] { return !shelters(); }));
    // The request that is sent first is answered last, so the replies arrive in the reverse order.
    server.DelayNextReply(ActionType::VipInfo, 0.3);
    Tracked owner;
    bool slow = false, fast = false;
    Net::Send(ActionType::VipInfo, {&owner, [&](ActionResult*) { slow = true; }});
    Net::Send(ActionType::GetLimitBagInfo, {&owner, [&](ActionResult*) { fast = true; }});
    ASSERT_TRUE(WaitFor([&] { return fast; }));
    Frames(2);
    // Proves that the first reply is still pending, otherwise the next check would say nothing
    // about it.
    EXPECT_FALSE(slow);
    EXPECT_TRUE(shelters());
    ASSERT_TRUE(WaitFor([&] { return slow; }, 600));
    Frames(2);
    EXPECT_FALSE(shelters());
}

TEST_F(GameManagerTest, LogoutUnblocksTapsDespitePendingReplies) {
    StartLoggedIn();
    const auto shelters = [] { return FindComponents<NetLoadingMask>().front()->clickShelter->IsActive(); };
    // The delay is long enough that the reply is still pending when the logout comes, so only the
    // logout can remove the mask.
    server.DelayNextReply(ActionType::VipInfo, 60);
    Net::Send(ActionType::VipInfo);
    ASSERT_TRUE(WaitFor(shelters));
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLogOutSuccess);
    EXPECT_TRUE(WaitFor([&] { return !shelters(); }, 2));
}

TEST_F(GameManagerTest, SoundSwitchIsSavedAndMutesMusicAndInterface) {
    StartEmpty();
    EXPECT_EQ(Preferences::Int("SoundSwitch"), 1);
    BGMManager::Instance()->PlayBGM("mainCityBGM");
    // An unknown name leaves the current music playing. The third call then asks for what already
    // plays and doesn't start it anew, which is why the name appears once.
    BGMManager::Instance()->PlayBGM("nothing");
    BGMManager::Instance()->PlayBGM("mainCityBGM");
    EXPECT_THAT(Sound::PlayedNames(), testing::Contains("mainCityBGM").Times(1));
    EXPECT_EQ(Sound::Music(), "mainCityBGM");
    GameManager::m_instance->SoundSwith(false);
    EXPECT_TRUE(Sound::IsMusicMuted());
    EXPECT_EQ(Sound::InterfaceVolume(), 0);
    // Reads the switch again as at a start of the game. Mute would be false afterwards if the
    // change hadn't been saved.
    GameManager::m_instance->InitSound();
    EXPECT_TRUE(GameManager::m_instance->Mute);
}

TEST_F(GameManagerTest, AppStoreLogoutResetsPlayerStateAndOpensTheLogin) {
    StartEmpty();
    GameManager& manager = *GameManager::m_instance;
    // Each of these values differs from the one expected after the logout, so a field that isn't
    // reset shows up.
    manager.lotteryCnt = 3;
    manager.curChoosedPage = 2;
    manager.curBattleResult = BattleResult::Win;
    manager.mineRobItem = {{1000, 5, 5}};
    BattleManager::CachedBattleSpeedLevel = BattleSpeedLevel::VeryFast;
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLogOutSuccess);
    EXPECT_TRUE(manager.IsLogOut);
    EXPECT_EQ(manager.lotteryCnt, 0);
    EXPECT_EQ(manager.curChoosedPage, -1);
    EXPECT_EQ(manager.curBattleResult, BattleResult::Lose);
    EXPECT_EQ(BattleManager::CachedBattleSpeedLevel, BattleSpeedLevel::Normal);
    // This list isn't part of the reset and keeps its entry over the logout.
    EXPECT_EQ(manager.mineRobItem.size(), 1u);
    EXPECT_EQ(manager.currentScene, GameManager::LoginSceneName);
}
