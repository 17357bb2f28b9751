/*
 * Compares a beast's present level with the next and buys levels for gold, one at a time or up to
 * the lord's level. Show stores the beast, UpdateDisplay fills the rows, and UpdateCost sets
 * prices and buttons, also alone when currency changes. A click goes through UpLvRequest, which
 * sends it only if TrainingRequirements are met.
 */
#include "player/beasts/BeastLvUpWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/SideSheet.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Numbers.h"
#include "player/BeastInfo.h"
#include "player/GrowthWindow.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"

void BeastLvUpWindow::Init() {
    OnClick(oneUpBtn, {this, [this] { UpLvRequest(false); }});
    OnClick(maxUpBtn, {this, [this] { UpLvRequest(true); }});
    FullScreenWindow::Init();
}

void BeastLvUpWindow::Show(const std::shared_ptr<BeastInfo>& beast) {
    // Must come first, as UpdateDisplay and UpdateCost dereference info.
    info = beast;
    Show();
    Listen(CustomEventType::User_CurrencyNum_Change, &BeastLvUpWindow::UpdateCost);
}

void BeastLvUpWindow::UpdateDisplay() {
    const int level = info->curLv;
    const bool isLastLevel = ConfigManager::lordExpData.IsLastLevel(level);
    // Blanks the right-hand side at the last level. The value passed in is still computed for
    // level + 1, so those calculations must cope with a level past the last.
    const auto nextValue = [&](int value) { return isLastLevel ? FormatValue("") : FormatValue(value); };
    lvChangeView->Show("等级", level, nextValue(level + 1));
    powerChangeView->Show("战斗力", info->power, nextValue(info->CalculatePower(level + 1)));
    skillLvChangeView->Show(TextManger::SkillLv, level, nextValue(level + 1));
    for (size_t i = 0; i < attrChangeViewList.size(); ++i) {
        const FighterAttrEnum type = GrowthWindow::Attributes[i];
        const float growth = info->config->growAttrValueMap.Get(type);
        // Each level is rounded on its own, so the visible steps can differ: a growth of 1.3 gives
        // 1, 3 and 4 at levels 1 to 3.
        const auto valueAtLevel = [&](int lv) { return RoundHalfEven(growth * static_cast<float>(lv)); };
        attrChangeViewList[i]->Show(TextManger::GetAttrDesc(type), valueAtLevel(level),
                                    nextValue(valueAtLevel(level + 1)));
    }
    buttonsObj->SetActive(!isLastLevel);
    maxLevelObj->SetActive(isLastLevel);
    UpdateCost();
}

void BeastLvUpWindow::UpdateCost() {
    const int lordLv = UserInfo::lordInfo->level;
    const auto showCost = [&](GameObject* button, Amount& price, int targetLv) {
        const int64_t cost = info->UpLvCost(targetLv);
        // The price's affordable state depends on gold alone, while the button also needs the
        // beast to be below the lord's level.
        price.ShowPrice(IconData::GoldIcon, cost, UserInfo::goldNum() >= cost);
        button->Get<Button>()->SetReady(TrainingRequirements(targetLv).AreMet());
    };
    showCost(oneUpBtn, *oneCostLb, info->curLv + 1);
    showCost(maxUpBtn, *maxCostLb, lordLv);
    const bool isAtLevelLimit = info->curLv >= lordLv;
    // Must follow showCost, which has just written a price for the lord's level, though the beast
    // has no levels left to buy.
    if (isAtLevelLimit) maxCostLb->Show("", "");
    maxUpBtn->Get<Button>()->SetText(isAtLevelLimit ? "已与主公同级" : Format("升至{0}级", lordLv));
}

Requirements BeastLvUpWindow::TrainingRequirements(int targetLv) const {
    // With the lord at 12, a beast at 11 may still rise and one at 12 may not. The button state
    // and the request both use this list, so they follow the same rules.
    return Requirements()
        .Rule(info->curLv < UserInfo::lordInfo->level, TextManger::BeastLvOverFlow)
        .Funds(CurrencyType::Gold, info->UpLvCost(targetLv));
}

void BeastLvUpWindow::UpLvRequest(bool upToMax) {
    // The target level serves only this check, as SendUpLvReq is given just the flag.
    if (TrainingRequirements(upToMax ? UserInfo::lordInfo->level : info->curLv + 1).Check())
        info->SendUpLvReq(upToMax, {this, [] { SimpleTip::ShowTip(TextManger::UpLvSuccess); }});
}

BeastLvUpWindow* BeastLvUpWindow::Make(Layout& ui) {
    BeastLvUpWindow* page = nullptr;
    ui.Column({.width = SideSheet::Width, .height = SideSheet::Height, .gap = 9}, [&] {
        page = ui.Here()->Add<BeastLvUpWindow>();
        // The unused parameter lets ui.Repeat call this with an index, while the three single rows
        // call it without one.
        const auto buildRow = [&](int = 0) { return AttrGrowthView::Make(ui, SideSheet::Width); };
        page->lvChangeView = buildRow();
        page->powerChangeView = buildRow();
        page->skillLvChangeView = buildRow();
        ui.Line();
        page->attrChangeViewList = ui.Repeat(std::ssize(GrowthWindow::Attributes), buildRow);
        ui.Space();
        page->buttonsObj = ui.Row({.width = SideSheet::Width, .gap = 16}, [&] {
            const auto buildButton = [&](const char* text, const char* name, Amount*& price) {
                GameObject* object = nullptr;
                ui.Column({.width = 198, .gap = 8, .crossAlign = Align::Middle}, [&] {
                    price = ui.Amount(26, 22);
                    // Placeholder until UpdateCost sets the real price.
                    price->Show(IconData::GoldIcon, 100);
                    object = ui.Button(text, 198, 64);
                    ui.Name(name);
                });
                return object;
            };
            page->oneUpBtn = buildButton("升一级", "BeastUpOneBtn", page->oneCostLb);
            page->maxUpBtn = buildButton("升至99级", "BeastUpMaxBtn", page->maxCostLb);
        });
        page->maxLevelObj = ui.Row({.width = SideSheet::Width, .height = 64, .align = Align::Middle},
                                   [&] { ui.Text("已满级", 28, Theme::SecondaryText); });
    });
    return page;
}
