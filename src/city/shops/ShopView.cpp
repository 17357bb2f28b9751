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
#include "city/shops/ShopShelf.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

namespace {

constexpr float ShelfStart = -611, ShelfEnd = 167;  // the visible part of the shelf
constexpr size_t Bays = 4;                          // parts of the shelf that fit in there

std::string NameOf(const ShopItemInfo& goods) {
    return (goods.itemConfig ? goods.itemConfig->name : "") + "X" + std::to_string(goods.itemNum);
}

bool CheckCurrency(int typeId, int cost) {
    if (UserInfo::EnoughItemNum(typeId, cost)) return true;
    SimpleTip::ShowTip(TextManger::NotEnoughCurrency);
    return false;
}

}  // namespace

void ShopItemView::Show(const ShopItemInfo& info, bool isChosen) {
    const bool isSoldOut = info.IsSoldOut();
    soldOut->gameObject->SetActive(isSoldOut);
    icon->name = info.itemConfig ? info.itemConfig->icon : "";
    icon->gameObject->SetActive(!isSoldOut);
    cost->gameObject->SetActive(!isSoldOut);
    cost->ShowPrice(std::to_string(info.currencyTypeId), info.costNum,
                    UserInfo::EnoughItemNum(info.currencyTypeId, info.costNum));
    nameNumLb->text = NameOf(info);
    nameNumLb->color = isSoldOut ? Color::Bytes(176, 140, 112) : Color::Bytes(255, 232, 180);
    chosen->enabled = isChosen;
}

void BuyShopItemView::Init() {
    OnClick(buyBtn, {this, &BuyShopItemView::OnBuyBtn});
    FullScreenWindow::Init();
}

const ShopItemInfo* BuyShopItemView::Goods() const {
    const auto& shop = UserInfo::shops[m_shop];
    const ShopItemInfo* goods = shop ? shop->shopItemMap.Find(m_itemTypeId) : nullptr;
    return goods && !goods->IsSoldOut() ? goods : nullptr;
}

void BuyShopItemView::Show(ShopType shop, int itemTypeId) {
    m_shop = shop;
    m_itemTypeId = itemTypeId;
    FullScreenWindow::Show();
}

void BuyShopItemView::UpdateDisplay() {
    if (!IsShown()) return;
    const ShopItemInfo* goods = Goods();
    if (!goods || !goods->itemConfig) {
        Hide();
        return;
    }
    icon->name = goods->itemConfig->icon;
    nameLb->text = NameOf(*goods);
    descLb->text = goods->itemConfig->desc;
    itemAttr->ShowAttr(goods->itemConfig);
    owenNumLb->text = TextManger::own_num + std::to_string(UserInfo::GetItemNum(m_itemTypeId)) + "件";
    cost->Show(std::to_string(goods->currencyTypeId), goods->costNum);
}

void BuyShopItemView::OnBuyBtn(GameObject*) {
    const ShopItemInfo* goods = Goods();
    if (!goods || !CheckCurrency(goods->currencyTypeId, goods->costNum)) return;
    auto onReply = [](ActionResult*) { SimpleTip::ShowTip(TextManger::BuySuccess); };
    Net::Send(ActionType::ShopBuyItem, {UserInfo::Session(), onReply},
              ActionParam().Short("sType", static_cast<int>(m_shop)).Short("id", m_itemTypeId));
}

ShopView* ShopView::Current() {
    if (MainCityManager::Instance()) return MainCityManager::Window<ShopView>();
    static Ref<ShopView> own;
    if (own || !UIRoot::Current()) return own.Get();
    const WindowRow& row = RowOf(UIType::Shop);
    auto* panel = GameObject::With<Panel>(std::string(row.prefab), UIRoot::Current()->gameObject);
    panel->size = Screen::Smallest;
    panel->depth = static_cast<int>(row.layer);
    own = GameFactory::CreateUIOBJ<ShopView>(row.prefab);
    own->gameObject->SetParent(panel->gameObject);
    own->StartInit();
    return own.Get();
}

void ShopView::Open(ShopType type) {
    if (ShopView* window = Current()) window->Show(type);
}

void ShopView::Init() {
    OnClick(refreshBtn, {this, &ShopView::OnRefreshBtn});
    buyItemView->Init();
    buyItemView->OnCloseAction.Add({this, &ShopView::UpdateDisplay});  // closing the dialog clears the selection
    FullScreenWindow::Init();
}

void ShopView::Show(ShopType type) {
    UserInfo::shops[type] ? Display(type) : Fetch(type);
}

void ShopView::Fetch(ShopType type) {
    Net::Send(ActionType::ShopInfo, UntilHidden(&ShopView::OnShopInfo),
              ActionParam().Short("type", static_cast<int>(type)));
}

void ShopView::OnShopInfo(ActionResult* result) {
    Display(result->Record<ShopViewModel>("shop")->type);
}

void ShopView::Display(ShopType type) {
    if (m_type != type) buyItemView->Hide();
    m_type = type;
    Listen(CustomEventType::User_CurrencyNum_Change, &ShopView::OnCountChange);
    Listen(CustomEventType::User_ItemNum_Change, &ShopView::OnCountChange);
    FullScreenWindow::Show();
    TellGuides();
}

void ShopView::Hide() {
    buyItemView->Hide();
    FullScreenWindow::Hide();
}

void ShopView::UpdateDisplay() {
    if (!IsShown()) return;
    const auto shop = UserInfo::shops[m_type];
    if (!shop) {  // the goods are being loaded, or the shop has closed
        if (m_type == ShopType::ShenMiShop) Hide();
        return;
    }
    const std::string currency = std::to_string(shop->refreshCurrencyTypeId);
    scene->shop = m_type;
    title->text = TextManger::GetShopTitle(m_type);
    held->Show(currency, UserInfo::GetItemNum(shop->refreshCurrencyTypeId));
    // In some shops, the goods have another currency than the restocking.
    const auto goods = std::ranges::find_if(
        shop->shopItemMap, [&](const auto& each) { return each.second.currencyTypeId != shop->refreshCurrencyTypeId; });
    const int otherType = goods == shop->shopItemMap.end() ? 0 : goods->second.currencyTypeId;
    other->gameObject->SetActive(otherType != 0);
    other->Show(std::to_string(otherType), UserInfo::GetItemNum(otherType));
    refreshCost->Show(currency, shop->nextRefreshCost);
    refreshBtn->Get<Button>()->style = scene->IsDark() ? Style::Plain : Style::Dark;
    buyItemView->UpdateDisplay();
    closeBtn->Parent()->SetActive(!buyItemView->IsShown());  // one close button at a time
    ShowGoods(*shop);
}

// Fills the upper row first, from left to right.
void ShopView::ShowGoods(const ShopViewModel& shop) {
    std::vector<ShopItemInfo> goods;  // a copy, since the list may outlive the shop's data
    for (const auto& [id, info] : shop.shopItemMap) goods.push_back(info);
    besideShelf->size.x = Screen::Half().x + ShelfStart;
    const size_t bays = std::max(Bays, (goods.size() + 1) / 2);
    const auto fill = [this, goods](ShopItemView& item, size_t number) {
        item.gameObject->SetActive(number < goods.size());
        if (number >= goods.size()) return;
        const int id = goods[number].itemTypeId;
        item.Show(goods[number], id == buyItemView->CurChoosed());
        OnClick(item.gameObject, {this, [this, id](GameObject*) {
                                      buyItemView->Show(m_type, id);
                                      UpdateDisplay();
                                  }});
    };
    itemTable->Show(std::vector<int>(bays), [fill, bays](ShopBay& bay, int, int number) {
        bay.Arrange(number);
        fill(*bay.upper, static_cast<size_t>(number));
        fill(*bay.lower, static_cast<size_t>(number) + bays);
    });
}

void ShopView::OnRefreshBtn(GameObject*) {
    const auto shop = UserInfo::shops[m_type];
    if (!shop) return;
    TipOption::Ask(Format(TextManger::GetShopRefreshDesc(shop->refreshCurrencyTypeId), shop->nextRefreshCost),
                   [this] { Refresh(); });
}

void ShopView::Refresh() {
    const auto shop = UserInfo::shops[m_type];
    if (!shop || !CheckCurrency(shop->refreshCurrencyTypeId, shop->nextRefreshCost)) return;
    Net::Send(ActionType::ShopRefresh, UntilHidden(&ShopView::OnRefreshed),
              ActionParam().Short("type", static_cast<int>(m_type)));
}

// --- Drawing and widget templates of the shop

constexpr Color SoldOutRed = Color::Bytes(206, 58, 44);

void ShopItemView::Draw(Painter& painter) {
    constexpr float Half = 46, Tag = 82;
    DrawPedestal(painter, {0, -57}, 1);
    if (soldOut->gameObject->IsActive()) {
        painter.Push({0, 2}, -9);
        painter.Frame({0, 0}, {96, 44}, 5, 3, SoldOutRed);
        painter.Pop();
        return;
    }
    painter.Box({4, -2}, glm::vec2(2 * Half), 12, Ink::Black.WithAlpha(0.35f));
    const float width = cost->gameObject->Get<Widget>()->size.x + 20;
    constexpr Color Cord = Color::Bytes(150, 36, 30);
    for (const float side : {-26.0f, 26.0f}) painter.Line({side, Tag + 16}, {0, ceiling}, 1.6f, 1.6f, Cord);
    painter.Shadow({2, Tag - 3}, {width, 38}, 6, 7, Ink::Black.WithAlpha(0.3f));
    painter.Box({0, Tag}, {width, 38}, 6, Color::Bytes(255, 250, 236), Color::Bytes(244, 232, 206));
}

static const Template<ShopItemView> shopItem("Prefabs/UI/ShopItem", [](ShopItemView& item, Layout& ui) {
    item.size = {180, 208};
    ui.At(0, 0, [&] { item.icon = ui.Sprite(92, 92); });
    item.chosen = ui.Glow(item.icon->gameObject);
    ui.At(0, 2, [&] { item.soldOut = ui.Text("售罄", 30, SoldOutRed); });
    item.soldOut->gameObject->localRotation = glm::angleAxis(glm::radians(-9.0f), glm::vec3(0, 0, 1));
    ui.At(0, 82, [&] { item.cost = ui.Amount(29, 26); });
    ui.At(0, -76, [&] { item.nameNumLb = ui.Centred(23, 178); });
});

ShopItemView* GameFactory::CreateShopItemView() {
    return CreateUIOBJ<ShopItemView>("ShopItem");
}

// The middle board is higher in every second part of the shelf.
void ShopBay::Arrange(int number) {
    timber->isHigh = number % 2 == 1;
    for (ShopItemView* item : {upper, lower}) {
        const bool isUpper = item == upper;
        item->gameObject->Parent()->localPosition = glm::vec3(ShelfTimber::PlaceOf(isUpper, timber->isHigh), 0);
        item->ceiling = ShelfTimber::CeilingOf(isUpper, timber->isHigh);
    }
}

static const Template<ShopBay> shopBay("Prefabs/UI/ShopBay", [](ShopBay& bay, Layout& ui) {
    ui.Size(ShelfTimber::Width, ShelfTimber::Height);
    ui.At(0, 0, [&] { bay.timber = ui.Add<ShelfTimber>(ShelfTimber::Width, ShelfTimber::Height); });
    for (ShopItemView** item : {&bay.upper, &bay.lower})
        ui.At(0, 0, [&] { *item = ui.Use<ShopItemView>("Prefabs/UI/ShopItem"); });
    bay.Arrange(0);
});

namespace {

// The stand below the selected item.
class Treasure : public Widget {
    void Draw(Painter& painter) override { DrawPedestal(painter, {0, 2}, 1.75f); }
};

}  // namespace

static const Template<BuyShopItemView> buyShopItemView("Prefabs/UI/BuyShopItemView", [](BuyShopItemView& window,
                                                                                        Layout& ui) {
    ui.Size(424, 680);
    ui.Ground(Skin::Paper, {.width = 424, .height = 680, .gap = 12, .padding = 28, .across = Align::Middle}, [&] {
        ClickListener::Of(ui.Here());  // blocks taps on the shop behind the dialog
        GameObject* sheet = ui.Here();
        ui.Space(6);
        window.icon = ui.Sprite(150, 150);
        ui.Add<Treasure>(150, 18);
        window.nameLb = ui.Centred(32, 368);
        window.owenNumLb = ui.Centred(20, 368, Theme::Soft);
        ui.Line();
        window.descLb = ui.Paragraph(22, 368, 64);
        Label* attributes = ui.Paragraph(22, 368, 116);
        attributes->color = Theme::Good;
        window.itemAttr = attributes->gameObject->Add<AttrDisplay>();
        window.itemAttr->label = attributes;
        ui.Space();
        window.buyBtn = ui.Button("", 368, 88);
        ui.On(window.buyBtn, -96, 0, [&] { ui.Text("购 买", 34, Theme::OnDark); });
        ui.On(window.buyBtn, 74, 0, [&] {
            ui.Ground(Skin::Note, {.height = 52, .padding = 9, .across = Align::Middle},
                      [&] { window.cost = ui.Amount(32, 26); });
        });
        ui.On(sheet, 174, 302, [&] { window.closeBtn = ui.CloseButton(44); });
    });
});

static const Template<ShopView> shopView("Prefabs/UI/ShopView", [](ShopView& window, Layout& ui) {
    ui.Screen(window, [&] {
        window.scene = ui.Add<ShopScene>(Screen::Full, Screen::Full);
        ui.At(-505, 300, [&] { window.title = ui.Add<ShopBoard>(200, 74); });
        ui.At(-100, 304, [&] {
            ui.Row({.width = 520, .gap = 26, .align = Align::End}, [&] {
                ui.Column({.gap = 2, .across = Align::Start}, [&] {
                    window.other = ui.Amount(30, 26);
                    window.held = ui.Amount(30, 26);
                });
                window.refreshBtn = ui.Button("", 236, 62, Style::Dark);
                ui.Name("refresh");
                ui.On(window.refreshBtn, 0, 0, [&] {
                    ui.Row({.gap = 14}, [&] {
                        ui.Text("刷新", 28);
                        window.refreshCost = ui.Amount(32, 28);
                    });
                });
            });
        });
        // A shelf with more goods scrolls up to the edge of the screen.
        ui.Area({-Screen::Edge, -330}, {ShelfEnd, 256}, [&] {
            ScrollView* shelf = ui.Scroll([&] {
                ui.Row({.gap = 0}, [&] {
                    window.besideShelf = ui.Add<Widget>(1, 1);
                    window.itemTable = ui.List<ShopBay>("Prefabs/UI/ShopBay", 0, {.gap = 0});
                });
            });
            shelf->horizontal = true;
        });
        ui.Corner(window.closeBtn);
        ui.At(410, 0, [&] { window.buyItemView = ui.Use<BuyShopItemView>("Prefabs/UI/BuyShopItemView"); });
    });
});
