#include "config/parameters/GameConfig.h"

#include "config/ConfigManager.h"
#include "config/DbParseUitls.h"
#include "config/OrEmpty.h"
#include "config/Row.h"

GameConfigDataBase ConfigManager::gameConfig("Configs/GameGeneralConfig.json");

void GameParam::Read(const Row& row) {
    type = row["typeID"];
    value = row["datanum"];
    number = row["datanum"];
}

int GameConfigDataBase::GetIntByType(GameParamType type) const {
    return OrEmpty(GetConfigByID(type)).number;
}

const std::string& GameConfigDataBase::GetStrByType(GameParamType type) const {
    return OrEmpty(GetConfigByID(type)).value;
}

static int Param(GameParamType type) {
    return ConfigManager::gameConfig.GetIntByType(type);
}

int GameGlobalConfig::MaxAttrPercentNum() {
    return Param(GameParamType::MaxAttrNum);
}
bool GameGlobalConfig::OpenEvaluate() {
    return Param(GameParamType::OpenEvaluate) != 0;
}
int GameGlobalConfig::PerSaoDangJuanCost() {
    return Param(GameParamType::SaoDangJuanToDiamond);
}
int GameGlobalConfig::TriggerEvaBattleId() {
    return Param(GameParamType::TriggerEvaBattleId);
}
int GameGlobalConfig::EndTriggerGuideId() {
    return Param(GameParamType::GuideEndId);
}
std::vector<NetItemInfo> GameGlobalConfig::RefreshSlotCost() {
    return DbParseUitls::StrToItemList(ConfigManager::gameConfig.GetStrByType(GameParamType::ZhenFaSlotRefreshCost));
}
bool GameGlobalConfig::IsOpenGuide() {
    return Param(GameParamType::OpenGuide) == 1;
}
int GameGlobalConfig::ChatInterval() {
    return Param(GameParamType::ChatInterval);
}
int GameGlobalConfig::ChatRefreshInterval() {
    return Param(GameParamType::ChatRefreshInterval);
}
int GameGlobalConfig::NoticeRefreshInterval() {
    return Param(GameParamType::NoticeRefreshInterval);
}
