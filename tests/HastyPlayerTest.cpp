/*
 * Logs in and then plays 300 rounds of random taps. Each round taps, lets a random number of
 * frames pass and searches the log for exceptions and failed assertions; the first bad round ends
 * the test. The parameter chooses the account and seeds the taps.
 */
#include <algorithm>

#include "app/GameManager.h"
#include "login/LoginFixture.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/services/Device.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"

// Somebody who taps whatever lies there, also twice and while things load or leave.
class HastyPlayerTest : public LoginFixture, public testing::WithParamInterface<int> {
protected:
    static void TapAnything() {
        std::vector<glm::vec2> places;
        for (const Ui::Shown& shown : Ui::All()) {
            const GameObject* object = shown.widget->gameObject;
            const auto* listener = object->Get<ClickListener>();
            // The hit test leaves out buttons that something else covers.
            if (listener && listener->click && Input::Hit(shown.place) == object) places.push_back(shown.place);
        }
        const auto any = [](float length) { return Random::Fraction(-length / 2, length / 2); };
        // One tap in eight goes to a random point, measured from the middle of the screen, as do
        // all taps when no button can be hit.
        if (places.empty() || Random::Range(0, 8) == 0) places = {{any(UIRoot::Width), any(UIRoot::Height)}};
        const glm::vec2 place = places[static_cast<size_t>(Random::Range(0, static_cast<int>(places.size())))];
        Input::Tap(place);
        if (Random::Range(0, 4) == 0) Input::Tap(place);
    }

    void Play(int taps) {
        for (int i = 0; i < taps; ++i) {
            TapAnything();
            // One round in ten waits 120 frames, or 2 s; the others wait 1 to 14 frames, often too
            // short for a window to open.
            int frames = Random::Range(0, 10) == 0 ? 120 : Random::Range(1, 15);
            // WaitFor instead of Frames, because it sleeps between frames and so lets other
            // threads work.
            WaitFor([&] { return frames-- == 0; });
            for (const LogLine& line : Log::LastLines())
                EXPECT_TRUE(line.type != LogType::Exception && line.type != LogType::Assertion) << line.text;
            ASSERT_FALSE(HasFailure()) << "tap " << i << " in " << Scenes::Current();
            if (Device::QuitAsked()) return;
        }
    }
};

TEST_P(HastyPlayerTest, BreaksNothing) {
    StartAtLogin();
    ASSERT_TRUE(Press("账号登录"));
    ASSERT_TRUE(Enter("请输入账号", GetParam() % 2 ? "veteran" : "luban7"));
    ASSERT_TRUE(Enter("请输入密码", "secret7"));
    ASSERT_TRUE(Press("登录"));
    if (GetParam() % 2 == 0) CreateRole("鲁班");
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // Seeded after the login, so that random numbers drawn there don't shift the taps.
    Random::Seed(static_cast<uint32_t>(GetParam()));
    Play(300);
}

INSTANTIATE_TEST_SUITE_P(Chance, HastyPlayerTest, testing::Range(0, 4));
