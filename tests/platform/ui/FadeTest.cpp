/*
 * Checks fades by the brightness of one pixel in the middle of a tiny picture. Frame updates the
 * world, paints it and returns that brightness; Settle repeats this for half a second and fails on
 * any jump. A test changes the window, page or background and then passes Settle the brightness
 * from before the change, so that the first new frame is compared with it as well.
 */
#include "platform/ui/Fade.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/sdl/Glyphs.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/Input.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Ui.h"

namespace {

// A bright scene, and a window that darkens it: their brightness is 1 and 0.2.
class FadeTest : public testing::Test {
protected:
    void SetUp() override {
        picture.EnablePictureCache(1 << 20);
        World::Build([&] {
            Layout ui(*UIRoot::Create()->gameObject);
            ui.Stack(Screen::Full, Screen::Full, [&] {
                behind = Light(ui, {});
                ui.Panel(10, [&] {
                    window = ui.Stack(Screen::Full, Screen::Full, [&] {
                        ui.Here()->Add<Fade>();
                        ClickListener::Of(ui.Here());
                        // Black with an alpha of 0.8 lets a fifth of the white behind it through:
                        // 1 * (1 - 0.8) = 0.2.
                        page = Light(ui, {0, 0, 0, 0.8f});
                    });
                });
            });
        });
        ClickListener::Of(behind->gameObject);
        window->SetActive(false);
        // Runs until hiding the window can have no effect any more, so that tests begin with a
        // steady, bright picture.
        Settle(Frame());
    }
    void TearDown() override { World::Quit(); }

    static Painting* Light(Layout& ui, Color color) {
        auto* light = ui.Add<Painting>(Screen::Full, Screen::Full);
        SetColor(light, color);
        return light;
    }
    static void SetColor(Painting* light, Color color) {
        light->paint = [color](Painter& painter) { painter.Box({0, 0}, Screen::MinSize * 2.0f, 0, color); };
    }

    // Runs a frame and returns its brightness, from 0 to 1.
    float Frame(float seconds = 1 / 60.0f) {
        World::Frame(seconds);
        picture.Paint(Ui::Draw);
        return picture.PixelAt(16, 9).r;
    }
    // Runs half a second. Returns the brightness at its end, and fails if it changes at once.
    float Settle(float before) {
        for (int i = 0; i < 30; ++i) {
            const float now = Frame();
            // Going from 1 to 0.2 in steps below 0.1 takes at least nine frames, so a window that
            // appears at once fails here.
            EXPECT_LT(std::abs(now - before), 0.1f) << "frame " << i;
            before = now;
        }
        return before;
    }
    static GameObject* Hit() { return Input::HitTest({0, 0}); }

    Snapshot picture{32, 18};
    GameObject* window = nullptr;
    Painting *behind = nullptr, *page = nullptr;
};

}  // namespace

TEST_F(FadeTest, WindowFadesInAndOutWhileTapsFollowAtOnce) {
    window->SetActive(true);
    EXPECT_EQ(Hit(), window);
    EXPECT_NEAR(Settle(1), 0.2f, 0.01f);
    window->SetActive(false);
    EXPECT_EQ(Hit(), behind->gameObject);
    EXPECT_NEAR(Settle(0.2f), 1, 0.01f);
}

// At higher battle speeds, the game is updated twice per drawn frame.
TEST_F(FadeTest, FadeLastsEquallyLongWithTwoUpdatesPerFrame) {
    window->SetActive(true);
    for (float seconds = 0; seconds < Fade::DefaultSeconds + 0.02f; seconds += 1 / 60.0f) {
        // Updates without drawing; the call of Frame below updates again and draws. A fade that
        // counted just one of the two updates would be only about half done at the end.
        World::Frame(1 / 120.0f);
        Frame(1 / 120.0f);
    }
    EXPECT_NEAR(picture.PixelAt(16, 9).r, 0.2f, 0.01f);
}

TEST_F(FadeTest, ClosedWindowFadesOutWithItsLastContentEvenIfDestroyed) {
    window->SetActive(true);
    Settle(1);
    // The page that darkens the picture is gone before the window closes. The fade must still
    // start at 0.2, from what was drawn last.
    page->gameObject->SetActive(false);
    window->SetActive(false);
    EXPECT_NEAR(Settle(0.2f), 1, 0.01f);

    page->gameObject->SetActive(true);
    window->SetActive(true);
    Settle(1);
    Destroy(window);
    EXPECT_NEAR(Settle(0.2f), 1, 0.01f);
}

TEST_F(FadeTest, WindowThatReopensDuringItsFadeChangesGradually) {
    window->SetActive(true);
    Settle(1);
    window->SetActive(false);
    Frame();
    Frame();
    // The window is partly faded out by now. Reopening must go on from this brightness, neither
    // from 0.2 nor from 1.
    const float before = Frame();
    window->SetActive(true);
    EXPECT_NEAR(Settle(before), 0.2f, 0.01f);
}

TEST_F(FadeTest, LongFrameDoesNotSkipTheFadeInOfAWindow) {
    window->SetActive(true);
    // Each of these frames lasts a whole second, yet the brightness may fall only a little at a
    // time.
    EXPECT_GT(Frame(1), 0.9f);
    EXPECT_GT(Frame(1), 0.85f);
    EXPECT_GT(Frame(1), 0.65f);
}

TEST_F(FadeTest, BackgroundChangesAreShownAtOnceWhileAWindowFadesOut) {
    window->SetActive(true);
    Settle(1);
    window->SetActive(false);
    Frame();
    SetColor(behind, {0, 0, 0});
    // A fade that showed an old picture of the whole screen would still be bright here.
    EXPECT_NEAR(Frame(), 0, 0.01f);
}

TEST_F(FadeTest, WidgetChangesFadeAfterACallOfFadeChange) {
    window->SetActive(true);
    Settle(1);
    SetColor(page, {});
    // The page was changed before this call, but no frame has been drawn since, so the fade can
    // still start from the old look.
    Fade::FadeChange(page->gameObject);
    EXPECT_NEAR(Settle(0.2f), 1, 0.01f);
}

TEST_F(FadeTest, NewSceneFadesInOverThePreviousScene) {
    SetColor(behind, {0, 0, 0});
    Fade::FadeWholeScreen();
    EXPECT_NEAR(Settle(1), 0, 0.01f);
}

// Static content is drawn into textures of its own, also while the new scene is drawn into a texture for the fade.
TEST_F(FadeTest, NewSceneFadesInWhileItsContentIsCached) {
    page->paint = [](Painter& painter) {
        // Twenty layers leave 0.8^20, about 0.012, of the brightness, which is within the
        // tolerance of 0.02 below.
        for (int i = 0; i < 20; ++i) painter.Box({0, 0}, Screen::MinSize, 9, {0, 0, 0, 0.2f});
    };
    window->SetActive(true);
    for (int i = 0; i < 3; ++i) Frame();
    Fade::FadeWholeScreen();
    for (int i = 0; i < 30; ++i) Frame();
    EXPECT_NEAR(Frame(), 0, 0.02f);
    window->SetActive(false);
    EXPECT_NEAR(Settle(0), 1, 0.01f);
}

// The last frame can't be drawn again, since its texts would show other characters.
TEST_F(FadeTest, FadeIsSkippedAfterTheGlyphAtlasWasCleared) {
    window->SetActive(true);
    Settle(1);
    Glyphs::Shared().Clear();
    window->SetActive(false);
    // The first frame is already bright: without its last picture, the window vanishes at once.
    EXPECT_NEAR(Frame(), 1, 0.01f);
    EXPECT_NEAR(Settle(1), 1, 0.01f);
}
