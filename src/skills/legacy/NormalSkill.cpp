/*
 * Runs a skill from its configuration row: it checks and pays for the cast, selects targets, shows
 * the view and applies actions to each target that is hit. ReadyToCast is the entry point and
 * either calls Lanuch itself or announces the cast with an event. Lanuch fills canChooseTarget and
 * actTarget, then hands ActOnTarget to the view or calls it directly. ActOnTarget counts the
 * finished targets and starts the next launch while casts remain. The cooldown runs in its own
 * routine, which stage events pause and resume.
 */
#include "skills/legacy/NormalSkill.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/SkillUI.h"
#include "config/ConfigManager.h"
#include "platform/scene/Time.h"
#include "skills/legacy/SkillTargetFinder.h"

void SkillAction::ActLogic(const SkillActionConfig& action, Fighter*, Fighter* target) {
    if (target->attribute->IsImmuneSkill) return;
    if (action.act_probabilty != 100) EngineUtils::ProbabilityHappen(action.act_probabilty);
}

void NormalSkill::Init(const NormalSkillConfig* config, Fighter* owner, GameObject* buttonParent) {
    row = config;
    actor = owner;
    for (const int id : row->matchActionIDList)
        m_actionsOnMatch.push_back(ConfigManager::skillActionConfig.GetConfigByID(id));
    for (const int id : row->notMatchActionIDList)
        m_actionsOnMismatch.push_back(ConfigManager::skillActionConfig.GetConfigByID(id));
    EventManager::AddEventListener(CustomEventType::Stage_Start, {this, &NormalSkill::OnStageStart});
    EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, &NormalSkill::OnStageComplete});
    // A skill without a button parent, such as one created by TriggerSkill, needs neither a button
    // nor the events that refresh it.
    if (!buttonParent) return;
    m_button = GameFactory::CreateSkillUI(buttonParent, actor->IsLord(), std::to_string(row->id));
    EventManager::AddEventListener(CustomEventType::Lord_Mana_Change, {this, &NormalSkill::ShowCastTip});
    EventManager::AddEventListener(CustomEventType::Start_Fight, {this, &NormalSkill::ShowCastTip});
}

void NormalSkill::ShowCastTip() {
    if (Exists(m_button)) m_button->ShowCanCast(CheckCanCastSkill());
}

void NormalSkill::OnStageComplete() {
    m_isCooldownPaused = true;
    // Shows the button as unavailable directly, without CheckCanCastSkill, which doesn't take the
    // stage into account.
    if (Exists(m_button)) m_button->ShowCanCast(false);
}

bool NormalSkill::CheckCanCastSkill() {
    if (!Exists(actor) || !actor->canCastSkill() || m_remainingCooldown > 0) return false;
    if (!SkillTargetFinder::AnyChooseActTarget(actor, *row)) return false;
    const MagicManager* mana = BattleManager::instance()->userMagicManager;
    // Only casters on the user's side need mana; for them a missing mana manager also prevents the
    // cast.
    return !actor->IsOnUserSide() || (mana && mana->IsManaEnough(row->manaCost));
}

// Must follow a successful CheckCanCastSkill, which guarantees that the mana manager used here
// exists for a user-side caster.
void NormalSkill::SkillCost() {
    if (actor->IsOnUserSide() && row->manaCost > 0)
        BattleManager::instance()->userMagicManager->CostMana(row->manaCost);
    if (row->cdTime <= 0) return;
    m_remainingCooldown = row->cdTime;
    StartRoutine(RunCooldown());
}

Routine NormalSkill::RunCooldown() {
    while (m_remainingCooldown > 0) {
        co_await NextFrame();
        // The routine keeps running while paused, so the cooldown continues from the same value
        // when the next stage starts.
        if (!m_isCooldownPaused) m_remainingCooldown -= Time::Delta();
    }
}

void NormalSkill::ReadyToCast() {
    if (!CheckCanCastSkill()) return;
    SkillCost();
    // The view is created on the first cast and reused, so it can still be null in StopCast.
    if (!m_view) m_view = BaseSkillEntity::CreateSkillView(row->viewType, this);
    m_remainingCastCount = row->castCount;
    if (row->viewType == SkillViewType::ActorContinusSkill) m_view->Show({});
    // Append casts launch at once. The others only announce themselves here, and Lanuch has to be
    // called separately.
    if (row->castType == CastType::Append) {
        Lanuch();
    } else {
        EventManager::DispatchEvent(
            BaseEventBody(CustomEventType::Fighter_start_cast, actor, actor, {}, Ref<NormalSkill>(this)));
    }
}

void NormalSkill::Lanuch() {
    // Restarts the count for this launch, since ActOnTarget compares it with the size of the
    // current target list.
    m_finishedTargetCount = 0;
    --m_remainingCastCount;
    // With OutsideParam, actTarget was filled by the caller, as TriggerSkill does, and must not be
    // overwritten. With Collider, targets are decided hit by hit in OnColliderHit, so no filtering
    // takes place here.
    if (row->chooseStyle != TargetChooseStyle::OutsideParam) {
        SkillTargetFinder::SetSkillCastTarget(actor, *row, canChooseTarget);
        if (row->chooseStyle != TargetChooseStyle::Collider) TargetFilter();
    }
    const auto actOnTarget = [this](Fighter* target) { ActOnTarget(target); };
    switch (row->viewType) {
        case SkillViewType::None: break;
        case SkillViewType::AlongTheRoad: m_view->Show([this](Fighter* target) { OnColliderHit(target); }); break;
        case SkillViewType::ActorContinusSkill:
        case SkillViewType::AnimaEffect:
            // The copy is needed because ActOnTarget can call Lanuch again, which rebuilds
            // actTarget during this loop.
            for (Fighter* target : std::vector(actTarget)) ActOnTarget(target);
            break;
        // Shown even if actTarget is empty, because this effect is placed on the first entry of
        // canChooseTarget.
        case SkillViewType::PointTargetAoe: m_view->Show(actOnTarget); break;
        default:
            if (!actTarget.empty()) m_view->Show(actOnTarget);
    }
}

// Rebuilds actTarget from canChooseTarget: either the chosen fighters themselves, or those in an
// area around each of them.
void NormalSkill::TargetFilter() {
    actTarget.clear();
    if (row->aoeTargetStyle == AoeTargetChooseStyle::None) {
        actTarget = canChooseTarget;
    } else {
        // A maximum of 0 means no limit. Otherwise the limit decides whether another center is
        // processed: with a maximum of 3, a first center that adds 3 fighters ends the search.
        for (const Fighter* center : canChooseTarget)
            if (row->aoeMaxTargetNum == 0 || std::ssize(actTarget) < row->aoeMaxTargetNum)
                SkillTargetFinder::SetAOEActTarget(actor, *row, center, actTarget);
        if (row->IsIncludePointTarget)
            actTarget.insert(actTarget.end(), canChooseTarget.begin(), canChooseTarget.end());
    }
    if (row->logicSelectAttr != TargetAttributeSelect::None)
        std::erase_if(actTarget,
                      [this](const Fighter* target) { return !SkillTargetFinder::ActTargetLogicFilter(target, *row); });
    SkillTargetFinder::ActTargetCompareChoose(*row, actTarget);
}

void NormalSkill::ActOnTarget(Fighter* target) {
    // An effect can hit some time after the launch, when its target may already be gone.
    if (!Exists(target) || !target->IsSelfValid()) return;
    const bool isMatch = SkillTargetFinder::IsTargetMeetCondition(target, *row);
    const std::string& effect = isMatch ? row->matchActEffectName : row->notMatchActEffectName;
    if (!effect.empty()) EffectPool::GetEffect(effect)->ShowAt(target->gameObject);
    for (SkillActionConfig& action : isMatch ? m_actionsOnMatch : m_actionsOnMismatch) {
        // Changes only this skill's own copy of the action, not the configuration table.
        if (usesExternalParam) action.actionParam = externalActionParam;
        SkillAction::ActLogic(action, actor, target);
    }
    // With two casts and two targets, the first launch leaves one cast, and the second finished
    // target raises the count to 2 and launches again. Then no casts remain, so the count is no
    // longer raised and the chain ends.
    if (m_remainingCastCount > 0 && ++m_finishedTargetCount == std::ssize(actTarget)) Lanuch();
}

void NormalSkill::OnColliderHit(Fighter* target) {
    if (std::find(canChooseTarget.begin(), canChooseTarget.end(), target) != canChooseTarget.end() &&
        SkillTargetFinder::ActTargetLogicFilter(target, *row))
        ActOnTarget(target);
}

void NormalSkill::ShowAnimaEffect(int number) {
    static constexpr const char* effectNames[] = {"daoguang1", "daoguang2", "daoguang3"};
    // Numbers outside 0 to 2 are ignored.
    if (number >= 0 && number < std::ssize(effectNames))
        EffectPool::GetEffect(effectNames[number])->ShowAt(actor->gameObject);
}

void NormalSkill::StopCast() {
    if (m_view) m_view->StopShow();
}

void NormalSkill::DesposeSkill() {
    if (Exists(m_button)) m_button->ShowFighterDead();
    StopCast();
    Destroy(this);
}
