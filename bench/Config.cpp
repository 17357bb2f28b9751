/*
 * Times two ways to process the same texts of all configuration tables: bare JSON parsing as the
 * yardstick, and the tables' own loading. Both read the files before the timed loop, so disk
 * access counts in neither.
 */
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include <string>
#include <vector>

#include "ShippedAssets.h"
#include "config/BaseConfigData.h"
#include "platform/services/Files.h"

// Goal: loading all configuration tables takes at most three times as long as only parsing their JSON files.

static std::vector<std::string> ReadTableTexts() {
    Files::SetFolders(ShippedAssets(), ".");
    // Keeps the order of BaseConfigData::All(), since LoadTables pairs text and table by index.
    std::vector<std::string> texts;
    for (const BaseConfigData* table : BaseConfigData::All())
        texts.push_back(Files::ReadAsset(table->FileUrl()).Text());
    return texts;
}

static void ParseFiles(benchmark::State& state) {
    const std::vector<std::string> texts = ReadTableTexts();
    for (auto _ : state) {
        for (const std::string& text : texts) {
            rapidjson::Document document;
            document.Parse(text.data(), text.size());
            // Without this, the compiler could drop parsing whose result nobody reads.
            benchmark::DoNotOptimize(document);
        }
    }
}
BENCHMARK(ParseFiles)->Unit(benchmark::kMillisecond);

static void LoadTables(benchmark::State& state) {
    const std::vector<std::string> texts = ReadTableTexts();
    for (auto _ : state)
        for (size_t i = 0; i < texts.size(); ++i) BaseConfigData::All()[i]->LoadText(texts[i]);
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);
