#pragma once
#include "app/EventManager.h"
#include "config/skills/TriggerSkillConfig.h"

class Fighter;
class NormalSkill;

// Waits for a battle event, then casts another skill, which its table row names.
class TriggerSkill : public Component {
public:
    void Init(const TriggerSkillConfig* config, Fighter* owner);
    void Active();
    void UpdateTime();  // restarts the countdown of the trigger's time limit
    void Despose();

private:
    void OnEvent(BaseEventBody& info);
    bool IsInRange(const Fighter* fighter, TargetChooseRange range) const;
    Routine AutoDespose();

    const TriggerSkillConfig* row = nullptr;
    Fighter* m_owner = nullptr;
    NormalSkill* m_skill = nullptr;
    int m_triggerCount = 0;
    RoutineHandle m_timeLimitCountdown;
};
