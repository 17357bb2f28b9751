#pragma once
#include "platform/ui/Ui.h"

class AwardObj;
class MainTask;
class TaskArrow;
struct AwardViewModel;
struct NetTaskRewardInfo;

// A task as a row: what is to be done, how far it has come, what it brings. A tap on a completed one takes its award.
class MainTaskItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    TaskArrow* progress = nullptr;
    EdgedText* progressLb = nullptr;  // above its tip
    GameObject* finishObj = nullptr;  // the award waits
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
    virtual void UpdateDisplay();

    // The state has the award already; this shows it.
    static void ShowTaskReward(const MainTask& task, const NetTaskRewardInfo* reward);

private:
    void ShowAwards(const std::vector<AwardViewModel>& awards);

    std::shared_ptr<MainTask> _task;
};

class DailyTask;

class DailyTaskItem : public MainTaskItem {
public:
    GameObject* getAwardObj = nullptr;  // the award was taken

protected:
    void OnFinishBtn() override;
    bool NeedJump() const override;
    void JumpTo() override;
    void UpdateDisplay() override;

private:
    const DailyTask& dailyTask() const;
};
