#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"
#include "platform/ui/Painting.h"
#include "social/rank/RankManager.h"

class ActionResult;
class EnemyZhenRongWindow;

// A place on the roll, from the top down: its number, who has it and what it counts.
class RankItemView : public Component {
public:
    Sprite* medal = nullptr;  // of the first three
    Label* rankingLb = nullptr;
    Sprite* headIconLb = nullptr;
    UprightText* nickNameLb = nullptr;
    Label* scoreLb = nullptr;
    Painting* ring = nullptr;  // around the player himself

    void Show(const RankModel::RankItem& rankData, bool hasScore);
};

// A golden roll on the city wall, read from the right.
class AllRankWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    UprightText* titleLb = nullptr;
    List<RankItemView>* table = nullptr;
    GameObject* myRankBg = nullptr;
    Carving* myPiece = nullptr;
    Label* myRankLb = nullptr;
    GameObject* myScoreBg = nullptr;
    Label* myScoreTitle = nullptr;
    Label* myScoreLb = nullptr;
    EnemyZhenRongWindow* TargetZhenRongWindow = nullptr;  // of whom a tap asks for

    void Init() override;
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
    void ShowDone(RankType type);
    void ShowTargetZhenRong(int userId);
    void OnZhenRong(ActionResult* result);
};
