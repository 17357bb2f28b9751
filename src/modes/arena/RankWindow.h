#pragma once
#include "app/ui/FullScreenWindow.h"
#include "net/records/NetArenaPlayerInfo.h"

class ActionResult;
class Bamboo;
class EnemyZhenRongWindow;

// One entry of the rank list, either on a post or on a bamboo slip.
class RankItem : public Component {
public:
    PieceWidget* icon = nullptr;   // null from rank 4 on, since those entries are on bamboo slips
    Bamboo* bambooSlip = nullptr;  // null for ranks 1 to 3, since those entries are on posts
    VerticalText* nameLb = nullptr;
    Label* lvLb = nullptr;
    Label* rankLb = nullptr;
    Label* powerLb = nullptr;
    std::function<void(const NetArenaPlayerInfo&)> itemOnClick;

    void Show(const NetArenaPlayerInfo& info);

private:
    void OnCreate() override;
    NetArenaPlayerInfo itemInfo;
};

// The arena's rank list: the first three on posts, the others on bamboo slips.
class RankWindow : public FullScreenWindow {
public:
    static constexpr int startRank = 1, endRank = 20, TopRankCount = 3;

    std::vector<RankItem*> topRankItems;  // entries of ranks 1 to 3, which are on posts
    List<RankItem>* itemTable = nullptr;
    EnemyZhenRongWindow* playerDetail = nullptr;

    void Show() override { RequestData(); }
    void RequestData() override;
    void Hide() override;

private:
    void OnRankListLoaded(ActionResult* result);
    void ClickOnRankItem(const NetArenaPlayerInfo& info);
    void OnPlayerLineupLoaded(ActionResult* result);
};
