#include "platform/ui/Fade.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "platform/sdl/Snapshot.h"
#include "platform/ui/Input.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Ui.h"

namespace {

class FadeTest : public testing::Test {
protected:
    void SetUp() override {
        root = UIRoot::Create();
        World::Build([&] {
            Layout ui(*root->gameObject);
            ui.Screen();
            ui.Stack(Screen::Full, Screen::Full, [&] {
                auto* light = ui.Add<Painting>(Screen::Full, Screen::Full);
                light->paint = [](Painter& painter) { painter.Box({0, 0}, Screen::Smallest, 0, {}); };
                behind = light->gameObject;
                window = ui.Stack(Screen::Full, Screen::Full, [&] {
                    view = ui.Stack(Screen::Full, Screen::Full, [&] {
                        ui.Here()->Add<Fade>();
                        auto* shade = ui.Add<Painting>(Screen::Full, Screen::Full);
                        shade->paint = [](Painter& painter) {
                            painter.Box({0, 0}, Screen::Smallest, 0, Color{0, 0, 0, 0.8f});
                        };
                        page = shade->gameObject;
                        ClickListener::Of(ui.Here());
                    });
                });
            });
        });
        ClickListener::Of(behind);
        window->SetActive(false);
        EXPECT_EQ(Frame(), 1) << "the window was never drawn";
    }
    void TearDown() override { World::Quit(); }

    // Runs a frame and returns its brightness, from 0 to 1.
    static float Frame(float seconds = 1 / 60.0f) {
        World::Frame(seconds);
        Snapshot picture(32, 18);
        picture.Paint(Ui::Draw);
        return picture.At(16, 9).r;
    }
    // Runs half a second. Returns the brightness at its end, and fails if it changes at once.
    static float Settle(float before) {
        for (int i = 0; i < 30; ++i) {
            const float now = Frame();
            EXPECT_LT(std::abs(now - before), 0.1f) << "frame " << i;
            before = now;
        }
        return before;
    }
    static GameObject* Hit() { return Input::Hit({0, 0}); }

    UIRoot* root = nullptr;
    GameObject *behind = nullptr, *window = nullptr, *view = nullptr, *page = nullptr;
};

}  // namespace

TEST_F(FadeTest, WindowsFadeGraduallyButTapsTakeEffectAtOnce) {
    for (GameObject* hidden : {window, view}) {
        SCOPED_TRACE(hidden->name);
        hidden->SetActive(false);
        window->SetActive(true);
        view->SetActive(true);
        EXPECT_EQ(Hit(), view);
        EXPECT_NEAR(Settle(1), 0.2f, 0.01f);
        hidden->SetActive(false);
        EXPECT_EQ(Hit(), behind);
        EXPECT_EQ(Settle(0.2f), 1);
    }
}

TEST_F(FadeTest, WindowReopenedDuringItsFadeOutStaysVisible) {
    window->SetActive(true);
    Settle(1);
    view->SetActive(false);
    Frame();
    view->SetActive(true);
    EXPECT_LT(Frame(), 0.4f);
    EXPECT_NEAR(Settle(Frame()), 0.2f, 0.01f);
}

// Many windows hide their pages, or show a placeholder instead, when they close.
TEST_F(FadeTest, ClosedWindowFadesOutWithItsLastVisibleContent) {
    window->SetActive(true);
    Settle(1);
    page->SetActive(false);
    view->SetActive(false);
    EXPECT_EQ(Settle(0.2f), 1);

    view->SetActive(true);
    EXPECT_EQ(Settle(1), 1) << "the page is still hidden";
    page->SetActive(true);
    window->SetActive(false);
    EXPECT_EQ(Settle(1), 1) << "the page was never drawn";
}

TEST_F(FadeTest, DialogThatIsStillFadingInFadesOutWithItsWindow) {
    window->SetActive(true);
    Settle(1);
    const auto* dialog = GameObject::With<Fade>("dialog", view);
    for (int i = 0; i < 4; ++i) Frame();
    const float opacity = Fade::OpacityOf(dialog->gameObject);
    ASSERT_LT(opacity, 0.5f);
    window->SetActive(false);
    EXPECT_EQ(Fade::OpacityOf(dialog->gameObject), opacity);
    EXPECT_EQ(Settle(0.2f), 1);
}

TEST_F(FadeTest, PagesMovedOutOfAClosingWindowAreShownAtOnce) {
    window->SetActive(true);
    Settle(1);
    page->SetActive(false);
    window->SetActive(false);
    page->SetParent(behind);
    page->SetActive(true);
    EXPECT_NEAR(Frame(), 0.2f, 0.01f);
}

TEST_F(FadeTest, LongFrameDoesNotSkipTheFadeOutOfADestroyedWindow) {
    window->SetActive(true);
    Settle(1);
    Fade::OutAndDestroy(window);
    EXPECT_LT(Frame(1), 0.5f);
    EXPECT_LT(Frame(1), 0.7f);
    EXPECT_EQ(Settle(Frame()), 1);
    EXPECT_FALSE(Exists(window));
}

TEST_F(FadeTest, WindowIsDestroyedAfterItsFadeOut) {
    window->SetActive(true);
    Settle(1);
    Fade::OutAndDestroy(window);
    EXPECT_EQ(Hit(), behind);
    EXPECT_TRUE(Exists(window));
    EXPECT_EQ(Settle(0.2f), 1);
    EXPECT_FALSE(Exists(window));
}
