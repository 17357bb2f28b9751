#include "config/BaseConfigData.h"

#include "config/Row.h"
#include "platform/base/Log.h"
#include "platform/services/Files.h"

static std::vector<BaseConfigData*>& Tables() {
    static std::vector<BaseConfigData*> tables;
    return tables;
}

BaseConfigData::BaseConfigData(const char* fileName, LoadedAt time) : fileUrl(fileName) {
    if (time == LoadedAt::Start) Tables().push_back(this);
}

const std::vector<BaseConfigData*>& BaseConfigData::All() {
    return Tables();
}

void BaseConfigData::LoadText(std::string text) {
    m_loaded = true;
    OnClearData();
    if (!ReadRows(std::move(text), [this](const Row& row) { AddNewConfig(row); })) {
        Log::Error("This table can't be read and stays empty: " + fileUrl);
        OnClearData();
    }
    OnLoaded();
}

void BaseConfigData::Unload() {
    OnClearData();
    m_loaded = false;
}

void BaseConfigData::LoadDataFromStreamAssets() {
    if (!m_loaded) LoadText(Files::ReadAsset(fileUrl).Text());
}
