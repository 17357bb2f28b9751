#include "skills/BaseSkill.h"

// 鸦雀无声: silences all enemies, longer if the caster's bond with certain heroes is active.
class Skill_175 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int bond = Truncate(C);
        const float seconds = static_cast<float>(Level(A, B)) + (IsTargetHaveJiban(m_actor, bond) ? D : 0);
        for (Fighter* enemy : GetAllEnemy()) Silence(enemy, seconds, main);
    }
};
static const Registered<Skill_175> skill175(175, CastAnimaType::NormalAnima2);
