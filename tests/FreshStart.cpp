#include <gtest/gtest.h>

#include <cstdio>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "battle/flow/BattleManager.h"
#include "city/MainCityManager.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "instruct_net/BasePacket.h"
#include "instruct_net/ResponseMap.h"
#include "login/ads/AdHelper.h"
#include "net/NetWriter.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"
#include "platform/scene/World.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "platform/services/ChannelSdkStandIn.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "platform/services/Sound.h"
#include "platform/services/VideoAdsStandIn.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"
#include "social/chat/ChatLogic.h"

namespace {

// Before each case, resets the state that the game keeps for the whole run, since many cases share a process.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        ResetEngine();
        ResetServices();
        ResetGame();
    }

    static void ResetEngine() {
        World::Quit();
        Time::Hold(false);
        Time::Resume();
        Random::Script({});
        Collisions::SetLayers(Collisions::AllLayers);
        constexpr glm::vec2 FarAway{-1e6f};
        Input::Press(FarAway, 0);  // replaces the last tap, which could block taps of this case
        Input::Release(FarAway);
        Log::SetHandler({});
        Log::SetEcho(false);
        for (int i = 0; i < 200; ++i) Log::Line("");  // removes the lines of earlier cases: the log keeps the last 200
        Log::SetEcho(true);
    }

    static void ResetServices() {
        Clock::Unfreeze();
        Settings::Reset();
        Device::Reset();
        Sound::StopMusic();
        Sound::ForgetPlayed();
        ChannelSdkStandIn::Instance() = {};
        AntiAddictionStandIn::Instance() = {};
        VideoAdsStandIn::Instance() = {};
    }

    static void ResetGame() {
        EventManager::ClearAllListener();
        EventManager::Update(0);  // removes queued events
        NotifyManager::Instance().Listen();
        ChatLogic::Init();
        AdHelper::Reset();
        MainCityManager::OnLogOut();
        GuideManager::OnLogOut();
        BattleManager::OnLogOut();
        NetWriter::setSessionID("");
        NetWriter::setUserID(0);
        BasePacket::ForgetHead();
        ResponseMap::instance().OnLogOut();
        UserInfo::Make();
        UserInfo::SetLoginInfo(nullptr, "");
        UserInfo::IsUsingSdk = false;
        UserInfo::UserId = UserInfo::RoleId = 0;
        ConfigManager::Unload();
    }
};

const bool added = [] {
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // so that the output of a case isn't lost if it crashes
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return true;
}();

}  // namespace
