#include "skills/BaseSkill.h"

// 连珠箭: shoots a volley of arrows, mostly at ranged enemies. Their number grows with the number of enemies, and the
// cast lasts until the last one is shot.
class Skill_4 : public BaseSkill {
    static constexpr int MaxArrow = 7;
    static constexpr float interval = 0.1f;

    void OnCastAnimaLanuch() override {
        const int enemies = static_cast<int>(GetAllEnemy().size());
        arrowCnt = std::min(enemies + Truncate(C), MaxArrow);
        StartVolley(EndlessStrikes, interval, [this] { FireArrow(); });
    }
    void FireArrow() {
        Fighter* target = arrowCnt > 0 ? GetRandomEnemy(FighterAttackType::Range, 0.9f) : nullptr;
        if (!IsTargetValid(target)) {
            SearchNewTarget();  // ends the cast, since the fighter changes his state
            return;
        }
        --arrowCnt;
        FlyEffectToTarget(main, target, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
    void OnCastAnimaEnd() override {}
    void Deactive() override { StopVolley(); }

    int arrowCnt = 0;
};
static const Registered<Skill_4> skill4(4, CastAnimaType::SpecialAnima);
