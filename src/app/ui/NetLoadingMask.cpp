#include "app/ui/NetLoadingMask.h"

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "battle/flow/BattleManager.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Layout.h"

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

void NetLoadingMask::OnNetLoading() {
    _autoClose.Stop();
    if (Scenes::Current() == "Loading") {  // the loading scene has its own progress bar
        ShowLoading(false);
        return;
    }
    if (hint && !clickShelter->ActiveSelf()) hint->Restart();  // don't restart the delay if the mask is already visible
    ShowLoading(true);
    _autoClose = StartRoutine(CloseAfterMaxSeconds());
}

Routine NetLoadingMask::CloseAfterMaxSeconds() {
    co_await RealSeconds(MaxSeconds);
    const bool isEnteringGame = GameManager::m_instance && GameManager::m_instance->IsEnteringGame();
    const bool isReportingBattle = BattleManager::instance() && BattleManager::instance()->IsReportingResult();
    if (!isEnteringGame && !isReportingBattle) ShowLoading(false);
}

// The end of a video can be reported while its reward is still being requested.
void NetLoadingMask::OnNetLoadEnd() {
    if (Net::Instance() && Net::Instance()->IsWaitingForReply()) return;
    _autoClose.Stop();
    ShowLoading(false);
}

static const Template<NetLoadingMask> mask("Prefabs/UI/NetLoadingMask", [](NetLoadingMask& mask, Layout& ui) {
    ui.FullScreen(1900);  // drawing depth: in front of all windows, behind toasts
    mask.clickShelter = ui.Add<ClickShelter>(Screen::Full, Screen::Full)->gameObject;
    ui.InFrontOf(mask.clickShelter, 0, 0, [&] {
        ui.Background(Skin::Note, {.width = 190, .height = 52, .crossAlign = Align::Middle}, [&] {
            ui.Label(22, Theme::TextOnDark)->text = "请稍候…";
            mask.hint = ui.Here()->Add<TweenAlpha>();
        });
    });
    mask.hint->from = 0;
    mask.hint->delay = 0.8f;  // seconds until the text appears; most replies arrive earlier
});
