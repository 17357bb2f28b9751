#pragma once
#include "app/ui/FullScreenWindow.h"

class AutoCastSkillInfo;
class BattleStrategy;
class StrategyWindow;
class ZhenRongInfo;

// One place in the casting order, with the hero and his skill.
class StrategyItem : public Component {
public:
    PieceWidget* icon = nullptr;
    VerticalText* skillNameLb = nullptr;
    Label* priorityLb = nullptr;
    Glow* selectionGlow = nullptr;  // highlights this place while a skill is chosen for it
    int Priority = 0;

    // Shows an empty place if info is null or its skill was removed.
    void Show(const std::shared_ptr<AutoCastSkillInfo>& info);
};

// A skill that can be put into the selected place of the casting order. A long press shows its description.
class StrategyChooseItem : public Component {
public:
    PieceWidget* icon = nullptr;
    Amount* skill = nullptr;

    void Show(const std::shared_ptr<AutoCastSkillInfo>& info);

private:
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);

    std::shared_ptr<AutoCastSkillInfo> m_info;
};

// Edits a cast plan: the order in which the heroes of a lineup cast automatically. Only the save button changes the
// caller's plan, which the caller then sends to the server.
class StrategyWindow : public FullScreenWindow {
public:
    using Plan = std::shared_ptr<BattleStrategy>;
    using Choice = std::shared_ptr<AutoCastSkillInfo>;

    GameObject* SaveBtn = nullptr;
    GameObject* CancleBtn = nullptr;
    std::vector<StrategyItem*> ItemList;
    GameObject* selectPlaceHintObj = nullptr;
    GameObject* skillChoiceView = nullptr;  // list of skills to choose from for the selected place
    List<StrategyChooseItem>* skillChoiceList = nullptr;
    GameObject* clearBtn = nullptr;

    using FullScreenWindow::Init;
    using FullScreenWindow::Show;
    void Init(Handler<const Plan&> onSave);
    void Show(const Plan& plan, const std::shared_ptr<ZhenRongInfo>& lineup);
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnItem(StrategyItem& item);
    void OnChooseSkill(const Choice& choice);
    void OnClearBtn() { OnChooseSkill(nullptr); }
    void OnSaveBtn(GameObject*);
    void SelectSlot(StrategyItem* item);  // selects the place that gets the next chosen skill; null: none

    Handler<const Plan&> onSaveAction;
    Plan savedPlan;  // the caller's plan, which changes when the player saves
    Plan viewModel;  // the edited copy
    std::vector<Choice> canChooseList;
    StrategyItem* curItem = nullptr;
};
