#include "skills/BaseSkill.h"

// 青囊妙手: heals the most wounded friend.
class Skill_85 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestFriend(), [this](Fighter* wounded) {
            const float percent = C;
            SkillHealTarget(wounded, percent, Level(A, B));
        });
    }
};
static const Registered<Skill_85> skill85(85, CastAnimaType::SpecialAnima);
