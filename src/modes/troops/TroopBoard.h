#pragma once
#include <string>
#include <vector>

#include "platform/ui/Backcloth.h"
#include "platform/ui/Ui.h"

// The chessboard on which troops meet, as the ground of a window. Its river divides the sides.
class TroopBoard : public Backcloth {
public:
    static constexpr float Lines[3] = {182, 14, -154};  // the height of each troop's line

    float river = 0;  // where its middle is

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    Mesh m_planks, m_grid;
};

// One troop on its line: its flag at the edge, then its beast, and its heroes in their order from the river outward.
// Its middle is that of its half of the line.
class TroopRow : public Widget {
public:
    static constexpr float FromRiver = 371;  // so far its middle is from that of the river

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
        Lifted,     // off the board, to change places
        Exchanges,  // changes places with the lifted one
    } mark = Mark::None;

    static TroopRow* Make(Layout& ui, int troopIndex, bool isEnemy);
    void ShowIndex(int troopIndex);   // its flag
    void ShowBeast(int beastTypeId);  // none without a row

    void Draw(Painter& painter) override;

private:
    float Place(int rank) const;  // from 0, beside the river, to 4, where the beast is

    Seal m_beast;
};
