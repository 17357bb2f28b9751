#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/Layout.h"

class MineInfo;

// A room in the rock with a mine's resource and its owner. A free mine is bright; one that belongs to another player is
// darker.
class MineRoom : public Widget {
public:
    static constexpr glm::vec2 DefaultSize{260, 190};  // default size of a room; larger rooms show more detail

    static MineRoom* Make(Layout& ui, float width);
    void Show(const MineInfo& mine);

    // The room counts as dark everywhere, even below its floor, so that all its texts are light.
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

    int seed = 1;  // seed of the room's irregular outline
    PieceWidget* owner = nullptr;

private:
    enum class Holder { Nobody, Other, Player };
    struct Appearance {
        MineType type = MineType::Gold_Small;
        Holder holder = Holder::Nobody;
        bool operator==(const Appearance&) const = default;
    };

    void Paint();
    Appearance m_appearance, m_meshAppearance;
    Mesh m_mesh;
};
