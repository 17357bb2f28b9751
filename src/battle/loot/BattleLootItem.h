#pragma once
#include <functional>

#include "platform/scene/Component.h"

enum class BattleLootType;

// Loot for display only: the player's actual rewards come with the result.
struct LootInfo {
    BattleLootType type{};
    int itemTypeID = 0;
    int num = 0;
};

// Throws its object to a position along a parabola.
class Parabola : public Component {
public:
    void Lanuch(const glm::vec3& fromP, const glm::vec3& toP, std::function<void()> ReachHandler = {});

    // Set by the template of each kind of loot.
    float flySpeed = 6;          // metres per second along the ground
    float initAngle = 70;        // in degrees
    GameObject* core = nullptr;  // visible part, which moves up and down

private:
    void OnFrame() override;

    glm::vec3 from{0}, to{0};
    float m_arcHeight = 0, m_flightSeconds = 0, m_elapsedSeconds = -1;
    std::function<void()> onReachTarget;
};

// One piece of loot. It is thrown onto the field and collected by a tap, or at the end of the stage; then it flies to
// its counter.
class BattleLootItem : public Component {
public:
    using Action = std::function<void(BattleLootItem*)>;

    void Produce(const glm::vec3& position, const LootInfo& info, GameObject* uiObj, const GameObject* counter,
                 Action onReachTarget);
    void GetLoot();
    const LootInfo& info() const { return m_info; }

    // Set by the template of each kind of loot.
    Parabola* movement = nullptr;
    float uiMoveSpeed = 1400;  // interface units per second

private:
    void OnCreate() override;
    void OnUIReach();

    LootInfo m_info;
    GameObject* m_uiObj = nullptr;
    const GameObject* uifly_to_target = nullptr;  // the counter
    Action onReachTarget;
    bool m_isCollected = false;
};
