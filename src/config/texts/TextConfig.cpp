/*
 * Fills the tables of texts and loading tips and returns the content of a row directly instead of
 * the row.
 */
#include "config/texts/TextConfig.h"

#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "config/Row.h"

TextDataBase ConfigManager::textConfig("Configs/TextConfig.json");
TipTextDataBase ConfigManager::tipTextConfig("Configs/LoadingTipTextConfig.json");

void TextConfig::Read(const Row& row) {
    typeId = row["typeId"];
    textContent = row["textContent"];
}

const std::string& TextDataBase::GetConfigByID(int id) const {
    // OrEmpty stands in for a row that Find doesn't have, so there is something to refer to for an
    // unknown id.
    return OrEmpty(configMap.Find(id)).textContent;
}

void TipTextConfig::Read(const Row& row) {
    typeId = row["typeId"];
    tipTextIdList = row["tipTextIdList"];
}

const std::vector<int>& TipTextDataBase::GetConfigByID(int id) const {
    return OrEmpty(configMap.Find(id)).tipTextIdList;
}
