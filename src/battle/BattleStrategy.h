#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"

class FighterInfo;
struct FighterBattleAttribute;
struct FighterConfig;
struct SkillConfig;

// The battles for which the server stores a cast plan (the order in which heroes cast automatically).
enum class StrategyTypes { ArenaDefence = 2, ArenaAttack = 3, QunXiongDefence = 4, FriendDefence = 5 };

// One entry of a cast plan, which is the order in which heroes cast automatically.
class AutoCastSkillInfo {
public:
    AutoCastSkillInfo(int skillTypeId, int fighterId, bool isLord, int priority);

    void UpdateInfo(int skillTypeId, int fighterId, bool isLord);
    void Clear();  // removes the skill; the entry stays as an empty slot

    int SkillTypeId = 0;  // 0 if the entry is empty
    int FighterId = 0;
    bool IsLord = false;
    int Priority = 0;  // position in the plan, starting at 1
    const ::SkillConfig* SkillConfig = nullptr;
    const ::FighterConfig* FighterConfig = nullptr;  // null if the player doesn't own the hero

    bool Available() const { return SkillTypeId != 0; }
};

// A cast plan: the order in which the heroes of one side cast automatically. An emptied entry keeps its position, so
// that another hero can be inserted there.
class BattleStrategy {
public:
    using Entry = std::shared_ptr<AutoCastSkillInfo>;
    using Lineup = std::vector<std::shared_ptr<FighterInfo>>;

    bool Avaliable = false;  // false: the player hasn't edited the plan, so the default is used

    // --- Editing
    void AddSkill(const Entry& info);  // replaces an existing entry at this position
    void ReplaceSkill(const Entry& newSkill) { AddSkill(newSkill); }
    void RemoveSkill(const Entry& skill);  // removes the entry's skill; the entry stays as an empty slot
    Entry GetFighterSkill(int fighterId) const;
    void CleanNotAvailbleSkill(const Lineup& shangZhenFighter);  // removes heroes who aren't in the lineup
    void UpdateWithFighter(const Lineup& shangZhenFighter);      // removes heroes who left the lineup, adds new ones
    // The default plan: all heroes with a special skill, from front to back. Also sorts the given list in that order.
    void SetAsDefault(std::vector<std::shared_ptr<FighterBattleAttribute>>& allFighterList);
    std::shared_ptr<BattleStrategy> Clone() const;

    static bool IsStrategyComplete(const Lineup& lineup, const BattleStrategy* strategy);
    static int MaxStrategySkillCnt();
    static int SetStrategyLv();  // lord level that unlocks editing of cast plans
    static bool CanSetStrategy();

    // --- Execution. After the last entry, the plan starts again with the first one.
    Entry GetNextCastSkillInfo();
    void RemoveSkillAndMoveIndex(const Entry& skill);  // removes the entry for the rest of the battle

    const std::vector<Entry>& CastList() const { return castList; }
    const OrderedMap<int, Entry>& PriorityMap() const { return priorityMap; }

private:
    void Empty();

    std::vector<Entry> castList;  // sorted by priority
    OrderedMap<int, Entry> priorityMap;
    size_t curCastIndex = 0;
};
