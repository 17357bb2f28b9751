#include "skills/BouncingSkill.h"

// 长袖善舞: long sleeves fly from enemy to enemy, and each blow is harder than the last.
class Skill_169 : public BouncingSkill {
    void OnCastAnimaLanuch() override {
        const int hops = Truncate(D);
        Bounce(hops, [this, hurt = Level(A, B)](Fighter* enemy) mutable {
            const float growth = C;
            PhysicalSkillHurtTarget(enemy, hurt, hit1);
            hurt += Share(growth, hurt);
        });
    }
};
static const Registered<Skill_169> skill169(169, CastAnimaType::SpecialAnima);
