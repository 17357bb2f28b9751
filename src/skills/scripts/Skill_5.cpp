#include "skills/ChainSkill.h"

// 寒冰珠: a projectile that bounces between enemies, hurts and freezes them.
class Skill_5 : public ChainSkill {
    void SkillInit() override { outlivesActor = true; }
    void OnCastAnimaLanuch() override {
        const int maxHits = Truncate(C);
        StartChain(maxHits, [this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            FrozenTarget(enemy, 2, hit2);
        });
    }
};
static const Registered<Skill_5> skill5(5, CastAnimaType::SpecialAnima);
