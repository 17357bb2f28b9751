#include "skills/BaseSkill.h"

// 破阵环: hurts the enemies around the caster, knocks them back and lowers their magical armour.
class Skill_64 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = F;
        Blast(m_actor, radius, [this](Fighter* enemy) {
            const float seconds = E, distance = G;
            BeatBackTarget(enemy, distance);
            PhysicalSkillHurtTarget(enemy, Level(A, B));
            Weaken(enemy, FighterAttrEnum::Armor_magical, Level(C, D), seconds);
        });
    }
};
static const Registered<Skill_64> skill64(64);
