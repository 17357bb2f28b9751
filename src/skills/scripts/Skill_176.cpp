#include "skills/ReactiveSkill.h"

// 道法自然: raises the caster's magical power, and may heal him over time when he is hurt.
class Skill_176 : public ReactiveSkill {
    void SkillInit() override {
        ReactiveSkill::SkillInit();
        FighterBattleAttribute& attributes = *m_actor->attribute;
        attributes.power_magical = RoundHalfEven((1 + ToPercent(A)) * static_cast<float>(attributes.power_magical));
        ShowMainOnceFighting();
    }
    float Chance() const override { return B; }
    BuffEntity* CreateBuff(Fighter* actor) override {
        const int heal = Truncate(C);
        const float seconds = D;
        return HealEachSecond(actor, heal, seconds, hit1);
    }
};
static const Registered<Skill_176> skill176(176);
