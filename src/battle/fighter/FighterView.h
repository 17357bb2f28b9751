#pragma once
#include <string>

#include "platform/field/Body.h"

class EffectController;
class Fighter;
class FighterUI;
class HPBar;
struct Seal;
enum class BuffTextType;

// The visible body of a fighter: animations, movement, health bar and effects. It contains no game rules.
class FighterView : public Component {
public:
    Body body;  // set by the template of the fighter's model
    std::string normalHurtEffectName = "HitEffect";
    std::string healEffectName = "healEffect";
    std::string markArrowEffect = "MarkArrow";
    std::string specialCastEffect = "castHighLight";

    GameObject* hitPoint = nullptr;                // target point for hits, effects and projectiles
    GameObject* projecticleLanuchPoint = nullptr;  // start point of projectiles
    FighterUI* hudUI = nullptr;
    bool isFlying = false;
    float motionSpeed = 1;  // speed factor for movement and animations: 0 frozen, below 1 slowed
    float preMotionSpeed = 1;

    void CreateBody(const Seal& seal);  // creates the body; called by the template of the fighter's model
    virtual void Init(Fighter* owner, FighterUI* ui, GameObject* trans);
    void InitSound(const std::string& aSound, const std::string& sSound, const std::string& dSound);
    void Despose();
    void AppearInRing();  // for a new fighter who doesn't run in from the side; the ring of the summons follows him

    // --- Animation
    virtual void SetAnimatorTrigger(const std::string& triggerName);
    virtual void SetAnimatorBool(const std::string& boolName, bool value);
    virtual void SetAnimatorInt(const std::string& intName, int value);
    virtual void SetAnimaSpeed(float speed);  // multiplied by the current motion and battle speeds
    virtual void AnimaIgnoreTime(bool value);
    virtual void ActTransform() {}
    void ActAttack(float speed, const Fighter& target, bool isMelee);
    bool isAttack() const;                   // true while the attack animation plays; hits don't interrupt it
    void StopAttack() { SetAnimaSpeed(1); }  // resets the animation speed that ActAttack has set
    void ActUnderAttack() { SetAnimatorTrigger("underAttack"); }
    void ActRun(bool act) { SetAnimatorBool("run", act); }
    void ActWin(bool value) { SetAnimatorBool("win", value); }
    void ActCast(bool value, int type = 0);
    void ActStun(bool value);
    void ActSlowDown(float slowPercent);  // slowPercent is the remaining speed; 1 is normal
    void ActChangeStage(bool act);
    void ActPause(bool value);
    void ActDead();
    static constexpr float DeathSeconds = 0.6f;  // duration of the death animation
    void ActRevive();
    void Shout() { SetAnimatorTrigger("shout"); }

    // --- Bars, numbers and effects
    void ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge, const std::string& hurtEffectName);
    void ShowHeal(int curHp, int maxHp, int healNum, bool isCrit);
    void ShowHp();  // updates the health bars without showing a damage number
    void ShowBuffText(BuffTextType type);
    void UpdateHp(int curHp, int maxHp);
    void SetUiHpBar(HPBar* bar);  // also shows the health on the fighter's skill button
    HPBar* uiHpBar() const { return _uiHpBar; }
    void ShowSpecialCast(bool value);
    void ShowArrowEffect(bool value);
    void MarkCanChoose(bool trigger, bool harm);  // marks a possible target: shows an outline and enables taps

    // --- Movement. One step never overshoots the target.
    void MoveToPoint(const glm::vec3& point, float speed);
    void MoveToTarget(GameObject* target, float speed);  // also turns towards the target
    void MoveAlongDirection(const glm::vec3& dir, float speed,
                            float maxDistance);                           // maxDistance: metres in this step
    void MoveToPointWithoutCollide(const glm::vec3& point, float speed);  // ignores other fighters in the way
    void SetCanCollide(bool value);
    void ShowFly(float height);
    void StopFly();

    void PlayNormalAttackSound();
    void PlaySpecialSound();
    void PlayDeadSound();

    virtual void SetAllRenderLayer(int layer);
    virtual void Show();
    virtual void Hide();
    // Replaces another body of the same fighter, for example when a lord transforms: copies speed, stun and running
    // animations from it, and resets the other one.
    void CopyRunningStateFrom(FighterView& other);

protected:
    void OnAnimationEvent(const std::string& event, int number) override;
    void UpdateHealthBarPosition();  // for movements after this frame's animation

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
