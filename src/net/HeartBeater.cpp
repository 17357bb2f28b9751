#include "net/HeartBeater.h"

#include "app/EventManager.h"
#include "app/GameManager.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"

void HeartBeater::OnCreate() {
    ResetTime();
    EventManager::AddEventListener(CustomEventType::Net_Loading, {this, &HeartBeater::OnPacket});
}

void HeartBeater::OnFrame() {
    if (_curLeftTime > 0) {
        _curLeftTime -= Time::UnscaledDelta();
        return;
    }
    ResetTime();
    if (Scenes::Current() == GameManager::LoginSceneName) return;
    constexpr bool ShowLoading = false;  // a heartbeat must not block taps, especially during a battle
    Net::Send(ActionType::HeartBeat, nullptr, {}, ShowLoading);
}
