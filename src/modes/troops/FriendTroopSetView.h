#pragma once
#include "modes/troops/scenery/TroopBoard.h"

class FriendBattleZhenRong;

// One of the player's three troops, drawn as a row of the chessboard.
class FriendTroopItem : public Component {
public:
    TroopRow* row = nullptr;
    TroopArrowBtn* arrowBtn = nullptr;

    void Init(Handler<FriendTroopItem*> onTap);
    void UpdateDisplay(const FriendBattleZhenRong& zhenRong, int curIndex);
    void SetTroopIndex(int index);  // index: current place in the fighting order
    int CurTroopIndex() const { return _curIndex; }

private:
    int _curIndex = 0;
    Handler<FriendTroopItem*> m_onTap;
};

// The player's three troops in their fighting order. To change it, the player taps two troops, which then swap places.
class FriendTroopSetView : public Component {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;

    std::vector<FriendTroopItem*> TroopItems;
    Button* changeOrderBtn = nullptr;  // button to change the order; the owner of this view sets its click handler

    // riverX: x of the board's centre line.
    static FriendTroopSetView* Build(Layout& ui, float riverX);

    void Init();
    void DataBind(const ZhenRong& zhenRong);
    void SetSwitch();  // starts or stops changing the order of the troops
    bool IsInChoose() const { return _curStates != States::Display; }

private:
    enum class States { None, Display, StartSet, StartChoose };

    void OnTroopTap(FriendTroopItem* item);
    void SwapTroops(FriendTroopItem& one, FriendTroopItem& other);
    void ChangeState(States state);

    States _curStates = States::None;
    FriendTroopItem* _curChooseItem = nullptr;
    ZhenRong _curZhenRong;
    std::vector<glm::vec3> _initPositions;  // positions on the board, in fighting order
};
