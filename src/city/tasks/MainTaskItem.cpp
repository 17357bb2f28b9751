/*
 * Shows a task as a row with progress, rewards and buttons, and handles the clicks on it.
 * DataBinding stores the task and either fills the row through UpdateDisplay or hides it, so the
 * other methods rely on a task with a config. A click claims the reward of a completed task from
 * the server, and the reply opens the reward window; for an unfinished task it jumps to where the
 * task is done or shows a tip. DailyTaskItem adds a claimed state and links to more windows, and
 * claims through DailyTaskManager.
 */
#include "city/tasks/MainTaskItem.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIType.h"
#include "city/MainCityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/tasks/DailyTask.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "city/tasks/TaskWindows.h"
#include "city/tasks/scenery/ArcheryGround.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/lords/LordConfig.h"
#include "modes/chapters/BattleChooseWindow.h"
#include "net/Net.h"
#include "net/records/NetAwards.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

namespace {

// Opens the chapter map above the task window, on the normal or elite page.
void OpenChapters(bool isElite) {
    auto* chapters = MainCityManager::Window<BattleChooseWindow>();
    if (!chapters) return;
    MainCityManager::ChangeWindowToPanel(chapters, MainCityManager::Instance()->topPanel());
    if (isElite) {
        chapters->ShowElite();
    } else {
        chapters->Show();
    }
}

// The window in which a type of daily task is done.
struct TaskLink {
    TaskType task;
    UIType window;
    FeatureType feature = FeatureType::None;
};
// DailyTaskItem::NeedJump is true for all types but three, so a new type needs an entry here or a
// branch in DailyTaskItem::JumpTo; otherwise its button does nothing. Normal and elite battles
// have such a branch and are therefore not listed.
constexpr TaskLink TaskLinks[] = {
    {TaskType::FinishArenaBattle, UIType::Arena, FeatureType::Arena},
    {TaskType::UpSkill, UIType::FighterList},
    {TaskType::StartLottery, UIType::Lottery},
    {TaskType::FinishBossBattle, UIType::BossBattle, FeatureType::BossBattle},
    {TaskType::FinishWeaponBattle, UIType::WeaponBattle, FeatureType::WeaponBattle},
    {TaskType::FinishSurviveBattle, UIType::SurviveBattle, FeatureType::SurviveBattle},
    {TaskType::FinishGuardBattle, UIType::GuardBattle, FeatureType::GuardBattle},
    {TaskType::CatchSlave, UIType::FriendWindow, FeatureType::Friend},
    {TaskType::UseExpItem, UIType::FighterList},
    {TaskType::UseStrengthItem, UIType::Bag},
    {TaskType::GoldExchange, UIType::GetGoldWindow},
    {TaskType::DiceGame, UIType::GangListWindow, FeatureType::Gang},
    {TaskType::GiveStrength, UIType::FriendWindow, FeatureType::Friend},
    {TaskType::FeedBeast, UIType::LordBeastWindow},
    {TaskType::OccupyMine, UIType::MineWorld, FeatureType::MineWorld},
    {TaskType::RobMine, UIType::MineWorld, FeatureType::MineWorld},
    {TaskType::FightQunxiong, UIType::QunXiongWindow, FeatureType::QunXiong},
};

}  // namespace

void MainTaskItem::OnCreate() {
    for (GameObject* object : {gameObject, finishObj}) OnClick(object, {this, [this] { OnFinishBtn(); }});
    OnClick(goToBtn, {this, [this] { JumpTo(); }});
}

void MainTaskItem::DataBinding(const std::shared_ptr<MainTask>& task) {
    _task = task;
    if (_task && _task->config()) {
        UpdateDisplay();
    } else {
        Hide();
    }
}

void MainTaskItem::ShowTaskReward(const MainTask& task, const NetTaskRewardInfo* reward) {
    if (!reward) return;
    MainCityManager::Open<RewardView>(TextManger::TaskFinish + task.config()->name,
                                      AwardViewModel::TranslateNetTaskAward(*reward));
}

void MainTaskItem::GoToUnfinishedTask() {
    if (NeedJump()) return JumpTo();
    const bool isMeal = _task->config()->taskType == TaskType::TimeLimitTask;
    SimpleTip::ShowTip(isMeal ? "现在不是领取时间" : TextManger::TaskNotFinish);
}

// Claims the reward of a completed task. The reply refers to that task, even if this row shows another one by then.
void MainTaskItem::OnFinishBtn() {
    if (!_task->IsCompleted()) return GoToUnfinishedTask();
    const auto onReply = [task = _task](ActionResult* result) {
        ShowTaskReward(*task, result->Record<NetTaskRewardInfo>("TaskRewardInfo").get());
    };
    Net::Send(ActionType::MainLineTaskComplete, {UserInfo::Session(), onReply},
              ActionParam().Int("tId", _task->config()->taskId));
}

bool MainTaskItem::NeedJump() const {
    const TaskType type = _task->config()->taskType;
    return type == TaskType::CommonBattleToID || type == TaskType::EliteBattleToID;
}

void MainTaskItem::JumpTo() {
    if (NeedJump()) OpenChapters(_task->config()->taskType == TaskType::EliteBattleToID);
}

void MainTaskItem::UpdateDisplay() {
    const TaskConfig& config = *_task->config();
    gameObject->name = "MainTaskItem" + std::to_string(config.taskId);  // tutorial steps find the row by this name
    icon->name = config.icon;
    nameLb->text = config.name;
    descLb->text = config.desc;
    const bool isCompleted = _task->IsCompleted();
    // The value can be negative, such as the lowest int of a beast task without beasts.
    const int current = std::max(_task->curValue(), 0);
    finishObj->SetActive(isCompleted);
    finishBg->enabled = isCompleted;
    goToBtn->SetActive(!isCompleted && NeedJump());
    // A goal of 0 is raised to 1 for the division only. With 3 of 4, the progress is 0.75 and the
    // text says 3/4.
    progress->SetTask(config.taskId,
                      static_cast<float>(current) / static_cast<float>(std::max(_task->requireValue(), 1)), false);
    progressLb->text = std::to_string(current) + "/" + std::to_string(_task->requireValue());
    progressLb->gameObject->SetActive(!isCompleted);
    AwardViewModel::SetMainTaskConfig(config);
    // This is a copy because the filter below removes entries, and the list in the config has to
    // stay complete for later displays.
    AwardViewModel::List awards = config.awardModleList;
    if (ConfigManager::lordExpData.IsLastLevel(UserInfo::lordInfo->level))
        std::erase_if(awards, [](const AwardViewModel& award) { return award.type == AwardViewType::LordExp; });
    ShowAwards(awards);
    gameObject->SetActive(true);
}

// Fewer rewards are shown larger.
void MainTaskItem::ShowAwards(const std::vector<AwardViewModel>& awards) {
    AwardObj::ShowAwardList(awardViewList, awards);
    // Each reward gets up to 68 units, or less if they have to share the width. At 68 the icon
    // scale is (68 - 12) / 56 = 1, at 40 it is 0.5. Counting at least one reward avoids a division
    // by zero for an empty list.
    const float awardSpacing = std::min(68.0f, AwardsWidth / static_cast<float>(std::max<size_t>(awards.size(), 1)));
    // The number of rewards and the number of views can differ, so the loop stops at the smaller
    // one.
    for (size_t i = 0; i < std::min(awards.size(), awardViewList.size()); ++i) {
        AwardObj& award = *awardViewList[i];
        award.gameObject->Parent()->localPosition.x = awardSpacing * (static_cast<float>(i) + 0.5f) - AwardsWidth / 2;
        award.icon->gameObject->localScale = glm::vec3((awardSpacing - 12) / 56);
        award.numLb->text = std::to_string(awards[i].awardNum);
    }
}

const DailyTask& DailyTaskItem::dailyTask() const {
    // The cast isn't checked, so a DailyTaskItem must only be bound to a DailyTask.
    return static_cast<const DailyTask&>(*info());
}

bool DailyTaskItem::IsLocked(const DailyTask& task) {
    const auto* link = std::ranges::find(TaskLinks, task.config()->taskType, &TaskLink::task);
    // A completed task isn't locked even if its feature is closed, so its reward stays within
    // reach. Types without a link are not locked either.
    return !task.IsCompleted() && link != std::end(TaskLinks) && !NewFeatureOpenManager::IsFeatureOpen(link->feature);
}

void DailyTaskItem::OnFinishBtn() {
    // This has to come before CanFinish(), which is also false for a claimed task and would lead
    // to a jump or a tip.
    if (dailyTask().IsGetAward) return;
    if (!dailyTask().CanFinish()) return GoToUnfinishedTask();
    const auto onReply = [task = info()](ActionResult* result) {
        ShowTaskReward(*task, result->Record<NetTaskRewardInfo>("taskReward").get());
    };
    UserInfo::dailyTaskManager->FinishDailyTask(info()->config()->taskId, {UserInfo::Session(), onReply});
}

bool DailyTaskItem::NeedJump() const {
    const TaskType type = info()->config()->taskType;
    return type != TaskType::TimeLimitTask && type != TaskType::DailyLimitTaks && type != TaskType::LoginToday;
}

static bool HasStrengthItem() {
    return std::ranges::any_of(UserInfo::bagInfo, [](const auto& entry) {
        return entry.second->curNum > 0 && entry.second->config->itemUseType == UseType::Strength;
    });
}

void DailyTaskItem::JumpTo() {
    const TaskType type = info()->config()->taskType;
    // Without such an item the bag holds nothing to use for this task, so a tip appears and the
    // task window stays open.
    if (type == TaskType::UseStrengthItem && !HasStrengthItem())
        return SimpleTip::ShowTip("没有体力食物，招募与商店可以得到");
    const auto* link = std::ranges::find(TaskLinks, type, &TaskLink::task);
    if (type == TaskType::FinishNormalBattle || type == TaskType::FinishEliteBattle) {
        OpenChapters(type == TaskType::FinishEliteBattle);
    } else if (link != std::end(TaskLinks)) {
        if (!NewFeatureOpenManager::CheckFeatureOpen(link->feature)) return;
        MainCityManager::Open(link->window, MainCityManager::Instance()->topPanel());
    } else {
        return;
    }
    // Reached only after a request to open another window; the other paths return above and leave
    // the task window as it is.
    if (auto* window = MainCityManager::Window<DailyTaskUIViewManager>()) window->Hide();
}

void DailyTaskItem::UpdateDisplay() {
    // The base version only tells completed from not completed, so it runs first, and the states
    // claimed, claimable and in progress then overwrite its choices. A claimed task whose count
    // was set to 0 of 3 would otherwise show no progress and the text 0/3; here it gets full
    // progress and no text.
    MainTaskItem::UpdateDisplay();
    const DailyTask& task = dailyTask();
    const bool isInProgress = !task.IsCompleted() && !task.IsGetAward;
    getAwardObj->SetActive(task.IsGetAward);
    finishObj->SetActive(task.CanFinish());
    finishBg->enabled = task.CanFinish();
    if (task.IsGetAward) progress->SetTask(task.config()->taskId, 1, true);
    progressLb->gameObject->SetActive(isInProgress);
    goToBtn->SetActive(isInProgress && NeedJump());
}
