#pragma once
#include <memory>
#include <vector>

#include "app/ui/FullScreenWindow.h"

class LampLight;
class MineBattleMailWindow;
class MineCityInfo;
class MineCityWindow;
class MineRewardMailWindow;
class OreBody;
class Town;

// A city on the map, over its ore: that reaches as deep as the levels of those who may go there.
class MineCityItem : public Component {
public:
    OreBody* ore = nullptr;
    Town* icon = nullptr;
    Carving* arrow = nullptr;  // the player himself, where he holds a mine
    Label* nameLb = nullptr;
    Label* levelLb = nullptr;
    Flag* gangFlag = nullptr;
    Color canIntoCol = Ink::Light;
    Color noIntoCol = Color::Bytes(222, 168, 148);

    void Init(MineCityWindow& cityWindow);
    void Show(const std::shared_ptr<MineCityInfo>& city);

private:
    void ClickItem(GameObject*);

    std::shared_ptr<MineCityInfo> m_city;
    MineCityWindow* m_cityWindow = nullptr;
};

// The mine world: the earth cut open under its cities. The lord's lamp hangs as deep as his level, and the ore that its
// light crosses lies open to him. What his mines have sent waits in a store of its own.
class MineWorldWindow : public FullScreenWindow {
public:
    std::vector<MineCityItem*> itemList;
    LampLight* lamp = nullptr;
    Label* lordLvLb = nullptr;
    GameObject* battleMailBtn = nullptr;
    GameObject* rewardMailBtn = nullptr;
    MineBattleMailWindow* battleMailWindow = nullptr;
    MineRewardMailWindow* rewardMailWindow = nullptr;
    MineCityWindow* mineCityWindow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;
    // After a fight for a mine: the world, and in it the page on which its city was entered.
    void ShowCityAgain();

private:
    void OnRefreshInfo();
};
