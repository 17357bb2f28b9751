#include "battle/BattleStrategy.h"

#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/StableSort.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

AutoCastSkillInfo::AutoCastSkillInfo(int skillTypeId, int fighterId, bool isLord, int priority) : Priority(priority) {
    UpdateInfo(skillTypeId, fighterId, isLord);
}

void AutoCastSkillInfo::UpdateInfo(int skillTypeId, int fighterId, bool isLord) {
    SkillTypeId = skillTypeId;
    FighterId = fighterId;
    IsLord = isLord;
    if (skillTypeId != 0) SkillConfig = ConfigManager::skillData.GetDataByID(skillTypeId);
    if (const auto fighter = UserInfo::GetEnableFighter(fighterId)) FighterConfig = fighter->configInfo;
}

void BattleStrategy::AddSkill(const std::shared_ptr<AutoCastSkillInfo>& info) {
    if (!info) return;
    if (const auto* present = priorityMap.Find(info->Priority)) {
        (*present)->UpdateInfo(info->SkillTypeId, info->FighterId, false);
    } else {
        castList.push_back(info);
        priorityMap.Add(info->Priority, info);
    }
    StableSort(castList, [](const auto& a, const auto& b) { return a->Priority < b->Priority; });
}

void BattleStrategy::SetAsDefault(std::vector<std::shared_ptr<FighterBattleAttribute>>& allFighterList) {
    if (allFighterList.empty()) return;
    castList.clear();
    priorityMap.Clear();
    StableSort(allFighterList,
               [](const auto& a, const auto& b) { return FighterBattleAttribute::PositionSort(*a, *b) < 0; });
    int priority = 0;
    for (const auto& fighter : allFighterList) {
        ++priority;
        const auto& skill = fighter->specialSkillInfo;
        if (fighter->isLord || !skill || !skill->IsAvailable()) continue;
        AddSkill(std::make_shared<AutoCastSkillInfo>(skill->typeId, fighter->id, false, priority));
    }
}
