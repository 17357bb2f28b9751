/*
 * Sends the league's requests and keeps the player's state from the replies. The Apply methods
 * store what a reply contains; those that change scores or rewards also update the numbers of
 * claimable rewards and raise the change event. Two marks decide whether stored data is enough:
 * m_loadTime for the player's state and needRefreshTarget for the opponents. Failures that go
 * through ReloadOnFailure clear the first, and the next UpdateAllInfo then loads the state and has
 * the opponents fetched again.
 */
#include "modes/league/QunXiongManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "battle/BattleStrategy.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "config/parameters/GameConfig.h"
#include "modes/troops/FriendBattleInfo.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "platform/services/Clock.h"
#include "player/UserInfo.h"

// The count behind the QunXiongAward mark. While the feature is closed it is 0, and the manager
// isn't read.
static const RedDot leagueRewards(NotifyType::QunXiongAward, {CustomEventType::QunXiongNotifyChange}, [] {
    return NewFeatureOpenManager::IsFeatureOpen(FeatureType::QunXiong) ? UserInfo::QunXiongManager->GetNotifyNum() : 0;
});

static void NotifyLeagueChange() {
    EventManager::DispatchSimpleEvent(CustomEventType::QunXiongNotifyChange);
}

// A reward missing from the map counts as unclaimed, the same as one stored with false.
static bool IsRewardClaimed(const OrderedMap<int, bool>& rewards, int reward) {
    const bool* isClaimed = rewards.Find(reward);
    return isClaimed && *isClaimed;
}

QunXiongManager::QunXiongManager()
    : troops(ActionType::QunXiongGetZhenRong, ActionType::QunXiongSaveZhenRong, StrategyTypes::QunXiongDefence) {}

// --- Player state

Handler<> QunXiongManager::ReloadOnFailure(const Handler<>& onFailed) {
    // Marks before calling onFailed: the page's handler calls UpdateAllInfo, which would otherwise
    // find today's load time and return without a request.
    return {this, [this, onFailed] {
                MarkForReload();
                onFailed();
            }};
}

void QunXiongManager::UpdateAllInfo(Handler<> onUpdateEnd, bool showLoading) {
    const DateTime now = Net::ServerTime();
    // The new time is stored before the reply, so a failure has to clear it again through
    // ReloadOnFailure. Days are compared in server time: a load at 23:50 no longer counts at
    // 00:10, though only 20 minutes have passed.
    if (std::exchange(m_loadTime, now).IsSameDay(now)) {
        onUpdateEnd();
        return;
    }
    needRefreshTarget = true;  // a new season may have begun, with new opponents
    Net::Send(ActionType::QunXiongUpdateAllInfo, std::move(onUpdateEnd), {}, showLoading, ReloadOnFailure());
}

void QunXiongManager::ApplyAllInfo(const ActionResult& result) {
    CurScore = result.Int("curScore");
    DailyScore = result.Int("dailyScore");
    CurRank = result.Int("todayRank");
    CurStage = result.Int("curStage");
    CurStar = result.Short("curStar");
    HaveGetFenglu = result.Bool("haveGetFenglu");
    TodayLeftCnt = result.Int("todayLeftCnt");
    NextBuyCost = result.Int("nextBuyCost");
    TodayCanBuyCnt = result.Int("todayCanBuyCnt");
    DailyRecoredList = result.List<QunXiongBattleRecord>("recordList");
    DailyScoreRewardMap = result.Get<OrderedMap<int, bool>>("scoreRewardMap");
    SeaonStageRewardMap = result.Get<OrderedMap<int, bool>>("stageRewardMap");
    // There is one salary to claim at a time, so the count is 1 or 0.
    FengluAwardNum = HaveGetFenglu ? 0 : 1;
    // The counts are derived from the scores and claim maps stored above, and listeners of the
    // event read the results, so this order matters.
    UpdateDailyNotify();
    UpdateStageNotify();
    NotifyLeagueChange();
}

void QunXiongManager::UpdateDailyNotify() {
    DailyScoreAwardNum = 0;
    // Without a score nothing counts, not even a row that requires 0.
    if (DailyScore <= 0) return;
    // Each comparison adds 1 or 0. With rows for 10, 20 and 30 points, a score of 25 and the first
    // reward claimed, only the row for 20 counts.
    for (const auto& [score, config] : ConfigManager::QunXiongScoreDailyReward.AllConfig())
        DailyScoreAwardNum +=
            DailyScore >= config.RequireScore && !IsRewardClaimed(DailyScoreRewardMap, config.RequireScore);
}

void QunXiongManager::UpdateStageNotify() {
    StageAwardNum = 0;
    // Stages already passed count too. At stage 3, with rows for stages 1 to 4 and stage 1
    // claimed, the count is 2.
    for (const auto& [stage, config] : ConfigManager::QunXiongStageConfig.AllConfigs())
        StageAwardNum += CurStage >= config.Stage && !IsRewardClaimed(SeaonStageRewardMap, config.Stage);
}

void QunXiongManager::GetRankList(Handler<const std::vector<QunXiongRankInfo>&> callback) {
    const auto onRankListLoaded = [callback](ActionResult* result) {
        callback(result->List<QunXiongRankInfo>("rankList"));
    };
    // The length of the list comes from the game parameters, so the player himself may be missing
    // from it.
    const int count = ConfigManager::gameConfig.GetIntByType(GameParamType::QunXiongRankCnt);
    Net::Send(ActionType::QunXiongCheckRank, {this, onRankListLoaded}, ActionParam().Int("rankCnt", count));
}

// --- Claiming rewards

// After a refusal, the league is loaded again before the callback, which can then tell the reason.
static Handler<ActionResult*> MakeRewardHandler(QunXiongManager* manager, const QunXiongManager::OnReward& callback) {
    return {manager, [manager, callback](ActionResult* result) {
                const auto status = result->Get<StandardStatus>("status");
                const auto& items = result->List<NetChangeItemInfo>("rewardList");
                if (status == StandardStatus::Success)
                    return callback(status, AwardViewModel::TransformNetAward(items));
                // Cleared first, or UpdateAllInfo could call back at once with the state that led
                // to the refused request.
                manager->MarkForReload();
                manager->UpdateAllInfo({manager, [callback, status] { callback(status, {}); }});
            }};
}

void QunXiongManager::GetFenglu(OnReward callback) {
    if (HaveGetFenglu)
        callback(StandardStatus::Failed, {});
    else
        Net::Send(ActionType::QunXiongGetFenglu, MakeRewardHandler(this, callback), {}, ReloadOnFailure());
}

void QunXiongManager::GetDailyScoreReward(int targetScore, OnReward callback) {
    // Refused without a request if the stored state already rules it out: with a daily score of
    // 40, a reward for 50 fails at once.
    if (DailyScore < targetScore || IsRewardClaimed(DailyScoreRewardMap, targetScore))
        callback(StandardStatus::Failed, {});
    else
        Net::Send(ActionType::QunXiongGetDailyScoreReward, MakeRewardHandler(this, callback),
                  ActionParam().Int("targetScore", targetScore), ReloadOnFailure());
}

void QunXiongManager::GetSeasonStageReward(int targetStage, OnReward callback) {
    if (CurStage < targetStage || IsRewardClaimed(SeaonStageRewardMap, targetStage))
        callback(StandardStatus::Failed, {});
    else
        Net::Send(ActionType::QunXiongGetStageReward, MakeRewardHandler(this, callback),
                  ActionParam().Int("requireStage", targetStage), ReloadOnFailure());
}

// Returns false without adding anything if the server refused, so that the callers leave counts
// and claim marks as they are.
static bool AddRewardItems(const ActionResult& result) {
    if (result.Get<StandardStatus>("status") != StandardStatus::Success) return false;
    UserInfo::ProcessNetChangeItems(result.List<NetChangeItemInfo>("rewardList"));
    return true;
}

void QunXiongManager::ApplyFenglu(const ActionResult& result) {
    if (!AddRewardItems(result)) return;
    HaveGetFenglu = true;
    FengluAwardNum = 0;
    NotifyLeagueChange();
}

void QunXiongManager::ApplyDailyScoreReward(int score, const ActionResult& result) {
    if (!AddRewardItems(result)) return;
    // Marked before the recount, which skips claimed rewards.
    DailyScoreRewardMap.Set(score, true);
    UpdateDailyNotify();
    NotifyLeagueChange();
}

void QunXiongManager::ApplyStageReward(int stage, const ActionResult& result) {
    if (!AddRewardItems(result)) return;
    SeaonStageRewardMap.Set(stage, true);
    UpdateStageNotify();
    NotifyLeagueChange();
}

// --- Opponents and fights

void QunXiongManager::GetTargetInfo(Handler<const TargetList&> callback, Handler<> onFailed) {
    if (!needRefreshTarget) {
        callback(curTargetInfos);
        return;
    }
    // The callback gets curTargetInfos rather than the reply, so ApplyTargets must have stored the
    // new list by then.
    Net::Send(ActionType::QunXiongRefreshTarget, {this, [this, callback] { callback(curTargetInfos); }}, {}, onFailed);
}

void QunXiongManager::ApplyTargets(TargetList targets) {
    curTargetInfos = std::move(targets);
    // Cleared only here: after a lost reply the next call sends the request again.
    needRefreshTarget = false;
}

void QunXiongManager::GetTargetZhenRong(int targetId, Handler<const std::shared_ptr<FriendTargetZhenRong>&> callback,
                                        Handler<> onFailed) {
    const auto onTroopsLoaded = [callback](ActionResult* result) {
        callback(result->Record<FriendTargetZhenRong>("targetFriendBattleZhenRong"));
    };
    Net::Send(ActionType::QunXiongCheckTargetInfo, {this, onTroopsLoaded}, ActionParam().Int("tUId", targetId),
              ReloadOnFailure(onFailed));
}

void QunXiongManager::StartBattle(const QunXiongTargetInfo& target, const ZhenRong& attackZhenRong,
                                  Handler<const std::shared_ptr<FriendBattleInfo>&> callback, Handler<> onFailed) {
    // Neither handler is called in this case, so callers check the count first.
    if (TodayLeftCnt <= 0) return;
    // Set before sending, so the opponents are fetched again whether the fight starts or is
    // refused.
    needRefreshTarget = true;
    const auto onBattleLoaded = [callback](ActionResult* result) {
        callback(result->Record<FriendBattleInfo>("newBattle"));
    };
    Net::Send(ActionType::QunXiongStartBattle, {this, onBattleLoaded},
              ActionParam()
                  .Text("nick", target.TargetNickName)
                  .Int("stage", target.TargetQunXiongStage)
                  .Int("tUId", target.TargetUserId)
                  .Short("getScore", target.CanGetScore)
                  .Set("myAttackZhenRong", attackZhenRong),
              ReloadOnFailure(onFailed));
}

void QunXiongManager::ApplyBattleStart(const ActionResult& result) {
    TodayLeftCnt = result.Int("leftBattleCnt");
}

void QunXiongManager::SendBattleResult(int result, OnStatus callback, Handler<> onFailed) {
    Net::Send(ActionType::QunXiongBattleResult, Net::Then(std::move(callback), "status"),
              ActionParam().Int("result", result), ReloadOnFailure(onFailed));
}

void QunXiongManager::ApplyBattleResult(const ActionResult& result) {
    MarkForReload();  // the reply doesn't contain the new rank, and a refusal nothing at all
    if (result.Get<StandardStatus>("status") != StandardStatus::Success) return;
    // Appended at the end, which keeps the fights oldest first.
    DailyRecoredList.push_back(*result.Record<QunXiongBattleRecord>("record"));
    CurScore = result.Int("curScore");
    CurStage = result.Int("curStage");
    CurStar = result.Int("curStar");
    DailyScore = result.Int("dailyScore");
    UpdateDailyNotify();
    UpdateStageNotify();
    NotifyLeagueChange();
}

void QunXiongManager::BuyBattleCnt(Handler<> onBuyEnd) {
    Net::Send(ActionType::QunXiongBuyCnt, std::move(onBuyEnd), ActionParam().Int("buyCnt", 1), ReloadOnFailure());
}

void QunXiongManager::ApplyBoughtFights(const ActionResult& result) {
    UserInfo::SetDiamondNum(result.Int("curDiamondCnt"));
    TodayLeftCnt = result.Int("curBattleCnt");
    NextBuyCost = result.Int("nextBuyCost");
    TodayCanBuyCnt = result.Int("todayCanBuyCnt");
}
