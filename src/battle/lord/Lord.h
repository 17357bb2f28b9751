#pragma once
#include <functional>
#include <vector>

#include "battle/fighter/Fighter.h"
#include "battle/lord/LordTransformDisplay.h"
#include "config/fighters/FighterTraits.h"

struct BeastConfig;
struct LordBattleAttribute;
struct SkillInfo;
enum class ValueChangeMethod;

// A lord's transformation into his beast: attribute changes, which are reverted at the end, timing and skills.
struct TransformInfo {
    float transformGrow_Hp = 0;
    float transformGrow_power_physical = 0;
    float transformGrow_armor_physical = 0;
    float transformGrow_power_magical = 0;
    float transformGrow_armor_magical = 0;
    float transformDuration = 0;
    float transformCd = 0;
    std::shared_ptr<SkillInfo> chooseTargetSkill;
    std::shared_ptr<SkillInfo> activeSkill;
    std::vector<std::shared_ptr<SkillInfo>> passiveSkillList;
    std::vector<std::shared_ptr<SkillInfo>> transformSkillList;  // skills that the lord only has while transformed

    struct Attack {
        FighterAttackType type = FighterAttackType::Melee;
        float interval = 0;
        float range = 0;
        int projectileId = 0;
        float projectileFlySpeed = 0;
    };
    Attack lordAttack, beastAttack;
};

// The lord: he rides a horse, opens the battle with a shout, and can transform into his beast for a while.
class Lord : public Fighter {
public:
    using Fighter::Init;
    void Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
              const glm::quat& initRot, GameObject* bigSkillUIPosition, GameObject* smallSkillUIPosition,
              GameObject* uiPosition);

    void ActShout(std::function<void()> endHandle);  // endHandle is called once, after the shout

    void OnTransformCommand();  // called by the button and by automatic play; ignored while the lord can't transform
    void CastTransformActiveSkill();  // ignored while the ultimate waits
    void CastTransformChooseSkill();  // casts the ultimate, or lets it wait until the other lord's has ended
    bool IsInTransformCd() const { return curTransformCd > 0; }
    float HealthFractionAfterTransformation() const;  // as if his transformation ended now
    bool isInTransform() const { return m_isInTransform; }
    bool canTransform() const { return m_canTransform; }

    BaseSkill* activeSkill = nullptr;        // skill cast with the small button of the lord's panel
    BaseSkill* chooseTargetSkill = nullptr;  // skill cast with the large button of the lord's panel

    // The handlers are called immediately with the current values, and after each change.
    using ProgressHandler = Handler<float, float>;  // arguments: current value, maximum
    void BindTransformCdChangeAction(const ProgressHandler& action);
    void UnBindTransformCdChangeAction(const ProgressHandler& action) { onCdChange.Remove(action); }
    void BindTransformDurationChangeAction(const ProgressHandler& action);
    void UnBindTransformDurationChangeAction(const ProgressHandler& action) { onDurationChange.Remove(action); }
    HandlerList<bool> onCanTransformChange;
    HandlerList<bool> onInTransformChange;

    bool IsLord() const override { return true; }
    bool IsUserLord() const override { return true; }
    bool canCastSkill() const override { return m_isInTransform && Fighter::canCastSkill(); }  // his beast's skills
    void SetCanCastSkill(bool value) override;  // also updates whether he can transform

protected:
    void InitSkill() override;
    void OnAnimationEvent(const std::string& event, int number) override;

private:
    void InitTransformInfo();
    void InitTransformView();
    void SetCanTransform(bool value);
    void SetInTransform(bool value);
    void SetTransformCd(float seconds);
    void SetTransformTimeLeft(float seconds);
    void OnStageStart();
    void OnStageEnd();
    void OnDying(BaseEventBody& info);
    void OnTransformShowEnd();
    void EndTransform();
    void ChangeTransformAttr(ValueChangeMethod method);
    void ChangeAttackInfo(const TransformInfo::Attack& attack);
    Routine TransformCooldown();
    Routine RunTransformation();
    Routine CastUltimate();

    HandlerList<float, float> onCdChange;
    HandlerList<float, float> onDurationChange;
    std::function<void()> shoutEndHandle;
    FighterView* normalView = nullptr;
    FighterView* godView = nullptr;  // null for a lord without a beast, who can't transform
    std::shared_ptr<LordBattleAttribute> lordAttr;
    const BeastConfig* beastConfig = nullptr;
    TransformInfo transformInfo;
    LordTransformDisplay transformDisplay;
    std::vector<BaseSkill*> transfromSkillList;
    GameObject* smallSkillUIPosition = nullptr;
    bool stagePause = false;  // pauses the countdowns of transformation and cooldown between stages
    float curTransfromTimeLeft = 0;
    float curTransformCd = 0;
    bool m_isInTransform = false;
    bool m_canTransform = false;
    RoutineHandle m_ultimateRoutine;  // runs while the ultimate waits for the other lord's
};
