#include <algorithm>
#include <cstdlib>

#include "config/fighters/FighterConfig.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "login/LoginFixture.h"
#include "net/Net.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/scene/Time.h"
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
    static int Seed() {
        const char* first = std::getenv("SEED");
        return GetParam() + (first ? std::atoi(first) : 0);
    }

    // Enters the city with a new player or with one who has all features.
    void StartInCity(bool isNewPlayer) {
        Random::Seed(static_cast<uint32_t>(Seed()));
        server.EditWorld([](local_server::World& world) { world.random.seed(static_cast<uint32_t>(Seed())); });
        StartAtLogin();
        ASSERT_TRUE(Press("账号登录"));
        ASSERT_TRUE(Enter("请输入账号", isNewPlayer ? "luban7" : "veteran"));
        ASSERT_TRUE(Enter("请输入密码", "secret7"));
        ASSERT_TRUE(Press("登录"));
        if (isNewPlayer) CreateRole("鲁班");
        ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    }

    void TapRandomButton() {
        std::vector<glm::vec2> positions;
        for (const Ui::VisibleWidget& shown : Ui::VisibleWidgets()) {
            const GameObject* object = shown.widget->gameObject;
            const auto* listener = object->Get<ClickListener>();
            if (!listener || Input::HitTest(shown.position) != object) continue;
            if (listener->clickHandler || !listener->addedClickHandlers.Empty()) positions.push_back(shown.position);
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

    // Loses, refuses or delays the next reply to a message that the client has sent before.
    void InjectRandomFault() {
        const auto requests = server.ReceivedRequests();
        const int action = requests[static_cast<size_t>(Random::Range(0, static_cast<int>(requests.size())))].actionId;
        switch (Random::Range(0, 6)) {
            case 0: server.BreakNextReply(action); break;
            case 1: server.FailNextRequest(action, 1, "系统繁忙"); break;
            default: server.DelayNextReply(action, Random::Fraction(0.05f, 4)); break;
        }
    }

    // Returns to the city, and confirms all dialogs until nothing is pending any more.
    void ReturnToCity() {
        GameManager::m_instance->GoScene(GameManager::MainSceneName);
        int quietFrames = 0;
        const auto isQuiet = [&] {
            if (Time::Frame() % 20 == 0) UiDriver::Tap("确定");
            const bool isBusy = Scenes::Current() != GameManager::MainSceneName ||
                                GameManager::m_instance->IsEnteringGame() || Net::Instance()->IsWaitingForReply() ||
                                PlayerStateLoader::Instance()->IsReloading();
            quietFrames = isBusy ? 0 : quietFrames + 1;
            return quietFrames > 200;
        };
        ASSERT_TRUE(WaitFor(isQuiet, 60)) << Scenes::Current();
    }

    void Play(int taps, bool hasFaults = false) {
        for (int i = 0; i < taps; ++i) {
            if (hasFaults && Random::Range(0, 3) == 0) InjectRandomFault();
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
    SCOPED_TRACE("SEED=" + std::to_string(Seed()));
    StartInCity(Seed() % 2 == 0);
    Play(300);
    CompareWithServer();
}

TEST_P(RandomTapsTest, LostAndLateRepliesCauseNoErrorsOrWrongItemCounts) {
    SCOPED_TRACE("SEED=" + std::to_string(Seed()));
    StartInCity(false);
    Play(100, true);
    WaitFor([] { return Scenes::Current() != "Loading"; });
    if (HasFailure() || Scenes::Current() == GameManager::LoginSceneName) return;  // the player has logged out
    ReturnToCity();
    CompareWithServer();
}

INSTANTIATE_TEST_SUITE_P(Chance, RandomTapsTest, testing::Range(0, 4));
