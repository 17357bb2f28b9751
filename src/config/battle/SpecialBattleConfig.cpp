/*
 * Fills one record type for two separate tables, boss battles and weapon battles, so a change to
 * Read affects both.
 */
#include "config/battle/SpecialBattleConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

SpecialBattleDataBase ConfigManager::bossBattleConfig("Configs/bossBattleConfig.json");
SpecialBattleDataBase ConfigManager::weaponBattleConfig("Configs/weaponBattleConfig.json");

void SpecialBattleConfig::Read(const Row& row) {
    typeId = row["typeId"];
    strengthCost = row["strengthCost"];
    // The numbered columns follow the values of BattleDiffculty, 1 to 5. All five keys are set for
    // every row, so a missing battle shows as id 0 and not as a missing key.
    difficultyIdMap = {{BattleDiffculty::Easy, row["battleConfigId1"]},
                       {BattleDiffculty::Normal, row["battleConfigId2"]},
                       {BattleDiffculty::Hard, row["battleConfigId3"]},
                       {BattleDiffculty::VeryHard, row["battleConfigId4"]},
                       {BattleDiffculty::Hell, row["battleConfigId5"]}};
    desc = row["desc"];
    icon = row["icon"];
    bgTex = row["bgTex"];
    awardIdList = row["awardList"];
}
