/*
 * Runs the crafting window: a path of up to five stage items at the top and, below it, either the
 * recipe page or the page of sources. A tap on a material or on a stage item ends in
 * ClickOnStageItem, which stores the stage and its config; UpdateDisplay then redraws the path and
 * the page from these two fields. Init has to run before the first tap, because it hands the stage
 * items and pages their pointer back to the window.
 */
#include "player/items/CompoundWindow.h"

#include "config/items/ItemConfig.h"

void CompoundStageItem::Init(CompoundWindow* parentWindow, int stage) {
    m_window = parentWindow;
    m_stage = stage;
    OnClick(gameObject, {this, &CompoundStageItem::OnClicked});
}

void CompoundStageItem::Show(const ItemConfig* config) {
    showConfig = config;
    icon->name = config->icon;
    gameObject->SetActive(true);
    ShowCurrent(true);
}

// Glow and arrow exclude each other: the current stage glows, while an earlier one points to its
// successor.
void CompoundStageItem::ShowCurrent(bool value) {
    curTip->enabled = value;
    nextTip->enabled = !value;
}

void CompoundStageItem::OnClicked() {
    m_window->ClickOnStageItem(showConfig, m_stage);
}

void CompoundWindow::Init(Handler<> onCloseAction, Handler<> onJumpAction) {
    for (size_t i = 0; i < stageItemList.size(); ++i) stageItemList[i]->Init(this, static_cast<int>(i));
    Hide();
    formularWindow->Init(this);
    produceFromWindow->Init(this, std::move(onCloseAction), std::move(onJumpAction));
}

void CompoundWindow::Show(const ItemConfig* config) {
    if (!config) return;
    initConfig = config;
    gameObject->SetActive(true);
    // Starting at stage 0 also hides the deeper stages that the previous item may have left open.
    ClickOnStageItem(config, 0);
    tween->Restart();
}

void CompoundWindow::Hide() {
    tween->Reset();
    gameObject->SetActive(false);
}

// Opens the recipe of a material. Does nothing for the lord's equipment, which is crafted on its own page, or if the
// navigation path is full.
void CompoundWindow::ClickOnMatItem(const ItemConfig* next) {
    // With five stages, the last one has _curStage 4, and 4 + 1 >= 5 stops the path there.
    if (!next || next->type == ItemType::LordEquip || _curStage + 1 >= std::ssize(stageItemList)) return;
    ClickOnStageItem(next, _curStage + 1);
}

// A tap on an earlier stage shortens the path: with stages 0 to 3 open, a tap on stage 1 leaves
// only 0 and 1 visible.
void CompoundWindow::ClickOnStageItem(const ItemConfig* config, int stage) {
    _curStage = stage;
    curConfig = config;
    UpdateDisplay();
}

void CompoundWindow::BackToPrestage() {
    // Each earlier stage still holds the config it was shown with, so no separate history is
    // needed. At stage 0 the item stays and is only redrawn.
    if (_curStage > 0) curConfig = stageItemList[static_cast<size_t>(--_curStage)]->showConfig;
    UpdateDisplay();
}

void CompoundWindow::UpdateDisplay() {
    const auto stage = static_cast<size_t>(_curStage);
    stageItemList[stage]->Show(curConfig);
    for (size_t i = 0; i < stage; ++i) stageItemList[i]->ShowCurrent(false);
    for (size_t i = stage + 1; i < stageItemList.size(); ++i) stageItemList[i]->Hide();
    if (curConfig->canCompound()) {
        produceFromWindow->Hide();
        formularWindow->Show(curConfig);
    } else {
        formularWindow->Hide();
        produceFromWindow->Show(curConfig);
    }
}

void CompoundWindow::Build(Layout& ui, FormularWindow* (*buildPage)(Layout& ui)) {
    constexpr int StageCount = 5;
    constexpr float IconSize = 46, Margin = 22;
    ui.Size(Width, Height);
    ui.Background(Skin::Paper, {.width = Width, .height = Height, .gap = 10, .padding = Margin}, [&] {
        ClickListener::Of(ui.Here());  // blocks taps on the window behind
        tween = ui.Here()->Add<TweenPosition>();
        ui.Row({.height = IconSize + 8, .gap = 8}, [&] {
            stageItemList = ui.Repeat(StageCount, [&](int) {
                CompoundStageItem* item = nullptr;
                ui.Row({.gap = 8}, [&] {
                    item = ui.Here()->Add<CompoundStageItem>();
                    item->icon = ui.Sprite(IconSize, IconSize);
                    item->curTip = ui.Glow(item->icon);
                    item->curTip->glowWidth = 8;
                    item->nextTip = ui.Sprite(16, 20, Skin::ArrowRight);
                });
                return item;
            });
        });
        ui.Line();
        // This leaves 480 - 44 = 436 by 520 - 46 - 44 - 30 = 400, exactly the Width and Height of
        // FormularWindow, so a change here has to be made there too.
        ui.Stack(Width - Margin * 2, Height - IconSize - Margin * 2 - 30, [&] {
            formularWindow = buildPage(ui);
            produceFromWindow = ProduceFromWindow::Build(ui);
        });
    });
    tween->from = {Width / 3, 0, 0};
    tween->seconds = 0.2f;
}

static const Template<CompoundWindow> compoundWindow("Prefabs/UI/CompoundWindow",
                                                     [](CompoundWindow& window, Layout& ui) {
                                                         window.Build(ui, &FormularWindow::Build<FormularWindow>);
                                                     });
