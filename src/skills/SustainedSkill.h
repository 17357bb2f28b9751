#pragma once
#include "skills/BaseSkill.h"

// A skill of the lord's beast that lasts as long as he is transformed, without a clip of its own: it begins with
// OnCastBegin and ends with Deactive. Its main effect is shown for as long.
class SustainedSkill : public BaseSkill {
public:
    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) override {
        BaseSkill::Init(actor, std::move(data), ui);
        Listen(CustomEventType::Stage_Completed, &SustainedSkill::Rest);
        Listen(CustomEventType::Start_Fight, &SustainedSkill::GoOn);
    }
    bool StartAct() override {
        KeepWhileCasting(ShowEffect(main, m_actor));
        CastBegin();
        return true;
    }

protected:
    // At once and then every second while it lasts, but not between the stages.
    void EachSecond(Action act) {
        AddVolley(Endless, 1, [this, act = std::move(act)] {
            if (!pause) act();
        });
    }
    void Deactive() override { StopVolley(); }

private:
    void Rest() { pause = true; }
    void GoOn() { pause = false; }

    bool pause = false;
};
