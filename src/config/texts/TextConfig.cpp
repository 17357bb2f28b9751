#include "config/texts/TextConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

TextDataBase ConfigManager::textConfig("Configs/TextConfig.json");
TipTextDataBase ConfigManager::tipTextConfig("Configs/LoadingTipTextConfig.json");

void TextConfig::Read(const Row& row) {
    typeId = row["typeId"];
    textContent = row["textContent"];
}

const std::string& TextDataBase::GetConfigByID(int id) const {
    static const std::string none;
    const TextConfig* text = configMap.Find(id);
    return text ? text->textContent : none;
}

void TipTextConfig::Read(const Row& row) {
    typeId = row["typeId"];
    tipTextIdList = row["tipTextIdList"];
}

const std::vector<int>& TipTextDataBase::GetConfigByID(int id) const {
    static const std::vector<int> none;
    const TipTextConfig* tips = configMap.Find(id);
    return tips ? tips->tipTextIdList : none;
}
