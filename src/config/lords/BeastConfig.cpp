/*
 * Loads beast stages. Each stage is a row of its own, and nextStageTypeId links it to the row that
 * follows in the beast's development.
 */
#include "config/lords/BeastConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"

BeastDataBase ConfigManager::beastConfig("Configs/beastConfig.json");

void BeastConfig::Read(const Row& row) {
    typeId = row["typeId"];
    stage = row["stage"];
    descId = row["descId"];
    type = row["type"];
    // An id of 0 or less ends the chain; IsMaxStage relies on this.
    nextStageTypeId = row["nextStageTypeId"];
    expToNextStage = row["expToNextStage"];
    needLv = row["needLv"];
    chooseTargetSkill = row["chooseTargetSkill"];
    activeSkill = row["activeSkill"];
    unlockSkill = row["unlockSkill"];
    passiveSkillList = row["passiveSkillList"];
    transformPassiveSkillList = row["transformPassiveSkillList"];
    prefabName = row["prefabName"];
    attackType = row["attackType"];
    // The column has the name that fighters use, unlike the field.
    attackInterval = row["initAttackInterval"];
    attackRange = row["attackRange"];
    // These values grow per level and have no base part, unlike those of heroes and lords, who
    // also read initial values.
    growAttrValueMap = Attributes::ReadBonusPerLevel(row);
    transformGrow_Hp = row["transformGrow_Hp"];
    transformGrow_power_physical = row["transformGrow_power_physical"];
    transformGrow_armor_physical = row["transformGrow_armor_physical"];
    transformGrow_power_magical = row["transformGrow_power_magical"];
    transformGrow_armor_magical = row["transformGrow_armor_magical"];
    upStageNeedMap = row["upStageFormular"];
    needItemTypeId = row["needItem"];
    needItemPrice = row["needItemPrice"];
    // The columns are called lists but are stored as maps from skill id to the stage that unlocks
    // it.
    lockActiveSkillMap = row["lockActiveSkillList"];
    lockPassiveSkillMap = row["lockPassiveSkillList"];
}
