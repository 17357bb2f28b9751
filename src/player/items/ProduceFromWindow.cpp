/*
 * Lists the battles where an item can be won and leads the player from a row to that battle's
 * window. Show turns the item's battle ids into configs and hands each row the jump handler stored
 * by Init, so Init has to run first. A row keeps its config and checks again on each tap whether
 * the battle can be entered. The window remembers its item, so that a change in the bag updates
 * just the owned count.
 */
#include "player/items/ProduceFromWindow.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"

void ProduceFromItem::OnCreate() {
    OnClick(gameObject, {this, &ProduceFromItem::OnClicked});
}

void ProduceFromItem::Show(const BattleConfig* config, Handler<> onClickAction) {
    m_config = config;
    m_onClick = std::move(onClickAction);
    // One result drives the text colour, the background and the choice between arrow and lock, so
    // a row can't look half open.
    const bool isBattleOpen = UserInfo::CanGoToBattle(config);
    nameLb->text = config->name;
    nameLb->color = isBattleOpen ? Theme::Text : Theme::SecondaryText;
    chapterLb->text = Format(TextManger::ChapterIndex, config->chapterID) +
                      (config->battleType == BattleType::EliteBattle ? "  精英" : "");
    bg->name = isBattleOpen ? IconData::ProduceItemBg : IconData::ProduceItemBgDisable;
    icon->enabled = isBattleOpen;
    lockIcon->enabled = !isBattleOpen;
}

void ProduceFromItem::OnClicked() {
    // The order picks the message: once progress is ruled out, a battle that still can't be
    // entered is reported as a level that is too low. With the checks swapped, a battle locked by
    // progress would show the level message.
    if (!UserInfo::IsUnlockedByProgress(*m_config)) return SimpleTip::ShowTip("关卡未解锁，无法进入！");
    if (!UserInfo::CanGoToBattle(m_config))
        return SimpleTip::ShowTip(TextManger::UserLevelNotEnough + std::to_string(m_config->lvRequire));
    MainCityManager::Open<BattleInfoWindow>(m_config);
    // Reached only when both checks pass, and after the battle's window has been opened.
    m_onClick();
}

ProduceFromItem* GameFactory::CreateProduceFromItem() {
    return CreateUIOBJ<ProduceFromItem>("ProduceFromItem");
}

void ProduceFromWindow::Init(CompoundWindow* compWindow, Handler<> onClose, Handler<> onJump) {
    m_window = compWindow;
    onCloseAction = std::move(onClose);
    onJumpToBattle = std::move(onJump);
    OnClick(btn, {this, &ProduceFromWindow::OnBack});
    Hide();
}

// The player can sweep (win without playing) a battle from this list, which changes the item's count.
void ProduceFromWindow::OnCreate() {
    EventManager::AddEventListener(CustomEventType::User_ItemNum_Change, {this, &ProduceFromWindow::OnItemChange});
}

void ProduceFromWindow::OnItemChange() {
    // The event can arrive before the first Show, when there is no item whose count could be read.
    if (m_config) ShowOwnedCount();
}

void ProduceFromWindow::ShowOwnedCount() {
    ownedCountLb->text = Format("{0}:{1}", TextManger::own_num, UserInfo::GetItemNum(m_config->typeID));
}

void ProduceFromWindow::Show(const ItemConfig* config) {
    m_config = config;
    icon->name = config->icon;
    nameLb->text = config->name;
    ShowOwnedCount();
    std::vector<const BattleConfig*> battles;
    for (const int id : config->produceFrom) {
        // Ids without a config are skipped, so the rows and the check below get no null pointers.
        if (const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(id)) battles.push_back(battle);
    }
    gameObject->SetActive(true);
    itemList->Show(battles,
                   [this](ProduceFromItem& item, const BattleConfig* battle) { item.Show(battle, onJumpToBattle); });
    itemList->gameObject->SetActive(!battles.empty());
    // The text about other sources appears only if no listed battle can be entered. With three
    // battles of which one is open it stays blank; with no battles at all, any_of is false and the
    // text is shown.
    produceFromDesLb->text = std::ranges::any_of(battles, &UserInfo::CanGoToBattle) ? "" : config->produceDesc;
    produceFromDesLb->gameObject->SetActive(!produceFromDesLb->text.empty());
}

void ProduceFromWindow::OnBack() {
    // Inside a compound window, back first undoes one stage. At stage 0, or without such a window,
    // it closes.
    if (m_window && m_window->curStage() > 0) {
        m_window->BackToPrestage();
    } else {
        onCloseAction();
    }
}

ProduceFromWindow* ProduceFromWindow::Build(Layout& ui, float width, float height) {
    ProduceFromWindow* window = nullptr;
    ui.Column({.width = width, .height = height, .gap = 12, .crossAlign = Align::Middle}, [&] {
        window = ui.Here()->Add<ProduceFromWindow>();
        ui.Row({.width = width, .gap = 14}, [&] {
            window->icon = ui.Sprite(66, 66);
            ui.Column({.gap = 4}, [&] {
                window->nameLb = ui.Label(24, width - 90);
                window->ownedCountLb = ui.Label(18, width - 90, Theme::SecondaryText);
            });
        });
        // The icon (66), the button (52) and two gaps of 12 take 142 of the 156 subtracted here.
        // At the default height of 400 the scroll area gets 244.
        ui.Scroll({.width = width, .height = height - 156, .gap = 14}, [&] {
            window->produceFromDesLb = ui.Label(21, width - 8);
            window->produceFromDesLb->maxLines = 0;
            window->itemList = ui.List<ProduceFromItem>("Prefabs/UI/ProduceFromItem", 1, {.gap = 8});
        });
        window->btn = ui.Button(TextManger::btn_return, 180, 52, Style::Plain);
    });
    return window;
}

static const Template<ProduceFromItem> produceFromItem("Prefabs/UI/ProduceFromItem", [](ProduceFromItem& item,
                                                                                        Layout& ui) {
    ui.Card(428, 68);
    ui.Row({.width = 404, .gap = 14}, [&] {
        item.bg = ui.Sprite(46, 46);
        ui.Column({.gap = 2, .fill = true}, [&] {
            item.nameLb = ui.Label(21, 270);
            item.chapterLb = ui.Label(18, 270, Theme::SecondaryText);
        });
        // Arrow and lock share one place, since Show enables exactly one of them.
        ui.Stack(30, 40, [&] {
            item.icon = ui.Sprite(20, 26, Skin::ArrowRight);
            item.lockIcon = ui.Sprite(26, 26, Skin::Lock);
        });
    });
});
