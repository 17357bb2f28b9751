// After a role is chosen the client knows nothing of it but its ids: one request after the other fetches the rest.
#include "app/EngineUtils.h"
#include "app/GameManager.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TipOption.h"
#include "battle/flow/BattleManager.h"
#include "city/activities/ActivityManager.h"
#include "city/evaluate/EvaluateLogic.h"
#include "city/tasks/DailyTaskManager.h"
#include "login/payment/ChargeMgr.h"
#include "platform/scene/Scenes.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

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
    m_isStateInDoubt = false;
    FillFrom(0);
}

void GameManager::SettleDoubt() {
    if (!m_isStateInDoubt || m_entering || BattleManager::instance() || Scenes::Current() == "Loading") return;
    m_isFetchingAnew = true;
    UpdateUserInfo([this] {
        m_isFetchingAnew = false;
        UserInfo::SendSkillPointReq(nullptr);
        UserInfo::chargeMgr->UpdateAllInfo(nullptr);
        UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
        UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
        UserInfo::shops.clear();
        UserInfo::friendManager->ForgetPeople();
        UserInfo::lordInfo->OnChange();
        NotifyManager::Instance().Init();
        for (FullScreenWindow* window : FindComponents<FullScreenWindow>()) {
            if (window->IsShown()) window->Show();  // what it showed may never have been true
        }
    });
}

// The handlers belong to the player: whoever logs out ends the chain.
void GameManager::FillFrom(size_t step) {
    if (step == std::size(FillSteps)) {
        EndEntering();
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
    if (const auto onFailed = updateUserInfoFailed) {
        onFailed();
        return;
    }
    if (Scenes::Current() == LoginSceneName) return;
    TipOption::Tell(TextManger::DisconectFromGame, [this] { UpdateUserInfo(updateUserInfoEnd); });
}
