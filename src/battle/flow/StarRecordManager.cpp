#include "battle/flow/StarRecordManager.h"

#include <algorithm>

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"

void StarRecordManager::StartRecord(const std::vector<Fighter*>& fighters) {
    _initFighterCnt = static_cast<int>(fighters.size());
    for (const Fighter* fighter : fighters) _initFighterIdMap.insert(fighter->attribute->id);
}

int StarRecordManager::EndRecordAndGetStar(const std::vector<Fighter*>& fighters) const {
    const auto standing = std::ranges::count_if(
        fighters, [this](const Fighter* fighter) { return _initFighterIdMap.contains(fighter->attribute->id); });
    const int fallen = _initFighterCnt - static_cast<int>(standing);
    return fallen <= 0 ? 3 : fallen == 1 ? 2 : 1;
}
