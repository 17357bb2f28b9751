#pragma once

#include "app/ui/FullScreenWindow.h"

class ItemAwardSlot;
struct AdTask;

// One task with its rewards.
class UIAdtaskItem : public Component {
public:
    Label* IdLabel = nullptr;
    Label* DescLabel = nullptr;
    std::vector<ItemAwardSlot*> AwardItemList;
    GameObject* MaskObj = nullptr;  // covers every task but the next one
    Sprite* stateIcon = nullptr;    // shows whether the task is finished or locked

    void Show(const AdTask& task, int watchedCount);
};

// The window with today's rewarded videos, which are watched in order.
class UIAdTaskWindow : public FullScreenWindow {
public:
    List<UIAdtaskItem>* ItemGrid = nullptr;
    Label* remainingAdsLb = nullptr;
    GameObject* WatchAdBtn = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;

private:
    void ShowNextTask();
    void OnWatchAdTaskSuccess();
    void OnAdStarted() { WatchAdBtn->SetActive(false); }
    void OnAdEnded() { WatchAdBtn->SetActive(true); }
};
