/*
 * Holds what the server last reported about one mine and sends the requests that concern it.
 * UpdateDetail stores the durations with the time of their arrival; the checks compare them with
 * the clock, so they stay right between replies. Listeners are told after details change or the
 * extra reward is cleared. Each kind of request has its own LatestRequest, so a new one replaces
 * an older one of its kind without disturbing the rest.
 */
#include "modes/mine/MineInfo.h"

#include <utility>

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "battle/BattleStrategy.h"
#include "config/ConfigManager.h"
#include "config/modes/MineConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Numbers.h"

// Leaves the durations and recordTime alone and doesn't call the listeners.
void MineInfo::UpdateBaseInfo(int pid, int typeId, int position, MineOwnerType oType, const std::string& nick, int oLv,
                              std::vector<RewardItemInfo> eReward) {
    id = pid;
    config = ConfigManager::mineConfig.GetConfigByID(typeId);
    positionIndex = position;
    UpdateOwnerType(oType, nick, oLv);
    extraReward = std::move(eReward);
}

void MineInfo::UpdateOwnerType(MineOwnerType oType, const std::string& nick, int oLv) {
    ownerType = oType;
    // The given name is used only for an enemy. The player's own mine gets a fixed text, and a
    // free one an empty name.
    ownerNick = oType == MineOwnerType::Self ? TextManger::MyMine : oType == MineOwnerType::Enemy ? nick : "";
    ownerLv = oLv;
}

void MineInfo::UpdateDetail(const NetMineDetail& detail) {
    UpdateOwnerType(detail.ownerType, detail.ownerNick, detail.ownerLv);
    occupyTime = detail.occupyTime;
    leftRewardTime = detail.leftTime;
    occupyProtectTime = detail.occupyProtectTime;
    robProtectTime = detail.robProtectTime;
    extraReward = detail.extraReward;
    canRob = detail.canRob;
    robItem = detail.robItemInfo;
    // Must be set together with the durations and before the listeners are called, as they work
    // out the remaining times from it.
    recordTime = EngineUtils::GetTimeNow();
    onDetailChange.Call();
}

void MineInfo::ClearExtraReward() {
    extraReward.clear();
    onDetailChange.Call();
}

bool MineInfo::CanOccupy() const {
    // A free mine passes this test too, if no protection is left.
    return ownerType != MineOwnerType::Self && EngineUtils::GetLeftTime(occupyProtectTime, recordTime) == 0;
}

bool MineInfo::CanRob() const {
    return canRob && ownerType == MineOwnerType::Enemy && !IsProtectedFromRobbery();
}

bool MineInfo::IsProtectedFromRobbery() const {
    return EngineUtils::GetLeftTime(robProtectTime, recordTime) > 0;
}

int MineInfo::SecondsOccupied() const {
    // With occupyTime 600, recordTime 1000 and the clock at 1030 this gives 630. Adding as double
    // keeps the intermediate sum from overflowing an int.
    return Truncate(static_cast<double>(occupyTime) + EngineUtils::GetTimeNow() - recordTime);
}

// --- Requests

void MineInfo::GetDetailInfo(Handler<> handler, bool showLoading) {
    Net::Send(ActionType::MineDetail, m_detailRequest.CancelPrevious(std::move(handler)), ActionParam().Int("id", id),
              showLoading);
}

void MineInfo::GetExtraAward_Dravik(Handler<ActionResult*> onGetExtraAward, Handler<> onFailed) {
    Net::Send(ActionType::MineGetExtraReward, m_extraRewardRequest.CancelPrevious(std::move(onGetExtraAward)),
              ActionParam().Int("id", id), std::move(onFailed));
}

// Loads the lineup and then, if the player can set a cast plan, the plan; otherwise the handler is
// called right after the lineup. Both steps share m_lineupRequest, so a newer call replaces
// whichever is pending. For a mine that isn't the player's, nothing is sent and neither handler is
// called.
void MineInfo::GetDefenceZhenRong(Handler<> handler, Handler<> onFailed) {
    if (ownerType != MineOwnerType::Self) return;
    const auto onLineupLoaded = [this, handler] {
        if (!BattleStrategy::CanSetStrategy()) return handler();
        Net::Send(ActionType::GetMineDefenceStrategy, m_lineupRequest.CancelPrevious(handler),
                  ActionParam().Int("mineId", id));
    };
    Net::Send(ActionType::MineGetDefenceZhen, m_lineupRequest.CancelPrevious(Handler<>{this, onLineupLoaded}),
              ActionParam().Int("mId", id), std::move(onFailed));
}

void MineInfo::SaveZhenRong(Handler<StandardStatus> onResult, Handler<> onFailed) {
    // Net::Then takes the status out of the reply, so the handler receives just that value.
    Net::Send(
        ActionType::MineSetDefenceZhen, Net::Then(m_saveLineupRequest.CancelPrevious(std::move(onResult)), "status"),
        ActionGeneralTranslate::PushZhenInfoIntoParam(curDefenceZhenRong.get()).Int("mId", id), std::move(onFailed));
}

void MineInfo::SaveDefenceStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult,
                                   Handler<> onFailed) {
    if (!strategy) return;
    Net::Send(ActionType::SaveMineDefenceStrategy,
              Net::Then(m_saveCastPlanRequest.CancelPrevious(std::move(onResult)), "status"),
              ActionParam().Int("mineId", id).Set("strategy", strategy), std::move(onFailed));
}
