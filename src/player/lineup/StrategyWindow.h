#pragma once
#include "app/ui/FullScreenWindow.h"

class AutoCastSkillInfo;
class BattleStrategy;
class StrategyWindow;
class ZhenRongInfo;

// One place in the order of casting: a slip with the hero and his skill.
class StrategyItem : public Component {
public:
    Carving* icon = nullptr;
    UprightText* skillLb = nullptr;
    Label* priorityLb = nullptr;
    Glow* light = nullptr;  // it is being filled
    int Priority = 0;

    void Show(const std::shared_ptr<AutoCastSkillInfo>& info);  // none, or a cleared one: the place is empty
};

// A hero's skill that can be put into a place. Pressing it tells what it does.
class StrategyChooseItem : public Component {
public:
    Carving* icon = nullptr;
    Amount* skill = nullptr;

    void Show(const std::shared_ptr<AutoCastSkillInfo>& info);

private:
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);

    std::shared_ptr<AutoCastSkillInfo> m_info;
};

// The order in which a lineup's heroes cast when nobody commands them. The plan is changed in place; whoever opens the
// window saves it.
class StrategyWindow : public FullScreenWindow {
public:
    using Plan = std::shared_ptr<BattleStrategy>;
    using Choice = std::shared_ptr<AutoCastSkillInfo>;

    GameObject* SaveBtn = nullptr;
    GameObject* CancleBtn = nullptr;
    std::vector<StrategyItem*> ItemList;
    GameObject* hintObj = nullptr;
    GameObject* chooseView = nullptr;  // what can be put into the place that was tapped
    List<StrategyChooseItem>* chooseList = nullptr;
    GameObject* clearBtn = nullptr;

    using FullScreenWindow::Init;
    using FullScreenWindow::Show;
    void Init(Handler<const Plan&> onSave);
    void Show(const Plan& plan, const std::shared_ptr<ZhenRongInfo>& lineup);
    void UpdateDisplay() override;
    void Hide() override;
    void ClickOnClose(GameObject* go) override;

private:
    void OnItem(StrategyItem& item);
    void OnChooseSkill(const Choice& choice);
    void OnClearBtn(GameObject*) { OnChooseSkill(nullptr); }
    void OnSaveBtn(GameObject*);
    void ChoosePlace(StrategyItem* item);  // none: no more

    Handler<const Plan&> onSaveAction;
    Plan viewModel;
    std::vector<Choice> canChooseList;
    StrategyItem* curItem = nullptr;
    bool anyChange = false;
};
