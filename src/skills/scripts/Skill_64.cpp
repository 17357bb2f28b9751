#include "skills/BaseSkill.h"

// 破阵环: throws back everybody around him and breaks their guard against magic.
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
