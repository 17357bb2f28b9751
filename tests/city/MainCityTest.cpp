/*
 * Checks how the main city opens, layers and closes its windows, which window it shows after each
 * kind of scene, and how it starts battles and raises events. Tests about coming back set flags
 * and results on the shared GameManager, or a window type in _recoverUI, and then call Enter. This
 * order matters, since the city reads them on arrival and clears them, and a further Enter can
 * show that nothing is left over. Heard listeners record the events raised on the way. The last
 * fixture paints frames instead and measures how abruptly the picture changes.
 */
#include <gmock/gmock.h>

#include <set>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/ui/TipOption.h"
#include "battle/BattleResult.h"
#include "city/City.h"
#include "city/guide/GuideManager.h"
#include "city/signin/SighInWindow.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/city/GuideConfig.h"
#include "config/fighters/FighterConfig.h"
#include "game/GameManager.h"
#include "login/ads/AdInfo.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "platform/program/Program.h"
#include "platform/sdl/Snapshot.h"
#include "platform/services/Device.h"
#include "platform/services/Sound.h"
#include "platform/ui/TemplateCheck.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MainCityTest : public City {
protected:
    // Logs in without entering the city, so each test can prepare flags, listeners and tutorials
    // before its first Enter.
    void SetUp() override { StartLoggedIn(); }

    // Records the number in each event of a type; 0 if it has none.
    struct Heard : Tracked {
        std::vector<int> values;
        // Events raised before this registration are missed, so a listener has to exist before the
        // Enter or tap that it observes.
        explicit Heard(CustomEventType type) { EventManager::AddEventListener(type, {this, &Heard::OnEvent}); }
        // An event without a number still adds an entry, so the size of the list is the number of
        // events.
        void OnEvent(BaseEventBody& info) { values.push_back(info.eventData().Number().value_or(0)); }
    };
};

// Builds a battle that needs no entry in the configuration. GameManager keeps a pointer to such a
// battle, so the caller must hold it for as long as the city or a battle may use it.
BattleConfig Battle(BattleType type, BattleMode mode = BattleMode::Normal) {
    BattleConfig battle;
    battle.typeID = 1001;
    battle.battleType = type;
    battle.battleMode = mode;
    battle.sceneBg = "BossBg";
    return battle;
}

}  // namespace

TEST_F(MainCityTest, RepeatedTapsOnACloseButtonOpenNothingBehindTheWindow) {
    Enter();
    for (const UIType type : {UIType::SighInWindow, UIType::MainTask, UIType::Lottery, UIType::GetGoldWindow}) {
        SCOPED_TRACE(static_cast<int>(type));
        MainCityManager::Open(type);
        // Lets the window finish opening, so that the taps meet its close button.
        Seconds(1);
        // The first tap closes the window and the later ones land on whatever lies behind it. They
        // must neither open a building's window nor bring up a confirmation.
        TapRepeatedly("close");
        EXPECT_THAT(OpenWindows(), IsEmpty());
        EXPECT_FALSE(Sees("确定"));
    }
}

TEST_F(MainCityTest, EveryCityButtonAndBuildingOpensItsWindow) {
    Enter();
    SavePicture("city");
    EXPECT_THAT(FindLayoutFaults(UIRoot::Current()->gameObject), IsEmpty());
    EXPECT_EQ(Sound::Music(), "mainCityBGM");
    std::vector<MainCityManager::WindowEntry> all = Manager().menuButtons;
    all.insert(all.end(), Manager().buildingEntries.begin(), Manager().buildingEntries.end());
    std::set<std::string> names;
    for (const auto& [object, type, open] : all) {
        SCOPED_TRACE(object->name);
        // Tap finds a button by its name, so two buttons with one name would leave the second
        // untested.
        EXPECT_TRUE(names.insert(object->name).second);
        // The wait below accepts any toast, so one left from an earlier button would end it at
        // once.
        toasts.clear();
        EXPECT_TRUE(Tap(object->name));
        // The window object exists even if its feature is locked, which allows its layout to be
        // checked in both cases.
        FullScreenWindow* window = Manager().Window(type);
        ASSERT_TRUE(window);
        // A locked feature shows a toast instead of its window.
        EXPECT_TRUE(WaitFor([&] { return window->IsShown() || !toasts.empty(); }));
        EXPECT_THAT(FindLayoutFaults(window->gameObject), IsEmpty());
        // An open window would cover the next button.
        window->Hide();
    }
}

TEST_F(MainCityTest, CityWindowsAreReusedAfterLeavingTheCity) {
    Enter();
    SighInWindow* signIn = Manager().Window<SighInWindow>();
    Manager().Open(UIType::SettingWindow);
    const FullScreenWindow* settings = Manager().Window(UIType::SettingWindow);
    EXPECT_TRUE(settings->IsShown());

    // Leaving hides the open window and ends the city instance, but the window object lives on, so
    // the pointers taken above can still be used.
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
    EXPECT_FALSE(settings->IsShown());
    EXPECT_FALSE(MainCityManager::Instance());
    Enter();
    EXPECT_EQ(Manager().Window<SighInWindow>(), signIn);
    // The same object must hang in the layers of the new city, or it would be kept but not drawn
    // there.
    EXPECT_TRUE(signIn->gameObject->IsInSubtreeOf(Manager().layers[WindowLayer::BasePanel_4]->gameObject));
}

TEST_F(MainCityTest, ReopeningAWindowRestoresItsLayer) {
    Enter();
    const GameObject* window = Manager().Window(UIType::SettingWindow)->gameObject;
    // Passing a parent moves the window out of its usual layer. The later call without one has to
    // move it back, and neither call may list the window twice.
    Manager().Open(UIType::SettingWindow, Manager().topPanel());
    EXPECT_EQ(window->Parent(), Manager().topPanel()->gameObject);
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::SettingWindow));
    Manager().Open(UIType::SettingWindow);
    EXPECT_EQ(window->Parent(), Manager().layers[WindowLayer::BasePanel_4]->gameObject);
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::SettingWindow));
}

TEST_F(MainCityTest, LeavingABattleReopensTheWindowThatStartedTheBattle) {
    const BattleConfig chapter = Battle(BattleType::CommonBattle);
    struct WindowEntry {
        UIType left, opens;
    };
    // Boss and weapon battles share one window, so both lead to SpecialBattleWindow. BattleInfo is
    // the case where the city stays without a window.
    const WindowEntry entries[] = {
        {UIType::FighterList, UIType::FighterList},
        {UIType::LordBeastWindow, UIType::LordBeastWindow},
        {UIType::BossBattle, UIType::SpecialBattleWindow},
        {UIType::WeaponBattle, UIType::SpecialBattleWindow},
        {UIType::Arena, UIType::Arena},
        {UIType::Lottery, UIType::Lottery},
        {UIType::SurviveBattle, UIType::SurviveBattle},
        {UIType::GuardBattle, UIType::GuardBattle},
        {UIType::QunXiongWindow, UIType::QunXiongWindow},
        {UIType::FriendWindow, UIType::FriendWindow},
        {UIType::BattleInfo, UIType::None},
    };
    // Unlocks every feature in client and server.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(4, 0);
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        role.level = 48;
        role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
    });
    GameManager& manager = *GameManager::m_instance;
    Heard won(CustomEventType::SuccessFromPVE);
    for (const auto& [left, opens] : entries) {
        SCOPED_TRACE(WindowDefinitionOf(left).Name());
        MainCityManager::_recoverUI = left;
        // Each visit also looks like a victory in a chapter, which alone would open BattleChoose
        // and raise SuccessFromPVE. The window in _recoverUI has to take precedence over both.
        manager.leaveFromPVEBattle = true;
        manager.curBattleResult = BattleResult::Win;
        manager.curBattleConfig = &chapter;
        Enter();
        // The vector holds the type once, or nothing for None.
        const std::vector<UIType> expected(opens == UIType::None ? 0 : 1, opens);
        EXPECT_TRUE(WaitFor([&] { return OpenWindows() == expected; }));
        // Must be used up by the visit, or the next one would open the same window again.
        EXPECT_EQ(MainCityManager::_recoverUI, UIType::None);
    }
    // A later visit to the city must not report the last result as a victory in a chapter.
    Enter();
    EXPECT_THAT(OpenWindows(), IsEmpty());
    EXPECT_THAT(won.values, IsEmpty());
}

TEST_F(MainCityTest, CityOpensTheWindowThatMatchesThePreviousScene) {
    GameManager& manager = *GameManager::m_instance;
    const BattleConfig common = Battle(BattleType::CommonBattle), elite = Battle(BattleType::EliteBattle);
    // Sets what a finished battle leaves behind. The battle is taken by reference because its
    // address is stored, so a temporary must not be passed.
    const auto fight = [&](const BattleConfig& battle, BattleResult result) {
        manager.leaveFromPVEBattle = true;
        manager.curBattleConfig = &battle;
        manager.curBattleResult = result;
    };
    struct WindowEntry {
        const char* name;
        std::function<void()> leave;
        std::vector<UIType> opens;
        bool won = false;
    };
    // The steps run just before each visit, not when the table is built. Flags from one entry must
    // therefore be cleared by its visit, or they would change the window of the next.
    const WindowEntry entries[] = {
        {"a victory", [&] { fight(common, BattleResult::Win); }, {UIType::BattleChoose}, true},
        {"a defeat", [&] { fight(elite, BattleResult::Lose); }, {UIType::BattleChoose}},
        {"a hero's details",
         [&] {
             // Coming back to a hero replaces BattleChoose, but the victory is still reported.
             fight(common, BattleResult::Win);
             manager.JumpFromFighterDetail = true;
             manager.CurChooseFighter = UserInfo::enableFighterList.front();
         },
         {UIType::FighterList, UIType::FighterDetail},
         true},
        {"details without a hero",
         [&] {
             // The flag is set but no hero is chosen, so the city falls back to what a plain
             // defeat opens.
             fight(common, BattleResult::Lose);
             manager.JumpFromFighterDetail = true;
         },
         {UIType::BattleChoose}},
        {"the soul stones of a hero",
         [&] {
             fight(common, BattleResult::Lose);
             manager.JumpFromSoulStone = true;
             manager.CurChooseSoulFighterConfig = ConfigManager::fighterConfig.GetConfigByID(125);
         },
         {UIType::FighterList, UIType::SoulStoneWindow}},
        {"a draw", [&] { manager.backFromLotteryDraw = true; }, {UIType::Lottery}},
        {"a summon", [&] { manager.backFromSoulStone = true; }, {UIType::FighterList}},
        {"a mine",
         [&] {
             // Progress isn't reset between visits, so an entry added below this one would start
             // with these chapters unlocked.
             UserInfo::curCommonBattleProgressInfo->UpdateProgress(4, 0);  // unlocks the mines
             manager.backFromMineBattle = true;
         },
         {UIType::MineWorld}},
    };
    GuideManager::instance().Init({});  // no tutorials: they could open other windows
    Heard won(CustomEventType::SuccessFromPVE);
    for (const WindowEntry& visit : entries) {
        SCOPED_TRACE(visit.name);
        won.values.clear();
        visit.leave();
        Enter();
        EXPECT_TRUE(WaitFor([&] { return OpenWindows() == visit.opens; }));
        // The event may follow the windows by a frame, and a wrong one needs the same time to show
        // up.
        Frames(2);
        // One 1001 after a victory and an empty list otherwise, so a victory that is reported
        // twice fails as well.
        EXPECT_EQ(won.values, std::vector<int>(visit.won ? 1 : 0, common.typeID));
        // The visit has to drop the battle and the chosen hero, so that they can't influence a
        // later one.
        EXPECT_EQ(manager.curBattleConfig, nullptr);
        EXPECT_FALSE(manager.CurChooseFighter || manager.JumpFromSoulStone);
    }
}

TEST_F(MainCityTest, FirstCityVisitEventRepeatsOnlyWhileATutorialIsPending) {
    Heard greeted(CustomEventType::FirstTimeIntoTheGame);
    GuideManager::instance().Init({});
    GameManager::m_instance->firstIntoGame = true;
    Enter();
    EXPECT_EQ(greeted.values.size(), 1u);
    // Nothing is set in between, so this visit shows that the first one used up the flag.
    Enter();
    EXPECT_EQ(greeted.values.size(), 1u);
    // With tutorials pending the event is raised again, although firstIntoGame isn't set a second
    // time.
    GuideManager::instance().Init({2, 1});
    Enter();
    EXPECT_EQ(greeted.values.size(), 2u);
}

TEST_F(MainCityTest, ReturnFromTheLotteryRaisesAnEventOnlyForAPendingTutorial) {
    Heard lottery(CustomEventType::BackFromLottery), summon(CustomEventType::BackFromSoulSummon);
    GameManager& manager = *GameManager::m_instance;
    // Comes back once from a draw and once from a summon. The second after each visit leaves time
    // for an event that isn't raised at once.
    const auto comeBack = [&] {
        manager.backFromLotteryDraw = true;
        manager.lotteryCnt = 3;
        Enter();
        Seconds(1);
        manager.backFromSoulStone = true;
        manager.curSummonFighterTypeId = 121;
        Enter();
        Seconds(1);
        // The hero is cleared even if no tutorial is pending and no event was raised.
        EXPECT_EQ(manager.curSummonFighterTypeId, 0);
    };
    GuideManager::instance().Init({});
    comeBack();
    EXPECT_TRUE(lottery.values.empty() && summon.values.empty());

    // Gives each of the two return events a tutorial that waits for it.
    ConfigManager::triggerGuideData.LoadText(R"([{"typeID": 7, "triggerEvent": 10009, "guideSequence": "1"},
                                                 {"typeID": 8, "triggerEvent": 10010, "guideSequence": "1"}])");
    GuideManager::instance().Init({7, 8, 9});
    comeBack();
    // The number of draws and the summoned hero travel in the events. A single value in each list
    // also proves that the round without tutorials stayed silent.
    EXPECT_EQ(lottery.values, std::vector{3});
    EXPECT_EQ(summon.values, std::vector{121});
    // The manager is shared and outlasts a session, so logging out must remove its listeners, or
    // the next player would inherit them.
    GuideManager::OnLogOut();
    EXPECT_FALSE(GuideManager::instance().IsListening(CustomEventType::BackFromLottery));
}

TEST_F(MainCityTest, EachBattleTypeLoadsItsScene) {
    Enter();
    GameManager& manager = *GameManager::m_instance;
    struct WindowEntry {
        BattleConfig battle;
        const char* scene;
        const char* background;
        UIType comesBackTo;
    };
    BattleConfig unpainted = Battle(BattleType::CommonBattle);
    // No picture belongs to this name, so the battle has to fall back to BattleBg1.
    unpainted.sceneBg = "BattleBg999";
    // Empty names mean that no scene is loaded: a guard battle needs the tower defence mode, and
    // an offline arena battle isn't started this way. In the last column None means that the city
    // has no window to reopen.
    const WindowEntry entries[] = {
        {Battle(BattleType::CommonBattle), "Battle", "BossBg", UIType::None},
        {Battle(BattleType::EliteBattle), "Battle", "BossBg", UIType::None},
        {Battle(BattleType::WeaponBattle), "Battle", "BossBg", UIType::WeaponBattle},
        {Battle(BattleType::BossBattle), "BossBattle", "BossBg", UIType::BossBattle},
        {unpainted, "Battle", "BattleBg1", UIType::None},
        {Battle(BattleType::GuardBattle, BattleMode::TowerDefence), "TDBattle", "", UIType::GuardBattle},
        {Battle(BattleType::GuardBattle), "", "", UIType::None},
        {Battle(BattleType::OfflineArenaBattle, BattleMode::OfflineArena), "", "", UIType::None},
    };
    MainCityManager& city = Manager();  // null from the first battle on, since the city ends then
    for (const WindowEntry& visit : entries) {
        // Cleared before each battle, so that an empty name afterwards means that nothing was
        // loaded and not that a name was left over.
        manager.currentScene.clear();
        manager.addtiveScene.clear();
        MainCityManager::_recoverUI = UIType::None;
        city.GoToPveBattle(&visit.battle);
        // The battle is stored even if no scene is loaded for it.
        EXPECT_EQ(manager.curBattleConfig, &visit.battle);
        EXPECT_EQ(manager.currentScene, visit.scene);
        EXPECT_EQ(manager.addtiveScene, visit.background);
        EXPECT_EQ(MainCityManager::_recoverUI, visit.comesBackTo);
    }
}

TEST_F(MainCityTest, AnnouncementWindowLinksToTheCommunityGroup) {
    Enter();
    Heard closed(CustomEventType::CloseNoticeWindow);
    EXPECT_TRUE(Tap("公告"));
    EXPECT_TRUE(Sees("官方群号:100000"));
    EXPECT_TRUE(Sees("祝主公旗开得胜"));
    Seconds(0.5f);
    SavePicture("announcement");
    EXPECT_TRUE(Tap("加入群聊"));
    EXPECT_EQ(Device::OpenedAddresses().size(), 1u);
    EXPECT_THAT(toasts, IsEmpty());
    Device::SetHooks({.openAddress = [](const std::string&) { return false; }});  // the phone has no browser
    EXPECT_TRUE(Tap("加入群聊"));
    // The hooks belong to Device as a whole, so they are put back right after the tap and don't
    // reach later tests.
    Device::SetHooks({});
    EXPECT_TRUE(WaitFor("网页打不开，请在QQ中搜索群号加入"));
    EXPECT_TRUE(Tap("close"));
    // The event for the closed window may come a frame after the tap.
    Frames(2);
    EXPECT_EQ(closed.values.size(), 1u);
    EXPECT_THAT(OpenWindows(), IsEmpty());
}

TEST_F(MainCityTest, BundleOfAllHeroesCanBeBoughtOnce) {
    Enter();
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GetLimitBagInfo) == 1; }));
    EXPECT_TRUE(Tap("全武将"));
    EXPECT_TRUE(WaitFor("充值100元"));
    EXPECT_TRUE(Sees("武将升星飚不停"));
    SavePicture("all heroes");
    // Some heroes must be missing at first, or the wait for equal sizes would succeed without a
    // purchase.
    EXPECT_LT(UserInfo::enableFighterList.size(), UserInfo::allFighterMap.size());
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([] { return UserInfo::enableFighterList.size() == UserInfo::allFighterMap.size(); }));
    EXPECT_EQ(CountRequests(ActionType::GetNewOrder), 1);
    // The button's red dot has to equal the sum over all heroes, including the new ones, so it
    // must be recounted after the purchase.
    int waiting = 0;
    for (const auto& fighter : UserInfo::enableFighterList) waiting += fighter->GetNotifyNum();
    EXPECT_EQ(RedDotCount("fighterBtn"), waiting);
    ExpectTheServersBag();      // the bundle sends soul stones for known heroes by mail, so the bag doesn't change
    EXPECT_TRUE(Tap("close"));  // closes the charge window, which opens after a payment
    // Removes toasts from the purchase, so that the wait ends with the refusal of the second one.
    toasts.clear();
    EXPECT_TRUE(Tap("全武将"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_EQ(toasts.back(), "全武将礼包购买次数已达上限,无法购买");
}

TEST_F(MainCityTest, VideoButtonHasARedDotWhileRewardedVideosAreLeft) {
    Enter();
    const GameObject* button = GameObject::Find("ADTaskBtn");
    // Searches again on each call, because the red dot comes and goes under a button that stays.
    const auto isMarked = [&] { return button->FindInSubtree<NotifyView>() != nullptr; };
    EXPECT_TRUE(isMarked());
    // Far more than a day allows. Only the client's data changes, and the button looks at it again
    // when the event below arrives.
    UserInfo::AdData->AdDataMap.Find("广告任务")->TodayWatchCnt = 1000;
    EventManager::DispatchSimpleEvent(CustomEventType::WatchAdTaskSuccess);
    EXPECT_FALSE(isMarked());
    EXPECT_TRUE(button->IsActive());
}

// Starts from City directly, because BeginAsConqueror begins the session itself and the login in
// MainCityTest would come first.
class CityWindowsTest : public City {};

TEST_F(CityWindowsTest, CityWindowsFadeInAndOut) {
    BeginAsConqueror();
    Snapshot picture(64, 36);
    picture.EnablePictureCache(1 << 20);
    std::vector<uint8_t> before;
    // Runs some frames and returns the largest average change of a pixel between two of them, from 0 to 255.
    const auto largestStep = [&](int frames) {
        double largest = 0;
        for (int i = 0; i < frames; ++i) {
            Frames(1);
            picture.Paint(Program::Draw);
            const std::vector<uint8_t>& now = picture.Bytes();
            double step = 0;
            // Adds up the differences of all bytes, which are divided by their number below: a
            // quarter of the bytes changing by 60 gives 15. The very first frame has nothing to
            // compare with and counts as 0.
            for (size_t byte = 0; byte < before.size(); ++byte) step += std::abs(now[byte] - before[byte]);
            largest = std::max(largest, step / static_cast<double>(now.size()));
            before = now;
        }
        return largest;
    };
    // Fills the first picture and lets the city settle, so that its own arrival isn't blamed on
    // the first window.
    largestStep(30);
    constexpr double Limit = 15;  // fading windows reach 12; one that vanishes at once changes the picture by over 30
    std::vector<MainCityManager::WindowEntry> all = Manager().menuButtons;
    all.insert(all.end(), Manager().buildingEntries.begin(), Manager().buildingEntries.end());
    for (const MainCityManager::WindowEntry& entry : all) {
        const std::string& name = entry.object->name;
        FullScreenWindow* window = Manager().Window(entry.type);
        ASSERT_TRUE(window);
        entry.OpenWindow();
        // Long enough to include the whole opening, since a jump in any single frame has to be
        // caught.
        const double opening = largestStep(25);
        EXPECT_LT(opening, Limit) << name;
        // A window that never opened would pass the limit easily, so it must really be shown.
        EXPECT_TRUE(window->IsShown()) << name;
        window->Hide();
        // The fade has to end within these frames, or the rest of it would be measured with the
        // next window.
        const double closing = largestStep(14);
        EXPECT_LT(closing, Limit) << name;
    }
}
