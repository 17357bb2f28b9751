/*
 * Loads the bond table; RequireFighterList holds hero ids, which FighterConfig resolves to names
 * for the bond's description.
 */
#include "config/fighters/JiBanConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

JiBanConfigDataBase ConfigManager::JiBanConfig("Configs/JiBanConfig.json");

void JiBanConfig::Read(const Row& row) {
    TypeId = row["TypeId"];
    Name = row["Name"];
    RequireFighterList = row["RequireFighterList"];
    TriggerSkillId = row["TriggerSkillId"];
    Desc = row["Desc"];
}
