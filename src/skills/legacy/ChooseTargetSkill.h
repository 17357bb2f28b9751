#pragma once
#include "skills/lord/LordSkill.h"

class TargetChooser;

// Lets the player tap one target before a normal cast.
class PointSkill : public LordPointSkill {
    void SkillInit() override { autoChooseTime = m_actor->IsOnUserSide() ? 3 : 0.5f; }
    void StartCast() override;
};

// Lets the player drag a circle over the ground to choose the targets.
class RangeSkill : public LordSkill {
protected:
    virtual void OnTargetEnter(Fighter*) {}
    virtual void OnTargetLeave(Fighter*) {}
    virtual void ActOnTarget(Fighter*) {}
    void ActOnAllTarget();

private:
    void SkillInit() override { autoChooseTime = m_actor->IsOnUserSide() ? 3 : 0.5f; }
    FighterList StartChooseTarget() override;
    void StartCast() override { CastWithoutCutIn(); }
    void Deactive() override;
    void OnDrag(const Gesture& drag);
    void OnDragEnd(const Gesture&) { ActAnima(); }

    TargetChooser* m_targetCircle = nullptr;
};
