#include "skills/BaseSkill.h"

// 定军山: shoots the enemy with the most health. The damage grows with the ratio of his health to the caster's, and is
// higher if the caster's bond with certain heroes is active.
class Skill_181 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Fighter* healthiest = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Hp, SortType::Max);
        FlyEffectToTarget(main, healthiest, [this](Fighter* enemy) { Strike(enemy); });
    }
    void Strike(Fighter* enemy) {
        const double growth = C, bondBonusFraction = ToPercent(E);
        const int bond = Truncate(D);
        const int ownHealth = m_actor->attribute->curHp, enemyHealth = enemy->attribute->curHp;
        const int enemyToOwnHealthRatio =
            IsTargetValid(m_actor) && ownHealth > 0 && enemyHealth > ownHealth ? enemyHealth / ownHealth : 0;
        const double hurt = Level(A, B);
        int64_t amount = Level(A, B);
        amount += RoundHalfEven(growth * enemyToOwnHealthRatio * hurt);
        if (IsTargetHaveJiban(m_actor, bond)) amount += RoundHalfEven(bondBonusFraction * static_cast<double>(amount));
        PhysicalSkillHurtTarget(enemy, Truncate(static_cast<double>(amount)), hit1);
    }
};
static const Registered<Skill_181> skill181(181, CastAnimaType::SpecialAnima);
