#pragma once
#include "app/ui/FullScreenWindow.h"

class DailyTaskItem;
class MainTaskItem;

// The standing goals, the most advanced first.
class MainTaskWindow : public FullScreenWindow {
public:
    List<MainTaskItem>* itemList = nullptr;
    GameObject* emptyLb = nullptr;  // visible once every goal is reached

    void Show() override;
    void UpdateDisplay() override;

private:
    void OnTaskChange(BaseEventBody&) { UpdateDisplay(); }
};

// The chores of the day. Those whose award was taken come last.
class DailyTaskUIViewManager : public FullScreenWindow {
public:
    List<DailyTaskItem>* itemList = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;

private:
    void OnRefresh();
    void OnTaskChange(BaseEventBody&) { UpdateDisplay(); }
};
