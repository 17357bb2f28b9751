#pragma once
#include "platform/ui/Ui.h"

class AwardObj;
class MainTask;
class TaskArrow;
struct AwardViewModel;
struct NetTaskRewardInfo;

// A task with its description, progress and rewards. A tap on a completed one claims the rewards.
class MainTaskItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    TaskArrow* progress = nullptr;
    OutlinedText* progressLb = nullptr;  // the progress in numbers, above the arrow's tip
    GameObject* finishObj = nullptr;     // visible while the reward can be claimed
    Glow* finishBg = nullptr;
    GameObject* goToBtn = nullptr;
    std::vector<AwardObj*> awardViewList;

    void DataBinding(const std::shared_ptr<MainTask>& task);
    const std::shared_ptr<MainTask>& info() const { return _task; }
    void Hide() { gameObject->SetActive(false); }

    static constexpr float AwardsWidth = 350;
    static void Build(MainTaskItem& item, Layout& ui);

protected:
    void OnCreate() override;
    virtual void OnFinishBtn();
    virtual bool NeedJump() const;
    virtual void JumpTo();
    void GoToUnfinishedTask();
    virtual void UpdateDisplay();

    // Only shows the reward: the server's message has already added it to the player's state.
    static void ShowTaskReward(const MainTask& task, const NetTaskRewardInfo* reward);

private:
    void ShowAwards(const std::vector<AwardViewModel>& awards);

    std::shared_ptr<MainTask> _task;
};

class DailyTask;

class DailyTaskItem : public MainTaskItem {
public:
    GameObject* getAwardObj = nullptr;  // visible after the reward was claimed

    static bool IsLocked(const DailyTask& task);  // true if the task isn't completed and needs a locked feature

protected:
    void OnFinishBtn() override;
    bool NeedJump() const override;
    void JumpTo() override;
    void UpdateDisplay() override;

private:
    const DailyTask& dailyTask() const;
};
