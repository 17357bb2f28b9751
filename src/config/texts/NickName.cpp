/*
 * Sorts the cells of each row into three lists. The "two" and "one" columns of a gender share a
 * list, so a row adds up to two second names for men and two for women.
 */
#include "config/texts/NickName.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

NickNameDataBase ConfigManager::nickNameConfig("Configs/NickNamePool.json");

void NickNameDataBase::OnClearData() {
    fistNameList.clear();
    SecondNameManList.clear();
    SecondNameWomanList.clear();
}

static void AddNameToList(std::string name, std::vector<std::string>& list) {
    // Columns may differ in length: an empty cell adds no name.
    if (!name.empty()) list.push_back(std::move(name));
}

void NickNameDataBase::AddNewConfig(const Row& row) {
    AddNameToList(row["firstName"], fistNameList);
    AddNameToList(row["twoSecondNameMan"], SecondNameManList);
    AddNameToList(row["oneSecondNameMan"], SecondNameManList);
    AddNameToList(row["twoSecondNameWoman"], SecondNameWomanList);
    AddNameToList(row["oneSecondNameWoman"], SecondNameWomanList);
}
