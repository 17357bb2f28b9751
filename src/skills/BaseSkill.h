#pragma once
#include <functional>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <vector>

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/ui/BuffTextType.h"
#include "platform/base/Numbers.h"
#include "platform/base/Registered.h"
#include "skills/SkillInfo.h"

class BuffEntity;
class EffectController;
class SkillUI;
struct SkillConfig;

enum class CastAnimaType { NormalAnima = 0, SpecialAnima = 1, NormalAnima2 = 2 };
enum class SortType { Max = 0, Min = 1 };

using FighterList = std::vector<Fighter*>;

// The base class of all skills of fighters, lords and bonds. A skill is a component of its fighter. The base handles
// the table row, the button and the life cycle of a cast, and has functions for everything that skills do, so that a
// script only contains its own rule.
//
// A cast starts when the fighter enters the cast state and ends when he leaves it, for whatever reason. In between,
// animation events trigger the hit.
class BaseSkill : public Component {
public:
    using Action = std::function<void()>;
    using TargetAction = std::function<void(Fighter*)>;

    // Adds the registered script of a skill id to a fighter's object. For an id without a script, adds a skill that
    // only plays the cast animation.
    static BaseSkill* AddSkillToTarget(GameObject* object, int skillID);
    template <class T>
    static void Register(int skillID, CastAnimaType animaType = CastAnimaType::NormalAnima) {
        RegisterScript(
            skillID, [](GameObject* object) -> BaseSkill* { return object->Add<T>(); }, animaType);
    }

    virtual void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui);
    virtual void Despose();  // called after the fighter's death: ends his cast, summoned fighters and kept effects

    // --- Life cycle of a cast
    bool OnSkillBtn();        // called when the player presses the skill's button
    virtual bool StartAct();  // returns false if the skill can't be cast now
    virtual bool CheckCanCast();
    void BeginCast();  // called when the fighter enters the cast state
    void StopAct();    // called when the fighter leaves the cast state

    // --- Animation events
    virtual void OnCastAnimaStart() {}
    virtual void OnCastAnimaLanuch() {}
    virtual void OnCastAnimaEnd() { StopCastAnima(); }
    virtual void OnShowSpecial(bool /*shown*/) {}

    CastAnimaType animaType() const { return m_animaType; }
    const SkillConfig* config() const;
    int SkillId() const;

protected:
    // --- To be overridden by scripts
    virtual void SkillInit() {}      // called once by Init, after the values of the table row are set
    virtual void SkillDespose() {}   // clean-up; subscriptions, summoned fighters and kept effects end automatically
    virtual void OnCastBegin();      // shows the cast effect of the skill's table row
    virtual void Deactive() {}       // called at the end of a cast: reverts its temporary changes
    virtual void LanuchMissile() {}  // called by an animation event during a cast
    virtual void OnComboHit(int /*number*/) {}
    virtual void Active();  // queues the cast without checking whether it is possible

    // --- Values of the skill's table row. They and the level are constant during a battle; missing values are 0.
    float A = 0, B = 0, C = 0, D = 0, E = 0, F = 0, G = 0, H = 0, I = 0;
    std::string main, cast, hit1, hit2, hit3;  // names of the skill's effects
    int level() const;

    int Level(float base, float growth) const { return LevelAdditionValue(base, growth, level()); }
    float LevelFraction(float divisor, float base) const;  // base + level / divisor, or only base if the divisor is 0
    static int LevelAdditionValue(float base, float growth, int level);
    static float ToPercent(float value) { return value > 1 ? value / 100 : value; }  // both 50 and 0.5 mean 50%
    static int Share(float percent, int number) {
        return RoundHalfEven(ToPercent(percent) * static_cast<float>(number));
    }
    static bool ProbabilityHappen(float percent);
    // Returns percent, lowered by lvDecreasePercent for each level by which the target is above the skill; at least 0.
    float LevelProbability(const Fighter* target, float percent, float lvDecreasePercent) const;
    // Whether the skill takes effect: a target above the skill's level may resist, more likely with each level. Shows
    // the given text if he does.
    bool LevelProbabilityHappen(Fighter* target, float lvDecreasePercent,
                                BuffTextType resistText = BuffTextType::None) const;

    // --- Event subscriptions, which end with the skill. The method has either no parameter or one of these:
    // HurtEventBody&, the event's number, or the Fighter* that the event is about (its receiver, else its sender).
    //
    //     Listen(CustomEventType::Start_Fight, &Skill_65::Begin);
    //     ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_50::OnHurt);  // only events raised by m_actor
    template <class Skill, class... Args>
    void Listen(CustomEventType type, void (Skill::*method)(Args...)) {
        Subscribe(type, false, [this, method](BaseEventBody& info) {
            (static_cast<Skill*>(this)->*method)(EventArgument<Args>::From(info)...);
        });
    }
    template <class Skill, class... Args>
    void ListenToOwner(CustomEventType type, void (Skill::*method)(Args...)) {
        Subscribe(type, true, [this, method](BaseEventBody& info) {
            (static_cast<Skill*>(this)->*method)(EventArgument<Args>::From(info)...);
        });
    }

    static Fighter* FighterOfEvent(
        const BaseEventBody& info);  // the fighter that an event is about; for damage the victim

    // --- Target queries. They return living fighters in a new list; friend and enemy depend on the side on which the
    // caster fights now.
    static constexpr FighterAttackType AnyAttackType = FighterAttackType::None;
    static constexpr float UnlimitedRadius = 1e9f;
    static bool IsTargetValid(const Fighter* target);  // true if alive, in battle and not moving between stages
    FighterList GetAllEnemy(FighterAttackType type = AnyAttackType) const;
    FighterList GetAllFriend(FighterAttackType type = AnyAttackType) const;  // includes the caster
    FighterList GetTargets(BattleSide side, FighterAttackType type = AnyAttackType) const;
    bool AnyEnemy() const { return !GetAllEnemy().empty(); }
    bool IsEnemy(const Fighter* fighter) const { return fighter->curSide != m_actor->curSide; }
    Fighter* GetEnemyLord() const;
    Fighter* GetFriendLord() const;
    FighterList GetEnemyInFrontSector(float sectorDegree, float radius, FighterAttackType type = AnyAttackType) const;
    FighterList GetEnemySurround(float radius,
                                 FighterAttackType type = AnyAttackType) const;  // enemies around the caster
    FighterList GetEenmyInCircle(const glm::vec3& center, float radius, FighterAttackType type = AnyAttackType) const;
    FighterList GetTargetSurround(BattleSide side, float radius) const;  // fighters around the caster, including him
    Fighter* GetNearestEnemy() const;
    Fighter* GetFarthestEnemy() const;
    Fighter* GetWeakestFriend(FighterAttackType type = AnyAttackType) const {
        return GetWeakestTarget(GetAllFriend(type));
    }
    Fighter* GetWeakestEnmey(FighterAttackType type = AnyAttackType) const {
        return GetWeakestTarget(GetAllEnemy(type));
    }
    Fighter* GetPowerfulEnmey(
        FighterAttackType type = AnyAttackType) const;  // the enemy with the highest physical power
    Fighter* GetRandomEnemy() const;
    // Returns a random enemy. probability is the chance that only enemies of this attack type are considered.
    Fighter* GetRandomEnemy(FighterAttackType type, float probability) const;
    FighterList GetRandomEnemyWithCount(int count) const { return GetRandomFightersWithCount(count, GetAllEnemy()); }
    static FighterList GetRandomFightersWithCount(int count, FighterList from);  // random selection, order unchanged
    static Fighter* GetRandomTarget(const FighterList& from);
    static Fighter* GetWeakestTarget(const FighterList& from);  // the fighter with the lowest health percentage
    static Fighter* GetAttrSortTarget(const FighterList& from, FighterAttrEnum attribute, SortType sort);
    static void SortByCurWeaknessDown(FighterList& list);  // sorts by health percentage, lowest first
    static float TargetCurHpPercent(const Fighter* target);
    static bool IsTargetHaveJiban(const Fighter* target, int jibanId);
    bool IsActorTargetInReach() const { return m_actor->IsTargetValid() && m_actor->IsTargetInAttackRange(); }

    // --- Damage and healing. All functions that act on a fighter ignore invalid ones.
    void PhysicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    void MagicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    void DebuffHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    static void KillTarget(Fighter* target);
    void SkillHealTarget(Fighter* target, float magicPercent, int heal, const std::string& effect = {});
    static void DirectHealTarget(Fighter* target, int heal, const std::string& effect = {});
    // Revives a dead fighter, unless he was a dismissed summon. Returns true on success.
    bool ReviveTarget(Fighter* target, float hpPercent, const std::string& effect);
    bool IsFallenFriend(const Fighter* fallen) const;  // true if the dead fighter is a friend that can be revived

    // --- Crowd control
    static void StunTarget(Fighter* target, float seconds);
    // Returns false if the target is immune or resists.
    static bool FrozenTarget(Fighter* target, float seconds, const std::string& effect);
    static void UnFrozenTarget(Fighter* target);
    static void MindControlTarget(Fighter* target, float seconds, const std::string& effect);
    void TauntTarget(Fighter* target);  // makes the target attack the caster
    static void FlyTarget(Fighter* target, float height);
    void BeatBackTarget(Fighter* target, float distance);  // a later stun would end it: stun the target first
    // Each call with true needs one with false, and the same percentage, since these effects can overlap.
    static bool SilenceTarget(Fighter* target, bool value);  // returns false if the target resists
    static void SlowDownTarget(Fighter* target, float percent, bool value);
    static void TargetImmuneControlSwitch(Fighter* target, bool value);
    static void AddImmuneProb(Fighter* target, float amount);
    // Slows or silences the target for a number of seconds.
    static void Slow(Fighter* target, float percent, float seconds, const std::string& effect = {});
    static void Silence(Fighter* target, float seconds, const std::string& effect = {});
    // Makes the target immune to one type of damage: either magic damage, or physical damage including normal attacks.
    static BuffEntity* Immunize(Fighter* target, HurtType type, float seconds, const std::string& effect = {});
    BuffEntity* HurtEachSecond(Fighter* target, int hurt, float seconds, const std::string& effect = {});
    static BuffEntity* HealEachSecond(Fighter* target, int heal, float seconds, const std::string& effect = {});

    // --- Buffs. They are independent of each other; a duration of 0 means until the target dies.
    static BuffEntity* AddBaseBuffToTarget(Fighter* target, const std::string& effect, float seconds,
                                           TargetAction onStart, TargetAction onStop);
    static BuffEntity* AddAttrBuffToTarget(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method,
                                           float value, const std::string& effect, float seconds,
                                           BuffTextType text = BuffTextType::None);
    // Strengthen raises one attribute for a while, Weaken lowers it. Both show a text about it at the target.
    static void Strengthen(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                           const std::string& effect = {});
    static void Weaken(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                       const std::string& effect = {});
    static BuffEntity* AddIntervalBuffToTarget(Fighter* target, float interval, const std::string& effect,
                                               float seconds, TargetAction onInterval, TargetAction onStart = {},
                                               TargetAction onStop = {});
    // Gives the target a shield against one type of damage, or against all (None). amount is the damage that it can
    // absorb in total; onAbsorb gets each absorbed part.
    static BuffEntity* AddSheildToTarget(Fighter* target, const std::string& effect, float seconds, int amount,
                                         HurtType type = HurtType::None,
                                         std::function<void(Fighter*, int)> onAbsorb = {}, TargetAction onStart = {},
                                         TargetAction onStop = {});
    static void ShowBuffText(Fighter* target, BuffTextType text);
    static void ChangeTargetAttr(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method, float value,
                                 BuffTextType text = BuffTextType::None);
    // Returns the new attack interval after a change of the attack speed.
    static float CalculateAttackSpeed(float oldInterval, float change, ValueChangeMethod method);

    // --- Mana of both sides
    void RecoverMagic(float amount);
    bool IsEnemyManaHolderAlive() const;  // true while the enemy lord, who holds the mana, is alive
    void FrozenEnemyMagic(float seconds);

    // --- Summoned fighters. They disappear when the stage or the skill ends, or when DismissSummons is called. First
    // show the ring in which the fighter appears, at the same position: it is then drawn where he is.
    Fighter* SummonFighter(int typeID, int summonLevel, const glm::vec3& position, const glm::quat& rotation);
    void DismissSummons();

    // --- Effects at a fighter, at a point of his body or at a position. onAct is called at the effect's hit event.
    EffectController* ShowEffect(const std::string& name, const Fighter* target, Action onAct = {});
    EffectController* ShowEffect(const std::string& name, GameObject* point, Action onAct = {});
    EffectController* ShowEffect(const std::string& name, const glm::vec3& position, Action onAct = {},
                                 const glm::quat& rotation = glm::quat(1, 0, 0, 0));
    // Shows the main effect at the caster as soon as a fight runs: before the first one, the fighters are outside the
    // screen.
    void ShowMainOnceFighting();
    void StopEffect(EffectController* effect);                     // ignores null and effects that have ended
    EffectController* KeepWhileCasting(EffectController* effect);  // stops the effect at the end of the cast
    EffectController* KeepWhileAlive(EffectController* effect);    // stops the effect after the caster's death
    // Shows the main effect on the ground, scaled to the radius.
    void ShowAreaEffect(const glm::vec3& center, float radius, Action onAct);
    // Shows the main effect on the ground at the fighter's current position and calls strike for each enemy within the
    // radius when it hits. Does nothing if the fighter is invalid.
    void Blast(const Fighter* target, float radius, TargetAction strike);
    void Blast(const glm::vec3& center, float radius, TargetAction strike);
    // Shows the main effect in front of the caster and calls strike for each enemy in a sector when it hits. degrees is
    // the angle to each side.
    void Sweep(float degrees, float radius, TargetAction strike);
    // Shows an effect above the target and calls strike when it hits.
    void PointEffectAtTarget(const std::string& name, Fighter* target, TargetAction strike);
    // Sends an effect to the target, from the caster unless another point is given, and calls strike if the target is
    // still alive on arrival.
    void FlyEffectToTarget(const std::string& name, Fighter* target, TargetAction strike, GameObject* from = nullptr);
    // Sends an effect from one point to another, which usually belongs to the target, and calls onReach on arrival.
    // onReach must stop the effect, and check whether the target is still alive.
    void FlyEffectTo(EffectController* effect, GameObject* from, GameObject* to, GameObject* target, Action onReach);
    // Sends a shock wave straight ahead that calls strike once for each enemy in its path.
    void LanuchShockWave(const std::string& name, GameObject* from, TargetAction strike);
    void LanuchShockWave(const std::string& name, const glm::vec3& from, const glm::quat& rotation,
                         TargetAction strike);
    // Shows the effect as a beam between two points. onAct is called at its hit event.
    EffectController* ShowBeam(const std::string& name, GameObject* from, GameObject* to, Action onAct = {});
    GameObject* GetFullScreenStartPoint() const;
    glm::quat GetActorPositiveDirection() const;  // rotation towards the enemy's side

    // --- Repeated hits, in scaled game time
    // Calls strike once immediately and again after each interval. A new volley stops the previous one; an endless one
    // runs until StopVolley.
    static constexpr int EndlessStrikes = 1 << 30;
    void StartVolley(int strikes, float interval, Action strike);
    void AddVolley(int strikes, float interval, Action strike);  // like StartVolley, but the previous volley continues
    void StopVolley();

    // --- Functions that act on the caster himself
    void MarkAsPassiveSkill() { isPassive = true; }  // the skill is never cast
    // Raises an attribute of the caster by a percentage of its value, for the rest of the battle.
    void IncreaseAttribute(int FighterBattleAttribute::*attribute, float percent);
    void StopCastAnima();  // ends the cast: the caster returns to normal attacks
    void SearchNewTarget();
    void CastAnima(CastAnimaType type);  // plays another cast animation without starting a new cast
    void LookAtTarget(const Fighter* target);
    bool BlinkToTarget(Fighter* target);  // teleports the caster to the target; false if the target is invalid

    Fighter* m_actor = nullptr;
    std::shared_ptr<SkillInfo> m_skillInfo;
    SkillUI* m_ui = nullptr;
    CastAnimaType m_animaType = CastAnimaType::NormalAnima;
    bool isPassive = false;
    bool blockUserInput = false;     // the player can't cast the skill; it is only cast automatically
    bool isStartedByPlayer = false;  // true while StartAct runs after a press of the button; false for automatic casts
    bool desposed = false;
    bool isCasting = false;

    void OnAnimationEvent(const std::string& event, int number) override;
    void OnDestroy() override { Despose(); }

private:
    using EventCallback = std::function<void(BaseEventBody&)>;
    template <class Arg>
    struct EventArgument;
    struct Subscription {
        CustomEventType type;
        bool isOwnerOnly;
        EventCallback handler;
    };
    struct KeptEffect {
        EffectController* effect;
        bool stopsAfterCast;
    };

    static void RegisterScript(int skillID, BaseSkill* (*add)(GameObject*), CastAnimaType animaType);
    // Decides by chance whether the target resists crowd control, and shows a text if so.
    static bool ResistsControl(Fighter* target, float probability);
    void Subscribe(CustomEventType type, bool isOwnerOnly, EventCallback handler);
    void OnEvent(BaseEventBody& info);
    void BindButton();
    void ShowCastTip() { ShowCastTip(CheckCanCast()); }
    void ShowCastTip(bool value);
    void OnStageComplete() { ShowCastTip(false); }
    void OnLordCast(Fighter* lord);
    void OnLordCastOver(Fighter* lord);
    void OnSkillLock() { blockUserInput = true; }
    void ForgetEffect(const EffectController* effect);
    EffectController* KeepEffect(EffectController* effect, bool stopsAfterCast);
    void StopKeptEffects(bool alsoAlive);
    void LaunchWave(EffectController* wave, TargetAction strike);
    Routine RunVolley(int strikes, float interval, Action strike);

    std::vector<Subscription> m_subscriptions;
    std::vector<KeptEffect> m_keptEffects;
    FighterList m_summonedFighters;
    bool m_isListeningToStageEvents = false;
};

template <>
struct BaseSkill::EventArgument<BaseEventBody&> {
    static BaseEventBody& From(BaseEventBody& info) { return info; }
};
template <>
struct BaseSkill::EventArgument<HurtEventBody&> {
    static HurtEventBody& From(BaseEventBody& info) { return dynamic_cast<HurtEventBody&>(info); }
};
template <>
struct BaseSkill::EventArgument<Fighter*> {
    static Fighter* From(BaseEventBody& info) { return FighterOfEvent(info); }
};
template <>
struct BaseSkill::EventArgument<int> {
    static int From(BaseEventBody& info) { return info.eventData().Number().value_or(0); }
};
