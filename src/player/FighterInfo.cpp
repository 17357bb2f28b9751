/*
 * Keeps a hero's server data and derives his attributes, power and red-dot count from it. The
 * upgrade methods store new data, recompute what depends on it and finish with OnChange, which
 * updates the power and tells listeners. The hero's own attributes and those from equipment are in
 * separate maps, so that the equipment totals can be rebuilt alone. Requests send the hero's id
 * and pass the reply to the caller's handler, without changing the hero themselves.
 */
#include "player/FighterInfo.h"

#include <algorithm>
#include <utility>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/FighterEquipConfig.h"
#include "config/items/SuitConfig.h"
#include "net/Net.h"
#include "platform/base/Numbers.h"
#include "player/AttrPower.h"
#include "player/EquipSlotInfo.h"
#include "player/UserInfo.h"

static const RedDot heroesToImprove(NotifyType::FighterInfoNotify,
                                    {CustomEventType::AddNewFighter, CustomEventType::BuyAllFighterSuccess,
                                     CustomEventType::EquipSlotState_Change, CustomEventType::User_ItemNum_Change,
                                     CustomEventType::Fighter_Stage_Up},
                                    [] {
                                        int count = 0;
                                        for (const auto& [typeId, fighter] : UserInfo::allFighterMap)
                                            count += fighter->GetNotifyNum();
                                        return count;
                                    });

// Keeps the existing slot and skill objects when a hero's data is received again, since an open window may refer to
// them.
static void KeepExistingSlots(EquipSlotMap& slots, const EquipSlotMap& previousSlots) {
    for (auto& [position, slot] : slots) {
        const auto* previousSlot = previousSlots.Find(position);
        // An old object is reused only for the same position and equipment type; otherwise the
        // received one stays in the map.
        if (!previousSlot || (*previousSlot)->equipTypeId != slot->equipTypeId) continue;
        (*previousSlot)->isFull = slot->isFull;
        (*previousSlot)->strengthLv = slot->strengthLv;
        // The map now points to the old object, which already has the received values. Its state
        // is updated last, once they are in place.
        slot = *previousSlot;
        slot->UpdateState();
    }
}

static void KeepExistingSlots(SkillMap& skills, const SkillMap& previousSkills) {
    for (auto& [slotType, skill] : skills) {
        const auto* previousSkill = previousSkills.Find(slotType);
        if (!previousSkill || (*previousSkill)->typeId != skill->typeId) continue;
        (*previousSkill)->level = skill->level;
        skill = *previousSkill;
    }
}

void FighterInfo::SetInfo(int newId, int lv, int newStar, int curStage, int exp, EquipSlotMap equipList,
                          SkillMap skills) {
    id = newId;
    star = newStar;
    starConfig = ConfigManager::starData.GetConfigByID(newStar);
    // Must run before curEquipMap is overwritten, since it takes the old objects from there; the
    // skills below follow the same order.
    KeepExistingSlots(equipList, curEquipMap);
    curEquipMap = std::move(equipList);
    stage = static_cast<FighterStage>(curStage);
    curExp = exp;
    KeepExistingSlots(skills, skillMap);
    skillMap = std::move(skills);
    enable = true;
    level = lv;
    UpdateAllAttr();
    UpdatePower();
}

void FighterInfo::UpdateLevel(int newLv) {
    // Set before the early return, so that a level 1 hero also gets his limit when UpdateAllAttr
    // passes the unchanged level.
    maxExp = ConfigManager::fighterExpData.GetExpToNextLevel(newLv);
    if (newLv == level) return;
    const int oldLv = std::exchange(level, newLv);
    for (const auto& [attr, growth] : configInfo->growAttrValueMap) {
        // Growth doesn't introduce attributes: one that neither the initial values nor a suit
        // bonus has supplied is skipped.
        if (curAttrMap.Contains(attr)) curAttrMap[attr] += LvGrow(growth, oldLv, newLv);
    }
    if (oldLv < newLv) EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Level_Up, shared_from_this());
    OnChange();
}

// The difference of the attribute's total growth at both levels. Only these totals are rounded, as on the server, so
// that several level-ups add the same as the next login.
float FighterInfo::LvGrow(float growValue, int oldLv, int newLv) const {
    const float growRate = starConfig ? starConfig->growRate : 1;
    // With a growth of 2.5 and a rate of 1, the totals at levels 1, 2 and 3 are 0, 2 and 5. Two
    // single level-ups add 2 and 3, the same 5 as one jump; rounding each step's 2.5 would give 4.
    const auto totalGrowth = [&](int lv) {
        return static_cast<float>(RoundHalfEven(static_cast<float>(lv - 1) * growValue * growRate));
    };
    return totalGrowth(newLv) - totalGrowth(oldLv);
}

void FighterInfo::ChangeExp(int exp) {
    curExp = exp;
    OnChange();
}

void FighterInfo::UpStar(int newStar) {
    if (newStar == star) return;
    starConfig = ConfigManager::starData.GetConfigByID(newStar);
    star = newStar;
    // The star's growth rate applies to all levels gained so far, so the attributes are rebuilt
    // from level 1 instead of adding a difference.
    UpdateAllAttr();
    OnChange();
}

void FighterInfo::UpStage(int newStage, EquipSlotMap equipList) {
    // The new stage has its own set of slots, so no old objects are carried over as in SetInfo.
    curEquipMap = std::move(equipList);
    stage = static_cast<FighterStage>(newStage);
    UpdateAllAttr();
    OnChange();
}

void FighterInfo::UpSkill(SkillSlotType slot, int typeId, int curLv) {
    const auto* skill = skillMap.Find(slot);
    if (!skill) return;
    if ((*skill)->typeId == typeId) (*skill)->level = curLv;
    OnChange();
}

void FighterInfo::PutOnEquip() {
    UpdateEquipInfo();
    EventManager::DispatchSimpleEvent(CustomEventType::Fighter_PutOn_Equip);
    OnChange();
}

void FighterInfo::OnChange() {
    UpdatePower();
    EventManager::DispatchSimpleEvent(CustomEventType::Change_FighterInfo, shared_from_this());
}

void FighterInfo::UpdatePower() {
    const int uniqueLv = GetSkillLv(SkillSlotType::UniqueSkill);
    // The unique skill replaces the special skill here instead of adding to it; the special one
    // counts while the unique one is locked.
    const int mainSkillLv = uniqueLv != 0 ? uniqueLv : GetSkillLv(SkillSlotType::SpecialSkill);
    const int normalSkillLvSum = GetSkillLv(SkillSlotType::NormalSkill_1) + GetSkillLv(SkillSlotType::NormalSkill_2) +
                                 GetSkillLv(SkillSlotType::NormalSkill_3);
    const float power = AttrPower(*this);
    // Main skill level 3 and normal levels 2, 2 and 1 add 30 + 30 = 60. The sum is rounded once,
    // at the end.
    m_battlePower =
        RoundHalfEven(power + static_cast<float>(mainSkillLv * 10) + static_cast<float>(normalSkillLvSum * 6));
    EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Power_Change);
}

int FighterInfo::GetSkillLv(SkillSlotType type) const {
    const auto* skill = skillMap.Find(type);
    return skill && (*skill)->IsAvailable() ? (*skill)->level : 0;
}

void FighterInfo::UpdateAllAttr() {
    const int curLevel = std::exchange(level, 1);  // the initial attributes are those of level 1
    InitAttr();
    // Suit bonuses go in before the growth, since UpdateLevel raises only attributes already in
    // the map.
    UpdateStage();
    UpdateLevel(curLevel);
    UpdateEquipInfo();
}

void FighterInfo::InitAttr() {
    curAttrMap = configInfo->initAttrValueMap;
    curEquipAttrMap.Clear();
}

// A hero keeps the bonus of the equipment suit of each stage that he has completed.
void FighterInfo::UpdateStage() {
    // Stage 4 gives 3 completed stages, so suits 0 to 2 count; stage 1 gives none. The list size
    // caps the number, so a stage beyond the table doesn't read past its end.
    const int completedStages =
        std::min(static_cast<int>(stage) - 1, static_cast<int>(configInfo->stage_SuitList.size()));
    for (int i = 0; i < completedStages; ++i) {
        const SuitConfig* suit = ConfigManager::suitData.GetConfigByID(configInfo->stage_SuitList[i]);
        if (!suit) continue;
        for (const auto& [attr, value] : suit->suitAttrValueMap) curAttrMap[attr] += value;
    }
}

void FighterInfo::UpdateEquipInfo() {
    // Starts from nothing, so repeated calls don't add the same equipment twice.
    curEquipAttrMap.Clear();
    for (const auto& [position, slot] : curEquipMap) {
        if (!slot->isFull || !slot->config) continue;
        for (const auto& [attr, value] : slot->config->attrValueMap) curEquipAttrMap[attr] += value;
    }
}

bool FighterInfo::CanUpStar() const {
    if (!enable || star >= FighterConfig::MaxStar || !starConfig) return false;
    // Summed in 64 bits, so that two large counts can't overflow an int.
    const int64_t stones = int64_t{UserInfo::GetItemNum(configInfo->soulStoneID)} + UserInfo::GetGeneralStoneNum();
    return stones >= starConfig->fighter2NextStar;
}

bool FighterInfo::EquipFull() const {
    if (!enable) return false;
    // True for an owned hero without any slots as well, since all_of accepts an empty range.
    return std::all_of(curEquipMap.begin(), curEquipMap.end(), [](const auto& slot) { return slot.second->isFull; });
}

bool FighterInfo::IsNeedPercent(FighterAttrEnum attr) {
    using enum FighterAttrEnum;
    constexpr FighterAttrEnum percentAttributes[] = {Crit_physical, Resistance_physical, Chuantou_physical,
                                                     Crit_magical,  Resistance_magical,  Chuantou_magical,
                                                     Dodge,         Suck_blood};
    return std::ranges::count(percentAttributes, attr) != 0;
}

bool FighterInfo::IsEnoughStoneToSummon(bool useGeneral) const {
    if (enable) return false;
    int64_t stones = UserInfo::GetItemNum(configInfo->soulStoneID);
    if (useGeneral) stones += UserInfo::GetGeneralStoneNum();
    return stones >= configInfo->soul2Fighter;
}

// An unowned hero counts as 1 when his own soul stones pay for the summons, with general stones
// left out; an owned hero counts his slots with news.
int FighterInfo::GetNotifyNum() const {
    if (!enable) return IsEnoughStoneToSummon(false) ? 1 : 0;
    return static_cast<int>(std::count_if(curEquipMap.begin(), curEquipMap.end(),
                                          [](const auto& slot) { return slot.second->AnyNewNotify(); }));
}

void FighterInfo::SendUpStarReq(bool useGeneral, Handler<> onEnd) {
    const auto onReply = [this, onEnd] {
        onEnd();  // called before the event, since its listeners (guides, red dots) need the updated window
        EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Star_Up, shared_from_this());
    };
    Net::Send(ActionType::FighterUpStar, {this, onReply},
              ActionParam().Int("fighterId", id).Byte("useGStone", useGeneral ? 1 : 0));
}

// Must be called on a hero held by a shared_ptr, since each slot is given one to him; otherwise
// shared_from_this throws. The reply marks empty slots, so the flag is inverted.
EquipSlotMap FighterInfo::ReadEquipSlots(const ActionResult& result) {
    EquipSlotMap slots;
    for (const ActionResult& slot : result.List("Children_1")) {
        const int position = slot.Short("position");
        slots.Add(position, std::make_shared<EquipSlotInfo>(slot.Short("equipTypeId"), slot.Short("fumoLv"),
                                                            shared_from_this(), !slot.Bool("empty"), position));
    }
    return slots;
}

void FighterInfo::SendUpStageReq(Handler<const FighterStageUp&> onEnd) {
    const auto onReply = [this, onEnd](ActionResult* result) {
        // As for the star, the caller's handler runs before the event, here with the states before
        // and after the stage-up.
        onEnd(result->Get<FighterStageUp>("stageUp"));
        EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Stage_Up, shared_from_this());
    };
    Net::Send(ActionType::FighterUpStage, {this, onReply}, ActionParam().Int("fighterID", id));
}

void FighterInfo::SendUpSkillReq(SkillSlotType slot, Handler<> onEnd) {
    Net::Send(ActionType::FighterUpSkill, onEnd,
              ActionParam().Int("fighterId", id).Short("skillSlot", static_cast<int>(slot)));
}
