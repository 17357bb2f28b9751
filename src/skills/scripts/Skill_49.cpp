#include "skills/BaseSkill.h"

// 不灭军魂: as long as he stands and may cast, every fallen friend rises again.
class Skill_49 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        ListenToOwner(CustomEventType::Fighter_dead, &Skill_49::OnOwnDeath);
        Listen(CustomEventType::Fighter_deadAnimaEnd, &Skill_49::OnFallen);
    }
    void OnOwnDeath() { disable = true; }
    void OnFallen(Fighter* fallen) {
        if (disable || !m_actor->canCastSkill() || !IsFallenFriend(fallen)) return;
        const float health = ToPercent(static_cast<float>(Level(A, B)));
        if (ReviveTarget(fallen, health, main)) Active();
    }

    bool disable = false;  // for good, even if somebody brings him back
};
static const Registered<Skill_49> skill49(49);
