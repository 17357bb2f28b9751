/*
 * Loads dialogue lines by typeId; the dialogueSequence lists of the battle stages name the lines
 * to show and their order.
 */
#include "config/city/DialogueConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

DialogueDataBase ConfigManager::dialogueData("Configs/dialogueConfig.json");

void DialogueConfig::Read(const Row& row) {
    typeId = row["typeID"];
    name = row["name"];
    dialogue = row["dialogue"];
    iconName = row["iconName"];
    prefabName = row["prefabName"];
    type = row["type"];
    dynamicIcon = row["dynamicIcon"];
}
