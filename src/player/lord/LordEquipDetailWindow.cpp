/*
 * Shows the lord's equipment as a list beside two pages, one for raising the level and one for
 * raising the stage. Selecting a piece, by a click or through Show, stores it in curSelecedinfo,
 * redraws the list and asks the tag menu for the level page; OnPageChange then fills one page and
 * hides the other. The selection is the same shared object that UserInfo's curEquipMap holds, so a
 * change made through either is seen by both. Hide drops the selection, and the code that depends
 * on it returns early while it is empty.
 */
#include "player/lord/LordEquipDetailWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/lords/LordEquipConfig.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"
#include "player/lord/LordUpLvWindow.h"

void LordEquipInfoItem::Show(const LordEquipInfo* info) {
    // The name and icon come from the config, so a piece without one is hidden like an empty
    // position. The check below then keeps the null pointers from being read.
    gameObject->SetActive(info && info->config);
    if (!IsActive()) return;
    name_lb->text = info->config->name;
    icon->name = info->config->icon;
    lv_lb->text = std::to_string(info->curLv);
}

void LordEquipDetailWindow::Init() {
    pages->Init({this, &LordEquipDetailWindow::OnPageChange});
    const Handler<> closeWindow{this, &LordEquipDetailWindow::Hide};
    upStageWindow->Init(closeWindow, closeWindow);
    for (size_t i = 0; i < itemList.size(); ++i) {
        // Positions in curEquipMap start at 1 and list indexes at 0, so the first item looks up
        // position 1. The lookup happens at the click, so the item selects whatever is worn at
        // that moment, and a click on an empty position does nothing.
        const auto onItemClicked = [this, position = static_cast<int>(i) + 1] {
            if (const Equip* equip = UserInfo::lordInfo->curEquipMap.Find(position)) ClickOnInfoItem(*equip);
        };
        OnClick(itemList[i]->gameObject, {this, onItemClicked});
    }
    FullScreenWindow::Init();
}

void LordEquipDetailWindow::Show(const Equip& selectedInfo) {
    Show();
    Listen(CustomEventType::Lord_Equip_UpLevel, &LordEquipDetailWindow::OnUpLv);
    Listen(CustomEventType::Lord_Equip_UpStage, &LordEquipDetailWindow::OnUpLv);
    ClickOnInfoItem(selectedInfo);
}

void LordEquipDetailWindow::Hide() {
    // Without this, selecting the same piece after reopening would return early in ClickOnInfoItem
    // and neither redraw the list nor open the level page.
    curSelecedinfo = nullptr;
    upStageWindow->Hide();
    upLvWindow->Hide();
    FullScreenWindow::Hide();
}

void LordEquipDetailWindow::ShowUpStageCurEquip(int typeId, int curLv) {
    if (!curSelecedinfo) return;
    curSelecedinfo->UpdateStage(typeId, curLv);
    UpdateDisplay();
    pages->Show(LvPage);
}

void LordEquipDetailWindow::ClickOnInfoItem(const Equip& info) {
    // Pointers are compared, so clicking the selected piece again leaves the current page open,
    // even if it is the stage page.
    if (info == curSelecedinfo) return;
    curSelecedinfo = info;
    UpdateDisplay();
    if (info) pages->Show(LvPage);
}

void LordEquipDetailWindow::UpdateDisplay() {
    for (size_t i = 0; i < itemList.size(); ++i) {
        const Equip* equip = UserInfo::lordInfo->curEquipMap.Find(static_cast<int>(i) + 1);
        itemList[i]->Show(equip ? equip->get() : nullptr);
        // Find gives null for an empty position, so equip is tested before it is dereferenced.
        // Comparing pointers marks just the selected piece, not another one with equal values.
        itemList[i]->ShowSelected(equip && *equip == curSelecedinfo);
    }
}

void LordEquipDetailWindow::OnPageChange(int page, int) {
    if (!curSelecedinfo) return;
    const ItemConfig* nextStageConfig =
        ConfigManager::lordEquipData.GetConfigByID(curSelecedinfo->config->nextEquipTypeId);
    // At the last stage no config exists for the next type id. Going back to the level page keeps
    // the stage page from being opened with a null config.
    if (page == StagePage && !nextStageConfig) {
        SimpleTip::ShowTip(TextManger::MaxStage);
        pages->Show(LvPage);
    } else if (page == StagePage) {
        upLvWindow->Hide();
        upStageWindow->Show(nextStageConfig);
    } else {
        upStageWindow->Hide();
        upLvWindow->Show(curSelecedinfo);
    }
}

static const Template<LordEquipDetailWindow> lordEquipDetailWindow(
    "Prefabs/UI/LordEquipDetailWindow", [](LordEquipDetailWindow& window, Layout& ui) {
        constexpr float ItemWidth = 280;
        ui.Window(window, "主公装备", 860, 640);
        ui.Row({.gap = 24, .crossAlign = Align::Start}, [&] {
            ui.Column({.width = ItemWidth, .height = CompoundWindow::Height, .gap = 12}, [&] {
                ui.Row({.width = ItemWidth, .gap = 12}, [&] {
                    window.pages = TagMenu::Build(ui, {"升级", "进阶"}, 134, 52);
                });
                // The order of these items matters: UpdateDisplay and the click handlers take
                // index i as position i + 1.
                window.itemList = ui.Repeat(LordInfo::MaxEquipNum, [&](int) {
                    LordEquipInfoItem* item = nullptr;
                    ui.Background(Skin::UnselectedTab, {.width = ItemWidth, .height = 102, .padding = 14}, [&] {
                        // The item sits on the background's own object, so bg is that background
                        // and ShowSelected changes its skin.
                        item = ui.Here()->Add<LordEquipInfoItem>();
                        item->bg = ui.Here()->Get<Sprite>();
                        ui.Row({.gap = 14}, [&] {
                            item->icon = ui.Sprite(72, 72);
                            ui.Column({.gap = 6, .align = Align::Middle, .fill = true}, [&] {
                                item->name_lb = ui.Label(22);
                                ui.Row({.gap = 8}, [&] {
                                    ui.Text("等级", 18);
                                    item->lv_lb = ui.Label(20, 60);
                                });
                            });
                        });
                    });
                    return item;
                });
            });
            ui.Stack(CompoundWindow::Width, CompoundWindow::Height, [&] {
                window.upLvWindow = LordUpLvWindow::Make(ui);
                window.upStageWindow = ui.Use<CompoundWindow>("Prefabs/UI/LordUpStageWindow");
            });
        });
    });
