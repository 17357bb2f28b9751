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

// A skill that a fighter, a lord or a bond brings into a battle: a component of its fighter. The base knows the row,
// the button and the road of a cast, and has a word for everything that skills do; a script says its rule and nothing
// else.
//
// A cast begins when the fighter enters its cast state and ends when he leaves it, whatever the reason; between the two
// the clip tells its moments.
class BaseSkill : public Component {
public:
    using Action = std::function<void()>;
    using TargetAction = std::function<void(Fighter*)>;

    // Puts the class of an id on a fighter's object; an id without one gives a skill that only plays its clip.
    static BaseSkill* AddSkillToTarget(GameObject* object, int skillID);
    template <class T>
    static void Register(int skillID, CastAnimaType animaType = CastAnimaType::NormalAnima) {
        Enter(
            skillID, [](GameObject* object) -> BaseSkill* { return object->Add<T>(); }, animaType);
    }

    virtual void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui);
    virtual void Despose();  // final

    // --- The road of a cast
    bool OnSkillBtn() { return !blockUserInput && StartAct(); }
    virtual bool StartAct();  // false when it may not
    virtual bool CheckCanCast();
    void CastBegin();  // the cast state was entered
    void StopAct();    // and left

    // --- Moments of the clip
    virtual void OnCastAnimaStart() {}
    virtual void OnCastAnimaLanuch() {}
    virtual void OnCastAnimaEnd() { StopCastAnima(); }
    virtual void OnShowSpecial(bool /*shown*/) {}

    CastAnimaType animaType() const { return m_animaType; }
    const SkillConfig* config() const;
    int SkillId() const;

protected:
    // --- What a script says
    virtual void SkillInit() {}      // its own set-up: most have none
    virtual void SkillDespose() {}   // what it leaves beyond subscriptions, buffs, summons and kept effects
    virtual void OnCastBegin();      // shows the row's cast effect
    virtual void Deactive() {}       // what its cast switched on ends here
    virtual void LanuchMissile() {}  // blows of the clip, only while it is being cast
    virtual void OnComboHit(int /*number*/) {}
    virtual void Active();  // queues the cast, without asking whether it may

    // --- Its row: neither letters nor level change in a battle. A letter that is missing is 0.
    float A = 0, B = 0, C = 0, D = 0, E = 0, F = 0, G = 0, H = 0, I = 0;
    std::string main, cast, hit1, hit2, hit3;  // effects
    int level() const;

    int Level(float base, float grow) const { return LevelAdditionValue(base, grow, level()); }
    float LevelShare(float divisor, float base) const;  // level / divisor + base; 0 for a divisor of 0
    static int LevelAdditionValue(float base, float grow, int level);
    static float ToPercent(float value) { return value > 1 ? value / 100 : value; }  // 50 and 0.5 are a half
    static int Share(float percent, int number) {
        return RoundHalfEven(ToPercent(percent) * static_cast<float>(number));
    }
    static bool ProbabilityHappen(float percent);
    // A chance that falls with each level that somebody stands above the skill, down to 0.
    float LevelProbability(const Fighter* target, float percent, float lvDecreasePercent) const;
    // Who stands above the skill's level resists it, the likelier the higher he stands. The text says so.
    bool LevelProbabilityHappen(Fighter* target, float lvDecreasePercent,
                                BuffTextType resisted = BuffTextType::None) const;

    // --- What it hears, until it ends. The method takes nothing, a HurtEventBody&, the number that came along, or the
    // Fighter* whom it is about: for whom it was, else who raised it.
    //
    //     Listen(CustomEventType::Start_Fight, &Skill_65::Pulse);
    //     ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_50::OnHurt);  // raised by the actor alone
    template <class Skill, class... Args>
    void Listen(CustomEventType type, void (Skill::*method)(Args...)) {
        Hear(type, false,
             [this, method](BaseEventBody& info) { (static_cast<Skill*>(this)->*method)(Heard<Args>::From(info)...); });
    }
    template <class Skill, class... Args>
    void ListenToOwner(CustomEventType type, void (Skill::*method)(Args...)) {
        Hear(type, true,
             [this, method](BaseEventBody& info) { (static_cast<Skill*>(this)->*method)(Heard<Args>::From(info)...); });
    }

    static Fighter* About(const BaseEventBody& info);  // of a hurt its victim

    // --- Whom: live fighters, each list a copy of its own, seen from the side on which the actor fights now
    static constexpr FighterAttackType Anyone = FighterAttackType::None;
    static constexpr float Everywhere = 1e9f;
    static bool IsTargetValid(const Fighter* target);  // in battle and ready
    FighterList GetAllEnemy(FighterAttackType type = Anyone) const;
    FighterList GetAllFriend(FighterAttackType type = Anyone) const;  // the actor included
    FighterList GetTargets(BattleSide side, FighterAttackType type = Anyone) const;
    bool AnyEnemy() const { return !GetAllEnemy().empty(); }
    bool IsEnemy(const Fighter* fighter) const { return fighter->curSide != m_actor->curSide; }
    Fighter* GetEnemyLord() const;
    Fighter* GetFriendLord() const;
    FighterList GetEnemyInFrontSector(float sectorDegree, float radius, FighterAttackType type = Anyone) const;
    FighterList GetEnemySurround(float radius, FighterAttackType type = Anyone) const;  // around the actor
    FighterList GetEenmyInCircle(const glm::vec3& center, float radius, FighterAttackType type = Anyone) const;
    FighterList GetTargetSurround(BattleSide side, float radius) const;  // around the actor, himself included
    Fighter* GetNearestEnemy() const;
    Fighter* GetFarthestEnemy() const;
    Fighter* GetWeakestFriend(FighterAttackType type = Anyone) const { return GetWeakestTarget(GetAllFriend(type)); }
    Fighter* GetWeakestEnmey(FighterAttackType type = Anyone) const { return GetWeakestTarget(GetAllEnemy(type)); }
    Fighter* GetPowerfulEnmey(FighterAttackType type = Anyone) const;  // by physical power
    Fighter* GetRandomEnemy() const;
    Fighter* GetRandomEnemy(FighterAttackType type, float probability) const;  // of that type, if chance will have it
    FighterList GetRandomEnemyWithCount(int count) const { return GetRandomFightersWithCount(count, GetAllEnemy()); }
    static FighterList GetRandomFightersWithCount(int count, FighterList from);  // in their order
    static Fighter* GetRandomTarget(const FighterList& from);
    static Fighter* GetWeakestTarget(const FighterList& from);  // by the share of health; of equals the last
    static Fighter* GetAttrSortTarget(const FighterList& from, FighterAttrEnum attribute, SortType sort);
    static void SortByCurWeaknessDown(FighterList& list);  // the weakest first
    static float TargetCurHpPercent(const Fighter* target);
    static bool IsTargetHaveJiban(const Fighter* target, int jibanId);
    bool IsActorTargetInReach() const { return m_actor->IsTargetValid() && m_actor->IsTargetInAttackRange(); }

    // --- Hurt and heal. Everything that is done to a fighter passes over those who aren't valid.
    void PhysicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    void MagicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    void DebuffHurtTarget(Fighter* target, int hurt, const std::string& hitEffect = {});
    static void KillTarget(Fighter* target);
    void SkillHealTarget(Fighter* target, float magicPercent, int heal, const std::string& effect = {});
    static void DirectHealTarget(Fighter* target, int heal, const std::string& effect = {});
    // The dead alone, and nobody whom his own summoner has sent away. True when he comes back.
    bool ReviveTarget(Fighter* target, float hpPercent, const std::string& effect);
    bool IsFallenFriend(const Fighter* fallen) const;  // who began on the actor's side and may be revived or replaced

    // --- Control
    static void StunTarget(Fighter* target, float seconds);
    static void FrozenTarget(Fighter* target, float seconds, const std::string& effect);
    static void UnFrozenTarget(Fighter* target);
    static void MindControlTarget(Fighter* target, float seconds, const std::string& effect);
    void TauntTarget(Fighter* target);  // by the actor
    static void FlyTarget(Fighter* target, float height);
    void BeatBackTarget(Fighter* target, float distance);
    static void SilenceTarget(Fighter* target, bool value);
    static void SlowDownTarget(Fighter* target, float percent);  // stays so until it is set again; 0: full speed
    static void TargetImmuneControlSwitch(Fighter* target, bool value);
    static void AddImmuneProb(Fighter* target, float amount);
    // The same for a while.
    static void Slow(Fighter* target, float percent, float seconds, const std::string& effect = {});
    static void Silence(Fighter* target, float seconds, const std::string& effect = {});
    // Neither blows nor physical skills hurt him, or no magic does.
    static BuffEntity* Immunize(Fighter* target, HurtType type, float seconds, const std::string& effect = {});
    BuffEntity* HurtEachSecond(Fighter* target, int hurt, float seconds, const std::string& effect = {});
    static BuffEntity* HealEachSecond(Fighter* target, int heal, float seconds, const std::string& effect = {});

    // --- Buffs. Each is independent of all others; a duration of 0 lasts until its owner dies.
    static BuffEntity* AddBaseBuffToTarget(Fighter* target, const std::string& effect, float seconds,
                                           TargetAction onStart, TargetAction onStop);
    static BuffEntity* AddAttrBuffToTarget(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method,
                                           float value, const std::string& effect, float seconds,
                                           BuffTextType text = BuffTextType::None);
    // One attribute more or less for a while, and the word that says so.
    static void Strengthen(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                           const std::string& effect = {});
    static void Weaken(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                       const std::string& effect = {});
    static BuffEntity* AddIntervalBuffToTarget(Fighter* target, float interval, const std::string& effect,
                                               float seconds, TargetAction onInterval, TargetAction onStart = {},
                                               TargetAction onStop = {});
    // Absorbs that much hurt of one type, or of all. onAbsorb gets what it took.
    static BuffEntity* AddSheildToTarget(Fighter* target, const std::string& effect, float seconds, int amount,
                                         HurtType type = HurtType::None,
                                         std::function<void(Fighter*, int)> onAbsorb = {}, TargetAction onStart = {},
                                         TargetAction onStop = {});
    static void ShowBuffText(Fighter* target, BuffTextType text);
    static void ChangeTargetAttr(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method, float value,
                                 BuffTextType text = BuffTextType::None);
    static float CalculateAttackSpeed(float oldInterval, float change, ValueChangeMethod method);  // the new interval

    // --- The side's mana
    void RecoverMagic(float amount);
    bool HasEnemyMagic() const;  // whose lord still stands
    void FrozenEnemyMagic(float seconds);

    // --- Summons. They end with their stage, with the skill, and when it dismisses them.
    Fighter* SummonFighter(int typeID, int summonLevel, const glm::vec3& position, const glm::quat& rotation);
    void DismissSummons();
    const FighterList& Summons() const { return m_summons; }

    // --- Effects: at a fighter, at a point of his body, or at a place. The action runs when the effect acts.
    EffectController* ShowEffect(const std::string& name, const Fighter* at, Action onAct = {});
    EffectController* ShowEffect(const std::string& name, GameObject* point, Action onAct = {});
    EffectController* ShowEffect(const std::string& name, const glm::vec3& place, Action onAct = {},
                                 const glm::quat& rotation = glm::quat(1, 0, 0, 0));
    void StopEffect(EffectController* effect);                     // nothing for none and for one that has ended
    EffectController* KeepWhileCasting(EffectController* effect);  // ends with the cast, however that ends
    EffectController* KeepWhileAlive(EffectController* effect);    // ends with the skill
    // The row's main effect on the ground, as large as the radius.
    void ShowArea(const glm::vec3& center, float radius, Action onAct);
    // The same where somebody stands now; when it acts, each enemy within the radius of that place is struck. Nothing
    // without a valid fighter.
    void Blast(const Fighter* at, float radius, TargetAction strike);
    void Blast(const glm::vec3& center, float radius, TargetAction strike);
    // The same for the ground before the actor, up to so many degrees to both sides of where he looks.
    void Sweep(float degrees, float radius, TargetAction strike);
    // An effect over him that strikes when it acts.
    void PointEffectAtTarget(const std::string& name, Fighter* target, TargetAction strike);
    // Flies to him, from the actor unless a point is given, and strikes if he still stands then.
    void FlyEffectToTarget(const std::string& name, Fighter* target, TargetAction strike, GameObject* from = nullptr);
    // The same for an effect that is shown already and stays with the caller. Tells in any case when it is there.
    void FlyEffectTo(EffectController* effect, GameObject* from, GameObject* to, GameObject* target, Action onReach);
    // Runs straight on and strikes every enemy on its way once.
    void LanuchShockWave(const std::string& name, GameObject* from, TargetAction strike);
    void LanuchShockWave(const std::string& name, const glm::vec3& from, const glm::quat& rotation,
                         TargetAction strike);
    // A beam from point to point.
    EffectController* ShowBeam(const std::string& name, GameObject* from, GameObject* to, Action onAct = {});
    GameObject* GetFullScreenStartPoint() const;
    glm::quat GetActorPositiveDirection() const;  // the way his side faces

    // --- Time, scaled as the game is
    // Strikes at once and then after each interval. A new volley ends the former; one without an end of its own goes on
    // until StopVolley.
    static constexpr int Endless = 1 << 30;
    void Volley(int strikes, float interval, Action strike);
    void AddVolley(int strikes, float interval, Action strike);  // beside those that run
    void StopVolley();

    // --- The actor
    void MarkAsPassiveSkill() { isPassive = true; }                    // is never cast
    void Grow(int FighterBattleAttribute::*attribute, float percent);  // by a share of what he has, for good
    void StopCastAnima();                                              // ends the cast
    void SearchNewTarget();
    void CastAnima(CastAnimaType type);  // the clip alone, once more within a cast
    void LookAtTarget(const Fighter* target);
    bool BlinkToTarget(Fighter* target);  // right before him; false when he isn't valid

    Fighter* m_actor = nullptr;
    std::shared_ptr<SkillInfo> m_skillInfo;
    SkillUI* m_ui = nullptr;
    CastAnimaType m_animaType = CastAnimaType::NormalAnima;
    bool isPassive = false;
    bool blockUserInput = false;  // casts go on by plan alone
    bool desposed = false;
    bool isCasting = false;

    void OnClip(const std::string& event, int number) override;
    void OnDestroy() override { Despose(); }

private:
    using Hearing = std::function<void(BaseEventBody&)>;
    template <class Arg>
    struct Heard;
    struct Subscription {
        CustomEventType type;
        bool ofOwner;
        Hearing call;
    };
    struct Kept {
        EffectController* effect;
        bool whileCasting;
    };

    static void Enter(int skillID, BaseSkill* (*add)(GameObject*), CastAnimaType animaType);
    static bool IsSpared(Fighter* target, float probability);  // by his luck, and says so
    void Hear(CustomEventType type, bool ofOwner, Hearing call);
    void OnEvent(BaseEventBody& info);
    void BindButton();
    void ShowCastTip() { ShowCastTip(CheckCanCast()); }
    void ShowCastTip(bool value);
    void OnStageComplete() { ShowCastTip(false); }
    void OnLordCast(Fighter* lord);
    void OnLordCastOver(Fighter* lord);
    void OnSkillLock() { blockUserInput = true; }
    void Forget(const EffectController* effect);
    EffectController* Keep(EffectController* effect, bool whileCasting);
    void EndKept(bool alsoAlive);
    void Launch(EffectController* wave, TargetAction strike);
    Routine Strike(int strikes, float interval, Action strike);

    std::vector<Subscription> m_subscriptions;
    std::vector<Kept> m_kept;
    FighterList m_summons;
    bool m_watchesStages = false;
};

template <>
struct BaseSkill::Heard<BaseEventBody&> {
    static BaseEventBody& From(BaseEventBody& info) { return info; }
};
template <>
struct BaseSkill::Heard<HurtEventBody&> {
    static HurtEventBody& From(BaseEventBody& info) { return dynamic_cast<HurtEventBody&>(info); }
};
template <>
struct BaseSkill::Heard<Fighter*> {
    static Fighter* From(BaseEventBody& info) { return About(info); }
};
template <>
struct BaseSkill::Heard<int> {
    static int From(BaseEventBody& info) { return info.eventData().Number().value_or(0); }
};
