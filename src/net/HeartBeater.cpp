#include "net/HeartBeater.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameManager.h"
#include "app/ui/TipPool.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Layout.h"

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
    if (Scenes::Current() != GameManager::LoginSceneName) Net::Send(ActionType::HeartBeat, nullptr, {}, true);
}

void NetLoadingMask::Init() {
    gameObject->KeepAcrossScenes();
    ShowLoading(false);
    EventManager::AddEventListener(CustomEventType::Net_Loading, {this, &NetLoadingMask::OnNetLoading});
    EventManager::AddEventListener(CustomEventType::Net_LoadEnd, {this, &NetLoadingMask::OnNetLoadEnd});
}

void NetLoadingMask::Despose() {
    EventManager::RemoveEventListener(CustomEventType::Net_Loading, {this, &NetLoadingMask::OnNetLoading});
    EventManager::RemoveEventListener(CustomEventType::Net_LoadEnd, {this, &NetLoadingMask::OnNetLoadEnd});
}

void NetLoadingMask::OnNetLoading(BaseEventBody&) {
    _autoClose.Stop();
    ShowLoading(true);
    _autoClose = StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(Longest, [this] { ShowLoading(false); }));
}

void NetLoadingMask::OnNetLoadEnd(BaseEventBody&) {
    _autoClose.Stop();
    ShowLoading(false);
}

static const Template<NetLoadingMask> mask("Prefabs/UI/NetLoadingMask", [](NetLoadingMask& mask, Layout& ui) {
    ui.Screen();
    // Above every window, below the toasts.
    ui.Panel(1900, [&] { mask.clickShelter = ui.Add<ClickShelter>(1280, 720)->gameObject; });
});
