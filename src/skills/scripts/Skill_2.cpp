#include "skills/BaseSkill.h"

// 挑战: taunts all enemies. Also raises the caster's physical and magical armour for the whole battle.
class Skill_2 : public BaseSkill {
    void SkillInit() override {
        m_actor->attribute->armor_physical += Level(A, B);
        m_actor->attribute->armor_magical += Level(C, D);
    }
    void OnCastAnimaLanuch() override {
        Blast(m_actor, UnlimitedRadius, [this](Fighter* enemy) { TauntTarget(enemy); });
    }
};
static const Registered<Skill_2> skill2(2, CastAnimaType::NormalAnima2);
