#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"

struct FighterBattleAttribute;
struct FighterConfig;
struct SkillConfig;

// One cast of a plan: which hero casts, and when its turn comes.
class AutoCastSkillInfo {
public:
    AutoCastSkillInfo(int skillTypeId, int fighterId, bool isLord, int priority);

    void UpdateInfo(int skillTypeId, int fighterId, bool isLord);

    int SkillTypeId = 0;  // 0: an empty entry
    int FighterId = 0;
    bool IsLord = false;
    int Priority = 0;  // from 1 up
    const ::SkillConfig* SkillConfig = nullptr;
    const ::FighterConfig* FighterConfig = nullptr;  // of the player's own hero

    bool Available() const { return SkillTypeId != 0; }
};

// The order in which the heroes of one side cast when nobody commands them.
class BattleStrategy {
public:
    bool Avaliable = false;  // made by the player

    void AddSkill(const std::shared_ptr<AutoCastSkillInfo>& info);
    // Everybody who has a special skill casts, from the front to the back. Sorts the given list in that order.
    void SetAsDefault(std::vector<std::shared_ptr<FighterBattleAttribute>>& allFighterList);

    const std::vector<std::shared_ptr<AutoCastSkillInfo>>& CastList() const { return castList; }
    const OrderedMap<int, std::shared_ptr<AutoCastSkillInfo>>& PriorityMap() const { return priorityMap; }

private:
    std::vector<std::shared_ptr<AutoCastSkillInfo>> castList;  // by priority
    OrderedMap<int, std::shared_ptr<AutoCastSkillInfo>> priorityMap;
};
