#include <algorithm>
#include <cstdlib>

#include "app/GameManager.h"
#include "config/fighters/FighterConfig.h"
#include "login/LoginFixture.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/services/Device.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// Taps random buttons, sometimes twice, and also during loading and animations. SEED=100 in the environment makes other
// random runs; a failure prints the SEED with which the first run repeats it.
class RandomTapsTest : public LoginFixture, public testing::WithParamInterface<int> {
protected:
    void TapRandomButton() {
        std::vector<glm::vec2> positions;
        for (const Ui::VisibleWidget& shown : Ui::VisibleWidgets()) {
            const GameObject* object = shown.widget->gameObject;
            const auto* listener = object->Get<ClickListener>();
            if (listener && listener->clickHandler && Input::HitTest(shown.position) == object)
                positions.push_back(shown.position);
        }
        const auto any = [](float length) { return Random::Fraction(-length / 2, length / 2); };
        if (positions.empty() || Random::Range(0, 8) == 0)
            positions = {{any(Screen::MinSize.x), any(Screen::MinSize.y)}};
        const glm::vec2 position = positions[static_cast<size_t>(Random::Range(0, static_cast<int>(positions.size())))];
        Input::Tap(position);
        if (Random::Range(0, 4) != 0) return;
        Frames();  // the real window also sends one tap per frame
        Input::Tap(position);
    }

    // Expects the same items and heroes in client and server, once the last reply has arrived.
    void CompareWithServer() {
        if (Scenes::Current() != GameManager::MainSceneName || GameManager::m_instance->IsEnteringGame()) return;
        // Item counts by id and hero levels by type, in the client and on the server.
        std::map<int, int> items, itemsOnServer, heroes, heroesOnServer;
        const auto same = [&] {
            server.EditWorld(UserInfo::nickname, [&](const local_server::Role& role) {
                itemsOnServer = role.bag;
                for (const local_server::Hero& hero : role.heroes) heroesOnServer[hero.typeId] = hero.level;
            });
            for (const auto& [id, count] : itemsOnServer) items[id] = UserInfo::GetItemNum(id);
            for (const auto& hero : UserInfo::enableFighterList) heroes[hero->configInfo->typeId] = hero->level;
            return items == itemsOnServer && heroes == heroesOnServer;
        };
        WaitFor(same);
        EXPECT_EQ(items, itemsOnServer);
        EXPECT_EQ(heroes, heroesOnServer);
    }

    void Play(int taps) {
        for (int i = 0; i < taps; ++i) {
            TapRandomButton();
            int frames = Random::Range(0, 10) == 0 ? 120 : Random::Range(1, 15);
            WaitFor([&] { return frames-- == 0; });
            for (const LogLine& line : Log::LastLines())
                EXPECT_TRUE(line.type != LogType::Exception && line.type != LogType::Assertion) << line.text;
            ASSERT_FALSE(HasFailure()) << "tap " << i << " in " << Scenes::Current();
            if (Device::IsQuitRequested()) return;
        }
    }
};

TEST_P(RandomTapsTest, RandomFastTapsCauseNoErrorsOrWrongItemCounts) {
    const char* first = std::getenv("SEED");
    const int seed = GetParam() + (first ? std::atoi(first) : 0);
    SCOPED_TRACE("SEED=" + std::to_string(seed));
    Random::Seed(static_cast<uint32_t>(seed));
    server.EditWorld([&](local_server::World& world) { world.random.seed(static_cast<uint32_t>(seed)); });
    StartAtLogin();
    ASSERT_TRUE(Press("账号登录"));
    ASSERT_TRUE(Enter("请输入账号", seed % 2 ? "veteran" : "luban7"));
    ASSERT_TRUE(Enter("请输入密码", "secret7"));
    ASSERT_TRUE(Press("登录"));
    if (seed % 2 == 0) CreateRole("鲁班");
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    Play(300);
    CompareWithServer();
}

INSTANTIATE_TEST_SUITE_P(Chance, RandomTapsTest, testing::Range(0, 4));
