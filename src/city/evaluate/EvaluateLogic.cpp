/*
 * Decides when to invite the player to rate the game, and claims the reward after a visit to the
 * store. A level-up or a certain battle marks a rating as due, and AskForRatingWhenIdle shows the
 * invitation once nothing else is in the way. _startEvaluate and its time link leaving for the
 * store to the return, whose length decides between the reward and another invitation.
 */
#include "city/evaluate/EvaluateLogic.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIManager.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"
#include "platform/services/Device.h"
#include "player/UserInfo.h"

EvaluateLogic::EvaluateLogic() {
    EventManager::AddEventListener(CustomEventType::Lord_Level_Up, {this, &EvaluateLogic::OnLordLvUp});
    EventManager::AddEventListener(CustomEventType::SuccessFromPVE, {this, &EvaluateLogic::OnBattleEnd});
    EventManager::AddEventListener(CustomEventType::StartEvaluate, {this, &EvaluateLogic::OnStartEvaluate});
    EventManager::AddEventListener(CustomEventType::ApplicationBackFocus, {this, &EvaluateLogic::OnEndEvaluate});
}

void EvaluateLogic::UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed) {
    // With the feature turned off, the caller goes on at once and no request is sent.
    if (!GameGlobalConfig::OpenEvaluate()) {
        onUpdateEnd();
        return;
    }
    Net::Send(ActionType::EvaluateInfo, onUpdateEnd, {}, onFailed);
}

void EvaluateLogic::OnLordLvUp() {
    Tracked* const session = UserInfo::Session();
    // The session is remembered so that level-ups mark a rating as due only once in each; the
    // battle trigger has no such limit.
    if (Evaluated || !GuideManager::instance().IsNoobGuideOver() || m_levelUpRatingSession == session) return;
    m_ratingDueSession = m_levelUpRatingSession = session;
}

void EvaluateLogic::OnBattleEnd(BaseEventBody& info) {
    const bool isTriggerBattle = info.eventData().Number() == GameGlobalConfig::TriggerEvaBattleId();
    if (isTriggerBattle && !Evaluated && GameGlobalConfig::OpenEvaluate()) m_ratingDueSession = UserInfo::Session();
}

void EvaluateLogic::AskForRatingWhenIdle() {
    // Returning early keeps the rating due, so a later call can still show the invitation.
    if (!m_ratingDueSession || GuideManager::instance().IsInGuide() || UIManager::IsAnyWindowOpen()) return;
    m_ratingDueSession = nullptr;
    _startEvaluate = false;  // the player may have closed the last invitation before the store opened
    if (!Evaluated) UIManager::ShowEvaluateView();
}

void EvaluateLogic::OnStartEvaluate() {
    if (Evaluated || _startEvaluate) return;
    if (!Device::OpenAddress(ConfigManager::gameConfig.GetStrByType(GameParamType::EvaluateLink)))
        return SimpleTip::ShowTip("应用商店打不开，请稍后再试");
    // Set only after the store has opened, so that a failed attempt can be repeated.
    _startEvaluate = true;
    _startEvaluateTime = EngineUtils::GetTimeNow();
}

void EvaluateLogic::OnEndEvaluate() {
    // The exchange clears the mark, so each visit counts once and other returns to the game are
    // ignored.
    if (Evaluated || !std::exchange(_startEvaluate, false)) return;
    const int secondsAway = EngineUtils::GetTimeNow() - _startEvaluateTime;
    if (secondsAway < ConfigManager::gameConfig.GetIntByType(GameParamType::EvaluateSpan)) {
        m_ratingDueSession = UserInfo::Session();  // too short for a rating: he is invited again
        return;
    }
    ClaimReward();
}

void EvaluateLogic::ClaimReward() {
    const auto showRewardTip = [] { TipOption::ShowMessage(TextManger::GetEvaluateReward); };
    if (Evaluated) return showRewardTip();  // the server has granted the reward, and only its reply was lost
    Net::Send(ActionType::GetEvaluateAward, {this, showRewardTip}, {}, {this, &EvaluateLogic::AskToRetryClaim});
}

// A phone often has no network yet when the player comes back from the app store.
void EvaluateLogic::AskToRetryClaim() {
    TipOption::Ask("评价奖励没有领到，要再试一次吗？", [this] {
        // Updates the info first, because ClaimReward checks Evaluated and then shows the reward
        // without a second claim. A failure of either request leads back to this question.
        UpdateInfo({this, &EvaluateLogic::ClaimReward}, {this, &EvaluateLogic::AskToRetryClaim});
    });
}
