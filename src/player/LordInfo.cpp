/*
 * Keeps the lord's level, attributes, skills, equipment and beasts, and announces changes through
 * events. UpdateInfo sets the initial data without events, and InitSkill must follow it to fill
 * the skill maps; later level changes go through UpdateLevel, which also unlocks beasts and opens
 * the level-up window. Attributes are computed from the tables and the current level, not adjusted
 * step by step. A piece of equipment calls back into the shared lord object to renew the equipment
 * totals before raising its own event.
 */
#include "player/LordInfo.h"

#include <algorithm>
#include <utility>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/ui/UIManager.h"
#include "config/ConfigManager.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "login/channel/ISdk.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "player/AttrPower.h"
#include "player/BeastInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/lord/LordLvUpWindow.h"
#include "skills/SkillInfo.h"

static const RedDot beastsToImprove(NotifyType::BeastInfoNotify,
                                    {CustomEventType::Change_LordInfo, CustomEventType::User_CurrencyNum_Change,
                                     CustomEventType::User_ItemNum_Change},
                                    [] { return UserInfo::lordInfo->GetNotifyNum(); });

void LordInfo::UpdateInfo(int typeId, int lv, int exp, BeastMap initBeastMap) {
    TypeId = typeId;
    config = ConfigManager::lordData.GetConfigByID(typeId);
    beastMap = std::move(initBeastMap);
    curExp = exp;
    level = 1;
    InitAttr();
    // Any level above 1 applies its growth here; true suppresses the level-up window and the
    // change events, as nothing was gained.
    UpdateLevel(lv, true);
    // Until InitSkill refills these, GetNewSkill finds nothing to unlock.
    allActiveSkillMap.Clear();
    allPassiveSkillMap.Clear();
}

void LordInfo::InitAttr() {
    curAttrMap = config ? config->initAttrValueMap : FighterAttrMap();
    curEquipAttrMap.Clear();
}

void LordInfo::UpdateLevel(int newLv, bool initLv) {
    if (newLv != level) {
        oldLv = std::exchange(level, newLv);
        if (config) {
            for (const auto& [attr, growth] : config->growAttrValueMap) {
                // Attributes with growth but no initial value are skipped. The result is set from
                // the initial value, not added to the current one.
                if (const float* initial = config->initAttrValueMap.Find(attr))
                    curAttrMap[attr] = *initial + static_cast<float>(LvGrow(growth, newLv));
            }
        }
        // Unlocked skills share the lord's level; those still locked get it in UnLockSkill.
        for (const auto& [typeId, skill] : activeSkillMap) skill->level = newLv;
        for (const auto& [typeId, skill] : passiveSkillMap) skill->level = newLv;
        if (!initLv) {
            if (oldLv < newLv) OnLevelUp();
            OnChange();
        }
    }
    // Also needed when the level is unchanged, as for a lord initialised at level 1.
    maxExp = ConfigManager::lordExpData.GetExpToNextLevel(level);
}

void LordInfo::OnLevelUp() {
    if (config) {
        for (const auto& [needLv, beast] : config->beastList) {
            // A jump from 9 to 12 unlocks beasts needing 10, 11 or 12; one needing 9 isn't touched
            // again.
            if (oldLv < needLv && needLv <= level) UnlockBeast(beast);
        }
    }
    UserInfo::SendInfoToSdk(U8ExtraGameData::TYPE_LEVEL_UP);
    EventManager::QueueSimpleEvent(CustomEventType::Lord_Level_Up, shared_from_this());
    ShowUpLv(oldLv, level);
}

// An attribute's growth since level 1. It is rounded once, so that it is the same after several level-ups as after the
// next login.
int LordInfo::LvGrow(float growValue, int newLv) {
    // A growth of 2.5 gives 5 at level 3; rounding per level would give 2 + 2 = 4.
    return RoundHalfEven(static_cast<float>(newLv - 1) * growValue);
}

void LordInfo::ChangeExp(int exp) {
    if (exp == curExp) return;
    curExp = exp;
    OnChange();
}

void LordInfo::OnChange() {
    EventManager::DispatchSimpleEvent(CustomEventType::Change_LordInfo, shared_from_this());
}

void LordInfo::UpdateStage(int newStage) {
    const int oldStage = std::exchange(stage, newStage);
    if (oldStage < newStage) EventManager::DispatchSimpleEvent(CustomEventType::Lord_Stage_Up, shared_from_this());
}

void LordInfo::UpdateEquipInfo() {
    curEquipAttrMap.Clear();
    for (const auto& [position, equip] : curEquipMap) {
        if (!equip->config) continue;
        for (const auto& [attr, growth] : equip->config->growAttrValueMap)
            curEquipAttrMap[attr] += equip->GetCurAttr(attr);
    }
}

int LordInfo::curPower() const {
    return RoundHalfEven(AttrPower(*this) + static_cast<float>(level) * 30);
}

void LordInfo::UnlockBeast(int typeId) {
    if (const auto* beast = beastMap.Find(typeId)) (*beast)->UpdateLv(1);
}

void LordInfo::BeastUpStage(int preTypeId, int curTypeId) {
    if (!beastMap.Contains(preTypeId)) return;
    BeastMap beasts;  // a new map, since replacing a key must not change the order of the beasts in windows
    // The beast object is kept and only its key changes, so pointers to it stay valid.
    for (const auto& [typeId, beast] : beastMap) beasts.Add(typeId == preTypeId ? curTypeId : typeId, beast);
    beastMap = std::move(beasts);
    DispatchEvent(LordInfoChange);
}

int LordInfo::GetNotifyNum() const {
    return static_cast<int>(std::count_if(beastMap.begin(), beastMap.end(), [](const auto& beast) {
        // A beast that can rise in both level and stage counts once.
        return beast.second->CanUpLv() || beast.second->CanUpStage();
    }));
}

// Computes the old maximum stamina, since the reply only has the new one: each level adds one point.
void LordInfo::ShowUpLv(int oldLv, int newLv) {
    LordLvUpInfo preInfo, curInfo;
    curInfo.lv = newLv;
    curInfo.strengthMax = UserInfo::strength->maxStrength();
    int beastId = 0;
    curInfo.anyNewBeast = config && config->AnyNewBeast(oldLv, newLv, beastId);
    // beastId is filled in by AnyNewBeast, so it is read only when that returned true.
    if (curInfo.anyNewBeast) curInfo.beastConfig = ConfigManager::beastConfig.GetConfigByID(beastId);
    preInfo.lv = oldLv;
    // A new maximum of 65 after rising from level 10 to 12 gives 65 + 10 - 12 = 63.
    preInfo.strengthMax = Truncate(static_cast<double>(curInfo.strengthMax) + oldLv - newLv);
    if (LordLvUpWindow* window = UIManager::GetLordLvUpWindow()) window->Show(preInfo, curInfo);
}

void LordInfo::InitSkill(const std::vector<int>& activeSkillIdList, const std::vector<int>& passiveSkillIdList) {
    allActiveSkillMap.Clear();
    allPassiveSkillMap.Clear();
    activeSkillMap.Clear();
    passiveSkillMap.Clear();
    if (!config) return;
    // First lists the skills of all stages in the table at level 0, then unlocks those named by
    // the ids; an id missing from the table is ignored.
    for (const auto& [skillStage, skills] : config->stageSkillMap) {
        for (const int id : skills.activeSkillId_List) AddSkillInfoToMap(id, 0, skillStage, allActiveSkillMap);
        for (const int id : skills.passiveSkillId_List) AddSkillInfoToMap(id, 0, skillStage, allPassiveSkillMap);
    }
    GetNewSkill(activeSkillIdList, true);
    GetNewSkill(passiveSkillIdList, false);
}

void LordInfo::AddSkillInfoToMap(int typeId, int lv, int stage, LordSkillMap& skillMap) {
    // A skill listed in several stages keeps the first one found.
    if (!skillMap.Contains(typeId)) skillMap.Add(typeId, std::make_shared<LordSkillInfo>(typeId, lv, stage));
}

void LordInfo::UnLockSkill(int typeId, int skillLv, LordSkillMap& skillMap, const LordSkillMap& allSkillMap) {
    const auto* skill = allSkillMap.Find(typeId);
    // Both maps share the same object, so the level also shows in the full list. When Add returns
    // false, the level is left as it is.
    if (skill && skillMap.Add(typeId, *skill)) (*skill)->level = skillLv;
}

void LordInfo::GetNewSkill(const std::vector<int>& idList, bool isActiveSkill) {
    for (const int id : idList) {
        if (isActiveSkill)
            UnLockSkill(id, level, activeSkillMap, allActiveSkillMap);
        else
            UnLockSkill(id, level, passiveSkillMap, allPassiveSkillMap);
    }
}

std::shared_ptr<SkillInfo> LordInfo::GetActiveSkillInfo(int typeId) const {
    const auto* skill = activeSkillMap.Find(typeId);
    return skill ? *skill : nullptr;
}

std::shared_ptr<SkillInfo> LordInfo::GetPassiveSkillInfo(int typeId) const {
    const auto* skill = passiveSkillMap.Find(typeId);
    return skill ? *skill : nullptr;
}

float LordEquipInfo::GetCurAttr(FighterAttrEnum attrType) const {
    // Proportional to the whole level: a growth of 3 at level 4 gives 12, and level 0 gives
    // nothing.
    return config ? config->growAttrValueMap.Get(attrType) * static_cast<float>(curLv) : 0;
}

void LordEquipInfo::UpdateLv(int newLv) {
    if (newLv == curLv) return;
    const int oldLv = std::exchange(curLv, newLv);
    // The totals are renewed before the event, so its listeners see the new attributes.
    UserInfo::lordInfo->UpdateEquipInfo();
    if (oldLv < newLv) EventManager::DispatchSimpleEvent(CustomEventType::Lord_Equip_UpLevel, shared_from_this());
}

void LordEquipInfo::UpdateStage(int newTypeId, int lv) {
    const LordEquipConfig* newConfig = ConfigManager::lordEquipData.GetConfigByID(newTypeId);
    // An unknown type leaves the current equipment and level untouched and raises no event.
    if (!newConfig) {
        Log::Error("错误的主公装备TypeID:" + std::to_string(newTypeId));
        return;
    }
    config = newConfig;
    curLv = lv;
    UserInfo::lordInfo->UpdateEquipInfo();
    EventManager::DispatchSimpleEvent(CustomEventType::Lord_Equip_UpStage, shared_from_this());
}

bool LordEquipInfo::StageLvEnough() const {
    return config && curLv >= config->levelToNextStage;
}

bool LordEquipInfo::AnyNewNotify() const {
    if (!config) return false;
    // Without a formula, the level alone decides.
    if (const auto* formula = ConfigManager::compoundFomularData.GetConfigByID(config->compoundFomularID)) {
        for (const CompoundMatInfo& mat : formula->matInfoList) {
            // Materials of type LordEquip aren't looked up in the bag; the first other one in
            // short supply settles the answer.
            if (mat.matType != CompoundMatType::LordEquip && !UserInfo::EnoughItemNum(mat.matID, mat.matCount))
                return false;
        }
    }
    return StageLvEnough();
}
