#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include <cstdio>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/resources/ResmgrNative.h"
#include "app/sound/SoundManager.h"
#include "battle/flow/BattleManager.h"
#include "city/MainCityManager.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "instruct_net/BasePacket.h"
#include "instruct_net/ResponseMap.h"
#include "login/ads/AdHelper.h"
#include "net/GameAction.h"
#include "net/NetWriter.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/program/Program.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "platform/services/ChannelSdkStandIn.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "platform/services/Files.h"
#include "platform/services/MainThreadQueue.h"
#include "platform/services/Settings.h"
#include "platform/services/Sound.h"
#include "platform/services/VideoAdsStandIn.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"
#include "social/chat/ChatLogic.h"

namespace {

// Many cases share a process. Before each one, resets the state that the game keeps for the whole run, so that no case
// depends on earlier ones. Not reset are caches, registries, and counters for unique ids.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        ResetEngine();
        ResetServices();
        ResetGame();
    }

    static void ResetEngine() {
        Log::SetPrintsToTerminal(false);
        Program::End();
        MainThreadQueue::Poll();  // runs what other threads of the last case have left, before the game is reset
        Files::SetFolders("", "");
        Input::CancelPress();
        ImpatientTaps::Reset();
        for (const auto handlers :
             {&Gestures::TapHandlers, &Gestures::DragStartHandlers, &Gestures::DragHandlers, &Gestures::DragEndHandlers,
              &Gestures::SwipeStartHandlers, &Gestures::SwipeHandlers, &Gestures::SwipeEndHandlers})
            handlers().Clear();
        Random::SetNextResults({});
        Random::Seed(1);
        Log::SetLineHandler({});
        for (int i = 0; i < 200; ++i) Log::Line("");  // removes the lines of earlier cases: the log keeps the last 200
        Log::SetPrintsToTerminal(true);
    }

    static void ResetServices() {
        Clock::Unfreeze();
        Settings::Reset();
        Device::Reset();
        Sound::StopMusic();
        Sound::MuteMusic(false);
        Sound::SetInterfaceVolume(1);
        Sound::RemoveGroup(SoundManager::SceneSoundGroup);
        Sound::ClearPlayedNames();
        ChannelSdkStandIn::Instance() = {};
        AntiAddictionStandIn::Instance() = {};
        VideoAdsStandIn::Instance() = {};
        VideoAds::SetCurrent(nullptr);
    }

    static void ResetGame() {
        EventManager::ClearAllListener();
        EventManager::Update(0);  // removes queued events
        // A reply that doesn't match its message is a bug of the client or the server.
        GameAction::OnDecodeError() = [](const std::string& text) { ADD_FAILURE() << text; };
        NotifyManager::Instance().Clear();
        NotifyManager::Instance().Listen();
        SoundManager::SceneSoundGroup.clear();
        SoundManager::Mute = false;
        ChatLogic::Init();
        AdHelper::Reset();
        MainCityManager::OnLogOut();
        GuideManager::OnLogOut();
        BattleManager::OnLogOut();
        NetWriter::setSessionID("");
        NetWriter::setUserID(0);
        NetWriter::setStime("");
        NetWriter::SetMd5Key("");
        BasePacket::ClearHeader();
        ResponseMap::instance().OnLogOut();
        UserInfo::Make();
        UserInfo::SetLoginInfo(nullptr, "");
        UserInfo::IsUsingSdk = false;
        UserInfo::SetSdkMgr(nullptr);
        UserInfo::UserId = UserInfo::RoleId = UserInfo::CreateRoleTimeStamp = 0;
        for (std::string* text : {&UserInfo::nickname, &UserInfo::UserIcon, &UserInfo::PayCenterUrl}) text->clear();
        ConfigManager::Unload();
        ResmgrNative::Instance() = {};
    }
};

const bool added = [] {
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // so that the output of a case isn't lost if it crashes
    ::setenv("TZ", "CST-8", 1);                     // the players' time zone, so that all machines have the same days
    ::tzset();
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return true;
}();

}  // namespace
