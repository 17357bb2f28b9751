/*
 * Lists the diamond offers by price, shows the progress to the next VIP level and passes a
 * purchase to the SDK manager. ChargeWindow reads its numbers from the shared ChargeMgr and
 * redraws when that announces a change, so a payment or a server reply reaches the screen without
 * a direct call. ShowProducts hands each config entry to a ChargeItem, which keeps the pointer for
 * its buy button and its countdown. The products and the VIP benefits share one area, and ShowPage
 * decides which of them is visible. The templates at the end build the widgets and fill the
 * pointers that the methods use without checking.
 */
#include "login/payment/ChargeWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/economy/ChargeItemConfig.h"
#include "config/economy/VipConfig.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/VipDescWindow.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"

// The meshes are built by the first call and then shared by all heaps, so drawing only picks one
// by its count.
void DiamondHeap::Draw(Painter& painter) {
    // The heaps from small to large: each has one diamond more than the previous one.
    static const std::vector<Mesh> heapMeshes = [] {
        struct Diamond {
            float x, height, halfWidth, tiltDegrees;
        };
        constexpr Diamond Diamonds[MaxDiamonds] = {{0, 50, 13, 2}, {-19, 38, 11, -16}, {20, 42, 11, 15},
                                                   {5, 72, 14, 5}, {-31, 28, 9, -28},  {33, 30, 9, 27}};
        std::vector<Mesh> newMeshes;
        for (int count = 1; count <= MaxDiamonds; ++count) {
            Mesh heapMesh;
            // Runs backwards so that the big middle diamond is added last: a heap of three adds
            // entries 2, 1 and 0.
            for (int i = count - 1; i >= 0; --i) {
                heapMesh.Add(Ink::PaintCrystal({Diamonds[i].x, -38}, Diamonds[i].height, Diamonds[i].halfWidth,
                                               Diamonds[i].tiltDegrees, Color::Bytes(206, 244, 232),
                                               Color::Bytes(78, 180, 160), Color::Bytes(28, 104, 98)));
            }
            newMeshes.push_back(std::move(heapMesh));
        }
        return newMeshes;
    }();
    painter.Ellipse({0, -40}, {46, 9}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    // Needs a count from 1 to MaxDiamonds, which ChargeItem::Show ensures. A count of 0 would
    // become a huge index through the cast.
    painter.Draw(heapMeshes[static_cast<size_t>(diamondCount - 1)]);
}

void ChargeItem::OnCreate() {
    OnClick(buyBtn, {this, &ChargeItem::OnBuyClick});
}

void ChargeItem::StartCountDown(int seconds) {
    // Only one countdown may write to tipLb, so an older one ends first.
    StopRoutines("countdown");
    StartRoutine(CountDown(seconds), "countdown");
}

// Rewrites the remaining time once a minute, then offers the double reward again. For example,
// 90061 seconds are 1501 minutes, shown as 1 day, 1 hour and 1 minute. With zero or fewer seconds,
// the final text appears at once. Show must have set m_config before.
Routine ChargeItem::CountDown(int seconds) {
    constexpr int UpdateIntervalSeconds = 60;
    tipLb->enabled = true;
    for (; seconds > 0; seconds -= UpdateIntervalSeconds) {
        const int minutes = seconds / 60;
        tipLb->text =
            TextManger::PayDoubleCd + Format(TextManger::CHNTime, minutes / 1440, minutes / 60 % 24, minutes % 60);
        co_await Seconds(UpdateIntervalSeconds);
    }
    tipLb->text = Format(TextManger::PayDoubleAward, m_config->diamondGet);
}

void ChargeItem::Show(const ChargeItemConfig* config) {
    // A countdown left from an earlier offer would otherwise overwrite the tip of the new one.
    StopRoutines("countdown");
    m_config = config;
    // The type id doubles as the size of the heap; an id of 9 still draws six diamonds.
    diamondHeap->diamondCount = std::clamp(config->typeId, 1, DiamondHeap::MaxDiamonds);
    diamondLb->text = Format("{0}钻石", config->diamondGet);
    // The tip about the double reward is visible only while this price is missing from
    // DouleRewardMap.
    tipLb->enabled = UserInfo::chargeMgr->CanGetFirstDoublePay(config->price);
    tipLb->text = Format(TextManger::FirstPayAward, config->diamondGet);
    auto* button = buyBtn->Get<Button>();
    button->SetText(std::to_string(config->price) + ConfigManager::textConfig.GetConfigByID(config->priceTypeTextId));
    button->SetReady(UserInfo::IsUsingSdk);
}

void ChargeItem::OnBuyClick() {
    if (UserInfo::IsUsingSdk) {
        // The type id serves as the product id of the payment.
        UserInfo::SdkMgr()->PayFixNum(m_config->price, m_config->diamondGet, "钻石", m_config->typeId);
    } else {
        SimpleTip::ShowTip("当前版本无法充值");
    }
}

// Needs the widgets from the template, including vipDescWindow, whose arrow buttons get their
// handlers here.
void ChargeWindow::Init() {
    vipDescWindow->Init();
    OnClick(switchPageBtn, {this, &ChargeWindow::ClickOnSwitchPage});
    FullScreenWindow::Init();
}

void ChargeWindow::Show(bool openCharge) {
    ChargeMgr& charge = *UserInfo::chargeMgr;
    // Listens before asking the server, so that no change in the reply is missed. A new map of
    // double rewards affects only the offers, so it redraws just those.
    for (const char* changeEvent : {ChargeMgr::VipLvChange, ChargeMgr::ChargeCntChange, ChargeMgr::VipExpChange}) {
        Listen(charge, changeEvent, &ChargeWindow::UpdateDisplay);
    }
    Listen(charge, ChargeMgr::DoubleMapChange, &ChargeWindow::ShowProducts);
    charge.UpdateAllInfo(nullptr);
    ShowPage(openCharge);
    FullScreenWindow::Show();
}

// Redraws the level, the progress and both pages. A level without a config entry leaves the
// display as it was.
void ChargeWindow::UpdateDisplay() {
    const ChargeMgr& charge = *UserInfo::chargeMgr;
    const VipConfig* config = ConfigManager::vipConfig.GetConfigByID(charge.VipLv);
    if (!config) return;
    const bool isMaxLevel = charge.VipLv >= VipConfig::VipLvMax;
    const int neededVipExp = config->needChargeToNextLv;
    currentVipLevelLb->text = EngineUtils::GetVipLvStr(charge.VipLv);
    // The top level has no next goal, so the bar is filled as 1 of 1 instead of using the
    // experience.
    progressBar->Set(isMaxLevel ? 1 : static_cast<float>(charge.CurVipExp),
                     isMaxLevel ? 1 : static_cast<float>(neededVipExp));
    progressLb->text = isMaxLevel ? "已达最高等级" : Format("{0}/{1}", charge.CurVipExp, neededVipExp);
    tipLb->gameObject->SetActive(!isMaxLevel);
    nextVipLevelLb->gameObject->SetActive(!isMaxLevel);
    // At least 1, since the rate is a divisor below.
    const int expRate = std::max(1, ConfigManager::gameConfig.GetIntByType(GameParamType::PayVipExpRate));
    const std::string missingYuanText =
        std::to_string(std::max(0, neededVipExp - std::max(0, charge.CurVipExp)) / expRate);
    tipLb->text = Format(TextManger::UpVipLvTip, EngineUtils::ColorSurrondText(Theme::Good, missingYuanText) + "￥");
    // At the top level this names a level that doesn't exist, but the label is hidden then.
    nextVipLevelLb->text = EngineUtils::GetVipLvStr(charge.VipLv + 1);
    vipDescWindow->UpdateDisplay();
    ShowProducts();
}

void ChargeWindow::ShowProducts() {
    std::vector<const ChargeItemConfig*> products;
    // Collects pointers to the entries of the config table, not to copies, because each ChargeItem
    // keeps its pointer after this method returns.
    for (const auto& [typeId, product] : ConfigManager::chargeConfig.allConfig()) products.push_back(&product);
    // Offers with the same price stay in the order of the table.
    std::ranges::stable_sort(products, {}, &ChargeItemConfig::price);
    itemList->Show(products, &ChargeItem::Show);
}

// Shows one page and hides the other. The button is labelled with the page that a click would
// open, so its text and style are the reverse of the visible page.
void ChargeWindow::ShowPage(bool openCharge) {
    Fade::FadeChange(gameObject);
    productsPage->gameObject->SetActive(openCharge);
    if (openCharge) {
        vipDescWindow->Hide();
    } else {
        // Starts at the player's own level, even if another one was open before.
        vipDescWindow->Show(UserInfo::chargeMgr->VipLv);
    }
    auto* button = switchPageBtn->Get<Button>();
    button->SetText(openCharge ? TextManger::VipBtnText : TextManger::ChargeBtnText);
    button->style = openCharge ? Style::Dark : Style::Main;
}

void ChargeWindow::ClickOnSwitchPage() {
    // Whether the products are active is the only record of the current page.
    ShowPage(!productsPage->gameObject->IsActive());
}

// The list in ChargeWindow finds this template by its path, so both strings must match.
static const Template<ChargeItem> chargeItem("Prefabs/UI/ChargeItem", [](ChargeItem& item, Layout& ui) {
    constexpr float Width = 338;
    ui.Card(Width, 176);
    // Of the 312 units inside, the heap and the gap take 110. The column gets the other 202,
    // enough for texts of 196.
    ui.Row({.width = Width - 26, .gap = 14}, [&] {
        ui.Stack(96, 140, [&] { item.diamondHeap = ui.Add<DiamondHeap>(96, 140); });
        ui.Column({.gap = 10, .fill = true}, [&] {
            item.diamondLb = ui.Label(30, 196);
            item.tipLb = ui.Label(18, 196, Theme::Cost);
            item.buyBtn = ui.Button("", 192, 58);
            item.buyBtn->Get<Button>()->label->fontSize = 27;
        });
    });
});

static const Template<ChargeWindow> chargeWindow("Prefabs/UI/ChargeWindow", [](ChargeWindow& window, Layout& ui) {
    constexpr float Width = 1048, PageHeight = 412;
    ui.FullScreen(window, [&] {
        ui.Land()->seed = 6;
        ui.AtEdge(Align::Middle, Align::Start, 0, 308, [&] {
            ui.Add<Painting>(Screen::Full, 52)->paint = [](Painter& painter) {
                Decor::DrawAwning(painter, {0, 0}, {1853, 52}, 21, Time::RealIdleAnimationTime());
            };
        });
        ui.At(-578, 196, [&] { ui.VerticalText("充值", 60); });
        ui.CornerButtons(window.closeBtn);
        ui.At(8, 46, [&] {
            // Both pages lie in the same place; ShowPage keeps them from being visible together.
            ui.Stack(Width, PageHeight, [&] {
                window.productsPage = ui.Scroll({.width = Width, .height = PageHeight}, [&] {
                    // Three cards of 338 and two gaps of 17 add up to the page width of 1048, so a
                    // change to one of these numbers needs a change to the others.
                    window.itemList = ui.List<ChargeItem>("Prefabs/UI/ChargeItem", 3, {.gap = 17});
                });
                window.vipDescWindow = VipDescWindow::Build(ui, Width, PageHeight);
            });
        });
        ui.At(8, -259, [&] {
            ui.Card({.width = Width, .height = 134, .padding = 24}, [&] {
                // The padding of 24 on both sides leaves 1000 by 86 of the card.
                ui.Row({.width = Width - 48, .height = 86, .gap = 16}, [&] {
                    window.currentVipLevelLb = ui.Label(42, 150, Theme::Cost);
                    ui.Column({.width = 578, .gap = 12}, [&] {
                        ui.Row({.gap = 14}, [&] {
                            window.progressBar = ui.Bar(390, 20, Theme::Cost);
                            window.progressLb = ui.Label(24, 172, Theme::SecondaryText);
                        });
                        ui.Row({.height = 36, .gap = 10}, [&] {
                            // These two texts are placeholders until UpdateDisplay fills them.
                            window.tipLb = ui.Text("再充值", 28);
                            window.nextVipLevelLb = ui.Text("VIP", 28, Theme::Cost);
                        });
                    });
                    ui.Space();
                    window.switchPageBtn = ui.Button(TextManger::VipBtnText, 224, 82, Style::Dark);
                    window.switchPageBtn->Get<Button>()->label->fontSize = 34;
                    ui.Name("vipPageBtn");
                });
            });
        });
    });
});
