/*
 * The effect starts with the animation, but the damage waits for the launch and then strikes
 * everyone at once.
 */
#include "skills/BaseSkill.h"

// 天下无敌: hits all enemies.
class Skill_97 : public BaseSkill {
    void OnCastAnimaStart() override { ShowEffect(main, m_actor); }
    void OnCastAnimaLanuch() override {
        for (Fighter* enemy : GetAllEnemy()) PhysicalSkillHurtTarget(enemy, Level(A, B));
    }
};
static const Registered<Skill_97> skill97(97, CastAnimaType::SpecialAnima);
