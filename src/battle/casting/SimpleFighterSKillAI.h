#pragma once
#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class BaseSkill;
class Fighter;

// Makes an enemy hero cast his special skill after a number of attacks.
class SimpleFighterSKillAI : public BaseGameEntity {
public:
    using BaseGameEntity::Init;
    void Init(Fighter* owner, BaseSkill* skill);

private:
    void OnAttack(BaseEventBody& info);
    static int RandomAttackCount();

    Fighter* m_owner = nullptr;
    BaseSkill* m_skill = nullptr;
    int leftAttackCnt = 0;
};
