/*
 * Builds an island's record and looks up its config by id, so that views needn't search for it.
 */
#include "modes/survival/SurviveRecords.h"

#include "config/ConfigManager.h"
#include "config/modes/SurviveStageConfig.h"

SurviveStageInfo::SurviveStageInfo(int stageId, std::vector<SurviveLevelInfo> levels, int ind)
    : id(stageId),
      levelList(std::move(levels)),
      config(ConfigManager::surviveConfig.GetConfigByID(stageId)),
      index(ind) {}
