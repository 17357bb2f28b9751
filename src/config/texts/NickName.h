#pragma once
#include <string>
#include <vector>

#include "config/BaseConfigData.h"

// The pools from which a random role name is drawn.
class NickNameDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    std::vector<std::string> fistNameList;
    std::vector<std::string> SecondNameManList;
    std::vector<std::string> SecondNameWomanList;

private:
    void OnClearData() override;
    void AddNewConfig(const Row& row) override;
};
