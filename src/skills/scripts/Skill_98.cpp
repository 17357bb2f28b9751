#include "battle/flow/BattleManager.h"
#include "skills/InvulnerableSkill.h"

// 火中取栗: the caster is immune to damage from other fighters, but takes damage every second. Each stage of
// the battle adds the same damage again.
class Skill_98 : public InvulnerableSkill {
    void SkillInit() override {
        InvulnerableSkill::SkillInit();
        KeepWhileAlive(ShowEffect("wudidun", m_actor));
        Listen(CustomEventType::Start_Fight, &Skill_98::BurnEnemies);
        if (BattleManager::instance()->curState == BattleState::Fighting)
            BurnEnemies();  // a caster who is summoned during the fight has missed Start_Fight
    }
    void BurnEnemies() {
        KeepWhileAlive(ShowEffect("buffFire", m_actor));
        AddVolley(EndlessStrikes, 1, [this] { DebuffHurtTarget(m_actor, Level(A, B)); });
    }
};
static const Registered<Skill_98> skill98(98, CastAnimaType::SpecialAnima);
