#include "battle/lord/MagicManager.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/lord/Lord.h"

void MagicManager::Init() {}
void MagicManager::Despose() {}
void MagicManager::OnFrame() {}

void MagicManager::Init(Lord* owner, int maxManaCount) {
    m_owner = owner;
    m_config = std::dynamic_pointer_cast<LordBattleAttribute>(owner->attribute);
    initSide = owner->initSide;
    m_maxManaCount = maxManaCount;
    preMana = std::min(m_config->init_Mana, maxManaCount);
}

int MagicManager::curMana() const {
    return preMana;
}

MagicManager* GameFactory::CreateMagicManager(GameObject* parent, bool) {
    return GameObject::With<MagicManager>("MagicManager", parent);
}
