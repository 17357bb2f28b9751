/*
 * Loads, for each feature, the battle that unlocks it and the tip for players who haven't got that
 * far.
 */
#include "config/city/NewFeatureOpenConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

NewFeatureOpenDataBase ConfigManager::newFeatureOpenConfig("Configs/NewFeatureOpenConfig.json");

void NewFeatureOpenConfig::Read(const Row& row) {
    type = row["featureType"];
    notOpenTips = row["notOpenTips"];
    needBattleId = row["needBattleProgress"];
}
