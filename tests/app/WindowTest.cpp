/*
 * Drives the pop-up parts of the UI through their production calls and checks what a player would
 * see: toasts, message boxes, confirm dialogs, windows, cached windows and the loading mask. The
 * fixture starts an empty game; a test then opens something, lets simulated time pass with Frames
 * or Seconds, and looks for texts or taps buttons. TestWindow writes its lifecycle calls and
 * received events into one list, so a single comparison covers both their number and their order.
 * The mask test has no fixture: it builds its own world and has to clean up after itself.
 */
#include <gmock/gmock.h>

#include "Game.h"
#include "app/EventManager.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/NetLoadingMask.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIManager.h"
#include "app/ui/UiCacheMgr.h"
#include "config/texts/TextConfig.h"
#include "platform/scene/Time.h"

using testing::ElementsAre;

namespace {

// Init hides the window, so an entry "Init" is followed by "Hide" in the list. Hide forwards to
// the base class and really closes the window, while Init and Despose merely record the call.
class TestWindow : public FullScreenWindow {
public:
    std::vector<std::string> calls;

    void Init() override {
        calls.push_back("Init");
        Hide();
    }
    void Hide() override {
        calls.push_back("Hide");
        FullScreenWindow::Hide();
    }
    void Despose() override { calls.push_back("Despose"); }
    void OnClosed() { calls.push_back("closed"); }
    // Subscribes in both supported ways, to a global event type and to a named event of one
    // subject. A test calls this twice in a row to show that a repeated subscription doesn't
    // deliver an event twice.
    void Hear(EventSubject& subject) {
        Listen(CustomEventType::User_Strength_Change, &TestWindow::OnStrength);
        Listen(subject, "count", &TestWindow::OnCount);
    }
    // The returned handler belongs to the current showing of the window. Once the window has been
    // hidden it stays dead, even if the window listens to events again later.
    Handler<const int&> Reply() { return UntilHidden(&TestWindow::OnCount); }

private:
    void OnStrength(BaseEventBody&) { calls.push_back("strength"); }
    void OnCount(const int& count) { calls.push_back(std::to_string(count)); }
};

// Registers the window under a path, so that tests can create it with Templates::Create. The
// second entry of childPanel is null, so code that walks through childPanel meets an empty place
// as well.
const Template<TestWindow> testWindow("Test/Window", [](TestWindow& window, Layout& ui) {
    ui.Window(window, "窗口", 400, 300);
    window.childPanel = {ui.Panel(0, {}), nullptr};
});

class WindowTest : public Game {
protected:
    void SetUp() override { StartEmpty(); }
};

}  // namespace

TEST_F(WindowTest, UpToThreeToastsAreVisibleAtOnceAndReused) {
    // The toasts below have to appear and expire although the game is paused, so their lifetime
    // can't depend on the scaled game time.
    Time::Pause();
    SimpleTip::ShowTip("一");
    SimpleTip::ShowTip("二");
    Seconds(0.5f);
    EXPECT_TRUE(Sees("一"));
    EXPECT_TRUE(Sees("二"));
    EXPECT_EQ(FindComponents<TipObj>().size(), 2u);
    // The first two toasts are now 2.7 seconds old (0.5 + 2.2) and have expired.
    Seconds(2.2f);
    EXPECT_FALSE(Sees("一"));
    SimpleTip::ShowTip("三");
    Frames();
    // With true the search also finds hidden toasts. Two objects after three messages mean that
    // the third message took over an expired one.
    EXPECT_EQ(FindComponents<TipObj>(true).size(), 2u);
    EXPECT_THAT(toasts, ElementsAre("一", "二", "三"));
    // Together with 三, which is still visible, these would be four toasts, so the oldest has to
    // give way.
    for (const char* text : {"四", "五", "六"}) SimpleTip::ShowTip(text);
    Frames();
    EXPECT_FALSE(Sees("三"));  // at most three toasts are visible
    EXPECT_TRUE(Sees("四") && Sees("五") && Sees("六"));
    SimpleTip::ShowTip("四");  // a repeated text doesn't add a toast
    EXPECT_EQ(FindComponents<TipObj>().size(), 3u);
    Seconds(1);
    EXPECT_TRUE(Sees("四") && Sees("五") && Sees("六"));
}

// Finds the visible toast with this text and returns its height in UI coordinates. A text without
// a toast gives 0, which is also a possible height, so the value doesn't tell whether the toast
// exists.
static float HeightOf(const char* text) {
    for (const TipObj* toast : FindComponents<TipObj>())
        if (toast->label->text == text) return Ui::PositionOf(toast->gameObject).y;
    return 0;
}

TEST_F(WindowTest, ToastsAreStackedBelowATitle) {
    auto* title = GameObject::CreateWith<Label>("title", UIRoot::Current()->gameObject);
    title->text = "护送主公";
    title->fontSize = 50;
    title->size = {400, 60};
    title->gameObject->localPosition.y = 236;
    SimpleTip::ShowTip("一");
    SimpleTip::ShowTip("二");
    Seconds(0.5f);
    // The title is at 236, so the first toast may be at 180 at the highest. If it is exactly
    // there, the second may be at 124 at the highest.
    EXPECT_LE(HeightOf("一"), 236 - 56);
    EXPECT_LE(HeightOf("二"), HeightOf("一") - 56);
}

TEST_F(WindowTest, VisibleToastsMoveAwayFromTheTitleOfAnOpenedWindow) {
    auto* window = Templates::Create<TestWindow>("Test/Window", UIRoot::Current()->gameObject);
    window->gameObject->localPosition.y = 110;
    // The window is hidden while the toasts appear, so they take their places without regard to
    // its title.
    window->Hide();
    SimpleTip::ShowTip("一");
    SimpleTip::ShowTip("二");
    Seconds(0.5f);
    window->Show();
    const float title = 226;
    // Proves that the title really opens on top of the first toast. Without this overlap the
    // checks after the next half second would pass without any toast having moved.
    EXPECT_LT(std::abs(HeightOf("一") - title), 40);
    Seconds(0.5f);
    SavePicture("toasts");
    EXPECT_GE(std::abs(HeightOf("一") - title), 40);
    EXPECT_GE(std::abs(HeightOf("二") - title), 40);
    EXPECT_LE(HeightOf("二"), HeightOf("一") - 56);
    // The toasts are now 2.6 seconds old (0.5 + 0.5 + 1.6). Being moved must not restart their
    // lifetime.
    Seconds(1.6f);
    EXPECT_FALSE(Sees("一") || Sees("二"));  // toasts that have moved still disappear on time
}

TEST_F(WindowTest, NewMessageReplacesTextAndActionOfAnOpenMessageBox) {
    std::vector<int> run;
    MessageBox::ShowMessage("标题", "旧", false, [&] { run.push_back(1); });
    // The third argument decides whether the box offers 前往充值. The first message passes false and
    // this one true, so the button also shows that the options were replaced along with the text.
    MessageBox::ShowMessage("标题", "新", true, [&] {
        run.push_back(2);
        // Opens a new message from inside the button's own action. If the box closed itself after
        // running the action, it would close this new message too.
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughGold);
    });
    Frames();
    EXPECT_TRUE(Sees("前往充值"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_THAT(run, ElementsAre(2));
    EXPECT_TRUE(Sees("您的金币不足了"));  // the button's action has opened this dialog
    EXPECT_FALSE(Sees("前往充值"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(Sees("您的金币不足了"));
    // A type that has no dialog raises an exception instead of opening an empty box.
    EXPECT_THROW(MessageBox::ShowTypeMessage(TextConfigType::LotteryRule), std::out_of_range);
}

// Lasting messages return one after the other, the newest first, each with its own action. A refusal stays in front.
TEST_F(WindowTest, LastingMessagesReturnUntilTheyAreConfirmed) {
    std::vector<std::string> confirmed;
    const auto showLasting = [&](const std::string& text) {
        // The text is captured by value because the action runs long after this call has returned;
        // the list outlives all the messages and is captured by reference.
        MessageBox::ShowLastingMessage("警告", text, [&confirmed, text] { confirmed.push_back(text); });
    };
    for (const char* text : {"甲", "乙", "甲"}) showLasting(text);  // a message that is raised again isn't shown twice
    Frames();
    EXPECT_TRUE(Sees("甲"));
    MessageBox::ShowMessage("提示", "账号已被封停", true, nullptr);
    showLasting("丙");
    Frames();
    EXPECT_TRUE(Sees("账号已被封停"));
    TapTwiceInPlace("确定");  // the second tap doesn't confirm the message that returns
    EXPECT_TRUE(Sees("丙"));
    EXPECT_FALSE(Sees("前往充值"));
    EXPECT_THAT(confirmed, testing::IsEmpty());
    // 丙 was raised last. 甲 comes before 乙 because raising it again made it the newer of the two:
    // 甲, 乙, 甲 leaves the order 甲, 乙.
    for (const char* text : {"丙", "甲", "乙"}) {
        EXPECT_TRUE(WaitFor(text));
        // Closing the box from outside doesn't count as a confirmation, so the same text has to
        // come back. The tap on 确定 is what removes it for good.
        TipPool::instance()->MessageBox->Hide();  // as a log-out does
        EXPECT_TRUE(WaitFor(text));
        EXPECT_TRUE(Tap("确定"));
    }
    // Leaves time for a fourth message to return, which would happen if the repeated 甲 had been
    // stored twice.
    Seconds(1);
    EXPECT_FALSE(Sees("确定"));
    EXPECT_THAT(confirmed, ElementsAre("丙", "甲", "乙"));
}

TEST_F(WindowTest, ConfirmDialogCallsItsHandlerOnceAndCanReopen) {
    TipOption* dialog = UIManager::GetTipOption();
    EXPECT_EQ(TipOption::Instance(), dialog);
    int confirmed = 0, cancelled = 0;
    dialog->Show(
        "问?", [&] { ++confirmed; }, [&] { ++cancelled; }, TipOption::KeepDepth);
    Frames();
    EXPECT_TRUE(Tap("取消"));
    EXPECT_FALSE(dialog->IsShown());
    // The action reopens the very dialog whose button is being handled. The dialog has to be
    // closed before the action runs, or it would hide the new question.
    dialog->ShowSingleConfirmBtn(
        "知",
        [&] {
            ++confirmed;
            dialog->Show("再问?", {}, {}, -500);
        },
        TipOption::KeepDepth);
    Frames();
    EXPECT_FALSE(Sees("取消"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(Sees("再问?"));
    // The reopened dialog has empty handlers. Confirming it just closes it, so confirmed stays at
    // 1.
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(dialog->IsShown());
    EXPECT_EQ(confirmed, 1);
    EXPECT_EQ(cancelled, 1);
}

TEST_F(WindowTest, WindowIsInitialisedOnceAndHiddenBeforeItsCloseCallback) {
    auto* window = Templates::Create<TestWindow>("Test/Window", UIRoot::Current()->gameObject);
    // Disposing of a window that hasn't been initialised does nothing: the recorded list below
    // begins with "Init", not "Despose".
    window->StartDespose();
    window->StartInit();
    window->StartInit();
    EXPECT_FALSE(window->IsShown());
    window->OnCloseAction.Add({window, &TestWindow::OnClosed});
    window->Show();
    Seconds(0.5f);
    EXPECT_TRUE(Tap("close"));
    window->StartDespose();
    // StartInit gives "Init" and the first "Hide", although it is called twice. The tap on the
    // close button gives the second "Hide" and then "closed", so the callback finds the window
    // already hidden. The second StartDespose gives "Despose".
    EXPECT_THAT(window->calls, ElementsAre("Init", "Hide", "Hide", "closed", "Despose"));

    auto* panel = GameObject::CreateWith<Panel>("panel", UIRoot::Current()->gameObject);
    panel->depth = 12;
    window->Show();
    // Moving to a panel hides the window, makes it a child of that panel and raises its first
    // child panel to one above the panel's depth: 12 + 1 = 13.
    window->ChangeToPanel(panel);
    EXPECT_FALSE(window->IsShown());
    EXPECT_EQ(window->childPanel[0]->depth, 13);
    EXPECT_EQ(window->gameObject->Parent(), panel->gameObject);
    window->Show();
    window->ChangeToPanel(panel);
    // Null is a valid argument and leaves the window shown.
    window->ChangeToPanel(nullptr);
    EXPECT_TRUE(window->IsShown());
}

TEST_F(WindowTest, WindowReceivesEachEventOnceUntilItIsHidden) {
    auto* window = Templates::Create<TestWindow>("Test/Window", UIRoot::Current()->gameObject);
    EventSubject subject;
    const auto tell = [&](int count) {
        EventManager::DispatchSimpleEvent(CustomEventType::User_Strength_Change);
        subject.DispatchEvent("count", count);
    };
    window->Hear(subject);
    window->Hear(subject);  // as if the window was shown twice without being hidden
    // Taken before the window is hidden, like the callback of a request that is under way. The
    // same handler is then called in all three phases.
    const Handler<const int&> reply = window->Reply();
    tell(1);
    reply(2);
    window->Hide();
    tell(3);
    reply(4);
    window->Hear(subject);
    tell(5);
    reply(6);  // ignored: the request was sent before the window was hidden
    // tell(1) gives "strength" and "1", and reply(2) gives "2". After "Hide", tell(3) and reply(4)
    // leave nothing. Listening again lets tell(5) through, but not reply(6).
    EXPECT_THAT(window->calls, ElementsAre("strength", "1", "2", "Hide", "strength", "5"));
}

TEST_F(WindowTest, NewestDialogIsInFrontOfOlderDialogs) {
    TipOption::Ask("先问?", {});
    MessageBox::ShowMessage("标题", "内容", false, {});
    TipOption::Ask("再问?", {});
    Frames();
    // The oldest question is covered, so a tap at its place must not reach it. The dialogs then
    // close from front to back: 再问?, the message box, 先问?.
    EXPECT_FALSE(UiDriver::Tap("先问?"));
    EXPECT_TRUE(Tap("取消"));
    EXPECT_FALSE(Sees("再问?"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(Sees("内容"));
    EXPECT_TRUE(Tap("取消"));
    EXPECT_FALSE(Sees("先问?"));
}

TEST_F(WindowTest, CachedWindowsAreCreatedOnceAndKeptAcrossScenes) {
    UiCacheMgr& cache = *UiCacheMgr::Instance();
    GameObject* root = UIRoot::Current()->gameObject;
    // Starts the cache's preloading, which then runs over the following frames.
    EventManager::DispatchSimpleEvent(CustomEventType::EndResourceLoad);
    auto* rule = cache.GetUi<RuleView>(UIType::RuleView, root);
    ASSERT_TRUE(rule);
    EXPECT_TRUE(rule->gameObject->IsInSubtreeOf(root));
    // A type for which the cache has no window gives null, not an exception.
    EXPECT_EQ(cache.GetUi(UIType::TipMenu, root), nullptr);
    ASSERT_TRUE(cache.GetUi(UIType::SighInWindow, root));  // the window that the cache would preload next
    // Gives the preloading time to reach the window that was just handed out. It must notice that
    // this window exists and not create a second one.
    Frames(60);
    EXPECT_FALSE(cache.UiTransformParent->Child("SighinWindow"));
    EXPECT_EQ(FindComponents<RuleView>(true).size(), 1u);
    GameObject* reward = cache.GetUi(UIType::GetReward, root);
    // Returns the windows to the cache's own parent and deactivates them, so they aren't destroyed
    // together with the scene's root.
    cache.BackAllUi();
    for (GameObject* window : {rule->gameObject, reward}) {
        EXPECT_TRUE(window->IsInSubtreeOf(cache.UiTransformParent));
        EXPECT_FALSE(window->IsActive());
    }
    EXPECT_EQ(UiCacheMgr::GetUiName(UIType::BossBattle), "");
    EXPECT_EQ(UiCacheMgr::GetUiName(UIType::GuardBattle), "GuardBattleWindow1");
}

TEST_F(WindowTest, TapsAreBlockedWhileARequestIsPending) {
    TipOption::Ask("问?", {});
    Frames();
    EventManager::DispatchSimpleEvent(CustomEventType::Net_Loading);
    Frames();
    // Taps are blocked at once, but the notice appears only after a longer wait, so that short
    // requests don't make it flicker.
    EXPECT_FALSE(UiDriver::Tap("取消"));
    EXPECT_FALSE(Sees("请稍候…"));
    // No pause between two events is longer than 0.3 seconds. The notice can appear only if the
    // waiting time adds up, here to 1.5 seconds.
    for (int request = 0; request < 5; ++request) {  // consecutive requests count as one long wait
        Seconds(0.3f);
        EventManager::DispatchSimpleEvent(CustomEventType::Net_Loading);
    }
    EXPECT_TRUE(Sees("请稍候…"));
    EventManager::DispatchSimpleEvent(CustomEventType::Net_LoadEnd);
    Frames();
    EXPECT_TRUE(Tap("取消"));
}

TEST(NetLoadingMask, PendingRequestBlocksTapsForTenSecondsAtMost) {
    GameObject* shelter = nullptr;
    World::Build([&] {
        auto* mask = GameObject::CreateWith<NetLoadingMask>("Mask");
        mask->clickShelter = shelter = GameObject::Create("Shelter", mask->gameObject);
    });
    EXPECT_FALSE(shelter->ActiveSelf());
    const auto tell = [](CustomEventType type) { EventManager::DispatchSimpleEvent(type); };
    tell(CustomEventType::Net_Loading);
    World::Frame(8);
    tell(CustomEventType::Net_Loading);
    // 16 seconds after the first request the shelter is still there, since the second request
    // restarted the ten seconds.
    World::Frame(8);
    EXPECT_TRUE(shelter->ActiveSelf());
    // Now 11 seconds have passed since the second request, which is over the limit, although no
    // Net_LoadEnd has arrived.
    World::Frame(3);
    World::Frame(0);
    EXPECT_FALSE(shelter->ActiveSelf());
    tell(CustomEventType::Net_Loading);
    tell(CustomEventType::Net_LoadEnd);
    EXPECT_FALSE(shelter->ActiveSelf());
    // There is no fixture here to do this. Without it, the mask's listeners would remain for the
    // tests that run later.
    World::Quit();
    EventManager::ClearAllListener();
}

TEST_F(WindowTest, LongRulesTextScrollsInsteadOfShrinking) {
    auto* rule = Templates::Create<RuleView>("Prefabs/UI/RuleView", UIRoot::Current()->gameObject);
    std::string text;
    for (int i = 0; i < 40; ++i) text += "一行\n";
    rule->Show("规则", text);
    const auto* view = rule->gameObject->FindInSubtree<ScrollView>();
    // Forty lines don't fit into the view. The text has to keep its font size of 20 and become
    // scrollable instead.
    EXPECT_GT(view->Range(), 500);
    EXPECT_FLOAT_EQ(rule->ContentLb->FittedFontSize(), 20);
    // Showing a short text in the same window has to reset the scroll range to 0.
    rule->Show("规则", "一行");
    EXPECT_EQ(view->Range(), 0);
}
