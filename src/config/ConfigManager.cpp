/*
 * Loads the registered tables in two phases: it first requests the text of each file, from the
 * remote loader or the built-in copies, and parses them together when the last text is in. Two
 * flags record that loading has started and that it has finished; Unload resets both, so
 * InitAllData can run again.
 */
#include "config/ConfigManager.h"

#include <memory>
#include <vector>

#include "config/BaseConfigData.h"
#include "platform/services/Files.h"

static ConfigManager::TextLoader& RemoteLoader() {
    static ConfigManager::TextLoader loadText;
    return loadText;
}

static bool hasLoadingStarted = false;
static bool areTablesLoaded = false;

bool ConfigManager::IsLoaded() {
    return areTablesLoaded;
}

void ConfigManager::SetRemoteLoader(TextLoader loader) {
    RemoteLoader() = std::move(loader);
}

void ConfigManager::InitAllData(std::function<void()> onLoadEnd, bool useRemote) {
    if (!onLoadEnd) onLoadEnd = [] {};
    if (hasLoadingStarted) return onLoadEnd();
    hasLoadingStarted = true;

    TextLoader loadText = [](const std::string& file, const auto& onLoad) { onLoad(Files::ReadAsset(file).Text()); };
    if (useRemote && RemoteLoader()) loadText = RemoteLoader();

    // Downloads finish in any order, but some tables look up others while they read their rows: rows are parsed once
    // all texts have arrived.
    const auto& tables = BaseConfigData::All();
    // Shared, because a download may call back after InitAllData has returned.
    const auto texts = std::make_shared<std::vector<std::string>>(tables.size());
    // Starts at the full number instead of counting requests. The built-in loader calls back at
    // once, so with three tables the count goes 3, 2, 1, 0 and only the last call goes on to
    // parse.
    const auto missingTextCount = std::make_shared<size_t>(tables.size());
    for (size_t i = 0; i < tables.size(); ++i) {
        loadText(tables[i]->FileUrl(), [=, &tables](std::string text) {
            (*texts)[i] = std::move(text);
            if (--*missingTextCount > 0) return;
            // Parses in the order of registration, whatever the order of arrival.
            for (size_t tableIndex = 0; tableIndex < tables.size(); ++tableIndex)
                tables[tableIndex]->LoadText(std::move((*texts)[tableIndex]));
            areTablesLoaded = true;
            onLoadEnd();
        });
    }
}

void ConfigManager::Unload() {
    for (BaseConfigData* table : BaseConfigData::All()) table->Unload();
    RemoteLoader() = nullptr;
    hasLoadingStarted = areTablesLoaded = false;
}
