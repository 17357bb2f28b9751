/*
 * Reads the JSON tables of the assets folder and converts their cells, which are kept as text,
 * into numbers, lists and pairs. Tables loads a file on the first Get and answers later calls from
 * its cache. Missing files, rows and cells lead to empty or zero values instead of errors, so
 * callers can chain the lookups without checks.
 */
#include "Tables.h"

#include <charconv>
#include <fstream>
#include <sstream>

#include "Json.h"

namespace local_server {

namespace {

template <class T = int>
T ParseNumber(std::string_view text) {
    T value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number that fits the type. "12" gives 12, but "12a", " 12" and an
    // empty text give 0.
    return error == std::errc() && end == text.data() + text.size() ? value : 0;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        // Without another separator the rest is the last part. Empty parts are kept except at the
        // end: "1,,2," gives "1", "" and "2".
        size_t end = std::min(text.find(separator), text.size());
        parts.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

// Empty if the file doesn't exist.
std::string ReadFile(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    std::string text = (std::ostringstream() << stream.rdbuf()).str();
    // Removes a UTF-8 byte order mark, which would otherwise stand before the JSON.
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

}  // namespace

int Row::Int(std::string_view key) const {
    return ParseNumber(Text(key));
}

float Row::Float(std::string_view key) const {
    return ParseNumber<float>(Text(key));
}

std::string Row::Text(std::string_view key) const {
    auto cell = cells.find(key);
    return cell == cells.end() ? "" : cell->second;
}

std::vector<int> Row::Ints(std::string_view key) const {
    // The parts are views into this string, so it has to outlive the loop.
    std::string text = Text(key);
    std::vector<int> values;
    for (std::string_view part : Split(text, ',')) values.push_back(ParseNumber(part));
    return values;
}

std::vector<std::pair<int, int>> Row::Pairs(std::string_view key) const {
    std::string text = Text(key);
    std::vector<std::pair<int, int>> pairs;
    for (std::string_view part : Split(text, ';')) {
        auto numbers = Split(part, ',');
        // Skips parts that aren't pairs: "1001,5;1002" gives only (1001, 5).
        if (numbers.size() == 2) pairs.emplace_back(ParseNumber(numbers[0]), ParseNumber(numbers[1]));
    }
    return pairs;
}

const Table& Tables::Get(const std::string& file, const std::string& idKey) const {
    // The entry is created before the file is read, so a missing file is cached as an empty table.
    // The cache key is the file alone: idKey counts only on the first call and has to be the same
    // for later ones.
    auto [entry, isNew] = tables.try_emplace(file);
    Table& table = entry->second;
    if (!isNew) return table;

    // Without an id key, rows are numbered from 0 in file order.
    for (const Row& row : ReadRows(ReadFile(folder + "/Configs/" + file + ".json")))
        table.emplace(idKey.empty() ? static_cast<int>(table.size()) : row.Int(idKey), row);
    return table;
}

const Row& Tables::Find(const std::string& file, const std::string& idKey, int id) const {
    // Static, so that the returned reference stays valid after the call.
    static const Row emptyRow;
    const Table& table = Get(file, idKey);
    auto row = table.find(id);
    return row == table.end() ? emptyRow : row->second;
}

const Row& Tables::FindItem(int typeId) const {
    const Row& item = Find("itemConfig", "typeID", typeId);
    // Type ids that aren't in the item table are looked up among the equipment.
    return item.cells.empty() ? Find("fighterEquipConfig", "typeId", typeId) : item;
}

const Row& Tables::FindGameParameter(int id) const {
    return Find("GameGeneralConfig", "typeID", id);
}

std::string Tables::Setting(const char* key) const {
    // The brackets turn the single settings object into a list with one row. A missing file leaves
    // "[]" and thus an empty text. The file is read again on each call, so edits take effect at
    // once.
    const std::vector<Row> settings = ReadRows("[" + ReadFile(folder + "/settings.json") + "]");
    return settings.empty() ? "" : settings.front().Text(key);
}

}  // namespace local_server
