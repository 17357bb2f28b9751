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

// The records that several packets carry, each told once for reading and writing. Those that only this protocol fills
// stand here as well.

// One round of a sweep.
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

// A hero in a lineup.
struct BaseFighterInfo {
    int16_t typeID = 0;
    int id = 0;
};

// A row of a rank list.
struct NetRankPlayerInfo {
    int playerId = 0;
    int rank = 0;
    NetPlayerZhenInfo zhenInfo;
};

// A piece of the lord's equipment.
struct NetLordEquip {
    int position = 0;
    int typeId = 0;
    int level = 0;
};

// A list that is only ever overwritten from its beginning: `count` says how many of its entries are of this reply.
template <class T, class Each>
void ReuseList(PacketBody& body, int& count, std::vector<T>& list, const Each& each) {
    count = body.Count(static_cast<size_t>(count));
    if (list.size() < static_cast<size_t>(count)) list.resize(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) each(list[static_cast<size_t>(i)]);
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

// The six slots of a hero of this kind, and what he has learned.
void EquipSlots(PacketBody& body, EquipSlotMap& slots, int fighterTypeId);
void Skills(PacketBody& body, SkillMap& skills);

// A fighter's numbers for one battle. What the tables know of him is added; one without a row throws.
void OneFighter(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& fighter);
void OneLord(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& lord);
void AllFighters(PacketBody& body, FighterAttributeList& list);
// The lord, then his heroes. Nobody has agreed how a cast plan travels, so each side casts as it can.
void Squad(PacketBody& body, FighterAttributeList& list, std::shared_ptr<BattleStrategy>& strategy);
void Strategy(PacketBody& body);
// The same out of an earlier fight, with what health and mana are left.
void WoundedSquad(PacketBody& body, FighterAttributeList& list, std::shared_ptr<BattleStrategy>& strategy);
