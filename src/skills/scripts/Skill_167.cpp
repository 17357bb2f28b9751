#include "skills/HaloSkill.h"

// 知音: an aura that raises the magical resistance of all friends, who may also resist magic damage completely.
class Skill_167 : public AttrHalo<&FighterBattleAttribute::resisitance_magical, BuffTextType::DefenceIncrese> {
    void SkillInit() override { Listen(CustomEventType::Fighter_underhurt, &Skill_167::OnHurt); }
    void OnHurt(HurtEventBody& hurt) {
        const float chance = C;
        Fighter* victim = FighterOfEvent(hurt);
        if (hurt.hurtType != HurtType::MagicSkillHurt || !IsAffected(victim) || !ProbabilityHappen(chance)) return;
        hurt.hurtNum = 0;
        ShowBuffText(victim, BuffTextType::Immune);
    }
};
static const Registered<Skill_167> skill167(167);
