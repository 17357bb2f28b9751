/*
 * Turns the attributes of two fighters into whole numbers for damage, healing and life steal, and
 * rolls for dodges and critical hits. Percentages and crit chances are divided by the level of the
 * fighter who owns the attribute, so the same value counts for less as he rises. Both kinds of
 * skill damage end in one shared formula, while normal attacks have their own, with a dodge roll
 * first. Nothing is stored between calls.
 */
#include "battle/GameFormula.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "battle/FighterBattleAttribute.h"
#include "config/parameters/GameConfig.h"
#include "platform/base/Numbers.h"

static float CritMultiplier(bool isCrit) {
    return isCrit ? GameFormula::CritMul : GameFormula::NormalMul;
}

// Applies the target's resistance and the attacker's penetration to `strength`, the attack minus the armour.
static float ResistanceAfterPenetration(float resistance, float penetration, int64_t strength) {
    return (1 - resistance) * ((penetration + 1) * static_cast<float>(strength));
}

float GameFormula::AttrLv_2_Percent(int fighterLV, float attrLV) {
    return AttrLv_2_PercentDisplay(fighterLV, attrLV) / 100;
}

float GameFormula::AttrLv_2_PercentDisplay(int fighterLV, float attrLV) {
    // Level 0 would divide by zero. Otherwise 300 points at level 20 give 15, or the cap if that
    // is lower, and a negative value gives 0.
    if (fighterLV == 0) return 0;
    const auto maxAttributePercent = static_cast<float>(GameGlobalConfig::MaxAttrPercentNum());
    return std::max(0.0f, std::min(maxAttributePercent, attrLV / static_cast<float>(fighterLV)));
}

bool GameFormula::IsDodge(int fighterLV, float dodge) {
    return EngineUtils::ProbabilityHappen(AttrLv_2_Percent(fighterLV, dodge));
}

bool GameFormula::IsCrit(int level, int crit, bool isImmuneCrit) {
    if (isImmuneCrit || level == 0) return false;
    // Passes a whole number from 0 to 99, not a fraction as IsDodge does. The integer division
    // drops the remainder: 30 points at level 40 give 60 / 40 = 1. The 64-bit product keeps a
    // large value from overflowing.
    return EngineUtils::ProbabilityHappen(static_cast<int>(std::clamp<int64_t>(int64_t{2} * crit / level, 0, 99)));
}

int GameFormula::CaculteNormalAttackHurt(const FighterBattleAttribute& from, const FighterBattleAttribute& to,
                                         bool& isCrit, bool& isDodge) {
    // Set before the early return, so that a dodged attack doesn't leave the caller's old value in
    // isCrit.
    isCrit = false;
    isDodge = IsDodge(to.level, static_cast<float>(to.dodge));
    if (isDodge) return 0;
    isCrit = IsCrit(from.level, from.crit_physical, to.IsImmuneCrit);
    const float resistance = AttrLv_2_Percent(to.level, static_cast<float>(to.resisitance_physical));
    const float penetration = AttrLv_2_Percent(from.level, static_cast<float>(from.chuantou_physical));
    const int64_t strength = int64_t{from.power_physical} - to.armor_physical;
    // Power 500 against armour 100 leaves 400; with resistance 0.2 and penetration 0.1 that is 0.8
    // * 1.1 * 400 = 352, or 528 on a critical hit.
    return RoundHalfEven(
        std::max(static_cast<float>(MinHurt),
                 CritMultiplier(isCrit) * ResistanceAfterPenetration(resistance, penetration, strength)));
}

int GameFormula::CaculatePhysicalSkillHurt(const FighterBattleAttribute& from, int from_skillHurt,
                                           const FighterBattleAttribute& to, bool& isCrit) {
    isCrit = IsCrit(from.level, from.crit_physical, to.IsImmuneCrit);
    return CaculateSkillHurt(from.power_physical, from_skillHurt, to.armor_physical,
                             AttrLv_2_Percent(to.level, static_cast<float>(to.resisitance_physical)),
                             AttrLv_2_Percent(from.level, static_cast<float>(from.chuantou_physical)), 1, isCrit);
}

int GameFormula::CaculateMagicalSkillHurt(const FighterBattleAttribute& from, int from_skillHurt,
                                          const FighterBattleAttribute& to, bool& isCrit) {
    isCrit = IsCrit(from.level, from.crit_magical, to.IsImmuneCrit);
    return CaculateSkillHurt(from.power_magical, from_skillHurt, to.armor_magical,
                             AttrLv_2_Percent(to.level, static_cast<float>(to.resisitance_magical)),
                             AttrLv_2_Percent(from.level, static_cast<float>(from.chuantou_magical)), 1, isCrit);
}

int GameFormula::CaculateSkillHurt(int power, int skillHurt, int armor, float resisitance, float chuantouPercent,
                                   float professionParam, bool isCrit) {
    const int64_t strength = int64_t{power} + skillHurt - armor;
    // The minimum comes before the critical factor here, so the weakest critical hit is 1.5,
    // rounded to 2, where a normal attack gives 1.
    return RoundHalfEven(
        CritMultiplier(isCrit) *
        std::max(static_cast<float>(MinHurt),
                 ResistanceAfterPenetration(resisitance, chuantouPercent, strength) * professionParam));
}

int GameFormula::CaculateSkillHealNum(const FighterBattleAttribute& from, float healMagicalPercent, int healNum,
                                      const FighterBattleAttribute& to, bool& isCrit) {
    // A target's immunity to critical hits doesn't apply to heals, hence the fixed false.
    isCrit = IsCrit(from.level, from.crit_magical, false);
    const float heal = static_cast<float>(from.power_magical) * healMagicalPercent + static_cast<float>(healNum);
    // With 200 power, 0.5 and a healNum of 30 the heal is 130; at a healMulty of 1 a critical heal
    // gives 195.
    return RoundHalfEven(std::max(static_cast<float>(MinHurt), heal * to.healMulty) * CritMultiplier(isCrit));
}

int GameFormula::CaculateSuckNum(const FighterBattleAttribute& from, int normalHurtNum) {
    if (from.suck_blood < 1) return 0;
    return RoundHalfEven(AttrLv_2_Percent(from.level, static_cast<float>(from.suck_blood)) *
                         static_cast<float>(normalHurtNum));
}
