#include "skills/BaseSkill.h"

// 冰河: may freeze each enemy and the enemy lord's mana, and always does if the caster's bond with certain heroes is
// active.
class Skill_148 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const auto seconds = static_cast<float>(Level(A, B));
        const Fighter* nearest = GetNearestEnemy();
        if (!nearest) return;
        ShowEffect(main, nearest);
        for (Fighter* enemy : GetAllEnemy())
            if (FreezeSucceeds()) FrozenTarget(enemy, seconds, hit1);
        if (FreezeSucceeds()) FrozenEnemyMagic(seconds);
    }
    bool FreezeSucceeds() const {
        const float chance = C;
        const int bond = Truncate(D);
        return IsTargetHaveJiban(m_actor, bond) || ProbabilityHappen(chance);
    }
};
static const Registered<Skill_148> skill148(148, CastAnimaType::SpecialAnima);
