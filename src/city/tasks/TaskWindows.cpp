/*
 * Fills and lays out the windows of main and daily tasks. A task event leads to UpdateDisplay,
 * which copies the manager's task pointers into a sorted vector and hands it to the list, where
 * each task is bound to a row. The templates at the end register rows and windows under prefab
 * names. Both kinds of row share MainTaskItem::Build and both windows share BuildTaskWindow, so a
 * change there affects main and daily tasks alike.
 */
#include "city/tasks/TaskWindows.h"

#include <algorithm>

#include "app/ui/AwardObj.h"
#include "city/tasks/DailyTask.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskItem.h"
#include "city/tasks/MainTaskManager.h"
#include "city/tasks/scenery/ArcheryGround.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"

namespace {

// Sort key: the part of the task that remains, so that nearly completed tasks come first.
float RemainingFraction(const MainTask& task) {
    // At least 1, so that a requirement of 0 causes no division by zero. With 15 of 20 reached the
    // result is 1 - 0.75 = 0.25; a completed task gives 0, even if its value is above the
    // requirement.
    const int requiredValue = std::max(task.requireValue(), 1);
    return 1 - static_cast<float>(std::clamp(task.curValue(), 0, requiredValue)) / static_cast<float>(requiredValue);
}

template <class Task, class SortKey>
std::vector<std::shared_ptr<Task>> SortTasks(const OrderedMap<int, std::shared_ptr<Task>>& tasks, SortKey sortKey) {
    std::vector<std::shared_ptr<Task>> sorted;
    for (const auto& [id, task] : tasks) {
        // Tasks without a config don't appear in the window; the sort below relies on this when it
        // reads config()->taskId.
        if (task->config()) sorted.push_back(task);
    }
    std::ranges::sort(sorted, {}, [&](const std::shared_ptr<Task>& task) {
        return std::pair(sortKey(*task), task->config()->taskId);  // sorts equal tasks by id, not in the server's order
    });
    return sorted;
}

}  // namespace

void MainTaskWindow::Show() {
    Listen(CustomEventType::MainTask_Finish, &MainTaskWindow::UpdateDisplay);
    Listen(CustomEventType::MainTask_CompleteProgress, &MainTaskWindow::UpdateDisplay);
    Listen(CustomEventType::Lord_Level_Up, &MainTaskWindow::OnLevelUp);
    FullScreenWindow::Show();
    NotifyGuides();
}

// Waits for the next frame, since the tasks measure their progress after the same event.
void MainTaskWindow::OnLevelUp() {
    After(0, [this] {
        if (IsShown()) UpdateDisplay();
    });
}

void MainTaskWindow::UpdateDisplay() {
    const auto tasks = SortTasks(UserInfo::mainTaskManager->taskMap(), RemainingFraction);
    itemList->Show(tasks, &MainTaskItem::DataBinding);
    noTasksLb->SetActive(tasks.empty());
}

void DailyTaskUIViewManager::Show() {
    Listen(CustomEventType::DailyTask_InfoChange, &DailyTaskUIViewManager::UpdateDisplay);
    Listen(CustomEventType::DailyTask_Finish, &DailyTaskUIViewManager::UpdateDisplay);
    FullScreenWindow::Show();
    // The guides are notified by the refresh's callback, not directly after Show as in
    // MainTaskWindow.
    UserInfo::dailyTaskManager->RefreshAllInfo(UntilHidden(&DailyTaskUIViewManager::NotifyGuides));
}

void DailyTaskUIViewManager::RequestData() {
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr);
}

void DailyTaskUIViewManager::UpdateDisplay() {
    const auto sortKey = [](const DailyTask& task) {
        // Open tasks have keys from 0 to 1, so 2 puts locked tasks after them and 3 puts claimed
        // ones last.
        return task.IsGetAward ? 3 : DailyTaskItem::IsLocked(task) ? 2 : RemainingFraction(task);
    };
    itemList->Show(SortTasks(UserInfo::dailyTaskManager->taskMap(), sortKey), &DailyTaskItem::DataBinding);
}

// --- Widget templates: lanes of an archery ground; an arrow in its target is a claimable reward

void MainTaskItem::Build(MainTaskItem& item, Layout& ui) {
    constexpr float Width = 1264, Height = 108, TextWidth = 262, LaneWidth = 390;
    LaneEdge* laneEdge = nullptr;
    ui.Size(Width, Height);
    // The edge is added before the arrow exists, so its arrow pointer is set further down.
    // LaneEdge::Draw needs it to pick a variant by the task's id.
    ui.At(0, -Height / 2, [&] { laneEdge = ui.Add<LaneEdge>(Width, 1); });
    ui.Row({.width = Width, .height = Height, .gap = 10}, [&] {
        // The widths add up to 14 + 60 + 262 + 390 + 350 + 136 = 1212, and five gaps of 10 make
        // 1262, which just fits into Width. To widen one column, take the space from another.
        ui.Space(14);
        item.icon = ui.Sprite(60, 60);
        ui.Column({.width = TextWidth, .gap = 5}, [&] {
            item.nameLb = ui.Label(27, TextWidth);
            item.descLb = ui.Label(19, TextWidth, Color::Bytes(94, 82, 68));
            item.descLb->maxLines = 2;
        });
        ui.Stack(LaneWidth, Height, [&] {
            laneEdge->arrow = item.progress = ui.Add<TaskArrow>(LaneWidth, Height);
            ui.At(0, 26, [&] {
                auto* progressText = ui.Add<ArrowCount>(90, 30);
                progressText->arrow = item.progress;
                progressText->fontSize = 22;
                progressText->color = Theme::Text;
                progressText->outlineColor = Color::Bytes(246, 236, 214);
                item.progressLb = progressText;
            });
        });
        ui.Stack(AwardsWidth, Height, [&] {
            item.awardViewList = ui.Repeat(7, [&](int) {
                AwardObj* award = nullptr;
                ui.At(0, 0, [&] {
                    // This stack gives each award an object of its own. Icon and number are placed
                    // relative to it, so moving that object moves both.
                    ui.Stack(1, 1, [&] {
                        award = ui.Here()->Add<AwardObj>();
                        ui.At(0, 12, [&] { award->icon = ui.Sprite(56, 56, Skin::Slot); });
                        ui.At(0, -30, [&] { award->numLb = ui.CenteredLabel(18, 66); });
                    });
                });
                return award;
            });
        });
        // The two buttons share one place in the row, so only one of them should be visible at a
        // time.
        ui.Stack(136, 66, [&] {
            item.goToBtn = ui.Button("前 往", 120, 54, Style::Plain);
            item.finishObj = ui.Button("领 取", 132, 64);
        });
    });
    item.finishBg = ui.Glow(item.finishObj);
    item.finishObj->Add<HarmlessArea>();
}

static const Template<MainTaskItem> mainRow("Prefabs/UI/MainTaskItem", MainTaskItem::Build);
static const Template<DailyTaskItem> dailyRow("Prefabs/UI/DailyTaskItem", [](DailyTaskItem& item, Layout& ui) {
    // Must run first, since the stamp is placed by the parent of goToBtn, where the buttons are.
    MainTaskItem::Build(item, ui);
    ui.InFrontOf(item.goToBtn->Parent(), 0, 0, [&] {
        item.getAwardObj = ui.Stack(116, 46, [&] {  // a stamp for claimed rewards
            ui.Add<Painting>(112, 46)->paint = [](Painter& painter) {
                painter.Frame({0, 0}, {112, 46}, 6, 3, Ink::Red);
            };
            ui.Text("已领取", 25, Ink::Red);
        });
    });
});

// W needs the members itemList and closeBtn, and rowTemplate must be the name under which a
// template for Item is registered.
template <class Item, class W>
static void BuildTaskWindow(W& window, Layout& ui, std::string_view title, std::string rowTemplate, bool isEvening) {
    ui.FullScreen(window, [&] {
        auto* background = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        background->isDark = false;
        background->paint = [isEvening](Painter& painter) { DrawArcheryGround(painter, isEvening); };
        ui.At(0, 300, [&] { ui.Row({.width = 1224}, [&] { ui.Text(title, 50); }); });
        // The list's upper edge at y = 200 is just below the fence, whose foot is at y = 206, so
        // the lanes lie on the ground in front of it.
        ui.Area({-638, -Screen::Edge}, {638, 200},
                [&] { ui.Scroll([&] { window.itemList = ui.List<Item>(std::move(rowTemplate), 1, {.gap = 2}); }); });
        ui.CornerButtons(window.closeBtn);
    });
}

static const Template<MainTaskWindow> mainTasks("Prefabs/UI/MainTaskWindow", [](MainTaskWindow& window, Layout& ui) {
    BuildTaskWindow<MainTaskItem>(window, ui, "任务", "Prefabs/UI/MainTaskItem", false);
    window.noTasksLb = ui.InFrontOf(window.viewObj, 0, -78, [&] { ui.Text("所有任务都已完成，主公威震天下！", 34); });
    window.noTasksLb->SetActive(false);
});

static const Template<DailyTaskUIViewManager> dailyTasks("Prefabs/UI/DailyTaskWindow",
                                                         [](DailyTaskUIViewManager& window, Layout& ui) {
                                                             BuildTaskWindow<DailyTaskItem>(window, ui, "日常任务",
                                                                                            "Prefabs/UI/DailyTaskItem",
                                                                                            true);
                                                         });
