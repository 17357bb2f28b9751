// After a role is chosen the client knows nothing of it but its ids: one request after the other fetches the rest.
#include <algorithm>

#include "app/EngineUtils.h"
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

namespace {

struct FillStep {
    bool nextFrame;  // not in the frame of the reply before it
    void (*ask)(const Handler<>& onEnd, const Handler<>& onFailed);
};

template <ActionType Action>
void Ask(const Handler<>& onEnd, const Handler<>& onFailed) {
    Net::Send(Action, Net::Then(onEnd), {}, true, onFailed);
}

using Next = const Handler<>&;
constexpr FillStep FillSteps[] = {
    {true, Ask<ActionType::AllFighterInfo>},
    {true, Ask<ActionType::AllItemAndStrengthInfo>},
    {true, Ask<ActionType::PveBattleRecord>},
    {true, Ask<ActionType::UserTotalInfo>},
    {true, [](Next end, Next failed) { UserInfo::friendManager->SendSlaverListReq(end, failed); }},
    {true, [](Next end, Next failed) { UserInfo::friendManager->SendHasOtherPlayerApplyUReq(end, failed); }},
    {false, Ask<ActionType::ChapterInfoList>},
    {false, Ask<ActionType::GetPayCenterUrl>},
    {true, [](Next end, Next failed) { UserInfo::EvaluateLogic->UpdateInfo(end, failed); }},
    {true, Ask<ActionType::GetAdDataInfo>},
    {true, Ask<ActionType::GetUserIconInfo>},
    {false, Ask<ActionType::ZhenFa_GetInfo>},
};

}  // namespace

void GameManager::UpdateUserInfo(std::function<void()> onUpdateEnd, std::function<void()> onFailed) {
    updateUserInfoEnd = std::move(onUpdateEnd);
    updateUserInfoFailed = std::move(onFailed);
    BeginEntering();
    m_isStateInDoubt = m_isFetchingAnew = false;
    m_filledOn = Clock::Date();
    m_fillingFor = UserInfo::Session();
    FillFrom(0);
}

// What he is asked names a price or a count that he sees.
static bool IsAnythingAsked() {
    return std::ranges::any_of(FindComponents<TipOption>(), &TipOption::IsShown);
}

void GameManager::SettleDoubt() {
    if (!m_isStateInDoubt || m_entering || IsFilling()) return;
    if (BattleManager::instance() || Scenes::Current() == "Loading" || IsAnythingAsked()) return;
    const auto tryAgain = [this] {  // once he has read it, or is somewhere else
        TipOption::Tell(TextManger::DisconectFromGame, nullptr);
        FetchAnew();
    };
    const auto showAnew = [this] {
        m_isFetchingAnew = false;
        UserInfo::SendSkillPointReq(nullptr);
        UserInfo::chargeMgr->UpdateAllInfo(nullptr);
        UserInfo::shops.clear();
        UserInfo::friendManager->ForgetPeople();
        UserInfo::lordInfo->OnChange();
        UserInfo::QunXiongManager->FetchAnew();
        FetchNews();
        // Who came into the city before his state did hears the first guide now.
        if (MainCityManager::Instance() && GuideManager::instance().IsFirstGuideAvalible())
            EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
        for (MainCityUiMenu* menu : FindComponents<MainCityUiMenu>()) menu->ShowVideosLeft();
        for (FullScreenWindow* window : FindComponents<FullScreenWindow>()) {
            if (window->IsShown()) window->FetchAnew();  // what it showed may never have been true
        }
    };
    UpdateUserInfo(showAnew, tryAgain);
    m_isFetchingAnew = true;
}

void GameManager::FetchNews() {
    NotifyManager::Instance().Init();
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);  // what battles have done for them
    UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::QunXiong))
        UserInfo::QunXiongManager->UpdateAllInfo(nullptr, false);
    MineWorldInfo::Instance().FetchMails();
    UserInfo::mailManger->RefreshMailList(nullptr, false);
    if (NewFeatureOpenManager::IsFeatureOpen(FeatureType::Friend))
        Net::Send(ActionType::HasOtherPlayerApplyU, nullptr, {}, false);
}

// Attempts and purchases are counted by the server's day, and it says when that began. It is asked as soon as the
// player's own clock shows another one.
Routine GameManager::GoWithTheClock() {
    constexpr float Pause = 30;
    int hour = Clock::Date().Local().hour;
    for (;;) {
        co_await RealSeconds(Pause);
        const DateTime day = UserInfo::AdData->LastResetTime, now = Clock::Date();
        if (!day.IsSet()) continue;
        // What time alone has brought has a red dot as well.
        if (UserInfo::lotteryController->GetNotifyNum() !=
            NotifyManager::Instance().GetNotifyNum(NotifyType::FreeLottery))
            EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
        // Meals, which are daily tasks, begin at full hours.
        const int lastHour = std::exchange(hour, now.Local().hour);
        if (hour != lastHour && MainCityManager::Instance()) UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
        if (day.IsSameDay(now)) {
            // Midnight may have fallen between what was fetched first and the answer that tells the day.
            if (!m_filledOn.IsSameDay(now)) FetchAnew();
            continue;
        }
        const auto onAnswer = [this, day](ActionResult*) {
            if (!UserInfo::AdData->LastResetTime.IsSameDay(day)) FetchAnew();
        };
        constexpr bool ShowLoading = false;
        Net::Send(ActionType::GetAdDataInfo, {UserInfo::Session(), onAnswer}, {}, ShowLoading);
    }
}

// The handlers belong to the player: whoever logs out ends the chain.
void GameManager::FillFrom(size_t step) {
    if (step == std::size(FillSteps)) {
        EndEntering();
        m_fillingFor = nullptr;
        const auto onEnd = updateUserInfoEnd;
        if (onEnd) onEnd();
        return;
    }
    const Handler<> ask{UserInfo::Session(), [this, step] {
                            FillSteps[step].ask({UserInfo::Session(), [this, step] { FillFrom(step + 1); }},
                                                {UserInfo::Session(), [this] { OnFillFailed(); }});
                        }};
    if (FillSteps[step].nextFrame)
        StartRoutine(EngineUtils::UntilNextFrameDo(ask));
    else
        ask();
}

// In "Login" the player can simply start again; elsewhere there is no way on without the rest, unless the caller knows
// one.
void GameManager::OnFillFailed() {
    EndEntering();
    m_fillingFor = nullptr;
    if (const auto onFailed = updateUserInfoFailed) {
        onFailed();
        return;
    }
    if (Scenes::Current() == LoginSceneName) return;
    TipOption::Tell(TextManger::DisconectFromGame, [this] { UpdateUserInfo(updateUserInfoEnd); });
}
