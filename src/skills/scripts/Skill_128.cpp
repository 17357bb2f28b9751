/*
 * Works at initialisation instead of in a cast, and only if the owner's attributes are a
 * LordBattleAttribute.
 */
#include "skills/BaseSkill.h"

// 龙脉: raises the lord's mana regeneration.
class Skill_128 : public BaseSkill {
    void SkillInit() override {
        if (auto* lord = dynamic_cast<LordBattleAttribute*>(m_actor->attribute.get()))
            lord->ReduceManaIncrese(Level(A, B));
    }
};
static const Registered<Skill_128> skill128(128, CastAnimaType::SpecialAnima);
