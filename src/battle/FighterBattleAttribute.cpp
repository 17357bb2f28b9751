/*
 * Builds a fighter's attributes from its configuration and applies later changes to them.
 * FieldForAttribute links an attribute type to its integer member, which lets reading and writing
 * share one table; the two float attributes are handled separately. GetLocalAttr sums base values,
 * growth and suit bonuses as floats and then stores them through ChangeAttrByType, so its
 * conversions and limits apply there too.
 */
#include "battle/FighterBattleAttribute.h"

#include <cmath>

#include "battle/GameFormula.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/SuitConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Numbers.h"
#include "skills/SkillInfo.h"

using enum FighterAttrEnum;

// Returns the member that stores an integer attribute; null for other attributes.
static int FighterBattleAttribute::*FieldForAttribute(FighterAttrEnum type) {
    switch (type) {
        // Hp means the current health; the maximum has its own type, MaxHp.
        case Hp: return &FighterBattleAttribute::curHp;
        case Power_physical: return &FighterBattleAttribute::power_physical;
        case Armor_physical: return &FighterBattleAttribute::armor_physical;
        case Crit_physical: return &FighterBattleAttribute::crit_physical;
        case Resistance_physical: return &FighterBattleAttribute::resisitance_physical;
        case Chuantou_physical: return &FighterBattleAttribute::chuantou_physical;
        case Power_magical: return &FighterBattleAttribute::power_magical;
        case Armor_magical: return &FighterBattleAttribute::armor_magical;
        case Crit_magical: return &FighterBattleAttribute::crit_magical;
        case Resistance_magical: return &FighterBattleAttribute::resisitance_magical;
        case Chuantou_magical: return &FighterBattleAttribute::chuantou_magical;
        case Dodge: return &FighterBattleAttribute::dodge;
        case HpRecovery_changeStage: return &FighterBattleAttribute::hpRecovery_changeStage;
        case Skill_CD_Reduce: return &FighterBattleAttribute::skill_cd_reduce;
        case MaxHp: return &FighterBattleAttribute::maxHp;
        default: return nullptr;
    }
}

int FighterBattleAttribute::ChangeValue(int target, ValueChangeMethod method, int value) {
    switch (method) {
        // The leading 0.0 makes this a double calculation, so the sum itself can't overflow an
        // int.
        case ValueChangeMethod::Increase: return Truncate(0.0 + target + value);
        case ValueChangeMethod::Decrease: return Truncate(0.0 + target - value);
        default: return value;
    }
}

float FighterBattleAttribute::ChangeValue(float target, ValueChangeMethod method, float value) {
    switch (method) {
        case ValueChangeMethod::Increase: return target + value;
        case ValueChangeMethod::Decrease: return target - value;
        default: return value;
    }
}

void FighterBattleAttribute::ChangeAttrByType(FighterAttrEnum attrType, ValueChangeMethod method, float value) {
    if (const auto field = FieldForAttribute(attrType)) {
        // The amount loses its fraction before it is applied: an increase by 2.9 adds 2.
        this->*field = ChangeValue(this->*field, method, Truncate(value));
        // A lower maximum cuts the current health, but a higher one doesn't heal: 900 of 1000
        // becomes 800 when the maximum drops to 800.
        if (attrType == MaxHp) curHp = std::min(curHp, maxHp);
    } else if (attrType == HealMulty) {
        healMulty = ChangeValue(healMulty, method, value);
    } else if (attrType == AttackInterval) {
        curAttackInterval = ChangeValue(curAttackInterval, method, value);
        // Keeps the interval positive; only zero or less is replaced, so 0.05 would stay.
        if (curAttackInterval <= 0) curAttackInterval = 0.1f;
    }
}

int FighterBattleAttribute::GetAttrValueByType(FighterAttrEnum attrType) const {
    if (attrType == HealMulty) return Truncate(healMulty);
    if (attrType == AttackInterval) return Truncate(curAttackInterval);
    const auto field = FieldForAttribute(attrType);
    // HpRecovery_changeStage can be changed by type but reads as 0 here; its value is only in the
    // member.
    return field && attrType != HpRecovery_changeStage ? this->*field : 0;
}

std::shared_ptr<FighterBattleAttribute> FighterBattleAttribute::GetLocalAttr(const FighterConfig& config, int level,
                                                                             int star, int stage, int skillLv) {
    auto record = std::make_shared<FighterBattleAttribute>();
    // Assigns just the FighterTraits part; the other members keep their defaults until they are
    // set below.
    static_cast<FighterTraits&>(*record) = config;
    record->typeID = config.typeId;
    record->level = level;
    record->normalSkillSequence = config.normalSkillSequence;
    record->startStageSkillSequence = config.stageStartSkillSequence;

    // Ids from PassiveSkillID_Flag upwards are passive skills, which get no SkillInfo here.
    const auto isActiveSkill = [](int id) { return id < SkillConfig::PassiveSkillID_Flag; };
    if (config.specialSkillID != SkillConfig::NullSkillID && isActiveSkill(config.specialSkillID))
        record->specialSkillInfo =
            std::make_shared<SkillInfo>(config.specialSkillID, SkillSlotType::SpecialSkill, skillLv);
    if (config.normalSkill1ID != SkillConfig::NullSkillID) {  // without a first normal skill, the others are ignored
        int slot = static_cast<int>(SkillSlotType::NormalSkill_1);
        for (const int id : {config.normalSkill1ID, config.normalSkill2ID, config.normalSkill3ID}) {
            if (isActiveSkill(id))
                record->normalSkillList.push_back(
                    std::make_shared<SkillInfo>(id, static_cast<SkillSlotType>(slot), skillLv));
            // Counts skipped skills too, so each skill keeps the slot of its place in the
            // configuration: with a passive second skill, the third still gets the third slot.
            ++slot;
        }
    }

    // A copy, because growth and bonuses must not change the shared configuration.
    FighterAttrMap values = config.initAttrValueMap;
    const FighterStarConfig* starConfig = ConfigManager::starData.GetConfigByID(star);
    const float growRate = starConfig ? starConfig->growRate : 1;
    // Growth is rounded before the star's rate applies, and types without a base value are
    // ignored. At level 2 with a growth of 2.5 and a rate of 1.5, 2.5 rounds to the even 2, which
    // adds 3. Level 1 adds nothing.
    for (const auto& [type, grow] : config.growAttrValueMap)
        if (values.Contains(type))
            values[type] += growRate * static_cast<float>(RoundHalfEven(grow * static_cast<float>(level - 1)));
    // Stage 1 has no suit bonus; stage 3 adds those of the first two suits, as far as the list
    // goes.
    const int suitCount = std::min(stage - 1, static_cast<int>(config.stage_SuitList.size()));
    for (int i = 0; i < suitCount; ++i)
        if (const SuitConfig* suit = ConfigManager::suitData.GetConfigByID(config.stage_SuitList[i]))
            for (const auto& [type, bonus] : suit->suitAttrValueMap) values[type] += bonus;
    for (const auto& [type, value] : values) record->ChangeAttrByType(type, ValueChangeMethod::Set, value);
    // Hp has set only curHp, so the maximum must follow for the fighter to start with full health.
    record->maxHp = record->curHp;
    return record;
}

int FighterBattleAttribute::PositionSort(const FighterBattleAttribute& a, const FighterBattleAttribute& b) {
    // The tolerance makes ties that don't carry over: ranges 1.0 and 1.4 tie, 1.4 and 1.8 tie, but
    // 1.0 comes before 1.8.
    if (std::abs(a.attackRange - b.attackRange) > 0.5f) return a.attackRange < b.attackRange ? -1 : 1;
    return (b.inFrontLineParam > a.inFrontLineParam) - (b.inFrontLineParam < a.inFrontLineParam);
}

void LordBattleAttribute::ReduceManaIncrese(int reduceLv) {
    // mana_Increase is a time per unit, so a smaller value means faster mana: a share of 0.2 turns
    // 5 seconds into 4. Repeated calls multiply, and a negative level changes nothing.
    if (reduceLv >= 0) mana_Increase *= 1 - GameFormula::AttrLv_2_Percent(level, static_cast<float>(reduceLv));
}
