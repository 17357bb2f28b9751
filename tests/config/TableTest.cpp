/*
 * Feeds short JSON and text samples to the row reader, the config tables and the item list parser,
 * and checks what each makes of good, odd and broken input. The tables are static members of
 * ConfigManager, so LoadText in one test replaces the rows left by an earlier one. The load order
 * test installs a loader that only collects callbacks, so the test itself decides when each file
 * arrives.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <limits>
#include <map>

#include "config/ConfigManager.h"
#include "config/DbParseUitls.h"
#include "config/Row.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Log.h"

TEST(Tables, TableCellsConvertTextToNumbersListsAndMaps) {
    int rows = 0;
    // The calls are counted because the expectations in here would pass unnoticed if ReadRows
    // never called back.
    const auto check = [&](const Row& row) {
        ++rows;
        EXPECT_EQ(row.Name(), "7");
        // A cell has to be a whole number from end to end: 2.5 and 12.0 give 0, not 2 and 12, and
        // 99999999999 gives 0 because it doesn't fit an int. Blanks around the digits are
        // accepted.
        const std::map<std::string, int> numbers{
            {"text", 12}, {"number", 12}, {"blank", -3}, {"real", 0},  {"whole", 0},   {"word", 0},
            {"huge", 0},  {"open", 1},    {"none", 0},   {"inner", 0}, {"missing", 0},
        };
        for (const auto& [key, number] : numbers) EXPECT_EQ(row[key].Int(), number) << key;
        EXPECT_EQ(row["real"].Float(), 2.5f);
        EXPECT_EQ(row["word"].Float(), 0);
        // Elements keep their positions, so the empty one and the "x" become 0 instead of being
        // dropped.
        EXPECT_EQ(row["list"].Ints(), (std::vector{1, 0, 0, 4}));
        EXPECT_TRUE(row["null"].Ints().empty());
        // "3" has no value and is left out, the first pair for 1 wins over "1,9", and the third
        // number of "4,5,6" is ignored.
        const OrderedMap<int, int> map = row["map"];
        EXPECT_EQ(map.size(), 2u);
        EXPECT_EQ(*map.Find(1), 2);
        EXPECT_EQ(*map.Find(4), 5);
    };
    EXPECT_TRUE(ReadRows(R"({"7": {"text": "12", "number": 12, "blank": " -3 ", "real": 2.5, "whole": 12.0, "word": "x",
                                   "huge": 99999999999, "list": "1,,x,4", "null": "null", "map": "1,2;3;1,9;4,5,6",
                                   "open": true, "none": null, "inner": {"text": 5}}})",
                         check));
    EXPECT_EQ(rows, 1);
}

TEST(Tables, FirstRowWithAnIdWinsAndMalformedTablesAreEmpty) {
    auto& items = ConfigManager::itemData;
    items.LoadText(R"({"a": {"typeID": 5, "name": "剑"}, "b": "no row", "c": {"typeID": "5", "name": "刀"},
                       "d": {"typeID": 6}})");
    // "b" isn't an object, and "c" repeats id 5 because the text "5" equals the number 5. Ids 5
    // and 6 remain.
    EXPECT_EQ(items.ConfigMap().size(), 2u);
    EXPECT_EQ(items.GetConfigByID(5)->name, "剑");

    items.LoadText(R"([{"typeID": 8}, 3, {"typeID": 9}])");
    EXPECT_EQ(items.ConfigMap().size(), 2u);
    EXPECT_FALSE(items.GetConfigByID(5));

    // A parser that recurses without a depth limit would run out of stack on this many open
    // brackets.
    const std::string bottomless(1'000'000, '[');
    for (const std::string& broken : {std::string(), std::string(R"({"a": {"typeID": 5}, )"), bottomless}) {
        items.LoadText(broken);
        EXPECT_TRUE(items.ConfigMap().empty()) << broken.substr(0, 30);
    }
    EXPECT_TRUE(Log::Contains("Configs/itemConfig.json"));
}

TEST(Tables, TablesLoadOnceRegardlessOfTheDownloadOrder) {
    std::vector<std::function<void()>> answers;
    ConfigManager::SetRemoteLoader([&](const std::string& file, const std::function<void(std::string)>& onLoad) {
        std::string text = "{}";
        if (file == "Configs/newFighterConfig.json") text = R"([{"typeId": 1, "prefabName": "a", "iconName": "own"}])";
        if (file == "Configs/fighterViewConfig.json") text = R"([{"prefabName": "a", "iconName": "seen"}])";
        if (file == "Configs/itemConfig.json") text = "";  // as if the file couldn't be read
        // The text is captured by value, since the answer runs long after this call has returned.
        answers.push_back([=] { onLoad(text); });
    });
    int ended = 0;
    ConfigManager::InitAllData([&] { ++ended; }, true);
    const size_t tables = answers.size();
    std::reverse(answers.begin(), answers.end());
    for (const auto& answer : answers) {
        // Checked before each answer, so the empty item file has to count as answered too, or the
        // end would never come.
        EXPECT_EQ(ended, 0);
        answer();
    }
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(ConfigManager::fighterConfig.GetConfigByID(1)->iconName, "seen");

    // The tables are loaded by now, so the callback runs at once and no file is requested again.
    ConfigManager::InitAllData([&] { ++ended; }, true);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(answers.size(), tables);
}

TEST(Tables, ItemListCellsMergeDuplicatesAndSkipInvalidEntries) {
    struct Case {
        const char* text;
        std::string items;  // expected ids and counts
    };
    // Duplicates add up at the place of the first one: 2 + 3 = 5. An entry needs two readable
    // numbers, and a count stays at 2147483647 where one more would overflow.
    const Case cases[] = {
        {"", ""},
        {";", ""},
        {"201,2;1000,50;201,3", "201x5 1000x50 "},
        {"201;x,1;5,x;1000,7,9;", "1000x7 "},
        {"40000,1", "-25536x1 "},  // ids have 16 bits, so 40000 overflows
        {"5,2147483647;5,1", "5x2147483647 "},
    };
    for (const Case& each : cases) {
        std::string items;
        for (const NetItemInfo& item : DbParseUitls::StrToItemList(each.text))
            items += std::to_string(item.typeID) + "x" + std::to_string(item.num) + " ";
        EXPECT_EQ(items, each.items) << each.text;
    }
    // Unlike a list cell of a row, this list drops unreadable elements instead of turning them
    // into 0.
    EXPECT_EQ(DbParseUitls::StringToList("5,x, 7 ,"), (std::vector{5, 7}));
}

TEST(Tables, GameParametersAreReadAsTextNumberOrSwitch) {
    ConfigManager::gameConfig.LoadText(R"([{"typeID": 110, "datanum": "2"}, {"typeID": 113, "datanum": 2},
                                           {"typeID": 95, "datanum": "301,2"}, {"typeID": 16, "datanum": "1.5"}])");
    EXPECT_TRUE(GameGlobalConfig::OpenEvaluate());
    EXPECT_FALSE(GameGlobalConfig::IsOpenGuide());  // only the value 1 enables tutorials
    EXPECT_EQ(GameGlobalConfig::RefreshSlotCost().at(0).typeID, 301);
    EXPECT_EQ(ConfigManager::gameConfig.GetStrByType(GameParamType::MaxSkillPoint), "1.5");
    // "1.5" isn't a whole number, so it reads as 0 here although its text is kept.
    EXPECT_EQ(ConfigManager::gameConfig.GetIntByType(GameParamType::MaxSkillPoint), 0);
    EXPECT_EQ(ConfigManager::gameConfig.GetIntByType(GameParamType::ChatInterval), 0);
    EXPECT_EQ(ConfigManager::gameConfig.GetStrByType(GameParamType::ChatInterval), "");
}
