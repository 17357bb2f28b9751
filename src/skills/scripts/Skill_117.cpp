#include "skills/BaseSkill.h"

// 锦囊: heals the most wounded friend.
class Skill_117 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestFriend(), [this](Fighter* wounded) {
            const float percent = C;
            SkillHealTarget(wounded, percent, Level(A, B));
        });
    }
};
static const Registered<Skill_117> skill117(117, CastAnimaType::SpecialAnima);
