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

// One mine on the page: a room with its owner.
class MineItem : public Component {
public:
    MineRoom* room = nullptr;
    Label* ownerLevelLb = nullptr;
    Label* titleLb = nullptr;
    Sprite* extraRewardIcon = nullptr;  // visible if an extra reward is available
    Glow* extraRewardGlow = nullptr;    // visible if the player can collect the extra reward

    static MineItem* Build(Layout& ui, int position);
    void Init(MineCityWindow& window) { m_window = &window; }
    void DataBind(const std::shared_ptr<MineInfo>& mine);  // shows an empty room if mine is null

private:
    void OnCreate() override;
    void UpdateDisplay();
    void ClickOnItem();
    void OnRefreshDetail(const std::shared_ptr<MineInfo>& mine);

    std::shared_ptr<MineInfo> m_mine;
    MineCityWindow* m_window = nullptr;
};

// The mines of a city, in pages. Dialogs about a single mine open on top.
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
    void RequestData() override { RequestPage(); }

    void EditDefence(const std::shared_ptr<MineInfo>& mine);  // only for the player's own mines
    const MineCityInfo& City() const { return *m_city; }

private:
    static constexpr int minPage = 1;

    void ShowPage(int page);
    void RequestPage();
    void OnPageLoaded();
    void OnDefenceLoaded();
    void SaveDefence(const std::shared_ptr<MineInfo>& mine);

    std::shared_ptr<MineCityInfo> m_city;
    int curDisplayPage = 0;
    int maxPage = 0;
    std::shared_ptr<MineInfo> m_editedMine;  // the mine whose defence is being edited
};
