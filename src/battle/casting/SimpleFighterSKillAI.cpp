/*
 * Counts the owner's normal attacks down from a random number and then tries to cast the given
 * skill.
 */
#include "battle/casting/SimpleFighterSKillAI.h"

#include "battle/fighter/Fighter.h"
#include "platform/base/Random.h"
#include "skills/BaseSkill.h"

void SimpleFighterSKillAI::Init(Fighter* owner, BaseSkill* skill) {
    m_owner = owner;
    m_skill = skill;
    leftAttackCnt = RandomAttackCount();
    EventManager::AddEventListener(CustomEventType::Fighter_normal_attack, {this, &SimpleFighterSKillAI::OnAttack});
}

int SimpleFighterSKillAI::RandomAttackCount() {
    return Random::Range(3, 7);
}

void SimpleFighterSKillAI::OnAttack(BaseEventBody& info) {
    // Attacks of other fighters stop at the first test and so don't lower the counter. A refused
    // cast puts it back to 1.
    if (info.dispather() != m_owner || --leftAttackCnt > 0) return;
    if (m_owner->CastSkill(m_skill))
        leftAttackCnt = RandomAttackCount();
    else
        ++leftAttackCnt;  // the cast was refused: try again after the next attack
}
