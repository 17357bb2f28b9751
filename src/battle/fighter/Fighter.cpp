/*
 * Runs a fighter's life in battle, from set-up through attacks, damage and crowd control to death
 * and removal. An attack starts with the animation, whose hit event leads to
 * Fighter_normal_attack; damage enters through the victim's own methods, which ask GameFormula for
 * the amount and pass it to BeenHurt. Events are raised in the middle of these steps, and their
 * listeners may change the damage, heal or kill, so the order of the steps matters and conditions
 * are tested again afterwards. The state machine decides what the fighter does, while isInBattle
 * and the remaining stun and freeze times limit it.
 */
#include "battle/fighter/Fighter.h"

#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/GameFormula.h"
#include "battle/casting/NormalSkillSequence.h"
#include "battle/fighter/FighterView.h"
#include "battle/fighter/Projectile.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BuffTextType.h"
#include "battle/ui/SkillUI.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/JiBanConfig.h"
#include "platform/base/Numbers.h"
#include "platform/field/Piece.h"
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// The name under which DeadProcess is started, so that StopDead can find it.
static constexpr const char* DeadRoutine = "DeadProcess";

// --- Set-up and clean-up: attributes, skills, bonds and formation bonus

void Fighter::Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
                   const glm::quat& initRot, GameObject* skillUIPosition, bool isSummon) {
    // Mind control changes curSide only; initSide stays as it is, so that the fighter can return
    // to it.
    curSide = initSide = side;
    initStagePosition = initPosition;
    initSquadRotation = initRot;
    IsSummon = isSummon;
    isInBattle = true;
    specialSkillUIPostion = skillUIPosition;
    gameObject->SetPosition(initPosition);
    gameObject->SetRotation(initRot);
    // The attributes come first because the view reads sounds and the lord flag from them, and the
    // view precedes the skills because InitSkill hands it the health bar of the skill button.
    InitAttribute(std::move(attr));
    InitView();
    stateMachine = gameObject->GetOrAdd<FighterStateMachine>();
    stateMachine->Init(this, FighterIdle(), FighterGlobal());
    InitEventHandle();
    InitSkill();
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { isInit = true; }));
}

void Fighter::InitAttribute(std::shared_ptr<FighterBattleAttribute> attr) {
    attribute = std::move(attr);
    attribute->ChangeAttrByType(FighterAttrEnum::AttackInterval, ValueChangeMethod::Set, attribute->initAttackInterval);
    nextAttackTimeLeft = 0;
    // No casting yet: the fighter must be released by a later call with true.
    SetCanCastSkill(false);
}

void Fighter::InitView() {
    view = Get<FighterView>();
    view->body.piece->discMaterial = IsOnUserSide() ? Ink::DiscMaterial::Ivory : Ink::DiscMaterial::Lacquer;
    Get<BodyRoot>()->HideOutsideScreen();
    const BattleSceneConfig* sceneConfig = BattleManager::instance()->sceneConfig;
    FighterUI* hud = GameFactory::CreateFighterHUD(
        gameObject, sceneConfig ? sceneConfig->uiLayer : BattleLayer::FighterOverlay, IsOnUserSide(), IsLord());
    view->Init(this, hud, gameObject);
    view->InitSound(attribute->attackSound, attribute->specialSound, attribute->deadSound);
}

void Fighter::InitEventHandle() {
    using enum CustomEventType;
    // Owned by the fighter and dropped in Despose. The events listed below all end in
    // TransmitEvent.
    eventListener = std::make_unique<EventListener>(this);
    for (const CustomEventType type : {Battle_Start, Fighter_normal_attack, Fighter_start_cast, Fighter_lanuch_skill,
                                       Fighter_stop_castAnima, Stage_Start, Stage_Completed, Start_Fight, Battle_Win,
                                       Battle_Lose, Fighter_Revive, Fighter_Registered, Fighter_CastAnimaStart})
        eventListener->ListenEvent(type, {this, &Fighter::TransmitEvent});
}

BaseSkill* Fighter::AddSkill(const std::shared_ptr<SkillInfo>& info, GameObject* buttonParent) {
    // Returns null if the skill has no configuration or the fighter already has one of this type,
    // since the map holds one skill per type id.
    if (!info || !info->config || normalSkillMap.Contains(info->typeId)) return nullptr;
    BaseSkill* skill = BaseSkill::AddSkillToTarget(gameObject, info->typeId);
    skill->Init(this, info, AddSkillButton(buttonParent, std::to_string(info->typeId)));
    normalSkillMap.Add(info->typeId, skill);
    return skill;
}

// Creates a skill button. Returns null for enemies and for fighters without a place for one.
SkillUI* Fighter::AddSkillButton(GameObject* buttonParent, const std::string& profix) {
    SkillUI* button =
        IsOnUserSide() && buttonParent ? GameFactory::CreateSkillUI(buttonParent, IsLord(), profix) : nullptr;
    if (button) BattleManager::instance()->AddSkillUI(button);
    return button;
}

void Fighter::InitSkill() {
    for (const auto& info : attribute->normalSkillList) AddSkill(info);
    // Without both a skill and a sequence there is nothing to cast in turn, so no component is
    // added.
    if (!attribute->normalSkillList.empty() &&
        (!attribute->startStageSkillSequence.empty() || !attribute->normalSkillSequence.empty()))
        gameObject->Add<NormalSkillSequence>()->Init(this);

    const std::shared_ptr<SkillInfo>& info = attribute->specialSkillInfo;
    if (!info || !info->config) return;
    // Kept outside normalSkillMap, so it is cast and cleaned up separately.
    specialSkill = BaseSkill::AddSkillToTarget(gameObject, info->typeId);
    SkillUI* button = AddSkillButton(specialSkillUIPostion, attribute->prefabName);
    if (button) view->SetUiHpBar(button->hpBar);
    specialSkill->Init(this, info, button);
}

void Fighter::ActiveJiBan(const OrderedMap<int, int>& allActiveJiBan) {
    const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(attribute->typeID);
    // A lord gets no bond skills.
    if (IsLord() || !config) return;
    for (const int id : config->JiBanIdList) {
        const JiBanConfig* jiban = allActiveJiBan.Contains(id) ? ConfigManager::JiBanConfig.GetConfigByID(id) : nullptr;
        // An id that _activeJiban doesn't accept is skipped, so its skill isn't added.
        if (!jiban || !_activeJiban.Add(id, jiban->TriggerSkillId)) continue;
        AddSkill(std::make_shared<SkillInfo>(jiban->TriggerSkillId, SkillSlotType::NormalSkill_3, attribute->level));
    }
}

void Fighter::AddZhenFaAttr(const FighterBattleAttribute* zhenFaAttr) {
    if (!zhenFaAttr) return;
    // Runs through the attribute types in the order of the enum, both ends included. With 800 of
    // 1000 health, an Hp bonus of 200 gives 1000 of 1200. Other values below 1 are skipped.
    for (int i = static_cast<int>(FighterAttrEnum::Hp); i <= static_cast<int>(FighterAttrEnum::MaxHp); ++i) {
        const auto type = static_cast<FighterAttrEnum>(i);
        const int value = zhenFaAttr->GetAttrValueByType(type);
        if (type == FighterAttrEnum::Hp) {  // a formation's Hp bonus raises both maximum and current health
            attribute->ChangeAttrByType(FighterAttrEnum::MaxHp, ValueChangeMethod::Increase, static_cast<float>(value));
            attribute->curHp += value;
        } else if (value >= 1) {
            attribute->ChangeAttrByType(type, ValueChangeMethod::Increase, static_cast<float>(value));
        }
    }
    view->ShowHp();
}

void Fighter::Despose() {
    // Dropped first, so that events raised while the skills are cleaned up are no longer passed on
    // to this fighter.
    eventListener.reset();
    DesposeSkill();
    if (view) view->Despose();
}

void Fighter::DesposeSkill() {
    // The map is emptied before the loop, so a skill that reaches back into the fighter while it
    // is cleaned up can't disturb the iteration.
    for (const auto& [id, skill] : std::exchange(normalSkillMap, {}))
        if (Exists(skill)) skill->Despose();
    BaseSkill* special = std::exchange(specialSkill, nullptr);
    if (Exists(special)) special->Despose();
}

void Fighter::DesposeBuff() {
    // Emptied first for the same reason: a buff that ends may want to take itself out of buffMap.
    for (const auto& [index, buff] : std::exchange(buffMap, {}))
        if (Exists(buff)) buff->Deactive();
}

void Fighter::RaiseEvent(CustomEventType type, BaseGameEntity* receiver, EventData data) {
    // The fighter is always the dispatcher, which is what listeners compare to tell his events
    // from those of others.
    EventManager::DispatchEvent(BaseEventBody(type, this, receiver, {}, std::move(data)));
}

// --- Identity and points on the body

bool Fighter::IsLord() const {
    return attribute && attribute->isLord;
}

GameObject* Fighter::hitPoint() const {
    return view->hitPoint;
}

GameObject* Fighter::projecticleLanuchPoint() const {
    return view->projecticleLanuchPoint;
}

// --- Target and normal attack

bool Fighter::IsTargetValid() const {
    // A dead target still exists until its body is removed, hence the second test.
    return Exists(target) && target->isInBattle;
}

bool Fighter::IsTargetInAttackRange() const {
    return IsTargetValid() &&
           glm::distance(gameObject->Position(), target->gameObject->Position()) <= attribute->attackRange;
}

Fighter* Fighter::FindNewEnemy() const {
    Fighter* nearest = nullptr;
    float distance = 0;
    // Asks by curSide, so a mind-controlled fighter looks for enemies of the side he fights for
    // now.
    for (Fighter* enemy : BattleManager::instance()->GetEnemyFighterList(curSide, FighterAttackType::None)) {
        if (!Exists(enemy) || enemy == this) continue;
        const float enemyDistance = glm::distance(gameObject->Position(), enemy->gameObject->Position());
        // Of two enemies at the same distance the later one wins: distances 5, 3, 3 give the
        // third.
        if (nearest && enemyDistance > distance) continue;
        nearest = enemy;
        distance = enemyDistance;
    }
    return nearest;
}

void Fighter::StartAttackTarget() {
    // Remembers whom this swing was meant for, since target may change before the hit. The target
    // must not be null here.
    attackTarget = target;
    RaiseEvent(CustomEventType::Fighter_prepare_normal_attack, target);
    const float initialInterval = attribute->initAttackInterval;
    // The animation speeds up with the attack rate: an initial interval of 2 and a current one of
    // 1 give 2.
    view->ActAttack(initialInterval > 0 ? initialInterval / attribute->curAttackInterval : 1, *target,
                    attribute->attackType == FighterAttackType::Melee);
}

void Fighter::StopAttack() {
    view->StopAttack();
}

// The hit of an attack: immediate, or when the projectile arrives. It misses if the fighter has changed his target in
// the meantime.
void Fighter::OnHitTarget() {
    // Taken out at once, so a second hit event of the same swing finds null and does nothing.
    Fighter* victim = std::exchange(attackTarget, nullptr);
    if (!isInBattle || !IsTargetValid() || victim != target) return;
    if (attribute->attackType == FighterAttackType::Melee) {
        HitTarget(victim);
    } else if (attribute->attackType == FighterAttackType::Range) {
        // The callback runs when the projectile arrives, by which time either fighter may be gone;
        // HitTarget tests for that.
        ProjectilePool::GetProjectile(attribute->projectileTypeID)
            ->Launch(projecticleLanuchPoint(), victim->hitPoint(),
                     attribute->projectileFlySpeed * BattleManager::GameSpeed, [this, victim] { HitTarget(victim); });
    }
}

void Fighter::HitTarget(Fighter* victim) {
    // The victim is only compared, not dereferenced, until the target has proved valid. The event
    // also drives the attack counters of the skill casters, which therefore count hits rather than
    // swings.
    if (Exists(this) && isInBattle && IsTargetValid() && victim == target)
        RaiseEvent(CustomEventType::Fighter_normal_attack, victim);
}

void Fighter::OnAnimationEvent(const std::string& event, int) {
    // These names must match the events in the animation clips; other names are ignored.
    if (event == "OnHitTarget") {
        OnHitTarget();
    } else if (event == "CastAnimaStart") {
        RaiseEvent(CustomEventType::Fighter_CastAnimaStart, this);
    } else if (event == "OnLanuchSkill") {
        OnLanuchSkill();
    } else if (event == "OnCastEnd") {
        RaiseEvent(CustomEventType::Fighter_stop_castAnima, this);
    } else if (event == "PlayAttackSound") {
        view->PlayNormalAttackSound();
    }
}

// --- Damage and healing

// Shows "immune" on an immune fighter; returns true if the effect must be skipped.
static bool ShowTextIfImmune(const Fighter& fighter, bool isImmune) {
    if (isImmune) fighter.view->ShowBuffText(BuffTextType::Immune);
    return isImmune;
}

// False for dead fighters until they are revived, and for all fighters after the end of the battle.
bool Fighter::CanBeHurt() const {
    const FighterState* state = stateMachine->CurrentState();
    return isInBattle && state != FighterDead() && state != FighterBattleEnd();
}

void Fighter::UnderNormalAttack(Fighter* from) {
    if (!from) return;
    // Tested before the formula, so an immune fighter shows neither a dodge nor a critical hit.
    if (ShowTextIfImmune(*this, attribute->IsImmunePhysicalHurt)) return;
    bool isCrit = false, isDodge = false;
    const int hurt = GameFormula::CaculteNormalAttackHurt(*from->attribute, *attribute, isCrit, isDodge);
    BeenHurt(from, hurt, isCrit, isDodge, HurtType::NormalAttackHurt, from->attribute->normalHitEffectName);
}

void Fighter::UnderPhysicalSkillHurt(Fighter* from, int skillHurt) {
    if (!from) return;
    if (ShowTextIfImmune(*this, attribute->IsImmunePhysicalHurt)) return;
    bool isCrit = false;
    const int hurt = GameFormula::CaculatePhysicalSkillHurt(*from->attribute, skillHurt, *attribute, isCrit);
    // Skills can't be dodged, hence the fixed false.
    BeenHurt(from, hurt, isCrit, false, HurtType::PhysicalSkillHurt, "");
}

void Fighter::UnderMagicSkillHurt(Fighter* from, int skillHurt) {
    if (!from) return;
    if (ShowTextIfImmune(*this, attribute->IsImmuneMagicalHurt)) return;
    bool isCrit = false;
    const int hurt = GameFormula::CaculateMagicalSkillHurt(*from->attribute, skillHurt, *attribute, isCrit);
    BeenHurt(from, hurt, isCrit, false, HurtType::MagicSkillHurt, "");
}

void Fighter::BeenDebuffHurt(int hurtNum, Fighter* from) {
    // The amount is taken as it is: armour, resistance and critical hits play no part.
    BeenHurt(from, hurtNum, false, false, HurtType::DebuffHurt, "");
}

void Fighter::BeenHurt(Fighter* hurtFrom, int incomingHurtNum, bool incomingIsCrit, bool incomingIsDodge,
                       HurtType hurtType, const std::string& hurtEffectName) {
    if (!CanBeHurt()) return;
    if (ShowTextIfImmune(*this, wudi)) return;
    // Both events below share this body, so listeners can lower hurtNum, and the rest of the
    // method uses what they leave.
    HurtEventBody body(hurtType, hurtFrom, this, incomingHurtNum, incomingIsCrit, incomingIsDodge,
                       CustomEventType::Fighter_underhurt);
    EventManager::DispatchEvent(body);
    // Compares the amount after the first event. At 100 health a hit of 150 raises the deadly
    // event; if a listener lowers it to 99, the fighter survives with 1.
    if (body.hurtNum >= attribute->curHp) {
        body.type = CustomEventType::Fighter_under_deadly_hurt;
        EventManager::DispatchEvent(body);
    }
    if (!CanBeHurt()) return;  // a listener of the event may have killed the fighter
    const int hurt = body.hurtNum;
    // Damage that listeners have lowered to 0 ends here without a number or a loss of health.
    if (hurt < 1) {
        if (body.isDodge) view->ShowBuffText(BuffTextType::Dodge);
        return;
    }

    // Health can be negative while listeners run: a listener can save the fighter by healing him above 0.
    attribute->curHp = FighterBattleAttribute::ChangeValue(attribute->curHp, ValueChangeMethod::Decrease, hurt);
    view->ShowHurt(std::max(0, attribute->curHp), attribute->maxHp, hurt, body.isCrit, body.isDodge, hurtEffectName);
    if (body.isCrit) EventManager::DispatchSimpleEvent(CustomEventType::Fighter_crit_hurt);
    EventManager::DispatchEvent(
        HurtEventBody(hurtType, hurtFrom, this, hurt, body.isCrit, body.isDodge, CustomEventType::Fighter_curHp_minus));
    // The attacker may have died since his projectile or debuff started. Life steal counts the
    // full damage, even beyond the victim's remaining health, and physical skills and debuffs give
    // none.
    if (Exists(hurtFrom) && hurtFrom->isInBattle) {
        if (hurtType == HurtType::MagicSkillHurt) hurtFrom->MagicSkillSuckBlood(hurt);
        if (hurtType == HurtType::NormalAttackHurt)
            hurtFrom->BeenHeal(GameFormula::CaculateSuckNum(*hurtFrom->attribute, hurt), false);
    }
    if (attribute->curHp > 0) return;
    attribute->curHp = 0;
    // Does nothing if a listener has already brought the fighter into this state, so he doesn't
    // die twice.
    stateMachine->ChangeToState(FighterDead());
}

void Fighter::BeenSeckill() {
    if (!CanBeHurt()) return;
    // Kills outright: neither wudi nor the damage events, which could save the fighter, come into
    // play.
    const int hurt = std::exchange(attribute->curHp, 0);
    view->ShowHurt(0, attribute->maxHp, hurt, false, false, "");
    stateMachine->ChangeToState(FighterDead());
}

void Fighter::BeenHeal(int healNum, bool isCrit) {
    if (healNum < 1) return;
    // Added in 64 bits, then capped: 900 of 1000 plus 250 gives 1000, while the text and the event
    // still carry 250.
    attribute->curHp = static_cast<int>(std::min<int64_t>(attribute->maxHp, int64_t{attribute->curHp} + healNum));
    view->ShowHeal(attribute->curHp, attribute->maxHp, healNum, isCrit);
    RaiseEvent(CustomEventType::Fighter_AddHp, nullptr, healNum);
}

void Fighter::BeenHealBySkill(Fighter* from, float magicPercent, int healNum) {
    if (!from) return;
    bool isCrit = false;
    const int heal = GameFormula::CaculateSkillHealNum(*from->attribute, magicPercent, healNum, *attribute, isCrit);
    // The formula has already applied healMulty, so this calls BeenHeal directly; BeenBuffHeal
    // would apply it twice.
    BeenHeal(heal, isCrit);
    RaiseEvent(CustomEventType::Fighter_BeenHeal, nullptr, healNum);
}

void Fighter::BeenBuffHeal(int healNum) {
    BeenHeal(RoundHalfEven(static_cast<float>(healNum) * attribute->healMulty), false);
}

void Fighter::MagicSkillSuckBlood(int hurtNum) {
    const float percent = attribute->mana_suckPercent;
    // A plain percentage that doesn't depend on the level: 20 of 150 damage gives 30.
    if (percent > 0) BeenHeal(RoundHalfEven(percent / 100 * static_cast<float>(hurtNum)), false);
}

void Fighter::ChangeStageRecovery() {
    if (isInBattle && attribute->curHp < attribute->maxHp) BeenHeal(attribute->hpRecovery_changeStage, false);
}

// --- Crowd control

void Fighter::ActStun(float time) {
    if (!isInBattle) return;
    if (ShowTextIfImmune(*this, attribute->IsImmuneStun)) return;
    // Stuns don't add up: with 3 seconds left, a new one of 2 changes nothing. The time is kept
    // even if the state change is refused, and Resume makes use of it later.
    stunTime = std::max(stunTime, time);
    stateMachine->ChangeToState(FighterStun());
}

void Fighter::ActFrozen(float time, const std::string& effectName) {
    if (!isInBattle) return;
    frozenTime = std::max(frozenTime, time);
    // Set before the state change, because the new state's Enter already runs inside it.
    frozenEffectName = effectName;
    stateMachine->ChangeToState(FighterFrozen());
}

void Fighter::ActBeatBack(Fighter* from, float dis) {
    if (!isInBattle || !from) return;
    if (ShowTextIfImmune(*this, attribute->IsImmuneShift)) return;
    if (view->isFlying) view->StopFly();
    beatBackDis = dis;
    // Points away from the attacker and isn't normalised: its length is the gap between the two.
    beatBackDirection = gameObject->Position() - from->gameObject->Position();
    stateMachine->ChangeToState(FighterBeatBack());
}

void Fighter::ActFly(float height) {
    view->ShowFly(height);
}

void Fighter::ActTauntBy(Fighter* from) {
    if (!isInBattle || !Exists(from)) return;
    if (ShowTextIfImmune(*this, attribute->IsImmuneTaunt)) return;
    // Set before Resume, so the new target is kept even if a stun or freeze delays the attack.
    target = from;
    Resume(FighterNormalAttack());
}

void Fighter::StartMindControl() {
    if (!isInBattle) return;
    curSide = Opposite(initSide);
    // Passes the unchanged value just to raise the event, as the side has changed.
    SetCanCastSkill(_canCastSkill);
    // The old target belongs to the side that the fighter now fights for.
    target = nullptr;
    Resume(FighterSearchTarget());
}

void Fighter::StopMindControl() {
    curSide = initSide;
    SetCanCastSkill(_canCastSkill);
    target = nullptr;
    Resume(FighterNormalAttack());
}

void Fighter::Resume(FighterState* state) {
    if (frozenTime > 0) {
        stateMachine->ChangeToState(FighterFrozen());
        return;
    }
    // A frozen fighter can't be stunned, so he leaves that state first.
    if (stunTime <= 0 || stateMachine->IsInState(StateEnum::Frozen)) stateMachine->ChangeToState(state);
    // Entered last, also straight after the given state if he was frozen before.
    if (stunTime > 0) stateMachine->ChangeToState(FighterStun());
}

// Stun and freeze run out at the same time, so the longer one decides. They also do so while the fighter is knocked
// back.
void Fighter::CountDownControl(float seconds) {
    if (!IsHeld()) return;
    stunTime = std::max(stunTime - seconds, 0.0f);
    frozenTime = std::max(frozenTime - seconds, 0.0f);
    // Reached once, when the longer of the two has run out: with stun 3 and freeze 2 this is after
    // 3 seconds. Listeners then learn that casting may be possible again.
    if (!IsHeld()) SetCanCastSkill(_canCastSkill);
}

void Fighter::SetSlowed(float fraction, bool value) {
    if (value) {
        // The end of a slow must pass the same fraction as its start, since it is found by value.
        slows.insert(fraction);
    } else if (const auto ended = slows.find(fraction); ended != slows.end()) {
        slows.erase(ended);
    }
    UpdateSpeed();
}

// A fighter runs to the next stage at full speed.
void Fighter::UpdateSpeed() {
    // Only the strongest slow counts: 0.3 and 0.5 together give a speed of 0.5, and 0.7 once the
    // stronger one ends.
    view->ActSlowDown(slows.empty() || !isReady ? 1 : 1 - *slows.rbegin());
}

void Fighter::SetSilenced(bool value) {
    // A counter, so that of two overlapping silences the first to end doesn't lift the other. Each
    // true needs exactly one false.
    silenceCount += value ? 1 : -1;
    SetCanCastSkill(_canCastSkill);
}

// --- Casting and buffs

void Fighter::SetCanCastSkill(bool value) {
    _canCastSkill = value;
    // Raised even if the value is the same; silence, mind control and the end of a stun rely on
    // this to announce their own changes.
    RaiseEvent(CustomEventType::Fighter_CastSkill_StateChange);
}

bool Fighter::CastSkill(BaseSkill* skill) {
    // False means that the skill is gone or refused to start; automatic casters use this to try
    // again.
    return Exists(skill) && skill->StartAct();
}

bool Fighter::CastNormalSkill(int id) {
    BaseSkill* const* skill = normalSkillMap.Find(id);
    return skill && CastSkill(*skill);
}

BaseSkill* Fighter::CurrentCast() const {
    // A special skill takes precedence if both are set.
    return currentCastSpecialSkill ? currentCastSpecialSkill : currentCastNormalSkill;
}

void Fighter::OnLanuchSkill() {
    // The animation may still send its launch event when no cast is running any more; it is
    // ignored then.
    if (CurrentCast()) RaiseEvent(CustomEventType::Fighter_lanuch_skill, this);
}

int Fighter::AddBuff(BuffEntity* buff) {
    // Indexes aren't reused, so an old one can't hit a newer buff.
    buffMap[++buffIndex] = buff;
    return buffIndex;
}

// --- Death and revival

void Fighter::Dead() {
    // Raised while the fighter still has his buffs and counts as in battle, unlike Fighter_dead
    // below.
    RaiseEvent(CustomEventType::Fighter_prepareToDie);
    DesposeBuff();
    isInBattle = false;
    // Cleared after the buffs have ended, so that no stun or freeze is carried into a revival.
    stunTime = frozenTime = 0;
    SetCanCastSkill(false);
    // The death animation starts before Fighter_dead is raised, since a listener may revive the fighter immediately.
    view->ActDead();
    StartRoutine(DeadProcess(), DeadRoutine);
    RaiseEvent(CustomEventType::Fighter_dead);
}

Routine Fighter::DeadProcess() {
    co_await Seconds(FighterView::DeathSeconds);
    co_await NextFrame();
    RaiseEvent(CustomEventType::Fighter_deadAnimaEnd);
    co_await Seconds(0.1f);
    view->Despose();
    // The last point for a revival is before this: Revive doesn't rebuild the skills.
    DesposeSkill();
    RaiseEvent(CustomEventType::Fighter_reallyDead);
    constexpr float CorpseSeconds = 1.7f, FadeOutSeconds = 0.3f;
    co_await Seconds(CorpseSeconds);
    // Fades in proportion to the time left: with 0.15 of 0.3 seconds remaining, the alpha is 0.5.
    for (float remainingSeconds = FadeOutSeconds; remainingSeconds > 0; remainingSeconds -= Time::Delta()) {
        for (Piece* piece : gameObject->FindAllInSubtree<Piece>())
            piece->Materials().front().color.a = remainingSeconds / FadeOutSeconds;
        co_await NextFrame();
    }
    Destroy(gameObject);
}

void Fighter::StopDead() {
    // If a revived fighter's DeadProcess ran on, it would take away his skills and finally destroy
    // him.
    StopRoutines(DeadRoutine);
}

void Fighter::Revive(float hpRecoverPercent) {
    // Goes through healMulty as well: 0.3 of 1000 gives 300 only at a healMulty of 1.
    BeenBuffHeal(RoundHalfEven(static_cast<float>(attribute->maxHp) * hpRecoverPercent));
    isInBattle = true;
    SetCanCastSkill(true);
    view->ActRevive();
    // Raised a frame later, when the caller has finished; NormalSkillSequence then starts its
    // lists afresh.
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { RaiseEvent(CustomEventType::Fighter_Revive, this); }));
}
