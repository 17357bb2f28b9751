/*
 * The combo hits deal the damage, each computed afresh from current attributes; the launch only
 * shows an effect.
 */
#include "battle/GameFormula.h"
#include "skills/BaseSkill.h"

// 方天画戟: hits all enemies three times; the last hit lowers their physical armour.
class Skill_68 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        if (const Fighter* nearest = GetNearestEnemy(); IsTargetValid(nearest)) ShowEffect(main, nearest);
    }
    void OnComboHit(int number) override {
        const float seconds = E;
        for (Fighter* enemy : GetAllEnemy()) {
            bool isCrit = false;
            const int hurt =
                GameFormula::CaculatePhysicalSkillHurt(*m_actor->attribute, Level(A, B), *enemy->attribute, isCrit);
            // Three hits share one skill's damage, rounded down: 100 gives 33 a hit, 99 in all.
            DebuffHurtTarget(enemy, hurt / 3);
            // Weakening after the damage leaves this hit at the old armour.
            if (number == 2) Weaken(enemy, FighterAttrEnum::Armor_physical, Level(C, D), seconds, hit1);
        }
    }
};
static const Registered<Skill_68> skill68(68, CastAnimaType::SpecialAnima);
