#pragma once
#include "app/NotifyManager.h"
#include "app/ui/FullScreenWindow.h"

class TagMenu;
struct QunXiongTargetInfo;

// The league window, drawn as a banquet: pages for opponents, daily rewards and offices.
class QunXiongWindow : public FullScreenWindow {
public:
    TagMenu* ViewTagMenu = nullptr;
    std::vector<FullScreenWindow*> views;  // pages, in the order of the tabs
    NotifyView* FengluNotifyView = nullptr;
    NotifyView* DailyNotifyView = nullptr;
    NotifyView* StageNotifyView = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnLeagueInfoLoaded();
    void OnOpponentsLoaded(const std::vector<QunXiongTargetInfo>&) { OpenWindow(); }
    void OpenWindow();
    void OnChooseView(int curIndex, int preIndex);
};
