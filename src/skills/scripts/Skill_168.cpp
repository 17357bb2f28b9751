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
        const float ownHealthFraction = TargetCurHpPercent(m_actor), targetHealthFraction = TargetCurHpPercent(target);
        SetHealthFraction(m_actor, targetHealthFraction);
        SetHealthFraction(target, ownHealthFraction);
        SkillHealTarget(m_actor, 1, Level(A, B));
    }
    // Sets the health to a fraction of its maximum, at least to 1% and never to 0.
    static void SetHealthFraction(Fighter* fighter, float healthFraction) {
        FighterBattleAttribute& attribute = *fighter->attribute;
        const float health = std::clamp(healthFraction, 0.01f, 1.0f) * static_cast<float>(attribute.maxHp);
        attribute.curHp = std::max(1, RoundHalfEven(health));
        fighter->view->ShowHp();
    }
};
static const Registered<Skill_168> skill168(168, CastAnimaType::SpecialAnima);
