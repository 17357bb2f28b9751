#include "skills/SustainedSkill.h"

// 青龙甘霖: heals all friends every second while the lord is transformed into his beast.
class Skill_75 : public SustainedSkill {
    void OnCastBegin() override {
        const float powerFraction = C;
        const int heal = Level(A, B) + Share(powerFraction, m_actor->attribute->power_magical);
        CallEachSecond([this, heal] {
            for (Fighter* ally : GetAllFriend()) DirectHealTarget(ally, heal);
        });
    }
};
static const Registered<Skill_75> skill75(75, CastAnimaType::SpecialAnima);
