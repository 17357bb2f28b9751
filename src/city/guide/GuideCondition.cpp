#include "city/guide/GuideCondition.h"

#include <algorithm>
#include <iterator>
#include <map>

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

static Conditions& All() {
    static Conditions lessons;
    return lessons;
}

static std::string_view WithoutNumber(std::string_view name) {
    return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

GuideCondition::GuideCondition(std::string object, bool (*makesSense)(const GuidePath&)) {
    All().emplace(std::move(object), makesSense);
}

int GuideCondition::GuidePath::Number(std::string_view object) const {
    for (const GuideInfo* step : steps) {
        const std::string_view name = step->targetName;
        if (WithoutNumber(name) == object) return ParseInt(name.substr(object.size())).value_or(0);
    }
    return 0;
}

bool GuideCondition::IsClosing(const GuideInfo& step) {
    return step.targetName.ends_with("CloseBtn");
}

bool GuideCondition::IsNews(const GuideInfo& step) {
    return step.targetName.empty();
}

GuideCondition::Steps GuideCondition::Sensible(const Steps& steps) {
    Steps sensible;
    GuidePath way;
    bool isPassedOver = false;  // true if the steps to the previous target were skipped
    for (const GuideInfo* step : steps) {
        if (isPassedOver && way.steps.empty() && IsClosing(*step))
            continue;  // the window that this step would close was never opened
        way.steps.push_back(step);
        const auto lesson = All().find(WithoutNumber(step->targetName));
        if (lesson == All().end()) continue;
        isPassedOver = !lesson->second(way);
        std::ranges::copy_if(way.steps, std::back_inserter(sensible),
                             [&](const GuideInfo* each) { return !isPassedOver || IsNews(*each); });
        way.steps.clear();
    }
    if (!isPassedOver) sensible.insert(sensible.end(), way.steps.begin(), way.steps.end());
    return sensible;
}

// Returns the hero with the highest level among those whom pills can raise; null if all have reached the lord's level.
static std::shared_ptr<FighterInfo> HeroBehind() {
    std::shared_ptr<FighterInfo> behind;
    for (const auto& hero : UserInfo::enableFighterList) {
        if (hero->level < UserInfo::lordInfo->level && (!behind || hero->level > behind->level)) behind = hero;
    }
    return behind;
}

std::string GuideCondition::TargetOf(const GuideInfo& step) {
    if (step.targetName != "FighterBehind") return step.targetName;
    const auto hero = HeroBehind();
    return hero ? "FighterInfoItem" + std::to_string(hero->configInfo->typeId) : "";
}

// Returns the hero that these steps select in the list of heroes, or null if the player doesn't own him.
static std::shared_ptr<FighterInfo> HeroOn(const GuideCondition::GuidePath& way) {
    const auto hero = UserInfo::GetFighterDetail(way.Number("FighterInfoItem"));
    return hero && hero->enable ? hero : nullptr;
}

static const GuideCondition lessons[] = {
    {"MainTaskItem",
     [](const GuideCondition::GuidePath& way) {
         return UserInfo::mainTaskManager->taskMap().Contains(way.Number("MainTaskItem"));
     }},
    {"FreeDiamondDraw",
     [](const GuideCondition::GuidePath&) { return UserInfo::lotteryController->CanFreeDiamondDraw(); }},
    {"FighterBriefItem",
     [](const GuideCondition::GuidePath& way) {
         const auto hero = UserInfo::GetFighterDetail(way.Number("FighterBriefItem"));
         const auto& lineup = UserInfo::pveZhenRong->shangzhenFighterList;
         const bool comes = hero && (hero->enable || UserInfo::lotteryController->CanFreeDiamondDraw());
         return comes && lineup.size() < ZhenRongInfo::MaxInZhenFighter && std::ranges::count(lineup, hero) == 0;
     }},
    {"EquipDetailBtn",
     [](const GuideCondition::GuidePath& way) {
         const auto hero = HeroOn(way);
         const auto* slot = hero ? hero->curEquipMap.Find(way.Number("FighterEquipSlot")) : nullptr;
         return slot && (*slot)->AnyNewNotify();
     }},
    {"UpSkillBtn",
     [](const GuideCondition::GuidePath& way) {
         const auto hero = HeroOn(way);
         // The tutorial points to the first skill in the list, which is the special skill.
         const auto* skill = hero ? hero->skillMap.Find(SkillSlotType::SpecialSkill) : nullptr;
         // While the skill points aren't loaded, recordUpdateSkillTime is 0.
         const bool hasPoint = UserInfo::skillPoint() > 0 || UserInfo::recordUpdateSkillTime == 0;
         return skill && hasPoint && !(*skill)->IsLock() && (*skill)->level < hero->level &&
                UserInfo::EnoughGold(GameFormula::GetSkillUpCost((*skill)->level));
     }},
    {"AddExpBtn",
     [](const GuideCondition::GuidePath&) {
         const bool hasPill = std::ranges::any_of(UserInfo::bagInfo, [](const auto& item) {
             return item.second->curNum > 0 && item.second->config && UseExpLogic::IsPill(*item.second->config);
         });
         return hasPill && HeroBehind();
     }},
};
