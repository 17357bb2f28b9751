/*
 * Sends the requests that change the formation, and works out from its slots which heroes and
 * bonds count for a lineup. The methods that change a slot pass the reply's slot to the caller and
 * don't store it themselves; UpdateSlotInfo puts it into CurZhenFa, which the queries read. To
 * find active bonds, the results of GetAllInZhenFighterTypes go to GetShangZhenJiBan, and both
 * sets go to GetAllActiveJiBan.
 */
#include "player/ZhenFaManager.h"

#include <algorithm>

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/JiBanConfig.h"
#include "net/Net.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

void ZhenFaManager::UpdateAllInfo(Handler<> onUpdateEnd) {
    Net::Send(ActionType::ZhenFa_GetInfo, onUpdateEnd);
}

// Binds the handler to the session, so a reply that arrives after a log-out doesn't reach the
// caller. The reply must contain a "slotInfo" record, since it is dereferenced unchecked.
static Handler<ActionResult*> PassSlotOfReplyTo(const Handler<const ZhenFaSlotInfo&>& onResult) {
    return {UserInfo::Session(),
            [onResult](ActionResult* result) { onResult(*result->Record<ZhenFaSlotInfo>("slotInfo")); }};
}

void ZhenFaManager::ChangeSlotFighter(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex, bool empty,
                                      int fighterId) {
    Net::Send(ActionType::ZhenFa_ChangeFighter, PassSlotOfReplyTo(onResult),
              ActionParam().Int("slotIndex", slotIndex).Int("fighterId", fighterId).Short("empty", empty ? 1 : 0));
}

void ZhenFaManager::RefreshSlot(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex) {
    Net::Send(ActionType::ZhenFa_RefreshSlot, PassSlotOfReplyTo(onResult), ActionParam().Int("slotIndex", slotIndex));
}

void ZhenFaManager::UpZhenFaExp(Handler<bool> onResult, int upCnt) {
    Net::Send(ActionType::ZhenFa_UpLv, Net::Then(onResult, "IsLvUp"), ActionParam().Int("upCnt", upCnt));
}

const ZhenFaSlotInfo* ZhenFaManager::FindFighterInSlot(int fighterId) const {
    for (const auto& [index, slot] : CurZhenFa) {
        // The ids of a slot marked empty don't count. The returned pointer leads into CurZhenFa,
        // so use it before the slots change.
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
    // Lineup types 3 and 5 with slot types 5 and 8 give the set 3, 5, 8. The lineup must not
    // contain null.
    for (const auto& fighter : lineup) types.Add(fighter->configInfo->typeId, fighter->configInfo->typeId);
    for (const auto& [index, slot] : CurZhenFa) {
        if (!slot.Empty) types.Add(slot.CurFighterTypeId, slot.CurFighterTypeId);
    }
    return types;
}

ZhenFaManager::IdSet ZhenFaManager::GetShangZhenJiBan(const IdSet& fighterTypes) const {
    IdSet jiBanIds;
    for (const auto& [typeId, same] : fighterTypes) {
        const FighterConfig* fighter = ConfigManager::fighterConfig.GetConfigByID(typeId);
        // A type without a config contributes no bonds, but stays in the caller's set of types.
        if (!fighter) continue;
        for (const int id : fighter->JiBanIdList) jiBanIds.Add(id, id);
    }
    return jiBanIds;
}

bool ZhenFaManager::IsAllFighterOnZhen(const std::vector<int>& required, const IdSet& fighterTypes) const {
    return std::ranges::all_of(required, [&](int typeId) { return fighterTypes.Contains(typeId); });
}

std::vector<int> ZhenFaManager::GetAllActiveJiBan(const IdSet& fighterTypes, const IdSet& jiBan) const {
    std::vector<int> active;
    for (const auto& [id, same] : jiBan) {
        const JiBanConfig* config = ConfigManager::JiBanConfig.GetConfigByID(id);
        // An empty requirement would pass IsAllFighterOnZhen, as all_of is true for an empty list,
        // so it is excluded first. With types 3, 5 and 8, a bond that requires 3 and 5 is active,
        // and one that requires 3 and 9 isn't.
        if (config && !config->RequireFighterList.empty() &&
            IsAllFighterOnZhen(config->RequireFighterList, fighterTypes)) {
            active.push_back(id);
        }
    }
    return active;
}
