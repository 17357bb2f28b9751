#include "skills/legacy/TargetChooser.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "platform/field/Particles.h"

void TargetChooser::Init(float size, BattleSide side) {
    m_inside.clear();
    m_side = side;
    m_size = size;
    m_settled = false;
    if (auto* ring = gameObject->GetBelow<Particles>(true)) ring->size = size;
    gameObject->SetActive(true);
}

void TargetChooser::Settled() {
    m_settled = true;
    gameObject->SetActive(false);
}

void TargetChooser::OnFrame() {
    if (m_settled) return;
    for (Fighter* fighter :
         std::vector(BattleManager::instance()->GetFriendFighterList(m_side, FighterAttackType::None))) {
        const bool isIn = glm::distance(fighter->gameObject->Position(), gameObject->Position()) <= m_size / 2;
        const auto known = std::find(m_inside.begin(), m_inside.end(), fighter);
        if (isIn == (known != m_inside.end())) continue;
        if (isIn) {
            m_inside.push_back(fighter);
        } else {
            m_inside.erase(known);
        }
        if (const auto& tell = isIn ? onEnter : onLeave) tell(fighter);
    }
    std::erase_if(m_inside, [](const Fighter* each) { return !Exists(each) || !each->IsSelfValid(); });
}

TargetChooser* GameFactory::CreateTargetChooseCircle() {
    return CreateFromTemplate<TargetChooser>(std::string(SkillToolFolder) + "TargetChooser");
}

static const Template<TargetChooser> circle("Prefabs/SkillTool/TargetChooser", [](TargetChooser& chooser) {
    auto* ring = GameObject::With<Particles>("ring", chooser.gameObject);
    ring->look = Particles::Look::Rings;
    ring->color = Ink::Gold;
    ring->loops = true;
    ring->Play();
});
