#include "skills/BaseSkill.h"

// 坚守: raises the caster's physical and magical armour and heals him over time.
class Skill_165 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int armour = Level(A, B);
        const float seconds = E;
        Strengthen(m_actor, FighterAttrEnum::Armor_physical, armour, seconds, main);
        AddAttrBuffToTarget(m_actor, FighterAttrEnum::Armor_magical, ValueChangeMethod::Increase,
                            static_cast<float>(armour), {}, seconds);
        HealEachSecond(m_actor, Level(C, D), seconds);
    }
};
static const Registered<Skill_165> skill165(165, CastAnimaType::SpecialAnima);
