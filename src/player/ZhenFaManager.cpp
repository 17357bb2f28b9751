#include "player/ZhenFaManager.h"

#include <algorithm>

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/JiBanConfig.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

void ZhenFaManager::UpdateAllInfo(Handler<> onUpdateEnd, Handler<> onFailed) {
    auto onReply = [this, onUpdateEnd](ActionResult* result) {
        CurLv = result->Int("curLv");
        CurExp = result->Int("curExp");
        TakeSlots(*result);
        onUpdateEnd();
    };
    Net::Send(ActionType::ZhenFa_GetInfo, {this, onReply}, {}, true, onFailed);
}

void ZhenFaManager::ChangeSlotFighter(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex, bool empty,
                                      int fighterId) {
    auto onReply = [this, onResult](ActionResult* result) {
        const ZhenFaSlotInfo slot = *result->Record<ZhenFaSlotInfo>("slotInfo");
        UpdateSlotInfo(slot);
        onResult(slot);
    };
    Net::Send(ActionType::ZhenFa_ChangeFighter, {this, onReply},
              ActionParam().Int("slotIndex", slotIndex).Int("fighterId", fighterId).Short("empty", empty ? 1 : 0));
}

void ZhenFaManager::RefreshSlot(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex) {
    auto onReply = [this, onResult](ActionResult* result) {
        const ZhenFaSlotInfo slot = *result->Record<ZhenFaSlotInfo>("slotInfo");
        UpdateSlotInfo(slot);
        UserInfo::ProcessNetChangeItems(result->List<NetChangeItemInfo>("costItems"));
        onResult(slot);
    };
    Net::Send(ActionType::ZhenFa_RefreshSlot, {this, onReply}, ActionParam().Int("slotIndex", slotIndex));
}

void ZhenFaManager::UpZhenFaExp(Handler<bool> onResult, int upCnt) {
    auto onReply = [this, onResult](ActionResult* result) {
        CurLv = result->Int("curLv");
        CurExp = result->Int("curExp");
        const bool isLvUp = result->Bool("IsLvUp");
        if (isLvUp) TakeSlots(*result);
        UserInfo::ProcessNetChangeItems(result->List<NetChangeItemInfo>("costItems"));
        onResult(isLvUp);
    };
    Net::Send(ActionType::ZhenFa_UpLv, {this, onReply}, ActionParam().Int("upCnt", upCnt));
}

void ZhenFaManager::TakeSlots(const ActionResult& result) {
    CurZhenFa.Clear();
    for (const ZhenFaSlotInfo& slot : result.List<ZhenFaSlotInfo>("slotList")) UpdateSlotInfo(slot);
}

const ZhenFaSlotInfo* ZhenFaManager::FindFighterInSlot(int fighterId) const {
    for (const auto& [index, slot] : CurZhenFa) {
        if (!slot.Empty && slot.CurFighterId == fighterId) return &slot;
    }
    return nullptr;
}

bool ZhenFaManager::IsFighterTypeInZhenFa(int fighterTypeId) const {
    return std::any_of(CurZhenFa.begin(), CurZhenFa.end(), [&](const auto& slot) {
        return !slot.second.Empty && slot.second.CurFighterTypeId == fighterTypeId;
    });
}

ZhenFaManager::IdSet ZhenFaManager::GetAllInZhenFighterTypes(const FighterList& lineup) const {
    IdSet types;
    for (const auto& fighter : lineup) types.Add(fighter->configInfo->typeId, fighter->configInfo->typeId);
    for (const auto& [index, slot] : CurZhenFa) {
        if (!slot.Empty) types.Add(slot.CurFighterTypeId, slot.CurFighterTypeId);
    }
    return types;
}

ZhenFaManager::IdSet ZhenFaManager::GetShangZhenJiBan(const IdSet& fighterTypes) const {
    IdSet jiBan;
    for (const auto& [typeId, same] : fighterTypes) {
        const FighterConfig* fighter = ConfigManager::fighterConfig.GetConfigByID(typeId);
        if (!fighter) continue;
        for (const int id : fighter->JiBanIdList) jiBan.Add(id, id);
    }
    return jiBan;
}

bool ZhenFaManager::IsAllFighterOnZhen(const std::vector<int>& required, const IdSet& fighterTypes) const {
    return std::ranges::all_of(required, [&](int typeId) { return fighterTypes.Contains(typeId); });
}

std::vector<int> ZhenFaManager::GetAllActiveJiBan(const IdSet& fighterTypes, const IdSet& jiBan) const {
    std::vector<int> active;
    for (const auto& [id, same] : jiBan) {
        const JiBanConfig* config = ConfigManager::JiBanConfig.GetConfigByID(id);
        if (config && !config->RequireFighterList.empty() &&
            IsAllFighterOnZhen(config->RequireFighterList, fighterTypes)) {
            active.push_back(id);
        }
    }
    return active;
}
