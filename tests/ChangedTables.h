#pragma once

#include <string>
#include <vector>

// Changes the shipped tables for the client and its server, as an operator does between two seasons. It must be made
// before the server. The client reads its tables once in a run, so such a test needs a process of its own.
class ChangedTables {
public:
    struct Change {
        std::string file;    // "bossBattleConfig"
        std::string before;  // the text is put before the last place where this stands
        std::string text;
    };
    explicit ChangedTables(const std::vector<Change>& changes);
    ~ChangedTables();

    // A row at the end of a table.
    static Change Row(std::string file, const std::string& id, const std::string& cells);
};
