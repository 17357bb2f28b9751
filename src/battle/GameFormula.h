#pragma once

struct FighterBattleAttribute;

// The formulas of battles and of growth. `from` strikes or heals, `to` receives; crits and dodges are drawn here.
class GameFormula {
public:
    static constexpr int MinHurt = 1;
    static constexpr float NormalMul = 1.0f;
    static constexpr float CritMul = 1.5f;

    // What an attribute's level is worth at a fighter's level: a fraction, and the same in percent.
    static float AttrLv_2_Percent(int fighterLV, float attrLV);
    static float AttrLv_2_PercentDisplay(int fighterLV, float attrLV);

    static bool IsDodge(int fighterLV, float dodge);
    static bool IsCrit(int level, int crit, bool isImmuneCrit);

    // Only a dodge gives 0.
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

    // In gold.
    static int GetSkillUpCost(int curLv) { return curLv <= 40 ? curLv * 500 : curLv * 1000 - 20000; }
    static int LordEquipUpConsume(int upLv) { return upLv * 1000; }
};
