/*
 * Looks up a stage's dialogue in the configuration by its typeId.
 */
#include "battle/BattleInfo.h"

#include "config/ConfigManager.h"

const std::vector<int>& NormalModeStageInfo::GetStageDialogue() const {
    return ConfigManager::stageConfig.GetDialogueSeqByID(typeId);
}
