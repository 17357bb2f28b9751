#pragma once
#include <memory>
#include <vector>

#include "app/ui/FullScreenWindow.h"

class FightEnemyZhenRongView;
class MineCityInfo;
class MineDefenceZhenrongView;
class MineDetailWindow;
class MineInfo;
class MineOccupyedWindow;
class MineRoom;
class MineCityWindow;

// One mine of a page: a room in the rock, and who stands in it.
class MineItem : public Component {
public:
    MineRoom* room = nullptr;
    Label* levelLb = nullptr;
    Label* titleLb = nullptr;
    Sprite* extraIcon = nullptr;  // a reward that waits there
    Glow* extraGlow = nullptr;    // the player can fetch it

    static MineItem* Build(Layout& ui, int position);
    void Init(MineCityWindow& window) { m_window = &window; }
    void DataBind(const std::shared_ptr<MineInfo>& mine);  // none: nothing is there

private:
    void OnCreate() override;
    void UpdateDisplay();
    void ClickOnItem(GameObject*);
    void OnRefreshDetail(const std::shared_ptr<MineInfo>& mine);

    std::shared_ptr<MineInfo> m_mine;
    MineCityWindow* m_window = nullptr;
};

// A city's earth from near, page by page. The windows about a single mine stand over it.
class MineCityWindow : public FullScreenWindow {
public:
    Label* nameLb = nullptr;
    Label* pageLb = nullptr;
    GameObject* prePageBtn = nullptr;
    GameObject* nextPageBtn = nullptr;
    std::vector<MineItem*> mineItemList;
    MineDetailWindow* mineDetailWindow = nullptr;
    FightEnemyZhenRongView* enemyZhenRongWindow = nullptr;
    MineDefenceZhenrongView* myDefenceZhenRongView = nullptr;
    MineOccupyedWindow* occupyedWindow = nullptr;

    void Init() override;
    void Hide() override;
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MineCityInfo>& city, int page);
    void UpdateDisplay() override;
    void FetchAnew() override { FetchPage(); }

    void EditDefence(const std::shared_ptr<MineInfo>& mine);  // of the player's own

private:
    static constexpr int minPage = 1;

    void ShowPage(int page);
    void FetchPage();
    void OnPage();
    void OnDefence();
    void OnSaved();

    std::shared_ptr<MineCityInfo> m_city;
    int curDisplayPage = 0;
    int maxPage = 0;
    std::shared_ptr<MineInfo> m_edited;  // whose garrison is being set
};
