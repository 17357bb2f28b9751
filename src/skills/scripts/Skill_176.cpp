#include "skills/BaseSkill.h"

// 道法自然: his magic is stronger, and a blow may make his wounds close for a while.
class Skill_176 : public BaseSkill {
    void SkillInit() override {
        FighterBattleAttribute& own = *m_actor->attribute;
        own.power_magical = RoundHalfEven((1 + ToPercent(A)) * static_cast<float>(own.power_magical));
        ShowEffect(main, m_actor);
        ListenToOwner(CustomEventType::Fighter_underhurt, &Skill_176::OnHurt);
    }
    void OnHurt() {
        const float chance = B, seconds = D;
        if (isHealing || !ProbabilityHappen(chance)) return;
        AddIntervalBuffToTarget(
            m_actor, 1, hit1, seconds, [this](Fighter* actor) { DirectHealTarget(actor, Truncate(C)); },
            [this](Fighter*) { isHealing = true; }, [this](Fighter*) { isHealing = false; });
    }

    bool isHealing = false;
};
static const Registered<Skill_176> skill176(176);
