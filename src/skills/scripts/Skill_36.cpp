#include "skills/BaseSkill.h"

// 临危不乱: below 15% health the caster gets a shield that heals him by what it absorbs, up to twice in a battle.
class Skill_36 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_36::OnHurt); }
    void OnHurt() {
        if (triggerCnt == 0 || TargetCurHpPercent(m_actor) > 0.15f) return;
        --triggerCnt;
        const float seconds = C;
        Active();
        AddSheildToTarget(m_actor, main, seconds, Level(A, B), HurtType::None,
                          [](Fighter* actor, int absorbed) { DirectHealTarget(actor, absorbed); });
    }

    int triggerCnt = 2;
};
static const Registered<Skill_36> skill36(36, CastAnimaType::NormalAnima2);
