/*
 * Keeps the name parts in three public lists, which are cleared and then filled row by row.
 */
#pragma once
#include <string>
#include <vector>

#include "config/BaseConfigData.h"

// Name parts for random role names.
class NickNameDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    // Equal positions in the lists don't mean the same row.
    std::vector<std::string> fistNameList;
    std::vector<std::string> SecondNameManList;
    std::vector<std::string> SecondNameWomanList;

private:
    void OnClearData() override;
    void AddNewConfig(const Row& row) override;
};
