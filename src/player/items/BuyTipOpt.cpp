/*
 * Asks how many pieces of a beast's item to buy and pays for them with diamonds. Show sets the
 * limit, the slider turns its position into buyNum and a price, and confirming passes both beast
 * and number to Buy. Buy is static and checks price and funds itself, so it also works without the
 * dialog.
 */
#include "player/items/BuyTipOpt.h"

#include <algorithm>

#include "app/texts/IconData.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/FighterEquipConfig.h"
#include "config/items/ItemConfig.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Numbers.h"
#include "player/BeastInfo.h"
#include "player/Funds.h"
#include "player/UserInfo.h"

static int64_t PriceOfBeastItems(const BeastInfo& beast, int num) {
    // Widened before multiplying, so a large product can't overflow int.
    return int64_t{num} * beast.config->needItemPrice;
}

void BuyTipOpt::OnCreate() {
    FullScreenWindow::OnCreate();
    slider->onChange.Add({this, &BuyTipOpt::OnSliderChange});
    OnClick(confirmBtn, {this, &BuyTipOpt::OnConfirm});
    OnClick(cancelBtn, {this, [this] { Hide(); }});
}

void BuyTipOpt::Show(const std::shared_ptr<BeastInfo>& curInfo, Handler<> onBought) {
    m_beast = curInfo;
    m_onBought = std::move(onBought);
    const int price = curInfo->config->needItemPrice;
    // With a price of 100, 450 diamonds allow 4 pieces, 5000 stop at the default limit of 20, and
    // 50 still give 1, leaving the refusal to Buy. A price of 0 skips the division. std::clamp
    // requires maxTotalNum to be at least 1.
    totalNum = price > 0 ? std::clamp(UserInfo::diamondNum() / price, 1, maxTotalNum) : 1;
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(curInfo->config->needItemTypeId);
    itemNameLb->text = item ? item->name : "";
    icon->name = item ? item->icon : "";
    slider->enabled = totalNum > 1;
    Show();
    slider->Set(0);
    // Called directly so that number and price fit the new beast even if the slider already stood
    // at 0.
    OnSliderChange();
}

void BuyTipOpt::OnSliderChange() {
    // Maps 0 to 1 and 1 to totalNum. With totalNum 5, the middle gives 1 + 2 = 3.
    buyNum = 1 + RoundHalfEven(slider->Value() * static_cast<float>(totalNum - 1));
    buyNumLb->text = "x " + std::to_string(buyNum);
    buyPriceLb->Show(IconData::DiamondIcon, PriceOfBeastItems(*m_beast, buyNum));
}

void BuyTipOpt::OnConfirm() {
    Hide();
    Buy(*m_beast, buyNum, m_onBought);
}

void BuyTipOpt::Buy(BeastInfo& beast, int num, Handler<> onBought) {
    const int64_t price = PriceOfBeastItems(beast, num);
    // A price of 0 or less means the item isn't for sale, so it must not pass as free.
    if (price <= 0) {
        SimpleTip::ShowTip("该物品无法购买");
    } else if (CheckFunds(CurrencyType::Diamond, price)) {
        beast.SendBuyItemReq(num, std::move(onBought));
    }
}

static const Template<BuyTipOpt> buyTipOpt("Prefabs/UI/BuyTipOpt", [](BuyTipOpt& dialog, Layout& ui) {
    ui.FullScreen();
    ui.Sheet({.width = 500, .gap = 20}, [&] {
        ui.Title("购买材料", 28);
        ui.Row({.gap = 16}, [&] {
            dialog.icon = ui.Sprite(72, 72);
            dialog.itemNameLb = ui.Label(24, 150);
            dialog.buyNumLb = ui.Label(28, 80);
        });
        dialog.slider = ui.Slider(360);
        dialog.buyPriceLb = ui.Amount(32, 26);
        dialog.buyPriceLb->Show(IconData::DiamondIcon, 1000);
        ui.Row({.gap = 24}, [&] {
            dialog.cancelBtn = ui.Button("取消", 160, 56, Style::Plain);
            dialog.confirmBtn = ui.Button("购买", 160, 56);
        });
    });
});
