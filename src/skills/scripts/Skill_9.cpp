#include "skills/BaseSkill.h"

// 淬毒: the caster's normal attacks poison their target with a given chance. A passive skill without a button.
class Skill_9 : public BaseSkill {
public:
    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI*) override {
        BaseSkill::Init(actor, std::move(data), nullptr);
    }

private:
    void SkillInit() override {
        const float powerFraction = D;
        hurt = Level(A, B) + RoundHalfEven(powerFraction * static_cast<float>(m_actor->attribute->power_magical));
        ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_9::OnStrike);
    }
    void OnStrike(Fighter* target) {
        const float seconds = C, chance = E;
        if (ProbabilityHappen(chance)) HurtEachSecond(target, hurt, seconds, main);
    }

    int hurt = 0;
};
static const Registered<Skill_9> skill9(9, CastAnimaType::SpecialAnima);
