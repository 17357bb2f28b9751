#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"
#include "platform/ui/Painting.h"
#include "social/rank/RankManager.h"

class ActionResult;
class EnemyZhenRongWindow;

// One entry of a rank list, in vertical text: rank, name and score.
class RankItemView : public Component {
public:
    Sprite* medal = nullptr;  // only visible for the first three ranks
    Label* rankingLb = nullptr;
    Sprite* headIconLb = nullptr;
    VerticalText* nickNameLb = nullptr;
    Label* scoreLb = nullptr;
    Painting* ownEntryRing = nullptr;  // marks the player's own entry

    void Show(const RankModel::RankItem& rankData, bool hasScore);
};

// The rank lists on a scroll that is read from the right.
class AllRankWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    VerticalText* titleLb = nullptr;
    List<RankItemView>* table = nullptr;
    GameObject* myRankBg = nullptr;
    PieceWidget* ownPortrait = nullptr;
    Label* myRankLb = nullptr;
    GameObject* myScoreBg = nullptr;
    Label* myScoreTitle = nullptr;
    Label* myScoreLb = nullptr;
    EnemyZhenRongWindow* TargetZhenRongWindow = nullptr;  // shows the lineup of a tapped player

    void Init() override;
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
    void ShowDone(RankType type);
    void ShowTargetZhenRong(int userId);
    void OnZhenRongLoaded(ActionResult* result);
};
