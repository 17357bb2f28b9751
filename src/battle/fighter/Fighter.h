#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/fighter/FighterStates.h"
#include "battle/fighter/HurtEventBody.h"
#include "battle/flow/BattleSide.h"
#include "platform/base/OrderedMap.h"

class BaseSkill;
class BuffEntity;
class EffectController;
class FighterView;
class SkillUI;
struct FighterBattleAttribute;
struct SkillInfo;

// A fighter in battle: a hero, monster, ambusher or summon, and the base class of the lord. It is a component of the
// body's root, beside its view. The state machine controls its behaviour, the attribute record holds its values, and
// skills and buffs are components of the same object.
//
// The object of a dead fighter is destroyed after some seconds, and its memory is freed with the scene: code that keeps
// a pointer must check Exists and IsSelfValid.
class Fighter : public BaseGameEntity {
public:
    // --- Initialisation. Pass a copy of the attributes, which the fighter then owns.
    void Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
              const glm::quat& initRot, GameObject* skillUIPosition, bool isSummon);
    void InitAttribute(std::shared_ptr<FighterBattleAttribute> attr);
    void ActiveJiBan(const OrderedMap<int, int>& allActiveJiBan);  // adds skills for his active bonds with other heroes
    void AddZhenFaAttr(const FighterBattleAttribute* zhenFaAttr);  // adds the attribute bonus of the squad's formation
    void DesposeSkill();
    void DesposeBuff();

    // --- Components
    FighterStateMachine* stateMachine = nullptr;
    FighterView* view = nullptr;  // the currently visible body
    std::unique_ptr<EventListener> eventListener;
    std::shared_ptr<FighterBattleAttribute> attribute;  // changed by skills during the battle

    // --- Identity
    BattleSide curSide = BattleSide::User;  // differs from initSide during mind control
    BattleSide initSide = BattleSide::User;
    bool IsSummon = false;
    bool isDismissed = false;  // dismissed summons can't be revived
    std::string prefabName;
    int postionIndex = 0;  // index in his squad
    glm::vec3 nextStagePosition{0};
    glm::vec3 initStagePosition{0};
    glm::quat initSquadRotation{1, 0, 0, 0};
    GameObject* specialSkillUIPostion = nullptr;

    virtual bool IsLord() const;
    virtual bool IsUserLord() const { return false; }  // also true for the enemy lord if he belongs to another player
    bool IsOnUserSide() const { return initSide == BattleSide::User; }  // independent of mind control
    bool IsJiBanActive(int jibanId) const { return _activeJiban.Contains(jibanId); }

    // --- Status flags
    bool isInit = false;      // set one frame after the initialisation
    bool isInBattle = false;  // alive and part of the battle
    bool isReady = false;     // can be targeted; false while he moves to the next stage
    bool registered = false;  // true while the battle manager's lists contain this fighter
    bool wudi = false;        // invulnerable

    bool IsSelfValid() const { return isInBattle; }

    // --- Target and normal attack
    Fighter* target = nullptr;
    Fighter* attackTarget = nullptr;  // target of the current attack
    float nextAttackTimeLeft = 0;

    bool IsTargetValid() const;
    bool IsTargetInAttackRange() const;
    Fighter* FindNewEnemy() const;  // returns the nearest enemy
    virtual void StartAttackTarget();
    void StopAttack();

    // --- Damage and healing. The source may already be destroyed.
    void UnderNormalAttack(Fighter* from);
    void UnderPhysicalSkillHurt(Fighter* from, int skillHurt);
    void UnderMagicSkillHurt(Fighter* from, int skillHurt);
    void BeenDebuffHurt(int hurtNum, Fighter* from);
    void BeenHurt(Fighter* hurtFrom, int incomingHurtNum, bool incomingIsCrit, bool incomingIsDodge, HurtType hurtType,
                  const std::string& hurtEffectName);
    void BeenSeckill();  // kills him at once, ignoring shields and invulnerability
    void BeenHeal(int healNum, bool isCrit);
    void BeenHealBySkill(Fighter* from, float magicPercent, int healNum);
    void BeenBuffHeal(int healNum);
    void BeenDirectHeal(int healNum) { BeenBuffHeal(healNum); }
    void MagicSkillSuckBlood(int hurtNum);
    virtual void ChangeStageRecovery();

    // --- Crowd control. An immune fighter only shows a text. Several effects of one kind can overlap: a fighter is
    // free once the last of them has ended.
    float stunTime = 0;  // remaining seconds
    float dodgeTime = 0;
    float frozenTime = 0;  // remaining seconds
    bool isFrozen = false;
    std::string frozenEffectName;
    EffectController* frozenEffect = nullptr;
    float beatBackDis = 0;
    glm::vec3 beatBackDirection{0};
    glm::vec3 beatBackFromPoint{0};

    void ActStun(float time);
    void ActFrozen(float time, const std::string& effectName);
    void ActBeatBack(Fighter* from, float dis);
    void ActFly(float height);
    void ActTauntBy(Fighter* from);
    void StartMindControl();
    void StopMindControl();
    bool IsHeld() const { return stunTime > 0 || frozenTime > 0; }
    void Resume(FighterState* state);  // enters a state of the fight, or returns to a stun or freeze that still lasts
    void CountDownControl(float seconds);
    // Adds a slow or a silence, or removes one of those that were added. The strongest slow counts.
    void SetSlowed(float fraction, bool value);
    void SetSilenced(bool value);
    void UpdateSpeed();

    // --- Casting
    OrderedMap<int, BaseSkill*> normalSkillMap;  // by skill id; includes skills from bonds with other heroes
    BaseSkill* specialSkill = nullptr;
    BaseSkill* currentCastSpecialSkill = nullptr;
    BaseSkill* currentCastNormalSkill = nullptr;
    BaseSkill* currentLanuchSkill = nullptr;  // null until the current cast reaches its hit event
    bool isInSpecialCast = false;             // true while he casts his special skill, until its hit
    bool highlightsSpecialCasts = true;

    // False if his state, crowd control, a silence or mind control prevents casting.
    virtual bool canCastSkill() const { return _canCastSkill && !IsHeld() && silenceCount == 0 && curSide == initSide; }
    virtual void SetCanCastSkill(bool value);  // called by the fighter's states
    bool CastSkill(BaseSkill* skill);          // false if the cast can't start
    bool CastSpecialSkill() { return CastSkill(specialSkill); }
    bool CastNormalSkill(int id);
    BaseSkill* CurrentCast() const;  // null if he isn't casting

    // --- Buffs, by the index returned by AddBuff
    std::map<int, BuffEntity*> buffMap;
    int AddBuff(BuffEntity* buff);
    void RemoveBuff(int index) { buffMap.erase(index); }

    // --- Death and revival
    void Dead();
    void StopDead();  // cancels the destruction of a dead fighter, so that he can be revived
    void Revive(float hpRecoverPercent);

    // --- Points on the body, for hits, effects and projectiles
    GameObject* hitPoint() const;
    GameObject* projecticleLanuchPoint() const;

protected:
    void Init() override {}
    void Despose() override;
    void OnAnimationEvent(const std::string& event, int number) override;  // receives the animation events of the body
    virtual void InitSkill();
    virtual void OnLanuchSkill();
    // Returns null if info contains no skill, or if the fighter already has it.
    BaseSkill* AddSkill(const std::shared_ptr<SkillInfo>& info, GameObject* buttonParent = nullptr);

private:
    void InitView();
    void InitEventHandle();
    void TransmitEvent(BaseEventBody& info) { stateMachine->HandleEvent(info); }
    void RaiseEvent(CustomEventType type, BaseGameEntity* receiver = nullptr, EventData data = {});
    bool CanBeHurt() const;
    SkillUI* AddSkillButton(GameObject* buttonParent, const std::string& profix);
    void OnHitTarget();
    void HitTarget(Fighter* victim);
    Routine DeadProcess();

    OrderedMap<int, int> _activeJiban;  // active bonds with other heroes: skill id by bond id
    int buffIndex = 0;
    bool _canCastSkill = false;
    int silenceCount = 0;
    std::multiset<float> slows;  // fractions of the speed that each slow takes away
};
