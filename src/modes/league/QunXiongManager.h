#pragma once
#include <memory>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "modes/league/QunXiongRecords.h"
#include "modes/troops/OwnTroops.h"
#include "net/records/StandardStatus.h"
#include "platform/services/Clock.h"

class ActionResult;
struct FriendBattleInfo;
struct FriendTargetZhenRong;

// The league: the player's state as of the last reply, and all requests. Changes raise the event QunXiongNotifyChange.
class QunXiongManager : public Tracked {
public:
    using ZhenRong = OwnTroops::ZhenRong;
    using TargetList = std::vector<QunXiongTargetInfo>;
    using OnStatus = Handler<StandardStatus>;
    using OnReward = Handler<StandardStatus, const AwardViewModel::List&>;  // no awards if the request was refused

    QunXiongManager();

    int CurStage = 0;
    int CurStar = 0;                                     // stars within the current stage (league rank)
    int CurScore = 0;                                    // score of the season
    int DailyScore = 0;                                  // score of the day
    int CurRank = 0;                                     // 0 without a score in this season
    int TodayLeftCnt = 0;                                // fights left today
    int NextBuyCost = 0;                                 // price of another fight in diamonds
    int TodayCanBuyCnt = 0;                              // number of fights that can still be bought today
    bool HaveGetFenglu = false;                          // today's salary was claimed
    OrderedMap<int, bool> DailyScoreRewardMap;           // claimed daily rewards, by score
    OrderedMap<int, bool> SeaonStageRewardMap;           // claimed season rewards, by stage (league rank)
    std::vector<QunXiongBattleRecord> DailyRecoredList;  // today's fights, oldest first

    // Numbers of rewards that can be claimed now: salary, daily rewards and season rewards.
    int FengluAwardNum = 0;
    int DailyScoreAwardNum = 0;
    int StageAwardNum = 0;
    int GetNotifyNum() const { return FengluAwardNum + DailyScoreAwardNum + StageAwardNum; }

    // Loads the player's league state if it wasn't loaded today or if he has fought since; otherwise calls back at
    // once.
    void UpdateAllInfo(Handler<> onUpdateEnd, bool showLoading = true);
    void MarkForReload() { m_loadTime = {}; }  // the next UpdateAllInfo loads everything again
    // Fetches the opponents, which change after each fight.
    void GetTargetInfo(Handler<const TargetList&> callback, Handler<> onFailed = nullptr);
    void GetRankList(Handler<const std::vector<QunXiongRankInfo>&> callback);

    void GetFenglu(OnReward callback);
    void GetDailyScoreReward(int targetScore, OnReward callback);
    void GetSeasonStageReward(int targetStage, OnReward callback);

    OwnTroops troops;
    void GetTargetZhenRong(int targetId, Handler<const std::shared_ptr<FriendTargetZhenRong>&> callback,
                           Handler<> onFailed = nullptr);
    void StartBattle(const QunXiongTargetInfo& target, const ZhenRong& attackZhenRong,
                     Handler<const std::shared_ptr<FriendBattleInfo>&> callback, Handler<> onFailed = nullptr);
    void SendBattleResult(int result, OnStatus callback, Handler<> onFailed = nullptr);
    void BuyBattleCnt(Handler<> onBuyEnd);
    void UpdateTodayCanBuyCnt(int cnt) { TodayCanBuyCnt = cnt; }

    // Store the data of a reply.
    void ApplyAllInfo(const ActionResult& result);
    void ApplyTargets(TargetList targets);
    void ApplyFenglu(const ActionResult& result);
    void ApplyDailyScoreReward(int score, const ActionResult& result);
    void ApplyStageReward(int stage, const ActionResult& result);
    void ApplyBattleStart(const ActionResult& result);
    void ApplyBattleResult(const ActionResult& result);
    void ApplyBoughtFights(const ActionResult& result);

private:
    // Handler for a refusal or a lost reply: the next UpdateAllInfo loads everything again. Then calls onFailed.
    Handler<> ReloadOnFailure(const Handler<>& onFailed = nullptr);
    void UpdateDailyNotify();
    void UpdateStageNotify();

    DateTime m_loadTime;
    TargetList curTargetInfos;
    bool needRefreshTarget = true;
};
