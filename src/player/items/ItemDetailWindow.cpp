/*
 * Shows the details of an item and lets the player use or sell it. UseItem chooses the request by
 * the use type of the item, and the replies are turned into tips or a lottery display. Selling
 * goes through SellItemWindow, which receives the same shared ItemInfo as the detail window, so
 * both read the same owned count. The sale window keeps a snapshot of that count to notice a sale
 * whose reply never arrived.
 */
#include "player/items/ItemDetailWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/LotteryDisplayWindow.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "player/ItemInfo.h"
#include "player/UserInfo.h"

namespace {

constexpr const char* CantSell = "该物品无法出售";

void ShowGain(const std::string& prefix, int value) {
    SimpleTip::ShowTip(prefix + std::to_string(value));
}

// Uses one item. The reply has already updated the bag when showResult is called.
void SendUseRequest(ActionType action, const ItemConfig& item, std::function<void(const ActionResult&)> showResult) {
    // The callback is moved into the handler because the reply arrives after this function has
    // returned. The handler is tied to the session instead of a window, so the result doesn't
    // depend on which window is open by then.
    Net::Send(
        action,
        {UserInfo::Session(), [showResult = std::move(showResult)](ActionResult* result) { showResult(*result); }},
        ActionParam().Int("itemId", item.typeID).Int("itemNum", 1));
}

void ShowDraw() {
    // A failed draw shows nothing here, and neither does a successful one if the display window
    // isn't available.
    if (!UserInfo::lotteryController->CheckDrawSucceeded()) return;
    if (auto* display = MainCityManager::Window<LotteryDisplayWindow>()) display->ShowDraw(false);
}

void UseItem(const ItemConfig& item) {
    switch (item.itemUseType) {
        case UseType::Strength:
            // This request has its own parameter names and types, so it can't go through
            // SendUseRequest. Its handler reads nothing from the reply; the gain shown is the
            // useValue of the config.
            Net::Send(ActionType::UseStrengthItem,
                      {UserInfo::Session(), [value = item.useValue] { ShowGain(TextManger::GainStrength, value); }},
                      ActionParam().Short("itemTypeId", item.typeID).Short("useNum", 1));
            break;
        case UseType::LordExp:
            SendUseRequest(ActionType::UseExpItemToLord, item, [](const ActionResult& result) {
                // The gain comes from the reply, unlike the strength item, whose gain is taken
                // from the config.
                ShowGain(TextManger::GainLordExp, result.Int("gainExp"));
            });
            break;
        case UseType::VipExp:
            SendUseRequest(ActionType::UseVipExpItem, item, [](const ActionResult& result) {
                SimpleTip::ShowTip(Format(TextManger::GainVipExp, result.Int("gainExp"),
                                          EngineUtils::GetVipLvStr(result.Int("curVipLv"))));
            });
            break;
        case UseType::Charge:
            // The value is copied into the callback now, since item is only a reference and the
            // reply comes later.
            SendUseRequest(ActionType::UseChargeCard, item, [value = item.useValue](const ActionResult& result) {
                if (!result.Bool("result")) return SimpleTip::ShowTip(TextManger::UseItemFail);
                ShowGain(TextManger::UseChargeCardSuccess, value);
            });
            break;
        case UseType::IgnoreAd:
            SendUseRequest(ActionType::UseIgnoreAdCard, item, [](const ActionResult& result) {
                SimpleTip::ShowTip(result.Bool("result") ? "使用成功" : TextManger::UseItemFail);
            });
            break;
        case UseType::DiamondLotteryTen:
            // The lottery controller sends this request itself and calls ShowDraw when it is done.
            UserInfo::lotteryController->StartDraw(LotteryDrawType::ItemDiamondDraw,
                                                   {UserInfo::Session(), [] { ShowDraw(); }});
            break;
        // Items with another use type send no request and show no tip.
        default: break;
    }
}

}  // namespace

// --- Item details

void ItemDetailWindow::Init() {
    // Both sell buttons do the same; Show makes only one of them visible at a time.
    OnClick(bigSellBtn, {this, &ItemDetailWindow::ClickOnSell});
    OnClick(sellBtn, {this, &ItemDetailWindow::ClickOnSell});
    OnClick(useBtn, {this, &ItemDetailWindow::ClickOnUse});
    // Build doesn't create the sale window, so sellWindow has to be assigned before Init, which
    // uses it without a null check, as Hide does.
    sellWindow->Init();
    Hide();
}

// Both info and its config must not be null, as they are read without a check.
void ItemDetailWindow::Show(const std::shared_ptr<ItemInfo>& info) {
    curInfo = info;
    const ItemConfig& config = *info->config;
    icon->name = config.icon;
    nameLb->text = config.name;
    numLb->text = Format("{0}:{1}", TextManger::own_num, info->curNum);
    descLb->text = config.desc;
    attrDisplay->ShowAttr(&config);
    // ShowAttr has to run first, because its text decides whether the block is visible. An item
    // without attributes then leaves no empty block.
    attrDisplay->gameObject->SetActive(!attrDisplay->label->text.empty());
    itemSourceLb->text = config.produceDesc;
    itemSourceObj->SetActive(!config.produceDesc.empty());
    price->Show(IconData::GoldIcon, config.price);
    // Experience pills can't be used here, only in the window of a hero.
    const bool canUse = config.type == ItemType::Consume && config.itemUseType != UseType::Exp;
    // An item that can't be used gets one sell button over the full width; a usable one gets two
    // half-width buttons for selling and using.
    bigSellBtn->SetActive(!canUse);
    sellBtn->SetActive(canUse);
    useBtn->SetActive(canUse);
    // An item without a price keeps its sell button, but not in the ready state; ClickOnSell
    // explains with a tip why it can't be sold.
    for (GameObject* button : {bigSellBtn, sellBtn}) button->Get<Button>()->SetReady(config.price > 0);
    gameObject->SetActive(true);
}

void ItemDetailWindow::Hide() {
    // The sale window belongs to the item shown here, so it closes together with the details.
    sellWindow->Hide();
    gameObject->SetActive(false);
}

void ItemDetailWindow::ClickOnSell() {
    // The count is tested before the price, so an item that is both used up and unsellable gets
    // the tip about the missing item.
    if (curInfo->curNum <= 0) {
        SimpleTip::ShowTip("你没有这件物品!");
    } else if (curInfo->config->price <= 0) {
        SimpleTip::ShowTip(CantSell);
    } else {
        sellWindow->Show(curInfo);
    }
}

void ItemDetailWindow::ClickOnUse() {
    if (curInfo->curNum <= 0) {
        SimpleTip::ShowTip("物品数量不足");
    } else {
        UseItem(*curInfo->config);
    }
}

ItemDetailWindow* ItemDetailWindow::Build(Layout& ui, float height) {
    // The content is 424 - 48 = 376 wide, which leaves 376 - 92 - 18 = 266 for the name beside the
    // icon.
    constexpr float Width = 424, Margin = 24, ContentWidth = Width - Margin * 2, IconSize = 92;
    ItemDetailWindow* window = nullptr;
    const auto addParagraph = [&](int fontSize, Color color) {  // a paragraph whose height follows its text
        Label* label = ui.Label(fontSize, ContentWidth, color);
        label->maxLines = 0;
        return label;
    };
    ui.Background(Skin::Paper, {.width = Width, .height = height, .gap = 10, .padding = Margin}, [&] {
        window = ui.Here()->Add<ItemDetailWindow>();
        ClickListener::Of(ui.Here());
        ui.Row({.width = ContentWidth, .gap = 18}, [&] {
            window->icon = ui.Sprite(IconSize, IconSize);
            ui.Column({.gap = 8}, [&] {
                window->nameLb = ui.Label(28, ContentWidth - IconSize - 18);
                window->numLb = ui.Label(20, ContentWidth - IconSize - 18, Theme::SecondaryText);
            });
        });
        ui.Line();
        window->descLb = addParagraph(21, Theme::Text);
        ui.Column({.width = ContentWidth}, [&] {
            window->attrDisplay = ui.Here()->Add<AttrDisplay>();
            window->attrDisplay->label = addParagraph(22, Theme::Good);
        });
        ui.Space(4);
        ui.Column({.width = ContentWidth, .gap = 10}, [&] {
            // This is the whole column and not just the text, so the heading disappears together
            // with an empty source.
            window->itemSourceObj = ui.Here();
            ui.Text(TextManger::btn_getFrom, 18, Theme::SecondaryText);
            window->itemSourceLb = addParagraph(20, Theme::Text);
        });
        ui.Space();
        ui.Row({.width = ContentWidth, .gap = 10}, [&] {
            ui.Text("售价", 18, Theme::SecondaryText);
            window->price = ui.Amount(28, 22);
            window->price->Show(IconData::GoldIcon, 1000);
        });
        // Both button layouts lie on the same spot, so Show has to hide one whenever it shows the
        // other.
        ui.Stack(ContentWidth, 60, [&] {
            window->bigSellBtn = ui.Button("出 售", ContentWidth, 60, Style::Dark);
            ui.Row({.width = ContentWidth, .gap = 14}, [&] {
                window->sellBtn = ui.Button("出 售", (ContentWidth - 14) / 2, 60, Style::Dark);
                window->useBtn = ui.Button("使 用", (ContentWidth - 14) / 2, 60);
            });
        });
    });
    return window;
}

// --- Selling

void SellItemWindow::Init() {
    OnClick(addBtn, {this, &SellItemWindow::ClickOnAdd});
    OnClick(minusBtn, {this, &SellItemWindow::ClickOnMinus});
    OnClick(maxBtn, {this, &SellItemWindow::ClickOnMax});
    OnClick(sellBtn, {this, &SellItemWindow::ClickOnSell});
    FullScreenWindow::Init();
}

void SellItemWindow::Show(const std::shared_ptr<ItemInfo>& info) {
    // This has to be set before Show() is called, because SetSellNum reads the count and the price
    // from it.
    curInfo = info;
    icon->name = info->config->icon;
    nameLb->text = info->config->name;
    price->Show(IconData::GoldIcon, info->config->price);
    Show();
}

void SellItemWindow::Show() {
    // Each opening starts again at one piece and takes a new snapshot of the owned count.
    SetSellNum(1);
    FullScreenWindow::Show();
}

// If the reply to a sale was lost, the count shows after the reload whether the sale was made.
void SellItemWindow::UpdateDisplay() {
    // Any difference from the snapshot counts as a finished sale. With 10 pieces before and 7
    // after the reload, OnSold runs and SetSellNum stores 7, so the next reload doesn't trigger it
    // again.
    if (curInfo->curNum != m_ownNumBeforeSale) OnSold();
}

void SellItemWindow::SetSellNum(int num) {
    curSellNum = num;
    // The snapshot is renewed with every change of the amount, so it holds the count that the
    // player saw when choosing.
    m_ownNumBeforeSale = curInfo->curNum;
    sellNumLb->text = std::to_string(num) + "/" + std::to_string(curInfo->curNum);
    // The product is computed in 64 bits: 50,000 pieces at 50,000 gold make 2,500,000,000, more
    // than a 32-bit int can hold.
    totalPrice->Show(IconData::GoldIcon, int64_t{num} * curInfo->config->price);
}

void SellItemWindow::ClickOnAdd() {
    // Together with ClickOnMinus this keeps the amount between 1 and the owned count; a tap at
    // either end does nothing.
    if (curInfo->curNum > curSellNum) SetSellNum(curSellNum + 1);
}
void SellItemWindow::ClickOnMinus() {
    if (curSellNum > 1) SetSellNum(curSellNum - 1);
}
void SellItemWindow::ClickOnMax() {
    SetSellNum(curInfo->curNum);
}

void SellItemWindow::ClickOnSell() {
    // The guard decides whether this tap counts, so that a quick second tap doesn't sell twice.
    // OnSold reports the end of the sale to it.
    if (m_saleGuard.IgnoresTaps()) return;
    // The owned count may have dropped since the amount was chosen.
    if (curInfo->curNum < curSellNum) {
        SimpleTip::ShowTip("没有足够数量");
        return;
    }
    const auto onSold = [this](ActionResult* result) {
        // The tip appears even if the window was closed in the meantime, with the gold reported by
        // the reply and not the total computed here.
        ShowGain("出售成功,获得金币:", result->Int("getGold"));
        if (IsShown()) OnSold();
    };
    Net::Send(ActionType::SellItem, {this, onSold},
              ActionParam().Short("typeId", curInfo->config->typeID).Int("sellNum", curSellNum));
}

// Reached from the reply or, if that was lost, from UpdateDisplay. It relies on curNum already
// being the new count: selling 3 of 5 leaves the window open at "1/2", selling all 5 closes it.
void SellItemWindow::OnSold() {
    m_saleGuard.OnReply();
    if (curInfo->curNum > 0) {
        SetSellNum(1);
    } else {
        Hide();
    }
}

// Only creates the widgets; the buttons get their handlers in Init.
static const Template<SellItemWindow> sellItemWindow("Prefabs/UI/SellItemWindow",
                                                     [](SellItemWindow& window, Layout& ui) {
                                                         ui.Window(window, "出售", 560, 420);
                                                         ui.Row({.width = 480, .gap = 18}, [&] {
                                                             window.icon = ui.Sprite(92, 92);
                                                             ui.Column({.gap = 8}, [&] {
                                                                 window.nameLb = ui.Label(26, 360);
                                                                 ui.Row({.gap = 8}, [&] {
                                                                     ui.Text("单价", 18, Theme::SecondaryText);
                                                                     window.price = ui.Amount(26, 20);
                                                                     window.price->Show(IconData::GoldIcon, 1000);
                                                                 });
                                                             });
                                                         });
                                                         ui.Row({.gap = 14, .fill = true}, [&] {
                                                             window.minusBtn = ui.Button("-", 60, 56, Style::Plain);
                                                             window.sellNumLb = ui.CenteredLabel(28, 230);
                                                             window.addBtn = ui.Button("+", 60, 56, Style::Plain);
                                                             window.maxBtn = ui.Button("最大", 96, 56, Style::Plain);
                                                         });
                                                         ui.Row({.gap = 10}, [&] {
                                                             ui.Text("共得", 20, Theme::SecondaryText);
                                                             window.totalPrice = ui.Amount(32, 28);
                                                             window.totalPrice->Show(IconData::GoldIcon, 1000);
                                                         });
                                                         window.sellBtn = ui.Button("出 售", 220, 60);
                                                     });
