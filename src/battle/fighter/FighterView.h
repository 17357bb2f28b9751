#pragma once
#include <string>

#include "platform/field/Body.h"

class EffectController;
class Fighter;
class FighterUI;
class HPBar;
struct Seal;
enum class BuffTextType;

// The body of a fighter: clips, movement, the display over its head, the effects around it. It decides nothing.
class FighterView : public Component {
public:
    Body body;  // by the template
    std::string normalHurtEffectName = "HitEffect";
    std::string healEffectName = "healEffect";
    std::string markArrowEffect = "MarkArrow";
    std::string specialCastEffect = "castHighLight";

    GameObject* hitPoint = nullptr;                // where blows, effects and projectiles land
    GameObject* projecticleLanuchPoint = nullptr;  // where projectiles start
    FighterUI* hudUI = nullptr;
    bool isFlying = false;
    float motionSpeed = 1;  // of movement and clips: 0 frozen, less than 1 slowed
    float preMotionSpeed = 1;

    void Carve(const Seal& seal);  // by the template: makes the body
    virtual void Init(Fighter* owner, FighterUI* ui, GameObject* trans);
    void InitSound(const std::string& aSound, const std::string& sSound, const std::string& dSound);
    void Despose();

    // --- Clips
    virtual void SetAnimatorTrigger(const std::string& triggerName);
    virtual void SetAnimatorBool(const std::string& boolName, bool value);
    virtual void SetAnimatorInt(const std::string& intName, int value);
    virtual void SetAnimaSpeed(float speed);  // times the motion's and the battle's speed as they are now
    virtual void AnimaIgnoreTime(bool value);
    virtual void ActTransform() {}
    void ActAttack(float speed, const Fighter& target, bool isMelee);
    bool isAttack() const;  // a blow is under way, so no hit is shown in its place
    void StopAttack() { SetAnimaSpeed(1); }
    void ActUnderAttack() { SetAnimatorTrigger("underAttack"); }
    void ActRun(bool act) { SetAnimatorBool("run", act); }
    void ActWin(bool value) { SetAnimatorBool("win", value); }
    void ActCast(bool value, int type = 0);
    void ActStun(bool value);
    void ActSlowDown(float slowPercent);  // what is left of the speed: 1 is normal
    void ActChangeStage(bool act);
    void ActPause(bool value);
    void ActDead();
    static constexpr float DeadSeconds = 0.6f;  // unscaled
    void ActRevive() { SetAnimatorBool("dead", false); }
    void Shout() { SetAnimatorTrigger("shout"); }

    // --- What is shown around it
    void ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge, const std::string& hurtEffectName);
    void ShowHeal(int curHp, int maxHp, int healNum, bool isCrit);
    void ShowHp();  // in the bars alone
    void ShowBuffText(BuffTextType type);
    void UpdateHp(int curHp, int maxHp);
    void SetUiHpBar(HPBar* bar);  // on the fighter's skill button
    HPBar* uiHpBar() const { return _uiHpBar; }
    void ShowSpecialCast(bool value);
    void ShowArrowEffect(bool value);
    void MarkCanChoose(bool trigger, bool harm);  // an outline, and taps reach it

    // --- Movement. A step never passes its goal.
    void MoveToPoint(const glm::vec3& point, float speed);
    void MoveToTarget(GameObject* target, float speed);                      // faces it
    void MoveAlongDirection(const glm::vec3& dir, float speed, float most);  // at most so far in this step
    void MoveToPointWithoutCollide(const glm::vec3& point, float speed);     // straight there
    void SetCanCollide(bool value);
    void ShowFly(float height);
    void StopFly();

    void PlayNormalAttackSound();
    void PlaySpecialSound();
    void PlayDeadSound();

    virtual void SetAllRenderLayer(int layer);
    virtual void Show();
    virtual void Hide();
    // Goes on for another body of the same fighter: what holds him back holds this one now, and the other is as new.
    void TakeOver(FighterView& other);

protected:
    void OnClip(const std::string& event, int number) override;

    Fighter* m_owner = nullptr;
    GameObject* cachedTransform = nullptr;
    HPBar* _uiHpBar = nullptr;
    EffectController* stunEffect = nullptr;
    EffectController* dustEffect = nullptr;
    EffectController* arrowEffect = nullptr;
    EffectController* castEffect = nullptr;
    std::string attackSound, specialSound, deadSound;
    bool isInit = false;
    glm::vec3 flyFromPoint{0};
};
