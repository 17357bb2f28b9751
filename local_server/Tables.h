#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace local_server {

// A row of a table, with all cells as text.
class Row {
public:
    int Int(std::string_view key) const;      // 0 if the cell is missing or isn't an integer
    float Float(std::string_view key) const;  // 0 if the cell is missing or isn't a number
    std::string Text(std::string_view key) const;
    std::vector<int> Ints(std::string_view key) const;                   // for a cell like "1,2,3"
    std::vector<std::pair<int, int>> Pairs(std::string_view key) const;  // for a cell like "id,count;id,count"

    std::map<std::string, std::string, std::less<>> cells;
};

using Table = std::map<int, Row>;

// The game's tables, loaded on first access. A missing file reads as an empty table.
class Tables {
public:
    explicit Tables(std::string assetsFolder) : folder(std::move(assetsFolder)) {}

    // Returns a table by id: Get("itemConfig", "typeID"). With an empty idKey, the rows are numbered.
    const Table& Get(const std::string& file, const std::string& idKey) const;
    const Row& Find(const std::string& file, const std::string& idKey, int id) const;  // an empty row if there is none
    const Row& FindGameParameter(int id) const;  // a game parameter; its value is in the cell "datanum"
    const Row& FindItem(int typeId) const;       // also finds equipment
    std::string Setting(const char* key) const;  // from settings.json

private:
    std::string folder;
    mutable std::map<std::string, Table> tables;
};

}  // namespace local_server
