/*
 * Checks a target, then hands the work to the fighter, his attributes or a buff component added to
 * his game object, and shows the matching effect or text. Lasting changes run through buffs: the
 * component is created and given its values, then StartBuff starts it with callbacks for its start
 * and stop, so that a change such as slowing is taken back at the end. Switching slowness, silence
 * or control immunity off asks only that the fighter exists, because he may have died meanwhile.
 * Functions that return a buff give nullptr for a refused target. Summons are listed in
 * m_summonedFighters until a stage event dismisses them.
 */
#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/MagicManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "skills/BaseSkill.h"
#include "skills/buffs/AttrBuff.h"
#include "skills/buffs/IntervalBuff.h"
#include "skills/buffs/MindControlBuff.h"
#include "skills/buffs/SheildBuff.h"

// This file implements the functions of BaseSkill for damage, healing, crowd control, buffs, mana and summons.

static BuffEntity* StartBuff(BuffEntity* buff, Fighter* target, const std::string& effect, float seconds,
                             BuffEntity::GetFighter onStart = {}, BuffEntity::GetFighter onStop = {}) {
    // The callbacks must be in place before Active starts the buff. Buffs with values of their own
    // (AttrBuff, IntervalBuff, SheildBuff) get them through Set before they are passed in here.
    buff->Init(target, effect, seconds, std::move(onStart), std::move(onStop));
    buff->Active();
    return buff;
}

// Lets callers pass their text parameter on unchecked: None shows nothing. The target itself is
// not checked, so callers do that first.
void BaseSkill::ShowBuffText(Fighter* target, BuffTextType text) {
    if (text != BuffTextType::None) target->view->ShowBuffText(text);
}

// --- Damage and healing

void BaseSkill::PhysicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect) {
    // An invalid target gets neither damage nor effect. Validity is tested before the hit, so a
    // blow that kills still shows its effect.
    if (!IsTargetValid(target)) return;
    target->UnderPhysicalSkillHurt(m_actor, hurt);
    if (!hitEffect.empty()) ShowEffect(hitEffect, target->hitPoint());
}

void BaseSkill::MagicalSkillHurtTarget(Fighter* target, int hurt, const std::string& hitEffect) {
    if (!IsTargetValid(target)) return;
    target->UnderMagicSkillHurt(m_actor, hurt);
    if (!hitEffect.empty()) ShowEffect(hitEffect, target->hitPoint());
}

// Damage of lasting effects such as HurtEachSecond goes through here. Unlike the two functions
// above, it shows the effect on the fighter himself and not at his hit point.
void BaseSkill::DebuffHurtTarget(Fighter* target, int hurt, const std::string& hitEffect) {
    if (!IsTargetValid(target)) return;
    target->BeenDebuffHurt(hurt, m_actor);
    if (!hitEffect.empty()) ShowEffect(hitEffect, target);
}

void BaseSkill::KillTarget(Fighter* target) {
    if (IsTargetValid(target)) target->BeenSeckill();
}

void BaseSkill::SkillHealTarget(Fighter* target, float magicPercent, int heal, const std::string& effect) {
    if (!IsTargetValid(target)) return;
    // The share taken from magic and the fixed amount are passed on separately; how they combine
    // is left to the fighter.
    target->BeenHealBySkill(m_actor, ToPercent(magicPercent), heal);
    if (!effect.empty()) ShowEffect(effect, target->hitPoint());
}

void BaseSkill::DirectHealTarget(Fighter* target, int heal, const std::string& effect) {
    if (!IsTargetValid(target)) return;
    target->BeenDirectHeal(heal);
    // Takes the effect straight from the pool because this function has no caster, which also lets
    // HealEachSecond call it without capturing the skill. The effect therefore has no callback to
    // ForgetEffect and must not be put among the kept effects.
    if (!effect.empty()) EffectPool::GetEffect(effect)->ShowAt(target->gameObject);
}

// Compares the sides on which both began, not curSide, which the target searches use. It does not
// test whether the fighter is dead, so the caller must pass one who has fallen. The caster himself
// and dismissed summons are refused.
bool BaseSkill::IsFallenFriend(const Fighter* fallen) const {
    return fallen && fallen != m_actor && fallen->initSide == m_actor->initSide && !fallen->isDismissed;
}

// Brings back a fighter who still exists but is no longer valid. The result says only that the
// revival has begun: health returns later, when the effect acts.
bool BaseSkill::ReviveTarget(Fighter* target, float hpPercent, const std::string& effect) {
    if (!Exists(target) || target->IsSelfValid() || target->isDismissed) return false;
    // The dying has to be stopped and the fighter registered again before the effect runs, since
    // the revival itself waits for that effect.
    target->StopDead();
    BattleManager::instance()->Register(target);
    ShowEffect(effect, target, [target, hpPercent] {
        // Time has passed since the first check: the fighter may be gone, or something else may
        // have revived him, and a second revival would set his health again.
        if (Exists(target) && !target->IsSelfValid()) target->Revive(hpPercent);
    });
    return true;
}

// --- Crowd control

bool BaseSkill::ResistsControl(Fighter* target, float probability) {
    // True means that the target resisted. With a probability of zero or less no random number is
    // drawn, so ordinary fighters go straight on to the control.
    if (probability <= 0 || !ProbabilityHappen(probability)) return false;
    target->view->ShowBuffText(BuffTextType::Immune);
    return true;
}

void BaseSkill::StunTarget(Fighter* target, float seconds) {
    if (IsTargetValid(target) && !ResistsControl(target, target->attribute->ImmuneStunProb)) target->ActStun(seconds);
}

// Returns true if the target is now frozen, including when a running freeze was only prolonged.
// Full immunity and shortening are settled before the random resistance, so no draw is made for a
// freeze that could not work anyway.
bool BaseSkill::FrozenTarget(Fighter* target, float seconds, const std::string& effect) {
    if (!IsTargetValid(target)) return false;
    const FighterBattleAttribute& attribute = *target->attribute;
    // The target's reduction is taken off each new freeze: 3 seconds with a MinusFrozenTime of 1
    // leave 2, while 1 second leaves 0 and counts as immune.
    const float remainingSeconds = seconds - attribute.MinusFrozenTime;
    if (attribute.IsImmuneFrozen || remainingSeconds <= 0) {
        ShowBuffText(target, BuffTextType::Immune);
        return false;
    }
    if (ResistsControl(target, attribute.ImmuneFrozenProb)) return false;
    // A second freeze adds its time to the first and does not call ActFrozen again, so its own
    // effect name is not used.
    if (target->isFrozen)
        target->frozenTime += remainingSeconds;
    else
        target->ActFrozen(remainingSeconds, effect);
    return true;
}

void BaseSkill::UnFrozenTarget(Fighter* target) {
    // Does not leave the frozen state directly but sets the remaining time to zero, the same field
    // that FrozenTarget prolongs.
    if (IsTargetValid(target) && target->isFrozen) target->frozenTime = 0;
}

// With value false it returns true in any case, even if the fighter is gone. With value true the
// result tells whether the silence took hold, and Silence adds its buff only then.
bool BaseSkill::SilenceTarget(Fighter* target, bool value) {
    if (!value) {
        if (Exists(target)) target->SetSilenced(false);
        return true;
    }
    if (!IsTargetValid(target) || ResistsControl(target, target->attribute->ImmuneSilentProb)) return false;
    ShowBuffText(target, BuffTextType::Silence);
    // A cast in progress is broken off first, so that the silenced fighter does not finish it but
    // goes on with normal attacks.
    if (target->stateMachine->IsInState(StateEnum::CastSkill))
        target->stateMachine->ChangeToState(FighterNormalAttack());
    target->SetSilenced(true);
    return true;
}

// Fixed immunity is tested before the random one, and both leave a running control untouched.
void BaseSkill::MindControlTarget(Fighter* target, float seconds, const std::string& effect) {
    if (!IsTargetValid(target)) return;
    if (target->attribute->IsImmuneControl) {
        ShowBuffText(target, BuffTextType::Immune);
        return;
    }
    if (ResistsControl(target, target->attribute->ImmuneControlProb)) return;
    // A fighter carries one control at a time: if he has 2 seconds left and is controlled for 3
    // more, the existing buff is extended by 3 instead of a second one being added. The effect
    // passed with the later call is then not shown.
    if (auto* existingBuff = target->Get<MindControlBuff>()) {
        existingBuff->AddDuration(seconds);
    } else {
        StartBuff(target->gameObject->Add<MindControlBuff>(), target, effect, seconds);
    }
}

void BaseSkill::TauntTarget(Fighter* target) {
    if (IsTargetValid(target)) target->ActTauntBy(m_actor);
}

void BaseSkill::FlyTarget(Fighter* target, float height) {
    if (IsTargetValid(target)) target->ActFly(height);
}

void BaseSkill::BeatBackTarget(Fighter* target, float distance) {
    if (IsTargetValid(target)) target->ActBeatBack(m_actor, distance);
}

void BaseSkill::SlowDownTarget(Fighter* target, float percent, bool value) {
    // Slowing needs a valid target, but the end of it must also reach a fighter who has died. Both
    // calls have to pass the same percent, as Slow does, because the amount is handed over with
    // the release too.
    if (Exists(target) && (!value || IsTargetValid(target)))
        target->SetSlowed(std::clamp(ToPercent(percent), 0.0f, 1.0f), value);
}

// The immunities are counters, not flags. Two sources raise them to 2, and when one ends they
// stand at 1, so the fighter stays immune. Each switching on therefore needs exactly one switching
// off.
void BaseSkill::TargetImmuneControlSwitch(Fighter* target, bool value) {
    if (!Exists(target) || (value && !IsTargetValid(target))) return;
    FighterBattleAttribute& attribute = *target->attribute;
    for (int* immunity : {&attribute.IsImmuneStun, &attribute.IsImmuneShift, &attribute.IsImmuneFrozen,
                          &attribute.IsImmuneSilent, &attribute.IsImmuneControl})
        *immunity += value ? 1 : -1;
}

// Changes the chances that ResistsControl draws against. The sums are not limited here, and a
// negative amount takes an earlier one back.
void BaseSkill::AddImmuneProb(Fighter* target, float amount) {
    if (!Exists(target)) return;
    FighterBattleAttribute& attribute = *target->attribute;
    for (float* chance : {&attribute.ImmuneStunProb, &attribute.ImmuneFrozenProb, &attribute.ImmuneSilentProb,
                          &attribute.ImmuneControlProb})
        *chance += amount;
}

// The slowing happens in the buff's callbacks, so a target that gets no buff is not slowed either.
// Both callbacks capture the same percent, which keeps start and stop matched.
void BaseSkill::Slow(Fighter* target, float percent, float seconds, const std::string& effect) {
    AddBaseBuffToTarget(
        target, effect, seconds,
        [percent](Fighter* slowed) {
            ShowBuffText(slowed, BuffTextType::SlowDown);
            SlowDownTarget(slowed, percent, true);
        },
        [percent](Fighter* slowed) { SlowDownTarget(slowed, percent, false); });
}

void BaseSkill::Silence(Fighter* target, float seconds, const std::string& effect) {
    // The silence comes first because the target may resist it, and then no buff or effect may
    // appear. As it is already in force, the buff needs no start action and only lifts it at the
    // end.
    if (SilenceTarget(target, true))
        AddBaseBuffToTarget(target, effect, seconds, {}, [](Fighter* silenced) { SilenceTarget(silenced, false); });
}

BuffEntity* BaseSkill::Immunize(Fighter* target, HurtType type, float seconds, const std::string& effect) {
    // Picks the counter through a pointer to member, so that both callbacks change the same one.
    // Any type other than MagicSkillHurt gives immunity to physical hurt.
    const auto immunity = type == HurtType::MagicSkillHurt ? &FighterBattleAttribute::IsImmuneMagicalHurt
                                                           : &FighterBattleAttribute::IsImmunePhysicalHurt;
    // Counting up and down lets several immunities overlap: the first to end leaves the others in
    // force.
    return AddBaseBuffToTarget(
        target, effect, seconds, [immunity](Fighter* immune) { ++((*immune->attribute).*immunity); },
        [immunity](Fighter* immune) { --((*immune->attribute).*immunity); });
}

BuffEntity* BaseSkill::HurtEachSecond(Fighter* target, int hurt, float seconds, const std::string& effect) {
    // The callback captures the skill because DebuffHurtTarget names the caster as the source of
    // the damage. The target is checked again at each tick there.
    return AddIntervalBuffToTarget(target, 1, effect, seconds,
                                   [this, hurt](Fighter* suffering) { DebuffHurtTarget(suffering, hurt); });
}

BuffEntity* BaseSkill::HealEachSecond(Fighter* target, int heal, float seconds, const std::string& effect) {
    return AddIntervalBuffToTarget(target, 1, effect, seconds,
                                   [heal](Fighter* recovering) { DirectHealTarget(recovering, heal); });
}

// --- Buffs and changes of attributes

BuffEntity* BaseSkill::AddBaseBuffToTarget(Fighter* target, const std::string& effect, float seconds,
                                           TargetAction onStart, TargetAction onStop) {
    // Tested before Add, so that a refused target is not left with a component that was never
    // started.
    if (!IsTargetValid(target)) return nullptr;
    return StartBuff(target->gameObject->Add<BuffEntity>(), target, effect, seconds, std::move(onStart),
                     std::move(onStop));
}

BuffEntity* BaseSkill::AddAttrBuffToTarget(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method,
                                           float value, const std::string& effect, float seconds, BuffTextType text) {
    // Only changes relative to the old value are accepted: Set is refused before a buff is added.
    if (!IsTargetValid(target) || method == ValueChangeMethod::Set) return nullptr;
    auto* buff = target->gameObject->Add<AttrBuff>();
    // The buff must know what to change before StartBuff makes it active.
    buff->Set(attribute, method, value);
    StartBuff(buff, target, effect, seconds);
    ShowBuffText(target, text);
    return buff;
}

// Only the text depends on the attribute: the two powers and the two crits have their own, and
// everything else shows the defence text.
void BaseSkill::Strengthen(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                           const std::string& effect) {
    using enum FighterAttrEnum;
    const bool isPower = attribute == Power_physical || attribute == Power_magical;
    const bool isCrit = attribute == Crit_physical || attribute == Crit_magical;
    AddAttrBuffToTarget(target, attribute, ValueChangeMethod::Increase, static_cast<float>(amount), effect, seconds,
                        isPower  ? BuffTextType::PowerIncrese
                        : isCrit ? BuffTextType::CritIncrese
                                 : BuffTextType::DefenceIncrese);
}

void BaseSkill::Weaken(Fighter* target, FighterAttrEnum attribute, int amount, float seconds,
                       const std::string& effect) {
    using enum FighterAttrEnum;
    // Crit has no text of its own here, unlike in Strengthen, so all but the two powers show the
    // defence text.
    const bool isPower = attribute == Power_physical || attribute == Power_magical;
    AddAttrBuffToTarget(target, attribute, ValueChangeMethod::Decrease, static_cast<float>(amount), effect, seconds,
                        isPower ? BuffTextType::PowerDecrese : BuffTextType::DefenceDecrese);
}

BuffEntity* BaseSkill::AddIntervalBuffToTarget(Fighter* target, float interval, const std::string& effect,
                                               float seconds, TargetAction onInterval, TargetAction onStart,
                                               TargetAction onStop) {
    if (!IsTargetValid(target)) return nullptr;
    auto* buff = target->gameObject->Add<IntervalBuff>();
    // Interval and action must be set before the buff starts. The start and stop actions are
    // separate from the repeated one and may be left empty.
    buff->Set(interval, std::move(onInterval));
    return StartBuff(buff, target, effect, seconds, std::move(onStart), std::move(onStop));
}

BuffEntity* BaseSkill::AddSheildToTarget(Fighter* target, const std::string& effect, float seconds, int amount,
                                         HurtType type, std::function<void(Fighter*, int)> onAbsorb,
                                         TargetAction onStart, TargetAction onStop) {
    // Does not ask for isReady, unlike the other buffs, so a living fighter who is not ready yet
    // can already be shielded.
    if (!Exists(target) || !target->IsSelfValid()) return nullptr;
    auto* buff = target->gameObject->Add<SheildBuff>();
    buff->Set(amount, type, std::move(onAbsorb));
    return StartBuff(buff, target, effect, seconds, std::move(onStart), std::move(onStop));
}

// Changes the attribute at once and without a buff, so nothing here takes the change back. For a
// change with an end use AddAttrBuffToTarget.
void BaseSkill::ChangeTargetAttr(Fighter* target, FighterAttrEnum attribute, ValueChangeMethod method, float value,
                                 BuffTextType text) {
    if (!IsTargetValid(target)) return;
    target->attribute->ChangeAttrByType(attribute, method, value);
    ShowBuffText(target, text);
}

float BaseSkill::CalculateAttackSpeed(float oldInterval, float change, ValueChangeMethod method) {
    if (method == ValueChangeMethod::Set) {
        EngineUtils::LogError("cant direct set attackInterval");
        return oldInterval;
    }
    // Guards the division below: an interval of zero or less is counted as 0.1 seconds.
    const float interval = oldInterval <= 0 ? 0.1f : oldInterval;
    const float speedChange = interval * change;
    const float speed = 1 / interval + (method == ValueChangeMethod::Increase ? speedChange : -speedChange);
    // The limits apply to attacks per second, so the interval returned lies between 0.4 seconds
    // (2.5 attacks) and 10 seconds (0.1 attacks).
    return 1 / std::clamp(speed, 0.1f, 2.5f);
}

// --- Mana of both sides

void BaseSkill::RecoverMagic(float amount) {
    // A side may have no mana manager, and then nothing is recovered.
    if (MagicManager* mana = BattleManager::instance()->GetMagicManager(m_actor->curSide)) mana->Recovery(amount);
}

// Asks for both a valid enemy lord and a mana manager on his side. FrozenEnemyMagic relies on the
// second part when it uses the manager without a further test.
bool BaseSkill::IsEnemyManaHolderAlive() const {
    return IsTargetValid(GetEnemyLord()) && BattleManager::instance()->GetMagicManager(Opposite(m_actor->curSide));
}

void BaseSkill::FrozenEnemyMagic(float seconds) {
    if (IsEnemyManaHolderAlive())
        BattleManager::instance()->GetMagicManager(Opposite(m_actor->curSide))->FrozenMagicInDuration(seconds);
}

// --- Summoned fighters

Fighter* BaseSkill::SummonFighter(int typeID, int summonLevel, const glm::vec3& position, const glm::quat& rotation) {
    // A disposed skill summons nobody, and a type without a record at this level gives nullptr
    // too, so callers must test the result.
    const std::shared_ptr<FighterBattleAttribute> record =
        desposed ? nullptr : ConfigManager::fighterConfig.GetLocalAttribute(typeID, summonLevel);
    if (!record) return nullptr;
    // The exchange makes the skill subscribe with its first summon only. Subscribing at each
    // summon would call DismissSummons several times per event.
    if (!std::exchange(m_isListeningToStageEvents, true)) {
        for (const CustomEventType stageEvent : {CustomEventType::Stage_Completed, CustomEventType::Stage_Start})
            Listen(stageEvent, &BaseSkill::DismissSummons);
    }
    Fighter* summon = GameFactory::CreateFighter(record->prefabName);
    // The summon joins the side on which the caster fights now. Init has to come before the view,
    // the registration and the state change, which work on a finished fighter.
    summon->Init(record, m_actor->curSide, position, rotation, nullptr, true);
    summon->view->AppearInRing();
    BattleManager::instance()->Register(summon);
    m_summonedFighters.push_back(summon);
    ShowBuffText(summon, BuffTextType::Summon);
    // Comes last, so that the summon starts looking for targets only once he is registered and
    // listed for dismissal.
    summon->stateMachine->ChangeToState(FighterSearchTarget());
    return summon;
}

void BaseSkill::DismissSummons() {
    // The list is emptied before the loop, so a second stage event finds nothing to do and changes
    // to the member during the loop cannot disturb it.
    for (Fighter* summon : std::exchange(m_summonedFighters, {})) {
        if (!Exists(summon)) continue;
        // Set before the death, and also for summons who have already fallen, because
        // IsFallenFriend and ReviveTarget refuse dismissed fighters.
        summon->isDismissed = true;
        if (summon->IsSelfValid()) summon->stateMachine->ChangeToState(FighterDead());
    }
}

// --- Functions that act on the caster himself

void BaseSkill::IncreaseAttribute(int FighterBattleAttribute::*attribute, float percent) {
    int& value = (*m_actor->attribute).*attribute;
    // The share is taken from the present value, so repeated calls build on one another and do not
    // start from the original value.
    value += Share(percent, value);
}

void BaseSkill::StopCastAnima() {
    m_actor->Resume(FighterNormalAttack());
}

void BaseSkill::SearchNewTarget() {
    m_actor->Resume(FighterSearchTarget());
}

void BaseSkill::CastAnima(CastAnimaType type) {
    // Ends a cast that is still shown before the new one starts.
    m_actor->view->ActCast(false);
    m_actor->view->ActCast(true, static_cast<int>(type));
}

void BaseSkill::LookAtTarget(const Fighter* target) {
    if (IsTargetValid(target)) m_actor->gameObject->LookAt(target->gameObject->Position());
}

bool BaseSkill::BlinkToTarget(Fighter* target) {
    if (!IsTargetValid(target)) return false;
    // The offset follows the world's z axis, not the target's facing: a target at z 5 puts the
    // caster at z 3 whichever way he looks.
    m_actor->gameObject->SetPosition(target->gameObject->Position() + glm::vec3(0, 0, -2));
    return true;
}
