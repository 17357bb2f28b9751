#pragma once
#include "skills/BaseSkill.h"
#include "skills/lord/CastCutIn.h"

struct Gesture;

// A lord's ultimate skill: slow motion while its target is chosen, then a pause for a short scene with the lord (the
// cut-in), then the hit. If the lord dies, the stage ends or the player quits before the hit, the cast ends without it.
class LordSkill : public BaseSkill {
public:
    static constexpr float UserAutoChooseTime = 2;  // unscaled seconds that the player has to choose a target
    static constexpr float EnemyAutoChooseTime = 0.5f;

    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) override;
    bool CheckCanCast() override;

protected:
    virtual FighterList StartChooseTarget() { return GetAllEnemy(); }  // returns the possible targets
    virtual Fighter* ExpectedTarget() const { return nullptr; }  // the target that AutoCast will choose, if it is known
    virtual void AutoCast() {}                                   // chooses a target when the player's time is up
    virtual void StartCast();                                    // called after the choice of the target
    virtual void OnIntoSpeciaScene();                            // called in the cut-in: shows the main effect
    virtual void OnOutFromSpeciaScene() {}                       // strikes the target after the cut-in

    void Active() override;
    void ActAnima();  // ends the choice of a target and starts the cut-in; ignored if none is being chosen
    void
    CastWithoutCutIn();  // casts the skill like a normal one: without the cut-in scene, and no longer in slow motion
    void Deactive() override;

    CastCutIn cutIn;
    float autoChooseTime = UserAutoChooseTime;

private:
    void StartLordSpecial();
    EffectController* ShowInCutIn(const std::string& name, Action onAct = {});
    void OnLordSpecialEnd();
    void Cancel();
    Routine CallAfterRealTime(float seconds, void (LordSkill::*callback)());
    void OnTargetChoiceTimeout();

    RoutineHandle m_delayedCallRoutine;
};

// An ultimate with a single target, which the player can choose by a tap.
class LordPointSkill : public LordSkill {
protected:
    virtual bool IsValidTarget(const Fighter* fighter) const { return IsEnemy(fighter); }
    virtual void OnChooseTarget(Fighter* fighter);

    void AutoCast() override { pointTarget = GetRandomEnemy(); }
    void Active() override;
    void StartCast() override;
    void Deactive() override;

    Fighter* pointTarget = nullptr;

private:
    void OnTap(const Gesture& tap);
};
