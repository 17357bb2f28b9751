#pragma once
#include "modes/troops/TroopBoard.h"

class FriendBattleZhenRong;

// One of the player's troops on the board.
class FriendTroopItem : public Component {
public:
    TroopRow* row = nullptr;

    void Init(Handler<FriendTroopItem*> onTap);
    void UpdateDisplay(const FriendBattleZhenRong& zhenRong, int curIndex);
    void TakeIndex(int index);  // of the place that it stands in now
    int CurIndex() const { return _curIndex; }

private:
    int _curIndex = 0;
    Handler<FriendTroopItem*> m_onTap;
};

// The player's three troops in the order in which they fight. While it is being set, one is lifted off the board and
// changes places with the next that is tapped.
class FriendTroopSetView : public Component {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;

    std::vector<FriendTroopItem*> TroopItems;
    Button* orderBtn = nullptr;  // its taps belong to the window

    // On a board whose river is there.
    static FriendTroopSetView* Build(Layout& ui, float river);

    void Init();
    void DataBind(const ZhenRong& zhenRong);
    void SetSwitch();  // begins to set the order, or ends it
    bool IsInChoose() const { return _curStates != States::Display; }

private:
    enum class States { None, Display, StartSet, StartChoose };

    void OnItem(FriendTroopItem* item);
    void Exchange(FriendTroopItem& one, FriendTroopItem& other);
    void ChangeState(States state);

    States _curStates = States::None;
    FriendTroopItem* _curChooseItem = nullptr;
    ZhenRong _curZhenRong;
    std::vector<glm::vec3> _initPositions;  // of the troops, by their number
};
