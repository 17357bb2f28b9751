#include "skills/BaseSkill.h"

// 铁壁: raises the caster's physical and magical armour for a while.
class Skill_1 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = E;
        const auto magical = static_cast<float>(Level(C, D));
        ShowEffect(main, m_actor);
        Strengthen(m_actor, FighterAttrEnum::Armor_physical, Level(A, B), seconds, hit1);
        AddAttrBuffToTarget(m_actor, FighterAttrEnum::Armor_magical, ValueChangeMethod::Increase, magical, {}, seconds);
    }
};
static const Registered<Skill_1> skill1(1, CastAnimaType::SpecialAnima);
