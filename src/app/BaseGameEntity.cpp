/*
 * Gives entities a number and finds them by it through one shared map. BaseInit registers an
 * entity before its Init runs, and BaseDespose removes it before Despose. The destructor removes
 * it again, which does nothing if the id is already gone.
 */
#include "app/BaseGameEntity.h"

// OnDisable isn't called for an entity that was never enabled, so its registration is removed here.
BaseGameEntity::~BaseGameEntity() {
    GameEntityManager::RemoveEntity(this);
}

std::string BaseGameEntity::GetDebugInfo() const {
    return "--entityID:" + std::to_string(localEntityID) + ",entityname:" + gameObject->name + "--";
}

void BaseGameEntity::BaseInit() {
    isIgnoreTimeScale = false;
    GameEntityManager::RegisterEntity(this);
    Init();
}

void BaseGameEntity::BaseDespose() {
    GameEntityManager::RemoveEntity(this);
    Despose();
}

std::unordered_map<int, Ref<BaseGameEntity>>& GameEntityManager::entityMap() {
    static std::unordered_map<int, Ref<BaseGameEntity>> map;
    return map;
}

void GameEntityManager::RegisterEntity(BaseGameEntity* entity) {
    static int lastId = 0;
    // Ids start at 1, and 0 means never registered. A removed entity keeps its id, so registering
    // it again has no effect.
    if (entity->localEntityID != 0) return;
    entity->localEntityID = ++lastId;
    entityMap().emplace(entity->localEntityID, entity);
}

void GameEntityManager::RemoveEntity(BaseGameEntity* entity) {
    entityMap().erase(entity->localEntityID);
}

BaseGameEntity* GameEntityManager::GetEntityByID(int entityID) {
    const auto found = entityMap().find(entityID);
    return found == entityMap().end() ? nullptr : found->second.Get();
}
