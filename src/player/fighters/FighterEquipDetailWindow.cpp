/*
 * Shows one equipment slot and offers a single button whose action depends on the slot and the
 * bag. UpdateDisplay derives customBtnState from the slot, and OnCustomBtn acts on that stored
 * state, so the window must be redrawn whenever either changes. The button can close the window,
 * put the item on, or slide the sheet aside for the compound window. After a successful equip,
 * control passes to the hero's window. JumpToBattle notes the slot in GameManager for a later
 * return.
 */
#include "player/fighters/FighterEquipDetailWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/items/FighterEquipConfig.h"
#include "game/GameManager.h"
#include "player/EquipSlotInfo.h"
#include "player/ItemInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterDetailWindow.h"
#include "player/items/CompoundWindow.h"

void FighterEquipDetailWindow::Init() {
    OnClick(customBtn, {this, &FighterEquipDetailWindow::OnCustomBtn});
    compoundWindow->Init({this, &FighterEquipDetailWindow::Hide}, {this, &FighterEquipDetailWindow::JumpToBattle});
    FullScreenWindow::Init();
}

void FighterEquipDetailWindow::Show(const std::shared_ptr<EquipSlotInfo>& equipInfo) {
    // UpdateDisplay reads the config without a test, so an empty slot must not get past this
    // point.
    if (!equipInfo || !equipInfo->config) return;
    curEquipInfo = equipInfo;
    // Undoes what an earlier visit left open, before the window is shown, because UpdateDisplay
    // styles the button by whether the compound window is active.
    CloseCompoundWindow();
    Show();
    Listen(CustomEventType::User_ItemNum_Change, &FighterEquipDetailWindow::OnItemChange);
    NotifyGuides();
}

void FighterEquipDetailWindow::UpdateDisplay() {
    const FighterEquipConfig& config = *curEquipInfo->config;
    icon->name = config.icon;
    name_lb->text = config.name;
    desc_lb->text = config.desc;
    ownNum_lb->text = "拥有:" + std::to_string(UserInfo::GetItemNum(config.typeID));
    attrDipslay->ShowAttr(&config);

    // Indexed by the numeric value of BtnState, so the texts must stay in the order of that enum.
    constexpr const char* buttonTexts[] = {TextManger::btn_return, TextManger::btn_equip, TextManger::btn_comFormular,
                                           TextManger::btn_getFrom};
    switch (curEquipInfo->inBagState) {
        case EquipInBagState::None: customBtnState = BtnState::Return; break;
        case EquipInBagState::EnoughEquip: customBtnState = BtnState::Equip; break;
        case EquipInBagState::NoEquip: customBtnState = BtnState::ShowProduceFrom; break;
        // Both states lead to the compound window, whether or not the materials are there.
        case EquipInBagState::NoEquipHaveMat:
        case EquipInBagState::NoEquipNoMat: customBtnState = BtnState::ShowCompound; break;
    }
    auto* button = customBtn->Get<Button>();
    button->SetText(buttonTexts[static_cast<int>(customBtnState)]);
    canEquipGlow->enabled = curEquipInfo->slotState == EquipSlotState::HaveGear;
    // While the compound window is open, this button steps back to the plain style. Once the item
    // is in the bag the state is Equip, and the button may stand out again.
    const bool isCompoundWindowOpen = compoundWindow->IsActive() && customBtnState != BtnState::Equip;
    button->style = canEquipGlow->enabled && !isCompoundWindowOpen ? Style::Main : Style::Plain;
    // Only Equip can be blocked. If the item is in the bag but the hero's level is too low, the
    // state is Equip without a glow, so the button is not ready and the tip names the required
    // level.
    button->SetReady(customBtnState != BtnState::Equip || canEquipGlow->enabled);

    const bool isLevelTooLow = curEquipInfo->slotState == EquipSlotState::NotReachLevel;
    tip_lb->gameObject->SetActive(curEquipInfo->slotState != EquipSlotState::Equipped);
    tip_lb->text =
        isLevelTooLow ? TextManger::tip_needfighterLv + std::to_string(config.requireLv) : TextManger::tip_equipBind;
    tip_lb->color = isLevelTooLow ? Theme::Bad : Theme::SecondaryText;
}

void FighterEquipDetailWindow::OnCustomBtn() {
    switch (customBtnState) {
        case BtnState::Return: Hide(); break;
        case BtnState::Equip:
            // The slot's state is read again on the tap, so a request is sent only for HaveGear; a
            // level that is too low gets a message instead.
            if (curEquipInfo->slotState == EquipSlotState::NotReachLevel) {
                SimpleTip::ShowTip("武将等级不足,无法装备");
            } else if (curEquipInfo->slotState == EquipSlotState::HaveGear) {
                curEquipInfo->SendPutOnReq(UntilHidden(&FighterEquipDetailWindow::OnEquipSuccess));
            }
            break;
        case BtnState::ShowCompound:
        case BtnState::ShowProduceFrom:
            detailTween->PlayForward();
            compoundWindow->Show(curEquipInfo->config);
            // Must follow the compound window's Show, since the button's style depends on that
            // window being active.
            UpdateDisplay();
            break;
    }
}

void FighterEquipDetailWindow::CloseCompoundWindow() {
    detailTween->Reset();
    compoundWindow->Hide();
}

// Hides this window before the hero's window shows the gained attributes, since tutorial guides continue there.
void FighterEquipDetailWindow::OnEquipSuccess() {
    // Keeps its own pointer to the slot, so the slot stays alive and the same while this window
    // closes.
    const auto equippedSlot = curEquipInfo;
    Hide();
    // The hero's window may not exist; the equip itself is done by then, and only the display of
    // the gains is left out.
    if (auto* detail = MainCityManager::Window<FighterDetailWindow>()) detail->ShowPutOnEquip(*equippedSlot);
}

void FighterEquipDetailWindow::OnItemChange(BaseEventBody& info) {
    const auto item = info.eventData().Record<ItemInfo>();
    // Redraws only for items related to the one shown, so other changes in the bag cost nothing.
    if (item && UserInfo::IsItemRelatedToTarget(curEquipInfo->config, item->config->typeID)) UpdateDisplay();
}

// Notes the slot to come back to. Hide clears the note, whereas OnLeaveMainCity closes the window
// without touching it, so it survives the way to the battle.
void FighterEquipDetailWindow::JumpToBattle() {
    GameManager::m_instance->JumpFromEquipDetail = true;
    GameManager::m_instance->CurChooseEquipSlotInfo = curEquipInfo;
}

void FighterEquipDetailWindow::Hide() {
    GameManager::m_instance->JumpFromEquipDetail = false;
    GameManager::m_instance->CurChooseEquipSlotInfo = nullptr;
    FullScreenWindow::Hide();
}

void FighterEquipDetailWindow::OnLeaveMainCity() {
    FullScreenWindow::Hide();
}

static const Template<FighterEquipDetailWindow> fighterEquipDetailWindow(
    "Prefabs/UI/FighterEquipDetailWindow", [](FighterEquipDetailWindow& window, Layout& ui) {
        window.name_lb = ui.Window(window, "装备", 560, 430);
        // The sheet is reached through the close button, so ui.Window must have run before. The
        // tween moves the whole sheet 260 to the left and makes room for the compound window on
        // the right.
        GameObject* sheet = window.closeBtn->Parent()->Parent();
        window.detailTween = sheet->Add<TweenPosition>();
        window.detailTween->to = {-260, 0, 0};
        window.detailTween->seconds = 0.2f;
        ui.InFrontOf(window.viewObj, 290, 0,
                     [&] { window.compoundWindow = ui.Use<CompoundWindow>("Prefabs/UI/CompoundWindow"); });
        // The columns and the gap fill the row exactly: 136 + 30 + 314 = 480.
        ui.Row({.width = 480, .height = 210, .gap = 30, .crossAlign = Align::Start}, [&] {
            ui.Column({.width = 136, .gap = 16, .crossAlign = Align::Middle}, [&] {
                window.icon = ui.Sprite(132, 132);
                window.canEquipGlow = ui.Glow(window.icon->gameObject);
                window.ownNum_lb = ui.Label(20, 136);
            });
            ui.Column({.width = 314, .gap = 10}, [&] {
                window.attrDipslay = ui.Here()->Add<AttrDisplay>();
                window.attrDipslay->label = ui.Paragraph(24, 314, 130);
                window.attrDipslay->label->color = Theme::Good;
                window.desc_lb = ui.Paragraph(21, 314, 70);
                window.desc_lb->color = Theme::SecondaryText;
            });
        });
        window.tip_lb = ui.Label(20, 480);
        // The text is a first value; UpdateDisplay replaces it to suit the state.
        window.customBtn = ui.Button(TextManger::btn_equip, 220, 60);
        ui.Name("EquipDetailBtn");
    });
