#include "app/PlayerStateLoader.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/GameManager.h"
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
#include "city/lottery/LotteryController.h"
#include "city/menu/MainCityUiMenu.h"
#include "city/tasks/DailyTaskManager.h"
#include "login/ads/AdInfo.h"
#include "login/payment/ChargeMgr.h"
#include "modes/league/QunXiongManager.h"
#include "modes/mine/MineWorldInfo.h"
#include "platform/scene/Scenes.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/mail/MailManager.h"

void PlayerStateLoader::OnCreate() {
    s_instance = this;
    StartRoutine(WatchDayChange());
}

void PlayerStateLoader::OnLogOut() {
    m_requests.Stop();
    m_state = State::Idle;
}

// --- Loading

namespace {

struct LoadStep {
    bool waitsAFrame;  // between the reply before it and its own request
    void (*send)(const Handler<>& onReply, const Handler<>& onFailed);
};

template <ActionType Action>
void Fetch(const Handler<>& onReply, const Handler<>& onFailed) {
    Net::Send(Action, Net::Then(onReply), {}, true, onFailed);
}

// In the order of the requests. Each reply is applied before the next request goes out.
using Next = const Handler<>&;
constexpr LoadStep LoadSteps[] = {
    {true, Fetch<ActionType::AllFighterInfo>},
    {true, Fetch<ActionType::AllItemAndStrengthInfo>},
    {true, Fetch<ActionType::PveBattleRecord>},
    {true, Fetch<ActionType::UserTotalInfo>},
    {true, [](Next reply, Next failed) { UserInfo::friendManager->SendSlaverListReq(reply, failed); }},
    {true, [](Next reply, Next failed) { UserInfo::friendManager->SendHasOtherPlayerApplyUReq(reply, failed); }},
    {false, Fetch<ActionType::ChapterInfoList>},
    {false, Fetch<ActionType::GetPayCenterUrl>},
    {true, [](Next reply, Next failed) { UserInfo::EvaluateLogic->UpdateInfo(reply, failed); }},
    {true, Fetch<ActionType::GetAdDataInfo>},
    {true, Fetch<ActionType::GetUserIconInfo>},
    {false, Fetch<ActionType::ZhenFa_GetInfo>},
};

// The outcome of one request. Its handlers are silent once the routine that holds it has ended.
struct Outcome : Tracked {
    enum { Pending, Replied, Failed } value = Pending;
    void OnReply() { value = Replied; }
    void OnFailed() { value = Failed; }
};

}  // namespace

void PlayerStateLoader::Load(Callback onLoaded, Callback onFailed) {
    const auto askToRetry = [this, onLoaded] {
        if (Scenes::Current() == GameManager::LoginSceneName) return;
        TipOption::Tell(TextManger::DisconectFromGame, [this, onLoaded] { Load(onLoaded); });
    };
    Begin(State::Loading, onLoaded, onFailed ? std::move(onFailed) : askToRetry);
}

void PlayerStateLoader::Begin(State state, Callback onLoaded, Callback onFailed) {
    m_requests.Stop();
    m_state = state;
    m_stateAfterLoad = State::Idle;
    m_loadedOn = Clock::Date();
    GameManager::m_instance->BeginEntering();
    m_requests = StartRoutine(SendRequests(std::move(onLoaded), std::move(onFailed)));
}

Routine PlayerStateLoader::SendRequests(Callback onLoaded, Callback onFailed) {
    bool isComplete = true;
    for (const LoadStep& step : LoadSteps) {
        if (step.waitsAFrame) co_await NextFrame();
        Outcome outcome;
        step.send({&outcome, &Outcome::OnReply}, {&outcome, &Outcome::OnFailed});
        while (outcome.value == Outcome::Pending) co_await NextFrame();
        isComplete = outcome.value == Outcome::Replied;
        if (!isComplete) break;
    }
    m_state = m_stateAfterLoad;
    GameManager::m_instance->EndEntering();
    const Callback& callback = isComplete ? onLoaded : onFailed;
    if (callback) callback();
}

// --- Reloading

void PlayerStateLoader::MarkStale() {
    (IsLoadingState() ? m_stateAfterLoad : m_state) = State::Stale;
}

void PlayerStateLoader::OnFrame() {
    if (m_state == State::Stale) ResyncState();
}

// An open question names a price or a count that the player sees: neither may change below it.
static bool IsAnythingAsked() {
    return std::ranges::any_of(FindComponents<TipOption>(), &TipOption::IsShown);
}

void PlayerStateLoader::ResyncState() {
    if (GameManager::m_instance->IsEntering() || Scenes::Current() == "Loading") return;
    if (BattleManager::instance() || IsAnythingAsked()) return;
    const auto tryAgain = [this] {  // once the player has closed the message, or is in another scene
        TipOption::Tell(TextManger::DisconectFromGame, nullptr);
        MarkStale();
    };
    Begin(
        State::Reloading, [this] { OnReloaded(); }, tryAgain);
}

// First the state that no step loads, then the red dots, which count it, and at last the windows, which show all of it.
void PlayerStateLoader::OnReloaded() {
    UserInfo::SendSkillPointReq(nullptr);
    UserInfo::chargeMgr->UpdateAllInfo(nullptr);
    UserInfo::shops.clear();
    UserInfo::friendManager->ForgetPeople();
    UserInfo::lordInfo->OnChange();
    UserInfo::QunXiongManager->MarkStale();

    RefreshNotifications();

    // A new player may have reached the city before his state was there: only now can the first guide begin.
    if (MainCityManager::Instance() && GuideManager::instance().IsFirstGuideAvalible())
        EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    for (MainCityUiMenu* menu : FindComponents<MainCityUiMenu>()) menu->ShowVideosLeft();
    for (FullScreenWindow* window : FindComponents<FullScreenWindow>()) {
        if (window->IsShown()) window->FetchAnew();
    }
}

void PlayerStateLoader::RefreshNotifications() {
    NotifyManager::Instance().Init();
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
    UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::QunXiong))
        UserInfo::QunXiongManager->UpdateAllInfo(nullptr, false);
    MineWorldInfo::Instance().FetchMails();
    UserInfo::mailManger->RefreshMailList(nullptr, false);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::Friend))
        Net::Send(ActionType::HasOtherPlayerApplyU, nullptr, {}, false);
}

// --- A new day

// The server counts attempts and purchases by its own day and tells when that began (AdInfo::LastResetTime). It is
// asked again once the client's clock shows another date.
Routine PlayerStateLoader::WatchDayChange() {
    constexpr float Interval = 30;
    int hour = Clock::Date().Local().hour;
    for (;;) {
        co_await RealSeconds(Interval);
        const DateTime serverDay = UserInfo::AdData->LastResetTime, now = Clock::Date();
        if (!serverDay.IsSet()) continue;
        // A free draw becomes available by time alone, which no event tells.
        if (UserInfo::lotteryController->GetNotifyNum() !=
            NotifyManager::Instance().GetNotifyNum(NotifyType::FreeLottery))
            EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
        // Meals, which are daily tasks, begin at full hours.
        const int lastHour = std::exchange(hour, now.Local().hour);
        if (hour != lastHour && MainCityManager::Instance()) UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
        if (serverDay.IsSameDay(now)) {
            // Midnight may have fallen between the first reply of a load and the one that tells the day.
            if (!m_loadedOn.IsSameDay(now)) MarkStale();
            continue;
        }
        const auto onAnswer = [this, serverDay](ActionResult*) {
            if (!UserInfo::AdData->LastResetTime.IsSameDay(serverDay)) MarkStale();
        };
        constexpr bool ShowLoading = false;
        Net::Send(ActionType::GetAdDataInfo, {UserInfo::Session(), onAnswer}, {}, ShowLoading);
    }
}
