#include "skills/BaseSkill.h"

// 铁壁: raises his shield, and both armours rise for a while.
class Skill_1 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int physical = Level(A, B), magical = Level(C, D);
        const float seconds = E;
        ShowEffect(main, m_actor);
        AddBaseBuffToTarget(
            m_actor, hit1, seconds,
            [=](Fighter* actor) {
                ShowBuffText(actor, BuffTextType::DefenceIncrese);
                actor->attribute->armor_physical += physical;
                actor->attribute->armor_magical += magical;
            },
            [=](Fighter* actor) {
                actor->attribute->armor_physical -= physical;
                actor->attribute->armor_magical -= magical;
            });
    }
};
static const Registered<Skill_1> skill1(1, CastAnimaType::SpecialAnima);
