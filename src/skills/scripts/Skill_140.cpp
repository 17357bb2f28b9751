#include "skills/ReactiveSkill.h"

// 毒计: the caster's normal attacks may poison their target, one enemy at a time.
class Skill_140 : public ReactiveSkill {
    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI*) override {
        BaseSkill::Init(actor, std::move(data), nullptr);  // null: the skill has no button
    }
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_140::OnTriggered); }
    BuffEntity* CreateBuff(Fighter* target) override {
        const float healthFraction = B, seconds = C;
        const int hurt = RoundHalfEven(healthFraction * static_cast<float>(target->attribute->maxHp));
        return HurtEachSecond(target, hurt, seconds, main);
    }
};
static const Registered<Skill_140> skill140(140);
