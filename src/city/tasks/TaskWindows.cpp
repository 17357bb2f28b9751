#include "city/tasks/TaskWindows.h"

#include <algorithm>

#include "app/ui/AwardObj.h"
#include "city/tasks/DailyTask.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskItem.h"
#include "city/tasks/MainTaskManager.h"
#include "player/UserInfo.h"

namespace {

// What is nearest to its end comes first; of equals, the one that came first.
float Left(const MainTask& task) {
    const int required = std::max(task.requireValue(), 1);
    return 1 - static_cast<float>(std::clamp(task.curValue(), 0, required)) / static_cast<float>(required);
}

template <class Task, class Place>
std::vector<std::shared_ptr<Task>> Sorted(const OrderedMap<int, std::shared_ptr<Task>>& tasks, Place place) {
    std::vector<std::shared_ptr<Task>> sorted;
    for (const auto& [id, task] : tasks) {
        if (task->config()) sorted.push_back(task);
    }
    std::ranges::stable_sort(sorted, {}, [&](const std::shared_ptr<Task>& task) { return place(*task); });
    return sorted;
}

}  // namespace

void MainTaskWindow::Show() {
    Listen(CustomEventType::MainTask_Finish, &MainTaskWindow::OnTaskChange);
    Listen(CustomEventType::MainTask_CompleteProgress, &MainTaskWindow::OnTaskChange);
    FullScreenWindow::Show();
    UpdateDisplay();
    TellGuides();
}

void MainTaskWindow::UpdateDisplay() {
    itemList->Show(Sorted(UserInfo::mainTaskManager->taskMap(), Left), &MainTaskItem::DataBinding);
}

void DailyTaskUIViewManager::Show() {
    Listen(CustomEventType::DailyTask_Finish, &DailyTaskUIViewManager::OnTaskChange);
    FullScreenWindow::Show();
    UpdateDisplay();
    UserInfo::dailyTaskManager->RefreshAllInfo(UntilHidden(&DailyTaskUIViewManager::OnRefresh));
}

void DailyTaskUIViewManager::OnRefresh() {
    UpdateDisplay();
    TellGuides();
}

void DailyTaskUIViewManager::UpdateDisplay() {
    const auto place = [](const DailyTask& task) { return task.IsGetAward ? 2 : Left(task); };
    itemList->Show(Sorted(UserInfo::dailyTaskManager->taskMap(), place), &DailyTaskItem::DataBinding);
}

// --- How they look: orders on strips of paper. What is done glows and wants to be taken.

void MainTaskItem::Build(MainTaskItem& item, Layout& ui) {
    constexpr float Width = 1060, Height = 104, Words = 318, Award = 62;
    ui.Card(Width, Height);
    ui.Row({.width = Width - 36, .height = Height - 20, .gap = 16}, [&] {
        item.icon = ui.Sprite(64, 64);
        ui.Column({.width = Words, .gap = 5}, [&] {
            item.nameLb = ui.Label(25, Words);
            item.descLb = ui.Label(18, Words, Theme::Soft);
            ui.Row({.gap = 10}, [&] {
                item.progress = ui.Bar(210, 10);
                item.progressLb = ui.Label(18, 90, Theme::Soft);
            });
        });
        ui.Row({.width = 7 * (Award + 2), .gap = 2}, [&] {
            item.awardViewList = ui.Repeat(7, [&](int) {
                AwardObj* award = nullptr;
                ui.Column({.width = Award, .gap = 4, .across = Align::Middle}, [&] {
                    award = ui.Here()->Add<AwardObj>();
                    award->icon = ui.Sprite(48, 48, Skin::Slot);
                    award->numLb = ui.Label(16, Award);
                    award->numLb->alignment = Label::Alignment::Middle;
                });
                return award;
            });
        });
        ui.Space();
        ui.Stack(124, 60, [&] {
            item.goToBtn = ui.Button("前 往", 116, 54, Style::Plain);
            item.finishObj = ui.Button("领 取", 124, 58);
        });
    });
    item.finishBg = ui.Glow(item.gameObject);
}

static const Template<MainTaskItem> mainRow("Prefabs/UI/MainTaskItem", MainTaskItem::Build);
static const Template<DailyTaskItem> dailyRow("Prefabs/UI/DailyTaskItem", [](DailyTaskItem& item, Layout& ui) {
    MainTaskItem::Build(item, ui);
    ui.On(item.goToBtn->Parent(), 0, 0,
          [&] { item.getAwardObj = ui.Stack(120, 54, [&] { ui.Text("已领取", 21, Theme::Soft); }); });
});

static const Template<MainTaskWindow> mainTasks("Prefabs/UI/MainTaskWindow", [](MainTaskWindow& window, Layout& ui) {
    ui.Window(window, "任务", 1160, 670);
    ui.Scroll({.padding = 10}, [&] { window.itemList = ui.List<MainTaskItem>("Prefabs/UI/MainTaskItem"); });
});

static const Template<DailyTaskUIViewManager> dailyTasks(
    "Prefabs/UI/DailyTaskWindow", [](DailyTaskUIViewManager& window, Layout& ui) {
        ui.Window(window, "日常任务", 1160, 670);
        ui.Scroll({.padding = 10}, [&] { window.itemList = ui.List<DailyTaskItem>("Prefabs/UI/DailyTaskItem"); });
    });
