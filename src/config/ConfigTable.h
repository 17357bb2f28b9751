#pragma once
#include <type_traits>
#include <utility>

#include "config/BaseConfigData.h"
#include "platform/base/OrderedMap.h"

// A table with a lookup by one field of its rows; the first row with an id wins. The row type parses its cells in
// Read(row), and most tables need no more:
//     class ItemDataBase : public ConfigTable<ItemConfig, &ItemConfig::typeID> { using ConfigTable::ConfigTable; };
template <class Config, auto Id>
class ConfigTable : public BaseConfigData {
public:
    using Key = std::decay_t<decltype(std::declval<Config&>().*Id)>;
    using Map = OrderedMap<Key, Config>;

    using BaseConfigData::BaseConfigData;

    const Config* GetConfigByID(const Key& id) const { return configMap.Find(id); }
    const Map& ConfigMap() const { return configMap; }  // rows by id, in the order of the file

protected:
    void OnClearData() override { configMap.Clear(); }
    void AddNewConfig(const Row& row) override {
        Config config;
        config.Read(row);
        Key id = config.*Id;
        configMap.Add(std::move(id), std::move(config));
    }

    Map configMap;
};
