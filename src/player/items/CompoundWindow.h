#pragma once

#include "player/items/FormularWindow.h"
#include "player/items/ProduceFromWindow.h"

class CompoundWindow;

// One item of the navigation path from the wanted item down to its materials.
class CompoundStageItem : public Component {
public:
    Sprite* icon = nullptr;
    Glow* curTip = nullptr;
    Sprite* nextTip = nullptr;  // arrow to the next item of the navigation path

    void Init(CompoundWindow* parentWindow, int stage);
    void Show(const ItemConfig* config);
    void ShowCurrent(bool value);
    void Hide() { gameObject->SetActive(false); }

    const ItemConfig* showConfig = nullptr;

private:
    void OnClicked();

    CompoundWindow* m_window = nullptr;
    int m_stage = 0;
};

// Crafts an item and its intermediate products, and shows where the materials drop. It is shown beside a detail window:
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
    TweenPosition* tween = nullptr;  // slides the window in

    // Creates the widgets; called by the window's template. buildPage creates the recipe page, which is a different one
    // for the lord's equipment.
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
