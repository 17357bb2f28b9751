/*
 * Runs the shop window and its purchase dialog, from loading the goods to buying and restocking.
 * The goods are kept in UserInfo::shops and not in the windows, which look them up again by shop
 * type and item id whenever they update. Open shows a loaded shop at once and requests another one
 * first. Changes in the player's items or currency and the reply to a restocking lead to
 * ShopView::UpdateDisplay, which also updates the dialog and refills the shelf. The templates at
 * the end create the widgets that these methods fill.
 */
#include "city/shops/ShopView.h"

#include <algorithm>
#include <cmath>

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/shops/scenery/ShopShelf.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

namespace {

// Both count from the centre of the screen. The right one ends the scroll area, while the left one
// only sets a margin inside it, so that scrolled goods can move on to the screen's edge.
constexpr float ShelfLeftX = -611, ShelfRightX = 167;  // the visible part of the shelf
constexpr size_t VisibleSections = 4;                  // parts of the shelf that fit in there

// Without a config, only the count is left, such as "X3".
std::string NameWithCount(const ShopItemInfo& item) {
    return (item.itemConfig ? item.itemConfig->name : "") + "X" + std::to_string(item.itemNum);
}

// Checks the player's stock before anything is sent. It shows the tip itself, so callers just stop
// on false.
bool CheckCurrency(int typeId, int cost) {
    if (UserInfo::EnoughItemNum(typeId, cost)) return true;
    SimpleTip::ShowTip(TextManger::NotEnoughCurrency);
    return false;
}

}  // namespace

void ShopItemView::Show(const ShopItemInfo& info, bool isSelected) {
    const bool isSoldOut = info.IsSoldOut();
    // Draw asks whether this label is active to choose between the sold-out stamp and the price
    // tag.
    soldOut->gameObject->SetActive(isSoldOut);
    icon->name = info.itemConfig ? info.itemConfig->icon : "";
    icon->gameObject->SetActive(!isSoldOut);
    cost->gameObject->SetActive(!isSoldOut);
    cost->ShowPrice(std::to_string(info.currencyTypeId), info.costNum,
                    UserInfo::EnoughItemNum(info.currencyTypeId, info.costNum));
    nameNumLb->text = NameWithCount(info);
    nameNumLb->color = isSoldOut ? Color::Bytes(176, 140, 112) : Color::Bytes(255, 232, 180);
    selectedGlow->enabled = isSelected;
}

void BuyShopItemView::Init() {
    OnClick(buyBtn, {this, &BuyShopItemView::OnBuyBtn});
    FullScreenWindow::Init();
}

// Searches on each call, since a reload replaces the shop's data. Null means that the shop isn't
// loaded, or that the item is missing or sold out. The pointer leads into that data, so use it at
// once and don't store it.
const ShopItemInfo* BuyShopItemView::FindSelectedItem() const {
    const auto& shop = UserInfo::shops[m_shopType];
    const ShopItemInfo* item = shop ? shop->shopItemMap.Find(m_itemTypeId) : nullptr;
    return item && !item->IsSoldOut() ? item : nullptr;
}

void BuyShopItemView::Show(ShopType shop, int itemTypeId) {
    // Both fields are set before the dialog opens, because UpdateDisplay and SelectedItemTypeId
    // rely on them as soon as it counts as shown.
    m_shopType = shop;
    m_itemTypeId = itemTypeId;
    FullScreenWindow::Show();
}

void BuyShopItemView::UpdateDisplay() {
    if (!IsShown()) return;
    const ShopItemInfo* item = FindSelectedItem();
    if (!item || !item->itemConfig) {
        // If closing leads back here through OnCloseAction and ShopView::UpdateDisplay, the test
        // of IsShown above ends the round.
        Hide();
        return;
    }
    icon->name = item->itemConfig->icon;
    nameLb->text = NameWithCount(*item);
    descLb->text = item->itemConfig->desc;
    itemAttr->ShowAttr(item->itemConfig);
    owenNumLb->text = TextManger::own_num + std::to_string(UserInfo::GetItemNum(m_itemTypeId)) + "件";
    cost->Show(std::to_string(item->currencyTypeId), item->costNum);
}

void BuyShopItemView::OnBuyBtn() {
    // Looks the item up again, since it may have been sold or replaced after the dialog was last
    // updated.
    const ShopItemInfo* item = FindSelectedItem();
    if (!item || !CheckCurrency(item->currencyTypeId, item->costNum)) return;
    // Captures nothing and is passed with the session instead of this dialog, so it doesn't depend
    // on the dialog being open.
    auto onReply = [] { SimpleTip::ShowTip(TextManger::BuySuccess); };
    Net::Send(ActionType::ShopBuyItem, {UserInfo::Session(), onReply},
              ActionParam().Short("sType", static_cast<int>(m_shopType)).Short("id", m_itemTypeId));
}

ShopView* ShopView::Current() {
    // In the city, the manager supplies the window. Elsewhere, the first call with a UI root
    // builds one, and later calls return it as long as the Ref holds it. So merely asking for the
    // window can create it.
    if (MainCityManager::Instance()) return MainCityManager::Window<ShopView>();
    static Ref<ShopView> standaloneView;
    if (standaloneView || !UIRoot::Current()) return standaloneView.Get();
    const WindowDefinition& row = WindowDefinitionOf(UIType::Shop);
    auto* panel = GameObject::CreateWith<Panel>(std::string(row.templateName), UIRoot::Current()->gameObject);
    panel->size = Screen::MinSize;
    panel->depth = static_cast<int>(row.layer);
    standaloneView = GameFactory::CreateUIOBJ<ShopView>(row.templateName);
    standaloneView->gameObject->SetParent(panel->gameObject);
    standaloneView->StartInit();
    return standaloneView.Get();
}

void ShopView::Open(ShopType type) {
    // Without a window, as when there is no UI root, nothing happens.
    if (ShopView* window = Current()) window->Show(type);
}

void ShopView::Init() {
    OnClick(refreshBtn, {this, &ShopView::OnRefreshBtn});
    buyItemView->Init();
    buyItemView->OnCloseAction.Add({this, &ShopView::UpdateDisplay});  // closing the dialog clears the selection
    FullScreenWindow::Init();
}

void ShopView::Show(ShopType type) {
    // A shop that isn't loaded appears only with its reply. Until then, m_type keeps its old value
    // and a shop that is already open stays on the screen.
    UserInfo::shops[type] ? ShowLoadedShop(type) : RequestShop(type);
}

void ShopView::RequestShop(ShopType type) {
    Net::Send(ActionType::ShopInfo, UntilHidden(&ShopView::OnShopLoaded),
              ActionParam().Short("type", static_cast<int>(type)), UntilHidden(&ShopView::OnShopFailed));
}

// Closes the window if its goods can't be reloaded: none of its buttons would work. An earlier request can also fail
// after a later one has loaded them.
void ShopView::OnShopFailed() {
    // For example, if the request for the gang shop fails while the arena shop is shown with its
    // goods, m_type is still ArenaShop and the window stays open.
    if (IsShown() && !UserInfo::shops[m_type]) Hide();
}

void ShopView::OnShopLoaded(ActionResult* result) {
    // Takes the type from the reply, since this callback isn't told what was requested. If two
    // shops were requested, the reply that comes last decides which one is shown.
    ShowLoadedShop(result->Record<ShopViewModel>("shop")->type);
}

void ShopView::ShowLoadedShop(ShopType type) {
    // The dialog's item belongs to the previous shop. After a reload of the same shop the dialog
    // stays open, and its own update checks whether the item is still for sale.
    if (m_type != type) buyItemView->Hide();
    m_type = type;
    Listen(CustomEventType::User_CurrencyNum_Change, &ShopView::UpdateDisplay);
    Listen(CustomEventType::User_ItemNum_Change, &ShopView::UpdateDisplay);
    FullScreenWindow::Show();
    NotifyGuides();
}

void ShopView::OnMerchantInfoChange(bool isThere) {
    if (!IsShown() || m_type != ShopType::ShenMiShop) return;
    if (isThere) return RequestData();
    // Hiding comes before the message, because it also removes a question about restocking that
    // may still be open.
    Hide();
    TipOption::ShowMessage("神秘商人已经离开了");
}

void ShopView::Hide() {
    // A yes to this question calls Refresh on this window, so it must not stay open after the shop
    // has closed.
    if (m_refreshQuestion) Destroy(m_refreshQuestion->gameObject);
    // Otherwise, the dialog would still count as shown, and its item as selected, when the window
    // opens again.
    buyItemView->Hide();
    FullScreenWindow::Hide();
}

void ShopView::UpdateDisplay() {
    if (!IsShown()) return;
    // A copy of the shared pointer: it keeps these goods alive to the end of the method, even if
    // the stored ones are replaced meanwhile.
    const auto shop = UserInfo::shops[m_type];
    if (!shop) return;  // the goods are being loaded
    const std::string currency = std::to_string(shop->refreshCurrencyTypeId);
    // Has to be set before the style of the refresh button is chosen below, which depends on
    // whether the scene is dark.
    scene->shopType = m_type;
    title->text = TextManger::GetShopTitle(m_type);
    refreshCurrencyBalance->Show(currency, UserInfo::GetItemNum(shop->refreshCurrencyTypeId));
    // In some shops, the goods have another currency than the restocking.
    const auto otherCurrencyItem = std::ranges::find_if(shop->shopItemMap, [&](const auto& entry) {
        return entry.second.currencyTypeId != shop->refreshCurrencyTypeId;
    });
    // 0 means that there is no second currency, and hides its balance. If restocking costs
    // currency 7 and the goods cost 7, 7 and 9, this is 9. The search stops at the first
    // difference, so a third currency would not be shown.
    const int goodsCurrencyType =
        otherCurrencyItem == shop->shopItemMap.end() ? 0 : otherCurrencyItem->second.currencyTypeId;
    goodsCurrencyBalance->gameObject->SetActive(goodsCurrencyType != 0);
    goodsCurrencyBalance->Show(std::to_string(goodsCurrencyType), UserInfo::GetItemNum(goodsCurrencyType));
    refreshCost->Show(currency, shop->nextRefreshCost);
    refreshBtn->Get<Button>()->style = scene->IsDark() ? Style::Plain : Style::Dark;
    // This may close the dialog, so it comes before the close button and the shelf, which both
    // depend on whether the dialog is open.
    buyItemView->UpdateDisplay();
    closeBtn->Parent()->SetActive(!buyItemView->IsShown());  // one close button at a time
    ShowGoods(*shop);
}

// Fills the upper row first, from left to right.
void ShopView::ShowGoods(const ShopViewModel& shop) {
    std::vector<ShopItemInfo> goods;  // a copy, since the list may outlive the shop's data
    for (const auto& [id, info] : shop.shopItemMap) goods.push_back(info);
    // Depends on the width of the screen: half a width of 640 leaves a margin of 640 - 611 = 29.
    shelfMargin->size.x = Screen::HalfSize().x + ShelfLeftX;
    // Two goods share a section, and an odd one gets its own, but there are at least enough
    // sections to fill the visible shelf. 9 goods make 5 sections, with goods 0 to 4 above, 5 to 8
    // below and the last slot hidden. 3 goods make 4 sections with an empty lower row.
    const size_t sectionCount = std::max(VisibleSections, (goods.size() + 1) / 2);
    const auto showItem = [this, goods](ShopItemView& item, size_t itemIndex) {
        item.gameObject->SetActive(itemIndex < goods.size());
        if (itemIndex >= goods.size()) return;
        const int id = goods[itemIndex].itemTypeId;
        item.Show(goods[itemIndex], id == buyItemView->SelectedItemTypeId());
        // Captures the id and not the slot's view, which can show another item later. The update
        // after the dialog opens moves the glow to this item and hides the shop's own close
        // button.
        OnClick(item.gameObject, {this, [this, id] {
                                      buyItemView->Show(m_type, id);
                                      UpdateDisplay();
                                  }});
    };
    // Only the length of this vector matters; the callback ignores its values.
    itemTable->Show(std::vector<int>(sectionCount),
                    [showItem, sectionCount](ShelfSection& section, int, int sectionIndex) {
                        // The height of the board follows from the index, so it is set each time a
                        // section is filled.
                        section.PlaceItems(sectionIndex);
                        showItem(*section.upperItem, static_cast<size_t>(sectionIndex));
                        showItem(*section.lowerItem, static_cast<size_t>(sectionIndex) + sectionCount);
                    });
}

void ShopView::OnRefreshBtn() {
    const auto shop = UserInfo::shops[m_type];
    if (!shop) return;
    TipOption::Ask(Format(TextManger::GetShopRefreshDesc(shop->refreshCurrencyTypeId), shop->nextRefreshCost),
                   [this] { Refresh(); });
    // Kept so that Hide can remove the question. It can be fetched only after Ask has opened it.
    m_refreshQuestion = TipOption::Instance();
}

void ShopView::Refresh() {
    // Reads the shop and the cost again, since both may have changed while the question was open.
    const auto shop = UserInfo::shops[m_type];
    if (!shop || !CheckCurrency(shop->refreshCurrencyTypeId, shop->nextRefreshCost)) return;
    // UpdateDisplay gets nothing from the reply itself, so the new goods must already be in
    // UserInfo::shops when it runs.
    Net::Send(ActionType::ShopRefresh, UntilHidden(&ShopView::UpdateDisplay),
              ActionParam().Short("type", static_cast<int>(m_type)));
}

// --- Drawing and widget templates of the shop

constexpr Color SoldOutRed = Color::Bytes(206, 58, 44);

void ShopItemView::Draw(Painter& painter) {
    constexpr float IconSize = 92, PriceTagY = 82;
    // The stand is 11 high, so from -57 it reaches up to -46, the lower edge of the icon of 92.
    DrawPedestal(painter, {0, -57}, 1);
    if (soldOut->gameObject->IsActive()) {
        // The same position and angle as the soldOut label has in the template, so that the frame
        // fits around it; change them together.
        painter.Push({0, 2}, -9);
        painter.Frame({0, 0}, {96, 44}, 5, 3, SoldOutRed);
        painter.Pop();
        return;
    }
    painter.Box({4, -2}, glm::vec2(IconSize), Skin::SealOf(icon->name).CornerRadius(IconSize),
                Ink::Black.WithAlpha(0.35f));
    // The tag grows with the price and leaves 10 free on each side.
    const float tagWidth = cost->gameObject->Get<Widget>()->size.x + 20;
    constexpr Color CordColor = Color::Bytes(150, 36, 30);
    // The cords run from the tag to one point on the board above. They start at 98, just below the
    // tag's upper edge at 82 + 19 = 101, and are painted first, so that the tag covers their ends.
    for (const float cordX : {-26.0f, 26.0f})
        painter.Line({cordX, PriceTagY + 16}, {0, compartmentTopY}, 1.6f, 1.6f, CordColor);
    painter.Shadow({2, PriceTagY - 3}, {tagWidth, 38}, 6, 7, Ink::Black.WithAlpha(0.3f));
    painter.Box({0, PriceTagY}, {tagWidth, 38}, 6, Color::Bytes(255, 250, 236), Color::Bytes(244, 232, 206));
}

static const Template<ShopItemView> shopItem("Prefabs/UI/ShopItem", [](ShopItemView& item, Layout& ui) {
    item.size = {180, 208};
    ui.At(0, 0, [&] { item.icon = ui.Sprite(92, 92); });
    item.selectedGlow = ui.Glow(item.icon);
    ui.At(0, 2, [&] { item.soldOut = ui.Text("售罄", 30, SoldOutRed); });
    item.soldOut->gameObject->localRotation = glm::angleAxis(glm::radians(-9.0f), glm::vec3(0, 0, 1));
    // The same height as PriceTagY in Draw, which paints the tag for this amount.
    ui.At(0, 82, [&] { item.cost = ui.Amount(29, 26); });
    ui.At(0, -76, [&] { item.nameNumLb = ui.CenteredLabel(23, 178); });
});

ShopItemView* GameFactory::CreateShopItemView() {
    return CreateUIOBJ<ShopItemView>("ShopItem");
}

// The middle board is higher in every second part of the shelf.
void ShelfSection::PlaceItems(int sectionIndex) {
    // Sections 0 and 2 have the low board, 1 and 3 the high one.
    frame->hasHighMiddleBoard = sectionIndex % 2 == 1;
    for (ShopItemView* item : {upperItem, lowerItem}) {
        const bool isUpper = item == upperItem;
        item->gameObject->Parent()->localPosition =
            glm::vec3(ShelfFrame::CompartmentPosition(isUpper, frame->hasHighMiddleBoard), 0);
        // Draw uses this as the upper end of the price cords, so it must match the section's
        // current board.
        item->compartmentTopY = ShelfFrame::CompartmentHeight(isUpper, frame->hasHighMiddleBoard);
    }
}

static const Template<ShelfSection> shelfSection("Prefabs/UI/ShelfSection", [](ShelfSection& section, Layout& ui) {
    ui.Size(ShelfFrame::Width, ShelfFrame::Height);
    ui.At(0, 0, [&] { section.frame = ui.Add<ShelfFrame>(ShelfFrame::Width, ShelfFrame::Height); });
    // Both items start at the same point. PlaceItems moves them apart and uses both pointers, so
    // it has to come after this loop.
    for (ShopItemView** item : {&section.upperItem, &section.lowerItem})
        ui.At(0, 0, [&] { *item = ui.Use<ShopItemView>("Prefabs/UI/ShopItem"); });
    section.PlaceItems(0);
});

namespace {

// The stand below the selected item.
class SelectedItemStand : public Widget {
    // At this scale the stand is 104 * 1.75 = 182 wide, more than the 150 that the widget takes up
    // in the dialog's column.
    void Draw(Painter& painter) override { DrawPedestal(painter, {0, 2}, 1.75f); }
};

}  // namespace

static const Template<BuyShopItemView> buyShopItemView("Prefabs/UI/BuyShopItemView", [](BuyShopItemView& window,
                                                                                        Layout& ui) {
    ui.Size(424, 680);
    // The padding leaves 424 - 2 * 28 = 368, the width given to the texts and the button below.
    ui.Background(Skin::Paper, {.width = 424, .height = 680, .gap = 12, .padding = 28, .crossAlign = Align::Middle},
                  [&] {
                      ClickListener::Of(ui.Here());  // blocks taps on the shop behind the dialog
                      // Remembered for the close button, which is placed relative to the whole
                      // paper and not as a row of the column.
                      GameObject* dialogPaper = ui.Here();
                      ui.Space(6);
                      window.icon = ui.Sprite(150, 150);
                      ui.Add<SelectedItemStand>(150, 18);
                      window.nameLb = ui.CenteredLabel(32, 368);
                      window.owenNumLb = ui.CenteredLabel(20, 368, Theme::SecondaryText);
                      ui.Line();
                      window.descLb = ui.Paragraph(22, 368, 64);
                      Label* attributes = ui.Paragraph(22, 368, 116);
                      attributes->color = Theme::Good;
                      window.itemAttr = attributes->gameObject->Add<AttrDisplay>();
                      window.itemAttr->label = attributes;
                      ui.Space();
                      window.buyBtn = ui.Button("", 368, 88);
                      ui.InFrontOf(window.buyBtn, -96, 0, [&] { ui.Text("购 买", 34, Theme::TextOnDark); });
                      ui.InFrontOf(window.buyBtn, 74, 0, [&] {
                          ui.Background(Skin::Note, {.height = 52, .padding = 9, .crossAlign = Align::Middle},
                                        [&] { window.cost = ui.Amount(32, 26); });
                      });
                      // The centre of the button is 38 from both edges of the paper: 212 - 174 and
                      // 340 - 302.
                      ui.InFrontOf(dialogPaper, 174, 302, [&] { window.closeBtn = ui.CloseButton(44); });
                  });
});

static const Template<ShopView> shopView("Prefabs/UI/ShopView", [](ShopView& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        window.scene = ui.Add<ShopScene>(Screen::Full, Screen::Full);
        ui.At(-505, 300, [&] { window.title = ui.Add<ShopSign>(200, 74); });
        ui.At(-100, 304, [&] {
            ui.Row({.width = 520, .gap = 26, .align = Align::End}, [&] {
                ui.Column({.gap = 2, .crossAlign = Align::Start}, [&] {
                    window.goodsCurrencyBalance = ui.Amount(30, 26);
                    window.refreshCurrencyBalance = ui.Amount(30, 26);
                });
                window.refreshBtn = ui.Button("", 236, 62, Style::Dark);
                ui.Name("refresh");
                ui.InFrontOf(window.refreshBtn, 0, 0, [&] {
                    ui.Row({.gap = 14}, [&] {
                        ui.Text("刷新", 28);
                        window.refreshCost = ui.Amount(32, 28);
                    });
                });
            });
        });
        // A shelf with more goods scrolls up to the edge of the screen.
        ui.Area({-Screen::Edge, -330}, {ShelfRightX, 256}, [&] {
            ScrollView* shelfScroll = ui.Scroll([&] {
                ui.Row({.gap = 0}, [&] {
                    // The size here is provisional; ShowGoods sets the width on each update.
                    window.shelfMargin = ui.Add<Widget>(1, 1);
                    window.itemTable = ui.List<ShelfSection>("Prefabs/UI/ShelfSection", 0, {.gap = 0});
                });
            });
            shelfScroll->isHorizontal = true;
        });
        ui.CornerButtons(window.closeBtn);
        // The dialog is 424 wide, so it begins at 410 - 212 = 198, to the right of the shelf's end
        // at 167. The goods stay visible, and another one can be selected while it is open.
        ui.At(410, 0, [&] { window.buyItemView = ui.Use<BuyShopItemView>("Prefabs/UI/BuyShopItemView"); });
    });
});
