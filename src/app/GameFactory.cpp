/*
 * Creates scene objects, either from named templates or directly around a component; a template
 * that can't be created may be replaced by a placeholder.
 */
#include "app/GameFactory.h"

#include "app/EngineUtils.h"
#include "app/ui/TipPool.h"
#include "game/GameManager.h"
#include "platform/ui/Sprite.h"

GameObject* GameFactory::CreateObjectOrPlaceholder(const std::string& folder, const std::string& name,
                                                   const std::string& placeholder, std::string_view errorPrefix) {
    if (GameObject* object = Templates::Create(folder + name)) return object;
    // An empty errorPrefix makes the fallback silent, for names that may well be absent.
    if (!errorPrefix.empty()) EngineUtils::LogError(std::string(errorPrefix) + name);
    // The placeholder comes from the same folder and isn't checked again.
    return Templates::Create(folder + placeholder);
}

void GameFactory::InitWithParentTransform(GameObject* child, GameObject* parent) {
    child->SetParent(parent);
}

GameManager* GameFactory::CreateGameManager() {
    return CreateFromTemplate<GameManager>("Prefabs/Tools/GameManager");
}

TipObj* GameFactory::CreateTipObj() {
    return CreateUIOBJ<TipObj>("TipObj");
}

Sprite* GameFactory::CreateUISprite() {
    return GameObject::CreateWith<Sprite>("Sprite");
}
