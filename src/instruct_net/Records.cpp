/*
 * Translates game records to and from the binary body of a packet, using one list of fields for
 * both directions: PacketBody either writes each field or overwrites it with what it reads. A
 * record inside another record is handled by its own Fields overload, so records nest, and the
 * order of the arguments is the order of the bytes. The ReadOrWrite functions handle maps, shared
 * pointers and layouts that several records share. Values that aren't in the packet are derived
 * after the fields they depend on. Input that ends early makes PacketBody throw, which can leave a
 * record partly filled.
 */
#include "instruct_net/Records.h"

#include "city/gold/GoldExchangeInfo.h"
#include "city/shops/ShopViewModel.h"
#include "city/tasks/RewardItemInfo.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/records/NetArenaPlayerInfo.h"
#include "net/records/NetAwards.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetFighterInfo.h"
#include "net/records/NetMineDetail.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

// --- Items and awards

void Fields(PacketBody& body, NetItemInfo& item) {
    body(item.typeID, item.num);
}

void Fields(PacketBody& body, NetChangeItemInfo& item) {
    // Short keeps only 16 bits and stores the narrowed number back, even when writing: a typeId of
    // 70000 would be sent as 4464 and also become 4464 in the record. Ids must therefore stay
    // within -32768 to 32767.
    body(Short{item.typeId}, item.changeNum, item.curNum);
}

void Fields(PacketBody& body, RewardItemInfo& reward) {
    body(Short{reward.typeId}, reward.rewardNum);
}

void Fields(PacketBody& body, NetStrengInfo& strength) {
    body(strength.curStrength, strength.maxStrength, strength.leftCdTime);
}

// The layout that the lord and the heroes share. It isn't a Fields overload because a hero's entry
// has his id in front, which the caller handles.
static void ReadOrWriteExperience(PacketBody& body, FighterAwardInfo& award) {
    body(Short{award.curLV}, award.gainExp, award.curExp);
}

void Fields(PacketBody& body, NetBattleAward& award) {
    // Reading starts from an empty award, so heroes from an earlier reply don't stay in the map.
    if (body.IsReading()) award = {};
    body(award.gainGold, award.curGold, award.gainDiamond, award.curDiamond, award.itemAward);
    // The lord's part has no presence flag in the packet. Creating it here makes the dereference
    // below valid in both directions; a missing part is written with its default values.
    if (!award.lordAward) award.lordAward.emplace();
    ReadOrWriteExperience(body, *award.lordAward);
    // When reading, the argument is ignored and the count comes from the packet; a negative one
    // gives 0 and so no entries.
    const int heroCount = body.Count(award.fighterAwardMap.size());
    if (body.IsReading()) {
        for (int i = 0; i < heroCount; ++i) {
            int id = 0;
            FighterAwardInfo heroAward;
            body(Short{id});
            ReadOrWriteExperience(body, heroAward);
            award.fighterAwardMap.Add(id, heroAward);
        }
    } else {
        for (auto& [id, heroAward] : award.fighterAwardMap) {
            // Short needs an int that it may modify, so the map's key is copied first.
            int number = id;
            body(Short{number});
            ReadOrWriteExperience(body, heroAward);
        }
    }
    body(award.isUpdateStrength);
    // The flag is already decoded here, so it decides in both directions whether the strength
    // record follows.
    if (award.isUpdateStrength) body(award.updateStrength);
}

void Fields(PacketBody& body, NetTaskRewardInfo& reward) {
    // The strength record at the end has no flag before it, whereas a battle award sends its own
    // only if isUpdateStrength is set.
    body(reward.gainGold, reward.curGold, reward.gainDimaond, reward.curDiamond, Short{reward.gainStength},
         reward.rewardItemList, Short{reward.curLordLv}, reward.gainLordExp, reward.curLordExp,
         reward.updateStrengthInfo);
}

void Fields(PacketBody& body, ShopItemInfo& item) {
    body(Short{item.itemTypeId}, Short{item.itemNum}, Short{item.currencyTypeId}, item.costNum);
    // The config isn't sent. It is looked up by the type id, so this has to come after the fields
    // are read.
    item.itemConfig = ConfigManager::itemData.GetConfigByID(item.itemTypeId);
}

void Fields(PacketBody& body, GoldExchangeInfo& exchange) {
    body(Short{exchange.todayLeftCnt}, Short{exchange.todayMaxCnt}, exchange.needDiamond, exchange.getGold);
}

// --- Heroes and lineups

void Fields(PacketBody& body, NetZhenRongInfo& lineup) {
    body(lineup.shangzhengFigherIdList, Short{lineup.activeSkill1}, Short{lineup.activeSkill2},
         Short{lineup.passiveSkill1}, Short{lineup.passiveSkill2}, Short{lineup.inBattleBeastTypeId});
}

void Fields(PacketBody& body, NetFighterBriefInfo& fighter) {
    body(Short{fighter.typeId}, Short{fighter.curLv}, Short{fighter.curStar}, fighter.curStage);
}

void Fields(PacketBody& body, NetPlayerZhenInfo& player) {
    body(player.nickName, Short{player.lordLv}, player.powerNum, player.shangzhenPlayerList);
}

void Fields(PacketBody& body, NetArenaPlayerInfo& player) {
    body(player.playerId, player.power, player.rank, player.nickName, Short{player.lordTypeId}, Short{player.lordLv});
}

void Fields(PacketBody& body, NetRankPlayerInfo& player) {
    body(player.playerId, Short{player.rank}, player.zhenInfo);
}

void Fields(PacketBody& body, BaseFighterInfo& fighter) {
    body(fighter.typeID, fighter.id);
}

void Fields(PacketBody& body, NetFighterExpInfo& exp) {
    body(exp.id, Short{exp.curLv}, exp.gainExp, exp.curExp);
}

void Fields(PacketBody& body, NetLordEquip& equip) {
    body(Short{equip.position}, Short{equip.typeId}, Short{equip.level});
}

// The packet has no slot count: exactly six entries of 8 bytes follow each other, 48 bytes in all.
// Each has the index, the full flag, the level and the item type. fighterTypeId must already be
// decoded, because the hero found by it is handed to every new slot.
void ReadOrWriteEquipSlots(PacketBody& body, EquipSlotMap& slots, int fighterTypeId) {
    constexpr int SlotCount = 6;
    const auto owner = UserInfo::GetFighterDetail(fighterTypeId);
    // The new slots are collected separately, so a body that ends early leaves the old map
    // untouched.
    EquipSlotMap newSlots;
    for (int i = 1; i <= SlotCount; ++i) {
        const auto* previousSlot = slots.Find(i);
        // A slot missing from the map is written as its index with level 0, not full and item type
        // 0, which keeps the number of entries at six.
        int index = i, level = previousSlot ? (*previousSlot)->strengthLv : 0;
        bool full = previousSlot && (*previousSlot)->isFull;
        uint16_t typeId = previousSlot ? (*previousSlot)->equipTypeId : 0;
        body(Short{index}, full, Short{level}, typeId);
        // The key is the index from the packet, not the loop counter, so the entries may arrive in
        // another order.
        if (body.IsReading()) newSlots.Add(index, std::make_shared<EquipSlotInfo>(typeId, level, owner, full, index));
    }
    if (body.IsReading()) slots = std::move(newSlots);
}

static void ReadOrWriteSkill(PacketBody& body, std::shared_ptr<SkillInfo>& skill) {
    NetSkillInfo info;
    // A null skill is written as a default NetSkillInfo, with type and level 0.
    if (skill) info = {skill->typeId, skill->slotType, skill->level};
    body(Short{info.typeId}, info.slotType, Short{info.level});
    // Reading creates a new object instead of changing the old one, which other owners may share.
    if (body.IsReading()) skill = std::make_shared<SkillInfo>(info.typeId, info.slotType, info.level);
}

// The map is sent as a counted list of its skills without the keys, since each skill contains its
// slot type. Reading rebuilds the keys from that, and clears the map only after the whole list has
// been decoded.
void ReadOrWriteSkills(PacketBody& body, SkillMap& skills) {
    std::vector<std::shared_ptr<SkillInfo>> list;
    for (const auto& [slot, skill] : skills) list.push_back(skill);
    body.List(list, [&](std::shared_ptr<SkillInfo>& skill) { ReadOrWriteSkill(body, skill); });
    if (!body.IsReading()) return;
    skills.Clear();
    for (const auto& skill : list) skills.Add(skill->slotType, skill);
}

void Fields(PacketBody& body, NetFighterInfo& fighter) {
    body(Short{fighter.typeId}, fighter.id, Short{fighter.curLv}, fighter.curExp, Short{fighter.star},
         Short{fighter.stage});
    // This has to follow the fields above, because it uses the type id they decode.
    ReadOrWriteEquipSlots(body, fighter.curEquipMap, fighter.typeId);
    ReadOrWriteSkills(body, fighter.skillMap);
}

// --- Fighters in a battle

static void ReadOrWriteAttributes(PacketBody& body, FighterBattleAttribute& fighter) {
    body(fighter.id, Short{fighter.typeID}, Short{fighter.level}, Short{fighter.curStage}, fighter.power_physical,
         fighter.armor_physical, fighter.crit_physical, fighter.resisitance_physical, fighter.chuantou_physical,
         fighter.power_magical, fighter.armor_magical, fighter.crit_magical, fighter.resisitance_magical,
         fighter.chuantou_magical, fighter.suck_blood, fighter.dodge, fighter.skill_cd_reduce, fighter.maxHp,
         fighter.hpRecovery_changeStage);
    // Only the maximum health is in this layout, so a fighter that has been read starts with full
    // health. ReadOrWriteSquad replaces this value when the packet also contains the remaining
    // health.
    if (body.IsReading()) fighter.curHp = fighter.maxHp;
}

// Reading replaces the pointer with a new fighter; writing needs one that isn't null.
void ReadOrWriteFighter(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& fighter) {
    if (body.IsReading()) fighter = std::make_shared<FighterBattleAttribute>();
    ReadOrWriteAttributes(body, *fighter);
    std::vector<std::shared_ptr<SkillInfo>> skills = fighter->normalSkillList;
    // The special skill goes first in the same list: special skill S and normal skills A and B are
    // sent as count 3, S, A, B. The list is a copy, so the fighter's own normalSkillList doesn't
    // change.
    if (fighter->specialSkillInfo) skills.insert(skills.begin(), fighter->specialSkillInfo);
    body.List(skills, [&](std::shared_ptr<SkillInfo>& skill) { ReadOrWriteSkill(body, skill); });
    if (!body.IsReading()) return;
    for (const auto& skill : skills) ActionGeneralTranslate::AddSkill(*fighter, skill);
    // The tables are applied last, when the attributes and the skills are in place.
    ActionGeneralTranslate::CompleteFromTables(*fighter);
}

void ReadOrWriteLord(PacketBody& body, std::shared_ptr<FighterBattleAttribute>& record) {
    if (body.IsReading()) record = std::make_shared<LordBattleAttribute>();
    // The cast isn't checked, so when writing, the record must really be a LordBattleAttribute.
    auto& lord = static_cast<LordBattleAttribute&>(*record);
    ReadOrWriteAttributes(body, lord);
    body(Short{lord.init_Mana}, lord.mana_Increase, lord.mana_recover_changeStage, lord.mana_kill_recovery);
    // Only the type ids of the four skills are sent. The level of each is the lord's own, which
    // the attributes above have already supplied. A missing skill is written as 0, and reading
    // creates a SkillInfo for 0 too.
    for (auto* skill : {&lord.activeSkill1, &lord.activeSkill2, &lord.passiveSkill1, &lord.passiveSkill2}) {
        int typeId = *skill ? (*skill)->typeId : 0;
        body(Short{typeId});
        if (body.IsReading()) *skill = std::make_shared<SkillInfo>(typeId, SkillSlotType::LordSkill, lord.level);
    }
    body(Short{lord.curBeastTypeId}, Short{lord.curBeastLevel});
    if (!body.IsReading()) return;
    lord.curHorseId = lord.curBeastTypeId;
    ActionGeneralTranslate::CompleteFromTables(lord);
}

void ReadOrWriteFighters(PacketBody& body, FighterAttributeList& list) {
    body.List(list, [&](std::shared_ptr<FighterBattleAttribute>& fighter) { ReadOrWriteFighter(body, fighter); });
}

void SkipStrategy(PacketBody& body) {
    // Writes a 0, or reads and drops 2 bytes, so that the fields after it stay at their positions.
    body.SkipNumber();
}

// The packet has the lord first, then the counted heroes, then the strategy number. When writing,
// the list must contain a lord, because he is dereferenced without a check.
static void ReadOrWriteSquad(PacketBody& body, FighterAttributeList& list, std::shared_ptr<BattleStrategy>& strategy,
                             bool withHealth) {
    FighterAttributeList heroes;
    std::shared_ptr<FighterBattleAttribute> lord;
    // The lord is picked out by isLord wherever he is in the list. A hero is appended only when
    // that branch is chosen, so the lord leaves no empty entry among the heroes.
    for (const auto& fighter : list) (fighter->isLord ? lord : heroes.emplace_back()) = fighter;
    ReadOrWriteLord(body, lord);
    if (withHealth) {
        auto& lordAttributes = static_cast<LordBattleAttribute&>(*lord);
        // This must come after ReadOrWriteLord, which sets curHp to the maximum. The mana is sent
        // a second time here, and the later value is the one that remains after reading.
        body(lord->curHp, Short{lordAttributes.init_Mana}, Short{lordAttributes.transformCd});
    }
    body.List(heroes, [&](std::shared_ptr<FighterBattleAttribute>& fighter) {
        ReadOrWriteFighter(body, fighter);
        // Each hero's health directly follows his own record, inside the list element.
        if (withHealth) body(fighter->curHp);
    });
    SkipStrategy(body);
    if (!body.IsReading()) return;
    // After reading, the lord is always first, followed by the heroes in packet order. The default
    // strategy is made from this complete list, so it has to be built afterwards.
    list = {lord};
    list.insert(list.end(), heroes.begin(), heroes.end());
    strategy = std::make_shared<BattleStrategy>();
    strategy->SetAsDefault(list);
}

void ReadOrWriteFullHealthSquad(PacketBody& body, FighterAttributeList& list,
                                std::shared_ptr<BattleStrategy>& strategy) {
    ReadOrWriteSquad(body, list, strategy, false);
}

void ReadOrWriteWoundedSquad(PacketBody& body, FighterAttributeList& list, std::shared_ptr<BattleStrategy>& strategy) {
    ReadOrWriteSquad(body, list, strategy, true);
}

void Fields(PacketBody& body, ArenaBattleInfo& battle) {
    ReadOrWriteFullHealthSquad(body, battle.userFighterAtrrList, battle.userStrategy);
    ReadOrWriteFullHealthSquad(body, battle.enemyFighterAttrList, battle.enemyStrategy);
}

// --- Battle results

void Fields(PacketBody& body, NetBattleRecord& record) {
    body(Short{record.typeId}, Short{record.star}, Short{record.leftCnt});
}

void Fields(PacketBody& body, NetBattleProgress& progress) {
    body(progress.type, Short{progress.curChpaterId}, Short{progress.curBattleIndex});
}

void Fields(PacketBody& body, NetWipeBattleResult& result) {
    body(Short{result.index}, result.gainLordExp, result.gainGold, result.gainDiamond, result.getItemList,
         result.extraItemList);
}

// --- Mines

void Fields(PacketBody& body, NetMineCity& city) {
    body(Short{city.typeId}, Short{city.id}, Short{city.totalPage});
}

// The record of a mine without an owner ends after the owner type; decoding it leaves the other fields unchanged.
void Fields(PacketBody& body, NetMineDetail& mine) {
    body(mine.ownerType);
    if (mine.ownerType == MineOwnerType::Enemy) body(mine.ownerNick, Short{mine.ownerLv});
    if (mine.ownerType == MineOwnerType::Empty) return;
    // The rewards are decoded into a copy, so an empty list in the packet keeps the rewards that
    // the mine already had.
    std::vector<RewardItemInfo> rewards = mine.extraReward;
    body(rewards, mine.occupyTime, mine.leftTime, mine.occupyProtectTime, mine.robProtectTime, mine.canRob);
    if (!rewards.empty()) mine.extraReward = std::move(rewards);
    // canRob has been decoded just above and tells whether the loot is in the packet.
    if (mine.canRob) body(mine.robItemInfo);
}
