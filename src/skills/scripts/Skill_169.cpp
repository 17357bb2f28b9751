#include "skills/ChainSkill.h"

// 长袖善舞: a projectile that bounces between enemies; each hit is harder than the one before.
class Skill_169 : public ChainSkill {
    void OnCastAnimaLanuch() override {
        const int maxHits = Truncate(D);
        StartChain(maxHits, [this, hurt = Level(A, B)](Fighter* enemy) mutable {
            const float growth = C;
            PhysicalSkillHurtTarget(enemy, hurt, hit1);
            hurt += Share(growth, hurt);
        });
    }
};
static const Registered<Skill_169> skill169(169, CastAnimaType::SpecialAnima);
