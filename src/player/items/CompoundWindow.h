#pragma once

#include "player/items/FormularWindow.h"
#include "player/items/ProduceFromWindow.h"

class CompoundWindow;

// An item on the way from the one that is wanted down to what it is made of.
class CompoundStageItem : public Component {
public:
    Sprite* icon = nullptr;
    Glow* curTip = nullptr;
    Sprite* nextTip = nullptr;  // the way went on from here

    void Init(CompoundWindow* parentWindow, int stage);
    void Show(const ItemConfig* config);
    void ShowCurrent(bool value);
    void Hide() { gameObject->SetActive(false); }

    const ItemConfig* showConfig = nullptr;

private:
    void OnClicked(GameObject*);

    CompoundWindow* m_window = nullptr;
    int m_stage = 0;
};

// Makes an item, and the parts that it is made of, down to where those are won. It stands beside a detail window:
//
//     ui.At(290, 0, [&] { window.compoundWindow = ui.Use<CompoundWindow>("Prefabs/UI/CompoundWindow"); });
//     compoundWindow->Init({this, &FighterEquipDetailWindow::Hide}, {this, &FighterEquipDetailWindow::JumpToBattle});
//     compoundWindow->Show(curEquipInfo->config);
class CompoundWindow : public Component {
public:
    static constexpr float Width = 480, Height = 520;

    std::vector<CompoundStageItem*> stageItemList;
    FormularWindow* formularWindow = nullptr;
    ProduceFromWindow* produceFromWindow = nullptr;
    TweenPosition* tween = nullptr;  // slides in

    // For the templates: each kind of window brings a formula page of its own.
    void Build(Layout& ui, FormularWindow* (*buildPage)(Layout& ui));

    void Init(Handler<> onCloseAction, Handler<> onJumpAction);
    void Show(const ItemConfig* config);
    void Hide();
    int curStage() const { return _curStage; }

    void ClickOnMatItem(const ItemConfig* next);
    void ClickOnStageItem(const ItemConfig* config, int stage);
    void BackToPrestage();

private:
    void UpdateDisplay();

    const ItemConfig* initConfig = nullptr;
    const ItemConfig* curConfig = nullptr;
    int _curStage = 0;
};
