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

// One cell of a table. Whether the file has a text or a number there, it is read through its text, and it becomes what
// it is assigned to: `item.price = row["price"]`. What is missing or malformed is 0 or empty, so no cell stops a load.
class Cell {
public:
    Cell() = default;
    explicit Cell(std::string_view text) : m_text(text) {}

    std::string_view Text() const { return m_text; }
    int Int() const;  // 2.5 is no whole number: 0
    float Float() const;
    std::vector<int> Ints() const;                // "1,2,3"
    std::vector<std::vector<int>> Lists() const;  // "1,2;3,4,5"
    OrderedMap<int, int> Map() const;             // "1,2;3,4": ids and what belongs to them
    std::vector<NetItemInfo> Items() const;       // "1000,500;201,2": ids and counts

    // A text that holds a list of rows of its own, by the cells that make an element; empty when it can't be read.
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

// One row of a table while its file is read.
class Row {
public:
    Cell operator[](std::string_view key) const;
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    int Size() const { return static_cast<int>(m_cells.size()); }
    std::string_view Name() const { return m_name; }  // under which it stands in the file; empty in a list of rows

private:
    friend class RowReader;
    using Entry = std::pair<std::string_view, std::string_view>;

    const Entry* Find(std::string_view key) const;

    std::string_view m_name;
    std::vector<Entry> m_cells;
    mutable size_t m_next = 0;  // the keys are mostly asked for in the order of the file
};

// Hands over row by row. The text is an object of rows by name or a list of rows; what is no row is passed over. False
// when it is malformed: rows that were handed over until then don't count.
bool ReadRows(std::string text, const std::function<void(const Row&)>& add);
