/*
 * Rates a battle by its losses: it notes the fighters' ids at the start and counts how many are
 * still listed at the end.
 */
#include "battle/flow/StarRecordManager.h"

#include <algorithm>

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"

void StarRecordManager::StartRecord(const std::vector<Fighter*>& fighters) {
    _initFighterCnt = static_cast<int>(fighters.size());
    for (const Fighter* fighter : fighters) _initFighterIdMap.insert(fighter->attribute->id);
}

int StarRecordManager::EndRecordAndGetStar(const std::vector<Fighter*>& fighters) const {
    // Newcomers don't make up for losses: if four of five starters remain beside one newcomer,
    // that is one death and 2 stars.
    const auto survivorCount = std::ranges::count_if(
        fighters, [this](const Fighter* fighter) { return _initFighterIdMap.contains(fighter->attribute->id); });
    const int deathCount = _initFighterCnt - static_cast<int>(survivorCount);
    return deathCount <= 0 ? 3 : deathCount == 1 ? 2 : 1;
}
