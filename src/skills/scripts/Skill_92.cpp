#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"

// 无双: raises the caster's maximum health and physical resistance for the whole battle.
class Skill_92 : public BaseSkill {
    void SkillInit() override {
        FighterBattleAttribute& attribute = *m_actor->attribute;
        attribute.maxHp += Level(A, B);
        attribute.curHp = attribute.maxHp;
        attribute.resisitance_physical += Level(C, D);
        m_actor->view->ShowHp();
    }
};
static const Registered<Skill_92> skill92(92, CastAnimaType::SpecialAnima);
