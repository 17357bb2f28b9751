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

// One mine on a page of a city. All times are seconds, as they were at its `recordTime`.
class MineInfo : public Tracked {
public:
    void UpdateBaseInfo(int pid, int typeId, int position, MineOwnerType oType, const std::string& nick, int oLv,
                        std::vector<RewardItemInfo> eReward);
    void UpdateOwnerType(MineOwnerType oType, const std::string& nick, int oLv);
    void UpdateDetail(const NetMineDetail& detail);
    void EmptyExtraReward();

    bool CanOccupy() const;
    bool CanRob() const;
    bool AnyExtraAward() const { return !extraReward.empty(); }
    int SecondsHeld() const;  // by now

    // Each asks the server and then calls back, if nobody has asked the same of this mine since.
    void GetDetailInfo(Handler<> handler);
    void GetExtraAward_Dravik(Handler<ActionResult*> onGetExtraAward);
    // The lineup that defends it and its cast plan. Only the player's own mines have one for him.
    void GetDefenceZhenRong(Handler<> handler);
    void SaveZhenRong(Handler<> handler);  // called when the server has taken it
    void SaveDefenceStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult);

    // Who hears of each change.
    void AddListener(const Handler<>& action) { onDetailChange.Add(action); }
    void RemoveListener(const Handler<>& action) { onDetailChange.Remove(action); }

    int id = 0;
    const MineConfig* config = nullptr;  // null when the table lacks its type
    int positionIndex = 0;               // on its page, from 1
    MineOwnerType ownerType = MineOwnerType::Empty;
    std::string ownerNick;
    int ownerLv = 0;
    int occupyTime = 0;         // so long it has been held
    int leftRewardTime = 0;     // until it yields again
    int occupyProtectTime = 0;  // nobody may take it for so long
    int robProtectTime = 0;
    int recordTime = 0;
    std::vector<RewardItemInfo> extraReward;
    bool canRob = false;
    NetItemInfo robItem;
    std::shared_ptr<ZhenRongInfo> curDefenceZhenRong;
    std::shared_ptr<BattleStrategy> DefenceStrategy;

private:
    HandlerList<> onDetailChange;
    LatestRequest m_detail, m_extra, m_lineup, m_saving, m_plan;
};
