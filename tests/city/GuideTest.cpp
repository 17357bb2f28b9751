/*
 * Runs tutorials in the city and checks which taps they let through, when they start, wait, are
 * skipped or end, and what is reported to the server. GuideManager holds the pending tutorials and
 * starts one when its trigger event is dispatched; GuideViewManager has the current step, whose
 * shelter blocks taps outside the highlighted area. Many tests load small tables of their own,
 * pass the pending ids to Init, enter the city and dispatch the event, in this order. Others use
 * the game's tables, several with a role prepared on the local server. The last two tests play
 * dialogues without a tutorial.
 */
#include <gmock/gmock.h>

#include <limits>
#include <set>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/ui/TipOption.h"
#include "city/City.h"
#include "city/guide/DialogueManager.h"
#include "city/guide/GuideClickShelter.h"
#include "city/guide/GuideCondition.h"
#include "city/guide/GuideManager.h"
#include "city/guide/GuideView.h"
#include "city/guide/GuideViewManager.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/LotteryWindow.h"
#include "config/ConfigManager.h"
#include "config/city/GuideConfig.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "net/Net.h"
#include "platform/program/Program.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Time.h"
#include "platform/ui/Input.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TemplateCheck.h"
#include "platform/ui/UIRoot.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterDetailWindow.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Lottery.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GuideTest : public City {
protected:
    void SetUp() override { StartLoggedIn(); }

    // Enters the city with the tutorials of this test in place of the game's.
    void Enter(const std::string& triggers, const std::string& steps, const std::vector<int>& pending) {
        // The tables are in place before Init gets the ids that refer to them. A pending id just
        // makes its tutorial wait for the event. This overload hides City::Enter, so tests that
        // keep the game's tables have to write City::Enter() in full.
        ConfigManager::triggerGuideData.LoadText(triggers);
        ConfigManager::guideConfig.LoadText(steps);
        GuideManager::instance().Init(pending);
        City::Enter();
    }
    static bool IsInGuide() { return GuideManager::instance().IsInGuide(); }
    // Null while there is no GuideView. IsTextShown allows for that, so it can be passed to
    // WaitFor before a tutorial has shown a step.
    static const GuideView* Bubble() { return FindComponent<GuideView>(); }
    static bool IsTextShown() { return Bubble() && Bubble()->viewObj->IsActive(); }
    // True if the tutorial doesn't block taps.
    static bool IsFree() { return !GuideViewManager::curGuideView()->clickShelter->IsActive(); }
    // True if the text lies on one of the window's widgets of this type.
    template <class T>
    static bool Covers(const Component* window) {
        // The areas are looked up by object in this list, so the speech and the window's widgets
        // of type T have to be visible when this is called.
        const std::vector<Ui::VisibleWidget> all = Ui::VisibleWidgets();
        const auto area = [&](const GameObject* object) {
            return std::ranges::find(all, object, [](const auto& each) { return each.widget->gameObject; })
                ->VisibleArea();
        };
        const auto words = area(Bubble()->speech->gameObject);
        const auto widgets = window->gameObject->FindAllInSubtree<T>();
        // Without this check a window that has no such widgets would pass as uncovered.
        EXPECT_FALSE(widgets.empty());
        return std::ranges::any_of(widgets, [&](const T* widget) {
            const auto its = area(widget->gameObject);
            // The comparisons are strict, so rectangles that merely touch don't overlap: for a
            // widget from x 0 to 10 and words from 10 to 20, 10 > 10 is false.
            return its.min.x < words.max.x && its.max.x > words.min.x && its.min.y < words.max.y &&
                   its.max.y > words.min.y;
        });
    }
    // Names of the objects other than the target that a tap in the highlighted area reaches.
    static std::set<std::string> FindReachableBesidesTarget(const GameObject* target) {
        const GuideClickShelter::Area light = GuideViewManager::curGuideView()->clickShelter->GetHighlightedArea();
        std::set<std::string> names;
        constexpr int Steps = 24;
        for (int x = 0; x <= Steps; ++x) {
            for (int y = 0; y <= Steps; ++y) {
                // Maps the grid of 25 x 25 points to offsets from -1 to 1: step 0 is one edge of
                // the light, 12 its middle and 24 the other edge. The casts keep the division from
                // dropping the fractions.
                const glm::vec2 offset(static_cast<float>(x) / Steps * 2 - 1, static_cast<float>(y) / Steps * 2 - 1);
                const GameObject* hit = Input::HitTest(light.center + light.halfSize * offset);
                if (!hit) {
                    // No widget is hit, so the tap would go through to the city behind.
                    names.insert("scene");
                } else if (!hit->IsInSubtreeOf(target) && !hit->FindInAncestors<GuideClickShelter>()) {
                    // Parts of the target are meant to be hit, and the shelter swallows taps. What
                    // remains would react in place of the target.
                    names.insert(hit->name);
                }
            }
        }
        return names;
    }
    // Closes the screens that show a hero won in the lottery. The tutorial only goes on afterwards.
    static void CloseWonHero() {
        // The results are ignored, as the buttons are absent unless a hero was just won. The
        // caller repeats this while it waits for the next step.
        for (const char* button : {"HeroConfirmBtn", "LotteryReturnBtn"}) UiDriver::Tap(button);
    }
};

// Two steps that many tests share. Step 1 has no target and is completed by a tap on the shelter
// (completeCondition 1); step 2 highlights signBtn and is completed by a tap on it
// (completeCondition 2).
constexpr const char* Signing = R"([
    {"typeId": 1, "triggerScene": "MainCity", "prefabName": "GuideDialog", "fullBlack": 1, "completeCondition": 1,
     "dialogueName": "黄月英", "iconName": "HuangYueYing", "dialog": "主公，该签到了。"},
    {"typeId": 2, "triggerScene": "MainCity", "prefabName": "GuideArrow", "targetName": "signBtn", "fullBlack": 1,
     "completeCondition": 2, "dialogueName": "a", "iconName": "Lord", "dialog": "点这里。"}])";

}  // namespace

TEST_F(GuideTest, TutorialAllowsTapsOnlyOnItsHighlightedTarget) {
    // Step 77 isn't in the table, so the tutorial has to pass from step 1 to step 2 without it.
    // Event 10006 is FirstTimeIntoTheGame; entering the city alone starts nothing.
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1,77,2"}])", Signing, {5});
    EXPECT_FALSE(IsInGuide());
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(WaitFor("主公，该签到了。"));
    Seconds(1);
    SavePicture("guide words");
    // signBtn is the target of the next step, but during step 1 it is blocked like the rest.
    EXPECT_FALSE(UiDriver::Tap("signBtn"));
    EXPECT_THAT(FindLayoutFaults(Bubble()->gameObject), IsEmpty());
    EXPECT_TRUE(Tap("shelter"));

    EXPECT_TRUE(WaitFor([] { return Sees("点这里。") && IsTextShown(); }));
    EXPECT_TRUE(Sees("云长"));
    Seconds(1);
    SavePicture("guide arrow");
    EXPECT_FALSE(UiDriver::Tap("fighterBtn"));
    EXPECT_TRUE(UiDriver::Tap("signBtn"));
    // The same tap completes the step and reaches the button, so the window opens.
    EXPECT_TRUE(WaitFor([&] { return OpenWindows() == std::vector{UIType::SighInWindow}; }));
    EXPECT_FALSE(IsInGuide());
    EXPECT_TRUE(IsFree());
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GuideComplete) == 1; }));
    // The tutorial has stopped listening, so a second event of this kind wouldn't start it again.
    EXPECT_FALSE(GuideManager::instance().IsListening(CustomEventType::FirstTimeIntoTheGame));
}

TEST_F(GuideTest, TutorialMovesTheCameraToItsTargetBuilding) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1"}])",
          R"([{"typeId": 1, "triggerScene": "MainCity", "prefabName": "GuideCamera", "targetName": "mailArea",
               "fullBlack": 1, "completeCondition": 2, "dialogueName": "黄月英", "iconName": "HuangYueYing",
               "dialog": "有信来了，[FFD67A]去驿站看看[-]。"}])",
          {5});
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(WaitFor(IsTextShown));
    // The text comes after the camera's move: when it shows, the view has already left x = 0, to
    // which it returns at the end.
    EXPECT_GT(Camera::Main()->gameObject->Position().x, 1);
    Seconds(1);
    SavePicture("guide house");
    EXPECT_TRUE(Tap("mailArea"));
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::Mail));
    EXPECT_FALSE(IsInGuide());
    Seconds(1);
    EXPECT_NEAR(Camera::Main()->gameObject->Position().x, 0, 0.01f);  // the city doesn't stay pushed aside
}

TEST_F(GuideTest, TutorialNeverBlocksTapsForMoreThanAFewSeconds) {
    // insert(1, ...) puts steps 3 and 4 directly behind the opening bracket of Signing, so the
    // added text ends with a comma. Tutorial 5 begins with a step whose target is missing, 6 ends
    // with a step that waits for event 10011 (NextUIOpen), and 7 is there to be triggered while 6
    // runs.
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "3,1"},
              {"typeID": 6, "triggerEvent": 10002, "guideSequence": "2,4"},
              {"typeID": 7, "triggerEvent": 10005, "guideSequence": "2"}])",
          std::string(Signing).insert(1, R"(
              {"typeId": 3, "triggerScene": "MainCity", "prefabName": "GuideArrow", "targetName": "nowhere",
               "completeCondition": 2, "pauseTime": 1},
              {"typeId": 4, "triggerScene": "MainCity", "prefabName": "GuideDialog", "triggerType": 2,
               "triggerEvent": 10011, "completeCondition": 1},)"),
          {5, 6, 7});
    // A step whose target doesn't exist is skipped.
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(IsInGuide());
    // Taps stay possible while the target is being looked for, although the tutorial is running.
    // Step 1 must follow within 4 seconds.
    EXPECT_TRUE(IsFree());
    EXPECT_TRUE(WaitFor(IsTextShown, 4));
    // A tap on the shelter is ignored if it comes too soon after the text has appeared, hence the
    // pauses of 1.1 seconds before such taps in these tests.
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    EXPECT_FALSE(IsInGuide());
    EXPECT_TRUE(IsFree());

    // A dialog hides the tutorial until it is closed. A step that waits for a window to open stops blocking taps after
    // a few seconds.
    EventManager::DispatchSimpleEvent(CustomEventType::CompleteMission);
    EXPECT_TRUE(WaitFor(IsTextShown));
    TipOption::ShowMessage("先看这个", nullptr);
    Seconds(1);
    EXPECT_FALSE(IsTextShown());
    EXPECT_TRUE(Tap("确定"));
    // The same step comes back after the dialog: its target signBtn is tapped next.
    EXPECT_TRUE(WaitFor(IsTextShown));
    EXPECT_TRUE(Tap("signBtn"));
    // Step 4 is waiting for its event now. It blocks taps at first and has freed them 4 seconds
    // later, while the tutorial goes on running.
    EXPECT_FALSE(IsFree());
    Seconds(4);
    EXPECT_TRUE(IsFree());
    EXPECT_TRUE(IsInGuide());
    EventManager::DispatchSimpleEvent(CustomEventType::LordReachTargetLevel);  // no effect: another tutorial is running
    // The ignored event doesn't use up tutorial 7, which still waits for the next one.
    EXPECT_TRUE(GuideManager::instance().IsListening(CustomEventType::LordReachTargetLevel));
    EventManager::DispatchSimpleEvent(CustomEventType::NextUIOpen);
    EXPECT_TRUE(WaitFor(IsTextShown));
    EXPECT_TRUE(Tap("shelter"));
    EXPECT_TRUE(IsInGuide());  // the tap was ignored: it came too soon to have read the text
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    EXPECT_FALSE(IsInGuide());
}

TEST_F(GuideTest, LogoutEndsTheRunningTutorial) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1,2"}])",
          R"([{"typeId": 1, "triggerScene": "MainCity", "prefabName": "GuideDialog", "pauseTime": 1,
               "completeCondition": 1, "dialog": "等一等"},
              {"typeId": 2, "triggerScene": "MainCity", "prefabName": "GuideDialog", "completeCondition": 1}])",
          {5});
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(WaitFor(IsTextShown));
    // pauseTime stops the game's time during step 1. Leaving has to start it again, or the next
    // login would begin with stopped time.
    EXPECT_TRUE(Time::IsPaused());
    GameManager::m_instance->ClearInfoLeave();
    EXPECT_FALSE(Time::IsPaused());
    EXPECT_FALSE(IsInGuide());
    EXPECT_EQ(GuideViewManager::curInfo, nullptr);
    ASSERT_TRUE(WaitFor("加入群聊"));
    LogIn("子龙");
    City::Enter();
    Seconds(1);
    // Neither the interrupted step 1 nor the outstanding step 2 may turn up after the next login.
    EXPECT_FALSE(IsTextShown());
}

TEST_F(GuideTest, TutorialStartsOnItsEventWithTheRequiredParameter) {
    // Counts GuideEnd. A tutorial that had steps to show raises it at its end; one without steps
    // doesn't.
    struct Ends : Tracked {
        int count = 0;
        void OnEvent(BaseEventBody&) { ++count; }
    } ends;
    EventManager::AddEventListener(CustomEventType::GuideEnd, {&ends, &Ends::OnEvent});
    // Tutorial 18 needs the parameter 1020. Tutorial 6 accepts other parameters too, but its step
    // 9 isn't in Signing, which leaves it without steps. Id 404 has no entry in the table and must
    // not disturb the others.
    Enter(R"([{"typeID": 18, "triggerEvent": 10001, "needEventParam": 1, "triggerEventParam": 1020,
               "guideSequence": "1"},
              {"typeID": 6, "triggerEvent": 10001, "guideSequence": "9"}])",
          Signing, {18, 6, 404});
    EXPECT_FALSE(GuideManager::instance().IsNoobGuideOver());
    // 18 is pending from Init already. Adding it again must not lead to a second run: GuideEnd is
    // counted once below.
    GuideManager::instance().AddTriggerGuide(18);
    EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, 1019);
    EXPECT_FALSE(IsInGuide());  // a tutorial without steps ends at once
    Frames(2);
    EXPECT_EQ(ends.count, 0);
    // 1019 isn't the parameter that 18 needs, so 18 goes on waiting.
    EXPECT_TRUE(GuideManager::instance().IsListening(CustomEventType::SuccessFromPVE));
    EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, 1020);
    EXPECT_TRUE(IsInGuide());
    EXPECT_TRUE(WaitFor(IsTextShown));
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    Frames(2);
    EXPECT_EQ(ends.count, 1);
    EXPECT_TRUE(GuideManager::instance().IsNoobGuideOver());
}

// For every tutorial that the server starts: each target can be found and tapped, and nothing blocks the screen
// afterwards.
TEST_F(GuideTest, EveryShippedTutorialCanBeCompleted) {
    std::vector<int> listed;
    for (const auto& [id, guide] : ConfigManager::triggerGuideData.ConfigMap()) {
        // The tutorial of the ambush runs in a battle; BattleFlowTest checks it.
        const bool isOfCity = guide.triggerEvent != CustomEventType::Ambush_Coming;
        // Takes the tutorials that are both in the client's table and in the server's list.
        if (isOfCity && local_server::AllGuides().contains(id)) listed.push_back(id);
    }
    // With an empty list the loop below would pass without checking a thing.
    EXPECT_GT(listed.size(), 5u);
    LogIn("子龙", [](local_server::Role& role) {
        // This state meets the needs of the tutorials. The one about pills, for example, starts
        // only with item 331 in the bag and a hero below the lord's level: here there are five
        // pills, and the heroes are at level 5 under a lord at 6.
        role.Of<local_server::Chapters>().common = {.chapter = 1, .index = 4};
        role.level = 6;
        role.bag[331] = 5;
        for (local_server::Hero& hero : role.heroes) hero.level = 5;  // so that skills can be upgraded
    });
    for (const int id : listed) {
        const GuideTriggerInfo& guide = *ConfigManager::triggerGuideData.GetConfigByID(id);
        SCOPED_TRACE(id);
        // The reward dialog of a pending reply would cover the next tutorial's target.
        ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
        // One tutorial per round, since several share a trigger event such as SuccessFromPVE and
        // would compete for it.
        GuideManager::instance().Init({id});
        City::Enter();
        if (guide.triggerEvent ==
            CustomEventType::FighterPutOnAllEquip) {  // this event is only raised in the hero's window
            MainCityManager::Open<FighterDetailWindow>(UserInfo::enableFighterList.front(), false);
        }
        // A tutorial that follows a victory may have a step that closes the map of battles, which
        // is skipped while no map is open. Opening the map makes that step appear.
        if (guide.triggerEvent == CustomEventType::SuccessFromPVE) MainCityManager::Open(UIType::BattleChoose);
        EventManager::DispatchSimpleEvent(guide.triggerEvent, guide.triggerEventParam);
        for (const int step : guide.guideSequence) {
            SCOPED_TRACE(step);
            const GuideInfo& info = *ConfigManager::guideConfig.GetConfigByID(step);
            // Compares the entries themselves, so the steps have to appear in the order of the
            // sequence, and one that was skipped makes this wait fail. The screens of a won hero
            // are closed on each attempt, as they hold up the next step.
            ASSERT_TRUE(WaitFor([&] {
                CloseWonHero();
                return GuideViewManager::curInfo == &info && IsTextShown();
            }));
            Seconds(1.1f);
            SavePicture("guide " + std::to_string(step));
            // The heroes must stay visible when the player is told to start the battle, so the
            // text may not lie on their slots.
            if (info.targetName == "BattleInfoGoBtn") {
                EXPECT_FALSE(Covers<FighterBriefSlot>(MainCityManager::Window<BattleInfoWindow>()));
            }
            if (info.targetName == "LotteryCloseBtn") {  // the won hero covered the hall's titles until now
                EXPECT_FALSE(Covers<VerticalText>(MainCityManager::Window<LotteryWindow>()));
            }
            // A step without a target is completed by a tap on the shelter. For the others
            // GetTargetName gives the object that suits the player's present state, such as the
            // item of a hero who is really there.
            const std::string target = info.targetName.empty() ? "shelter" : GuideCondition::GetTargetName(info);
            const GameObject* object = GameObject::Find(target);
            ASSERT_TRUE(object);
            // The part that listens for clicks may lie inside the target or around it; the inner
            // one is preferred.
            const auto* clickListener = object->FindInSubtree<ClickListener>();
            if (!clickListener) clickListener = object->FindInAncestors<ClickListener>();
            // Buildings have no widget and steps without a target have nothing to highlight, so
            // both are left out. For the rest, nothing but the target may react inside the light.
            if (clickListener && clickListener->Get<Widget>() && !info.targetName.empty()) {
                EXPECT_THAT(FindReachableBesidesTarget(clickListener->gameObject), IsEmpty()) << target;
            }
            // Looks the object up anew on each attempt, as the windows may still be changing, and
            // repeats until a tap gets through.
            EXPECT_TRUE(WaitFor([&] {
                const GameObject* found = GameObject::Find(target);
                const auto* listener = found ? found->FindInSubtree<ClickListener>() : nullptr;
                // Buildings have no widget, so the driver taps them by name.
                return listener && listener->Get<Widget>() ? Input::Tap(listener->gameObject) : UiDriver::Tap(target);
            }));
        }
        EXPECT_FALSE(IsInGuide());
        // Taps may stay blocked for a moment after the last step, but not beyond 4 seconds.
        EXPECT_TRUE(WaitFor(IsFree, 4));
    }
}

// The light of a button includes its badge, which is drawn beyond its edge.
TEST_F(GuideTest, TutorialHighlightIncludesTheRedDotOfItsTarget) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "2"}])", Signing, {5});
    // The dot has to be there before the tutorial starts, or the light could be measured without
    // it.
    ASSERT_TRUE(WaitFor([] { return RedDotCount("signBtn") > 0; }));
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    ASSERT_TRUE(WaitFor(IsTextShown));
    const GuideClickShelter::Area light = GuideViewManager::curGuideView()->clickShelter->GetHighlightedArea();
    const GameObject* button = GameObject::Find("signBtn");
    const auto* badge = button->FindInSubtree<NotifyView>();
    ASSERT_TRUE(badge);
    // 0.4 of the size is a little less than half, so the light may cut off a thin rim of the
    // badge: for a badge 30 wide, it has to reach 12 of the 15 to the right of the middle.
    const glm::vec2 corner = Ui::PositionOf(badge->gameObject) + badge->Get<Widget>()->size * 0.4f;
    EXPECT_GE(light.center.x + light.halfSize.x, corner.x);
    EXPECT_GE(light.center.y + light.halfSize.y, corner.y);
    // An upper bound: half of the light's width is less than the button's full width, so the light
    // is less than twice as wide as the button.
    EXPECT_LT(light.halfSize.x, button->Get<Widget>()->size.x);
}

// A player who scrolls, reads a dialog or puts the phone away finds the tutorial again.
TEST_F(GuideTest, TutorialWaitsWhileItsTargetIsCoveredOrScrolledAway) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1"}])",
          R"([{"typeId": 1, "triggerScene": "MainCity", "prefabName": "GuideArrow", "targetName": "FighterInfoItem121",
               "completeCondition": 2, "dialogueName": "a", "iconName": "Lord", "dialog": "点开他。"}])",
          {5});
    // The target is an item of the hero list, so the list is opened before the event. Otherwise
    // the step would find no target and be given up after a few seconds.
    MainCityManager::Open(UIType::FighterList);
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    ASSERT_TRUE(WaitFor(IsTextShown));
    auto* list = GameObject::Find("FighterInfoItem121")->FindInAncestors<ScrollView>();
    struct Interruption {
        const char* name;
        std::function<void()> begin, end;
    };
    // Each entry pairs an act that covers the target or moves it away with the one that undoes it.
    // Scrolling by 300 is already enough for the tutorial to hide.
    const Interruption interruptions[] = {
        {"scrolled a little", [&] { list->Scroll(300); }, [&] { list->ResetPosition(); }},
        {"scrolled away", [&] { list->Scroll(10000); }, [&] { list->ResetPosition(); }},
        {"dialog", [] { TipOption::ShowMessage("先看这个", nullptr); }, [&] { EXPECT_TRUE(Tap("确定")); }}};
    for (const Interruption& interruption : interruptions) {
        SCOPED_TRACE(interruption.name);
        interruption.begin();
        // Far longer than the few seconds after which a tutorial with a missing target is given
        // up. This target still exists, so the tutorial has to wait, without blocking taps
        // meanwhile.
        Seconds(70);
        EXPECT_FALSE(IsTextShown());
        EXPECT_TRUE(IsFree());
        interruption.end();
        EXPECT_TRUE(WaitFor(IsTextShown, 3));
    }
    EXPECT_TRUE(Tap("FighterInfoItem121"));
    EXPECT_FALSE(IsInGuide());
}

// The server still lists the tutorial in that case.
TEST_F(GuideTest, TutorialIsNotRepeatedIfItsReportIsLost) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1"}])", Signing, {5});
    // Clears the server's record of tutorials, so that the reload below lists tutorial 5 as
    // unfinished although the player has seen it.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.Of<local_server::Guides>() = {}; });
    server.FailNextRequest(ActionType::GuideComplete, 1, "");
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    ASSERT_TRUE(WaitFor(IsTextShown));
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    PlayerStateLoader::Instance()->MarkStale();
    // Gives the reload time to begin; otherwise the next wait could end before it has started.
    Frames(2);
    ASSERT_TRUE(WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); }));
    // The client remembers that the tutorial was shown, and this outweighs the server's list.
    EXPECT_FALSE(GuideManager::instance().IsGuidePending(5));
    for (int visit = 0; visit < 2; ++visit) {  // only the first one repeats the report
        City::Enter();
        // The lost report and its repetition make 2. The count must still be 2 at the second
        // visit, because the repeated report got through.
        EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GuideComplete) == 2; }));
    }
}

// A tutorial whose target is missing isn't used up: it starts again at the next occasion.
TEST_F(GuideTest, TutorialWithoutItsTargetStartsAgainAtTheNextEvent) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "2"}])", Signing, {5});
    GameObject* const target = GameObject::Find("signBtn");
    target->SetActive(false);
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    // Lets the search for the target begin before the long frame.
    Frames();
    Program::Frame(600);  // a phone call: the time away doesn't count
    // Counted in full, the 600 seconds would exceed the time allowed for the search and end the
    // tutorial here.
    EXPECT_TRUE(IsInGuide());
    EXPECT_TRUE(WaitFor([] { return !IsInGuide(); }, 5));
    // No text was shown, so there is nothing to report and the tutorial stays available.
    EXPECT_EQ(CountRequests(ActionType::GuideComplete), 0);
    target->SetActive(true);
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(WaitFor(IsTextShown));
    // No tap has happened yet: the report goes out once the text is shown, not when the player has
    // finished.
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GuideComplete) == 1; }));
}

TEST_F(GuideTest, TutorialContinuesAfterThePlayersStateIsReloaded) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "1,2"}])", Signing, {5});
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    EXPECT_TRUE(WaitFor(IsTextShown));
    PlayerStateLoader::Instance()->MarkStale();
    Frames();
    // Makes sure that the reload really falls into the running tutorial; without it the rest would
    // prove nothing.
    EXPECT_TRUE(PlayerStateLoader::Instance()->IsReloading());
    EXPECT_TRUE(WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); }));
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    // The reload must neither end the tutorial nor set it back, so the tap on step 1 leads to step
    // 2.
    EXPECT_TRUE(WaitFor([] { return Sees("点这里。") && IsTextShown(); }));
}

TEST_F(GuideTest, StateReloadBeforeATutorialStartsDoesNotRepeatTheTutorial) {
    Enter(R"([{"typeID": 5, "triggerEvent": 10006, "guideSequence": "2"}])", Signing, {5});
    GameObject* const target = GameObject::Find("signBtn");
    // With its button hidden the tutorial starts but shows no text. Thus no report has been sent
    // when the state is reloaded, and the server can't know that the tutorial is running.
    target->SetActive(false);
    EventManager::DispatchSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    PlayerStateLoader::Instance()->MarkStale();
    Frames();
    EXPECT_TRUE(WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); }));
    target->SetActive(true);
    EXPECT_TRUE(WaitFor(IsTextShown));
    // The reload must not make tutorial 5 wait for its event again while it is running, or the
    // next event would repeat it.
    EXPECT_FALSE(GuideManager::instance().IsListening(CustomEventType::FirstTimeIntoTheGame));
}

// A tutorial doesn't lead to a free draw that was made already, nor to a lineup without a free place.
TEST_F(GuideTest, LotteryTutorialWaitsUntilAFreeDrawIsAvailable) {
    LogIn("子龙", [](local_server::Role& role) {
        GiveHeroes(role, {121, 122, 123, 126});
        // Four heroes leave no free place. The lineup holds ten times the hero's number: 1210 is
        // hero 121.
        role.lineup.heroes = {1210, 1220, 1230, 1260};
        role.Of<local_server::Chapters>().common = {.chapter = 1, .index = 4};
    });
    bool known = false;
    // The client has to know the lineup before the tutorial is triggered, because the choice of
    // steps depends on it.
    UserInfo::UpdatePVEZhenRong({UserInfo::Session(), [&] { known = true; }});
    ASSERT_TRUE(WaitFor([&] { return known; }));
    City::Enter();
    // Sets the time of the next free draw on the server, fetches it and then triggers tutorial 3
    // as if battle 2 of chapter 1 had just been won. The fetch must be finished before the event,
    // as the tutorial is judged by what the client knows. known is reset so that the wait doesn't
    // end on the previous reply.
    const auto meetGuest = [&](int nextFreeDraw) {
        server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
            role.Of<local_server::Lottery>().nextFreeDiamondDrawTime = nextFreeDraw;
        });
        known = false;
        UserInfo::lotteryController->UpdateInfo({UserInfo::Session(), [&] { known = true; }});
        ASSERT_TRUE(WaitFor([&] { return known; }));
        GuideManager::instance().Init({3});
        EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, 1002);
    };
    // The largest int puts the next free draw out of reach, so the tutorial doesn't start but
    // stays pending. A time of 0 has long passed and makes the draw available.
    meetGuest(std::numeric_limits<int>::max());
    EXPECT_FALSE(IsInGuide());
    EXPECT_TRUE(GuideManager::instance().IsGuidePending(3));
    meetGuest(0);
    // The tutorial skips its step that closes the map, since no map is open.
    for (const char* target : {"lotteryArea", "FreeDiamondDraw"}) {
        ASSERT_TRUE(WaitFor([&] { return GuideViewManager::curInfo->targetName == target && IsTextShown(); }));
        // Taps the place of the light instead of the target, so a light in the wrong place would
        // fail the test.
        EXPECT_TRUE(UiDriver::TapAtPositionOf("guideLight"));
    }
    // The tutorial ends after the draw: with a full lineup, the steps that would send the new hero
    // into battle are left out.
    EXPECT_FALSE(IsInGuide());
}

// The free draw was used before, and brought another hero than that of a new player's first draw.
TEST_F(GuideTest, LotteryTutorialPointsAtTheHeroWhoIsThere) {
    LogIn("子龙", [](local_server::Role& role) {
        GiveHeroes(role, {121, 122, 123, 124});
        // Hero 124 is owned but not in the lineup, whose fourth place is free.
        role.lineup.heroes = {1210, 1220, 1230};
        role.Of<local_server::Chapters>().common = {.chapter = 1, .index = 4};
        role.Of<local_server::Lottery>().nextFreeDiamondDrawTime = std::numeric_limits<int>::max();
    });
    bool known = false;
    UserInfo::UpdatePVEZhenRong({UserInfo::Session(), [&] { known = true; }});
    // No callback is passed here, so the wait below asks the controller until the draw shows as
    // used.
    UserInfo::lotteryController->UpdateInfo(nullptr);
    ASSERT_TRUE(WaitFor([&] { return known && !UserInfo::lotteryController->CanFreeDiamondDraw(); }));
    City::Enter();
    GuideManager::instance().Init({3});
    EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, 1002);
    // The steps about the draw are left out. The way leads through the map and battle 1003 to hero
    // 124, the one who isn't in the lineup yet.
    for (const char* target : {"pveArea", "BattleItem1003", "BattleInfoGoBtn", "FighterBriefItem124"}) {
        ASSERT_TRUE(WaitFor([&] {
            return GuideViewManager::curInfo && GuideCondition::GetTargetName(*GuideViewManager::curInfo) == target &&
                   IsTextShown();
        })) << target;
        Seconds(0.5f);
        SavePicture(std::string("guide without draw ") + target);
        EXPECT_TRUE(UiDriver::TapAtPositionOf("guideLight"));
    }
}

TEST_F(GuideTest, OutdatedOrImpossibleTutorialStepsAreSkipped) {
    LogIn("子龙", [](local_server::Role& role) {
        role.level = 6;
        // Without item 331, the pills, tutorial 9 can't start below.
        role.bag.erase(331);
    });
    City::Enter();
    // Triggers one tutorial as if a battle had just been won. EndGuide comes first because a
    // tutorial left running by the previous call would make the event ineffective. The progress is
    // set before the event, as it decides whether the tutorial is outdated.
    const auto win = [](int guide, int battle, int progress) {
        GuideManager::instance().EndGuide();
        GuideManager::instance().Init({guide});
        UserInfo::curCommonBattleProgressInfo->UpdateProgress(1, progress);
        EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, battle);
    };
    constexpr int News = 12, AfterSix = 1006;
    win(News, AfterSix, 9);  // as if the player had won this early battle again much later
    EXPECT_FALSE(IsInGuide());
    // An outdated tutorial is used up and reported to the server, unlike one that merely lacks
    // something, such as the one about pills below.
    EXPECT_FALSE(GuideManager::instance().IsGuidePending(News));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GuideComplete) == 1; }));
    win(News, AfterSix, 6);
    EXPECT_TRUE(WaitFor("和朋友互赠体力"));

    // The button for wearing equipment has another function as long as the equipment must be crafted.
    constexpr int Equipment = 4, AfterThree = 1003;
    // Changes the slot on the client alone. Of the two states tried below, the first means that
    // the equipment must still be crafted, so the tutorial is skipped; with the second it can be
    // put on, and the tutorial starts.
    EquipSlotInfo& slot = **UserInfo::GetFighterDetail(121)->curEquipMap.Find(1);
    slot.slotState = EquipSlotState::HaveGear;
    for (const auto state : {EquipInBagState::NoEquipHaveMat, EquipInBagState::EnoughEquip}) {
        slot.inBagState = state;
        win(Equipment, AfterThree, 3);
        EXPECT_EQ(IsInGuide(), state == EquipInBagState::EnoughEquip);
    }

    constexpr int Skills = 5, AfterFive = 1005;
    // A skill at its hero's level can't be raised further, so the steps about raising it drop out
    // and the one after them remains.
    const auto hero = UserInfo::GetFighterDetail(121);
    (*hero->skillMap.Find(SkillSlotType::SpecialSkill))->level = hero->level;
    win(Skills, AfterFive, 5);
    EXPECT_TRUE(WaitFor("让众将自行施展绝技"));  // this step tells something new, so it isn't skipped
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    EXPECT_FALSE(IsInGuide());

    constexpr int Pills = 9, AfterSeven = 1007;
    win(Pills, AfterSeven, 7);
    EXPECT_FALSE(IsInGuide());
    // Pills may come later, so the tutorial isn't used up.
    EXPECT_TRUE(GuideManager::instance().IsGuidePending(Pills));
    // Pills can't raise heroes who have reached their lord's level. The tutorial waits until one of them is behind.
    UserInfo::UpdateBagInfo(331, 1);
    for (const auto& each : UserInfo::enableFighterList) each->level = UserInfo::lordInfo->level;
    win(Pills, AfterSeven, 7);
    EXPECT_FALSE(IsInGuide());
    // Hero 122 is now behind the lord's level 6, but battle 1006 comes before the tutorial's own
    // battle 1007 and doesn't start it. Battle 1010 comes after it and does, so the occasion isn't
    // lost with the first victory.
    UserInfo::GetFighterDetail(122)->level = 3;
    win(Pills, AfterSeven - 1, 7);
    EXPECT_FALSE(IsInGuide());
    win(Pills, AfterSeven + 3, 10);
    EXPECT_TRUE(WaitFor("行囊里攒了些养气丹"));
    EXPECT_TRUE(Tap("fighterBtn"));
    EXPECT_TRUE(WaitFor("等级落后了"));
    // The steps single out the hero who is behind, as the other heroes can't take pills.
    EXPECT_TRUE(Tap("FighterInfoItem122"));
    EXPECT_TRUE(WaitFor("把养气丹喂给他"));
}

// The game ended on the victory screen, so the player comes from the login instead of the battle.
TEST_F(GuideTest, TutorialOfTheLastVictoryStartsAfterTheLogin) {
    // The tutorial belongs to battle 6, so it appears with 6 battles won and is outdated with 7.
    // No event is dispatched here: entering the city has to start it. The names differ to give
    // each round a role of its own.
    for (const int wonBattles : {7, 6}) {
        LogIn("子龙" + std::to_string(wonBattles), [&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 1, .index = wonBattles};
            role.Of<local_server::Guides>().startedGuides = {1};
        });
        City::Enter();
        EXPECT_EQ(WaitFor("和朋友互赠体力", 3), wonBattles == 6);
    }
}

TEST_F(GuideTest, DoubleTapOnATutorialTargetDoesNotHitTheNextWindow) {
    GuideManager::instance().Init({3});
    City::Enter();
    MainCityManager::Open(UIType::BattleChoose);
    EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, 1002);
    ASSERT_TRUE(WaitFor(IsTextShown));
    // Stored before the first tap, because the light moves with the next step and both taps have
    // to hit the same spot.
    const glm::vec2 position = Ui::PositionOf(GameObject::Find("guideLight"));
    Input::Tap(position);
    Frames(5);
    Input::Tap(position);  // this tap must not hit the stamina button, which is at the same place now
    Frames(5);
    EXPECT_FALSE(Sees("取消"));
    EXPECT_FALSE(Sees("黄巾之乱"));
    // The second tap must not have completed the following step either.
    EXPECT_TRUE(IsInGuide());
}

TEST_F(GuideTest, RapidTapsFinishADialogueOnce) {
    auto* player = Templates::Create<DialogueManager>("Prefabs/UI/DialogueManager", UIRoot::Current()->gameObject);
    int ended = 0;
    player->StartDialogue({311, 404, 312, 313}, [&] { ++ended; });
    // Taps that arrive after the last text must not call the callback again.
    TapRepeatedly("dialogue", 1);
    EXPECT_EQ(ended, 1);
}

TEST_F(GuideTest, DialogueShowsEachSpeakersTextInOrder) {
    auto* player = Templates::Create<DialogueManager>("Prefabs/UI/DialogueManager", UIRoot::Current()->gameObject);
    ASSERT_TRUE(player);
    int ended = 0;
    // An empty list has nothing to show, so the callback runs before StartDialogue returns.
    player->StartDialogue({}, [&] { ++ended; });
    EXPECT_EQ(ended, 1);
    // Four ids but three texts: 404 has no entry and is passed over without an empty page.
    player->StartDialogue({311, 404, 312, 313}, [&] { ++ended; });
    for (const char* words :
         {"玉玺在手，天命在我！尔等都是逆贼！", "冢中枯骨，何足挂齿。", "失了民心，再大的印也压不住天下。"}) {
        EXPECT_TRUE(WaitFor(words));
        Seconds(0.5f);
        EXPECT_THAT(FindLayoutFaults(player->gameObject), IsEmpty());
        SavePicture(std::string("dialogue ") + words);
        // Still the 1 from the empty list: this dialogue's callback has to wait for the tap on its
        // last text, which makes it 2.
        EXPECT_EQ(ended, 1);
        Input::Tap(glm::vec2(0, 0));
    }
    EXPECT_EQ(ended, 2);
    EXPECT_FALSE(player->leftItem->IsActive() || player->rightItem->IsActive());
}
