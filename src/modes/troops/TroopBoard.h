#pragma once
#include <string>
#include <vector>

#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Ui.h"

// The background of the troop windows: a chessboard. A river in its middle separates the player's side from the
// opponent's.
class TroopBoard : public OpaqueBackground {
public:
    static constexpr float Lines[3] = {182, 14, -154};  // y of the row of heroes of each troop

    float river = 0;  // x of the river's centre

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    Mesh m_planks, m_grid;
};

// One troop on its row of the board: its flag at the edge, then its beast, then its heroes towards the river. The
// widget is centred on its half of the row.
class TroopRow : public Widget {
public:
    static constexpr float FromRiver = 371;  // distance from the widget's centre to the river (the board's centre line)

    struct Hero {
        std::string icon;
        int stage = 0, level = 0, star = 0;
    };
    std::vector<Hero> heroes;
    ::Flag* flag = nullptr;
    bool isEnemy = false;
    enum class Mark {
        None,
        CanBeLifted,
        Lifted,     // selected, to be swapped with another troop
        Exchanges,  // a tap on this troop swaps it with the selected one
    } mark = Mark::None;

    static TroopRow* Make(Layout& ui, int troopIndex, bool isEnemy);
    void ShowIndex(int troopIndex);   // shows the troop's number on its flag
    void ShowBeast(int beastTypeId);  // shows nothing if the table doesn't have the beast

    void Draw(Painter& painter) override;

private:
    float Place(int rank) const;  // x of a place in the troop's row: 0 is next to the river, 4 holds the beast

    Seal m_beast;
};
