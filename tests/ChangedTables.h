#pragma once

#include <map>
#include <string>
#include <vector>

// Changes the shipped tables for the client and its server, as an operator does between two seasons. Create it before
// the server.
class ChangedTables {
public:
    // Replaces cells of a row; the row's other cells stay as they are. If the table has no such row, adds it at the
    // end.
    struct Change {
        std::string table;                         // name of the file, such as "bossBattleConfig"
        std::string row;                           // key of the row in the file
        std::map<std::string, std::string> cells;  // new texts by column
    };
    explicit ChangedTables(const std::vector<Change>& changes);
    ~ChangedTables();

private:
    std::string m_shipped;  // folder of the unchanged tables
};
