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
#include "player/ZhenRongInfo.h"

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
    recordTime = EngineUtils::GetTimeNow();
    onDetailChange.Call();
}

void MineInfo::EmptyExtraReward() {
    extraReward.clear();
    onDetailChange.Call();
}

bool MineInfo::CanOccupy() const {
    return ownerType != MineOwnerType::Self && EngineUtils::GetLeftTime(occupyProtectTime, recordTime) == 0;
}

bool MineInfo::CanRob() const {
    return canRob && ownerType == MineOwnerType::Enemy && EngineUtils::GetLeftTime(robProtectTime, recordTime) == 0;
}

int MineInfo::SecondsHeld() const {
    return occupyTime + EngineUtils::GetTimeNow() - recordTime;
}

// --- Requests. What a reply changes of the mine is stored by its message, except for what is being edited.

void MineInfo::GetDetailInfo(Handler<> handler) {
    Net::Send(ActionType::MineDetail, m_detail.Then([handler](ActionResult*) { handler(); }),
              ActionParam().Int("id", id));
}

void MineInfo::GetExtraAward_Dravik(Handler<ActionResult*> onGetExtraAward) {
    Net::Send(ActionType::MineGetExtraReward, m_extra.Then(onGetExtraAward), ActionParam().Int("id", id));
}

void MineInfo::GetDefenceZhenRong(Handler<> handler) {
    if (ownerType != MineOwnerType::Self) return;
    const auto onPlan = [this, handler](ActionResult* result) {
        DefenceStrategy = result->Record<BattleStrategy>("strategy");
        handler();
    };
    const auto onLineup = [this, handler, onPlan](ActionResult* result) {
        if (!curDefenceZhenRong) curDefenceZhenRong = std::make_shared<ZhenRongInfo>();
        curDefenceZhenRong->UpdateFromNet(*result->Record<NetZhenRongInfo>("mineDefenceZhenRong"));
        if (BattleStrategy::CanSetStrategy()) {
            Net::Send(ActionType::GetMineDefenceStrategy, m_lineup.Then(onPlan), ActionParam().Int("mineId", id));
        } else {
            handler();
        }
    };
    Net::Send(ActionType::MineGetDefenceZhen, m_lineup.Then(onLineup), ActionParam().Int("mId", id));
}

void MineInfo::SaveZhenRong(Handler<> handler) {
    const auto onReply = [handler](ActionResult* result) {
        if (result->Short("status") == 0) handler();
    };
    Net::Send(ActionType::MineSetDefenceZhen, m_saving.Then(onReply),
              ActionGeneralTranslate::PushZhenInfoIntoParam(curDefenceZhenRong.get()).Int("mId", id));
}

void MineInfo::SaveDefenceStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult) {
    if (!strategy) return;
    const auto onReply = [this, strategy, onResult](ActionResult* result) {
        const auto status = static_cast<StandardStatus>(result->Int("status"));
        if (status == StandardStatus::Success) DefenceStrategy = strategy;
        onResult(status);
    };
    Net::Send(ActionType::SaveMineDefenceStrategy, m_plan.Then(onReply),
              ActionParam().Int("mineId", id).Set("strategy", strategy));
}
