#pragma once
#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "net/records/NetItemInfo.h"
#include "platform/base/OrderedMap.h"

class Row;

template <class Type, class... Types>
constexpr bool IsOneOf = (std::is_same_v<Type, Types> || ...);

// One cell of a table. Numbers and texts in the file are both read through their text, and the cell converts to the
// type that it is assigned to: `item.price = row["price"]`. A missing or malformed cell is 0 or empty, so that no cell
// can make loading fail.
class Cell {
public:
    Cell() = default;
    explicit Cell(std::string_view text) : m_text(text) {}

    std::string_view Text() const { return m_text; }
    int Int() const;  // returns 0 for a fraction such as 2.5
    float Float() const;
    std::vector<int> Ints() const;                // format "1,2,3"
    std::vector<std::vector<int>> Lists() const;  // format "1,2;3,4,5"
    OrderedMap<int, int> Map() const;             // format "1,2;3,4": ids and their values
    std::vector<NetItemInfo> Items() const;       // format "1000,500;201,2": ids and counts

    // Parses a text that holds a JSON list of rows; the elements are constructed from the named cells. Empty if the
    // text is malformed.
    template <class Element, class... Keys>
    std::vector<Element> List(Keys... keys) const {
        std::vector<Element> list;
        if (!ForEachRow([&](const Row& row) { list.push_back(Element{row[keys]...}); })) list.clear();
        return list;
    }
    bool ForEachRow(const std::function<void(const Row&)>& add) const;

    template <class Value>
    requires(
        std::is_enum_v<Value> ||
        IsOneOf<Value, int, bool, float, std::string, std::vector<int>, OrderedMap<int, int>, std::vector<NetItemInfo>>)
    operator Value() const {
        if constexpr (std::is_enum_v<Value>) return static_cast<Value>(Int());
        if constexpr (std::is_same_v<Value, int>) return Int();
        if constexpr (std::is_same_v<Value, bool>) return Int() != 0;
        if constexpr (std::is_same_v<Value, float>) return Float();
        if constexpr (std::is_same_v<Value, std::string>) return std::string(m_text);
        if constexpr (std::is_same_v<Value, std::vector<int>>) return Ints();
        if constexpr (std::is_same_v<Value, OrderedMap<int, int>>) return Map();
        if constexpr (std::is_same_v<Value, std::vector<NetItemInfo>>) return Items();
    }

private:
    std::string_view m_text;
};

// One row of a table, valid only while its file is being read.
class Row {
public:
    Cell operator[](std::string_view key) const;
    bool HasCell(std::string_view key) const { return Find(key) != nullptr; }
    int CellCount() const { return static_cast<int>(m_cells.size()); }
    std::string_view Name() const { return m_rowKey; }  // the row's key in the file; empty in a list of rows

private:
    friend class RowReader;
    using Entry = std::pair<std::string_view, std::string_view>;

    const Entry* Find(std::string_view key) const;

    std::string_view m_rowKey;
    std::vector<Entry> m_cells;
    mutable size_t m_nextLookupIndex =
        0;  // where the next lookup starts: keys are mostly read in the order of the file
};

// Calls add for each row. The text is a JSON object of named rows or a list of rows; other values are skipped. Returns
// false if the text is malformed: discard the rows added so far.
bool ReadRows(std::string text, const std::function<void(const Row&)>& add);
