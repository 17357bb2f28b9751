/*
 * Loads four tables, for trigger skills, normal skills, skill actions and buffs, and looks their
 * rows up by id. Loading is put off until first use, so each lookup asks for the load before it
 * searches, and for that reason none of them is const. An unknown id gives an empty row in three
 * of the tables, but null for normal skills.
 */
#include "config/skills/TriggerSkillConfig.h"

#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "config/Row.h"

using enum BaseConfigData::LoadTime;

// With FirstUse, the four tables need a lookup through their own GetConfigByID, which asks for the
// load; their maps may be empty before that.
TriggerSkillDataBase ConfigManager::triggerSkillConfig("Configs/triggerSkillConfig.json", FirstUse);
NormalSkillDataBase ConfigManager::normalSkillConfig("Configs/normalSkillConfig.json", FirstUse);
SkillActionDataBase ConfigManager::skillActionConfig("Configs/skillActionConfig.json", FirstUse);
BuffDataBase ConfigManager::buffConfig("Configs/buffinfo.json", FirstUse);

void TriggerSkillConfig::Read(const Row& row) {
    // The id is the row's name, not a column. Cell wraps the text so that it converts as a
    // column's value does: the name "2001" gives 2001.
    id = Cell(row.Name());
    name = row["name"];
    desc = row["desc"];
    listenEvent = row["listenEvent"];
    dispatcherRange = row["dispatcherRange"];
    receiverRange = row["receiverRange"];
    trigger_probabilty = row["trigger_probabilty"];
    timeLimit = row["timeLimit"];
    skillID = row["skillID"];
    targetAssign = row["argetAssign"];
    assignActionParam = row["assignActionParam"];
    paramValueType = row["paramValueType"];
    paramValue = row["paramValue"];
    activeEffectName = row["activeEffectName"];
}

const TriggerSkillConfig& TriggerSkillDataBase::GetConfigByID(int id) {
    LoadDataFromStreamAssets();
    // OrEmpty turns a null result into an empty row, whose id is 0. Callers needn't test for null,
    // but must compare the id if they have to tell an unknown skill from a known one.
    return OrEmpty(configMap.Find(id));
}

void NormalSkillConfig::Read(const Row& row) {
    // As for trigger skills, the id comes from the row's name.
    id = Cell(row.Name());
    name = row["name"];
    desc = row["desc"];
    manaCost = row["manaCost"];
    cdTime = row["cdTime"];
    castType = row["castType"];
    castAnimaType = row["castAnimaType"];
    castCount = row["castCount"];
    continueTime = row["continueTime"];
    continueIntervalTime = row["continueIntervalTime"];
    iconName = row["iconName"];
    castEffectName = row["castEffectName"];
    matchActEffectName = row["matchActEffectName"];
    notMatchActEffectName = row["notMatchActEffectName"];
    mainEffectName = row["mainEffectName"];
    viewType = row["viewType"];
    chooseRange = row["chooseRange"];
    chooseStyle = row["chooseStyle"];
    maxChooseTargetNum = row["maxChooseTargetNum"];
    probabilty_ChooseMeleeTarget = row["probabilty_ChooseMeleeTarget"];
    lineColliderWidth = row["lineColliderWidth"];
    aoeChooseRange = row["aoeChooseRange"];
    aoeMaxTargetNum = row["aoeMaxTargetNum"];
    aoeTargetStyle = row["aoeTargetStyle"];
    areaRadius = row["areaRadius"];
    sectorDegree = row["sectorDegree"];
    IsIncludePointTarget = row["IsIncludePointTarget"];
    logicSelectAttr = row["logicSelectAttr"];
    logicSelectMethod = row["logicSelectMethod"];
    logicSelectValueType = row["logicSelectValueType"];
    logicPercentRativeAttr = row["logicPercentRativeAttr"];
    logicSelectValue = row["logicSelectValue"];
    compSelectAttr = row["compSelectAttr"];
    compSelectMethod = row["compSelectMethod"];
    conditionAttr = row["conditionAttr"];
    conditionMethod = row["conditionMethod"];
    conditionLogicMethod = row["conditionLogicMethod"];
    conditionValueType = row["conditionValueType"];
    conditionValue = row["conditionValue"];
    // Both action counts have cells of their own and aren't derived from the lists read after
    // them.
    matchActionCount = row["matchActionCount"];
    matchActionIDList = row["matchActionIDList"];
    notMatchActionCount = row["notMatchActionCount"];
    notMatchActionIDList = row["notMatchActionIDList"];
}

const NormalSkillConfig* NormalSkillDataBase::GetConfigByID(int id) {
    LoadDataFromStreamAssets();
    // The pointer is passed on without OrEmpty, so callers must test it for null before use.
    return configMap.Find(id);
}

void SkillActionConfig::Read(const Row& row) {
    // Here the id is a column, unlike in the other three tables, so the row's name plays no part.
    id = row["id"];
    act_probabilty = row["act_probabilty"];
    actionType = row["actionType"];
    useOutSideParam = row["useOutSideParam"];
    actionParam = row["actionParam"];
}

const SkillActionConfig& SkillActionDataBase::GetConfigByID(int id) {
    // Has to run before Find, or the first lookup could miss an id that the file contains.
    LoadDataFromStreamAssets();
    return OrEmpty(configMap.Find(id));
}

void BuffConfig::Read(const Row& row) {
    // Taken from the row's name again; renaming a row in the file changes the buff's id.
    id = Cell(row.Name());
    name = row["name"];
    buffEffectName = row["buffEffectName"];
    tag = row["tag"];
    attrToChange = row["attrToChange"];
    changeMethod = row["changeMethod"];
    valueType = row["valueType"];
    actType = row["actType"];
    actTypeParam = row["actTypeParam"];
    loseCondition = row["loseCondition"];
    IsReverseValue = row["IsReverseValue"];
}

const BuffConfig& BuffDataBase::GetConfigByID(int id) {
    LoadDataFromStreamAssets();
    // The reference leads into the table for a known id, so it mustn't be kept beyond a clearing
    // of the table.
    return OrEmpty(configMap.Find(id));
}
