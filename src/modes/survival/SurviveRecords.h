#pragma once
#include <string>
#include <vector>

#include "platform/base/OrderedMap.h"

struct SurviveStageConfig;

enum class SurviveStatus { Complete = 0, Fighting = 1, Lock = 2 };

// One level of an island.
struct SurviveLevelInfo {
    int typeId = 0;
    int index = 0;
    bool anyTreasure = false;
    SurviveStatus curStatus = SurviveStatus::Complete;
};

// An island with its levels and its position.
struct SurviveStageInfo {
    SurviveStageInfo(int stageId, std::vector<SurviveLevelInfo> levels, int ind);

    int id = 0;
    std::vector<SurviveLevelInfo> levelList;
    const SurviveStageConfig* config = nullptr;
    int index = 0;
    SurviveStatus curStatus = SurviveStatus::Complete;
};

// The health of a hero, or of the lord (id 0), between two battles.
struct SurviveFighterInfo {
    int id = 0;
    float hpPercent = 0;  // 0 to 1 in replies, but 0 to 100 in results sent to the server
    bool isDead = false;
};

struct SurviveBattleResult {
    int lordCurHpPercent = 0;
    int curMana = 0;
    int lordTransformCd = 0;
    OrderedMap<int, SurviveFighterInfo> figherInfoMap;
};
