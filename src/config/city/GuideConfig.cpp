/*
 * Loads the tutorial steps and, in a second table, the events that start them. A trigger's
 * guideSequence lists the steps to run, so the two tables have to agree on ids.
 */
#include "config/city/GuideConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

GuideDataBase ConfigManager::guideConfig("Configs/guideConfig.json");
TriggerGuideDataBase ConfigManager::triggerGuideData("Configs/triggerGuideConfig.json");

void GuideInfo::Read(const Row& row) {
    typeId = row["typeId"];
    dialogueName = row["dialogueName"];
    dialog = row["dialog"];
    iconName = row["iconName"];
    triggerScene = row["triggerScene"];
    prefabName = row["prefabName"];
    targetName = row["targetName"];
    fullBlack = row["fullBlack"];
    canAutoComplete = row["canAutoComplete"];
    autoCompleteTime = row["autoCompleteTime"];
    triggerType = row["triggerType"];
    delayTime = row["delayTime"];
    triggerEvent = row["triggerEvent"];
    pauseTime = row["pauseTime"];
    completeCondition = row["completeCondition"];
}

void GuideTriggerInfo::Read(const Row& row) {
    typeId = row["typeID"];
    triggerEvent = row["triggerEvent"];
    // Selects the comparison in MatchesEventParam. With triggerEventParam 5, true accepts only 5,
    // while false accepts 5 and everything above it.
    needEventParam = row["needEventParam"];
    triggerEventParam = row["triggerEventParam"];
    guideSequence = row["guideSequence"];
}
