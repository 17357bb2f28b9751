#pragma once

#include <string>
#include <unordered_map>

#include "platform/scene/Component.h"

// A scene component that takes part in events as a sender or an addressed receiver. It is registered from its creation
// to its first disabling.
class BaseGameEntity : public Component {
public:
    int localEntityID = 0;
    bool isIgnoreTimeScale = false;

    ~BaseGameEntity() override;

    std::string GetDebugInfo() const;

protected:
    virtual void Init() {}     // once, at creation
    virtual void Despose() {}  // at each disabling

    void OnCreate() override { BaseInit(); }
    void OnDisable() override { BaseDespose(); }
    void BaseInit();
    void BaseDespose();
};

class GameEntityManager {
public:
    static void RegisterEntity(BaseGameEntity* entity);
    static void RemoveEntity(BaseGameEntity* entity);
    static BaseGameEntity* GetEntityByID(int entityID);

private:
    static std::unordered_map<int, Ref<BaseGameEntity>>& entityMap();
};
