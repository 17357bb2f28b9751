#pragma once
#include "skills/BaseSkill.h"
#include "skills/lord/Interlude.h"

struct Gesture;

// An ultimate: the world slows while a target is chosen, stands still while the lord plays his scene, and is struck
// when that ends. Whatever cuts it short (his death, the end of the stage, the way out) ends it without the strike.
class LordSkill : public BaseSkill {
public:
    static constexpr float UserAutoChooseTime = 2;  // real seconds
    static constexpr float EnemyAutoChooseTime = 0.5f;

    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) override;
    bool CheckCanCast() override;

protected:
    virtual FighterList StartChooseTarget() { return GetAllEnemy(); }  // who may be chosen
    virtual void AutoCast() {}                                         // nobody has chosen in time
    virtual void StartCast();                                          // the choice is made
    virtual void OnIntoSpeciaScene();                                  // shows the row's main effect around him
    virtual void OnOutFromSpeciaScene() {}                             // the strike

    void Active() override;
    void ActAnima();     // closes the choice and goes on; nothing without one
    void CastUsually();  // lets the world go on, and begins a usual cast in place of the scene
    void Deactive() override;

    Interlude interlude;
    float autoChooseTime = UserAutoChooseTime;

private:
    void StartLordSpecial();
    EffectController* ShowInScene(const std::string& name, Action onAct = {});
    void OnLordSpecialEnd();
    void Cancel();
    Routine AfterRealTime(float seconds, void (LordSkill::*then)());
    void OnTimeToChooseOver();

    RoutineHandle m_waiting;
};

// An ultimate against one target, whom the player's lord may choose with a tap.
class LordPointSkill : public LordSkill {
protected:
    virtual bool AsksPlayer() const { return m_actor->IsOnUserSide(); }
    virtual bool MayChoose(const Fighter* fighter) const { return IsEnemy(fighter); }
    virtual void OnChooseTarget(Fighter* fighter);

    void AutoCast() override { pointTarget = GetRandomEnemy(); }
    void Active() override;
    void StartCast() override;
    void Deactive() override;

    Fighter* pointTarget = nullptr;

private:
    void OnTap(const Gesture& tap);
};
