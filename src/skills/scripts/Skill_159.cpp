#include "skills/BaseSkill.h"

// 纳气: restores some of his lord's mana.
class Skill_159 : public BaseSkill {
    void OnCastAnimaLanuch() override { RecoverMagic(A + B * static_cast<float>(level())); }
};
static const Registered<Skill_159> skill159(159);
