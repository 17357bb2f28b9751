#include "modes/special/SpecialBattleWindow.h"

#include <algorithm>
#include <array>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/shops/ShopView.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "modes/chapters/SwipeResultWindow.h"
#include "modes/special/DiffcultyChooseWindow.h"
#include "net/Net.h"
#include "platform/scene/Time.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongWindow.h"

// --- One battle on its panel

void SpecialBattleItem::Show(const SpecialBattleConfig& config, BattleType type, int place) {
    m_config = &config;
    m_scenery = &Scenery::Find(config.bgTex);
    m_sign = Skin::SealOf(config.icon).text;
    m_foldsLeft = place % 2 == 0;
    gameObject->name = "SpecialBattleItem" + std::to_string(config.typeId);

    descLb->text = VerticalText::Phrases(config.desc);
    descLb->seal = type == BattleType::BossBattle ? TextManger::BossBattle : TextManger::WeaponBattle;
    // On a long phone, the outermost units may be covered by the camera: the text keeps out of them.
    const float margin = 16 + Screen::Half().x - Screen::Smallest.x / 2 - Screen::Outward().x;
    descLb->gameObject->Parent()->localPosition.x = size.x / 2 - margin - descLb->PrintedSize().x / 2;
    awardList->SetRoom({size.x - 26, awardList->size.y});
    awardList->Show(config.awardIdList,
                    [](BattleAwardItem& item, int id) { item.Show(ConfigManager::itemData.GetConfigByID(id)); });
}

void SpecialBattleItem::DrawGuard(Painter& painter) const {
    constexpr float Radius = 66;
    const Ink::Disc piece{.wood = Ink::Wood::Lacquer, .sign = Scenery::Sign, .edge = {0.13f, -0.07f}};
    painter.Push({m_scenery->guardSide * 96, -198});
    painter.Ellipse({0, 0}, {Radius * 1.3f, Radius * 0.24f}, Color::Bytes(0, 0, 0, 190), Color::Bytes(0, 0, 0, 0));
    painter.Push({0, Radius * 0.92f});
    Ink::DrawDisc(painter, piece, Radius, m_sign);
    painter.Pop();
    painter.Pop();
}

void SpecialBattleItem::Draw(Painter& painter) {
    if (!m_scenery) return;
    const Scenery::View view{.width = size.x, .horizon = -150, .time = Time::IdleTime()};
    painter.PushClip({0, 0}, size);
    m_scenery->air(painter, view);
    if (m_scenery->prize) {
        m_scenery->land(painter, view);
        m_scenery->prize(painter, view);
        DrawGuard(painter);
    } else {
        // On a narrow panel the enemy is smaller, so that the text fits.
        const float scale = std::min({1.5f, 0.5f + size.x / 640, size.x / 320});
        Scenery::DrawEclipse(painter, {-34 * scale, 96}, 90 * scale, m_sign, m_scenery->fire, view.time);
        m_scenery->land(painter, view);
    }
    // Alternating shades make the panels look folded.
    const float half = size.x / 2, fold = m_foldsLeft ? half : -half, light = m_foldsLeft ? half - 100 : 100 - half;
    const Color dark = Color::Bytes(0, 0, 0, 110), clear = dark.WithAlpha(0);
    const float high = size.y / 2;
    painter.Fan(std::array<glm::vec2, 4>{{{fold, -high}, {fold, high}, {light, high}, {light, -high}}},
                std::array{dark, dark, clear, clear});
    painter.PopClip();
    for (const float edge : {-half, half}) {
        painter.Box({edge, 0}, {10, size.y}, 0, Ink::Night);
        for (const float line : {-4.0f, 4.0f})
            painter.Box({edge + line, 0}, {1.4f, size.y}, 0, Ink::Gold.WithAlpha(0.8f));
    }
}

// --- The window with today's battles

void SpecialBattleWindow::Init() {
    OnClick(tieJiangPuBtn, {this, [](GameObject*) { ShopView::Open(ShopType::WeaponShop); }});
    FullScreenWindow::Init();
}

void SpecialBattleWindow::Show(BattleType type) {
    const bool isBoss = type == BattleType::BossBattle;
    const FeatureType feature = isBoss ? FeatureType::BossBattle : FeatureType::WeaponBattle;
    if (!NewFeatureOpenManager::CheckOpen(feature)) return;
    Hide();
    curChooseType = type;
    FetchAnew();
}

void SpecialBattleWindow::FetchAnew() {
    Net::Send(ActionType::BossBattleInfo, UntilHidden(&SpecialBattleWindow::OnInfo),
              ActionParam().Short("battleType", static_cast<int>(curChooseType)));
}

void SpecialBattleWindow::Hide() {
    curChooseBattle = nullptr;
    FullScreenWindow::Hide();
}

void SpecialBattleWindow::OnInfo(ActionResult* result) {
    ShowLeftCnt(result->Short("leftCnt"));
    bossTypeList.clear();
    for (const ActionResult& battle : result->List("Children_1"))
        bossTypeList.push_back(battle.Short("specialBattleTypeId"));
    const bool isBoss = curChooseType == BattleType::BossBattle;
    SetRule(isBoss ? TextConfigType::BossBattleRule : TextConfigType::WeaponRule);
    tieJiangPuBtn->SetActive(!isBoss);
    FullScreenWindow::Show();
    TellGuides();
}

void SpecialBattleWindow::UpdateDisplay() {
    const auto& table =
        curChooseType == BattleType::BossBattle ? ConfigManager::bossBattleConfig : ConfigManager::weaponBattleConfig;
    std::vector<const SpecialBattleConfig*> battles;
    for (const int typeId : bossTypeList)
        if (const SpecialBattleConfig* config = table.GetConfigByID(typeId)) battles.push_back(config);
    constexpr float MostInSight = 5.5f;  // a half-visible panel at the edge shows that the list scrolls
    itemList->cell.x = Screen::Size().x / std::clamp(static_cast<float>(battles.size()), 1.0f, MostInSight);
    itemList->Show(battles, [&](SpecialBattleItem& item, const SpecialBattleConfig* config, int place) {
        item.Show(*config, curChooseType, place);
        OnClick(item.gameObject, {this, [this, config](GameObject*) { OnChooseBattle(config); }});
    });
}

void SpecialBattleWindow::OnChooseBattle(const SpecialBattleConfig* config) {
    curChooseBattle = config;
    MainCityManager::Open<DiffcultyChooseWindow>(
        *config, leftCnt, Handler<BattleDiffculty>{this, &SpecialBattleWindow::OnChooseDiffculty},
        Handler<const BattleConfig*>{this, &SpecialBattleWindow::OnSwipe});
}

void SpecialBattleWindow::OnChooseDiffculty(BattleDiffculty diffculty) {
    if (!curChooseBattle) return;
    if (leftCnt <= 0) {
        SimpleTip::ShowTip(TextManger::NotEnoughBattleCnt);
    } else if (!UserInfo::strength->Enough(curChooseBattle->strengthCost)) {
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength);
    } else {
        const int* battleId = curChooseBattle->difficultyIdMap.Find(diffculty);
        curChooseBattleId = battleId ? *battleId : 0;
        ZhenRongWindow::Show(ConfigManager::battleConfig.GetConfigByID(curChooseBattleId));
    }
}

void SpecialBattleWindow::OnSwipe(const BattleConfig* battle) {
    SwipeResultWindow::SweepOnce(battle, UntilHidden(&SpecialBattleWindow::OnSwipeEnd));
}

void SpecialBattleWindow::ShowLeftCnt(int count) {
    leftCnt = count;
    if (auto* window = MainCityManager::Window<DiffcultyChooseWindow>()) window->OnSwipeEnd(leftCnt);
}

// --- Widget templates of this window

static const Template<SpecialBattleItem> specialBattleItem("Prefabs/UI/SpecialBattleItem", [](SpecialBattleItem& item,
                                                                                              Layout& ui) {
    constexpr float Width = Screen::Smallest.x / 4;
    ui.Size(Width, Screen::Full);
    ui.At(0, 60, [&] { item.descLb = ui.VerticalText(24, 390, Theme::OnDark); });
    ui.At(0, -282, [&] {
        item.awardList = Repeater<BattleAwardItem>::Make(
            ui, "Prefabs/UI/BattleAwardItem", {.width = Width, .height = 62, .gap = 14, .align = Align::Middle});
    });
});

static const Template<SpecialBattleWindow> specialBattleWindow(
    "Prefabs/UI/SpecialBattleWindow", [](SpecialBattleWindow& window, Layout& ui) {
        ui.Screen(window, [&] {
            ui.Scroll({.width = Screen::Full, .height = Screen::Full}, [&] {
                  window.itemList = Repeater<SpecialBattleItem>::Make(ui, "Prefabs/UI/SpecialBattleItem", {.gap = 0});
              })->horizontal = true;
            ui.Pin(
                Align::Start, Align::Start,
                [&] {
                    window.tieJiangPuBtn = ui.SpriteButton(190, 60, Skin::Lacquer);
                    ui.Name("tieJiangPuBtn");
                    ui.On(window.tieJiangPuBtn, 0, 0, [&] {
                        ui.Text(TextManger::GetShopTitle(ShopType::WeaponShop), 32, Color::Bytes(252, 228, 170));
                    });
                },
                24);
            ui.Corner(window.GeneralRuleBtn, window.closeBtn);
        });
    });
