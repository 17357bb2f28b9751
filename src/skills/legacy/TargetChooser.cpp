/*
 * Tracks which fighters stand inside a circle on the ground and reports each entry and exit. Init
 * resets and shows the circle, OnFrame updates the list, and Settled freezes it for later reading
 * through FightersInside.
 */
#include "skills/legacy/TargetChooser.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "platform/field/Particles.h"

void TargetChooser::Init(float size, BattleSide side) {
    m_fightersInside.clear();
    m_side = side;
    m_diameter = size;
    m_isSelectionFinal = false;
    // Keeps the visible ring the same size as the tested area.
    if (auto* groundRing = gameObject->FindInSubtree<Particles>(true)) groundRing->size = size;
    gameObject->SetActive(true);
}

void TargetChooser::Settled() {
    m_isSelectionFinal = true;
    gameObject->SetActive(false);
}

void TargetChooser::OnFrame() {
    if (m_isSelectionFinal) return;
    for (Fighter* fighter :
         std::vector(BattleManager::instance()->GetFriendFighterList(m_side, FighterAttackType::None))) {
        // The size is a diameter, so a circle of size 8 accepts fighters up to 4 away.
        const bool isInside = glm::distance(fighter->gameObject->Position(), gameObject->Position()) <= m_diameter / 2;
        const auto fighterEntry = std::find(m_fightersInside.begin(), m_fightersInside.end(), fighter);
        // Skips fighters whose state hasn't changed, so the callbacks run once per crossing and
        // not on every frame.
        if (isInside == (fighterEntry != m_fightersInside.end())) continue;
        if (isInside) {
            m_fightersInside.push_back(fighter);
        } else {
            m_fightersInside.erase(fighterEntry);
        }
        // Runs after the list has changed, so a callback that reads FightersInside sees the new
        // state.
        if (const auto& callback = isInside ? onFighterEnter : onFighterLeave) callback(fighter);
    }
    // Drops fighters that have been destroyed or are no longer valid, without calling
    // onFighterLeave for them.
    std::erase_if(m_fightersInside, [](const Fighter* each) { return !Exists(each) || !each->IsSelfValid(); });
}

TargetChooser* GameFactory::CreateTargetChooseCircle() {
    return CreateFromTemplate<TargetChooser>(std::string(SkillToolFolder) + "TargetChooser");
}

static const Template<TargetChooser> circle("Prefabs/SkillTool/TargetChooser", [](TargetChooser& chooser) {
    auto* groundRing = GameObject::CreateWith<Particles>("ring", chooser.gameObject);
    groundRing->look = Particles::Look::Rings;
    groundRing->color = Ink::Gold;
    groundRing->isLooping = true;
    groundRing->Play();
});
