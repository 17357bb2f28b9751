#include <algorithm>

#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"

// 偷天换日: swaps the health percentages of caster and target, then heals the caster.
class Skill_168 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && m_actor->IsTargetValid(); }
    void OnCastAnimaLanuch() override {
        Fighter* target = m_actor->target;
        if (!IsTargetValid(target)) return;
        ShowEffect(main, m_actor);
        ShowEffect(hit1, target);
        const float own = TargetCurHpPercent(m_actor), other = TargetCurHpPercent(target);
        SetHealth(m_actor, other);
        SetHealth(target, own);
        SkillHealTarget(m_actor, 1, Level(A, B));
    }
    // Sets the health to a fraction of its maximum, at least to 1% and never to 0.
    static void SetHealth(Fighter* fighter, float share) {
        FighterBattleAttribute& attribute = *fighter->attribute;
        const float health = std::clamp(share, 0.01f, 1.0f) * static_cast<float>(attribute.maxHp);
        attribute.curHp = std::max(1, RoundHalfEven(health));
        fighter->view->ShowHp();
    }
};
static const Registered<Skill_168> skill168(168, CastAnimaType::SpecialAnima);
