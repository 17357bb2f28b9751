/*
 * Creates skills by id and runs their common life: set-up, casts, button, events and clean-up.
 * AddSkillToTarget picks the registered script, then Init copies the table row, binds the button
 * and calls SkillInit. StartAct only queues a cast; BeginCast and StopAct mark the span in which
 * animation events are handled. The button and the scripts share one list of subscriptions, which
 * OnEvent serves and Despose empties.
 */
#include "skills/BaseSkill.h"

#include <unordered_map>

#include "app/EventManager.h"
#include "battle/ui/SkillUI.h"
#include "config/skills/SkillConfig.h"
#include "skills/SkillInfo.h"

// --- Registry of skill scripts

namespace {

struct Script {
    BaseSkill* (*add)(GameObject*);
    CastAnimaType animaType;
};

std::unordered_map<int, Script>& Scripts() {
    // A local static is created on first use, so scripts can register while static objects of
    // other files are initialized, in whatever order that happens.
    static std::unordered_map<int, Script> scripts;
    return scripts;
}

}  // namespace

void BaseSkill::RegisterScript(int skillID, BaseSkill* (*add)(GameObject*), CastAnimaType animaType) {
    RegisterOnce(Scripts(), skillID, {add, animaType}, "skill " + std::to_string(skillID));
}

BaseSkill* BaseSkill::AddSkillToTarget(GameObject* object, int skillID) {
    const auto script = Scripts().find(skillID);
    if (script == Scripts().end()) return object->Add<BaseSkill>();
    BaseSkill* skill = script->second.add(object);
    skill->m_animaType = script->second.animaType;
    return skill;
}

// --- Set-up and clean-up, values of the table row

void BaseSkill::Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) {
    m_actor = actor;
    m_skillInfo = std::move(data);
    m_ui = ui;
    // Must come before SkillInit, where scripts already use these values, as AttrSkill does with
    // Level(A, B). Without a table row, the numbers stay 0 and the names empty.
    if (const SkillConfig* skillConfig = config()) {
        A = skillConfig->A, B = skillConfig->B, C = skillConfig->C, D = skillConfig->D, E = skillConfig->E,
        F = skillConfig->F, G = skillConfig->G, H = skillConfig->H, I = skillConfig->I;
        main = skillConfig->mainEffectName;
        cast = skillConfig->castEffectName;
        hit1 = skillConfig->hitEffectName_1;
        hit2 = skillConfig->hitEffectName_2;
        hit3 = skillConfig->hitEffectName_3;
    }
    if (m_ui) BindButton();
    SkillInit();
}

void BaseSkill::Despose() {
    // Sets the flag and tests its old value in one step, so a second call, for example by
    // OnDestroy after the fighter's death, does nothing.
    if (std::exchange(desposed, true)) return;
    // Ends a running cast first, so that Deactive reverts its changes before the script's own
    // clean-up.
    if (isCasting) StopAct();
    SkillDespose();
    // Empties the member list before the loop. If a handler caused this call, the loop in OnEvent
    // then finds no more entries and ends.
    for (const Subscription& each : std::exchange(m_subscriptions, {}))
        EventManager::RemoveEventListener(each.type, {this, &BaseSkill::OnEvent});
    if (Exists(m_ui)) m_ui->ShowFighterDead();
    // True also stops the effects of KeepWhileAlive, which StopAct leaves running.
    StopKeptEffects(true);
    DismissSummons();
    StopAllRoutines();
}

const SkillConfig* BaseSkill::config() const {
    return m_skillInfo ? m_skillInfo->config : nullptr;
}

int BaseSkill::SkillId() const {
    return m_skillInfo ? m_skillInfo->typeId : 0;
}

int BaseSkill::level() const {
    return m_skillInfo ? m_skillInfo->level : 0;
}

// --- Life cycle of a cast

bool BaseSkill::OnSkillBtn() {
    // Refuses only the player's press: automatic casts call StartAct directly and are not held
    // back by this flag.
    if (blockUserInput) return false;
    isStartedByPlayer = true;
    const bool isStarted = StartAct();
    isStartedByPlayer = false;
    return isStarted;
}

bool BaseSkill::StartAct() {
    if (!CheckCanCast()) return false;
    Active();
    ShowCastTip();
    return true;
}

bool BaseSkill::CheckCanCast() {
    // Exists has to come first, since the last test calls a method of the fighter.
    return Exists(m_actor) && !desposed && !isPassive && m_actor->canCastSkill();
}

void BaseSkill::Active() {
    // This is only a request: isCasting stays false until BeginCast is called.
    EventManager::QueueEvent(std::make_shared<BaseEventBody>(CustomEventType::Fighter_start_cast, m_actor, m_actor,
                                                             BaseEventBody::ReceiverList(), Ref<BaseSkill>(this)));
}

void BaseSkill::BeginCast() {
    isCasting = true;
    OnCastBegin();
}

void BaseSkill::OnCastBegin() {
    if (!cast.empty()) KeepWhileCasting(ShowEffect(cast, m_actor));
}

void BaseSkill::StopAct() {
    // Reset before Deactive, so that the script's code there already sees the cast as ended.
    isCasting = false;
    StopKeptEffects(false);
    Deactive();
}

// Animation events reach all skills of the fighter: only the one that is being cast handles them.
void BaseSkill::OnAnimationEvent(const std::string& event, int number) {
    if (!isCasting || desposed) return;
    if (event == "LanuchMissile") {
        LanuchMissile();
    } else if (event == "OnComboHit") {
        OnComboHit(number);
    }
}

// --- Skill button

void BaseSkill::BindButton() {
    const FighterBattleAttribute& attribute = *m_actor->attribute;
    const SkillConfig* skillConfig = config();
    // A lord's button shows the icon of the skill, a fighter's button that of the fighter himself.
    // Without a table row, the mana cost is 0.
    m_ui->Init(
        m_actor->IsLord() && skillConfig ? skillConfig->iconName : attribute.iconName,
        skillConfig ? skillConfig->manaCost : 0, [this] { return OnSkillBtn(); }, m_actor->IsLord(),
        attribute.curStage);
    // The button starts as not castable, until one of the events below triggers a new check.
    ShowCastTip(false);
    // These events can change whether the skill can be cast, which depends on the lord's mana, the fighter's state and,
    // for some skills, his target.
    using enum CustomEventType;
    // Skill must be named here, since it can't be deduced from an overloaded method. Args stays
    // empty, which selects the ShowCastTip without a parameter, the one that asks CheckCanCast.
    for (const CustomEventType change : {Lord_Mana_Change, Start_Fight, Fighter_dead})
        Listen<BaseSkill>(change, &BaseSkill::ShowCastTip);
    for (const CustomEventType change : {Fighter_CastSkill_StateChange, Fighter_prepare_normal_attack})
        ListenToOwner<BaseSkill>(change, &BaseSkill::ShowCastTip);
    Listen(Stage_Completed, &BaseSkill::OnStageComplete);
    Listen(Lord_Start_UltimateCast, &BaseSkill::OnLordCast);
    Listen(Lord_End_UltimateCast, &BaseSkill::OnLordCastOver);
    Listen(Skill_Lock, &BaseSkill::OnSkillLock);
}

void BaseSkill::ShowCastTip(bool value) {
    // A locked skill is shown as not castable even if CheckCanCast would allow it.
    if (Exists(m_ui)) m_ui->ShowCanCast(value && !blockUserInput);
}

void BaseSkill::OnLordCast(Fighter* lord) {
    // Compares initSide and not curSide, which the target queries use, so a fighter whose curSide
    // changes still follows the same lord.
    if (!lord || lord->initSide != m_actor->initSide) return;
    m_ui->DiableClick(true);
    ShowCastTip();
}

void BaseSkill::OnLordCastOver(Fighter* lord) {
    if (lord && lord->initSide == m_actor->initSide) m_ui->DiableClick(false);
    ShowCastTip();  // shows on the button whether the skill can be cast again
}

// --- Event subscriptions

Fighter* BaseSkill::FighterOfEvent(const BaseEventBody& info) {
    // Gives null if that object is not a Fighter, so methods that take a Fighter* must expect
    // null, as OnLordCast does.
    return dynamic_cast<Fighter*>(info.receiver() ? info.receiver() : info.dispather());
}

// Subscribes to the event bus only once per event type, however many methods listen to it.
void BaseSkill::Subscribe(CustomEventType type, bool isOwnerOnly, EventCallback handler) {
    // Has to be checked before the new entry is added, which would otherwise be found itself and
    // prevent the subscription to the bus.
    const bool isSubscribed = std::any_of(m_subscriptions.begin(), m_subscriptions.end(),
                                          [&](const auto& each) { return each.type == type; });
    m_subscriptions.push_back({type, isOwnerOnly, std::move(handler)});
    if (!isSubscribed) EventManager::AddEventListener(type, {this, &BaseSkill::OnEvent});
}

void BaseSkill::OnEvent(BaseEventBody& info) {
    const CustomEventType type = info.type;
    // Uses an index because a handler may subscribe and so reallocate the list, which would
    // invalidate iterators. An entry added for the same type is still reached during this event.
    for (size_t i = 0; i < m_subscriptions.size(); ++i) {
        if (m_subscriptions[i].type != type || (m_subscriptions[i].isOwnerOnly && info.dispather() != m_actor))
            continue;
        const EventCallback handler = m_subscriptions[i].handler;  // a copy, since the call may add subscriptions
        handler(info);
    }
}

// --- Values that depend on the skill's level

int BaseSkill::LevelAdditionValue(float base, float growth, int level) {
    // With base 10, growth 2.5 and level 3, the sum is 17.5 and the result 17.
    return Truncate(static_cast<float>(level) * growth + base);
}

float BaseSkill::LevelFraction(float divisor, float base) const {
    // With divisor 50, base 0.2 and level 10, the result is 0.2 + 10 / 50 = 0.4.
    return base + (divisor == 0 ? 0 : static_cast<float>(level()) / divisor);
}
