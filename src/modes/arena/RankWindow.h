#pragma once
#include "app/ui/FullScreenWindow.h"
#include "net/records/NetArenaPlayerInfo.h"

class ActionResult;
class Bamboo;
class EnemyZhenRongWindow;

// A lord of the rank list: on a post, or written on bamboo.
class RankItem : public Component {
public:
    Carving* icon = nullptr;  // on a post
    Bamboo* slip = nullptr;   // else
    UprightText* nameLb = nullptr;
    Label* lvLb = nullptr;
    Label* rankLb = nullptr;
    Label* powerLb = nullptr;
    std::function<void(const NetArenaPlayerInfo&)> itemOnClick;

    void Show(const NetArenaPlayerInfo& info);

private:
    void OnCreate() override;
    NetArenaPlayerInfo itemInfo;
};

// The first of the arena: three stand on their posts, the others are written down.
class RankWindow : public FullScreenWindow {
public:
    static constexpr int startRank = 1, endRank = 20, OnPosts = 3;

    std::vector<RankItem*> first;  // by rank
    List<RankItem>* itemTable = nullptr;
    EnemyZhenRongWindow* playerDetail = nullptr;

    void Show() override { FetchAnew(); }
    void FetchAnew() override;
    void Hide() override;

private:
    void OnList(ActionResult* result);
    void ClickOnRankItem(const NetArenaPlayerInfo& info);
    void OnPlayer(ActionResult* result);
};
