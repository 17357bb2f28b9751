#pragma once

#include "app/ui/FullScreenWindow.h"
#include "modes/guard/GuardBattleLogicManager.h"
#include "platform/ui/Repeater.h"

class BattleAwardItem;

// A guard battle as a beacon of the long wall: the one that burns calls for help.
class GuardItem : public Widget {
public:
    int id = -1;  // its place in the list, from 1
    Label* nameLb = nullptr;
    Label* stateLb = nullptr;
    Glow* chosen = nullptr;
    glm::vec2 mountain{0};  // its size; the tower stands on its peak
    int seed = 0;
    float scale = 1;

    void SetData(int place, const GuardBattleLogicManager::Info& info);
    void ShowChosen(bool isChosen);
    const GuardBattleLogicManager::Info& info() const { return m_info; }
    glm::vec2 Peak() const;  // from the middle of its mountain's foot

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    bool IsCalling() const { return m_info && m_info->curStatus() == GuardBattleStatus::CanFight; }
    void Paint();

    GuardBattleLogicManager::Info m_info;
    Mesh m_mesh;
    Flag m_flag;  // ours, once it is held
};

// A section of the long wall with its beacon. The mountain reaches beyond it.
class GuardSection : public Component {
public:
    static constexpr int InSight = 5;  // sections on the screen

    GuardItem* beacon = nullptr;

    void Show(const GuardBattleLogicManager::Info& info, int index);
};

// Beacons along the long wall, seen from another one; more than five scroll. What the chosen one reports lies on the
// parapet.
class GuardBattleWindow1 : public FullScreenWindow {
public:
    Repeater<GuardSection>* itemList = nullptr;
    Label* descLb = nullptr;
    Repeater<BattleAwardItem>* awardList = nullptr;
    Sprite* guardIcon = nullptr;
    Label* guardNameLb = nullptr;
    Label* guardCntLb = nullptr;
    Sprite* swipeIcon = nullptr;
    Label* swipeNameLb = nullptr;
    Label* swipeCntLb = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* swipeBtn = nullptr;
    Amount* swipeCost = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;

private:
    void OnInfo();
    void Choose(const GuardBattleLogicManager::Info& info);
    void OnConfirmBtn(GameObject*);
    void OnPrepared();
    void OnSwipeBtn(GameObject*);
    void OnSwipeEnd();

    GuardBattleLogicManager::Info curInfo;  // of the chosen one; none: whoever calls for help
};
