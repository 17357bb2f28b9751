#pragma once
#include <memory>
#include <vector>

#include "config/fighters/FighterAttrMap.h"
#include "config/fighters/FighterTraits.h"

struct FighterConfig;
struct SkillInfo;

enum class ValueChangeMethod { Set = 0, Increase = 1, Decrease = 2 };

// The attributes of one fighter in one battle. BattleInfo only contains templates: the battle clones one for each
// fighter, and skills and damage change the clone.
struct FighterBattleAttribute : FighterTraits {
    std::shared_ptr<SkillInfo> specialSkillInfo;
    std::vector<std::shared_ptr<SkillInfo>> normalSkillList;
    std::vector<int> startStageSkillSequence;
    std::vector<int> normalSkillSequence;
    int id = 0;  // id within the battle's set-up; for the player's heroes their server id
    int typeID = 0;
    int curStage = 0;
    bool isLord = false;
    int level = 0;
    int maxHp = 0;
    int curHp = 0;
    int power_physical = 0;
    int armor_physical = 0;
    int resisitance_physical = 0;
    int crit_physical = 0;
    int chuantou_physical = 0;
    int power_magical = 0;
    int armor_magical = 0;
    int resisitance_magical = 0;
    int crit_magical = 0;
    int chuantou_magical = 0;
    int dodge = 0;
    int hpRecovery_changeStage = 0;
    int suck_blood = 0;
    int skill_cd_reduce = 0;
    // Immunities: the number of effects that cause them, since several can overlap.
    int IsImmuneCrit = 0;
    int IsImmuneTaunt = 0;
    int IsImmuneSkill = 0;
    int IsImmuneStun = 0;
    int IsImmuneShift = 0;
    int IsImmuneFrozen = 0;
    int IsImmuneSilent = 0;
    int IsImmunePhysicalHurt = 0;
    int IsImmuneMagicalHurt = 0;
    int IsImmuneControl = 0;
    float healMulty = 1;
    float curAttackInterval = 0;
    float mana_suckPercent = 0;
    float ImmuneStunProb = 0;
    float ImmuneFrozenProb = 0;
    float ImmuneSilentProb = 0;
    float ImmuneControlProb = 0;
    float MinusFrozenTime = 0;

    virtual ~FighterBattleAttribute() = default;
    // Copies the attributes; the skills are shared.
    virtual std::shared_ptr<FighterBattleAttribute> Clone() const {
        return std::make_shared<FighterBattleAttribute>(*this);
    }

    static int ChangeValue(int target, ValueChangeMethod method, int value);
    static float ChangeValue(float target, ValueChangeMethod method, float value);
    // Health can exceed its maximum here. Attributes that fighters don't have are ignored and read as 0.
    void ChangeAttrByType(FighterAttrEnum attrType, ValueChangeMethod method, float value);
    int GetAttrValueByType(FighterAttrEnum attrType) const;

    // Creates the attributes from a hero's table row, for example for monsters in guard battles.
    static std::shared_ptr<FighterBattleAttribute> GetLocalAttr(const FighterConfig& config, int level, int star,
                                                                int stage, int skillLv);
    // Negative if a stands in front of b: shorter range first; if the ranges differ by at most 0.5, the higher
    // inFrontLineParam. This isn't a strict weak ordering, so sort with StableSort.
    static int PositionSort(const FighterBattleAttribute& a, const FighterBattleAttribute& b);
};

struct LordBattleAttribute : FighterBattleAttribute {
    int init_Mana = 0;
    float mana_recover_changeStage = 0;
    float mana_Increase = 0;  // seconds to regenerate one unit of mana
    float mana_kill_recovery = 0;
    int transformCd = 0;
    float transformDuration = 0;
    int curBeastTypeId = 1;
    int curBeastLevel = 5;
    int curHorseId = 1;
    // Unused: some servers send these skills, but battles take the lord's skills from the lineup.
    std::shared_ptr<SkillInfo> activeSkill1, activeSkill2, passiveSkill1, passiveSkill2;

    LordBattleAttribute() { isLord = true; }
    std::shared_ptr<FighterBattleAttribute> Clone() const override {
        return std::make_shared<LordBattleAttribute>(*this);
    }

    void ReduceManaIncrese(int reduceLv);
};
