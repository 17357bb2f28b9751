#include "skills/SustainedSkill.h"

// 朱雀神火: holy fire burns all enemies each second, for as long as he is the beast.
class Skill_73 : public SustainedSkill {
    void SkillInit() override {
        Listen(CustomEventType::Stage_Completed, &Skill_73::Rest);
        Listen(CustomEventType::Start_Fight, &Skill_73::GoOn);
    }
    void OnCastBegin() override {
        AddVolley(Endless, 1, [this] {
            if (pause) return;
            for (Fighter* enemy : GetAllEnemy()) DebuffHurtTarget(enemy, Level(A, B), hit1);
        });
    }
    void Deactive() override { StopVolley(); }
    void Rest() { pause = true; }
    void GoOn() { pause = false; }

    bool pause = false;  // between the stages
};
static const Registered<Skill_73> skill73(73, CastAnimaType::SpecialAnima);
