/*
 * Loads three separate tables for guard battles: the battles as listed, the wave sequence of each
 * mode, and the waves. Each Read copies one row into typed fields, and each table is keyed by the
 * id that its Read takes from the row.
 */
#include "config/modes/GuardBattleConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "platform/base/Log.h"

GuardBattleDataBase ConfigManager::guardBattleConfig("Configs/guardBattleConfig.json");
TDBattleDataBase ConfigManager::tdBattleConfig("Configs/battleMode2_Config.json");
TDWaveDataBase ConfigManager::tdWaveConfig("Configs/battleMode2_waveConfig.json");

void GuardBattleConfig::Read(const Row& row) {
    typeId = row["typeId"];
    battleConfigId = row["battleConfigId"];
    diffculty = row["diffculty"];
    desc = row["desc"];
    awardIdList = row["awardList"];
}

const GuardBattleConfig* GuardBattleDataBase::GetConfigByID(int id) const {
    const GuardBattleConfig* config = configMap.Find(id);
    // The lookup logs an unknown id and still returns null, so callers need their own check.
    if (!config) Log::Error("no such guard battle config id:" + std::to_string(id));
    return config;
}

void TDBattleConfig::Read(const Row& row) {
    modeID = row["modeID"];
    waveIDSequence = row["waveIDSequence"];
}

void TDBattleWaveConfig::Read(const Row& row) {
    waveID = row["waveID"];
    enemyLeftCondition = row["enemyLeftCondition"];
    // A value of 0 or less makes DisableTimeCondition true, so this cell also serves as the switch
    // for the time limit.
    timeFromLastWaveCondition = row["timeFromLastWaveCondition"];
    enmeyInitPosition = row["enmeyInitPosition"];
    enemyLordID = row["enemyLordID"];
    enemyIDList = row["enemyIDList"];
}
