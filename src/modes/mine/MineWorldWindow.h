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

// A city on the map, above its ore. The depth of the ore shows the range of lord levels for which the city is open. A
// tap on the town, the ore or the mark opens the city.
class MineCityItem : public Component {
public:
    OreBody* oreBody = nullptr;
    Widget* oreTapArea = nullptr;
    GameObject* townObj = nullptr;
    Town* icon = nullptr;
    PieceWidget* arrow = nullptr;  // marks the cities in which the player has a mine
    Label* nameLb = nullptr;
    Label* lordLevelRangeLb = nullptr;
    Flag* gangFlag = nullptr;
    Color canIntoCol = Ink::Light;
    Color noIntoCol = Color::Bytes(222, 168, 148);

    void Init(MineCityWindow& cityWindow);
    void Show(const std::shared_ptr<MineCityInfo>& city);

private:
    void ClickItem();

    std::shared_ptr<MineCityInfo> m_city;
    MineCityWindow* m_cityWindow = nullptr;
};

// The mine world: cities above a cross-section of the earth. The depth of the lamp shows the lord's level; cities whose
// ore is at that depth are open to him. Buttons lead to reports and yields.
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
    void RequestData() override;
    void Hide() override;
    // After a battle for a mine: opens this window and the page of that mine.
    void ReopenCity();

private:
    void OnRefreshInfo();
};
