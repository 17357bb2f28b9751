#include <algorithm>

#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"

// 偷天换日: he and his target exchange their fates: each gets the other's share of health. Then he heals himself.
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
    // Nobody dies of it.
    static void SetHealth(Fighter* fighter, float share) {
        FighterBattleAttribute& attribute = *fighter->attribute;
        const float health = std::clamp(share, 0.01f, 1.0f) * static_cast<float>(attribute.maxHp);
        attribute.curHp = std::max(1, RoundHalfEven(health));
        fighter->view->ShowHp();
    }
};
static const Registered<Skill_168> skill168(168, CastAnimaType::SpecialAnima);
