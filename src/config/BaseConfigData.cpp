/*
 * Keeps the list of tables to load at start and runs the loading cycle of a table: clear, add the
 * rows, then let the subclass finish in OnLoaded.
 */
#include "config/BaseConfigData.h"

#include "config/Row.h"
#include "platform/base/Log.h"
#include "platform/services/Files.h"

// The tables are globals in several source files, whose order of construction isn't fixed, so the
// list is created on first use.
static std::vector<BaseConfigData*>& TablesLoadedAtStart() {
    static std::vector<BaseConfigData*> tables;
    return tables;
}

BaseConfigData::BaseConfigData(const char* fileName, LoadTime time) : fileUrl(fileName) {
    if (time == LoadTime::Start) TablesLoadedAtStart().push_back(this);
}

const std::vector<BaseConfigData*>& BaseConfigData::All() {
    return TablesLoadedAtStart();
}

void BaseConfigData::LoadText(std::string text) {
    // Set even if the text turns out to be malformed, so LoadDataFromStreamAssets doesn't try
    // again.
    m_isLoaded = true;
    OnClearData();
    if (!ReadRows(std::move(text), [this](const Row& row) { AddNewConfig(row); })) {
        Log::Error("This table can't be read and stays empty: " + fileUrl);
        // Drops the rows that were added before the error.
        OnClearData();
    }
    OnLoaded();
}

void BaseConfigData::Unload() {
    OnClearData();
    m_isLoaded = false;
}

void BaseConfigData::LoadDataFromStreamAssets() {
    if (!m_isLoaded) LoadText(Files::ReadAsset(fileUrl).Text());
}
