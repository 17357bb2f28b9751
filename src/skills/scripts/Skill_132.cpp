#include "skills/BaseSkill.h"

// 并肩作战: the bond hardens his armour.
class Skill_132 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::armor_physical, A);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_132> skill132(132);
