/*
 * Shows the player's items in a grid with category tabs, and the selected item's details beside
 * it. A tab change sets curDisplayType, and ShowItems then filters UserInfo::bagInfo, settles the
 * selection and draws the cells. m_selectedItem is shared by the grid, which makes that cell glow,
 * and by ShowDetail, which fills the side panel. Events about item and currency amounts run the
 * same methods, so the window follows changes made while it is open.
 */
#include "player/items/BagWindow.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/ui/TagMenu.h"
#include "config/items/ItemConfig.h"
#include "player/ItemInfo.h"
#include "player/UserInfo.h"
#include "player/items/ItemDetailWindow.h"

namespace {

struct CategoryTab {
    const char* text;
    ItemType type;
};
// The tabs' order on screen and their filters both come from this array: the template reads the
// texts and OnTabChange the types, so a new category needs only a new row.
constexpr CategoryTab CategoryTabs[] = {{"全部", ItemType::All},
                                        {"装备", ItemType::Equip},
                                        {"材料", ItemType::CompoundMat},
                                        {"魂石", ItemType::SoulStone},
                                        {"消耗", ItemType::Consume}};

// Shortens large numbers to fit into the item's corner.
std::string FormatCount(int count) {
    // Division drops the remainder, so a count is never overstated: 99,999 is written in full,
    // 100,000 becomes 10万, 259,999 becomes 25万 and 250,000,000 becomes 2亿. The larger unit has to
    // be tested first.
    if (count >= 100'000'000) return std::to_string(count / 100'000'000) + "亿";
    if (count >= 100'000) return std::to_string(count / 10'000) + "万";
    return std::to_string(count);
}

}  // namespace

void BagItem::OnCreate() {
    // Registered once per cell. OnClicked passes on whatever m_info holds at that time, so a cell
    // that is given another item needs no new listener.
    OnClick(gameObject, {this, &BagItem::OnClicked});
}

void BagItem::Show(const std::shared_ptr<ItemInfo>& info) {
    m_info = info;
    gameObject->name = "BagItemSlot" + std::to_string(info->config->typeID);
    icon->name = info->config->icon;
    nameLb->text = info->config->name;
    numLb->text = FormatCount(info->curNum);
}

BagItem* GameFactory::CreateBagItem() {
    return CreateUIOBJ<BagItem>("BagItemSlot");
}

void BagWindow::Init() {
    tagMenu->Init({this, &BagWindow::OnTabChange});
    detailWindow->Init();
    FullScreenWindow::Init();
}

void BagWindow::Show() {
    Listen(CustomEventType::User_ItemNum_Change, &BagWindow::ShowItems);
    Listen(CustomEventType::User_CurrencyNum_Change, &BagWindow::ShowMoney);
    FullScreenWindow::Show();
}

void BagWindow::UpdateDisplay() {
    ShowMoney();
    // The grid isn't filled here directly. The menu reports its page to OnTabChange, which calls
    // ShowItems.
    tagMenu->ShowPage();
}

void BagWindow::Hide() {
    // The next opening starts without a selection, with the hint in place of the details.
    m_selectedItem = nullptr;
    detailWindow->Hide();
    FullScreenWindow::Hide();
}

void BagWindow::OnTabChange(int index, int preIndex) {
    // Tab numbers start at 1, so tab 2 reads CategoryTabs[1], the equipment. A number outside the
    // array falls back to showing all items.
    curDisplayType = index >= 1 && index <= std::ssize(CategoryTabs) ? CategoryTabs[index - 1].type : ItemType::All;
    ShowItems();
    // Only a real change of tab scrolls to the top. Showing the same tab again keeps the player's
    // place.
    if (index != preIndex) itemList->ScrollTo(0);
}

// Shows the items of the current tab. An item that isn't among them any more doesn't stay selected.
void BagWindow::ShowItems() {
    std::vector<std::shared_ptr<ItemInfo>> items;
    for (const auto& [typeId, item] : UserInfo::bagInfo) {
        const bool isShown = curDisplayType == ItemType::All || curDisplayType == item->config->type;
        // An entry with a count of 0 may remain in bagInfo; it is left out of the grid.
        if (isShown && item->curNum > 0) items.push_back(item);
    }
    // Compares pointers, not type ids: the selection survives only while the bag holds the same
    // ItemInfo object. Using up or selling the last piece therefore clears it. This has to happen
    // before the details and the glow are drawn.
    if (std::ranges::find(items, m_selectedItem) == items.end()) m_selectedItem = nullptr;
    ShowDetail();
    itemList->Show(items, [this](BagItem& cell, const std::shared_ptr<ItemInfo>& item) {
        cell.Show(item);
        cell.selectionGlow->enabled = item == m_selectedItem;
        cell.onClickItem = {this, &BagWindow::OnChooseItem};
    });
    emptyBagLb->gameObject->SetActive(items.empty());
}

void BagWindow::OnChooseItem(const std::shared_ptr<ItemInfo>& info) {
    m_selectedItem = info;
    ShowDetail();
    // Redraws the cells so that the glow moves from the old item to the new one. The set of items
    // hasn't changed, so ShowItems isn't needed.
    itemList->Refresh();
}

void BagWindow::ShowMoney() {
    gold->Show(IconData::GoldIcon, UserInfo::goldNum());
    diamonds->Show(IconData::DiamondIcon, UserInfo::diamondNum());
}

void BagWindow::ShowDetail() {
    // The hint and the details occupy the same place, so exactly one of them is shown.
    hint->SetActive(!m_selectedItem);
    if (m_selectedItem) {
        detailWindow->Show(m_selectedItem);
    } else {
        detailWindow->Hide();
    }
}

static const Template<BagItem> bagItemTemplate("Prefabs/UI/BagItemSlot", [](BagItem& item, Layout& ui) {
    constexpr float Width = 98, IconSize = 76;
    ui.Size(Width, 110);
    ui.Column({.width = Width, .gap = 2, .crossAlign = Align::Middle}, [&] {
        ui.Stack(Width, 88, [&] {
            item.icon = ui.Sprite(IconSize, IconSize);
            item.selectionGlow = ui.Glow(item.icon);
            ui.Pin(
                Align::End, Align::End,
                [&] {
                    ui.Background(Skin::Note, {.height = 25, .padding = 4},
                                  [&] { item.numLb = ui.Text("99", 18, Theme::TextOnDark); });
                },
                0);
        });
        item.nameLb = ui.Label(18, Width, Theme::TextOnDark);
    });
});

static const Template<BagWindow> bagWindow("Prefabs/UI/BagWindow", [](BagWindow& window, Layout& ui) {
    constexpr float BoxWidth = 794, BoxHeight = 560, TabWidth = 88, ShelfY = -60;
    ui.FullScreen();
    ui.Land();
    ui.At(-580, 286, [&] { ui.VerticalText("背包", 48); });
    ui.At(0, 300, [&] {
        ui.Row({.width = 1000, .gap = 36}, [&] {
            window.gold = ui.Amount(32, 24);
            window.diamonds = ui.Amount(32, 24);
            // Sample amounts for the layout; ShowMoney puts in the real ones.
            window.gold->Show(IconData::GoldIcon, 1000);
            window.diamonds->Show(IconData::DiamondIcon, 1000);
        });
    });
    ui.At(-223, ShelfY, [&] {
        ui.Lacquer({.width = BoxWidth, .height = BoxHeight, .padding = 14}, [&] {
            ui.Row({.gap = 12, .crossAlign = Align::Stretch, .fill = true}, [&] {
                ui.Column({.width = TabWidth, .gap = 9}, [&] {
                    std::vector<std::string> texts;
                    for (const CategoryTab& tab : CategoryTabs) texts.emplace_back(tab.text);
                    window.tagMenu = TagMenu::Build(ui, texts, TabWidth, 62, Skin::Lacquer);
                });
                // The 40 covers the box's padding of 14 on both sides and the gap of 12 after the
                // tabs, which leaves 666 for the grid. The height loses only the padding: 560 - 28
                // = 532.
                ui.Stack(BoxWidth - TabWidth - 40, BoxHeight - 28, [&] {
                    ui.Scroll({.padding = 4},
                              [&] { window.itemList = ui.List<BagItem>("Prefabs/UI/BagItemSlot", 6, {.gap = 12}); });
                    window.emptyBagLb = ui.Label(22, 400, Theme::TextOnDark);
                    window.emptyBagLb->text = "这里还没有物品";
                });
            });
        });
    });
    ui.At(410, ShelfY,
          [&] { window.hint = ui.VerticalText("点选物品\n查看用途", 36, Theme::SecondaryText)->gameObject; });
    ui.At(410, ShelfY, [&] { window.detailWindow = ItemDetailWindow::Build(ui, BoxHeight); });
    ui.CornerButtons(window.closeBtn);
    // Needs the detail window from the step above, since the sell window is attached to it.
    window.detailWindow->sellWindow = ui.Use<SellItemWindow>("Prefabs/UI/SellItemWindow");
});
