#include "skills/BaseSkill.h"

// 仁德: gives each friend a shield that heals him by half of what it absorbs.
class Skill_103 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const auto heal = [](Fighter* shielded, int absorbed) { DirectHealTarget(shielded, absorbed / 2); };
        for (Fighter* ally : GetAllFriend()) AddSheildToTarget(ally, hit1, 5.7f, Level(A, B), HurtType::None, heal);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_103> skill103(103, CastAnimaType::SpecialAnima);
