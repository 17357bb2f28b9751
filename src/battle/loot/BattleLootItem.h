#pragma once
#include <functional>

#include "platform/scene/Component.h"

enum class BattleLootType;
struct Gesture;

// Something that an enemy drops, as it is shown: what the player gets comes with the result.
struct LootInfo {
    BattleLootType type{};
    int itemTypeID = 0;
    int num = 0;
};

// Throws its object to a place.
class Parabola : public Component {
public:
    void Lanuch(const glm::vec3& fromP, const glm::vec3& toP, std::function<void()> ReachHandler = {});

    // By the template
    float flySpeed = 6;          // metres a second along the ground
    float initAngle = 70;        // degrees
    GameObject* core = nullptr;  // what is seen and tapped: it rises and falls

private:
    void OnFrame() override;

    glm::vec3 from{0}, to{0};
    float m_height = 0, m_seconds = 0, m_gone = -1;
    std::function<void()> onReachTarget;
};

// One piece of loot: thrown onto the field, and collected once, by a tap or with all others. Then its picture flies to
// its counter.
class BattleLootItem : public Component {
public:
    using Action = std::function<void(BattleLootItem*)>;

    void Produce(const glm::vec3& position, const LootInfo& info, GameObject* uiObj, glm::vec2 counter,
                 Action onReachTarget);
    void GetLoot();
    const LootInfo& info() const { return m_info; }

    // By the template
    Parabola* movement = nullptr;
    float uiMoveSpeed = 1400;  // interface units a second

private:
    void OnCreate() override;
    void OnTap(const Gesture& tap);
    void OnUIReach();

    LootInfo m_info;
    GameObject* m_uiObj = nullptr;
    glm::vec2 uifly_to_target{0};
    Action onReachTarget;
    bool m_collected = false;
};
