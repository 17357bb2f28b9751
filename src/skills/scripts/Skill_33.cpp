#include "skills/BaseSkill.h"

// 回春: the weakest friend recovers second by second.
class Skill_33 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(main, GetWeakestFriend(), [this](Fighter* weakest) {
            const float seconds = C, percent = D;
            AddIntervalBuffToTarget(weakest, 1, hit1, seconds, [this, percent](Fighter* healed) {
                SkillHealTarget(healed, percent, Level(A, B));
            });
        });
    }
};
static const Registered<Skill_33> skill33(33);
