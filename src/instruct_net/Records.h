#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/BattleInfo.h"
#include "instruct_net/PacketBody.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"

struct ArenaBattleInfo;
struct FighterAwardInfo;
struct GoldExchangeInfo;
struct NetArenaPlayerInfo;
struct NetBattleAward;
struct NetBattleProgress;
struct NetBattleRecord;
struct NetChangeItemInfo;
struct NetFighterBriefInfo;
struct NetFighterInfo;
struct NetMineCity;
struct NetMineDetail;
struct NetStrengInfo;
struct NetTaskRewardInfo;
struct RewardItemInfo;
struct ShopItemInfo;

// Records that several packets contain, with one Fields function each for reading and writing, and the structures that
// only this protocol uses.

// The result of one sweep.
struct NetWipeBattleResult {
    int index = 0;
    int gainLordExp = 0;
    int gainGold = 0;
    int gainDiamond = 0;
    std::vector<NetItemInfo> getItemList;
    std::vector<NetItemInfo> extraItemList;
};

struct NetSkillInfo {
    int typeId = 0;
    SkillSlotType slotType{};
    int level = 0;
};

struct NetFighterExpInfo {
    int id = 0;
    int curLv = 0;
    int gainExp = 0;
    int curExp = 0;
};

// The ids of a hero in a lineup.
struct BaseFighterInfo {
    int16_t typeID = 0;
    int id = 0;
};

// One entry of a rank list.
struct NetRankPlayerInfo {
    int playerId = 0;
    int rank = 0;
    NetPlayerZhenInfo zhenInfo;
};

// One piece of the lord's equipment.
struct NetLordEquip {
    int position = 0;
    int typeId = 0;
    int level = 0;
};

// A list whose entries are reused between replies: only the first `count` entries belong to the current reply.
template <class T, class Each>
void UpdateListInPlace(PacketBody& body, int& count, std::vector<T>& list, const Each& readOrWriteEntry) {
    count = body.Count(static_cast<size_t>(count));
    if (list.size() < static_cast<size_t>(count)) list.resize(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) readOrWriteEntry(list[static_cast<size_t>(i)]);
}

void Fields(PacketBody& body, ArenaBattleInfo& battle);
void Fields(PacketBody& body, BaseFighterInfo& fighter);
void Fields(PacketBody& body, GoldExchangeInfo& exchange);
void Fields(PacketBody& body, NetArenaPlayerInfo& player);
void Fields(PacketBody& body, NetBattleAward& award);
void Fields(PacketBody& body, NetBattleProgress& progress);
void Fields(PacketBody& body, NetBattleRecord& record);
void Fields(PacketBody& body, NetChangeItemInfo& item);
void Fields(PacketBody& body, NetFighterBriefInfo& fighter);
void Fields(PacketBody& body, NetFighterExpInfo& exp);
void Fields(PacketBody& body, NetFighterInfo& fighter);
void Fields(PacketBody& body, NetItemInfo& item);
void Fields(PacketBody& body, NetLordEquip& equip);
void Fields(PacketBody& body, NetMineCity& city);
void Fields(PacketBody& body, NetMineDetail& mine);
void Fields(PacketBody& body, NetPlayerZhenInfo& player);
void Fields(PacketBody& body, NetRankPlayerInfo& player);
void Fields(PacketBody& body, NetStrengInfo& strength);
void Fields(PacketBody& body, NetTaskRewardInfo& reward);
void Fields(PacketBody& body, NetWipeBattleResult& result);
void Fields(PacketBody& body, NetZhenRongInfo& lineup);
void Fields(PacketBody& body, RewardItemInfo& reward);
void Fields(PacketBody& body, ShopItemInfo& item);

// The six equipment slots of a hero, and his skills.
void ReadOrWriteEquipSlots(PacketBody& body, EquipSlotMap& slots, int fighterTypeId);
void ReadOrWriteSkills(PacketBody& body, SkillMap& skills);

// A fighter's battle attributes, completed from the tables. Throws if the tables don't have the fighter.
void ReadOrWriteFighter(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& fighter);
void ReadOrWriteLord(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& lord);
void ReadOrWriteFighters(PacketBody& body, FighterAttributeList& list);
// A lord and his heroes. The protocol doesn't define an encoding of cast plans (the order of automatic casting), so
// `strategy` becomes the default plan.
void ReadOrWriteFullHealthSquad(PacketBody& body, FighterAttributeList& list,
                                std::shared_ptr<BattleStrategy>& strategy);
void SkipStrategy(PacketBody& body);
// Like ReadOrWriteFullHealthSquad, but with the remaining health and mana of an unfinished survival run.
void ReadOrWriteWoundedSquad(PacketBody& body, FighterAttributeList& list, std::shared_ptr<BattleStrategy>& strategy);
