#pragma once
#include <string>
#include <vector>

#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Ui.h"

// The background of the troop windows: a chessboard with a river between the sides.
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
    static constexpr float FromRiver = 371;  // distance between the widget's centre and the river's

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
    void ShowIndex(int troopIndex);   // sets the flag's number
    void ShowBeast(int beastTypeId);  // shows nothing if the table doesn't have the beast

    void Draw(Painter& painter) override;

private:
    float Place(int rank) const;  // x of a place in the row: 0 is next to the river, 4 is the beast's

    Seal m_beast;
};
