/*
 * Turns the rows of three battle tables into records: the battles themselves, the time limit for
 * each battle type, and the dialogue before a stage. Each Read copies one row into a fresh record,
 * and the tables are then searched by the key field named in their class. The stage table filters
 * rows on the way in, so its lookup has to cope with ids that have no record.
 */
#include "config/battle/BattleConfig.h"

#include "config/ConfigManager.h"
#include "config/DbParseUitls.h"
#include "config/OrEmpty.h"
#include "config/Row.h"
#include "platform/base/Log.h"

BattleDataBase ConfigManager::battleConfig("Configs/battleConfig.json");
BattleGlobalConfigDataBase ConfigManager::battleGlobalConfig("Configs/battleGlobalConfig.json");
BattleStageDataBase ConfigManager::stageConfig("Configs/battleStageConfig.json");

void BattleConfig::Read(const Row& row) {
    typeID = row["typeID"];
    battleType = row["battleType"];
    specialUIType = row["specialUIType"];
    chapterID = row["chapterID"];
    name = row["name"];
    icon = row["icon"];
    desc = row["desc"];
    tag = row["tag"];
    bossID = row["bossID"];
    fighterIDList = row["fighterIDList"];
    strengthCost = row["strengthCost"];
    // Only the first number of each inner list is kept, and an empty one gives 0, so positions
    // still match the cell: [[101,2],[],[205]] becomes 101, 0, 205.
    for (const std::vector<int>& item : row["dropItem"].Lists()) dropItemList.push_back(item.empty() ? 0 : item[0]);
    canRepeat = row["canRepeat"];
    dailyRepeatCnt = row["dailyRepeatCnt"];
    lvRequire = row["lvRequire"];
    battleMode = row["battleMode"];
    sceneBg = row["sceneBg"];
    CanSaoDang = row["canSaoDang"].Int() == 1;
    // An empty cell leaves SaoDangCostItem without a value. A cell with fewer than two numbers
    // still sets it, to a default NetItemInfo.
    if (const std::string_view cost = row["saoDangItemCost"].Text(); !cost.empty()) {
        const std::vector<int> item = DbParseUitls::StringToList(cost);
        SaoDangCostItem = item.size() < 2 ? NetItemInfo{} : NetItemInfo{static_cast<int16_t>(item[0]), item[1]};
    }
    saoDangLvRequire = row["saoDangLvRequire"];
}

void BattleGlobalConfig::Read(const Row& row) {
    type = row["battleType"];
    battleTime = row["battleTime"];
}

const BattleGlobalConfig* BattleGlobalConfigDataBase::GetConfigByType(BattleType type) const {
    // Indexed by the value of BattleType, which starts at 1, so the empty string fills slot 0. A
    // new battle type needs its name added at the same position.
    static constexpr const char* names[] = {"",           "CommonBattle",       "EliteBattle", "WeaponBattle",
                                            "BossBattle", "OfflineArenaBattle", "GuardBattle"};
    const BattleGlobalConfig* config = GetConfigByID(type);
    if (!config) {
        // A negative value becomes a huge size_t and fails the upper bound. Type 4 is logged as
        // BossBattle, type 9 as the plain number 9.
        const auto number = static_cast<size_t>(type);
        Log::Error("no such BattleGlobalConfig config type:" +
                   (number > 0 && number < std::size(names) ? names[number] : std::to_string(static_cast<int>(type))));
    }
    return config;
}

void BattleStageConfig::Read(const Row& row) {
    stageID = row["stageID"];
    dialogueSequence = row["dialogueSequence"];
}

void BattleStageDataBase::AddNewConfig(const Row& row) {
    // Rows without dialogue are dropped here, which is why GetDialogueSeqByID goes through
    // OrEmpty.
    if (!row["dialogueSequence"].Ints().empty()) ConfigTable::AddNewConfig(row);
}

const std::vector<int>& BattleStageDataBase::GetDialogueSeqByID(int id) const {
    return OrEmpty(GetConfigByID(id)).dialogueSequence;
}
