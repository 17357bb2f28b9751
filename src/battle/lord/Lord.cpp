/*
 * Runs a lord who can turn into a beast for a while. Init loads the beast's values and skills into
 * transformInfo and creates a second, hidden view, godView. OnTransformCommand raises the
 * attributes and shows the appearance; its end calls OnTransformShowEnd, which switches the view,
 * casts the transformation's skills and starts RunTransformation. EndTransform undoes this when
 * the time is up or the lord dies. Both directions have to go through ChangeTransformAttr and
 * ChangeAttackInfo, and m_isInTransform keeps either from happening twice.
 */
#include "battle/lord/Lord.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/sound/SoundManager.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/beasts/Beast.h"
#include "battle/ui/FighterUI.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "skills/BaseSkill.h"
#include "skills/lord/CastCutIn.h"

static constexpr const char* HorseAudio = "horse";

static TransformInfo::Attack AttackFromTraits(const FighterTraits& traits) {
    return {traits.attackType, traits.initAttackInterval, traits.attackRange, traits.projectileTypeID,
            traits.projectileFlySpeed};
}

static float HealthFraction(const FighterBattleAttribute& record) {
    return record.maxHp > 0 ? static_cast<float>(record.curHp) / static_cast<float>(record.maxHp) : 1;
}

void Lord::Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
                const glm::quat& initRot, GameObject* bigSkillUIPosition, GameObject* smallPosition, GameObject*) {
    lordAttr = std::dynamic_pointer_cast<LordBattleAttribute>(attr);
    smallSkillUIPosition = smallPosition;
    InitAttribute(attr);
    // InitSkill reads transformInfo, so this has to be done before skills are added.
    InitTransformInfo();
    Fighter::Init(std::move(attr), side, initPosition, initRot, bigSkillUIPosition, false);
    // InitTransformView borrows the interface, movement and disc material of normalView, so this
    // has to be set first.
    normalView = view;
    InitTransformView();
    EventManager::AddEventListener(CustomEventType::Start_Fight, {this, &Lord::OnStageStart});
    EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, &Lord::OnStageEnd});
    EventManager::AddEventListener(CustomEventType::Fighter_prepareToDie, {this, &Lord::OnDying});
}

void Lord::InitTransformInfo() {
    const LordConfig* config = ConfigManager::lordData.GetConfigByID(attribute->typeID);
    beastConfig = lordAttr && config ? ConfigManager::beastConfig.GetConfigByID(lordAttr->curBeastTypeId) : nullptr;
    // Without a beast, godView stays null too, and SetCanTransform then refuses the
    // transformation.
    if (!beastConfig) {
        Log::Error("a lord without a beast");
        return;
    }
    const float healthFraction = HealthFraction(*attribute);  // the lord may start with less than full health
    const auto level = static_cast<float>(lordAttr->curBeastLevel);
    for (const auto& [type, value] : beastConfig->growAttrValueMap) {
        const FighterAttrEnum changedAttribute = type == FighterAttrEnum::Hp ? FighterAttrEnum::MaxHp : type;
        attribute->ChangeAttrByType(changedAttribute, ValueChangeMethod::Increase, value * level);
    }
    // Restores the fraction from before the growth: 500 of 1000 health with 200 more becomes 600
    // of 1200.
    attribute->curHp = RoundHalfEven(healthFraction * static_cast<float>(attribute->maxHp));

    TransformInfo& info = transformInfo;
    info.transformGrow_Hp = beastConfig->transformGrow_Hp * level;
    info.transformGrow_power_physical = beastConfig->transformGrow_power_physical * level;
    info.transformGrow_armor_physical = beastConfig->transformGrow_armor_physical * level;
    info.transformGrow_power_magical = beastConfig->transformGrow_power_magical * level;
    info.transformGrow_armor_magical = beastConfig->transformGrow_armor_magical * level;
    info.transformDuration = config->transformDuration;
    info.transformCd = config->transformCd;
    info.lordAttack = AttackFromTraits(*attribute);
    // The projectile is missing here; InitTransformView adds it if the view has a config.
    info.beastAttack = {beastConfig->attackType, beastConfig->attackInterval, beastConfig->attackRange};

    const auto makeSkill = [&](int id) {
        return std::make_shared<SkillInfo>(id, SkillSlotType::LordSkill, lordAttr->curBeastLevel);
    };
    info.chooseTargetSkill = makeSkill(beastConfig->chooseTargetSkill);
    info.activeSkill = makeSkill(beastConfig->activeSkill);
    for (const int id : beastConfig->passiveSkillList) info.passiveSkillList.push_back(makeSkill(id));
    for (const int id : beastConfig->transformPassiveSkillList) info.transformSkillList.push_back(makeSkill(id));
}

void Lord::InitTransformView() {
    godView = beastConfig ? GameFactory::CreateGodView(beastConfig->prefabName) : nullptr;
    if (!godView) return;
    godView->gameObject->SetParent(gameObject);
    godView->Init(this, normalView->hudUI, gameObject);
    // Both views drive the same movement, and the beast's animation events also go to this object,
    // where OnAnimationEvent receives them.
    godView->body.movement = normalView->body.movement;
    godView->body.animator->listener = gameObject;
    godView->body.piece->discMaterial = normalView->body.piece->discMaterial;
    if (!IsOnUserSide())
        for (Beast* beast : godView->gameObject->FindAllInSubtree<Beast>(true)) beast->Darken();
    godView->Hide();
    if (const FighterViewConfig* viewConfig =
            ConfigManager::fighterViewConfig.GetConfigByName(beastConfig->prefabName)) {
        godView->InitSound(viewConfig->attackSound, viewConfig->specialSound, viewConfig->deadSound);
        transformInfo.beastAttack.projectileId = viewConfig->projectileTypeID;
        transformInfo.beastAttack.projectileFlySpeed = viewConfig->projectileFlySpeed;
    }
    transformDisplay.orginalView = normalView;
    transformDisplay.godView = godView;
}

// A lord casts the skills of his beast.
void Lord::InitSkill() {
    activeSkill = AddSkill(transformInfo.activeSkill, smallSkillUIPosition);
    chooseTargetSkill = AddSkill(transformInfo.chooseTargetSkill, specialSkillUIPostion);
    for (const auto& info : transformInfo.passiveSkillList) AddSkill(info);
    // These are only added here; OnTransformShowEnd casts them and EndTransform stops them. Skills
    // that could not be added are left out of the list.
    for (const auto& info : transformInfo.transformSkillList)
        if (BaseSkill* skill = AddSkill(info)) transfromSkillList.push_back(skill);
}

// --- Opening shout

void Lord::ActShout(std::function<void()> endHandle) {
    shoutEndHandle = std::move(endHandle);
    SoundManager::AddSound(HorseAudio);
    view->Shout();
}

void Lord::OnAnimationEvent(const std::string& event, int number) {
    if (event == "OnShoutSound") {
        SoundManager::PlaySound(HorseAudio);
    } else if (event == "OnShoutEnd") {
        // Empties the handler before calling it, so that it runs once and may itself start another
        // shout.
        if (const auto onShoutEnd = std::exchange(shoutEndHandle, nullptr)) onShoutEnd();
    } else {
        Fighter::OnAnimationEvent(event, number);
    }
}

// --- Listeners of the lord's panel

void Lord::BindTransformCdChangeAction(const ProgressHandler& action) {
    onCdChange.Add(action);
    // Reports the present value at once, so that a new listener needn't wait for the next change.
    // Listeners added earlier are called again too.
    onCdChange.Call(curTransformCd, transformInfo.transformCd);
}

void Lord::BindTransformDurationChangeAction(const ProgressHandler& action) {
    onDurationChange.Add(action);
    onDurationChange.Call(curTransfromTimeLeft, transformInfo.transformDuration);
}

void Lord::SetCanCastSkill(bool value) {
    Fighter::SetCanCastSkill(value);
    SetCanTransform(Fighter::canCastSkill());
}

void Lord::SetCanTransform(bool value) {
    // A lord without a beast's view can't transform, nor can one between stages. Listeners get
    // this combined result.
    m_canTransform = value && godView && !stagePause;
    onCanTransformChange.Call(m_canTransform);
}

void Lord::SetInTransform(bool value) {
    m_isInTransform = value;
    onInTransformChange.Call(value);
}

void Lord::SetTransformCd(float seconds) {
    curTransformCd = seconds;
    onCdChange.Call(seconds, transformInfo.transformCd);
}

void Lord::SetTransformTimeLeft(float seconds) {
    curTransfromTimeLeft = seconds;
    onDurationChange.Call(seconds, transformInfo.transformDuration);
}

void Lord::OnStageStart() {
    stagePause = false;
    SetCanTransform(Fighter::canCastSkill());
}

void Lord::OnStageEnd() {
    stagePause = true;
    SetCanTransform(false);
}

// --- Transformation into the beast

void Lord::OnTransformCommand() {
    if (m_isInTransform || IsInTransformCd() || !m_canTransform) return;
    SetInTransform(true);
    stateMachine->ChangeToState(FighterIdle());
    transformDisplay.ShowAppear(gameObject, [this] { OnTransformShowEnd(); });
    // The full time is shown now but only starts to run in RunTransformation, after the
    // appearance. The cooldown starts at once: with 30 seconds of it and 10 of transformation, at
    // most about 20 are left at the end.
    SetTransformTimeLeft(transformInfo.transformDuration);
    SetTransformCd(transformInfo.transformCd);
    StartRoutine(TransformCooldown());
    ChangeTransformAttr(ValueChangeMethod::Increase);
    ChangeAttackInfo(transformInfo.beastAttack);
    view->ShowHp();
}

void Lord::OnTransformShowEnd() {
    view = godView;
    Resume(FighterSearchTarget());
    for (BaseSkill* skill : transfromSkillList) CastSkill(skill);
    StartRoutine(RunTransformation());
}

Routine Lord::TransformCooldown() {
    while (IsInTransformCd()) {
        co_await NextFrame();
        if (!stagePause) SetTransformCd(curTransformCd - BattleManager::instance()->GetDeltaTime());
    }
}

// When the time is up, the lord transforms back, but not before a running cast has ended. While the player chooses the
// target of an ultimate, or it waits for the other lord's, the lord counts as casting.
Routine Lord::RunTransformation() {
    const auto isCasting = [this] {
        return CurrentCast() || CastCutIn::IsRunningFor(this) || m_ultimateRoutine.IsRunning();
    };
    while (m_isInTransform && (curTransfromTimeLeft > 0 || isCasting())) {
        co_await NextFrame();
        // Checked again after the wait, because OnDying may have ended the transformation in the
        // meantime. At 0 the loop goes on while a cast is running.
        if (m_isInTransform && !stagePause)
            SetTransformTimeLeft(std::max(curTransfromTimeLeft - BattleManager::instance()->GetDeltaTime(), 0.0f));
    }
    // If OnDying has already ended it, a second EndTransform would subtract the attributes twice.
    if (!m_isInTransform || !isInBattle) co_return;
    // Goes idle first, so that no action runs on while view and attack change.
    stateMachine->ChangeToState(FighterIdle());
    EndTransform();
    Resume(FighterSearchTarget());
}

// Ends the transformation when the lord dies, so that he dies and is revived in his own form.
void Lord::OnDying(BaseEventBody& info) {
    if (info.dispather() == this && m_isInTransform) EndTransform();
}

// Leaves the cooldown and the state machine alone; RunTransformation changes the state around this
// call.
void Lord::EndTransform() {
    SetTransformTimeLeft(0);
    SetInTransform(false);
    ChangeTransformAttr(ValueChangeMethod::Decrease);
    ChangeAttackInfo(transformInfo.lordAttack);
    transformDisplay.ShowTransformEnd();
    view = normalView;
    for (BaseSkill* skill : transfromSkillList)
        if (Exists(skill)) skill->StopAct();
    // Comes after the change of view, so that the lord's own view shows the reduced health.
    view->ShowHp();
}

// On the way in, current and maximum health both rise: 300 of 1000 with 200 more becomes 500 of
// 1200. On the way out only the maximum falls and the current value is capped, so 400 of 1200
// becomes 400 of 1000, and 1200 of 1200 becomes 1000 of 1000.
void Lord::ChangeTransformAttr(ValueChangeMethod method) {
    FighterBattleAttribute& record = *attribute;
    // Truncated the same way for both directions, so that the decrease takes back exactly what was
    // added.
    const int hp = Truncate(transformInfo.transformGrow_Hp);
    if (method == ValueChangeMethod::Increase)
        record.curHp = FighterBattleAttribute::ChangeValue(record.curHp, method, hp);
    record.maxHp = FighterBattleAttribute::ChangeValue(record.maxHp, method, hp);
    record.curHp = std::min(record.curHp, record.maxHp);
    record.ChangeAttrByType(FighterAttrEnum::Power_magical, method, transformInfo.transformGrow_power_magical);
    record.ChangeAttrByType(FighterAttrEnum::Power_physical, method, transformInfo.transformGrow_power_physical);
    record.ChangeAttrByType(FighterAttrEnum::Armor_magical, method, transformInfo.transformGrow_armor_magical);
    record.ChangeAttrByType(FighterAttrEnum::Armor_physical, method, transformInfo.transformGrow_armor_physical);
}

float Lord::HealthFractionAfterTransformation() const {
    // Takes off the bonus as EndTransform would, without changing anything. With a bonus of 200,
    // 400 of 1200 gives 0.4, and 1100 of 1200 is capped at 1.
    const int maxHp = attribute->maxHp - (m_isInTransform ? Truncate(transformInfo.transformGrow_Hp) : 0);
    return maxHp > 0 ? std::min(static_cast<float>(attribute->curHp) / static_cast<float>(maxHp), 1.0f) : 1;
}

void Lord::ChangeAttackInfo(const TransformInfo::Attack& attack) {
    attribute->attackType = attack.type;
    attribute->attackRange = attack.range;
    // Only undoes the beast's attack interval: changes by skills stay.
    attribute->ChangeAttrByType(FighterAttrEnum::AttackInterval, ValueChangeMethod::Increase,
                                attack.interval - attribute->initAttackInterval);
    attribute->initAttackInterval = attack.interval;
    attribute->projectileTypeID = attack.projectileId;
    attribute->projectileFlySpeed = attack.projectileFlySpeed;
}

void Lord::CastTransformActiveSkill() {
    if (!m_ultimateRoutine.IsRunning()) CastSkill(activeSkill);
}

void Lord::CastTransformChooseSkill() {
    // The routine doubles as a lock: while it runs, another command doesn't start a second one.
    if (Exists(chooseTargetSkill) && !m_ultimateRoutine.IsRunning()) m_ultimateRoutine = StartRoutine(CastUltimate());
}

// Only one ultimate with a cut-in can run at a time. If the other lord's is running, this one follows it.
Routine Lord::CastUltimate() {
    // Tries again each frame only while the other lord's cut-in is in the way. A cast refused for
    // another reason ends the routine, as does a cut-in of this lord's own.
    while (!CastSkill(chooseTargetSkill) && CastCutIn::IsAnyRunning() && !CastCutIn::IsRunningFor(this))
        co_await NextFrame();
}
