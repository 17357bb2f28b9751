#include "ChangedTables.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "ShippedAssets.h"

ChangedTables::ChangedTables(const std::vector<Change>& changes) : m_shipped(ShippedAssets()) {
    const auto folder = std::filesystem::temp_directory_path() / ("changed-tables-" + std::to_string(::getpid()));
    std::filesystem::copy(m_shipped, folder, std::filesystem::copy_options::recursive);
    for (const Change& change : changes) {
        const auto path = folder / "Configs" / (change.file + ".json");
        std::stringstream text;
        text << std::ifstream(path).rdbuf();
        std::string table = text.str();
        const size_t place = table.rfind(change.before);
        if (place == std::string::npos) {
            ADD_FAILURE() << change.file << " has no " << change.before;
            continue;
        }
        std::ofstream(path) << table.insert(place, change.text);
    }
    ReplaceShippedAssets(folder.string());
}

ChangedTables::~ChangedTables() {
    std::filesystem::remove_all(ShippedAssets());
    ReplaceShippedAssets(m_shipped);
}

ChangedTables::Change ChangedTables::Row(std::string file, const std::string& id, const std::string& cells) {
    return {std::move(file), "}", ",\"" + id + "\": {" + cells + "}\n"};
}
