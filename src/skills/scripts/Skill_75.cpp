#include "skills/SustainedSkill.h"

// 青龙甘霖: sweet rain heals his side each second, for as long as he is the beast.
class Skill_75 : public SustainedSkill {
    void OnCastBegin() override {
        const float share = C;
        const int heal = Level(A, B) + Share(share, m_actor->attribute->power_magical);
        EachSecond([this, heal] {
            for (Fighter* ally : GetAllFriend()) DirectHealTarget(ally, heal);
        });
    }
};
static const Registered<Skill_75> skill75(75, CastAnimaType::SpecialAnima);
