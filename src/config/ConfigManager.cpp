#include "config/ConfigManager.h"

#include <memory>
#include <vector>

#include "config/BaseConfigData.h"
#include "platform/services/Files.h"

static ConfigManager::LoadText& RemoteLoader() {
    static ConfigManager::LoadText load;
    return load;
}

static bool begun = false;
static bool loaded = false;

bool ConfigManager::IsLoaded() {
    return loaded;
}

void ConfigManager::SetRemoteLoader(LoadText load) {
    RemoteLoader() = std::move(load);
}

void ConfigManager::InitAllData(std::function<void()> onLoadEnd, bool useRemote) {
    if (!onLoadEnd) onLoadEnd = [] {};
    if (begun) return onLoadEnd();
    begun = true;

    LoadText load = [](const std::string& file, const auto& onLoad) { onLoad(Files::ReadAsset(file).Text()); };
    if (useRemote && RemoteLoader()) load = RemoteLoader();

    // Downloads finish in any order, but some tables look up others while they read their rows: rows are parsed once
    // all texts have arrived.
    const auto& tables = BaseConfigData::All();
    const auto texts = std::make_shared<std::vector<std::string>>(tables.size());
    const auto missing = std::make_shared<size_t>(tables.size());
    for (size_t i = 0; i < tables.size(); ++i) {
        load(tables[i]->FileUrl(), [=, &tables](std::string text) {
            (*texts)[i] = std::move(text);
            if (--*missing > 0) return;
            for (size_t table = 0; table < tables.size(); ++table) tables[table]->LoadText(std::move((*texts)[table]));
            loaded = true;
            onLoadEnd();
        });
    }
}

void ConfigManager::Unload() {
    for (BaseConfigData* table : BaseConfigData::All()) table->Unload();
    RemoteLoader() = nullptr;
    begun = loaded = false;
}
