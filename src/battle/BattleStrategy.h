#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"

class FighterInfo;
struct FighterBattleAttribute;
struct FighterConfig;
struct SkillConfig;

// What the server keeps a player's cast plans for.
enum class StrategyTypes { ArenaDefence = 2, ArenaAttack = 3, QunXiongDefence = 4, FriendDefence = 5 };

// One cast of a plan: which hero casts, and when its turn comes.
class AutoCastSkillInfo {
public:
    AutoCastSkillInfo(int skillTypeId, int fighterId, bool isLord, int priority);

    void UpdateInfo(int skillTypeId, int fighterId, bool isLord);
    void Clear();  // keeps its place in the plan

    int SkillTypeId = 0;  // 0: an empty entry
    int FighterId = 0;
    bool IsLord = false;
    int Priority = 0;  // from 1 up
    const ::SkillConfig* SkillConfig = nullptr;
    const ::FighterConfig* FighterConfig = nullptr;  // of the player's own hero

    bool Available() const { return SkillTypeId != 0; }
};

// The order in which the heroes of one side cast when nobody commands them. A cleared entry keeps its place for the
// next hero.
class BattleStrategy {
public:
    using Entry = std::shared_ptr<AutoCastSkillInfo>;
    using Lineup = std::vector<std::shared_ptr<FighterInfo>>;

    bool Avaliable = false;  // made by the player

    // --- Editing
    void AddSkill(const Entry& info);  // a place that is taken already gets the new hero and skill
    void ReplaceSkill(const Entry& newSkill) { AddSkill(newSkill); }
    void RemoveSkill(const Entry& skill);  // clears its place
    Entry GetFighterSkill(int fighterId) const;
    void CleanNotAvailbleSkill(const Lineup& shangZhenFighter);  // of heroes who aren't in the lineup
    void UpdateWithFighter(const Lineup& shangZhenFighter);      // the same, and the newcomers take the free places
    // Everybody who has a special skill casts, from the front to the back. Sorts the given list in that order.
    void SetAsDefault(std::vector<std::shared_ptr<FighterBattleAttribute>>& allFighterList);
    std::shared_ptr<BattleStrategy> Clone() const;

    static bool IsStrategyComplete(const Lineup& lineup, const BattleStrategy* strategy);
    static int MaxStrategySkillCnt();
    static int SetStrategyLv();  // the lord's level that opens editing
    static bool CanSetStrategy();

    // --- Casting, round and round
    Entry GetNextCastSkillInfo();
    void RemoveSkillAndMoveIndex(const Entry& skill);  // for the rest of the battle

    const std::vector<Entry>& CastList() const { return castList; }
    const OrderedMap<int, Entry>& PriorityMap() const { return priorityMap; }

private:
    void Empty();

    std::vector<Entry> castList;  // by priority
    OrderedMap<int, Entry> priorityMap;
    size_t curCastIndex = 0;
};
