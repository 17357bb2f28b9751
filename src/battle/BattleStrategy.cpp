/*
 * Edits cast plans and steps through them in battle. castList holds the casting order and
 * priorityMap finds an entry by position; both share the same entry objects, so a change made
 * through one shows in the other. Editing empties entries but keeps their slots, whereas
 * RemoveSkillAndMoveIndex takes an entry out of castList alone. curCastIndex is the position of
 * the next entry to cast.
 */
#include "battle/BattleStrategy.h"

#include <algorithm>

#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/StableSort.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

AutoCastSkillInfo::AutoCastSkillInfo(int skillTypeId, int fighterId, bool isLord, int priority) : Priority(priority) {
    UpdateInfo(skillTypeId, fighterId, isLord);
}

void AutoCastSkillInfo::UpdateInfo(int skillTypeId, int fighterId, bool isLord) {
    // Priority isn't touched here or in Clear, so an entry still fits its key in priorityMap.
    SkillTypeId = skillTypeId;
    FighterId = fighterId;
    IsLord = isLord;
    if (skillTypeId != 0) SkillConfig = ConfigManager::skillData.GetDataByID(skillTypeId);
    if (const auto fighter = UserInfo::GetEnableFighter(fighterId)) FighterConfig = fighter->configInfo;
}

void AutoCastSkillInfo::Clear() {
    SkillTypeId = 0;
    // IsStrategyComplete compares ids without checking Available, so an emptied entry must not
    // keep its hero's id.
    FighterId = -1;
    IsLord = false;
    SkillConfig = nullptr;
}

void BattleStrategy::AddSkill(const Entry& info) {
    if (!info) return;
    if (const Entry* existingEntry = priorityMap.Find(info->Priority)) {
        (*existingEntry)->UpdateInfo(info->SkillTypeId, info->FighterId, false);
    } else {
        // New entries must go into both containers; an existing one is updated in place, which
        // avoids a second entry for the same position.
        castList.push_back(info);
        priorityMap.Add(info->Priority, info);
    }
    StableSort(castList, [](const auto& a, const auto& b) { return a->Priority < b->Priority; });
}

void BattleStrategy::RemoveSkill(const Entry& skill) {
    // The entry is found by position, not by pointer, so an equal position in a separate object is
    // enough. Null is ignored.
    if (const Entry* existingEntry = skill ? priorityMap.Find(skill->Priority) : nullptr) (*existingEntry)->Clear();
}

BattleStrategy::Entry BattleStrategy::GetFighterSkill(int fighterId) const {
    const auto found = std::ranges::find_if(
        castList, [&](const Entry& entry) { return entry->Available() && entry->FighterId == fighterId; });
    return found == castList.end() ? nullptr : *found;
}

void BattleStrategy::Empty() {
    castList.clear();
    priorityMap.Clear();
}

static bool ContainsFighter(const BattleStrategy::Lineup& lineup, int fighterId) {
    return std::ranges::any_of(lineup, [&](const auto& fighter) { return fighter->id == fighterId; });
}

void BattleStrategy::CleanNotAvailbleSkill(const Lineup& shangZhenFighter) {
    // An empty lineup drops the slots too; otherwise entries are only emptied and their positions
    // stay.
    if (shangZhenFighter.empty()) Empty();
    for (const auto& [priority, entry] : priorityMap)
        if (entry->Available() && !ContainsFighter(shangZhenFighter, entry->FighterId)) entry->Clear();
}

void BattleStrategy::UpdateWithFighter(const Lineup& shangZhenFighter) {
    CleanNotAvailbleSkill(shangZhenFighter);
    Lineup newFighters = shangZhenFighter;
    std::vector<int> freePriorities;
    // Collects the free positions and leaves in newFighters the heroes without an entry. With a
    // maximum of 3, hero 7 at position 1 and the lineup 7, 8, 9, positions 2 and 3 are free and go
    // to 8 and 9.
    for (int priority = 1; priority <= MaxStrategySkillCnt(); ++priority) {
        const Entry* entry = priorityMap.Find(priority);
        if (!entry || !(*entry)->Available())
            freePriorities.push_back(priority);
        else
            std::erase_if(newFighters, [&](const auto& fighter) { return fighter->id == (*entry)->FighterId; });
    }
    // If there are more new heroes than free positions, the last ones in the lineup get no entry.
    for (size_t i = 0; i < newFighters.size() && i < freePriorities.size(); ++i) {
        const FighterInfo& fighter = *newFighters[i];
        AddSkill(std::make_shared<AutoCastSkillInfo>(fighter.configInfo->specialSkillID, fighter.id, false,
                                                     freePriorities[i]));
    }
}

void BattleStrategy::SetAsDefault(std::vector<std::shared_ptr<FighterBattleAttribute>>& allFighterList) {
    // Without fighters, the existing plan stays as it is.
    if (allFighterList.empty()) return;
    Empty();
    StableSort(allFighterList,
               [](const auto& a, const auto& b) { return FighterBattleAttribute::PositionSort(*a, *b) < 0; });
    int priority = 0;
    for (const auto& fighter : allFighterList) {
        // Skipped fighters use up a number as well, so priorities can have gaps: if the second of
        // three heroes has no skill, the others get 1 and 3.
        ++priority;
        const auto& skill = fighter->specialSkillInfo;
        if (fighter->isLord || !skill || !skill->IsAvailable()) continue;
        AddSkill(std::make_shared<AutoCastSkillInfo>(skill->typeId, fighter->id, false, priority));
    }
}

std::shared_ptr<BattleStrategy> BattleStrategy::Clone() const {
    auto clone = std::make_shared<BattleStrategy>();
    clone->Avaliable = Avaliable;
    // Creates new entries, so editing the clone doesn't affect this plan. Emptied slots are copied
    // too, and the clone starts casting at its first entry.
    for (const auto& [priority, entry] : priorityMap)
        clone->AddSkill(
            std::make_shared<AutoCastSkillInfo>(entry->SkillTypeId, entry->FighterId, entry->IsLord, priority));
    return clone;
}

bool BattleStrategy::IsStrategyComplete(const Lineup& lineup, const BattleStrategy* strategy) {
    // A missing plan or an empty lineup counts as complete.
    if (!strategy || lineup.empty()) return true;
    return std::ranges::all_of(lineup, [&](const auto& fighter) {
        return std::ranges::any_of(strategy->castList,
                                   [&](const Entry& entry) { return entry->FighterId == fighter->id; });
    });
}

int BattleStrategy::MaxStrategySkillCnt() {
    return ConfigManager::gameConfig.GetIntByType(GameParamType::MaxStrategySkillCnt);
}

int BattleStrategy::SetStrategyLv() {
    return ConfigManager::gameConfig.GetIntByType(GameParamType::SetStrategyLv);
}

bool BattleStrategy::CanSetStrategy() {
    return UserInfo::lordInfo && UserInfo::lordInfo->level >= SetStrategyLv();
}

BattleStrategy::Entry BattleStrategy::GetNextCastSkillInfo() {
    if (castList.empty()) return nullptr;
    // Checked before each access, since the list may also have become shorter. An emptied entry is
    // returned like any other.
    if (curCastIndex >= castList.size()) curCastIndex = 0;
    return castList[curCastIndex++];
}

void BattleStrategy::RemoveSkillAndMoveIndex(const Entry& skill) {
    const auto found = std::ranges::find(castList, skill);
    if (found == castList.end()) return;
    // Keeps the index on the same next entry. In A, B, C, after B was returned the index is 2;
    // removing B moves C to 1, and without the correction C would be skipped.
    if (static_cast<size_t>(found - castList.begin()) < curCastIndex) --curCastIndex;
    castList.erase(found);
}
