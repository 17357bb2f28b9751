#pragma once
#include <vector>

#include "config/skills/TriggerSkillConfig.h"

class Fighter;

// Chooses the targets of a table-driven skill.
struct SkillTargetFinder {
    using List = std::vector<Fighter*>;

    static bool IsTargetInCircle(const Fighter* center, const Fighter* target, float radius);
    static bool IsTargetInFrontSector(const Fighter* center, const Fighter* target, float degree, float radius);
    static bool AnyChooseActTarget(const Fighter* actor, const NormalSkillConfig& row);
    static void SetSkillCastTarget(const Fighter* actor, const NormalSkillConfig& row, List& list);
    static void SetAOEActTarget(const Fighter* actor, const NormalSkillConfig& row, const Fighter* center, List& out);
    static bool LogicCompare(LogicMethod method, int value, int reference, ValueType valueType, int relative);

    // Not implemented, since no table row uses these conditions.
    static bool ActTargetLogicFilter(const Fighter*, const NormalSkillConfig&) { return false; }
    static bool IsTargetMeetCondition(const Fighter*, const NormalSkillConfig&) { return false; }
    static void ActTargetCompareChoose(const NormalSkillConfig&, List&) {}

    static List GetFightersInRange(const Fighter* actor,
                                   TargetChooseRange range);  // the fighters of a group such as AllEnemy
};
