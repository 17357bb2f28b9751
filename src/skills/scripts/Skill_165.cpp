#include "skills/BaseSkill.h"

// 坚守: digs in. Both armours rise for a while, and his wounds close.
class Skill_165 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int armour = Level(A, B);
        const float seconds = E;
        AddBaseBuffToTarget(
            m_actor, main, seconds,
            [=](Fighter* actor) {
                actor->attribute->armor_physical += armour;
                actor->attribute->armor_magical += armour;
                ShowBuffText(actor, BuffTextType::DefenceIncrese);
            },
            [=](Fighter* actor) {
                actor->attribute->armor_physical -= armour;
                actor->attribute->armor_magical -= armour;
            });
        HealEachSecond(m_actor, Level(C, D), seconds);
    }
};
static const Registered<Skill_165> skill165(165, CastAnimaType::SpecialAnima);
