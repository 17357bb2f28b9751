#pragma once

struct FighterBattleAttribute;

// The formulas for damage, healing and growth. `from` is the attacker or healer, `to` the target. Critical hits and
// dodges are decided here.
class GameFormula {
public:
    static constexpr int MinHurt = 1;
    static constexpr float NormalMul = 1.0f;
    static constexpr float CritMul = 1.5f;

    // Converts an attribute value into its effect at a fighter's level: a fraction, or a percentage for display.
    static float AttrLv_2_Percent(int fighterLV, float attrLV);
    static float AttrLv_2_PercentDisplay(int fighterLV, float attrLV);

    static bool IsDodge(int fighterLV, float dodge);
    static bool IsCrit(int level, int crit, bool isImmuneCrit);

    // Returns 0 only if the target dodges.
    static int CaculteNormalAttackHurt(const FighterBattleAttribute& from, const FighterBattleAttribute& to,
                                       bool& isCrit, bool& isDodge);
    static int CaculatePhysicalSkillHurt(const FighterBattleAttribute& from, int from_skillHurt,
                                         const FighterBattleAttribute& to, bool& isCrit);
    static int CaculateMagicalSkillHurt(const FighterBattleAttribute& from, int from_skillHurt,
                                        const FighterBattleAttribute& to, bool& isCrit);
    static int CaculateSkillHurt(int power, int skillHurt, int armor, float resisitance, float chuantouPercent,
                                 float professionParam, bool isCrit);
    static int CaculateSkillHealNum(const FighterBattleAttribute& from, float healMagicalPercent, int healNum,
                                    const FighterBattleAttribute& to, bool& isCrit);
    static int CaculateSuckNum(const FighterBattleAttribute& from, int normalHurtNum);

    // Costs in gold.
    static int GetSkillUpCost(int curLv) { return curLv <= 40 ? curLv * 500 : curLv * 1000 - 20000; }
    static int LordEquipUpConsume(int upLv) { return upLv * 1000; }
};
