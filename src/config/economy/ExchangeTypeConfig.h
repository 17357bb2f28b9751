#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

struct ExchangeTypeItem {
    int ItemId = 0;
    int Count = 0;
};

// The rewards of one type of exchange code; the server names the type.
struct ExchangeTypeConfig {
    std::string typeId;
    std::vector<ExchangeTypeItem> items;

    void Read(const Row& row);
};

class ExchangeTypeDataBase : public ConfigTable<ExchangeTypeConfig, &ExchangeTypeConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
    const ExchangeTypeConfig* GetConfigById(const std::string& id) const { return GetConfigByID(id); }
};
