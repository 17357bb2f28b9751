/*
 * Feeds a beast towards its next stage and sells the food for it. Each stage is a config with its
 * own type id, linked by nextStageTypeId, so a new stage shows as a changed id. BeastStageUpWindow
 * draws the present and the next config, lets FeedingRequirements decide whether a feed can be
 * sent, and answers the reply with a tip or with BeastEvolveWindow. If food is short,
 * BeastBuyWindow offers it in quantities read from the game config, at a price per piece.
 */
#include "player/beasts/BeastStageUpWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/SideSheet.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/skills/SkillConfig.h"
#include "player/BeastInfo.h"
#include "player/GrowthWindow.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/beasts/BeastEvolveWindow.h"
#include "player/items/BuyTipOpt.h"
#include "player/items/ItemSlots.h"
#include "player/items/SkillItems.h"
#include "skills/SkillInfo.h"

void BeastStageUpWindow::Init() {
    OnClick(upStageBtn, {this, &BeastStageUpWindow::OnUpStageBtn});
    OnClick(buyBtn, {this, &BeastStageUpWindow::OnBuyBtn});
    // Needs BuyWindow to be set already, which the template of BeastInfoWindow does.
    BuyWindow->Init();
    FullScreenWindow::Init();
}

void BeastStageUpWindow::Show(const std::shared_ptr<BeastInfo>& beast) {
    // Runs even for a beast that can't be fed, so that the page doesn't go on showing the previous
    // one.
    Hide();
    if (!beast || !beast->config || beast->config->IsMaxStage()) return;
    curInfo = beast;
    Show();
    Listen(*curInfo, BeastInfo::BeastUpLuckyValue, &BeastStageUpWindow::UpdateLuckyValue);
    Listen(CustomEventType::User_ItemNum_Change, &BeastStageUpWindow::UpdateCostDisplay);
    Listen(CustomEventType::User_CurrencyNum_Change, &BeastStageUpWindow::UpdateCostDisplay);
}

void BeastStageUpWindow::Hide() {
    BuyWindow->Hide();
    buyTipMenu->Hide();
    FullScreenWindow::Hide();
    // The methods that read curInfo don't check it, so they must not run again before the next
    // Show.
    curInfo = nullptr;
}

void BeastStageUpWindow::UpdateDisplay() {
    const BeastConfig& config = *curInfo->config;
    const BeastConfig* next = ConfigManager::beastConfig.GetConfigByID(config.nextStageTypeId);
    if (!next) return;
    const std::array stageConfigs{&config, next};
    for (size_t i = 0; i < stageConfigs.size(); ++i) {
        PieceWidget* icon = i == 0 ? curBeastIcon : nextBeastIcon;
        icon->name = std::to_string(stageConfigs[i]->typeId);
        icon->stage = 2 * stageConfigs[i]->stage;
    }
    for (size_t i = 0; i < attrViewList.size(); ++i) {
        const FighterAttrEnum type = GrowthWindow::Attributes[i];
        attrViewList[i]->Show(TextManger::GetAttrDesc(type), Format("{0:0.##}", config.growAttrValueMap.Get(type)),
                              Format("{0:0.##}", next->growAttrValueMap.Get(type)));
    }
    // A skill made up for display: the one the next stage unlocks, at the beast's present level.
    // Its config is null if there is no such skill, and the row is then hidden.
    const auto skill = std::make_shared<SkillInfo>(next->unlockSkill, SkillSlotType::LordSkill, curInfo->curLv);
    unLockSkillObj->SetActive(skill->config != nullptr);
    unLockSkillItem->DataBind(skill);
    if (skill->config) unLockSkillName->text = skill->config->name;
    UpdateLuckyValue();
    UpdateCostDisplay();
}

void BeastStageUpWindow::UpdateLuckyValue() {
    // The target belongs to the present stage, so it changes with each new one. A value of 30 with
    // 120 needed reads 30/120.
    const int needed = curInfo->config->expToNextStage;
    luckyValueBar->Set(static_cast<float>(curInfo->luckyRate), static_cast<float>(needed));
    luckyValueLb->text = Format("{0}/{1}", curInfo->luckyRate, needed);
}

void BeastStageUpWindow::UpdateCostDisplay() {
    const BeastConfig& config = *curInfo->config;
    // Splits the price of one feed over two widgets: the beast's food shows the owned and the
    // needed number, and the rest goes to otherItemCost, which has room for one item.
    for (const auto& [typeId, count] : config.upStageNeedMap) {
        const bool isEnough = UserInfo::EnoughItemNum(typeId, count);
        const Color color = isEnough ? Theme::Good : Theme::Bad;
        if (typeId == config.needItemTypeId) {
            tipDisplay->DataBind(typeId);
            // With 2 of 3 owned, the 2 is in the bad colour and the /3 stays in the good one.
            beastFoodCost->Show(IconData::GetAwardIcon(typeId),
                                EngineUtils::ColorSurrondText(color, std::to_string(UserInfo::GetItemNum(typeId))) +
                                    EngineUtils::ColorSurrondText(Theme::Good, "/" + std::to_string(count)));
        } else {
            otherItemCost->ShowPrice(IconData::GetItemIcon(typeId), count, isEnough);
        }
    }
    upStageBtn->Get<Button>()->SetReady(FeedingRequirements().AreMet());
}

// Food is only offered for diamonds if the player has the gold to feed it.
Requirements BeastStageUpWindow::FeedingRequirements() const {
    const auto& costs = curInfo->config->upStageNeedMap;
    // A stage without a gold price asks for 0.
    const int* gold = costs.Find(ItemConfig::Gold);
    Requirements requirements;
    requirements.Funds(CurrencyType::Gold, gold ? *gold : 0);
    // The map can include gold, whose Funds entry comes first, so a lack of gold is dealt with
    // before the buying dialog is considered.
    for (const auto& [typeId, count] : costs)
        requirements.Purchase(UserInfo::EnoughItemNum(typeId, count), [this] { BuyWindow->Show(curInfo); });
    return requirements;
}

void BeastStageUpWindow::OnUpStageBtn() {
    if (!FeedingRequirements().Check()) return;
    // The reply updates this window before onFed runs: curInfo may then be another beast, or null after the last stage.
    const auto onFed = [this, beast = curInfo](int preTypeId) {
        // An unchanged id means that the feed didn't lead to a new stage.
        if (beast->typeId == preTypeId) {
            SimpleTip::ShowTip(TextManger::BeastUpStageSuccess);
        } else if (gameObject->Parent()->IsActive()) {
            // The condition tests the parent because this page may be closed by now:
            // BeastInfoWindow switches to the level page at a new stage. If the parent is inactive
            // as well, nothing pops up.
            evolveWindow->Show(preTypeId, beast->typeId);
        }
    };
    curInfo->SendUpStageReq({this, onFed});
}

void BeastStageUpWindow::OnBuyBtn() {
    buyTipMenu->Show(curInfo, {this, [] { SimpleTip::ShowTip(TextManger::BuySuccess); }});
}

BeastStageUpWindow* BeastStageUpWindow::Make(Layout& ui) {
    constexpr float PieceSize = 92;
    BeastStageUpWindow* page = nullptr;
    ui.Column({.width = SideSheet::Width, .height = SideSheet::Height, .gap = 6}, [&] {
        page = ui.Here()->Add<BeastStageUpWindow>();
        ui.Row({.width = SideSheet::Width, .gap = 18, .align = Align::Middle}, [&] {
            page->curBeastIcon = ui.Piece(PieceSize);
            ui.Stack(120, 40, [&] { ui.Arrow({-56, 0}, {56, 0}, 0, Ink::Gold)->stroke.width = 20; });
            page->nextBeastIcon = ui.Piece(PieceSize);
        });
        ui.Text(TextManger::PerLvUp, 18, Theme::SecondaryText);
        // One row for each entry of GrowthWindow::Attributes, so UpdateDisplay can use the same
        // index for both.
        page->attrViewList = ui.Repeat(std::ssize(GrowthWindow::Attributes),
                                       [&](int) { return AttrGrowthView::Make(ui, SideSheet::Width); });
        page->unLockSkillObj = ui.Row({.width = SideSheet::Width, .gap = 12}, [&] {
            ui.Text("新技能", 18, Ink::Gold);
            page->unLockSkillItem = BaseSkillItem::Make(ui, 48);
            page->unLockSkillName = ui.Label(22);
        });
        ui.Space();
        ui.Row({.width = SideSheet::Width, .gap = 12}, [&] {
            ui.Text("灵犀值", 18, Theme::SecondaryText);
            page->luckyValueBar = ui.Bar(210);
            page->luckyValueLb = ui.Label(20, 110);
        });
        ui.Row({.width = SideSheet::Width, .gap = 12}, [&] {
            page->beastFoodCost = ui.Amount(34, 22);
            page->beastFoodCost->Show(IconData::GoldIcon, "999/99");
            // Sits on the food's own widget and learns its item in UpdateCostDisplay.
            page->tipDisplay = page->beastFoodCost->gameObject->Add<ItemTipDisplay>();
            page->buyBtn = ui.Button("购买", 92, 46, Style::Plain);
            ui.Name("BuyBeastFoodBtn");
            ui.Space();
            page->otherItemCost = ui.Amount(34, 22);
            page->otherItemCost->Show(IconData::GoldIcon, 16000);
        });
        ui.Space(10);
        page->upStageBtn = ui.Button("喂 养", SideSheet::Width, 62);
        ui.Name("FeedBeastBtn");
    });
    return page;
}

// --- Buying food

void BeastBuyWindow::Init() {
    for (size_t i = 0; i < BuyBtns.size(); ++i) {
        // The index is captured by value because the loop is over when a click comes. The count is
        // read from the config at the click, not here.
        OnClick(BuyBtns[i], {this, [this, i] { BuyItem(OfferedItemCount(i)); }});
    }
    FullScreenWindow::Init();
}

int BeastBuyWindow::OfferedItemCount(size_t offerIndex) {
    // One entry for each offer card. offerIndex isn't checked, so it must stay below 4, and a
    // fifth card would need a fifth parameter.
    constexpr std::array paramTypes{GameParamType::BuyBeastItemNum_Index0, GameParamType::BuyBeastItemNum_Index1,
                                    GameParamType::BuyBeastItemNum_Index2, GameParamType::BuyBeastItemNum_Index3};
    return ConfigManager::gameConfig.GetIntByType(paramTypes[offerIndex]);
}

void BeastBuyWindow::Show(const std::shared_ptr<BeastInfo>& beast) {
    if (!beast || !beast->config) return;
    info = beast;
    for (size_t i = 0; i < BuyBtns.size(); ++i) {
        BuyItemIcons[i]->name = IconData::GetItemIcon(info->config->needItemTypeId);
        BuyNumLbs[i]->text = "x" + std::to_string(OfferedItemCount(i));
        // Widened before multiplying so that a large count and price can't overflow int: 100000
        // times 50000 is 5000000000. A count of 10 at 50 each shows x500.
        CostNumLbs[i]->Show(IconData::DiamondIcon,
                            "x" + std::to_string(int64_t{OfferedItemCount(i)} * info->config->needItemPrice));
    }
    Show();
}

void BeastBuyWindow::BuyItem(int num) {
    BuyTipOpt::Buy(*info, num, {this, &BeastBuyWindow::OnBuyResult});
}

void BeastBuyWindow::OnBuyResult() {
    SimpleTip::ShowTip(TextManger::BuySuccess);
    // One purchase closes the dialog. The page below listens for changed item numbers itself and
    // then redraws its food count.
    Hide();
}

static const Template<BeastBuyWindow> beastBuyWindow("Prefabs/UI/BeastBuyWindow", [](BeastBuyWindow& window,
                                                                                     Layout& ui) {
    ui.Window(window, TextManger::BeastUpStageNotEnoughItem, 760, 350);
    ui.Row({.gap = 16}, [&] {
        // The four lists grow together, so an index means the same offer in each of them.
        for (int i = 0; i < 4; ++i) {
            ui.Card({.width = 160, .gap = 12, .padding = 14, .crossAlign = Align::Middle}, [&] {
                window.BuyItemIcons.push_back(ui.Sprite(72, 72));
                window.BuyNumLbs.push_back(ui.Label(24, 130));
                window.BuyNumLbs.back()->alignment = Label::Alignment::Middle;
                window.CostNumLbs.push_back(ui.Amount(26, 20));
                window.CostNumLbs.back()->Show(IconData::DiamondIcon, "x500");
                window.BuyBtns.push_back(ui.Button("购买", 128, 48));
                // Button names count from 1, the offers from 0.
                ui.Name("BuyOffer" + std::to_string(i + 1));
            });
        }
    });
});
