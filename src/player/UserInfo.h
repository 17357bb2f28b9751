#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"

class BattleRecordInfo;
class FighterInfo;
struct MineFighterInfo;

// The state of the logged-in player.
struct UserInfo {
    // Every kind of hero that can be owned, by type id; and the player's own, by their ids.
    static inline OrderedMap<int, std::shared_ptr<FighterInfo>> allFighterMap;
    static inline OrderedMap<int, std::shared_ptr<FighterInfo>> enableFighterMap;
    static inline std::vector<std::shared_ptr<FighterInfo>> enableFighterList;
    static inline OrderedMap<int, std::shared_ptr<BattleRecordInfo>> battleRecordMap;  // by battle
    static std::vector<MineFighterInfo> inMineFighterList;

    static std::shared_ptr<FighterInfo> GetFighterDetail(int typeID);
    static std::shared_ptr<FighterInfo> GetEnableFighter(int id);
    static void AddEnableFighter(const std::shared_ptr<FighterInfo>& info);

    static void UpdateBattleRecord(int typeId, int star, int leftCnt);
    static void UpdateBattlBuyInfo(int typeId, int leftBuyCnt, int nextBuyCost);
};
