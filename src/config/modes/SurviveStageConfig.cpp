/*
 * Loads the survival stages; the id comes from the cell stageID, the icon name from icon.
 */
#include "config/modes/SurviveStageConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

SurviveDataBase ConfigManager::surviveConfig("Configs/SurviveStageConfig.json");

void SurviveStageConfig::Read(const Row& row) {
    id = row["stageID"];
    title = row["title"];
    iconName = row["icon"];
}
