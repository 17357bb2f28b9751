#include "city/shops/ShopView.h"

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

namespace {

std::string NameOf(const ShopItemInfo& goods) {
    return (goods.itemConfig ? goods.itemConfig->name : "") + "X" + std::to_string(goods.itemNum);
}

bool CheckCurrency(int typeId, int cost) {
    if (UserInfo::EnoughItemNum(typeId, cost)) return true;
    SimpleTip::ShowTip("货币不足");
    return false;
}

}  // namespace

void ShopItemView::Show(const ShopItemInfo& info, bool isChosen) {
    icon->name = info.itemConfig ? info.itemConfig->icon : "";
    icon->gameObject->SetActive(!info.IsSoldOut());
    soldOut->SetActive(info.IsSoldOut());
    cost->gameObject->SetActive(!info.IsSoldOut());
    cost->Show(std::to_string(info.currencyTypeId), info.costNum);
    cost->number->color = UserInfo::EnoughItemNum(info.currencyTypeId, info.costNum) ? Theme::Text : Theme::Bad;
    nameNumLb->text = NameOf(info);
    chosen->enabled = isChosen;
}

// --- Buying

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
    UpdateDisplay();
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
    owenNumLb->text = Format("拥有{0}件", UserInfo::GetItemNum(m_itemTypeId));
    cost->Show(std::to_string(goods->currencyTypeId), goods->costNum);
}

void BuyShopItemView::OnBuyBtn(GameObject*) {
    const ShopItemInfo* goods = Goods();
    if (!goods || !CheckCurrency(goods->currencyTypeId, goods->costNum)) return;
    auto onReply = [](ActionResult*) { SimpleTip::ShowTip("购买成功!"); };
    Net::Send(ActionType::ShopBuyItem, {UserInfo::Session(), onReply},
              ActionParam().Short("sType", static_cast<int>(m_shop)).Short("id", m_itemTypeId));
}

// --- The shop

ShopView* ShopView::Current() {
    if (MainCityManager::Instance()) return MainCityManager::Window<ShopView>();
    static Ref<ShopView> own;
    if (own || !UIRoot::Current()) return own.Get();
    const WindowRow& row = RowOf(UIType::Shop);
    auto* panel = GameObject::With<Panel>(std::string(row.prefab), UIRoot::Current()->gameObject);
    panel->size = {UIRoot::Width, UIRoot::Height};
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
    FullScreenWindow::Init();
}

void ShopView::Show(ShopType type) {
    if (UserInfo::shops[type]) {
        Display(type);
    } else {
        Net::Send(ActionType::ShopInfo, UntilHidden(&ShopView::OnShopInfo),
                  ActionParam().Short("type", static_cast<int>(type)));
    }
}

void ShopView::OnShopInfo(ActionResult* result) {
    Display(result->Record<ShopViewModel>("shop")->type);
}

void ShopView::Display(ShopType type) {
    m_type = type;
    Listen(CustomEventType::User_CurrencyNum_Change, &ShopView::OnCountChange);
    Listen(CustomEventType::User_ItemNum_Change, &ShopView::OnCountChange);
    FullScreenWindow::Show();
    UpdateDisplay();
    TellGuides();
}

void ShopView::Hide() {
    buyItemView->Hide();
    FullScreenWindow::Hide();
}

void ShopView::UpdateDisplay() {
    if (!IsShown()) return;
    const auto shop = UserInfo::shops[m_type];
    if (!shop) {
        Hide();
        return;
    }
    const std::string currency = std::to_string(shop->refreshCurrencyTypeId);
    title->text = TextManger::GetShopTitle(m_type);
    held->Show(currency, UserInfo::GetItemNum(shop->refreshCurrencyTypeId));
    refreshCost->Show(currency, shop->nextRefreshCost);
    buyItemView->UpdateDisplay();
    itemTable->Show(shop->shopItemMap, [this](ShopItemView& item, const auto& goods) {
        item.Show(goods.second, goods.first == buyItemView->CurChoosed());
        OnClick(item.gameObject, {this, [this, id = goods.first](GameObject*) {
                                      buyItemView->Show(m_type, id);
                                      UpdateDisplay();
                                  }});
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

// --- How it looks

static const Template<ShopItemView> shopItemView("Prefabs/UI/ShopItemView", [](ShopItemView& item, Layout& ui) {
    ui.Card(180, 230);
    item.chosen = ui.Glow(item.gameObject);
    ui.Column({.gap = 10, .across = Align::Middle}, [&] {
        item.cost = ui.Amount(26, 22);
        ui.Stack(92, 92, [&] {
            item.icon = ui.Sprite(92, 92);
            item.soldOut = ui.Text("售罄", 30, Theme::Bad)->gameObject;
        });
        item.nameNumLb = ui.Label(18, 170);
        item.nameNumLb->alignment = Label::Alignment::Middle;
    });
});

ShopItemView* GameFactory::CreateShopItemView() {
    return CreateUIOBJ<ShopItemView>("ShopItemView");
}

static const Template<BuyShopItemView> buyShopItemView("Prefabs/UI/BuyShopItemView", [](BuyShopItemView& window,
                                                                                        Layout& ui) {
    ui.Size(424, 680);
    ui.Ground(Skin::Paper, {.width = 424, .height = 680, .gap = 12, .padding = 28, .across = Align::Middle}, [&] {
        ClickListener::Of(ui.Here());  // what lies behind isn't touched
        GameObject* sheet = ui.Here();
        ui.Space(18);
        window.icon = ui.Sprite(150, 150);
        window.nameLb = ui.Label(32, 368);
        window.nameLb->alignment = Label::Alignment::Middle;
        window.owenNumLb = ui.Label(20, 368, Theme::Soft);
        window.owenNumLb->alignment = Label::Alignment::Middle;
        ui.Line();
        window.descLb = ui.Paragraph(22, 368, 64);
        Label* attributes = ui.Paragraph(22, 368, 130);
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
        ui.On(sheet, 174, 302, [&] { window.closeBtn = ui.CloseButton(); });
    });
});

static const Template<ShopView> shopView("Prefabs/UI/ShopView", [](ShopView& window, Layout& ui) {
    ui.Screen();
    const auto build = [&] {
        ui.Land();
        ClickListener::Of(ui.Last());  // nothing behind it is tapped
        ui.At(-480, 300, [&] { window.title = ui.Label(40, 260); });
        ui.At(-100, 300, [&] {
            ui.Row({.width = 520, .gap = 26, .align = Align::End}, [&] {
                window.held = ui.Amount(34, 28);
                window.refreshBtn = ui.Button("", 236, 56, Style::Dark);
                ui.Name("refresh");
                ui.On(window.refreshBtn, 0, 0, [&] {
                    ui.Row({.gap = 14}, [&] {
                        ui.Text("刷新", 26, Theme::OnDark);
                        window.refreshCost = ui.Amount(28, 24);
                    });
                });
            });
        });
        ui.At(-222, -40, [&] {
            ui.Scroll({.width = 780, .height = 560},
                      [&] { window.itemTable = ui.List<ShopItemView>("Prefabs/UI/ShopItemView", 4); });
        });
        ui.Pin(
            Align::End, Align::Start, [&] { window.closeBtn = ui.CloseButton(52); }, 20);
        ui.At(410, 0, [&] { window.buyItemView = ui.Use<BuyShopItemView>("Prefabs/UI/BuyShopItemView"); });
    };
    window.viewObj = ui.Panel(0, build)->gameObject;
});
