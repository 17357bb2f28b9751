#pragma once
#include <memory>
#include <string>
#include <vector>

#include "city/tasks/RewardItemInfo.h"
#include "modes/mine/MineRecords.h"
#include "net/records/NetMineDetail.h"

class ActionResult;
class BattleStrategy;
class ZhenRongInfo;
struct MineConfig;
enum class StandardStatus;

// One mine. Its durations are in seconds, as of `recordTime`.
class MineInfo : public Tracked {
public:
    void UpdateBaseInfo(int pid, int typeId, int position, MineOwnerType oType, const std::string& nick, int oLv,
                        std::vector<RewardItemInfo> eReward);
    void UpdateOwnerType(MineOwnerType oType, const std::string& nick, int oLv);
    void UpdateDetail(const NetMineDetail& detail);
    void ClearExtraReward();

    bool CanOccupy() const;
    bool CanRob() const;
    bool IsProtectedFromRobbery() const;
    bool AnyExtraAward() const { return !extraReward.empty(); }
    int SecondsOccupied() const;  // seconds since the mine was occupied

    // Requests. The handler isn't called if a newer request of the same kind was sent.
    void GetDetailInfo(Handler<> handler, bool showLoading = true);
    void GetExtraAward_Dravik(Handler<ActionResult*> onGetExtraAward, Handler<> onFailed);
    // Load and save the defence lineup and its cast plan (the order of automatic casting). Only for the player's own
    // mines.
    void GetDefenceZhenRong(Handler<> handler, Handler<> onFailed = nullptr);
    void SaveZhenRong(Handler<StandardStatus> onResult, Handler<> onFailed);
    void SaveDefenceStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult,
                             Handler<> onFailed);

    // The handlers are called when new details have arrived, and after the extra reward has been taken.
    void AddListener(const Handler<>& action) { onDetailChange.Add(action); }
    void RemoveListener(const Handler<>& action) { onDetailChange.Remove(action); }

    int id = 0;
    const MineConfig* config = nullptr;  // null if the table doesn't have the type
    int positionIndex = 0;               // position of the mine on its page, starting at 1
    MineOwnerType ownerType = MineOwnerType::Empty;
    std::string ownerNick;
    int ownerLv = 0;
    int occupyTime = 0;         // seconds since the mine was occupied
    int leftRewardTime = 0;     // seconds until the next yield
    int occupyProtectTime = 0;  // remaining seconds of protection against occupation
    int robProtectTime = 0;
    int recordTime = 0;
    std::vector<RewardItemInfo> extraReward;
    bool canRob = false;
    NetItemInfo robItem;
    std::shared_ptr<ZhenRongInfo> curDefenceZhenRong;
    std::shared_ptr<BattleStrategy> DefenceStrategy;

private:
    HandlerList<> onDetailChange;
    LatestRequest m_detailRequest, m_extraRewardRequest, m_lineupRequest, m_saveLineupRequest, m_saveCastPlanRequest;
};
