#pragma once
#include <memory>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "modes/league/QunXiongRecords.h"
#include "modes/troops/OwnTroops.h"
#include "net/records/StandardStatus.h"

class ActionResult;
struct FriendBattleInfo;
struct FriendTargetZhenRong;

// The league: what the server has told of the player's standing, and all that is asked of it. Whoever shows it hears
// of changes by the event QunXiongNotifyChange.
class QunXiongManager : public Tracked {
public:
    using ZhenRong = OwnTroops::ZhenRong;
    using TargetList = std::vector<QunXiongTargetInfo>;
    using OnStatus = Handler<StandardStatus>;
    using OnReward = Handler<StandardStatus, const AwardViewModel::List&>;  // empty unless it was given

    QunXiongManager();

    int CurStage = 0;
    int CurStar = 0;     // within the stage
    int CurScore = 0;    // of the season
    int DailyScore = 0;  // of today
    int CurRank = 0;
    int TodayLeftCnt = 0;                                // fights
    int NextBuyCost = 0;                                 // diamonds for one more
    int TodayCanBuyCnt = 0;                              // so many more
    bool HaveGetFenglu = false;                          // today's salary
    OrderedMap<int, bool> DailyScoreRewardMap;           // rewards that were taken, by their score
    OrderedMap<int, bool> SeaonStageRewardMap;           // and by their stage
    std::vector<QunXiongBattleRecord> DailyRecoredList;  // today's fights, the oldest first

    // What waits to be taken.
    int FengluAwardNum = 0;
    int DailyScoreAwardNum = 0;
    int StageAwardNum = 0;
    int GetNotifyNum() const { return FengluAwardNum + DailyScoreAwardNum + StageAwardNum; }

    // Fetches it all once a day. While that is under way, and afterwards, it calls back at once.
    void UpdateAllInfo(Handler<> onUpdateEnd, bool showLoading = true);
    void MarkStale() { m_day = -1; }  // fetched again the next time
    // The opponents: others after each fight.
    void GetTargetInfo(Handler<const TargetList&> callback, Handler<> onFailed = nullptr);
    void GetRankList(Handler<const std::vector<QunXiongRankInfo>&> callback);

    void GetFenglu(OnReward callback);
    void GetDailyScoreReward(int targetScore, OnReward callback);
    void GetSeasonStageReward(int targetStage, OnReward callback);

    OwnTroops troops;
    void GetTargetZhenRong(int targetId, Handler<const std::shared_ptr<FriendTargetZhenRong>&> callback);
    void StartBattle(const QunXiongTargetInfo& target, const ZhenRong& attackZhenRong,
                     Handler<const std::shared_ptr<FriendBattleInfo>&> callback);
    void SendBattleResult(int result, OnStatus callback, Handler<> onFailed = nullptr);
    void BuyBattleCnt(Handler<> onBuyEnd);
    void UpdateTodayCanBuyCnt(int cnt) { TodayCanBuyCnt = cnt; }

    // What the server answers.
    void TakeAllInfo(const ActionResult& result);
    void TakeTargets(TargetList targets);
    void TakeFenglu(const ActionResult& result);
    void TakeDailyScoreReward(int score, const ActionResult& result);
    void TakeStageReward(int stage, const ActionResult& result);
    void TakeBattleStart(const ActionResult& result);
    void TakeBattleResult(const ActionResult& result);
    void TakeBattleCnt(const ActionResult& result);

private:
    // When nobody knows whether the server did what it was asked, all is fetched anew.
    Handler<> Lost() { return {this, &QunXiongManager::MarkStale}; }
    void UpdateDailyNotify();
    void UpdateStageNotify();

    int64_t m_day = -1;  // whose state has been asked for
    TargetList curTargetInfos;
    bool needRefreshTarget = true;
};
