// Replies 2108 to 2110, 2139 to 2143, 2170, 2501 to 2503 and 2640: single-player battles.
#include "instruct_net/replies/Battles.h"

#include "battle/flow/BattleManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/guard/TDBattleInfo.h"
#include "player/UserInfo.h"

using Enemies = Rp_Battle::EnemyMap;

// Sends the map as a plain list of fighters. The keys aren't sent separately: reading rebuilds
// them from each enemy's own id.
static void ReadOrWriteEnemyMap(PacketBody& body, Enemies& enemies) {
    FighterAttributeList list;
    for (const auto& [id, enemy] : enemies) list.push_back(enemy);
    ReadOrWriteFighters(body, list);
    if (!body.IsReading()) return;
    enemies.Clear();
    for (const auto& enemy : list) enemies.Add(enemy->id, enemy);
}

// A list of fighters, sent as ids. Reading creates a copy of each enemy; ids that aren't among the enemies are skipped.
static void ReadOrWriteFighterIds(PacketBody& body, FighterAttributeList& fighters, const Enemies& enemies) {
    std::vector<int> ids;
    for (const auto& fighter : fighters) ids.push_back(fighter->id);
    body(ids);
    if (!body.IsReading()) return;
    fighters.clear();
    for (const int id : ids) {
        // Cloning gives each place in a stage a fighter of its own, so an id that occurs in two
        // stages doesn't make them share one object.
        if (const auto* enemy = enemies.Find(id)) fighters.push_back((*enemy)->Clone());
    }
}

// The lord is sent as a separate id before the other enemies, with 0 for none. A stage with lord 5
// and enemies 6 and 7 is written as its type, 5, the list 6, 7 and then the ambush list. This
// relies on the lord being the first in allEnemyList, and on 0 not being an enemy's id.
static void ReadOrWriteStage(PacketBody& body, NormalModeStageInfo& stage, const Enemies& enemies) {
    FighterAttributeList enemyHeroes = stage.allEnemyList;
    const bool hasLord = !enemyHeroes.empty() && enemyHeroes.front()->isLord;
    int lordId = hasLord ? enemyHeroes.front()->id : 0;
    if (hasLord) enemyHeroes.erase(enemyHeroes.begin());
    body(Short{stage.typeId}, lordId);
    ReadOrWriteFighterIds(body, enemyHeroes, enemies);
    ReadOrWriteFighterIds(body, stage.ambushEnemyList, enemies);
    // ambushEnemyList has been filled in place by now; allEnemyList still has to be put together
    // from the lord and the others.
    if (!body.IsReading()) return;
    stage.allEnemyList.clear();
    if (const auto* lordAttributes = enemies.Find(lordId)) {
        stage.allEnemyList.push_back((*lordAttributes)->Clone());
        // The flag is set on the copy, not on the entry in the map. The lord goes in first, as the
        // writing side looks for it at the front.
        stage.allEnemyList.back()->isLord = true;
    }
    stage.allEnemyList.insert(stage.allEnemyList.end(), enemyHeroes.begin(), enemyHeroes.end());
}

// Reads or writes all enemies of a battle, then the ids of the enemies in each stage.
static void ReadOrWriteStages(PacketBody& body, std::shared_ptr<BattleInfo>& battle, Enemies& enemies) {
    // Reading starts a new battle. Writing casts without a check at run time, so battle must
    // really be a NormalModeBattleInfo.
    auto stages = body.IsReading() ? std::make_shared<NormalModeBattleInfo>()
                                   : std::static_pointer_cast<NormalModeBattleInfo>(battle);
    // The enemies have to come before the stages, which refer to them by id.
    ReadOrWriteEnemyMap(body, enemies);
    // The queue is copied to a vector for List and copied back below. The elements are pointers,
    // so when writing both hold the same stages.
    std::vector<std::shared_ptr<NormalModeStageInfo>> list(stages->stageQueue.begin(), stages->stageQueue.end());
    body.List(list, [&](std::shared_ptr<NormalModeStageInfo>& stage) {
        // While reading, a new list element is still a null pointer.
        if (!stage) stage = std::make_shared<NormalModeStageInfo>();
        ReadOrWriteStage(body, *stage, enemies);
    });
    stages->stageQueue.assign(list.begin(), list.end());
    battle = stages;
}

// Items travel as pairs of type and count, each a 2-byte number, so an entry takes 4 bytes. The
// map is rebuilt from the pairs in both directions; after writing it has the same contents as
// before.
static void ReadOrWriteDrops(PacketBody& body, BattleDropInfo& drops) {
    body(Short{drops.dropGoldNum}, Short{drops.dropDiamondNum});
    std::vector<std::pair<int, int>> items(drops.dropItemList.begin(), drops.dropItemList.end());
    body.List(items, [&](std::pair<int, int>& item) { body(Short{item.first}, Short{item.second}); });
    drops.dropItemList.Clear();
    for (const auto& [item, count] : items) drops.dropItemList.Add(item, count);
}

// The fields common to all modes come before the mode, but only the mode tells which class
// newBattle has to be. They are therefore read into locals and moved into the battle at the end.
// When writing, the locals are first filled from the existing battle.
void Rp_Battle::Fields(PacketBody& body) {
    const auto previousBattle = body.IsReading() ? nullptr : newBattle;
    int time = previousBattle ? previousBattle->battleTime : 0;
    BattleDropInfo drops;
    // Copies just the BattleDropInfo part of the battle.
    if (previousBattle) drops = *previousBattle;
    FighterAttributeList fighters;
    if (previousBattle) fighters = previousBattle->allUserFighterList;
    std::shared_ptr<BattleStrategy> strategy;
    BattleMode mode = previousBattle ? previousBattle->battleMode : BattleMode::Normal;
    body(Short{time}, updateStrength);
    ReadOrWriteDrops(body, drops);
    ReadOrWriteFullHealthSquad(body, fighters, strategy);
    body(mode);
    // A tower defence battle is sent as no more than its type id. Any other mode is sent as
    // enemies and stages. newBattle is a TDBattleInfo in the first case and a NormalModeBattleInfo
    // in the second.
    if (mode == BattleMode::TowerDefence) {
        auto towerDefence =
            previousBattle ? std::static_pointer_cast<TDBattleInfo>(previousBattle) : std::make_shared<TDBattleInfo>();
        body(Short{towerDefence->typeId});
        newBattle = towerDefence;
    } else {
        if (body.IsReading()) enemyInfoMap.Clear();
        ReadOrWriteStages(body, newBattle, enemyInfoMap);
    }
    if (!body.IsReading()) return;
    // The cast limits the assignment to the drops, so the rest of the battle, such as the stages
    // just read, stays untouched.
    static_cast<BattleDropInfo&>(*newBattle) = std::move(drops);
    newBattle->battleTime = time;
    newBattle->allUserFighterList = std::move(fighters);
    newBattle->userStrategy = strategy;
}
// Three instructs use the same layout, but each has its own object, so the set-up of a boss battle
// doesn't overwrite that of a chapter battle.
static const Registered<Rp_Battle> battle(ResponseInstruction::StartBattle_rp);
static const Registered<Rp_Battle> bossBattle(ResponseInstruction::StartBossBattle_rp);
static const Registered<Rp_Battle> guardBattle(ResponseInstruction::GuardBattle_rp);

// The lord is sent apart from the other heroes, but allUserFighterList holds all of them with the
// lord at the front. Writing therefore needs a battle whose list isn't empty: lord A with heroes B
// and C is split into A and B, C, and joined again at the end.
void Rp_DemoBattle::Fields(PacketBody& body) {
    int time = newBattle ? newBattle->battleTime : 0;
    FighterAttributeList heroes;
    std::shared_ptr<FighterBattleAttribute> lord;
    if (!body.IsReading()) {
        lord = newBattle->allUserFighterList.front();
        heroes.assign(newBattle->allUserFighterList.begin() + 1, newBattle->allUserFighterList.end());
    }
    body(Short{time});
    ReadOrWriteLord(body, lord);
    ReadOrWriteFighters(body, heroes);
    // The packet has a number here that no member stores; it must be passed over for the stages to
    // be read from the right position.
    body.SkipNumber();
    // When reading, this creates newBattle, so the time and the fighters can only be stored
    // afterwards.
    ReadOrWriteStages(body, newBattle, enemyInfoMap);
    newBattle->battleTime = time;
    newBattle->allUserFighterList = {lord};
    newBattle->allUserFighterList.insert(newBattle->allUserFighterList.end(), heroes.begin(), heroes.end());
}
static const Registered<Rp_DemoBattle> demoBattle(ResponseInstruction::DemoBattle_rp);

void Rp_BattleProgress::Apply() {
    // Action calls Apply for every decoded reply, even a refusal, so the status has to be checked
    // here.
    if (status != StandardStatus::Success) return;
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(commonChapter, nextCommonBattleIndex);
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(eliteChapter, nextEliteBattleIndex);
}
static const Registered<Rp_BattleProgress> battleProgress(ResponseInstruction::BattleProgress_rp);

// Shared by chapter and boss battles. The award follows only after a win, and is created here if
// the optional is still empty; for any other result nothing more is read or written.
static void ReadOrWriteBattleAward(PacketBody& body, BattleResult& result, std::optional<NetBattleAward>& award) {
    body(result);
    if (result != BattleResult::Win) return;
    if (!award) award.emplace();
    body(*award);
}

// After a win come two optional blocks, each behind its own flag: the progress and the battle's
// record. The flags themselves are part of the packet even when their blocks are missing.
void Rp_Battle_Result::Fields(PacketBody& body) {
    ReadOrWriteBattleAward(body, result, awardInfo);
    if (result != BattleResult::Win) return;
    body(isUpdateProgress);
    if (isUpdateProgress) body(updateProgress);
    body(isUpdateRecord);
    if (isUpdateRecord) body(updateRecord, Short{battleBuyTimes}, nextBuyDiamondCnt);
}
void Rp_Battle_Result::Apply() {
    // Both checks guard the dereference of awardInfo, which has a value only after a win. result
    // isn't cleared by ResetOptionalFields, so it alone doesn't show that this reply brought an
    // award.
    if (status != BattleResultStatus::Success || result != BattleResult::Win) return;
    BattleManager::ProcessAwardInfo(&*awardInfo);
    if (isUpdateProgress) BattleProgressInfo::StoreProgress(updateProgress);
    if (!isUpdateRecord) return;
    // The number of purchases left and the next price arrive beside the record, so they are copied
    // into it before it is stored.
    updateRecord.TodayLeftBuyCnt = battleBuyTimes;
    updateRecord.TodayNextBuyDiamondCnt = nextBuyDiamondCnt;
    UserInfo::UpdateBattleRecord(updateRecord);
}
static const Registered<Rp_Battle_Result> battleResult(ResponseInstruction::BattleResult_rp);

void Rp_GetBattleRecord::Fields(PacketBody& body) {
    body.List(records, [&](NetBattleRecord& record) {
        // Here the two purchase values go straight into each record, so Apply can pass the records
        // on without completing them.
        body(record, Short{record.TodayLeftBuyCnt}, record.TodayNextBuyDiamondCnt);
    });
}
void Rp_GetBattleRecord::Apply() {
    if (status != StandardStatus::Success) return;
    for (const NetBattleRecord& record : records) UserInfo::UpdateBattleRecord(record);
}
static const Registered<Rp_GetBattleRecord> battleRecord(ResponseInstruction::GetBattleRecord_rp);

void Rp_WipeOutBattle::Fields(PacketBody& body) {
    body(wipeResultList, lordCurExp, Short{lordCurLv}, curGold, curDiamond, updateItemList, updateStrength,
         isUpdateRecord);
    // updateRecordInfo is only valid if the flag is set; otherwise it keeps what it held.
    if (isUpdateRecord) body(updateRecordInfo);
}
static const Registered<Rp_WipeOutBattle> wipeOutBattle(ResponseInstruction::WipeOutBattle_rp);

static const Registered<Rp_BuyBattleCnt> buyBattleCnt(ResponseInstruction::BuyBattleCnt_rp);
static const Registered<Rp_BossBattleInfo> bossBattleInfo(ResponseInstruction::BossBattleInfo_rp);

void Rp_BossBattleResult::Fields(PacketBody& body) {
    ReadOrWriteBattleAward(body, result, awardInfo);
}
void Rp_BossBattleResult::Apply() {
    // The award can only be dereferenced after a win, as in Rp_Battle_Result.
    if (status == BattleResultStatus::Success && result == BattleResult::Win)
        BattleManager::ProcessAwardInfo(&*awardInfo);
}
static const Registered<Rp_BossBattleResult> bossBattleResult(ResponseInstruction::BossBattleResult_rp);

void Rp_GuardBattleInfo::Fields(PacketBody& body) {
    // Each entry takes three 2-byte numbers, so 6 bytes.
    body.List(infoList,
              [&](NetGuardBattle& info) { body(Short{info.typeId}, Short{info.battleConfigId}, Short{info.status}); });
}
static const Registered<Rp_GuardBattleInfo> guardBattleInfo(ResponseInstruction::GuardBattleInfo_rp);
static const Registered<Rp_GuradBattleResult> guardBattleResult(ResponseInstruction::GuardBattleResult_rp);
