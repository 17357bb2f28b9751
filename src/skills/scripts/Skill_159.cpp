#include "skills/BaseSkill.h"

// 纳气: restores some mana of the caster's lord.
class Skill_159 : public BaseSkill {
    void OnCastAnimaLanuch() override { RecoverMagic(A + B * static_cast<float>(level())); }
};
static const Registered<Skill_159> skill159(159);
