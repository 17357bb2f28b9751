#include "skills/SustainedSkill.h"

// 朱雀神火: burns all enemies every second while the lord is transformed into his beast.
class Skill_73 : public SustainedSkill {
    void OnCastBegin() override {
        CallEachSecond([this] {
            for (Fighter* enemy : GetAllEnemy()) DebuffHurtTarget(enemy, Level(A, B), hit1);
        });
    }
};
static const Registered<Skill_73> skill73(73, CastAnimaType::SpecialAnima);
