#pragma once

#include "app/ui/FullScreenWindow.h"
#include "modes/guard/GuardBattleLogicManager.h"
#include "platform/ui/Repeater.h"

class BattleAwardItem;

// One guard battle, drawn as a beacon tower. A burning one can be played now.
class GuardItem : public Widget {
public:
    int id = -1;  // position in the list, starting at 1
    Label* nameLb = nullptr;
    Label* statusLb = nullptr;
    Glow* selectionGlow = nullptr;
    glm::vec2 mountainSize{0};  // size of the mountain; the tower stands on its peak
    int seed = 0;
    float scale = 1;

    void SetData(int listNumber, const GuardBattleLogicManager::Info& info);
    void ShowSelected(bool isSelected);
    const GuardBattleLogicManager::Info& info() const { return m_info; }
    glm::vec2 PeakPosition() const;  // the mountain's peak, relative to the centre of its lower edge

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    bool CanFightHere() const { return m_info && m_info->curStatus() == GuardBattleStatus::CanFight; }
    void Paint();

    GuardBattleLogicManager::Info m_info;
    Mesh m_mesh;
    Flag m_victoryFlag;  // the player's flag, shown after a victory
};

// A section of the long wall with its beacon tower. Its mountain is wider than the section and overlaps the next ones.
class GuardSection : public Component {
public:
    static constexpr int VisibleSectionCount = 5;  // number of sections that fit on the screen

    GuardItem* guardItem = nullptr;

    void Show(const GuardBattleLogicManager::Info& info, int index);
};

// The window that starts guard battles. Each battle is a beacon tower on the long wall; more than five scroll. The
// description and rewards of the selected one are at the bottom, on the parapet.
class GuardBattleWindow1 : public FullScreenWindow {
public:
    Repeater<GuardSection>* itemList = nullptr;
    Label* descLb = nullptr;
    Repeater<BattleAwardItem>* awardList = nullptr;
    Sprite* guardTicketIcon = nullptr;
    Label* guardPassItemNameLb = nullptr;
    Label* guardTicketCntLb = nullptr;
    Sprite* swipeTicketIcon = nullptr;
    Label* swipeTicketNameLb = nullptr;
    Label* swipeTicketCntLb = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* swipeBtn = nullptr;
    Amount* swipeCost = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void OnBattlesLoaded();
    void SelectBattle(const GuardBattleLogicManager::Info& info);
    void OnConfirmBtn();
    void OnLineupLoaded();
    void OnSwipeBtn();
    void OnSwipeEnd();
    void SelectNextBattle(const GuardBattleLogicManager::Info& sweptBattle);

    GuardBattleLogicManager::Info curInfo;  // selected battle; if it is null, the next update selects one
};
