#pragma once

#include <map>

#include "app/ui/FullScreenWindow.h"

class BattleProgressInfo;
class ChapterUI;
class PageIndicator;
class RewardChest;
class TagMenu;
struct ChapterConfig;
struct NetChangeItemInfo;
enum class BattleType;

// The campaign window: a map for each chapter with its normal and elite battles, and the chapter's star reward.
class BattleChooseWindow : public FullScreenWindow {
public:
    GameObject* pageParent = nullptr;
    GameObject* preBtn = nullptr;
    GameObject* nextBtn = nullptr;
    PageIndicator* pageIndicator = nullptr;
    TagMenu* tagMenu = nullptr;
    GameObject* chapterAwardObj = nullptr;
    GameObject* awardBtn = nullptr;
    RewardChest* awardIcon = nullptr;
    Glow* awardGlow = nullptr;
    Label* awardDescLb = nullptr;
    Label* awardProgressLb = nullptr;
    ProgressBar* awardProgress = nullptr;

    void Init() override;
    void Show() override;
    void ShowElite();
    // Shows the normal or elite battles of a chapter; 0 is the chapter with the next battle to win.
    void ShowBattles(BattleType type, int chapterId);
    void UpdateDisplay() override;
    void Despose() override { m_pagesByChapter.clear(); }

private:
    enum Tab { Common = 1, Elite = 2 };

    void Open(Tab tab, int chapterId = 0);
    void OnTabChange(int chosen, int before);
    void TurnPage(int step);
    void ShowAward();
    void ClickOnAward();
    void OnAwardClaimed(const std::vector<NetChangeItemInfo>& awards);

    const BattleProgressInfo& Progress() const;
    const ChapterConfig* m_config = nullptr;  // the chapter on the screen
    bool m_showsElite = false;
    ChapterUI* m_currentPage = nullptr;
    std::map<int, ChapterUI*> m_pagesByChapter;
};
