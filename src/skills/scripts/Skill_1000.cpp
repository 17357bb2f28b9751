#include "skills/lord/LordSkill.h"

// 青龙吟: hurts and freezes the farthest enemy. The player can't choose another target; a tap on this enemy only casts
// the skill without waiting.
class Skill_1000 : public LordPointSkill {
    FighterList StartChooseTarget() override {
        farthest = GetFarthestEnemy();
        return farthest ? FighterList{farthest} : FighterList();
    }
    void AutoCast() override { pointTarget = farthest; }
    Fighter* ExpectedTarget() const override { return farthest; }
    void OnOutFromSpeciaScene() override {
        ShowEffect(hit3, m_actor);
        PointEffectAtTarget(hit1, pointTarget, [this](Fighter* target) {
            const float seconds = C;
            MagicalSkillHurtTarget(target, Level(A, B));
            FrozenTarget(target, seconds, hit2);
        });
    }

    Fighter* farthest = nullptr;
};
static const Registered<Skill_1000> skill1000(1000);
