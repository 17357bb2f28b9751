/*
 * Stages a lord's cast in up to two phases, a target choice and a close-up of the caster, and
 * restores the scene afterwards. The phases can overlap, so each has its own flag, and
 * ApplyTimeScale derives the game speed from both. The shared runningCutIn admits one cut-in at a
 * time, and End closes whatever is still open.
 */
#include "skills/lord/CastCutIn.h"

#include "app/EventManager.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/FighterUI.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"

static void HighlightTarget(Fighter* fighter, bool value) {
    if (!Exists(fighter)) return;
    fighter->view->MarkCanChoose(value, true);
    fighter->view->ShowArrowEffect(value);
    fighter->gameObject->SetLayerRecursively(value ? BattleLayer::CloseUp : BattleLayer::Normal);
}

// Switches a camera on or off. The positions of the health bars above the fighters depend on the active camera, so they
// are updated immediately.
static void EnableCamera(Camera* camera, bool value) {
    if (!camera) return;
    camera->enabled = value;
    const BattleManager* battle = BattleManager::instance();
    for (const Fighter* fighter : battle ? battle->allFighter : std::vector<Fighter*>())
        if (Exists(fighter->view->hudUI)) fighter->view->hudUI->UpdatePosition();
}

void CastCutIn::BeginTargetChoice(Fighter* caster, const std::vector<Fighter*>& possibleTargets, bool isPlayersChoice) {
    // A second cut-in is ignored here, so the running one keeps its saved state.
    if (runningCutIn) return;
    runningCutIn = this;
    m_caster = caster;
    m_isChoosingTarget = true;
    m_isPlayersChoice = isPlayersChoice;
    // Saved before the change below, so that EndTargetChoice can restore the layers.
    m_previousPickLayers = Collisions::ActiveLayers();
    ApplyTimeScale();
    if (isPlayersChoice) {
        m_highlightedFighters = possibleTargets;
        // Limits picking to the close-up layer, to which HighlightTarget moves the possible
        // targets.
        Collisions::SetActiveLayers(1u << BattleLayer::CloseUp);
        for (Fighter* fighter : m_highlightedFighters) HighlightTarget(fighter, true);
    }
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Lord_Start_UltimateCast, caster));
}

void CastCutIn::MarkTarget(Fighter* target) {
    // In the player's choice, every possible target already has an arrow from HighlightTarget, so
    // single marks are used only for automatic choices.
    if (m_isPlayersChoice || target == m_markedTarget) return;
    Fighter* const previousTarget = std::exchange(m_markedTarget, target);
    if (Exists(previousTarget)) previousTarget->view->ShowArrowEffect(false);
    if (Exists(target)) target->view->ShowArrowEffect(true);
}

void CastCutIn::EndTargetChoice() {
    // Clearing the flag here makes a second call do nothing, which matters because End calls this
    // even if the choice is already over.
    if (!std::exchange(m_isChoosingTarget, false)) return;
    MarkTarget(nullptr);
    for (Fighter* fighter : std::exchange(m_highlightedFighters, {})) HighlightTarget(fighter, false);
    Collisions::SetActiveLayers(m_previousPickLayers);
    Time::SetScale(1);
}

void CastCutIn::BeginCutIn(int castType) {
    if (!IsRunning()) return;
    m_isCutInVisible = true;
    ApplyTimeScale();
    // The cut-in can stop game time, so the caster's animation has to run independently of it.
    m_caster->view->AnimaIgnoreTime(true);
    m_caster->view->ActCast(true, castType);
    m_caster->view->SetAllRenderLayer(BattleLayer::CloseUp);
    m_battleCamera = BattleManager::instance()->battleCamera();
    EnableCamera(m_battleCamera, false);
}

void CastCutIn::ApplyTimeScale() {
    if (m_isCutInVisible) Time::SetScale(0);
    // Comes second so that an open choice overrides the stop: the player's choice runs at
    // ChoiceTimeScale, an automatic one at normal speed.
    if (m_isChoosingTarget) Time::SetScale(m_isPlayersChoice ? ChoiceTimeScale : 1);
}

void CastCutIn::End() {
    if (!IsRunning()) return;
    EndTargetChoice();
    // The close-up is undone only if BeginCutIn was reached; a cast can end during the choice.
    if (std::exchange(m_isCutInVisible, false)) {
        Time::SetScale(1);
        m_caster->view->AnimaIgnoreTime(false);
        m_caster->view->ActCast(false);
        m_caster->view->SetAllRenderLayer(BattleLayer::Normal);
        EnableCamera(m_battleCamera, true);
    }
    // Cleared before the event, so a listener can already begin another cut-in.
    runningCutIn = nullptr;
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Lord_End_UltimateCast, m_caster));
}
