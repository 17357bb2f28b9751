/*
 * Copies the shipped assets to a temporary folder, rewrites cells in the copied tables, and makes
 * the copy the shipped assets until the object is destroyed. The destructor deletes the copy and
 * puts the former folder back. The copy's name depends on the process id alone, so a process can
 * have just one such object at a time.
 */
#include "ChangedTables.h"

#include <gtest/gtest.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "ShippedAssets.h"

static void Apply(const ChangedTables::Change& change, rapidjson::Document& table) {
    using rapidjson::Value;
    auto& allocator = table.GetAllocator();
    const auto text = [&](const std::string& content) { return Value(content.c_str(), allocator); };
    ASSERT_TRUE(table.IsObject() && !table.ObjectEmpty()) << change.table;
    if (!table.HasMember(change.row.c_str()))
        table.AddMember(text(change.row), Value(rapidjson::kObjectType), allocator);
    Value& row = table[change.row.c_str()];
    for (const auto& [column, content] : change.cells) {
        // The first row stands for the columns of the table, so a misspelt column fails the test
        // instead of adding a new one.
        EXPECT_TRUE(table.MemberBegin()->value.HasMember(column.c_str())) << change.table << " has no " << column;
        // AddMember doesn't look for an existing name: without the removal, the row would hold the
        // column twice.
        row.RemoveMember(column.c_str());
        row.AddMember(text(column), text(content), allocator);
    }
}

ChangedTables::ChangedTables(const std::vector<Change>& changes) : m_shipped(ShippedAssets()) {
    const auto folder = std::filesystem::temp_directory_path() / ("changed-tables-" + std::to_string(::getpid()));
    std::filesystem::copy(m_shipped, folder, std::filesystem::copy_options::recursive);
    // The file is read again for each change, so that several changes of one table add up.
    for (const Change& change : changes) {
        const auto path = folder / "Configs" / (change.table + ".json");
        std::stringstream shipped;
        shipped << std::ifstream(path).rdbuf();
        rapidjson::Document table;
        table.Parse(shipped.str().c_str());
        Apply(change, table);
        rapidjson::StringBuffer changed;
        rapidjson::Writer<rapidjson::StringBuffer> writer(changed);
        table.Accept(writer);
        std::ofstream(path) << changed.GetString();
    }
    ReplaceShippedAssets(folder.string());
}

ChangedTables::~ChangedTables() {
    // ShippedAssets() still names the copy here, so the deletion must come before the switch back.
    std::filesystem::remove_all(ShippedAssets());
    ReplaceShippedAssets(m_shipped);
}
