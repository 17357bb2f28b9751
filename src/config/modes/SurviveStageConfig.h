/*
 * Defines a survival stage with its title and icon, and the table keyed by its id.
 */
#pragma once
#include <string>

#include "config/ConfigTable.h"

struct SurviveStageConfig {
    int id = 0;
    std::string title;
    std::string iconName;

    void Read(const Row& row);
};

class SurviveDataBase : public ConfigTable<SurviveStageConfig, &SurviveStageConfig::id> {
public:
    using ConfigTable::ConfigTable;
};
