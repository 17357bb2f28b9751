/*
 * Plays the check for new resources at the start of the game against a local server. Each test
 * arranges the server, the network or the loaded tables, sends SdkInitSuccess to begin the check,
 * and then waits for EndResourceLoad or for a dialog. A check that can't go on must leave the
 * event unsent and offer a button instead.
 */
#include <gmock/gmock.h>

#include "Game.h"
#include "app/EventManager.h"
#include "app/resources/ResourceLoader.h"
#include "app/texts/TextManger.h"
#include "app/ui/ProgressBars.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Device.h"
#include "platform/ui/Ui.h"

// Registered as a static object, so the scene can be loaded by name in SetUp. It holds just the
// interface root and the loader with its view.
static const SceneTemplate check("Check", [] {
    UIRoot* root = UIRoot::Create();
    auto* loader = GameObject::CreateWith<ResourceLoader>("loader");
    loader->view = Templates::Create<ResourceCheckView>("Prefabs/UI/ResourceCheckView", root->gameObject);
});

class ResourceLoaderTest : public Game {
protected:
    void SetUp() override {
        StartEmpty(false);
        Scenes::Load("Check");
        Frames(2);
        // Must be in place before BeginCheck, because the end is reported by an event that a late
        // listener would miss.
        EventManager::AddEventListener(CustomEventType::EndResourceLoad, {&subscriber, &Subscriber::OnEnd});
    }
    void BeginCheck() {
        EventManager::DispatchSimpleEvent(CustomEventType::SdkInitSuccess);
        Frames();
    }

    struct Subscriber : Tracked {
        bool ended = false;
        void OnEnd(BaseEventBody&) { ended = true; }
    } subscriber;
};

TEST_F(ResourceLoaderTest, ChangedTableIsDownloadedBeforeTheGameStarts) {
    server.SetResource("Configs/TextConfig.json", R"([{"typeId":67,"textContent":"新"}])");
    BeginCheck();
    EXPECT_TRUE(Sees("检查资源"));
    ASSERT_TRUE(WaitFor([&] { return subscriber.ended; }));
    EXPECT_THAT(server.RequestedFiles(), testing::Contains(testing::HasSubstr("TextConfig.json")));
    EXPECT_EQ(TextManger::GetTextByType(TextConfigType::NotEnoughGold), "新");
    EXPECT_FALSE(Sees("更新完成"));
}

TEST_F(ResourceLoaderTest, DownloadProgressBarGrowsFromTheLeft) {
    SizeProgressBar* progress = FindComponent<ResourceCheckView>()->ProgressBar;
    const Sprite* bar = progress->BarSp;
    // The values also fall, so the bar must shrink as well as grow. At 0.25 it is 600 * 0.25 = 150
    // wide, and its left end stays at -300.
    for (const float loaded : {1.0f, 0.25f, 0.0f, 0.5f}) {
        progress->UpdateProgress(loaded, 1);
        Ui::Arrange();
        EXPECT_EQ(bar->size.x, 600 * loaded);
        EXPECT_EQ(Ui::PositionOf(bar->gameObject).x, -300);  // its left end
    }
}

TEST_F(ResourceLoaderTest, FailedUpdateCheckCanBeRepeated) {
    for (int attempt = 0; attempt < 2; ++attempt) {
        // Fails one request, so it is armed again for each attempt. The third attempt, after the
        // loop, gets through.
        server.FailNextRequest("allver.ver.txt", 503, "");
        // The first attempt starts with the event, the second with the dialog's button. The cast
        // to void gives both branches the same type.
        attempt == 0 ? BeginCheck() : void(Tap("确定"));
        ASSERT_TRUE(WaitFor(TextManger::DisconectFromGame));
        EXPECT_FALSE(subscriber.ended);
    }
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return subscriber.ended; }));
    EXPECT_FALSE(Device::IsQuitRequested());
}

TEST_F(ResourceLoaderTest, UpdateCheckWithoutNetworkOffersToQuitTheGame) {
    Device::SetNetworkReachable(false);
    BeginCheck();
    EXPECT_TRUE(Sees(TextManger::NoNet));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(Device::IsQuitRequested());
}

TEST_F(ResourceLoaderTest, UpdateCheckIsSkippedIfTheTablesAreLoaded) {
    ConfigManager::InitAllData({}, false);
    // With the tables loaded, neither this failed request nor the missing network further down may
    // keep the end from being reported.
    server.FailNextRequest("allver.ver.txt", 503, "");
    BeginCheck();
    ASSERT_TRUE(WaitFor([&] { return subscriber.ended; }));
    // Cleared, or the next wait would succeed at once with the old result.
    subscriber.ended = false;
    Device::SetNetworkReachable(false);
    BeginCheck();
    ASSERT_TRUE(WaitFor([&] { return subscriber.ended; }));
    EXPECT_FALSE(Sees(TextManger::NoNet));
}

TEST_F(ResourceLoaderTest, UpdateDuringTheRunAsksForARestart) {
    // Two checks without a change end normally, which shows that the question below comes from the
    // changed table and not from repeating the check.
    for (int login = 0; login < 2; ++login) {
        subscriber.ended = false;
        BeginCheck();
        ASSERT_TRUE(WaitFor([&] { return subscriber.ended; }));
    }
    subscriber.ended = false;
    server.SetResource("Configs/TextConfig.json", R"([{"typeId":67,"textContent":"新"}])");
    BeginCheck();
    ASSERT_TRUE(WaitFor("游戏内容已更新，请重新启动游戏"));
    // The loading isn't reported as ended: new tables can't replace those in use, so the dialog
    // leads out of the game.
    EXPECT_FALSE(subscriber.ended);
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(Device::IsQuitRequested());
}

TEST_F(ResourceLoaderTest, BuiltInTablesAreUsedWithoutAResourceServer) {
    FindComponent<ResourceLoader>()->useResourceServer = false;
    // Without a resource server the network doesn't matter, and no file may be requested.
    Device::SetNetworkReachable(false);
    BeginCheck();
    ASSERT_TRUE(WaitFor([&] { return subscriber.ended; }));
    EXPECT_FALSE(TextManger::GetTextByType(TextConfigType::NotEnoughGold).empty());
    EXPECT_THAT(server.RequestedFiles(), testing::IsEmpty());
}
