#include "skills/BaseSkill.h"

// 枭姬弓腰: shoots three random enemies; double damage if the enemy's magical power is at least 1.5 times the caster's.
class Skill_155 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const auto own = static_cast<float>(m_actor->attribute->power_magical);
        for (Fighter* enemy : GetRandomEnemyWithCount(3)) {
            const int magic = enemy->attribute->power_magical;
            const bool isDouble = magic > 0 && static_cast<float>(magic) >= 1.5f * own;
            const int hurt = Level(A, B) * (isDouble ? 2 : 1);
            FlyEffectToTarget(main, enemy, [=, this](Fighter* struck) { PhysicalSkillHurtTarget(struck, hurt, hit1); });
        }
    }
};
static const Registered<Skill_155> skill155(155, CastAnimaType::SpecialAnima);
