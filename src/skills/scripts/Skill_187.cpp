#include "skills/LightningSkill.h"

// 五雷正法: lightning strikes random enemies three times, or five times if the caster's bond with certain heroes is
// active.
class Skill_187 : public LightningSkill {
    void OnCastAnimaLanuch() override {
        const int bond = Truncate(C);
        StrikeRandomEnemies(IsTargetHaveJiban(m_actor, bond) ? 5 : 3);
    }
};
static const Registered<Skill_187> skill187(187, CastAnimaType::NormalAnima2);
