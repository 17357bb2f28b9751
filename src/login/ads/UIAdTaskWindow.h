#pragma once

#include "app/ui/FullScreenWindow.h"

class ItemAwardSlot;
struct AdTask;

// A step of the ladder with its rewards.
class UIAdtaskItem : public Component {
public:
    Label* IdLabel = nullptr;
    Label* DescLabel = nullptr;
    std::vector<ItemAwardSlot*> AwardItemList;
    GameObject* MaskObj = nullptr;  // over all but the next one
    Sprite* state = nullptr;        // done, or not yet open

    void Show(const AdTask& task, int watched);
};

// The videos that can be watched for rewards today, one after the other.
class UIAdTaskWindow : public FullScreenWindow {
public:
    List<UIAdtaskItem>* ItemGrid = nullptr;
    Label* leftLb = nullptr;
    GameObject* WatchAdBtn = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;

private:
    void GoToNext();
    void OnWatchAdTaskSuccess(BaseEventBody&);
    void OnStartWatchAd(BaseEventBody&) { WatchAdBtn->SetActive(false); }
    void OnEndWatchAd(BaseEventBody&) { WatchAdBtn->SetActive(true); }
};
