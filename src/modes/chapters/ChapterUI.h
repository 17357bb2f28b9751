#pragma once

#include <vector>

#include "platform/ui/Layout.h"

class BattleItem;
class BattleProgressInfo;
class NextMark;
class TweenValue;
struct ChapterConfig;

// The land of one chapter. What is won has its colours, and a red stroke leads through it to the player's piece, which
// stands before the next battle. The elite battles are fought in the same land by night.
class ChapterUI : public Component {
public:
    Land* land = nullptr;
    Label* titleLb = nullptr;
    Brush* wayAhead = nullptr;
    Brush* campaign = nullptr;
    GameObject* nextMark = nullptr;  // behind the next battle: sun or moon
    NextMark* nextSun = nullptr;
    GameObject* herald = nullptr;  // beside it: its name
    UprightText* nameLb = nullptr;
    Carving* player = nullptr;
    std::vector<BattleItem*> commonItemList, eliteItemList;
    std::vector<glm::vec2> commonWay, eliteWay;  // where they stand

    int chapterId() const;
    void Show(const ChapterConfig* config, bool showElite, const BattleProgressInfo& progress);
    void Hide() { gameObject->SetActive(false); }

private:
    void DrawCampaign(int won, bool isElite);

    const ChapterConfig* m_config = nullptr;
    int m_won[2]{-1, -1};  // battles on each way when it was last seen
    Ref<TweenValue> m_march;
};
