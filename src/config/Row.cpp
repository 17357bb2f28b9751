/*
 * Streams a JSON text through a SAX handler that fills one reused Row and passes it to a callback
 * at the end of each row's object. Keys and cells are views into the text buffer, so a callback
 * must copy what it wants to keep. Cells are converted from text only when they are read.
 */
#include "config/Row.h"

#include <rapidjson/reader.h>

#include "app/EngineUtils.h"
#include "config/DbParseUitls.h"
#include "platform/base/Numbers.h"

int Cell::Int() const {
    return ParseInt(m_text).value_or(0);
}

float Cell::Float() const {
    return ParseFloat(m_text).value_or(0);
}

std::vector<int> Cell::Ints() const {
    return EngineUtils::String_To_IntArray(m_text, ',').value_or(std::vector<int>());
}

std::vector<std::vector<int>> Cell::Lists() const {
    std::vector<std::vector<int>> lists;
    for (size_t start = 0; start < m_text.size();) {
        // Without a further semicolon, find returns npos. The limit turns it into the end of the
        // text; otherwise end + 1 would wrap to 0 and the loop would start over.
        const size_t end = std::min(m_text.find(';', start), m_text.size());
        lists.push_back(Cell(m_text.substr(start, end - start)).Ints());
        start = end + 1;
    }
    return lists;
}

OrderedMap<int, int> Cell::Map() const {
    OrderedMap<int, int> map;
    EngineUtils::StringToIntMap(m_text, map);
    return map;
}

std::vector<NetItemInfo> Cell::Items() const {
    return DbParseUitls::StrToItemList(m_text);
}

bool Cell::ForEachRow(const std::function<void(const Row&)>& add) const {
    // Parsing changes its buffer, so the cell's text is copied and the outer row stays intact.
    return ReadRows(std::string(m_text), add);
}

Cell Row::operator[](std::string_view key) const {
    const Entry* entry = Find(key);
    return entry ? Cell(entry->second) : Cell();
}

// Searches in a circle from the cell after the last hit. Keys read in the order of the file thus
// take one comparison each, while a missing key costs a full round and leaves the start position
// as it was.
const Row::Entry* Row::Find(std::string_view key) const {
    for (size_t triedCount = 0; triedCount < m_cells.size(); ++triedCount) {
        if (m_nextLookupIndex >= m_cells.size()) m_nextLookupIndex = 0;
        const Entry& entry = m_cells[m_nextLookupIndex++];
        if (entry.first == key) return &entry;
    }
    return nullptr;
}

// SAX handler that collects the cells of one row at a time, so that no table is held as a whole document.
class RowReader : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, RowReader> {
public:
    explicit RowReader(const std::function<void(const Row&)>& add) : m_onRow(add) {}

    bool StartObject() {
        // The outer object or list has depth 1 and a row depth 2. Objects nested deeper don't
        // start a new row.
        if (++m_nestingDepth == RowDepth) {
            m_isInRow = true;
            m_row.m_cells.clear();
            m_row.m_nextLookupIndex = 0;
        }
        return true;
    }
    bool EndObject(rapidjson::SizeType) {
        if (m_nestingDepth-- == RowDepth) {
            m_isInRow = false;
            m_onRow(m_row);
        }
        return true;
    }
    bool StartArray() {
        ++m_nestingDepth;
        return true;
    }
    bool EndArray(rapidjson::SizeType) {
        --m_nestingDepth;
        return true;
    }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        if (m_nestingDepth == RowDepth)
            m_cellKey = {text, length};
        else if (m_nestingDepth < RowDepth)
            m_row.m_rowKey = {text, length};
        return true;
    }
    // Numbers arrive here too, because the parser is told to pass them on as strings. Values
    // nested deeper than the row are dropped, and m_isInRow rules out a list at the depth of a
    // row.
    bool String(const char* text, rapidjson::SizeType length, bool) {
        if (m_isInRow && m_nestingDepth == RowDepth)
            m_row.m_cells.emplace_back(m_cellKey, std::string_view(text, length));
        return true;
    }
    bool Bool(bool value) { return String(value ? "1" : "0", 1, false); }

private:
    static constexpr int RowDepth = 2;  // nesting depth of a row's object in the file

    const std::function<void(const Row&)>& m_onRow;
    Row m_row;
    std::string_view m_cellKey;
    int m_nestingDepth = 0;
    bool m_isInRow = false;
};

bool ReadRows(std::string text, const std::function<void(const Row&)>& add) {
    RowReader rowReader(add);
    rapidjson::Reader reader;
    rapidjson::InsituStringStream stream(text.data());
    // In-situ parsing decodes strings inside the buffer, which is why text is taken by value. The
    // iterative parser doesn't recurse, so deep nesting can't exhaust the call stack.
    constexpr unsigned ParseFlags =
        rapidjson::kParseInsituFlag | rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseIterativeFlag;
    return !reader.Parse<ParseFlags>(stream, rowReader).IsError();
}
