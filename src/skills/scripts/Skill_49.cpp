#include "skills/BaseSkill.h"

// 不灭军魂: revives every friend who dies while the caster is alive and able to cast.
class Skill_49 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        ListenToOwner(CustomEventType::Fighter_dead, &Skill_49::OnOwnDeath);
        Listen(CustomEventType::Fighter_deadAnimaEnd, &Skill_49::OnFallen);
    }
    void OnOwnDeath() { disable = true; }
    void OnFallen(Fighter* fallen) {
        if (disable || !m_actor->canCastSkill() || !IsFallenFriend(fallen)) return;
        const float healthFraction = ToPercent(static_cast<float>(Level(A, B)));
        if (ReviveTarget(fallen, healthFraction, main)) Active();
    }

    bool disable = false;  // set by the caster's first death; stays set if he is revived
};
static const Registered<Skill_49> skill49(49);
