/*
 * Builds a battle's record and looks up its config by id; purchase values start at 0.
 */
#include "modes/chapters/BattleRecordInfo.h"

#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"

BattleRecordInfo::BattleRecordInfo(int typeId, int star, int leftCnt)
    : typeId(typeId), curStar(star), leftCnt(leftCnt), config(ConfigManager::battleConfig.GetConfigByID(typeId)) {}
