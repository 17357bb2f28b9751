/*
 * Shows the weapon or boss battles that the server lists for today as panels and leads from a
 * panel to a fight or a sweep. Show requests the list, OnBattlesLoaded stores its ids and the
 * attempts left, and UpdateDisplay turns the ids into panels. A click on a panel remembers the
 * battle and opens the difficulty window, whose handlers return here for the checks before the
 * lineup or the sweep. The attempts are shared by the panels, and each change is passed on to the
 * difficulty window.
 */
#include "modes/special/SpecialBattleWindow.h"

#include <algorithm>
#include <array>

#include "app/texts/TextManger.h"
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
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"
#include "player/lineup/ZhenRongWindow.h"

// --- One battle on its panel

// The rewards of the hardest difficulty that the lord's level unlocks, or of the easiest one.
static std::vector<int> GetAwardsForLordLevel(const SpecialBattleConfig& config) {
    // Relies on the map running from easy to hard, because the last match wins. With required
    // levels 20, 40 and 60, a lord of level 45 gets the battle for 40. At level 10 the first
    // battle found, the one for 20, remains.
    const BattleConfig* hardestBattle = nullptr;
    for (const auto& [difficulty, battleId] : config.difficultyIdMap) {
        const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(battleId);
        if (battle && (!hardestBattle || battle->lvRequire <= UserInfo::lordInfo->level)) hardestBattle = battle;
    }
    std::vector<int> awards = config.awardIdList;
    if (hardestBattle) {
        // Keeps the order of awardIdList and drops what this battle doesn't yield. If no battle
        // was found, the full list stays.
        std::erase_if(awards, [&](int id) { return std::ranges::count(hardestBattle->dropItemList, id) == 0; });
    }
    return awards;
}

void SpecialBattleItem::Show(const SpecialBattleConfig& config, BattleType type, int index) {
    // Only pointers are kept, so the config and the scenery must outlive the panel's use of them.
    m_config = &config;
    m_scenery = &Scenery::FindScenery(config.bgTex);
    m_enemySignText = Skin::SealOf(config.icon).text;
    // Panel 0 is dark on its right and panel 1 on its left, so the two meet in a dark fold; panels
    // 1 and 2 meet in a light one.
    m_isShadowOnRight = index % 2 == 0;
    gameObject->name = "SpecialBattleItem" + std::to_string(config.typeId);

    descLb->text = VerticalText::PhrasesInColumns(config.desc);
    descLb->sealText = type == BattleType::BossBattle ? TextManger::BossBattle : TextManger::WeaponBattle;
    // On a long phone, the outermost units may be covered by the camera: the text keeps out of them.
    const float margin = 16 + Screen::HalfSize().x - Screen::MinSize.x / 2 - Screen::ExtraEdgeDistance().x;
    // Aligns the right edge of the text with the margin, which is 16 on a screen of minimum width
    // without extra edge distance. The text must be set before this line, as its measured width is
    // needed.
    descLb->gameObject->Parent()->localPosition.x = size.x / 2 - margin - descLb->TextSize().x / 2;
    awardList->SetAvailableSize({size.x - 26, awardList->size.y});
    awardList->Show(GetAwardsForLordLevel(config),
                    [](BattleAwardItem& item, int id) { item.Show(ConfigManager::itemData.GetConfigByID(id)); });
}

void SpecialBattleItem::DrawGuard(Painter& painter) const {
    constexpr float GuardRadius = 66;
    const Ink::Disc piece{
        .material = Ink::DiscMaterial::Lacquer, .signColor = Scenery::Sign, .sideOffset = {0.13f, -0.07f}};
    painter.Push({m_scenery->guardSide * 96, -198});
    // A flat shadow that fades outwards. The disc is then raised by 0.92 of its radius, about 61
    // units, so its lower edge reaches just below the shadow's centre and it seems to stand on the
    // ground.
    painter.Ellipse({0, 0}, {GuardRadius * 1.3f, GuardRadius * 0.24f}, Color::Bytes(0, 0, 0, 190),
                    Color::Bytes(0, 0, 0, 0));
    painter.Push({0, GuardRadius * 0.92f});
    Ink::DrawDisc(painter, piece, GuardRadius, m_enemySignText);
    painter.Pop();
    painter.Pop();
}

void SpecialBattleItem::Draw(Painter& painter) {
    if (!m_scenery) return;
    const Scenery::View view{.width = size.x, .horizonY = -150, .time = Time::IdleAnimationTime()};
    // Keeps the scenery inside this panel, so that it doesn't spill over the neighbours.
    painter.PushClip({0, 0}, size);
    m_scenery->background(painter, view);
    if (m_scenery->reward) {
        // The reward and its guard stand in front of the foreground. In the other branch the
        // eclipse is drawn first, so that the foreground can cover it.
        m_scenery->foreground(painter, view);
        m_scenery->reward(painter, view);
        DrawGuard(painter);
    } else {
        // On a narrow panel the enemy is smaller, so that the text fits.
        const float scale = std::min({1.5f, 0.5f + size.x / 640, size.x / 320});
        // The scale is 0.5 on a panel 160 wide, 1 at 320, and stays at 1.5 from 640 upwards.
        // Position and radius use the same factor.
        Scenery::DrawEclipse(painter, {-34 * scale, 96}, 90 * scale, m_enemySignText, m_scenery->fire, view.time);
        m_scenery->foreground(painter, view);
    }
    // Alternating shades make the panels look folded.
    const float half = size.x / 2, shadowX = m_isShadowOnRight ? half : -half,
                lightX = m_isShadowOnRight ? half - 100 : 100 - half;
    const Color dark = Color::Bytes(0, 0, 0, 110), clear = dark.WithAlpha(0);
    const float halfHeight = size.y / 2;
    // The colours match the corners by index: two dark ones on the panel's edge, then two clear
    // ones 100 units further in.
    painter.Fan(
        std::array<glm::vec2, 4>{
            {{shadowX, -halfHeight}, {shadowX, halfHeight}, {lightX, halfHeight}, {lightX, -halfHeight}}},
        std::array{dark, dark, clear, clear});
    // The clip ends before the frame is drawn, because the bars are centred on the edges and half
    // of each lies outside the panel.
    painter.PopClip();
    for (const float edge : {-half, half}) {
        painter.Box({edge, 0}, {10, size.y}, 0, Ink::Night);
        for (const float line : {-4.0f, 4.0f})
            painter.Box({edge + line, 0}, {1.4f, size.y}, 0, Ink::Gold.WithAlpha(0.8f));
    }
}

// --- The window with today's battles

void SpecialBattleWindow::Init() {
    OnClick(weaponShopBtn, {this, [] { ShopView::Open(ShopType::WeaponShop); }});
    FullScreenWindow::Init();
}

void SpecialBattleWindow::Show(BattleType type) {
    const bool isBoss = type == BattleType::BossBattle;
    const FeatureType feature = isBoss ? FeatureType::BossBattle : FeatureType::WeaponBattle;
    // If the feature is locked, the window stays as it was.
    if (!NewFeatureOpenManager::CheckFeatureOpen(feature)) return;
    // Hide also forgets the chosen battle, so the new list isn't compared with a choice of the
    // previous type. The type must be set before RequestData, which sends it. The window appears
    // again only when the reply arrives.
    Hide();
    curChooseType = type;
    RequestData();
}

void SpecialBattleWindow::RequestData() {
    Net::Send(ActionType::BossBattleInfo, UntilHidden(&SpecialBattleWindow::OnBattlesLoaded),
              ActionParam().Short("battleType", static_cast<int>(curChooseType)));
}

void SpecialBattleWindow::Hide() {
    curChooseBattle = nullptr;
    FullScreenWindow::Hide();
}

void SpecialBattleWindow::OnBattlesLoaded(ActionResult* result) {
    ShowAttemptsLeft(result->Short("leftCnt"));
    bossTypeList.clear();
    for (const ActionResult& battle : result->List("Children_1"))
        bossTypeList.push_back(battle.Short("specialBattleTypeId"));
    // The list can be loaded again while a battle is chosen. This check needs the new ids, so it
    // comes after the loop.
    if (curChooseBattle && std::ranges::count(bossTypeList, curChooseBattle->typeId) == 0) CloseChosenBattle();
    const bool isBoss = curChooseType == BattleType::BossBattle;
    SetRule(isBoss ? TextConfigType::BossBattleRule : TextConfigType::WeaponRule);
    weaponShopBtn->SetActive(!isBoss);
    // The base version only displays the window. The overload with a type would hide it and send
    // another request.
    FullScreenWindow::Show();
    NotifyGuides();
}

// Called when the battle isn't open any more, on a new day: closes its difficulties and the lineup for it.
void SpecialBattleWindow::CloseChosenBattle() {
    curChooseBattle = nullptr;
    MainCityManager::Window<DiffcultyChooseWindow>()->Hide();
    MainCityManager::Window<ZhenRongView>()->Hide();
}

void SpecialBattleWindow::UpdateDisplay() {
    const auto& table =
        curChooseType == BattleType::BossBattle ? ConfigManager::bossBattleConfig : ConfigManager::weaponBattleConfig;
    std::vector<const SpecialBattleConfig*> battles;
    // Ids without an entry in the table are left out, so there can be fewer panels than ids.
    for (const int typeId : bossTypeList)
        if (const SpecialBattleConfig* config = table.GetConfigByID(typeId)) battles.push_back(config);
    constexpr float MaxVisiblePanels = 5.5f;  // a half-visible panel at the edge shows that the list scrolls
    // Three battles fill a third of the screen each. Five still fit exactly; from six on, each
    // panel takes 1/5.5 of the width and the rest scrolls. The lower bound avoids a division by
    // zero for an empty list.
    itemList->cellSize.x = Screen::Size().x / std::clamp(static_cast<float>(battles.size()), 1.0f, MaxVisiblePanels);
    itemList->Show(battles, [&](SpecialBattleItem& item, const SpecialBattleConfig* config, int index) {
        item.Show(*config, curChooseType, index);
        OnClick(item.gameObject, {this, [this, config] { OnChooseBattle(config); }});
    });
}

void SpecialBattleWindow::OnChooseBattle(const SpecialBattleConfig* config) {
    // The difficulty window reports only a difficulty, so the battle it belongs to is remembered
    // here.
    curChooseBattle = config;
    MainCityManager::Open<DiffcultyChooseWindow>(
        *config, leftCnt, Handler<BattleDiffculty>{this, &SpecialBattleWindow::OnChooseDiffculty},
        Handler<const BattleConfig*>{this, &SpecialBattleWindow::SweepBattle});
}

void SpecialBattleWindow::OnChooseDiffculty(BattleDiffculty diffculty) {
    // Hide and CloseChosenBattle clear the choice, and without it there is no battle to look up.
    if (!curChooseBattle) return;
    const int* battleId = curChooseBattle->difficultyIdMap.Find(diffculty);
    const BattleConfig* battle = battleId ? ConfigManager::battleConfig.GetConfigByID(*battleId) : nullptr;
    if (!battle) return;
    // Difficulties above the lord's level can be clicked too, so the level is checked here, along
    // with the attempts and the strength cost.
    const bool canFight = Requirements()
                              .Rule(UserInfo::lordInfo->level >= battle->lvRequire,
                                    TextManger::UserLevelNotEnough + std::to_string(battle->lvRequire))
                              .Time(leftCnt > 0, TextManger::NotEnoughBattleCnt)
                              .Strength(curChooseBattle->strengthCost)
                              .Check();
    if (!canFight) return;
    curChooseBattleId = *battleId;
    ZhenRongWindow::Show(battle);
}

void SpecialBattleWindow::SweepBattle(const BattleConfig* battle) {
    // The sweep button appears only once the battle's sweep level is reached, so just the attempts
    // are added here. Afterwards OnSwipeEnd lowers the count by one locally, for example from 3 to
    // 2, without loading the list again.
    SwipeResultWindow::SweepOnce(battle, Requirements().Time(leftCnt > 0, TextManger::NotEnoughBattleCnt),
                                 UntilHidden(&SpecialBattleWindow::OnSwipeEnd));
}

void SpecialBattleWindow::ShowAttemptsLeft(int count) {
    leftCnt = count;
    // Also refreshes the tickets and the sweep buttons there, so both windows show the same count.
    if (auto* window = MainCityManager::Window<DiffcultyChooseWindow>()) window->OnSwipeEnd(leftCnt);
}

// --- Widget templates of this window

static const Template<SpecialBattleItem> specialBattleItem("Prefabs/UI/SpecialBattleItem", [](SpecialBattleItem& item,
                                                                                              Layout& ui) {
    // Just a starting width: UpdateDisplay sets the cell width by the number of battles, and Show
    // places the text and awards by the panel's actual size.
    constexpr float Width = Screen::MinSize.x / 4;
    ui.Size(Width, Screen::Full);
    ui.At(0, 60, [&] { item.descLb = ui.VerticalText(24, 390, Theme::TextOnDark); });
    ui.At(0, -282, [&] {
        item.awardList = Repeater<BattleAwardItem>::Make(
            ui, "Prefabs/UI/BattleAwardItem", {.width = Width, .height = 62, .gap = 14, .align = Align::Middle});
    });
});

static const Template<SpecialBattleWindow> specialBattleWindow(
    "Prefabs/UI/SpecialBattleWindow", [](SpecialBattleWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            ui.Scroll({.width = Screen::Full, .height = Screen::Full}, [&] {
                  // Without a gap, the frame bars of neighbouring panels fall on the same line and
                  // look like one hinge.
                  window.itemList = Repeater<SpecialBattleItem>::Make(ui, "Prefabs/UI/SpecialBattleItem", {.gap = 0});
              })->isHorizontal = true;
            ui.Pin(
                Align::End, Align::End,
                [&] {
                    window.weaponShopBtn = ui.SealButton("商", "商店");
                    window.weaponShopBtn->name = "tieJiangPuBtn";
                },
                24);
            ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
        });
    });
