#pragma once
#include "app/ui/FullScreenWindow.h"

class DailyTaskItem;
class MainTaskItem;

// The window of main tasks, sorted by progress.
class MainTaskWindow : public FullScreenWindow {
public:
    List<MainTaskItem>* itemList = nullptr;
    GameObject* noTasksLb = nullptr;  // visible if no tasks are left

    void Show() override;
    void UpdateDisplay() override;

private:
    void OnLevelUp();
};

// The window of daily tasks; claimed ones are last.
class DailyTaskUIViewManager : public FullScreenWindow {
public:
    List<DailyTaskItem>* itemList = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
};
