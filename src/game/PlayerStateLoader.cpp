#include "game/PlayerStateLoader.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TipOption.h"
#include "battle/flow/BattleManager.h"
#include "city/MainCityManager.h"
#include "city/activities/ActivityManager.h"
#include "city/evaluate/EvaluateLogic.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/guide/GuideManager.h"
#include "city/menu/MainCityUiMenu.h"
#include "city/tasks/DailyTaskManager.h"
#include "game/GameManager.h"
#include "login/ads/AdInfo.h"
#include "login/payment/ChargeMgr.h"
#include "modes/league/QunXiongManager.h"
#include "modes/mine/MineWorldInfo.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Input.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/mail/MailManager.h"

void PlayerStateLoader::OnCreate() {
    s_instance = this;
    m_staggerSeconds = Random::Range(1, 61);
    Input::PressHandlers().Add({this, &PlayerStateLoader::OnPress});
}

void PlayerStateLoader::OnLogOut() {
    m_loadRoutine.Stop();
    m_state = State::Idle;
    m_loadTime = {};
}

namespace {

struct LoadStep {
    bool waitsOneFrame;  // waits one frame before sending the request
    void (*send)(const Handler<>& onReply, const Handler<>& onFailed);
};

template <ActionType Action>
void SendQuery(const Handler<>& onReply, const Handler<>& onFailed) {
    Net::Send(Action, onReply, {}, onFailed);
}

// The requests of a load, in order. Each reply is applied before the next request is sent.
using ReplyHandler = const Handler<>&;
constexpr LoadStep LoadSteps[] = {
    {true, SendQuery<ActionType::AllFighterInfo>},
    {true, SendQuery<ActionType::AllItemAndStrengthInfo>},
    {true, SendQuery<ActionType::PveBattleRecord>},
    {true, SendQuery<ActionType::UserTotalInfo>},
    {true, [](ReplyHandler onReply,
              ReplyHandler onFailed) { UserInfo::friendManager->SendSlaverListReq(onReply, onFailed); }},
    {true, [](ReplyHandler onReply,
              ReplyHandler onFailed) { UserInfo::friendManager->SendHasOtherPlayerApplyUReq(onReply, onFailed); }},
    {false, SendQuery<ActionType::ChapterInfoList>},
    {false, SendQuery<ActionType::GetPayCenterUrl>},
    {true, [](ReplyHandler onReply, ReplyHandler onFailed) { UserInfo::EvaluateLogic->UpdateInfo(onReply, onFailed); }},
    {true, SendQuery<ActionType::GetAdDataInfo>},
    {true, SendQuery<ActionType::GetUserIconInfo>},
    {false, SendQuery<ActionType::ZhenFa_GetInfo>},
};

// The result of one request. If the routine that owns it ends early, the request's callbacks are not called.
struct RequestOutcome : Tracked {
    enum { Pending, Replied, Failed } value = Pending;
    void OnReply() { value = Replied; }
    void OnFailed() { value = Failed; }
};

}  // namespace

// The client's copy of the server's time can be up to a second ahead.
static DateTime EarliestServerTime() {
    return {Net::ServerTime().seconds - 1};
}

void PlayerStateLoader::Load(Callback onLoaded, Callback onFailed) {
    const auto askToRetry = [this, onLoaded] {
        if (Scenes::Current() == GameManager::LoginSceneName) return;
        TipOption::ShowMessage(TextManger::DisconectFromGame, [this, onLoaded] { Load(onLoaded); });
    };
    StartLoad(State::Loading, onLoaded, onFailed ? std::move(onFailed) : askToRetry);
}

void PlayerStateLoader::StartLoad(State state, Callback onLoaded, Callback onFailed) {
    m_loadRoutine.Stop();
    m_state = state;
    m_stateAfterLoad = State::Idle;
    GameManager::m_instance->BeginEnteringGame();
    m_loadRoutine = StartRoutine(SendRequests(std::move(onLoaded), std::move(onFailed)));
}

Routine PlayerStateLoader::SendRequests(Callback onLoaded, Callback onFailed) {
    const DateTime startTime = EarliestServerTime();
    bool hasEveryReply = true;
    for (const LoadStep& step : LoadSteps) {
        if (step.waitsOneFrame) co_await NextFrame();
        RequestOutcome outcome;
        step.send({&outcome, &RequestOutcome::OnReply}, {&outcome, &RequestOutcome::OnFailed});
        while (outcome.value == RequestOutcome::Pending) co_await NextFrame();
        hasEveryReply = outcome.value == RequestOutcome::Replied;
        if (!hasEveryReply) break;
    }
    m_state = m_stateAfterLoad;
    if (hasEveryReply) {
        m_loadTime = startTime;  // if midnight passed during the load, the first replies may be from the day before
        m_reloadRetry = {};
    } else {
        m_reloadRetry.Start();
    }
    GameManager::m_instance->FinishEnteringGame();
    const Callback& callback = hasEveryReply ? onLoaded : onFailed;
    if (callback) callback();
}

void PlayerStateLoader::MarkStale() {
    (IsLoadingState() ? m_stateAfterLoad : m_state) = State::Stale;
}

void PlayerStateLoader::OnFrame() {
    if (m_state == State::Idle && m_loadTime.IsSet()) CheckForNewDay();
    ReloadIfStale();
}

void PlayerStateLoader::ReloadIfStale() {
    if (m_state != State::Stale) return;
    ReloadStateIfPossible([this] {  // reloads after the player has closed the message or changed the scene
        TipOption::ShowMessage(TextManger::DisconectFromGame, nullptr);
        MarkStale();
    });
}

// True while a dialog asks the player something. The dialog may show a price or a count, which must not change
// meanwhile.
static bool IsDialogOpen() {
    return std::ranges::any_of(FindComponents<TipOption>(), &TipOption::IsShown);
}

void PlayerStateLoader::ReloadStateIfPossible(Callback onFailed) {
    if (GameManager::m_instance->IsEnteringGame() || Scenes::Current() == "Loading") return;
    if (BattleManager::instance() || IsDialogOpen()) return;
    StartLoad(
        State::Reloading, [this] { OnReloaded(); }, std::move(onFailed));
}

// The order matters: first the state that the load steps don't cover, then the red dots, which depend on it, then the
// open windows.
void PlayerStateLoader::OnReloaded() {
    UserInfo::SendSkillPointReq(nullptr);
    UserInfo::chargeMgr->UpdateAllInfo(nullptr);
    UserInfo::shops.clear();
    UserInfo::friendManager->addFriendInfoModel.reset();
    UserInfo::lordInfo->OnChange();
    UserInfo::QunXiongManager->MarkForReload();

    RefreshNotifications();

    // A new player may have entered the city before his state was loaded, so the tutorial can only start now.
    if (MainCityManager::Instance() && GuideManager::instance().IsFirstGuideAvalible())
        EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    for (MainCityUiMenu* menu : FindComponents<MainCityUiMenu>()) menu->ShowRemainingVideos();
    for (FullScreenWindow* window : FindComponents<FullScreenWindow>()) {
        if (window->IsShown()) window->RequestData();
    }
}

void PlayerStateLoader::RefreshNotifications() {
    m_notificationTime = Net::ServerTime();
    m_notificationRetry.Start();
    NotifyManager::Instance().Init();
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
    UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::QunXiong))
        UserInfo::QunXiongManager->UpdateAllInfo(nullptr, false);
    RefreshNews();
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::Friend))
        Net::Send(ActionType::HasOtherPlayerApplyU, nullptr, {}, false);
}

void PlayerStateLoader::RefreshNews() {
    constexpr bool ShowLoading = false;
    MineWorldInfo::Instance().FetchMails();
    UserInfo::mailManger->RefreshMailList(nullptr, ShowLoading);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::Friend))
        Net::Send(ActionType::SlaverList, nullptr, {}, ShowLoading);  // a freed slave leaves the city
}

static bool IsLaterDay(DateTime time, DateTime other) {
    return time > other && !time.IsSameDay(other);
}

DateTime PlayerStateLoader::StaggeredTime() const {
    return {Net::ServerTime().seconds - m_staggerSeconds};
}

// Some daily tasks (meals) and mails are due on the hour. The requests are repeated, since a phone may have no network
// right after waking up.
void PlayerStateLoader::RefreshNotificationsOnTheHour() {
    const DateTime now = StaggeredTime();
    if (m_state != State::Idle || IsLaterDay(now, m_loadTime)) return;  // the reload at midnight includes this
    const DateParts time = now.Local();
    const DateTime fullHour{now.seconds - time.minute * 60 - time.second};
    const bool isRequested = m_notificationTime >= fullHour;
    const bool isUpToDate = UserInfo::dailyTaskManager->ReplyTime() >= fullHour;
    if (!isRequested || isUpToDate) m_notificationRetry = {};
    if (isRequested && isUpToDate) return;
    if (m_notificationRetry.IsOver()) RefreshNotifications();
}

// The server counts attempts and purchases per day, so the state is reloaded after midnight: in the background, or at
// the player's first touch, if that comes earlier. On some servers, or in distant time zones, the day begins later:
// then AdInfo::LastResetTime, its beginning, is asked for until it changes.
void PlayerStateLoader::CheckForNewDay() {
    const DateTime now = StaggeredTime(), lastResetTime = UserInfo::AdData->LastResetTime;
    if (IsLaterDay(now, m_loadTime)) {
        if (m_reloadRetry.IsOver()) ReloadStateIfPossible(nullptr);
    } else if (!IsLaterDay(now, lastResetTime)) {
        m_resetTimeRetry = {};
    } else if (m_resetTimeRetry.IsOver()) {
        m_resetTimeRetry.Start();
        const auto onReply = [this, lastResetTime] {
            if (!UserInfo::AdData->LastResetTime.IsSameDay(lastResetTime)) MarkStale();
        };
        constexpr bool ShowLoading = false;
        Net::Send(ActionType::GetAdDataInfo, {UserInfo::Session(), onReply}, {}, ShowLoading);
    }
}

// Blocks taps before this one counts, since it may be meant for an outdated price. A quick tap can begin and end within
// one frame.
void PlayerStateLoader::OnPress() {
    if (m_state != State::Idle || !m_loadTime.IsSet() || !IsLaterDay(EarliestServerTime(), m_loadTime)) return;
    MarkStale();
    ReloadIfStale();
}
