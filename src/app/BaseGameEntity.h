#pragma once

#include <string>
#include <unordered_map>

#include "platform/scene/Component.h"

// A scene component that sends events or receives events addressed to it. It is registered from its creation until it
// is first disabled.
class BaseGameEntity : public Component {
public:
    int localEntityID = 0;
    bool isIgnoreTimeScale = false;

    ~BaseGameEntity() override;

    std::string GetDebugInfo() const;

protected:
    virtual void Init() {}     // called once, on creation
    virtual void Despose() {}  // called each time the component is disabled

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
