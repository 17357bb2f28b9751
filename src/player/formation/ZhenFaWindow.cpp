/*
 * Drives the formation screen: the formation's level and its bonuses, a picture with tappable
 * slots, and a panel about the chosen slot. The shared state is curChooseSlot, which the tap
 * handlers set and which the panel and every slot request read, with 0 meaning no choice. Requests
 * go through ZhenFaManager, and their replies come back to UpdateDisplay, which redraws everything
 * from CurZhenFa and CurLv, so no copy of a slot is kept here. Slots are numbered from 1 while
 * SlotItems is indexed from 0. The template at the end must have filled the widget pointers before
 * Init attaches handlers to them.
 */
#include "player/formation/ZhenFaWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/ZhenFaConfig.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "player/Funds.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/formation/FormationPicture.h"
#include "player/formation/ZhenFaChangeFighterWindow.h"
#include "player/formation/ZhenFaUpLvWindow.h"

// Sets what stays the same for the slot, so it runs once from ZhenFaWindow::Init, while Show runs
// on each redraw. A slot number without a config hides the whole item.
void ZhenFaSlotItem::Init(const ZhenFaSlotConfig* config) {
    NameLb->text = config ? config->Name : "";
    gameObject->SetActive(config != nullptr);
}

// Draws one of three states. Null info means locked: no portrait, no plus sign, no name plate and
// a dimmed name. Info without a fighter means free and shows the plus sign. Otherwise the
// fighter's portrait is shown.
void ZhenFaSlotItem::Show(const ZhenFaSlotInfo* info, bool isChosen) {
    const FighterConfig* fighter =
        info && !info->Empty ? ConfigManager::fighterConfig.GetConfigByID(info->CurFighterTypeId) : nullptr;
    FighterIcon->name = fighter ? fighter->iconName : "";
    // Tests the config that was found rather than info->Empty, so an occupied slot whose fighter
    // type has no config is drawn as free instead of staying blank.
    EmptyIcon->SetActive(info && !fighter);
    slotRing->isUnlocked = info;
    slotRing->isSelected = isChosen;
    nameBackground->name = info ? Skin::Note : "";
    NameLb->color = info ? Theme::Text : Theme::SecondaryText;
}

void ZhenFaWindow::Init() {
    OnClick(UpLvBtn, {this, &ZhenFaWindow::OnUpLvBtn});
    OnClick(RefreshBtn, {this, &ZhenFaWindow::OnRefreshSlot});
    OnClick(ChangeFighterBtn, {this, &ZhenFaWindow::OnChangeFighterBtn});
    OnClick(ChooseSlotFighterIcon->gameObject, {this, &ZhenFaWindow::OnChangeFighterBtn});
    // A level-up can change the bonuses and the slots that are held, so its callback redraws the
    // whole window.
    UpLvWindow->Init({this, &ZhenFaWindow::UpdateDisplay});
    ChangeFighterWindow->Init({this, &ZhenFaWindow::OnChangeFighter});
    for (size_t i = 0; i < SlotItems.size(); ++i) {
        // Slot numbers start at 1: SlotItems[0] stands for slot 1. The tap handler below copies
        // the number, because it runs long after the loop has ended.
        const int index = static_cast<int>(i) + 1;
        SlotItems[i]->Init(ConfigManager::ZhenFaSlotConfig.GetConfigByID(index));
        OnClick(SlotItems[i]->gameObject, {this, [this, index] {
                                               // The choice comes first, because OnChangeFighter
                                               // later applies the picked fighter to curChooseSlot.
                                               // The slot is then looked up afresh: a free one
                                               // opens the list of fighters at once, an occupied
                                               // one is only selected, and a locked one isn't
                                               // found, so only the tip of OnChooseItem appears.
                                               OnChooseItem(index);
                                               const auto* slot = UserInfo::ZhenFaManager->CurZhenFa.Find(index);
                                               if (slot && slot->Empty) ChangeFighterWindow->Show();
                                           }});
    }
    SetRule(TextConfigType::ZhenFaRule);
    // Starts with no slot chosen and both inner windows closed, the same state that closing the
    // window leaves behind.
    Hide();
}

void ZhenFaWindow::Show() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::ZhenXing)) return;
    FullScreenWindow::Show();
    // The window is already open while the request runs; OnFormationLoaded redraws it with the
    // reply.
    UserInfo::ZhenFaManager->UpdateAllInfo(UntilHidden(&ZhenFaWindow::OnFormationLoaded));
}

void ZhenFaWindow::OnFormationLoaded() {
    // UpdateDisplay itself selects slot 1 when CurZhenFa contains it. The choice is therefore
    // still 0 below only if slot 1 is locked, and OnChooseItem then shows the tip with the
    // required level and leaves the choice at 0.
    UpdateDisplay();
    // Selects slot 1 by default; if it is locked, its panel shows how to unlock it.
    if (curChooseSlot == 0) OnChooseItem(1);
}

void ZhenFaWindow::Hide() {
    // Forgets the choice, so that the next opening starts from slot 1 again.
    curChooseSlot = 0;
    UpLvWindow->Hide();
    ChangeFighterWindow->Hide();
    FullScreenWindow::Hide();
}

void ZhenFaWindow::UpdateDisplay() {
    const ZhenFaManager& manager = *UserInfo::ZhenFaManager;
    // Must run before the slots are drawn, since both the highlight and the panel depend on the
    // choice. An existing choice is kept, so a redraw after a reply doesn't move the selection.
    if (curChooseSlot == 0 && manager.CurZhenFa.Contains(1)) curChooseSlot = 1;
    ShowLevel();
    for (size_t i = 0; i < SlotItems.size(); ++i) {
        const int index = static_cast<int>(i) + 1;
        SlotItems[i]->Show(manager.CurZhenFa.Find(index), index == curChooseSlot);
    }
    ShowChosenSlot();
}

void ZhenFaWindow::ShowLevel() {
    const ZhenFaConfig* level = ConfigManager::ZhenFaConfig.GetConfigByID(UserInfo::ZhenFaManager->CurLv);
    UpLvBtn->Get<Button>()->SetReady(!ZhenFaUpLvWindow::IsAtLastLevel());
    ZhenFaIcon->animalSymbol = level ? level->icon : "";
    ZhenFaNameLb->text = level ? level->name : "";
    SlotCntLb->text = level ? TextManger::ZhenFaSlotCnt + std::to_string(level->slotCnt) : "";
    // Deals the attributes out to the columns in turn. With two columns and five attributes, the
    // first, third and fifth go to column 0, the second and fourth to column 1. The modulo needs
    // at least one column; the template creates two.
    std::vector<FighterAttrMap> attributeColumns(ZhenFaAttrDisplay.size());
    size_t count = 0;
    if (level) {
        for (const auto& [type, value] : level->AttrMap)
            attributeColumns[count++ % attributeColumns.size()][type] = value;
    }
    for (size_t i = 0; i < attributeColumns.size(); ++i) ZhenFaAttrDisplay[i]->ShowAttrMap(attributeColumns[i]);
    // Written after the loop above, so that showing the empty first column can't replace this
    // text. It appears both when the level has no config and when its attribute map is empty.
    if (count == 0) ZhenFaAttrDisplay[0]->label->text = "研习阵法，便有加成";
}

// Fills the panel for curChooseSlot. The slot or its config may be null, for instance while the
// choice is 0, so each text falls back to an empty string. The portrait becomes a plus sign
// whenever there is no fighter to show.
void ZhenFaWindow::ShowChosenSlot() {
    const ZhenFaSlotInfo* slot = UserInfo::ZhenFaManager->CurZhenFa.Find(curChooseSlot);
    const ZhenFaSlotConfig* config = ConfigManager::ZhenFaSlotConfig.GetConfigByID(curChooseSlot);
    const auto fighterOf = [](int type) { return ConfigManager::fighterConfig.GetConfigByID(type); };
    const FighterConfig* fighter = slot && !slot->Empty ? fighterOf(slot->CurFighterTypeId) : nullptr;
    // The required fighter is looked up even for a free slot, so the player can see whom the slot
    // asks for before filling it. If no config has that id, the line stays empty.
    const FighterConfig* requiredFighter = slot ? fighterOf(slot->RequireFighterTypeId) : nullptr;
    ChooseSlotNameLb->text = config ? config->Name + ":" + (fighter ? fighter->name : TextManger::Empty) : "";
    ChooseSlotFighterIcon->name = fighter ? fighter->iconName : "";
    ChooseSlotFighterIcon->isEmptySlot = !fighter;
    ChooseSlotFighterIcon->text = fighter ? "" : "+";
    ChooseSlotAddAttrLb->text =
        slot ? Format(TextManger::ZhenFaSlotAddAttr, TextManger::GetAttrDesc(slot->AddAttrType)) +
                   EngineUtils::ColorSurrondText(Theme::Good, "+" + std::to_string(slot->AddAttrNum))
             : "";
    ChooseSlotRequireFighterLb->text =
        requiredFighter ? TextManger::ZhenFaSlotRequireFghter + requiredFighter->name : "";

    const std::vector<NetItemInfo> cost = GameGlobalConfig::RefreshSlotCost();
    RefreshCostItem->gameObject->SetActive(!cost.empty());
    // Everything below reads cost[0], so an empty cost has to end the method here. Only the first
    // cost item is displayed.
    if (cost.empty()) return;
    const int owned = UserInfo::GetItemNum(cost[0].typeID);
    RefreshCostItem->Show(
        IconData::GetItemIcon(cost[0].typeID),
        EngineUtils::ColorSurrondText(owned < cost[0].num ? Theme::Bad : Theme::Good, std::to_string(owned)) + "/" +
            std::to_string(cost[0].num));
}

// Only a slot in CurZhenFa can become the choice. For a locked slot the previous choice stays, and
// a tip names the level that unlocks it, provided both the slot and that level have configs.
void ZhenFaWindow::OnChooseItem(int slotIndex) {
    if (UserInfo::ZhenFaManager->CurZhenFa.Contains(slotIndex)) {
        curChooseSlot = slotIndex;
        UpdateDisplay();
        return;
    }
    const ZhenFaSlotConfig* slot = ConfigManager::ZhenFaSlotConfig.GetConfigByID(slotIndex);
    const ZhenFaConfig* level = slot ? ConfigManager::ZhenFaConfig.GetConfigByID(slot->RequireLv) : nullptr;
    if (level) SimpleTip::ShowTip(Format(TextManger::ZhenFaSlotLock, level->name));
}

void ZhenFaWindow::OnUpLvBtn() {
    UpLvWindow->Show();
}

void ZhenFaWindow::OnChangeFighterBtn() {
    if (curChooseSlot != 0) ChangeFighterWindow->Show();
}

// fighterId 0 clears the slot.
void ZhenFaWindow::OnChangeFighter(int fighterId) {
    const ZhenFaSlotInfo* slot = UserInfo::ZhenFaManager->CurZhenFa.Find(curChooseSlot);
    // Skips the request if the slot isn't held or the same fighter already stands in it.
    // CurFighterId counts only while the slot isn't empty, so an id left in a free slot can't
    // block placing that fighter.
    if (!slot || (fighterId != 0 && !slot->Empty && slot->CurFighterId == fighterId)) return;
    UserInfo::ZhenFaManager->ChangeSlotFighter(UntilHidden(&ZhenFaWindow::OnSlotChange), curChooseSlot, fighterId == 0,
                                               fighterId);
}

void ZhenFaWindow::OnRefreshSlot() {
    // Without a chosen slot there is nothing to refresh. OnSlotRefreshed reports the reply to the
    // same guard.
    if (curChooseSlot == 0 || m_refreshGuard.IgnoresTaps()) return;
    // Items are used first. Diamonds are offered only when the items don't suffice, and then
    // nothing is sent until the player agrees.
    if (UserInfo::IsCostEnough(GameGlobalConfig::RefreshSlotCost())) {
        SendSlotRefresh();
        return;
    }
    const int price = ConfigManager::gameConfig.GetIntByType(GameParamType::RefreshZhenFaSlotDiamond);
    TipOption::Ask(
        Format(TextManger::RefreshSlotUseDiamond, EngineUtils::ColorSurrondText(Theme::Good, std::to_string(price))),
        UntilHidden(&ZhenFaWindow::RefreshSlotForDiamonds));
}

void ZhenFaWindow::RefreshSlotForDiamonds() {
    // The price and the funds are checked at the moment of agreement, since the dialog may have
    // been open for a while.
    const int price = ConfigManager::gameConfig.GetIntByType(GameParamType::RefreshZhenFaSlotDiamond);
    if (CheckFunds(CurrencyType::Diamond, price)) SendSlotRefresh();
}

// Both ways of paying end here. The request carries the slot number that is chosen at the time of
// sending.
void ZhenFaWindow::SendSlotRefresh() {
    UserInfo::ZhenFaManager->RefreshSlot(UntilHidden(&ZhenFaWindow::OnSlotRefreshed), curChooseSlot);
}

void ZhenFaWindow::OnSlotRefreshed(const ZhenFaSlotInfo&) {
    m_refreshGuard.OnReply();
    UpdateDisplay();
}

// --- Widgets of the formation window

static ZhenFaSlotItem* BuildSlot(Layout& ui, int index) {
    constexpr float SlotCenterHeight = 26;  // height of a slot's centre above its ring on the ground
    const glm::vec2 position = FormationPicture::SlotPosition(index);
    ZhenFaSlotItem* slot = nullptr;
    // The item is centred 26 above the slot's place on the ground, and the ring is then put 26
    // below that centre, which brings it back exactly to SlotPosition.
    ui.At(position.x, position.y + SlotCenterHeight, [&] {
        ui.Stack(116, 130, [&] {
            slot = ui.Here()->Add<ZhenFaSlotItem>();
            ui.At(0, -SlotCenterHeight, [&] {
                // Rings higher up in the picture are smaller, which gives depth: at y = 100 a ring
                // is 103 by 34, at y = -100 it is 113 by 38.
                slot->slotRing = ui.Add<FormationSlotRing>(108 - position.y * 0.05f, 36 - position.y * 0.02f);
            });
            ui.At(0, -SlotCenterHeight, [&] {
                Label* plus = ui.Label(38, Ink::Gold);
                plus->text = "＋";
                slot->EmptyIcon = plus->gameObject;
            });
            ui.At(0, 30, [&] { slot->FighterIcon = ui.Piece(118); });
            ui.At(0, -SlotCenterHeight - 40, [&] {
                ui.Background(Skin::Note, {.width = 78, .padding = 3, .crossAlign = Align::Middle}, [&] {
                    slot->nameBackground = ui.Here()->Get<Sprite>();
                    slot->NameLb = ui.Label(23, 74);
                });
            });
        });
    });
    // The index counts from 0 here, so 1 is added to make the object's name match the slot number
    // used by the window.
    slot->gameObject->name = "ZhenFaSlot" + std::to_string(index + 1);
    return slot;
}

static const Template<ZhenFaWindow> zhenFaWindow("Prefabs/UI/ZhenFaWindow", [](ZhenFaWindow& window, Layout& ui) {
    ui.FullScreen();
    ui.Land();
    ui.At(-585, 262, [&] { ui.VerticalText("阵法", 56); });
    ui.At(-420, 276, [&] {
        ui.Column({.width = 224, .gap = 6}, [&] {
            window.ZhenFaNameLb = ui.Label(36, Ink::Red);
            window.SlotCntLb = ui.Label(24, Theme::SecondaryText);
        });
    });
    ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);

    ui.At(-282, -52, [&] {
        window.ZhenFaIcon = ui.Add<FormationPicture>();
        // The order matters: Init and UpdateDisplay derive the slot number from the position in
        // SlotItems.
        for (int i = 0; i < FormationPicture::SlotCount; ++i) window.SlotItems.push_back(BuildSlot(ui, i));
    });

    ui.At(345, -22, [&] {
        ui.Card({.width = 540, .height = 596, .gap = 12, .padding = 26}, [&] {
            ui.Text("阵法加成", 20, Theme::SecondaryText);
            ui.Row({.width = 488, .height = 160, .gap = 12, .crossAlign = Align::Start}, [&] {
                // The number of columns is set only here; ShowLevel spreads the attributes over
                // however many there are.
                window.ZhenFaAttrDisplay = ui.Repeat(2, [&](int) {
                    auto* column = ui.Add<AttrDisplay>(238, 160, [&] {});
                    ui.InFrontOf(column->gameObject, 0, 0, [&] { column->label = ui.Paragraph(20, 238, 160); });
                    column->label->alignment = Label::Alignment::Left;
                    return column;
                });
            });
            ui.Line();
            ui.Row({.width = 488, .gap = 18}, [&] {
                window.ChooseSlotFighterIcon = ui.Piece(104);
                window.ChooseSlotFighterIcon->gameObject->name = "ChooseSlotFighterIcon";
                // The portrait reacts like a button, because Init gives it the same handler as
                // ChangeFighterBtn.
                ClickListener::Of(window.ChooseSlotFighterIcon->gameObject)->isButton = true;
                ui.Column({.gap = 6, .fill = true}, [&] {
                    window.ChooseSlotNameLb = ui.Label(26);
                    window.ChooseSlotAddAttrLb = ui.Label(22);
                    window.ChooseSlotRequireFighterLb = ui.Label(20, Theme::SecondaryText);
                });
            });
            ui.Row({.width = 488, .gap = 18, .align = Align::Middle, .crossAlign = Align::Start}, [&] {
                window.ChangeFighterBtn = ui.Button("换将", 200, 60, Style::Plain);
                ui.Column({.gap = 6, .crossAlign = Align::Middle}, [&] {
                    window.RefreshBtn = ui.Button("刷新加成", 200, 60, Style::Plain);
                    window.RefreshCostItem = ui.Amount(26, 20);
                    // Sample text, which ShowChosenSlot replaces or hides together with its item.
                    window.RefreshCostItem->number->text = "99/99";
                });
            });
            ui.Space();
            ui.Row({.width = 488, .align = Align::Middle}, [&] {
                window.UpLvBtn = ui.Button("研习阵法", 260, 64);
                ui.Name("ZhenFaUpLvBtn");
            });
        });
    });
    window.UpLvWindow = ui.Use<ZhenFaUpLvWindow>("Prefabs/UI/ZhenFaUpLvWindow");
    window.ChangeFighterWindow = ui.Use<ZhenFaChangeFighterWindow>("Prefabs/UI/ZhenFaChangeFighterWindow");
    // The inner windows stay invisible until their own Show is called.
    window.UpLvWindow->viewObj->SetActive(false);
    window.ChangeFighterWindow->viewObj->SetActive(false);
});
