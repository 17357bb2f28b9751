#pragma once
#include <string>
#include <vector>

#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Ui.h"

// The background of the troop windows: a chessboard. A river in its middle separates the player's side from the
// opponent's.
class TroopBoard : public OpaqueBackground {
public:
    static constexpr float TroopRowY[3] = {182, 14, -154};  // y of the row of heroes of each troop

    float riverX = 0;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    Mesh m_planks, m_grid;
};

// One troop on its row of the board: its flag at the edge, then its beast, then its heroes towards the river. The
// widget is centred on its half of the row.
class TroopRow : public Widget {
public:
    static constexpr float CenterToRiver =
        371;  // distance from the widget's centre to the river (the board's centre line)

    struct Hero {
        std::string icon;
        int stage = 0, level = 0, star = 0;
    };
    std::vector<Hero> heroes;
    ::Flag* flag = nullptr;
    bool isEnemy = false;
    bool isSelected = false;  // selected, to be swapped with another troop

    static TroopRow* Make(Layout& ui, int troopIndex, bool isEnemy);
    void ShowTroopNumber(int troopIndex);
    void ShowBeast(int beastTypeId);  // shows nothing if the table doesn't have the beast

    void Draw(Painter& painter) override;

private:
    float SlotX(int rank) const;  // x of a place in the troop's row: 0 is next to the river, 4 holds the beast

    Seal m_beastSeal;
};

// The button beside a troop of the player while he changes their order. It does the same as a tap on the troop.
class TroopArrowBtn : public Widget {
public:
    static TroopArrowBtn* Make(Layout& ui);  // adds it to a widget that is centred like a TroopRow

    bool isSwapButton = false;  // swaps the troop with the selected one, instead of selecting it

    void Draw(Painter& painter) override;

private:
    static constexpr float Radius = 27;
};
