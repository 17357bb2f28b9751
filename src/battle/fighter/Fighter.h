#pragma once
#include <map>
#include <memory>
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

// One combatant: a hero, a monster, an ambusher, a summon, and the base of the lord. It stands on the root of its body
// beside its view. What it does for now is its state; what it is worth is its attribute record; skills and buffs are
// components of the same object.
//
// A dead fighter's object goes some seconds after it fell, and its memory stays until the scene is left: who keeps one
// asks Exists and IsSelfValid.
class Fighter : public BaseGameEntity {
public:
    // --- Set-up. The record must be the fighter's own copy.
    void Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
              const glm::quat& initRot, GameObject* skillUIPosition, bool isSummon);
    void InitAttribute(std::shared_ptr<FighterBattleAttribute> attr);
    void ActiveJiBan(const OrderedMap<int, int>& allActiveJiBan);  // its bonds among the side's active ones
    void AddZhenFaAttr(const FighterBattleAttribute* zhenFaAttr);  // what the formation adds
    void DesposeSkill();
    void DesposeBuff();

    // --- Parts
    FighterStateMachine* stateMachine = nullptr;
    FighterView* view = nullptr;  // the body that is seen just now
    std::unique_ptr<EventListener> eventListener;
    std::shared_ptr<FighterBattleAttribute> attribute;  // skills read and change it

    // --- Who and where
    BattleSide curSide = BattleSide::User;  // differs from initSide under mind control
    BattleSide initSide = BattleSide::User;
    bool IsSummon = false;
    bool isDismissed = false;  // a summon that its own skill sent away: nobody brings it back
    std::string prefabName;
    int postionIndex = 0;  // its place in the squad
    glm::vec3 nextStagePosition{0};
    glm::vec3 initStagePosition{0};
    glm::quat initSquadRotation{1, 0, 0, 0};
    GameObject* specialSkillUIPostion = nullptr;

    virtual bool IsLord() const;
    virtual bool IsUserLord() const { return false; }                   // true for the lords of both sides
    bool IsOnUserSide() const { return initSide == BattleSide::User; }  // mind control changes nothing here
    bool IsJiBanActive(int jibanId) const { return _activeJiban.Contains(jibanId); }

    // --- How it stands in the battle
    bool isInit = false;      // one frame after its set-up
    bool isInBattle = false;  // alive and taking part
    bool isReady = false;     // skills may choose it; false while it runs to the next stage
    bool registered = false;  // the battle manager has it in its lists
    bool wudi = false;        // invulnerable

    bool IsSelfValid() const { return isInBattle; }

    // --- Target and normal attack
    Fighter* target = nullptr;
    Fighter* attackTarget = nullptr;  // of the blow that is on its way
    float nextAttackTimeLeft = 0;

    bool IsTargetValid() const;
    bool IsTargetInAttackRange() const;
    Fighter* FindNewEnemy() const;  // the nearest
    virtual void StartAttackTarget();
    void StopAttack();

    // --- Hurt and heal. The source may be gone already.
    void UnderNormalAttack(Fighter* from);
    void UnderPhysicalSkillHurt(Fighter* from, int skillHurt);
    void UnderMagicSkillHurt(Fighter* from, int skillHurt);
    void BeenDebuffHurt(int hurtNum, Fighter* from);
    void BeenHurt(Fighter* hurtFrom, int incomingHurtNum, bool incomingIsCrit, bool incomingIsDodge, HurtType hurtType,
                  const std::string& hurtEffectName);
    void BeenSeckill();  // dies at once, past shields and invulnerability
    void BeenHeal(int healNum, bool isCrit);
    void BeenHealBySkill(Fighter* from, float magicPercent, int healNum);
    void BeenBuffHeal(int healNum);
    void BeenDirectHeal(int healNum) { BeenBuffHeal(healNum); }
    void MagicSkillSuckBlood(int hurtNum);
    virtual void ChangeStageRecovery();

    // --- Control. Immunities show a word and nothing else.
    float stunTime = 0;
    float dodgeTime = 0;
    float frozenTime = 0;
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

    // --- Casting
    OrderedMap<int, BaseSkill*> normalSkillMap;  // by skill id; also those of bonds
    BaseSkill* specialSkill = nullptr;
    BaseSkill* currentCastSpecialSkill = nullptr;
    BaseSkill* currentCastNormalSkill = nullptr;
    BaseSkill* currentLanuchSkill = nullptr;  // the one of the two that has passed its launch
    bool isInSpecialCast = false;             // its highlight is on
    bool highlightsCasts = true;

    // His state allows it, and neither silence nor a stranger's will forbids it.
    bool canCastSkill() const { return _canCastSkill && !isSilenced && curSide == initSide; }
    virtual void SetCanCastSkill(bool value);  // by his state
    void SetSilenced(bool value);
    bool CastSkill(BaseSkill* skill);  // false when it doesn't start
    bool CastSpecialSkill() { return CastSkill(specialSkill); }
    bool CastNormalSkill(int id);
    BaseSkill* CurrentCast() const;  // the skill that is being cast, if any

    // --- Buffs, by the index that AddBuff gives out
    std::map<int, BuffEntity*> buffMap;
    int AddBuff(BuffEntity* buff);
    void RemoveBuff(int index) { buffMap.erase(index); }

    // --- Death
    void Dead();
    void StopDead();  // keeps a dead one's object for its revival
    void Revive(float hpRecoverPercent);

    // --- Points of its body
    GameObject* hitPoint() const;
    GameObject* projecticleLanuchPoint() const;

protected:
    void Init() override {}
    void Despose() override;
    void OnClip(const std::string& event, int number) override;  // moments of the body's clips
    virtual void InitSkill();
    virtual void OnLanuchSkill();
    // Null for an entry without a skill, and for a skill that the fighter has already.
    BaseSkill* AddSkill(const std::shared_ptr<SkillInfo>& info, GameObject* buttonPlace = nullptr);

private:
    void InitView();
    void InitEventHandle();
    void TransmitEvent(BaseEventBody& info) { stateMachine->HandleEvent(info); }
    void Raise(CustomEventType type, BaseGameEntity* receiver = nullptr, EventData data = {});
    bool FeelsBlows() const;
    SkillUI* AddButton(GameObject* place, const std::string& profix);
    void OnHitTarget();
    void HitTarget(Fighter* struck);
    Routine DeadProcess();

    OrderedMap<int, int> _activeJiban;  // bond, skill
    int buffIndex = 0;
    bool _canCastSkill = false;
    bool isSilenced = false;
};
