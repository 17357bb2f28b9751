#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "config/skills/TriggerSkillConfig.h"
#include "skills/legacy/BaseSkillEntity.h"

class Fighter;
class SkillUI;

// Applies one row of the skill action table to a target.
struct SkillAction {
    static void ActLogic(const SkillActionConfig& action, Fighter* actor, Fighter* target);
};

// A skill that is defined by its table row alone: it chooses targets, shows its effects, and applies its actions to
// each target. No shipped skill uses it, and its actions are empty.
class NormalSkill : public BaseGameEntity {
public:
    using BaseGameEntity::Init;
    void Init(const NormalSkillConfig* config, Fighter* owner, GameObject* buttonParent);
    bool CheckCanCastSkill();
    void ReadyToCast();
    void Lanuch();
    void ShowAnimaEffect(int number);
    void StopCast();
    void DesposeSkill();

    const NormalSkillConfig* row = nullptr;
    Fighter* actor = nullptr;
    std::vector<Fighter*> canChooseTarget, actTarget;
    bool usesExternalParam = false;  // true: actions use externalActionParam instead of the value in their table row
    float externalActionParam = 0;

private:
    using Actions = std::vector<SkillActionConfig>;

    void SkillCost();
    Routine RunCooldown();
    void TargetFilter();
    void ActOnTarget(Fighter* target);
    void OnColliderHit(Fighter* target);
    void ShowCastTip();
    void OnStageStart() { m_isCooldownPaused = false; }
    void OnStageComplete();

    std::unique_ptr<BaseSkillEntity> m_view;
    Actions m_actionsOnMatch, m_actionsOnMismatch;
    SkillUI* m_button = nullptr;
    int m_finishedTargetCount = 0;
    int m_remainingCastCount = 0;
    float m_remainingCooldown = 0;
    bool m_isCooldownPaused = false;
};
