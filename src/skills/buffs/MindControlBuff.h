#pragma once
#include "battle/fighter/Fighter.h"
#include "skills/buffs/BuffEntity.h"

// Makes its owner fight for the other side.
class MindControlBuff : public BuffEntity {
    void ActiveLogic() override { m_owner->StartMindControl(); }
    void DeactiveLogic() override { m_owner->StopMindControl(); }
};
