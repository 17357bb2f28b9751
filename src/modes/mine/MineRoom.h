#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/Layout.h"

class MineInfo;

// A room in the rock with what can be won there, and who holds it. It is lit when nobody does, and less when somebody
// else does.
class MineRoom : public Widget {
public:
    static constexpr glm::vec2 Usual{260, 190};  // a larger one shows the same from near

    static MineRoom* Make(Layout& ui, float width);
    void Show(const MineInfo& mine);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }  // below its floor
    void Draw(Painter& painter) override;

    int seed = 1;  // each has another outline
    Carving* owner = nullptr;

private:
    enum class Holder { Nobody, Other, Player };
    struct Look {
        MineType type = MineType::Gold_Small;
        Holder holder = Holder::Nobody;
        bool operator==(const Look&) const = default;
    };

    void Paint();
    Look m_look, m_made;
    Mesh m_mesh;
};
