#pragma once

#include <vector>

#include "platform/ui/Layout.h"

class BattleItem;
class BattleProgressInfo;
class NameSlip;
class NextBattleSun;
class TweenValue;
struct ChapterConfig;

// The map of one chapter. Won areas are in colour, and a red stroke leads to the player's game piece in front of the
// next battle. Elite battles use the same map at night.
class ChapterUI : public Component {
public:
    Land* land = nullptr;
    Label* titleLb = nullptr;
    Brush* remainingRoute = nullptr;
    Brush* completedRoute = nullptr;
    GameObject* nextBattleSunObj = nullptr;  // sun or moon behind the next battle
    NextBattleSun* nextBattleSun = nullptr;
    GameObject* nameSlipObj = nullptr;  // holds the slip beside the next battle
    NameSlip* nameSlip = nullptr;
    PieceWidget* player = nullptr;
    std::vector<BattleItem*> commonItemList, eliteItemList;
    std::vector<glm::vec2> commonBattlePositions, eliteBattlePositions;

    int chapterId() const;
    void Show(const ChapterConfig* config, bool showElite, const BattleProgressInfo& progress);
    void Hide() { gameObject->SetActive(false); }

private:
    void DrawRoute(int winCount, bool isElite);

    const ChapterConfig* m_config = nullptr;
    int m_shownWinCounts[2]{-1, -1};  // won battles when the route was last shown: normal, elite
    Ref<TweenValue> m_routeTween;
};
