#include "skills/BaseSkill.h"

// 起死回生: revives the first friend who dies, once in a battle.
class Skill_56 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_deadAnimaEnd, &Skill_56::OnFallen); }
    void OnFallen(Fighter* fallen) {
        if (revivalCnt == 0 || !m_actor->canCastSkill() || !IsFallenFriend(fallen)) return;
        if (!ReviveTarget(fallen, ToPercent(LevelFraction(B, A)), main)) return;
        --revivalCnt;
        Active();
    }

    int revivalCnt = 1;
};
static const Registered<Skill_56> skill56(56, CastAnimaType::NormalAnima2);
