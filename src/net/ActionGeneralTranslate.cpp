/*
 * Turns the stream of server replies into the game's structures, and lineups, item lists and cast
 * plans into request fields. The decoders read fields without names, so the order of the reads is
 * the format: a read that is added, dropped or moved shifts what follows. Small decoders for
 * items, skills and fighters are combined into stages and whole battles. Later parts can need
 * earlier ones, such as an enemy's cast plan, which looks up the fighters decoded before it. The
 * writers at the end use numbered keys that have to match those set in an ActionParam.
 */
#include "net/ActionGeneralTranslate.h"

#include <stdexcept>

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "config/lords/LordConfig.h"
#include "modes/chapters/ChapterInfo.h"
#include "modes/guard/TDBattleInfo.h"
#include "net/NetWriter.h"
#include "net/PlayerTexts.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "player/EquipSlotInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"

using namespace ActionGeneralTranslate;

// ---- Items, rewards, stamina, mail

NetItemInfo ActionGeneralTranslate::DecodeItemInfo(NetReader& reader) {
    NetItemInfo info;
    info.typeID = reader.getShort();
    info.num = reader.getInt();
    return info;
}

std::vector<NetItemInfo> ActionGeneralTranslate::DecodeNetItemList(NetReader& reader) {
    return reader.RecordList(DecodeItemInfo);
}

static NetChangeItemInfo DecodeNetChangeItemInfo(NetReader& reader) {
    NetChangeItemInfo info;
    info.typeId = reader.getWORD();
    info.changeNum = reader.getInt();
    info.curNum = reader.getInt();
    return info;
}

std::vector<NetChangeItemInfo> ActionGeneralTranslate::DecodeNetChangeItemInfos(NetReader& reader) {
    return reader.RecordList(DecodeNetChangeItemInfo);
}

NetStrengInfo ActionGeneralTranslate::DecodeNetStrengInfo(NetReader& reader) {
    NetStrengInfo info;
    info.curStrength = reader.getWORD();
    info.maxStrength = reader.getWORD();
    info.leftCdTime = reader.getInt();
    return info;
}

static FighterAwardInfo DecodeFighterAwardInfo(NetReader& reader) {
    FighterAwardInfo info;
    info.curLV = reader.getWORD();
    info.gainExp = reader.getInt();
    info.curExp = reader.getInt();
    return info;
}

NetBattleAward ActionGeneralTranslate::DecodeBattleAwardInfo(NetReader& reader) {
    NetBattleAward award;
    award.gainGold = reader.getInt();
    award.curGold = reader.getInt();
    award.gainDiamond = reader.getInt();
    award.curDiamond = reader.getInt();
    award.itemAward = reader.ItemList(DecodeNetChangeItemInfo);
    // The word 1 announces the lord's part. With another value nothing is read for it, and the
    // next word is already the flag for the heroes.
    if (reader.getWORD() == 1) award.lordAward = DecodeFighterAwardInfo(reader);
    if (reader.getWORD() == 1) {
        reader.Items([&] {
            const int fighterId = reader.getWORD();
            award.fighterAwardMap.Add(fighterId, DecodeFighterAwardInfo(reader));
        });
    }
    award.isUpdateStrength = reader.getWORD() != 0;
    if (award.isUpdateStrength) award.updateStrength = DecodeNetStrengInfo(reader);
    return award;
}

static BattleDropInfo DecodeBattleDropInfo(NetReader& reader) {
    BattleDropInfo info;
    info.dropGoldNum = reader.getInt();
    info.dropDiamondNum = reader.getInt();
    reader.Records([&] {
        const NetItemInfo item = DecodeItemInfo(reader);
        int& count = info.dropItemList[item.typeID];
        // An item may be listed more than once; its numbers add up, so 3 and 4 give 7. The sum is
        // unsigned because overflow of a signed int is undefined behaviour: 2147483647 + 1 wraps
        // to -2147483648 instead.
        count = static_cast<int>(static_cast<unsigned>(count) + static_cast<unsigned>(item.num));
    });
    return info;
}

std::vector<NetMailBrief> ActionGeneralTranslate::DecodeNormalMailList(NetReader& reader) {
    std::vector<NetMailBrief> list;
    reader.Records([&] {
        NetMailBrief& mail = list.emplace_back();
        mail.id = reader.getInt();
        mail.timestamp = reader.getInt();
        mail.typeId = reader.getShort();
        mail.curState = static_cast<MailState>(reader.getShort());
    });
    return list;
}

// ---- Heroes, lineups, formation, cast plans

static EquipSlotMap DecodeEquipSlots(NetReader& reader, const std::shared_ptr<FighterInfo>& owner) {
    EquipSlotMap slots;
    reader.Records([&] {
        const int index = reader.getWORD();
        // The byte is inverted: 0 stands for a full slot, anything else for one that isn't.
        const bool isFull = reader.getByte() == 0;
        const int strengthLv = reader.getWORD();
        const auto typeId = static_cast<uint16_t>(reader.getWORD());
        slots.Add(index, std::make_shared<EquipSlotInfo>(typeId, strengthLv, owner, isFull, index));
    });
    return slots;
}

static std::shared_ptr<SkillInfo> DecodeSkillInfo(NetReader& reader) {
    // Type and slot are read into locals because C++ doesn't fix the order in which arguments are
    // evaluated. Only the last of the three reads may stay inside the call.
    const int typeId = reader.getWORD();
    const auto slot = static_cast<SkillSlotType>(reader.getWORD());
    return std::make_shared<SkillInfo>(typeId, slot, reader.getWORD());
}

static SkillMap DecodeSkills(NetReader& reader) {
    SkillMap skills;
    reader.Records([&] {
        const auto skill = DecodeSkillInfo(reader);
        skills.Add(skill->slotType, skill);
    });
    return skills;
}

std::shared_ptr<NetFighterInfo> ActionGeneralTranslate::DecodeNetFighterInfo(NetReader& reader) {
    auto info = std::make_shared<NetFighterInfo>();
    info->typeId = reader.getWORD();
    info->id = reader.getInt();
    info->curLv = reader.getWORD();
    info->curExp = reader.getInt();
    info->star = reader.getWORD();
    info->stage = reader.getWORD();
    // The owner is looked up in the player's data by typeId, so typeId has to be read by now. The
    // slots refer to that hero, not to the info built here.
    info->curEquipMap = DecodeEquipSlots(reader, UserInfo::GetFighterDetail(info->typeId));
    info->skillMap = DecodeSkills(reader);
    return info;
}

// Decodes the attributes that heroes, lords and formations have in common.
static void DecodeAttributes(NetReader& reader, FighterBattleAttribute& attribute) {
    // Fifteen ints in a fixed order. As they are all read alike, swapping two lines would raise no
    // error but put values into the wrong attributes.
    attribute.power_physical = reader.getInt();
    attribute.armor_physical = reader.getInt();
    attribute.crit_physical = reader.getInt();
    attribute.resisitance_physical = reader.getInt();
    attribute.chuantou_physical = reader.getInt();
    attribute.power_magical = reader.getInt();
    attribute.armor_magical = reader.getInt();
    attribute.crit_magical = reader.getInt();
    attribute.resisitance_magical = reader.getInt();
    attribute.chuantou_magical = reader.getInt();
    attribute.suck_blood = reader.getInt();
    attribute.dodge = reader.getInt();
    attribute.skill_cd_reduce = reader.getInt();
    // One int serves both, so a fighter starts with full health.
    attribute.maxHp = attribute.curHp = reader.getInt();
    attribute.hpRecovery_changeStage = reader.getInt();
}

static void DecodeLordValues(NetReader& reader, LordBattleAttribute& lord) {
    lord.init_Mana = reader.getInt();
    lord.mana_Increase = reader.getFloat();
    lord.mana_recover_changeStage = reader.getFloat();
    lord.mana_kill_recovery = reader.getFloat();
    lord.curBeastTypeId = lord.curHorseId = reader.getWORD();
    lord.curBeastLevel = reader.getWORD();
}

// Sorts a skill by its slot. Special and unique skills share one member, so the later one in the
// reply wins, while normal skills are appended in the reply's order. A skill of another slot is
// dropped.
void ActionGeneralTranslate::AddSkill(FighterBattleAttribute& fighter, const std::shared_ptr<SkillInfo>& skill) {
    switch (skill->slotType) {
        case SkillSlotType::SpecialSkill:
        case SkillSlotType::UniqueSkill: fighter.specialSkillInfo = skill; break;
        case SkillSlotType::NormalSkill_1:
        case SkillSlotType::NormalSkill_2:
        case SkillSlotType::NormalSkill_3: fighter.normalSkillList.push_back(skill); break;
        default: break;
    }
}

// Adds the traits and skill sequences from the config tables to a decoded fighter. isLord and
// typeID must be set before, as they pick the table and the row. An id without a row throws.
void ActionGeneralTranslate::CompleteFromTables(FighterBattleAttribute& fighter) {
    const int typeId = fighter.typeID;
    const FighterConfig* config = nullptr;
    if (fighter.isLord) {
        config = ConfigManager::lordData.GetConfigByID(typeId);
    } else {
        config = ConfigManager::fighterConfig.GetConfigByID(typeId);
    }
    if (!config) throw std::runtime_error(Format("no row for the {0} {1}", fighter.isLord ? "lord" : "hero", typeId));
    // Assigns only the FighterTraits base, so members that FighterBattleAttribute declares itself
    // keep their decoded values.
    static_cast<FighterTraits&>(fighter) = *config;
    fighter.normalSkillSequence = config->normalSkillSequence;
    fighter.startStageSkillSequence = config->stageStartSkillSequence;
}

// Decodes the common part of a fighter, then a lord's values or a hero's skills. For a lord both
// pointers refer to one object, and lord is the typed view that DecodeLordValues needs; for a hero
// it is null. The tables come last because they need the typeID. CompleteFromTables goes by the
// fighter's own isLord, not by this parameter.
std::shared_ptr<FighterBattleAttribute> ActionGeneralTranslate::DecodeFighterAttr(NetReader& reader, bool isLord) {
    const auto lord = isLord ? std::make_shared<LordBattleAttribute>() : nullptr;
    const auto fighter = isLord ? lord : std::make_shared<FighterBattleAttribute>();
    fighter->id = reader.getInt();
    fighter->typeID = reader.getWORD();
    fighter->level = reader.getWORD();
    fighter->curStage = reader.getWORD();
    DecodeAttributes(reader, *fighter);
    if (isLord) {
        DecodeLordValues(reader, *lord);
    } else {
        reader.Items([&] { AddSkill(*fighter, DecodeSkillInfo(reader)); });
    }
    CompleteFromTables(*fighter);
    return fighter;
}

FighterAttributeList ActionGeneralTranslate::DecodeUserFighterList(NetReader& reader) {
    // The lord comes first and isn't part of the counted heroes, so he is the front of the list,
    // which has one entry even without heroes.
    FighterAttributeList list = {DecodeFighterAttr(reader, true)};
    reader.Items([&] { list.push_back(DecodeFighterAttr(reader, false)); });
    return list;
}

std::shared_ptr<FighterBattleAttribute> ActionGeneralTranslate::DecodeZhenFaAttribute(NetReader& reader) {
    auto attribute = std::make_shared<FighterBattleAttribute>();
    DecodeAttributes(reader, *attribute);
    return attribute;
}

OrderedMap<int, int> ActionGeneralTranslate::DecodeAllActiveJiBan(NetReader& reader) {
    OrderedMap<int, int> bonds;
    reader.Items([&] {
        const int id = reader.getInt();
        bonds.Add(id, id);
    });
    return bonds;
}

NetZhenRongInfo ActionGeneralTranslate::DecodeNetZhenRongInfo(NetReader& reader) {
    NetZhenRongInfo info;
    info.shangzhengFigherIdList = reader.RecordList(&NetReader::getInt);
    info.inBattleBeastTypeId = reader.getWORD();
    return info;
}

static NetFighterBriefInfo DecodeNetFighterBriefInfo(NetReader& reader) {
    NetFighterBriefInfo info;
    info.typeId = reader.getWORD();
    info.curLv = reader.getWORD();
    info.curStar = reader.getWORD();
    info.curStage = static_cast<FighterStage>(reader.getWORD());
    return info;
}

NetPlayerZhenInfo ActionGeneralTranslate::DecodeNetPlayerZhenInfo(NetReader& reader) {
    NetPlayerZhenInfo info;
    info.nickName = PlayerTexts::ReadName(reader);
    info.icon = reader.readString();
    info.lordLv = reader.getWORD();
    info.powerNum = reader.getInt();
    info.shangzhenPlayerList = reader.RecordList(DecodeNetFighterBriefInfo);
    return info;
}

// Decodes a cast plan: the order in which heroes cast their skills automatically. findSkill maps a hero's id to a skill
// id; if it returns nullopt, the hero is skipped.
template <class FindSkill>
static std::shared_ptr<BattleStrategy> DecodeBattleStrategy(NetReader& reader, FindSkill findSkill) {
    auto strategy = std::make_shared<BattleStrategy>();
    // 0 means that there is no plan. No entries are read then, as they would be taken from the
    // next part of the reply.
    strategy->Avaliable = reader.getWORD() != 0;
    if (!strategy->Avaliable) return strategy;
    reader.Items([&] {
        const int priority = reader.getWORD();
        const int fighterId = reader.getInt();
        // Both numbers of the entry have been read by now, so skipping a hero doesn't shift the
        // next entry.
        if (const std::optional<int> skill = findSkill(fighterId))
            strategy->AddSkill(std::make_shared<AutoCastSkillInfo>(*skill, fighterId, false, priority));
    });
    return strategy;
}

// Decodes the player's plan. The entries name heroes but no skills, so the skill is the special
// one in the config of the player's own hero. A hero whom GetEnableFighter doesn't find is left
// out.
std::shared_ptr<BattleStrategy> ActionGeneralTranslate::DecodeUserBattleStrategy(NetReader& reader) {
    return DecodeBattleStrategy(reader, [](int fighterId) -> std::optional<int> {
        const auto fighter = UserInfo::GetEnableFighter(fighterId);
        if (!fighter) return {};
        return fighter->configInfo->specialSkillID;
    });
}

static std::shared_ptr<BattleStrategy> DecodeEnemyBattleStrategy(NetReader& reader,
                                                                 const FighterAttributeList& fighters) {
    return DecodeBattleStrategy(reader, [&](int fighterId) -> std::optional<int> {
        // Searches the fighters decoded just before instead of UserInfo, so their list must be
        // complete by then. A hero without a special skill drops out of the plan.
        for (const auto& fighter : fighters) {
            if (fighter->id == fighterId && fighter->specialSkillInfo) return fighter->specialSkillInfo->typeId;
        }
        return {};
    });
}

// Builds the same structure as DecodeNetZhenRongInfo, but from a result with named fields. A null
// result is logged and gives nullopt, which is not the same as an empty lineup.
std::optional<NetZhenRongInfo> ActionGeneralTranslate::ParseNetZhenRongInfo(const ActionResult* result) {
    if (!result) {
        Log::Error("ParseNetZhenRongInfo Error: Null ActionResult");
        return {};
    }
    NetZhenRongInfo info;
    for (const ActionResult& fighter : result->List("Children_1"))
        info.shangzhengFigherIdList.push_back(fighter.Int("fighterId"));
    info.inBattleBeastTypeId = result->Short("beastTypeId");
    return info;
}

// ---- Battles and chapters

static std::shared_ptr<BattleInfo> DecodeBattleInfo(NetReader& reader) {
    // The first word decides the layout. A tower defence battle has just a type id; the other
    // modes bring a table of enemies, followed by stages that refer to them by id.
    if (static_cast<BattleMode>(reader.getWORD()) == BattleMode::TowerDefence) {
        auto battle = std::make_shared<TDBattleInfo>();
        battle->typeId = reader.getWORD();
        return battle;
    }
    OrderedMap<int, std::shared_ptr<FighterBattleAttribute>> enemiesById;
    reader.Items([&] {
        const auto enemy = DecodeFighterAttr(reader, false);
        enemiesById.Add(enemy->id, enemy);
    });
    // Reads an enemy's id and adds a copy of that enemy to the list, since he can appear in several stages of the
    // battle.
    auto appendFightersByName = [&](FighterAttributeList& list) {
        // The id is read even if no enemy has it, which keeps the stream in step. Such an entry is
        // left out of the list, and the caller gets false.
        const auto* enemy = enemiesById.Find(reader.getInt());
        if (enemy) list.push_back((*enemy)->Clone());
        return enemy != nullptr;
    };
    auto battle = std::make_shared<NormalModeBattleInfo>();
    reader.Items(reader.getWORD(), [&] {
        auto stage = std::make_shared<NormalModeStageInfo>();
        stage->typeId = reader.getWORD();
        // The first id is the stage's leader. If he is unknown, the list is still empty and back()
        // would be undefined behaviour, hence the test. The mark goes on this stage's copy only,
        // so the same enemy stays an ordinary one in other stages.
        if (appendFightersByName(stage->allEnemyList)) stage->allEnemyList.back()->isLord = true;
        reader.Items([&] { appendFightersByName(stage->allEnemyList); });
        reader.Items([&] { appendFightersByName(stage->ambushEnemyList); });
        battle->stageQueue.push_back(std::move(stage));
    });
    return battle;
}

// Decodes the player's fighters and then the battle they go into. The default plan is built while
// the list is still here, since the last assignment moves it into the battle.
std::shared_ptr<BattleInfo> ActionGeneralTranslate::DecodeBattleSides(NetReader& reader) {
    auto fighters = DecodeUserFighterList(reader);
    const auto strategy = std::make_shared<BattleStrategy>();
    strategy->SetAsDefault(fighters);
    auto battle = DecodeBattleInfo(reader);
    battle->userStrategy = strategy;
    battle->allUserFighterList = std::move(fighters);
    return battle;
}

// Bonus, bonds, time and drops precede the battle in the stream, but its class is known only once
// DecodeBattleInfo has read the mode. They wait in locals until the object exists.
std::shared_ptr<BattleInfo> ActionGeneralTranslate::DecodeNewBattle(NetReader& reader) {
    const auto zhenFa = DecodeZhenFaAttribute(reader);
    auto bonds = DecodeAllActiveJiBan(reader);
    const int battleTime = reader.getWORD();
    auto drops = DecodeBattleDropInfo(reader);
    auto battle = DecodeBattleSides(reader);
    // Moves the drops into the BattleDropInfo base alone; the fighters and stages that are already
    // in the battle stay as they are.
    static_cast<BattleDropInfo&>(*battle) = std::move(drops);
    battle->UserZhenFaAttribute = zhenFa;
    battle->AllActiveJiBan = std::move(bonds);
    battle->battleTime = battleTime;
    return battle;
}

NetBattleProgress ActionGeneralTranslate::DecodeBattleProgress(NetReader& reader) {
    NetBattleProgress progress;
    progress.type = static_cast<BattleType>(reader.getWORD());
    progress.curChpaterId = reader.getWORD();
    progress.curBattleIndex = reader.getWORD();
    return progress;
}

NetBattleRecord ActionGeneralTranslate::DecodeBattleRecord(NetReader& reader) {
    NetBattleRecord record;
    record.typeId = reader.getWORD();
    record.star = reader.getWORD();
    record.leftCnt = reader.getWORD();
    record.TodayLeftBuyCnt = reader.getWORD();
    record.TodayNextBuyDiamondCnt = reader.getInt();
    return record;
}

ChapterInfo ActionGeneralTranslate::DecodeChapterInfo(NetReader& reader) {
    ChapterInfo chapter;
    chapter.Id = reader.getShort();
    chapter.CurTotalStar = reader.getShort();
    chapter.MaxStar = reader.getShort();
    chapter.AnyReward = reader.getShort() != 0;
    return chapter;
}

// ---- Arena, battles between troops, mines

static void DecodePlayerSide(NetReader& reader, ArenaBattleInfo& battle) {
    // The plan is stored as sent. It may be unavailable or lack heroes until DecodeEnemySide
    // completes it, so that must follow on the same battle.
    battle.UserAllActiveJiBan = DecodeAllActiveJiBan(reader);
    battle.userFighterAtrrList = DecodeUserFighterList(reader);
    battle.userStrategy = DecodeUserBattleStrategy(reader);
}

// Heroes who have joined the lineup since the player saved his cast plan (the order of automatic casting) take the free
// places, for example those of heroes who have left it.
static void AddNewFighters(BattleStrategy& plan, const FighterAttributeList& fighters) {
    for (const auto& entry : plan.CastList())
        if (std::ranges::none_of(fighters, [&](const auto& fighter) { return fighter->id == entry->FighterId; }))
            plan.RemoveSkill(entry);
    const auto isTaken = [&](int priority) {
        const auto* entry = plan.PriorityMap().Find(priority);
        return entry && (*entry)->Available();
    };
    // Runs on from hero to hero without going back, since this loop only fills places. With 1 and
    // 3 taken, the first new hero gets 2 and, once he holds it, the next one gets 4.
    int priority = 1;
    for (const auto& fighter : fighters) {
        if (fighter->isLord || !fighter->specialSkillInfo || plan.GetFighterSkill(fighter->id)) continue;
        while (isTaken(priority)) ++priority;
        plan.AddSkill(
            std::make_shared<AutoCastSkillInfo>(fighter->specialSkillInfo->typeId, fighter->id, false, priority));
    }
}

// Heroes who aren't in a plan never cast, so a saved plan is completed. Without one, the default plan is used.
static void EnsureUsablePlan(BattleStrategy& plan, FighterAttributeList& fighters) {
    if (plan.Avaliable)
        AddNewFighters(plan, fighters);
    else
        plan.SetAsDefault(fighters);
}

static void DecodeEnemySide(NetReader& reader, ArenaBattleInfo& battle) {
    battle.EnemyAllActiveJiBan = DecodeAllActiveJiBan(reader);
    battle.enemyFighterAttrList = DecodeUserFighterList(reader);
    battle.enemyStrategy = DecodeEnemyBattleStrategy(reader, battle.enemyFighterAttrList);
    // Both plans are completed here, once the fighters of both sides are known. DecodePlayerSide
    // must have run before, as it supplies the player's plan and fighters.
    EnsureUsablePlan(*battle.userStrategy, battle.userFighterAtrrList);
    EnsureUsablePlan(*battle.enemyStrategy, battle.enemyFighterAttrList);
}

// Here each side's formation attributes come right before that side. In friend battles both come
// once, ahead of all rounds, which is why those have a decoder of their own.
std::shared_ptr<ArenaBattleInfo> ActionGeneralTranslate::DecodeArenaBattleInfo(NetReader& reader) {
    auto battle = std::make_shared<ArenaBattleInfo>();
    battle->UserZhenFaAttribute = DecodeZhenFaAttribute(reader);
    DecodePlayerSide(reader, *battle);
    battle->EnemyZhenFaAttribute = DecodeZhenFaAttribute(reader);
    DecodeEnemySide(reader, *battle);
    return battle;
}

static std::shared_ptr<ArenaBattleInfo> DecodeFirendBattleInfo(NetReader& reader) {
    auto battle = std::make_shared<ArenaBattleInfo>();
    DecodePlayerSide(reader, *battle);
    DecodeEnemySide(reader, *battle);
    return battle;
}

void ActionGeneralTranslate::DecodeFriendBattleQueue(NetReader& reader, FriendBattleInfo& battle) {
    const int count = reader.getInt();
    battle.UserZhenFaAttribute = DecodeZhenFaAttribute(reader);
    battle.EnemyZhenFaAttribute = DecodeZhenFaAttribute(reader);
    reader.Records(count, [&] {
        const auto round = DecodeFirendBattleInfo(reader);
        // The rounds get the pointers and not copies, so they share the two attribute objects, and
        // a change made through one round shows in the others.
        round->UserZhenFaAttribute = battle.UserZhenFaAttribute;
        round->EnemyZhenFaAttribute = battle.EnemyZhenFaAttribute;
        battle.BattleQueue.push_back(round);
    });
}

FriendTargetZhenRong ActionGeneralTranslate::DecodeFriendTargetZhenRong(NetReader& reader) {
    FriendTargetZhenRong zhenRong;
    reader.Items([&] {
        FriendTargetTroop troop;
        troop.TroopIndex = reader.getWORD();
        troop.BeastId = reader.getWORD();
        troop.ShangzhenPlayerList = reader.ItemList(DecodeNetFighterBriefInfo);
        const int index = troop.TroopIndex;
        zhenRong.TroopInfo.Add(index, std::move(troop));
    });
    return zhenRong;
}

FriendBattleZhenRong ActionGeneralTranslate::DecodeFriendBattleZhenRong(NetReader& reader) {
    FriendBattleZhenRong zhenRong;
    reader.Records([&] {
        const int troopIndex = reader.getInt();
        zhenRong.ChangeFromNet(troopIndex, DecodeNetZhenRongInfo(reader));
    });
    return zhenRong;
}

std::vector<NetMineCity> ActionGeneralTranslate::DecodeMineCityList(NetReader& reader) {
    std::vector<NetMineCity> cities;
    reader.Records([&] {
        NetMineCity& city = cities.emplace_back();
        city.typeId = reader.getWORD();
        city.id = reader.getWORD();
        city.totalPage = reader.getWORD();
    });
    return cities;
}

// ---- Request parameters

ActionParam ActionGeneralTranslate::PushZhenInfoIntoParam(const ZhenRongInfo* zhenRong) {
    ActionParam param;
    // Without a lineup both fields are still set, because WriteZhenRongInfoInPacket reads them in
    // any case.
    if (!zhenRong) return param.Int("fCnt", 0).Short("bId", 0);
    int count = 0;
    // Numbers the keys from 0: heroes 7 and 9 give fId0 = 7, fId1 = 9 and then fCnt = 2.
    // WriteZhenRongInfoInPacket builds the same names, so a change has to be made in both.
    for (const auto& fighter : zhenRong->shangzhenFighterList) param.Int(Format("fId{0}", count++), fighter->id);
    return param.Int("fCnt", count).Short("bId", zhenRong->CurChooseBeastTypeId);
}

void ActionGeneralTranslate::WriteZhenRongInfoInPacket(const ActionParam& actionParam) {
    const int count = actionParam.Int("fCnt");
    NetWriter::writeInt32("fCnt", count);
    for (int i = 0; i < count; ++i) {
        const std::string key = Format("fId{0}", i);
        NetWriter::writeInt32(key, actionParam.Int(key));
    }
    NetWriter::writeWord("bId", actionParam.Short("bId"));
}

void ActionGeneralTranslate::WriteItemListInPacket(const std::vector<NetItemInfo>& list) {
    NetWriter::writeInt32("iC", static_cast<int>(list.size()));
    for (size_t i = 0; i < list.size(); ++i) {
        NetWriter::writeWord(Format("iT{0}", i), list[i].typeID);
        NetWriter::writeInt32(Format("iN{0}", i), list[i].num);
    }
}

void ActionGeneralTranslate::WriteFriendZhenRongInPacket(const FriendBattleZhenRong* zhenRong) {
    // Null or no troops write nothing, not even a count, whereas WriteItemListInPacket sends 0 for
    // an empty list.
    if (!zhenRong || zhenRong->TroopMap().empty()) return;
    NetWriter::writeInt32("tCnt", static_cast<int>(zhenRong->TroopMap().size()));
    int i = 0;
    for (const auto& [index, troop] : zhenRong->TroopMap()) {
        const auto& fighters = troop->shangzhenFighterList;
        // i is the position in the packet and index the troop's own number. Troops 0 and 2 become
        // tIdx0 = 0 and tIdx1 = 2, and the first hero of the second one gets the key t1fId0.
        NetWriter::writeInt32(Format("tIdx{0}", i), index);
        NetWriter::writeInt32(Format("tfCnt{0}", i), static_cast<int>(fighters.size()));
        for (size_t j = 0; j < fighters.size(); ++j) NetWriter::writeInt32(Format("t{0}fId{1}", i, j), fighters[j]->id);
        NetWriter::writeWord(Format("tbId{0}", i), troop->CurChooseBeastTypeId);
        ++i;
    }
}

void ActionGeneralTranslate::WriteStrategyInPacket(const BattleStrategy* strategy) {
    if (!strategy) return;
    // The available casts are collected first, because their number is written ahead of them. If
    // one of three isn't available, skCnt is 2 and the keys still run without a gap, 0 and 1.
    std::vector<const AutoCastSkillInfo*> casts;
    for (const auto& cast : strategy->CastList()) {
        if (cast->Available()) casts.push_back(cast.get());
    }
    NetWriter::writeInt32("skCnt", static_cast<int>(casts.size()));
    for (size_t i = 0; i < casts.size(); ++i) {
        NetWriter::writeInt32(Format("skPt{0}", i), casts[i]->Priority);
        NetWriter::writeInt32(Format("skFid{0}", i), casts[i]->FighterId);
    }
}
