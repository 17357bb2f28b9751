/*
 * Taps twice or more at one place on the screen and checks what the later taps do to whatever lies
 * there by then. Positions are read from the buttons while their window is still open and are
 * reused after it has closed. Effects are judged by the open windows, by dialogs and by the
 * commands that the server has received.
 */
#include <gmock/gmock.h>

#include "app/ui/TipOption.h"
#include "city/City.h"
#include "game/GameManager.h"
#include "net/ActionFactory.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"

// A second tap at the button that closed a window must not spend anything, open a dialog or close anything else.
class SecondTapTest : public City {
protected:
    void SetUp() override { BeginAsConqueror(); }

    std::vector<int> Commands() const {
        // Keeps the requests whose action is of kind Command, so windows may still fetch data
        // without failing a comparison. Ids for which the factory creates no action are skipped.
        std::vector<int> commands;
        for (const auto& request : server.ReceivedRequests()) {
            const auto action = ActionFactory::Create(request.actionId);
            if (action && action->Kind == Command) commands.push_back(request.actionId);
        }
        return commands;
    }
};

// All close buttons in the corner of the screen are at the same place.
TEST_F(SecondTapTest, QuickTapsOnTheCloseButtonCloseOneWindowEach) {
    for (const double pause : {0.3, 0.4}) {
        const std::vector types{UIType::Bag, UIType::Mail, UIType::Arena, UIType::Lottery, UIType::MainTask};
        for (const UIType type : types) {
            MainCityManager::Open(type);
            Seconds(0.7f);
        }
        // Counted rather than assumed to be five, so the test doesn't depend on all these windows
        // staying open together.
        size_t openCount = OpenWindows().size();
        ASSERT_GE(openCount, 3u);
        const glm::vec2 position = Ui::PositionOf(Manager().Window(types.back())->closeBtn);
        // Reports the current widgets as drawn a second ago, so that the first press doesn't seem
        // to follow a change of the screen.
        ImpatientTaps::OnDrawn(Time::RealNow() - 1, Ui::VisibleWidgets());
        // If a tap closes no window or two, the count differs at the start of the next round.
        for (; openCount > 0; --openCount) {
            ASSERT_EQ(OpenWindows().size(), openCount) << pause;
            Input::Press(position, Time::RealNow());
            for (const double next = Time::RealNow() + pause; Time::RealNow() < next;) {
                Frames();
                ImpatientTaps::OnDrawn(Time::RealNow(), Ui::VisibleWidgets());
                // Releases about 0.07 seconds after the press: with a pause of 0.3, once less than
                // 0.23 seconds remain. The other frames let the screen change before the next tap.
                if (next - Time::RealNow() < pause - 0.07) Input::Release(position);
            }
        }
        EXPECT_EQ(OpenWindows().size(), 0u);
        Seconds(3);
    }
}

// The windows are returned to the cache before the scene ends.
TEST_F(SecondTapTest, NothingOpensWhileTheCityIsLeft) {
    const auto entry =
        std::ranges::find(Manager().menuButtons, UIType::ActivityWindow, &MainCityManager::WindowEntry::type);
    const glm::vec2 position = Ui::PositionOf(entry->object);
    // Makes sure that the press reaches the button and not something that covers it.
    ASSERT_EQ(Input::HitTest(position), entry->object);
    // The press comes before the change of scene and the release after it, so the tap ends while
    // the city is being left.
    Input::Press(position);
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
    server.BreakNextReply(ActionType::ActivityList);
    Input::Release(position);
    MainCityManager::Open(UIType::ActivityWindow);  // as by a reply
    Seconds(1);
    EXPECT_THAT(OpenWindows(), testing::IsEmpty());
}

TEST_F(SecondTapTest, TappingACloseButtonTwiceOnlyClosesItsWindow) {
    std::vector<MainCityManager::WindowEntry> entries = Manager().menuButtons;
    entries.insert(entries.end(), Manager().buildingEntries.begin(), Manager().buildingEntries.end());
    int closed = 0;
    for (const auto& [object, type, open] : entries) {
        if (type == UIType::GangListWindow) continue;  // this button leads to another scene
        SCOPED_TRACE(object->name);
        // An entry with a function of its own is opened by that, the others by their type.
        open ? open() : MainCityManager::Open(type);
        Seconds(0.7f);
        const FullScreenWindow* window = Manager().Window(type);
        if (!window->IsShown() || !window->closeBtn) continue;
        const glm::vec2 position = Ui::PositionOf(window->closeBtn);
        Input::Tap(position);
        Seconds(0.5f);
        EXPECT_FALSE(window->IsShown());
        // Taken after the first tap, so that commands sent while the window was open or closing
        // don't count.
        const auto before = Commands();
        Input::Tap(position);
        Seconds(0.5f);
        EXPECT_EQ(Commands(), before);
        EXPECT_FALSE(FindComponent<TipOption>());
        // Closes what is still open, so that the next entry starts from the bare city.
        for (const UIType behind : OpenWindows()) Manager().Window(behind)->Hide();
        ++closed;
    }
    // Guards against a loop that passes because it skipped nearly all windows.
    EXPECT_GT(closed, 20);
}
