/*
 * Loads the general game parameters and offers them as numbers or text. GameGlobalConfig gives
 * single parameters a name and a fitting type. It keeps no copies: each call searches the table
 * again, so the result follows the table's current content.
 */
#include "config/parameters/GameConfig.h"

#include "config/ConfigManager.h"
#include "config/DbParseUitls.h"
#include "config/OrEmpty.h"
#include "config/Row.h"

GameConfigDataBase ConfigManager::gameConfig("Configs/GameGeneralConfig.json");

void GameParam::Read(const Row& row) {
    type = row["typeID"];
    // One cell fills both fields: "50" gives the text "50" and the number 50.
    value = row["datanum"];
    number = row["datanum"];
}

int GameConfigDataBase::GetIntByType(GameParamType type) const {
    return OrEmpty(GetConfigByID(type)).number;
}

const std::string& GameConfigDataBase::GetStrByType(GameParamType type) const {
    // The reference leads into the table's row if there is one, so copy the text if it must
    // outlive the row.
    return OrEmpty(GetConfigByID(type)).value;
}

static int IntParameter(GameParamType type) {
    return ConfigManager::gameConfig.GetIntByType(type);
}

int GameGlobalConfig::MaxAttrPercentNum() {
    return IntParameter(GameParamType::MaxAttrNum);
}
bool GameGlobalConfig::OpenEvaluate() {
    // Every number except 0 counts as open here, while IsOpenGuide accepts only 1.
    return IntParameter(GameParamType::OpenEvaluate) != 0;
}
int GameGlobalConfig::PerSaoDangJuanCost() {
    return IntParameter(GameParamType::SaoDangJuanToDiamond);
}
int GameGlobalConfig::TriggerEvaBattleId() {
    return IntParameter(GameParamType::TriggerEvaBattleId);
}
int GameGlobalConfig::EndTriggerGuideId() {
    return IntParameter(GameParamType::GuideEndId);
}
std::vector<NetItemInfo> GameGlobalConfig::RefreshSlotCost() {
    // The cost is stored as text and is parsed anew at each call.
    return DbParseUitls::StrToItemList(ConfigManager::gameConfig.GetStrByType(GameParamType::ZhenFaSlotRefreshCost));
}
bool GameGlobalConfig::IsOpenGuide() {
    return IntParameter(GameParamType::OpenGuide) == 1;
}
int GameGlobalConfig::ChatInterval() {
    return IntParameter(GameParamType::ChatInterval);
}
int GameGlobalConfig::ChatRefreshInterval() {
    return IntParameter(GameParamType::ChatRefreshInterval);
}
int GameGlobalConfig::NoticeRefreshInterval() {
    return IntParameter(GameParamType::NoticeRefreshInterval);
}
