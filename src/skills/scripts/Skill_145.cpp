#include "skills/BaseSkill.h"

// 温酒斩将: raises the caster's physical power and armour; his normal attacks may kill at once. For one particular hero
// it also adds resistance to crowd control.
class Skill_145 : public BaseSkill {
    void SkillInit() override {
        IncreaseAttribute(&FighterBattleAttribute::power_physical, A);
        IncreaseAttribute(&FighterBattleAttribute::armor_physical, B);
        ShowMainOnceFighting();
        const int preferredFighterType = Truncate(D);
        const float immunity = ToPercent(E);
        if (m_actor->attribute->typeID == preferredFighterType) AddImmuneProb(m_actor, immunity);
        ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_145::OnStrike);
    }
    void OnStrike(Fighter* target) {
        const float chance = C;
        if (ProbabilityHappen(chance)) KillTarget(target);
    }
};
static const Registered<Skill_145> skill145(145);
