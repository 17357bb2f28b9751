#include "Json.h"

#include <rapidjson/document.h>

namespace local_server {

std::vector<Row> ReadRows(const std::string& json) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseNumbersAsStringsFlag>(json.c_str());
    std::vector<Row> rows;
    const auto addRow = [&](const rapidjson::Value& object) {
        if (!object.IsObject()) return;
        Row& row = rows.emplace_back();
        for (const auto& cell : object.GetObject()) {
            if (cell.value.IsString()) row.cells[cell.name.GetString()] = cell.value.GetString();
            if (cell.value.IsBool()) row.cells[cell.name.GetString()] = cell.value.GetBool() ? "1" : "0";
        }
    };
    if (document.IsArray()) {
        for (const auto& object : document.GetArray()) addRow(object);
    } else if (document.IsObject()) {
        for (const auto& member : document.GetObject()) addRow(member.value);
    }
    return rows;
}

std::vector<std::pair<int, int>> ReadItems(const std::string& json) {
    std::vector<std::pair<int, int>> items;
    for (const Row& item : ReadRows(json)) items.emplace_back(item.Int("itemId"), item.Int("count"));
    return items;
}

}  // namespace local_server
