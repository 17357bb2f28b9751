#include "city/guide/GuideCondition.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <ranges>

#include "battle/GameFormula.h"
#include "city/lottery/LotteryController.h"
#include "city/tasks/MainTaskManager.h"
#include "config/city/GuideConfig.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Numbers.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/items/UseExpView.h"

using Conditions = std::map<std::string, bool (*)(const GuideCondition::GuidePath&), std::less<>>;

static Conditions& AllConditions() {
    static Conditions conditions;
    return conditions;
}

static std::string_view RemoveTrailingNumber(std::string_view name) {
    return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

GuideCondition::GuideCondition(std::string targetName, bool (*isApplicable)(const GuidePath&)) {
    AllConditions().emplace(std::move(targetName), isApplicable);
}

int GuideCondition::GuidePath::GetTargetNumber(std::string_view prefix) const {
    for (const GuideInfo* step : steps) {
        const std::string_view name = step->targetName;
        if (RemoveTrailingNumber(name) == prefix) return ParseInt(name.substr(prefix.size())).value_or(0);
    }
    return 0;
}

bool GuideCondition::OnlyClosesWindow(const GuideInfo& step) {
    return step.targetName.ends_with("CloseBtn");
}

bool GuideCondition::OnlyShowsText(const GuideInfo& step) {
    return step.targetName.empty();
}

bool GuideCondition::IsApplicable(const GuidePath& path) {
    const auto condition = AllConditions().find(RemoveTrailingNumber(path.steps.back()->targetName));
    return condition == AllConditions().end() || condition->second(path);
}

GuideCondition::Steps GuideCondition::GetApplicableSteps(const Steps& steps) {
    Steps applicableSteps;
    GuidePath path;
    bool arePreviousStepsSkipped = false;  // true if the steps to the previous target were skipped
    for (const GuideInfo* step : steps) {
        if (arePreviousStepsSkipped && path.steps.empty() && OnlyClosesWindow(*step))
            continue;  // the window that this step would close was never opened
        path.steps.push_back(step);
        if (!AllConditions().contains(RemoveTrailingNumber(step->targetName))) continue;
        arePreviousStepsSkipped = !IsApplicable(path);
        std::ranges::copy_if(path.steps, std::back_inserter(applicableSteps), [&](const GuideInfo* candidate) {
            return !arePreviousStepsSkipped || OnlyShowsText(*candidate);
        });
        path.steps.clear();
    }
    if (!arePreviousStepsSkipped) applicableSteps.insert(applicableSteps.end(), path.steps.begin(), path.steps.end());
    return applicableSteps;
}

// Returns the hero with the highest level among those whom pills can raise; null if all have reached the lord's level.
static std::shared_ptr<FighterInfo> FindHeroToLevelUp() {
    std::shared_ptr<FighterInfo> behind;
    for (const auto& hero : UserInfo::enableFighterList) {
        if (hero->level < UserInfo::lordInfo->level && (!behind || hero->level > behind->level)) behind = hero;
    }
    return behind;
}

static bool HasFreeLineupSlot() {
    return UserInfo::pveZhenRong->shangzhenFighterList.size() < ZhenRongInfo::MaxInZhenFighter;
}

// Returns a hero who can be added to the lineup, the last one who joined the player; null if there is none.
static std::shared_ptr<FighterInfo> FindHeroToAdd() {
    if (!HasFreeLineupSlot()) return nullptr;
    const auto& lineup = UserInfo::pveZhenRong->shangzhenFighterList;
    for (const auto& hero : UserInfo::enableFighterList | std::views::reverse)
        if (std::ranges::count(lineup, hero) == 0) return hero;
    return nullptr;
}

std::string GuideCondition::GetTargetName(const GuideInfo& step) {
    const auto nameOfItem = [](const char* prefix, const std::shared_ptr<FighterInfo>& hero) {
        return hero ? prefix + std::to_string(hero->configInfo->typeId) : "";
    };
    if (step.targetName == "FighterBehind") return nameOfItem("FighterInfoItem", FindHeroToLevelUp());
    if (step.targetName == "FighterToAdd") return nameOfItem("FighterBriefItem", FindHeroToAdd());
    return step.targetName;
}

// Returns the hero that these steps select in the list of heroes, or null if the player doesn't own him.
static std::shared_ptr<FighterInfo> GetSelectedHero(const GuideCondition::GuidePath& path) {
    const auto hero = UserInfo::GetFighterDetail(path.GetTargetNumber("FighterInfoItem"));
    return hero && hero->enable ? hero : nullptr;
}

static const GuideCondition targetConditions[] = {
    {"MainTaskItem",
     [](const GuideCondition::GuidePath& path) {
         return UserInfo::mainTaskManager->taskMap().Contains(path.GetTargetNumber("MainTaskItem"));
     }},
    {"FreeDiamondDraw",
     [](const GuideCondition::GuidePath&) { return UserInfo::lotteryController->CanFreeDiamondDraw(); }},
    {"FighterToAdd",
     [](const GuideCondition::GuidePath&) {
         return HasFreeLineupSlot() && (FindHeroToAdd() || UserInfo::lotteryController->CanFreeDiamondDraw());
     }},
    {"EquipDetailBtn",
     [](const GuideCondition::GuidePath& path) {
         const auto hero = GetSelectedHero(path);
         const auto* slot = hero ? hero->curEquipMap.Find(path.GetTargetNumber("FighterEquipSlot")) : nullptr;
         // If the equipment has to be crafted first, the button has another function.
         return slot && (*slot)->AnyNewNotify() && (*slot)->inBagState == EquipInBagState::EnoughEquip;
     }},
    {"UpSkillBtn",
     [](const GuideCondition::GuidePath& path) {
         const auto hero = GetSelectedHero(path);
         // The tutorial points to the first skill in the list, which is the special skill.
         const auto* skill = hero ? hero->skillMap.Find(SkillSlotType::SpecialSkill) : nullptr;
         // While the skill points aren't loaded, recordUpdateSkillTime is 0.
         const bool hasSkillPoint = UserInfo::skillPoint() > 0 || UserInfo::recordUpdateSkillTime == 0;
         return skill && hasSkillPoint && !(*skill)->IsLock() && (*skill)->level < hero->level &&
                UserInfo::EnoughGold(GameFormula::GetSkillUpCost((*skill)->level));
     }},
    {"AddExpBtn",
     [](const GuideCondition::GuidePath&) {
         const bool hasExpPill = std::ranges::any_of(UserInfo::bagInfo, [](const auto& item) {
             return item.second->curNum > 0 && item.second->config && UseExpLogic::IsPill(*item.second->config);
         });
         return hasExpPill && FindHeroToLevelUp();
     }},
};
