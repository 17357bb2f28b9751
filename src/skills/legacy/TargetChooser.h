#pragma once
#include <functional>
#include <vector>

#include "battle/flow/BattleSide.h"
#include "platform/scene/Component.h"

class Fighter;

// A circle on the ground that collects the fighters of one side inside it.
class TargetChooser : public Component {
public:
    std::function<void(Fighter*)> onFighterEnter, onFighterLeave;

    void Init(float size, BattleSide side);  // shows the circle; size is its diameter
    void Settled();                          // hides the circle and keeps the fighters that it has collected
    const std::vector<Fighter*>& FightersInside() const { return m_fightersInside; }

private:
    void OnFrame() override;

    std::vector<Fighter*> m_fightersInside;
    BattleSide m_side = BattleSide::Enemy;
    float m_diameter = 0;
    bool m_isSelectionFinal = false;
};
