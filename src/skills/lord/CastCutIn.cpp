#include "skills/lord/CastCutIn.h"

#include "app/EventManager.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/FighterUI.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"

static constexpr float ChoiceTimeScale = 0.3f;

static void Mark(Fighter* fighter, bool value) {
    if (!Exists(fighter)) return;
    fighter->view->MarkCanChoose(value, true);
    fighter->view->ShowArrowEffect(value);
    fighter->gameObject->SetLayerOfAll(value ? BattleLayer::LordSpecial : BattleLayer::Normal);
}

// Switches a camera on or off. The positions of the health bars above the fighters depend on the active camera, so they
// are updated immediately.
static void Look(Camera* camera, bool value) {
    if (!camera) return;
    camera->enabled = value;
    const BattleManager* battle = BattleManager::instance();
    for (const Fighter* fighter : battle ? battle->allFighter : std::vector<Fighter*>())
        if (Exists(fighter->view->hudUI)) fighter->view->hudUI->UpdatePosition();
}

void CastCutIn::BeginChoice(Fighter* caster, const std::vector<Fighter*>& choosable) {
    if (running) return;
    running = this;
    m_caster = caster;
    m_choosing = true;
    m_usualLayers = Collisions::Layers();
    m_marked = choosable;
    HoldTime();
    Collisions::SetLayers(1u << BattleLayer::LordSpecial);
    for (Fighter* fighter : m_marked) Mark(fighter, true);
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Lord_Start_UltimateCast, caster));
}

void CastCutIn::EndChoice() {
    if (!std::exchange(m_choosing, false)) return;
    for (Fighter* fighter : std::exchange(m_marked, {})) Mark(fighter, false);
    Collisions::SetLayers(m_usualLayers);
    Time::SetScale(1);
}

void CastCutIn::BeginScene(int castType) {
    if (!IsRunning()) return;
    m_inScene = true;
    HoldTime();
    m_caster->view->AnimaIgnoreTime(true);
    m_caster->view->ActCast(true, castType);
    m_caster->view->SetAllRenderLayer(BattleLayer::LordSpecial);
    m_battleCamera = BattleManager::instance()->battleCamera();
    Look(m_battleCamera, false);
}

void CastCutIn::HoldTime() {
    if (m_choosing || m_inScene) Time::SetScale(m_choosing ? ChoiceTimeScale : 0);
}

void CastCutIn::End() {
    if (!IsRunning()) return;
    EndChoice();
    if (std::exchange(m_inScene, false)) {
        Time::SetScale(1);
        m_caster->view->AnimaIgnoreTime(false);
        m_caster->view->ActCast(false);
        m_caster->view->SetAllRenderLayer(BattleLayer::Normal);
        Look(m_battleCamera, true);
    }
    running = nullptr;
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Lord_End_UltimateCast, m_caster));
}
