#pragma once

#include <string>
#include <vector>

// Changes the shipped tables for the client and its server, as an operator does between two seasons. Create it before
// the server.
class ChangedTables {
public:
    struct Change {
        std::string file;    // name of the table, such as "bossBattleConfig"
        std::string before;  // `text` is inserted before the last occurrence of this
        std::string text;
    };
    explicit ChangedTables(const std::vector<Change>& changes);
    ~ChangedTables();

    // Adds a row at the end of a table.
    static Change Row(std::string file, const std::string& id, const std::string& cells);

private:
    std::string m_shipped;  // folder of the unchanged tables
};
