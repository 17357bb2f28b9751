/*
 * Simulates fingers, mouse wheel and keyboard, and checks which widget or scene object reacts.
 * Listener writes down the handlers that run, and tests compare this record with Calls. Many tests
 * pass explicit times: ImpatientTaps::OnDrawn reports what was on the screen at a moment, and
 * Input::Press says when the finger came down. From both, the input code decides whether a tap was
 * meant for what is there now, so frames have to be reported before the tap that follows them.
 */
#include "platform/ui/Input.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/field/Loot.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Sound.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Ui.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Handlers append to `calls` in the order in which they run, so tests can check the order as well
// as the number. Drag steps are added up instead, since only their total is compared.
struct Listener : Component {
    std::vector<std::string> calls;
    void Click(GameObject* object) { calls.push_back("click " + object->name); }
    void Again(GameObject* object) { calls.push_back("again " + object->name); }
    void Press(GameObject*, bool pressed) { calls.push_back(pressed ? "press" : "release"); }
    void Drag(GameObject*, glm::vec2 step) { dragged += step; }
    void DragEnd(GameObject*) { calls.push_back("drag end"); }
    void Gesture(const ::Gesture& gesture) {
        calls.push_back(gesture.object ? "touch " + gesture.object->name : "touch nothing");
    }
    void Swiped(const ::Gesture& gesture) {
        calls.push_back("swiped");
        length = gesture.Distance();
        direction = gesture.MainDirection();
    }
    void DragStarted() { calls.push_back("scroll"); }
    void DragEnded() { calls.push_back("scrolled"); }
    glm::vec2 dragged{0};
    float length = 0;
    ::Gesture::Direction direction = ::Gesture::Direction::None;
};

class InputTest : public testing::Test {
protected:
    void SetUp() override {
        root = UIRoot::Create();
        listener = GameObject::CreateWith<Listener>("listener");
    }
    void TearDown() override { World::Quit(); }

    // The name serves as caption and as object name, which is what the recorded calls show.
    // Buttons are 100 x 40 units, so one at {0, 0} reaches from -50 to 50 and from -20 to 20.
    // Within the fixture, this method hides the type Button, so tests write ::Button for the type.
    GameObject* Button(std::string name, glm::vec2 position, GameObject* parent = nullptr) {
        GameObject* button = nullptr;
        World::Build([&] {
            Layout ui(*(parent ? parent : root->gameObject));
            ui.At(position.x, position.y, [&] { button = ui.Button(name, 100, 40); });
        });
        button->name = name;
        OnClick(button, {listener, &Listener::Click});
        return button;
    }
    // Empties the record as well, so an expectation sees just what has happened since the last
    // call. Some tests call it merely to forget earlier clicks.
    std::vector<std::string> Calls() { return std::exchange(listener->calls, {}); }

    UIRoot* root = nullptr;
    Listener* listener = nullptr;
};

}  // namespace

TEST_F(InputTest, TapHitsOnlyTheTopmostButton) {
    GameObject* below = Button("below", {0, 0});
    GameObject* above = Button("above", {5, 0});
    EXPECT_TRUE(Input::Tap(above));
    EXPECT_THAT(Calls(), ElementsAre("click above"));
    // The middle of the lower button is covered, so Tap returns false and clicks nothing.
    EXPECT_FALSE(Input::Tap(below));
    EXPECT_THAT(Calls(), IsEmpty());
    // The upper button begins at x = -45, so -48 belongs to the lower one alone.
    Input::Tap({-48, 0});
    EXPECT_THAT(Calls(), ElementsAre("click below"));
    above->SetActive(false);
    EXPECT_TRUE(Input::Tap(below));
    EXPECT_FALSE(Input::Tap(above));
}

TEST_F(InputTest, TapBesideAButtonClicksTheNearestButton) {
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] { ClickListener::Of(ui.Sprite(400, 400)->gameObject); });
    });
    Button("left", {-65, 0});
    Button("right", {65, 0});
    // This point is 5 units from the left button and 25 from the right one.
    Input::Tap({-10, 0});
    // 15 units below the right button's edge still count as the button. The next tap is 40 units
    // below it and goes to the large sprite, which has no handler.
    Input::Tap({65, -35});
    EXPECT_THAT(Calls(), ElementsAre("click left", "click right"));
    Input::Tap({65, -60});
    Input::Tap({65, -300});  // too far from any widget: a tap on the scene
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(InputTest, FloatingButtonTakesTapsBesideItFromTheWidgetBehind) {
    GameObject* painting = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] { painting = ui.Sprite(400, 400)->gameObject; });
    });
    painting->name = "painting";
    OnClick(painting, {listener, &Listener::Click});
    // This button is a child of the painting, while the next two float above it. That decides who
    // gets the taps beside them.
    Button("part", {0, 150}, painting);
    Button("rule", {0, 0});
    Button("close", {110, 0});
    // 4 units below "rule", and then 2 units beside "close" but 8 beside "rule": the nearest
    // button wins. The third tap is 30 units away from "rule" and reaches the painting.
    Input::Tap({0, -24});
    Input::Tap({58, 0});
    Input::Tap({0, -50});
    Input::Tap({0, 120});  // a row's own buttons leave the rest to the row
    EXPECT_THAT(Calls(), ElementsAre("click rule", "click close", "click painting", "click painting"));
}

TEST_F(InputTest, TapNearButtonClicksItUnlessDragged) {
    GameObject::CreateWith<Camera>("eye")->gameObject->localPosition = {0, 0, -10};
    Button("alone", {0, 0});
    for (Gestures::List* list : {&Gestures::TapHandlers(), &Gestures::SwipeEndHandlers()})
        list->Add({listener, &Listener::Gesture});
    // 12 units beside the button still click it, but 25 units in the next tap are too far, so that
    // one counts as a tap on the scene.
    Input::Tap({62, 0});
    EXPECT_THAT(Calls(), ElementsAre("click alone"));
    Input::Tap({75, 0});
    // The drag begins where a tap would click the button, but is reported as a swipe.
    Input::Drag({62, 0}, {200, 0});
    EXPECT_THAT(Calls(), ElementsAre("touch nothing", "touch nothing"));
    // Now the finger hits an object in the scene, which goes before a button that is merely near.
    GameObject::CreateWith<Collider>("house")->radius = 3;
    Input::Tap({62, 0});
    EXPECT_THAT(Calls(), ElementsAre("touch house"));
}

// A button is drawn smaller while it is pressed, and the screen is drawn in between.
TEST_F(InputTest, RapidTapsAtTheEdgeOfAButtonAllCount) {
    Button("behind", {0, 0});
    Button("front", {0, 0});
    for (const double moment : {1.0, 1.2, 1.4}) {
        ImpatientTaps::OnDrawn(moment, Ui::VisibleWidgets());
        // One unit inside the edge. The pressed button shrinks away from this point, so in the
        // frame drawn before the release, "behind" lies under the finger. The click must still go
        // to "front".
        Input::Press({49, 0}, moment);
        ImpatientTaps::OnDrawn(moment + 0.1, Ui::VisibleWidgets());
        Input::Release({49, 0});
        EXPECT_THAT(Calls(), ElementsAre("click front")) << moment;
    }
}

// One finger taps the same place repeatedly, and the screen is drawn 30 times a second.
TEST_F(InputTest, RapidTapsDoNotHitButtonsThatHaveJustAppeared) {
    GameObject* below = Button("below", {0, 0});
    GameObject* above = Button("above", {0, 0});
    // Covers the screen and takes taps, but has no handler, so a tap on it leaves no trace in
    // Calls.
    GameObject* veil = GameObject::Create("veil", root->gameObject);
    World::Build([&] { ClickListener::Of(Layout(*veil).Add<Widget>(1280, 720)->gameObject); });
    veil->SetActive(false);
    // Reports the frames drawn since the last tap, then taps. `shown` lives on in the lambda
    // between calls, so the moments must ascend within the test.
    auto tap = [&, shown = 0.0](double moment, glm::vec2 position = {0, 0}) mutable {
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press(position, moment);
        Input::Release(position);
        return Calls();
    };
    const auto hits = [](const GameObject* object) { return ElementsAre("click " + object->name); };

    // While the upper button is visible, it gets all taps, except those on a mask that covers it.
    for (const double moment : {1.0, 1.1, 1.2}) EXPECT_THAT(tap(moment), hits(above));
    veil->SetActive(true);
    for (const double moment : {1.3, 1.8}) EXPECT_THAT(tap(moment), IsEmpty());
    veil->SetActive(false);
    // The button takes this tap at once, though the mask has only just gone, since it was there
    // before the mask.
    EXPECT_THAT(tap(1.9), hits(above));

    // After the upper button has disappeared, further taps are ignored until the finger pauses.
    above->SetActive(false);
    // The gaps between these taps are at most 0.4 s, which doesn't count as a pause. The tap at
    // 3.5 comes 0.5 s after the last one and does.
    for (const double moment : {2.0, 2.2, 2.4, 2.6, 3.0}) EXPECT_THAT(tap(moment), IsEmpty());
    EXPECT_THAT(tap(3.5), hits(below));

    // Even after a pause, a tap is ignored if the widget under the finger has only just appeared.
    tap(3.9);
    above->SetActive(true);
    EXPECT_THAT(tap(4), IsEmpty());
    EXPECT_THAT(tap(5), hits(above));
    tap(5.55);
    above->SetActive(false);
    EXPECT_THAT(tap(5.6), IsEmpty());

    GameObject* aside = Button("aside", {200, 0});
    // This button is just as new, and the last tap was 0.05 s ago, but that was at another place.
    // So the rule doesn't hold up a player who goes on elsewhere.
    EXPECT_THAT(tap(5.65, {200, 0}), hits(aside));

    // A button that comes back ignores the burst that has pressed it, for 2.5 s.
    EXPECT_THAT(tap(7), hits(below));
    below->SetActive(false);
    tap(7.3);
    below->SetActive(true);
    std::vector<double> ignoredMoments;
    double moment = 7.6;
    // Taps until one gets through. Those from 7.6 to 9.7 make eight ignored ones, and the one at
    // 10.0 is the first that comes more than 2.5 s after the button's return.
    for (; moment < 20 && tap(moment).empty(); moment += 0.3) ignoredMoments.push_back(moment);
    EXPECT_NEAR(moment, 10, 0.2);
    EXPECT_EQ(ignoredMoments.size(), 8u);

    // The finger of an impatient player doesn't stay at one point.
    EXPECT_THAT(tap(20, {-20, 0}), hits(below));
    below->SetActive(false);
    tap(20.3, {-20, 0});
    below->SetActive(true);
    // These taps are about 41 units away from the first ones, and must still count as the same
    // burst.
    for (const double later : {20.6, 21.0, 21.4}) EXPECT_THAT(tap(later, {20, 10}), IsEmpty());

    // A burst can begin on a mask that covers the button.
    veil->SetActive(true);
    EXPECT_THAT(tap(40), IsEmpty());
    veil->SetActive(false);
    EXPECT_THAT(tap(40.2), hits(below));
}

// The player taps just as a window opens by itself.
TEST_F(InputTest, NewWindowIgnoresTheTapThatWasMeantForWhatWasThereBefore) {
    ImpatientTaps::OnDrawn(0, Ui::VisibleWidgets());
    Button("rate", {0, 0});
    ImpatientTaps::OnWindowOpened();
    const auto tap = [&](double time) {
        Input::Press({0, 0}, time);
        Input::Release({0, 0});
        return Calls();
    };
    // The window hasn't been drawn yet, so the player can't have aimed at it.
    EXPECT_THAT(tap(1), IsEmpty());
    // A slow phone needs a second to draw the window, and handles the next taps later still.
    ImpatientTaps::OnDrawn(2, Ui::VisibleWidgets());
    // The first two taps were made before the window was drawn at 2, though they are handled after
    // it. The third came 0.2 s after it, too soon to be a reaction.
    for (const double moment : {1.5, 1.9, 2.2}) EXPECT_THAT(tap(moment), IsEmpty()) << moment;
    EXPECT_THAT(tap(3.1), ElementsAre("click rate"));
}

TEST_F(InputTest, TapThatWaitsForItsFrameDoesNotHitAButtonThatHasAppearedSince) {
    Button("below", {300, 0});
    GameObject* above = Button("above", {300, 0});
    above->SetActive(false);
    const auto tap = [&](double time) {
        Input::Press({300, 0}, time);
        Input::Release({300, 0});
        return Calls();
    };
    ImpatientTaps::OnDrawn(1, Ui::VisibleWidgets());
    above->SetActive(true);
    ImpatientTaps::OnDrawn(2, Ui::VisibleWidgets());
    // The finger came down at 1.9, when the frame of moment 1 was on the screen, without the upper
    // button. The tap is dropped and isn't passed on to the lower button either.
    EXPECT_THAT(tap(1.9), IsEmpty());
    EXPECT_THAT(tap(6), ElementsAre("click above"));
    above->SetActive(false);
    ImpatientTaps::OnDrawn(7, Ui::VisibleWidgets());
    EXPECT_THAT(tap(8), ElementsAre("click below"));
}

// The second tap of a double tap on "donate" must not ask why today's donation is over.
TEST_F(InputTest, RepeatedTapOnAButtonThatHasJustTurnedPaleIsIgnored) {
    GameObject* button = Button("donate", {0, 0});
    double shown = 0;
    const auto tap = [&](double moment) {
        // Frames are reported up to the tap, which is how the change of the button becomes known.
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        return Calls();
    };
    EXPECT_THAT(tap(1), ElementsAre("click donate"));
    EXPECT_THAT(tap(1.2), ElementsAre("click donate"));
    button->Get<::Button>()->SetReady(false);
    for (const double moment : {1.25, 1.5, 1.9}) EXPECT_THAT(tap(moment), IsEmpty()) << moment;
    // A second after the button turned pale, it takes the tap, although the one before was just
    // 0.3 s ago. A burst isn't blocked until it ends, as it would be for a new button.
    EXPECT_THAT(tap(2.2), ElementsAre("click donate"));  // now it asks for the reason
    EXPECT_THAT(tap(2.4), ElementsAre("click donate"));
}

// However long a burst takes, it was meant for what was there when it began.
TEST_F(InputTest, LongBurstIgnoresWhatHasAppearedDuringIt) {
    GameObject* buy = Button("buy", {0, 0});
    // Hidden before the burst begins, so that it is new to the player when it replaces "use".
    buy->SetActive(false);
    GameObject* use = Button("use", {0, 0});
    double shown = 0;
    const auto tap = [&](double moment) {
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        return Calls();
    };
    EXPECT_THAT(tap(10), ElementsAre("click use"));
    use->SetActive(false);
    buy->SetActive(true);
    // For almost 8 s, gaps of 0.2 s keep the burst alive. Time alone doesn't make the new button
    // tappable; the tap at 18.6 works because more than 0.6 s passed without one.
    for (double moment = 10.2; moment < 18; moment += 0.2) ASSERT_THAT(tap(moment), IsEmpty()) << moment;
    EXPECT_THAT(tap(18.6), ElementsAre("click buy"));
}

// The reply to the first tap arrives after 8 s, and the player has never stopped tapping.
TEST_F(InputTest, ButtonTakesFurtherQuickTapsAfterALongLoadingMask) {
    Button("feed", {0, 0});
    GameObject* mask = GameObject::Create("mask", root->gameObject);
    World::Build([&] { ClickListener::Of(Layout(*mask).Add<Widget>(1280, 720)->gameObject); });
    double shown = 0;
    std::vector<std::string> calls;
    for (double moment = 10; moment < 18.5; moment += 0.2) {
        // The mask covers the taps from 10.2 to 17.8. Both limits lie between two taps, so
        // rounding errors in `moment` can't shift a tap to the other side.
        mask->SetActive(moment > 10.1 && moment < 17.9);
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        // Draws a frame while the finger is down, when the pressed button may look different.
        ImpatientTaps::OnDrawn(moment + 0.05, Ui::VisibleWidgets());
        Input::Release({0, 0});
        std::ranges::copy(Calls(), std::back_inserter(calls));
    }
    // One click at 10 before the mask appears, and three after it has gone, at 18.0, 18.2 and
    // 18.4. The button was there when the burst began, so no pause is needed.
    EXPECT_THAT(calls, ElementsAre("click feed", "click feed", "click feed", "click feed"));
}

// The player closes several windows in a row, each of which has its close button at the same place.
TEST_F(InputTest, EachQuickTapOnACloseButtonClosesOneWindow) {
    GameObject* buy = Button("buy", {0, 0});
    std::vector<GameObject*> windows;
    for (int i = 0; i < 4; ++i) {
        GameObject* window = windows.emplace_back(GameObject::Create("window", root->gameObject));
        World::Build([&] {
            // The handler copies the pointer, since `window` ends with this pass of the loop but
            // the handler runs later.
            OnClick(Layout(*window).CloseButton(44), {listener, [=](GameObject*) { window->SetActive(false); }});
        });
    }
    double shown = 0;
    // Returns how many windows are still open after the tap.
    const auto tap = [&](double moment) {
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        return std::ranges::count_if(windows, &GameObject::IsActive);
    };
    // The windows lie above each other, the last one on top. Their close buttons are different
    // objects at the same place, and a tap on one mustn't block the next.
    EXPECT_EQ(tap(1), 3);
    ImpatientTaps::OnWindowOpened();  // it was hidden behind the other one
    EXPECT_EQ(tap(1.3), 2);
    EXPECT_EQ(tap(1.7), 1);
    EXPECT_EQ(tap(1.9), 0);
    // The button behind the windows ignores the tap, since the player hasn't seen it yet.
    for (const double moment : {2.1, 2.4, 2.7, 3.0}) tap(moment);
    EXPECT_THAT(Calls(), IsEmpty());

    // A burst on another button doesn't close the window that it has opened.
    for (const double pause : {0.2, 0.35}) {
        // Ten seconds without a tap end the previous burst.
        const double start = shown + 10;
        tap(start);
        EXPECT_THAT(Calls(), ElementsAre("click buy"));
        windows[0]->SetActive(true);
        ImpatientTaps::OnWindowOpened();
        // Goes on tapping until the window closes, for 10 s at most. The taps fall on multiples of
        // `pause`, such as 2.45 or 2.8 s for 0.35, hence the wide tolerance below.
        double moment = start + pause;
        while (tap(moment) > 0 && moment < start + 10) moment += pause;
        EXPECT_NEAR(moment, start + 2.6, 0.25) << pause;  // also if the pauses are short, it can be closed after 2.5 s
    }
    EXPECT_TRUE(buy->IsActive());
}

// The player sees what has appeared under his finger, and taps it a bit too early, then again and again.
TEST_F(InputTest, TargetTakesQuickTapsIfTheFingerHasRestedSinceItAppeared) {
    GameObject* buy = Button("buy", {0, 0});
    GameObject* text = nullptr;
    // Created between the two buttons, so it covers "buy" but lies below "confirm".
    World::Build([&] { text = Layout(*root->gameObject).Add<Widget>(1280, 720)->gameObject; });
    text->name = "text";
    ClickListener::Of(text);
    text->SetActive(false);
    auto tap = [&, shown = 0.0](double moment) mutable {
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        return Calls();
    };
    GameObject* confirm = Button("confirm", {0, 0});
    EXPECT_THAT(tap(1), ElementsAre("click confirm"));
    confirm->SetActive(false);
    // This tap comes too early, 0.6 s after "buy" came into view. But the finger had rested since
    // then, so the next one counts after just 0.3 s, and no new pause is needed.
    EXPECT_THAT(tap(1.6), IsEmpty());
    EXPECT_THAT(tap(1.9), ElementsAre("click buy"));

    // Some texts only react to taps after a while.
    text->SetActive(true);
    for (const double moment : {2.6, 2.9, 3.2}) EXPECT_THAT(tap(moment), IsEmpty()) << moment;
    // From here on the text has a handler. It takes the next quick tap, as it has been visible
    // during the previous ones.
    OnClick(text, {listener, &Listener::Click});
    EXPECT_THAT(tap(3.5), ElementsAre("click text"));

    // He waits for a pale button to become ready.
    text->SetActive(false);
    buy->Get<::Button>()->SetReady(false);
    tap(10);
    // The pale button has been visible for long, so it takes taps and can say why it isn't ready.
    for (const double moment : {12.0, 12.3}) EXPECT_THAT(tap(moment), ElementsAre("click buy")) << moment;
    buy->Get<::Button>()->SetReady(true);
    // A button that becomes ready takes the next quick tap at once, unlike one that has just
    // turned pale.
    EXPECT_THAT(tap(12.6), ElementsAre("click buy"));
}

// A reward opens under the finger, and the player hurries on.
TEST_F(InputTest, HarmlessAreaTakesQuickTapsOnceItCanBeRead) {
    Button("fight", {0, 0});
    GameObject* reward = Button("reward", {0, 0});
    reward->Add<HarmlessArea>();
    reward->SetActive(false);
    std::vector<std::string> calls;
    double shown = 0;
    for (const double moment : {1.0, 1.35, 1.7, 2.05}) {
        for (; shown < moment; shown += 1 / 30.0) ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        // Puts the time before the clicks of its tap, such as "1.35" from "1.350000", so the
        // result shows which taps were ignored.
        calls.push_back(std::to_string(moment).substr(0, 4));
        std::ranges::copy(Calls(), std::back_inserter(calls));
        // Opens the reward after the first tap. The taps 0.35 and 0.7 s later are ignored, and the
        // one after 1.05 s gets through without any pause.
        reward->SetActive(true);
    }
    EXPECT_THAT(calls, ElementsAre("1.00", "click fight", "1.35", "1.70", "2.05", "click reward"));
}

TEST_F(InputTest, NewFingerTakesOverAndEndsALongPressWithoutAClick) {
    Button("left", {-200, 0});
    Button("right", {200, 0});
    const auto tapWithBoth = [&](double secondsBetween) {
        Input::Press({-200, 0}, 10);
        // The first finger is still down when the second one arrives. After 0.07 s this completes
        // its tap as a click, but after 2 s it was a long press and ends without one.
        Input::YieldToNextFinger(10 + secondsBetween);
        Input::Press({200, 0}, 10 + secondsBetween);
        Input::Release({200, 0});
        return Calls();
    };
    EXPECT_THAT(tapWithBoth(0.07), ElementsAre("click left", "click right"));
    EXPECT_THAT(tapWithBoth(2), ElementsAre("click right"));  // the first finger was resting

    // A call takes the phone over, and the end of the press is never reported.
    Input::Press({-200, 0});
    Input::CancelPress();
    Input::Release({-200, 0});
    // This press is left open as well. The tap that follows must click its own button and nothing
    // else.
    Input::Press({-200, 0});
    Input::Tap({200, 0});
    EXPECT_THAT(Calls(), ElementsAre("click right"));
}

// On a slow phone, a short tap on an item with a tooltip may be handled in two frames that are far apart.
TEST_F(InputTest, LongPressOnlyReadsATooltipHoweverLongTheFrameTakes) {
    GameObject* item = Button("item", {0, 0});
    OnPress(item, {listener, &Listener::Press});
    for (const double seconds : {0.1, 0.5}) {
        Input::Press({0, 0}, 10);
        // The frame takes a whole second in both passes. What counts is the time between the
        // finger's own events: 0.1 s is a tap and 0.5 s a long press, which gets no "click item".
        World::Frame(1);
        Input::Release({0, 0}, 10 + seconds);
    }
    EXPECT_THAT(Calls(), ElementsAre("press", "release", "click item", "press", "release"));
}

TEST_F(InputTest, ObjectsInTheSceneAreClickedLikeButtons) {
    GameObject::CreateWith<Camera>("eye")->gameObject->localPosition = {0, 0, -10};
    // The camera stands at z = -10, and the house at the origin lies in the middle of its view.
    GameObject* house = GameObject::CreateWith<Collider>("house")->gameObject;
    OnClick(house, {listener, &Listener::Click});
    // The list of played sounds is shared, so sounds from before must be removed first.
    Sound::ClearPlayedNames();
    Input::Press({0, 0});
    EXPECT_EQ(Input::PressedSceneObject(), house);
    Input::Release({0, 0});
    EXPECT_EQ(Input::PressedSceneObject(), nullptr);
    EXPECT_THAT(Calls(), ElementsAre("click house"));
    EXPECT_THAT(Sound::PlayedNames(), ElementsAre("button"));
}

// Each flick begins at the same place, while the rows move under the finger.
TEST_F(InputTest, GlidingListCanBeStoppedAndScrolledFurther) {
    ScrollView* scroll = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] {
            scroll = ui.Scroll({.width = 200, .height = 400}, [&] {
                for (int i = 0; i < 200; ++i) OnClick(ui.Button("x", 200, 40), {listener, &Listener::Click});
            });
        });
    });
    // Runs frames up to the given time, during which the list may go on gliding.
    auto pass = [shown = 0.0](double until) mutable {
        for (; shown < until; shown += 1 / 30.0) {
            World::Frame(1 / 30.0f);
            ImpatientTaps::OnDrawn(shown, Ui::VisibleWidgets());
        }
    };
    for (const double moment : {1.0, 1.25, 1.5, 1.8, 2.2}) {
        pass(moment);
        // Read just before the press, so the distance glided since the last flick isn't counted.
        const float before = scroll->Position();
        Input::Press({0, -100}, moment);
        Input::Move({0, -20});
        Input::Release({0, 60});
        // The finger moves from -100 to 60, and the list must follow by the whole 160 units, even
        // if it was still gliding when touched.
        EXPECT_NEAR(scroll->Position(), before + 160, 1) << moment;
    }
    pass(2.4);
    Input::Press({0, -100}, 2.4);
    const float held = scroll->Position();
    pass(2.8);
    // The resting finger has stopped the list: 0.4 s later it hasn't moved. Neither this touch nor
    // the flicks click a row.
    EXPECT_EQ(scroll->Position(), held);
    Input::Release({0, -100});
    EXPECT_THAT(Calls(), IsEmpty());
}

// The player taps a row, scrolls by wheel or finger, and taps the row that is now at the same place.
TEST_F(InputTest, RowScrolledUnderTheFingerCanBeTappedAtOnce) {
    ScrollView* scroll = nullptr;
    std::vector<GameObject*> rows;
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] {
            scroll = ui.Scroll({.width = 200, .height = 400}, [&] {
                for (int i = 0; i < 40; ++i) rows.push_back(ui.Button("x", 200, 40));
            });
        });
    });
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->name = std::to_string(i);
        OnClick(rows[i], {listener, &Listener::Click});
    }
    double now = 0;
    const auto pass = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            World::Frame(1 / 60.0f);
            ImpatientTaps::OnDrawn(now += 1 / 60.0, Ui::VisibleWidgets());
        }
    };
    // Looks up the row under the finger before tapping, and succeeds if exactly this row was
    // clicked, once. A tap that is ignored gives false.
    const auto tap = [&] {
        const std::string row = Input::HitTest({0, 10})->name;
        Input::Press({0, 10}, now);
        Input::Release({0, 10});
        const std::vector<std::string> calls = Calls();
        return calls == std::vector{"click " + row};
    };
    pass(60);
    EXPECT_TRUE(tap());
    // The number of frames drawn between the turns of the wheel varies, from none at all to half a
    // second.
    for (const int frames : {0, 1, 5, 30}) {
        for (int i = 0; i < 3; ++i) {
            Input::TurnMouseWheel({0, 10}, -1);
            pass(frames);
        }
        EXPECT_TRUE(tap()) << frames;
    }
    Input::Press({0, 10}, now);
    for (int i = 1; i <= 10; ++i) {
        // The finger moves up by 20 units in each of the first five steps, from 10 to 110, and
        // then rests there for five more before it lifts.
        Input::Move({0, 10.0f + static_cast<float>(std::min(i, 5)) * 20});
        pass(5);
    }
    Input::Release({0, 110});
    pass(1);
    EXPECT_TRUE(tap());

    // A list that changes by itself is new to the player.
    pass(60);
    scroll->Scroll(200);
    pass(1);
    // Here the list was moved by code and not by the player's hand, so the row that has come under
    // the finger ignores the tap.
    EXPECT_FALSE(tap());
}

TEST_F(InputTest, RepeatedTapOnASceneObjectDoesNotHitTheOpenedWindow) {
    GameObject* eye = GameObject::Create("eye");
    eye->localPosition = {0, 0, -10};
    eye->Add<Camera>();
    for (const char* name : {"house", "hill"}) GameObject::CreateWith<Collider>(name)->radius = 1;
    GameObject* house = GameObject::Find("house");
    // Brings the house closer to the camera than the hill, so the house is hit first.
    house->localPosition.z = -2;
    Gestures::TapHandlers().Add({listener, &Listener::Gesture});
    const auto tap = [&](double moment) {
        ImpatientTaps::OnDrawn(moment, Ui::VisibleWidgets());
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
        return Calls();
    };
    EXPECT_THAT(tap(1), ElementsAre("touch house"));
    EXPECT_THAT(tap(1.2), ElementsAre("touch house"));
    house->SetActive(false);
    // The hill is now under the finger, but the tap was meant for the house.
    EXPECT_THAT(tap(1.3), IsEmpty());
    Button("window", {0, 0});
    for (const double moment : {1.5, 1.7, 1.9}) EXPECT_THAT(tap(moment), IsEmpty());
    // The burst on the scene also holds back the new button, until the finger has paused for 0.5
    // s.
    EXPECT_THAT(tap(2.4), ElementsAre("click window"));
}

TEST_F(InputTest, RapidTapsCollectOverlappingLootPieces) {
    GameObject::CreateWith<Camera>("eye")->gameObject->localPosition = {0, 0, -10};
    // Hides the piece that was hit, so the next tap meets the one behind it.
    const auto pick = [](const Gesture& tap) {
        if (tap.object) tap.object->SetActive(false);
    };
    Gestures::TapHandlers().Add({listener, pick});
    for (int i = 0; i < 4; ++i) {
        GameObject* coin = GameObject::CreateWith<Loot>("coin")->gameObject;
        coin->Add<Collider>();
        // The coins stand behind each other as seen from the camera, so a tap can reach just the
        // nearest one.
        coin->localPosition.z = static_cast<float>(i);
    }
    for (const double moment : {1.0, 1.2, 1.4, 1.6}) {
        Input::Press({0, 0}, moment);
        Input::Release({0, 0});
    }
    // Four quick taps have taken four coins. Loot is an exception to the rule that a burst ignores
    // what appears under the finger.
    EXPECT_THAT(FindComponents<Loot>(), IsEmpty());
}

TEST_F(InputTest, PanelWithGreaterDepthReceivesTapsFirst) {
    Panel* front = GameObject::CreateWith<Panel>("front", root->gameObject);
    GameObject* inFront = Button("front", {0, 0}, front->gameObject);
    GameObject* later = Button("later", {0, 0});
    // Without a depth of its own, the panel is covered by what was created later.
    EXPECT_TRUE(Input::Tap(later));
    front->depth = 5;
    EXPECT_TRUE(Input::Tap(inFront));
    EXPECT_FALSE(Input::Tap(later));
    // An inner panel is never drawn behind its outer one, even with a lower depth.
    Panel* inner = GameObject::CreateWith<Panel>("inner", front->gameObject);
    // Lower than the outer panel's 5. The button must still be hit, so the inner depth counts
    // within the outer panel.
    inner->depth = 2;
    EXPECT_TRUE(Input::Tap(Button("inner", {0, 0}, inner->gameObject)));
}

TEST_F(InputTest, PanelOutsideTheUiRootAlsoBlocksTaps) {
    GameObject* button = Button("button", {0, 0});
    GameObject* shelter = GameObject::Create("shelter");
    World::Build([&] {
        Layout ui(*shelter);
        ui.FullScreen();
        // The widget fills the panel and takes taps without a handler. The panel isn't a child of
        // the UI root, but its depth of 100 puts it above the button all the same.
        ui.Panel(100, [&] { ClickListener::Of(ui.Add<Widget>(1280, 720)->gameObject); });
    });
    EXPECT_FALSE(Input::Tap(button));
    shelter->SetActive(false);
    EXPECT_TRUE(Input::Tap(button));
}

TEST_F(InputTest, WindowBlocksTapsOnButtonsBehindTheWindow) {
    GameObject* behind = Button("behind", {0, 0});
    Layout::WindowParts parts;
    GameObject* window = GameObject::Create("window", root->gameObject);
    World::Build([&] { parts = Layout(*window).WindowFrame("标题", 600, 400); });
    // The frame of 600 x 400 covers the button in the middle, though no part of the frame there
    // reacts to taps itself.
    EXPECT_FALSE(Input::Tap(behind));
    OnClick(parts.closeButton, {listener, &Listener::Click});
    EXPECT_TRUE(Input::Tap(parts.closeButton));
    EXPECT_THAT(Calls(), ElementsAre("click close"));
    // Hiding the view is enough to uncover the button.
    parts.view->SetActive(false);
    EXPECT_TRUE(Input::Tap(behind));
}

TEST_F(InputTest, TapBeyondTheScreenEdgeDoesNotHitButtonsBehindADialog) {
    const glm::vec2 corner = Screen::HalfSize();
    // The button is 40 units high, so with its middle 20 units above the lower edge of the screen,
    // it ends exactly there.
    GameObject* button = Button("behind", {0, 20 - corner.y});
    const glm::vec2 edge(0, -corner.y), blackBar = edge - glm::vec2(0, 10);
    // 10 units below the edge there is no widget, and the tap goes to the button nearby.
    EXPECT_EQ(Input::HitTest(blackBar), button);
    GameObject* dialog = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        dialog = ui.Stack(Screen::Full, Screen::Full, [] {});
    });
    ClickListener::Of(dialog);
    // The dialog ends at the edge of the screen too, so a tap outside is just as near to the
    // button as to the dialog. The one on top must get it.
    for (const glm::vec2 position : {edge, blackBar}) EXPECT_EQ(Input::HitTest(position), dialog);
}

TEST_F(InputTest, ButtonCallsPressHandlersBeforeAllClickHandlers) {
    GameObject* button = Button("b", {0, 0});
    AddClick(button, {listener, &Listener::Again});
    // The fixture has already called OnClick for this button. The new handler takes the place of
    // the old one, so "click b" appears once. It also runs before the one from AddClick, which was
    // added earlier.
    OnClick(button, {listener, &Listener::Click});
    OnPress(button, {listener, &Listener::Press});
    Input::Tap(button);
    EXPECT_THAT(Calls(), ElementsAre("press", "release", "click b", "again b"));

    Input::Press({0, 0});
    Input::Release({300, 0});  // lifted outside the button: this isn't a click
    EXPECT_THAT(Calls(), ElementsAre("press", "release"));
    Input::Press({0, 0});
    // Ten frames of 0.05 s make half a second, long enough for a long press.
    for (int i = 0; i < 10; ++i) World::Frame(0.05f);
    Input::Release({0, 0});  // held to read what the press shows
    EXPECT_THAT(Calls(), ElementsAre("press", "release"));

    button->Get<::Button>()->SetEnabled(false);
    GameObject* behind = Button("behind", {0, 0});
    // Moves the holder of the new button to the front of the list of children, where it is drawn
    // first and lies behind the others.
    behind->Parent()->SetIndex(0);
    Input::Tap({0, 0});
    EXPECT_THAT(Calls(), IsEmpty());  // a disabled button still blocks taps on what is behind it
    OnClick(nullptr, {listener, &Listener::Click});
}

TEST_F(InputTest, DragOnAWidgetCallsItsDragHandlerAndIsNoClick) {
    GameObject* area = Button("area", {0, 0});
    OnDrag(area, {listener, &Listener::Drag});
    OnDragEnd(area, {listener, &Listener::DragEnd});
    Input::Drag({0, 0}, {200, -30});
    // The steps must add up to the full way of the finger, including the part it moved before this
    // was known to be a drag.
    EXPECT_EQ(listener->dragged, glm::vec2(200, -30));
    EXPECT_THAT(Calls(), ElementsAre("drag end"));  // a drag isn't a click
}

TEST_F(InputTest, TapsAndDragsOnButtonsAreNotSceneGestures) {
    GameObject::CreateWith<Camera>("camera")->gameObject->localPosition = {0, 0, -10};
    GameObject::CreateWith<Collider>("house");
    Gestures::TapHandlers().Add({listener, &Listener::Gesture});
    Gestures::SwipeEndHandlers().Add({listener, &Listener::Swiped});
    Gestures::DragEndHandlers().Add({listener, &Listener::Gesture});
    Input::Tap({0, 0});
    Input::Tap({400, 0});
    EXPECT_THAT(Calls(), ElementsAre("touch house", "touch nothing"));
    // Begins on the house, so it ends as a drag of that object. The next drag begins on empty
    // ground and becomes a swipe.
    Input::Drag({0, 0}, {100, 0});
    EXPECT_THAT(Calls(), ElementsAre("touch house"));
    Input::Drag({300, 0}, {220, 60});
    EXPECT_THAT(Calls(), ElementsAre("swiped"));
    // The way is (-80, 60), which is 100 units long. It goes further sideways than up, so its main
    // direction is left.
    EXPECT_FLOAT_EQ(listener->length, 100);
    EXPECT_EQ(listener->direction, Gesture::Direction::Left);

    GameObject* button = Button("button", {0, 0});
    Input::Tap(button);
    // Begins on the button and ends beside it: neither a click nor a gesture in the scene.
    Input::Drag({0, 0}, {200, 0});
    EXPECT_THAT(Calls(), ElementsAre("click button"));
}

TEST_F(InputTest, ListScrollsByDragWheelAndCode) {
    ScrollView* scroll = nullptr;
    Table* table = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] {
            scroll = ui.Scroll({.width = 200, .height = 100}, [&] {
                table = ui.Table(1, {.gap = 10}, [&] {
                    for (int i = 0; i < 10; ++i) ui.Button("x", 200, 40);
                });
            });
        });
    });
    scroll->onDragStarted.Add({listener, &Listener::DragStarted});
    scroll->onDragEnded.Add({listener, &Listener::DragEnded});
    const std::vector<GameObject*> rows = table->Rows();
    for (GameObject* row : rows) OnClick(row, {listener, &Listener::Click});
    // Ten rows of 40 units and nine gaps of 10 make 490, of which 100 are visible.
    EXPECT_FLOAT_EQ(scroll->Range(), 390);
    EXPECT_TRUE(Input::Tap(rows[0]));
    EXPECT_FALSE(Input::Tap(rows[9]));  // a row that is scrolled out of view can't be tapped
    Calls();

    Input::Drag({0, -20}, {0, 40});
    EXPECT_THAT(Calls(), ElementsAre("scroll", "scrolled"));
    EXPECT_FLOAT_EQ(scroll->Position(), 60);
    for (int i = 0; i < 100; ++i) World::Frame(0.02f);
    EXPECT_GT(scroll->Position(), 60);  // the list keeps gliding after the drag

    // A thumb moves in an arc: the drag begins sideways.
    scroll->ResetPosition();
    Input::Press({0, -20});
    // The first step goes 12 units sideways and just 4 up. The list must still take the drag and
    // follow by all 60 units from -20 to 40.
    for (const glm::vec2 position : {glm::vec2(12, -16), {24, 0}, {28, 40}}) Input::Move(position);
    Input::Release({28, 40});
    EXPECT_THAT(Calls(), ElementsAre("scroll", "scrolled"));
    EXPECT_FLOAT_EQ(scroll->Position(), 60);

    scroll->CenterOn(rows[5]);
    // The middle of the sixth row is 270 units below the top of the list, so the list moves by 220
    // to bring it to the middle of the view.
    EXPECT_NEAR(Ui::PositionOf(rows[5]).y, 0, 0.01);
    EXPECT_TRUE(Input::Tap(rows[5]));
    scroll->CenterOn(rows[9]);
    // Centring the last row would need 420, but the list ends at 390.
    EXPECT_FLOAT_EQ(scroll->Position(), 390);
    EXPECT_TRUE(Input::Tap(rows[9]));
    scroll->ResetPosition();
    Input::TurnMouseWheel({0, 0}, -1);
    EXPECT_GT(scroll->Position(), 0);
}

// On a long phone, a list can be scrolled out of the units that the camera covers, but a painting reaches to the edge.
TEST_F(InputTest, PaintingsThatFillALongScreenNeitherMoveNorShrink) {
    Device::SetScreenSize(1600, 720);
    ScrollView* scroll = nullptr;
    GameObject* half = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        ui.At(0, 0, [&] {
            scroll = ui.Scroll({.width = Screen::Full, .height = Screen::Full}, [&] {
                ui.Table(0, {.gap = 0}, [&] {
                    half = ui.Sprite(800, 720)->gameObject;
                    ui.Sprite(800, 720);
                });
            });
            scroll->isHorizontal = true;
        });
    });
    OnClick(half, {listener, &Listener::Click});
    // Positions and sizes must be worked out before the range is read.
    Ui::Arrange();
    // Two halves of 800 units fill the width of 1600 exactly, so there is nothing to scroll.
    EXPECT_EQ(scroll->Range(), 0);
    Input::Press({-400, 0});
    // Read while the finger is down: a painting that shrank like a pressed button would uncover
    // the edge of the screen.
    for (const Ui::VisibleWidget& visible : Ui::VisibleWidgets()) EXPECT_EQ(visible.scale, glm::vec2(1));
    Input::Release({-400, 0});
    EXPECT_THAT(Calls(), ElementsAre("click Sprite"));
}

TEST_F(InputTest, TypedTextGoesToTheFocusedInput) {
    TextInput *name = nullptr, *password = nullptr;
    World::Build([&] {
        Layout ui(*root->gameObject);
        name = ui.Input("账号", 300);
        password = ui.Input("密码", 300);
    });
    name->maxLength = 4;
    // No input has the focus yet, so this text is lost.
    Input::Type("x");
    Input::Tap(name->gameObject);
    Input::Type("刘玄\n😀德a");  // the font has no emoji
    // The name already has its four characters, so nothing is added. Characters are counted and
    // not bytes, of which the name has ten.
    Input::Type("bc");
    EXPECT_EQ(name->text, "刘玄德a");
    // Removes the last character, here the "a".
    Input::Press(Input::Key::Erase);
    EXPECT_EQ(name->text, "刘玄德");
    Input::Tap(password->gameObject);
    EXPECT_FALSE(name->HasFocus());
    Input::Type("1");
    EXPECT_EQ(password->text, "1");
    Input::Type(
        "\u200B\u202E\uFEFF\u00A0\u0301\u2800　2");  // invisible characters are dropped, ordinary spaces are kept
    EXPECT_EQ(password->text, "1　2");
    // The text has three characters so far, so 197 more fit. That makes 5 + 197 = 202 bytes.
    Input::Type(std::string(10000, 'x'));
    EXPECT_EQ(password->text.size(), 200u + 2);  // 200 characters; the ideographic space takes three bytes
    bool submitted = false;
    password->onSubmit.Add({listener, [&] { submitted = true; }});
    Input::Press(Input::Key::Enter);
    EXPECT_TRUE(submitted);
    // Enter submits the text and also takes the focus away.
    EXPECT_EQ(TextInput::Focused(), nullptr);
}
