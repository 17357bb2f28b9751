#pragma once
#include <functional>
#include <vector>

#include "battle/flow/BattleSide.h"
#include "platform/scene/Component.h"

class Fighter;

// A circle on the ground that collects the fighters of one side who stand in it.
class TargetChooser : public Component {
public:
    std::function<void(Fighter*)> onEnter, onLeave;

    void Init(float size, BattleSide side);  // across; shown from now on
    void Settled();                          // hidden, and nobody enters or leaves any more
    const std::vector<Fighter*>& Inside() const { return m_inside; }

private:
    void OnFrame() override;

    std::vector<Fighter*> m_inside;
    BattleSide m_side = BattleSide::Enemy;
    float m_size = 0;
    bool m_settled = false;
};
