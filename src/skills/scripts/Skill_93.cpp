#include "skills/BaseSkill.h"

// 聚气: restores some mana of the caster's lord.
class Skill_93 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        ShowEffect(main, m_actor, [this] {
            const float mana = A;
            RecoverMagic(mana);
        });
    }
};
static const Registered<Skill_93> skill93(93);
