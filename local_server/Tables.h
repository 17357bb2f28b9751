#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace local_server {

// A row as the texts of its cells.
class Row {
public:
    int Int(std::string_view key) const;      // 0 when the cell is missing or no whole number
    float Float(std::string_view key) const;  // the same for any number
    std::string Text(std::string_view key) const;
    std::vector<int> Ints(std::string_view key) const;                   // "1,2,3"
    std::vector<std::pair<int, int>> Pairs(std::string_view key) const;  // "id,count;id,count"

    std::map<std::string, std::string, std::less<>> cells;
};

using Table = std::map<int, Row>;

// The game's tables, each read from its file when it is first asked for. A missing file is an empty table.
class Tables {
public:
    explicit Tables(std::string assetsFolder) : folder(std::move(assetsFolder)) {}

    const Table& Get(const std::string& file,
                     const std::string& idKey) const;  // Get("itemConfig", "typeID"); "" counts
    const Row& Find(const std::string& file, const std::string& idKey, int id) const;  // an empty row when absent
    const Row& Parameter(int id) const;          // a general one; its cell is "datanum"
    const Row& Item(int typeId) const;           // or a piece of equipment
    std::string Setting(const char* key) const;  // of settings.json

private:
    std::string folder;
    mutable std::map<std::string, Table> tables;
};

}  // namespace local_server
