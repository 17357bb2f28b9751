#include "skills/BaseSkill.h"

// 枭姬弓腰: shoots three random enemies; double damage if the enemy's magical power is at least 1.5 times the caster's.
class Skill_155 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const auto ownMagicPower = static_cast<float>(m_actor->attribute->power_magical);
        for (Fighter* enemy : GetRandomEnemyWithCount(3)) {
            const int magicPower = enemy->attribute->power_magical;
            const bool doublesDamage = magicPower > 0 && static_cast<float>(magicPower) >= 1.5f * ownMagicPower;
            const int hurt = Level(A, B) * (doublesDamage ? 2 : 1);
            FlyEffectToTarget(main, enemy, [=, this](Fighter* target) { PhysicalSkillHurtTarget(target, hurt, hit1); });
        }
    }
};
static const Registered<Skill_155> skill155(155, CastAnimaType::SpecialAnima);
