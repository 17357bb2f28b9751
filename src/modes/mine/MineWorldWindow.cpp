/*
 * Shows the mine world as a cross-section of the earth, in which a city's ore reaches from its
 * lowest to its highest lord level. Show first asks for the player's mines and opens the window
 * when the reply is there; UpdateDisplay then places the lamp at the lord's level and gives each
 * city to the item at its position. A tap on an item opens the city window or explains why the
 * lord can't enter. Closing the city window requests the data again. The template at the end
 * builds the widgets and connects the windows for cities, reports and yields.
 */
#include "modes/mine/MineWorldWindow.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/modes/MineConfig.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "modes/mine/MineCityWindow.h"
#include "modes/mine/MineMailWindows.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/scenery/MineStore.h"
#include "modes/mine/scenery/OreBody.h"
#include "modes/mine/scenery/Rock.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// --- One city

// A lord who has outgrown a city can enter it as long as he holds a mine there.
static bool IsLevelAllowed(const MineCityInfo& city) {
    return city.anyUserMine || city.LvEnough(UserInfo::lordInfo->level);
}

void MineCityItem::Init(MineCityWindow& cityWindow) {
    m_cityWindow = &cityWindow;
    // Town, ore and arrow all lead to the same action, so the whole column reacts to a tap.
    for (GameObject* part : {townObj, oreTapArea->gameObject, arrow->gameObject})
        OnClick(part, {this, &MineCityItem::ClickItem});
    // Both stay hidden until Show gets a city with a config, so a position without a city remains
    // empty. The ore body isn't a child of the item and has to be switched separately.
    gameObject->SetActive(false);
    oreBody->gameObject->SetActive(false);
}

void MineCityItem::Show(const std::shared_ptr<MineCityInfo>& city) {
    if (!city || !city->config) return;
    m_city = city;
    const MineCityConfig& config = *city->config;
    const bool isNeutral = config.type == CityType::Neutral;
    // Gang cities never count as open here, whatever the lord's level.
    const bool canEnter = isNeutral && IsLevelAllowed(*city);
    oreBody->minLordLevel = config.lvLimitLow;
    oreBody->maxLordLevel = config.lvLimitHigh;
    oreBody->isOpenToPlayer = canEnter;
    // Lower levels lie higher up, so the lowest level gives the upper end. If the two ends are at
    // 100 and -60, the tap area becomes 160 high with its centre at 20.
    const float top = OreBody::LevelToY(oreBody->minLordLevel), bottom = OreBody::LevelToY(oreBody->maxLordLevel);
    oreTapArea->size = {oreBody->size.x, top - bottom};
    oreTapArea->gameObject->localPosition.y = (top + bottom) / 2;
    icon->rank = config.positionIndex;
    icon->isGangTown = !isNeutral;
    gangFlag->gameObject->SetActive(!isNeutral);
    nameLb->text = config.name;
    lordLevelRangeLb->text = std::to_string(config.lvLimitLow) + "~" + std::to_string(config.lvLimitHigh);
    lordLevelRangeLb->color = canEnter ? canIntoCol : noIntoCol;
    arrow->gameObject->SetActive(city->anyUserMine);
    arrow->name = UserInfo::UserIcon;
    // A lord who still holds a mine in a city he has outgrown is beyond its range. Clamping keeps
    // the arrow at the ore: level 70 in a city for 30 to 50 is drawn at 50.
    const int depth = std::clamp(UserInfo::lordInfo->level, config.lvLimitLow, config.lvLimitHigh);
    arrow->gameObject->localPosition.y = OreBody::LevelToY(depth) - 30;
    gameObject->SetActive(true);
    oreBody->gameObject->SetActive(true);
}

void MineCityItem::ClickItem() {
    if (!m_city || !m_city->config) return;
    // The level is checked before the city's type, so a lord outside the range of a gang city
    // reads about his level and not about the gang.
    if (!IsLevelAllowed(*m_city)) {
        const bool isTooHigh = UserInfo::lordInfo->level > m_city->config->lvLimitHigh;
        SimpleTip::ShowTip(isTooHigh ? "主公等级过高,无法进入该城市！" : TextManger::CantIntoCityLvNotEnough);
    } else if (m_city->config->type == CityType::Gang) {
        SimpleTip::ShowTip(TextManger::CantIntoCityLvNotGang);
    } else {
        // Remembered so that ReopenCity can return to this city later.
        GameManager::m_instance->choosedCity = m_city;
        // Opens the first page with one of the player's mines, or page 1 if he has none here.
        m_cityWindow->Show(m_city, m_city->anyUserMine ? m_city->minUserMinePage : 1);
    }
}

// --- The window with all cities

void MineWorldWindow::Init() {
    SetRule(TextConfigType::MineRule);
    // The windows must be initialised before the buttons and items below can open them.
    battleMailWindow->Init();
    rewardMailWindow->Init();
    mineCityWindow->Init();
    OnClick(battleMailBtn, {this, [this] { battleMailWindow->Show(); }});
    OnClick(rewardMailBtn, {this, [this] { rewardMailWindow->Show(); }});
    for (MineCityItem* item : itemList) item->Init(*mineCityWindow);
    mineCityWindow->OnCloseAction.Add({this, &MineWorldWindow::RequestData});  // he may hold other mines now
    FullScreenWindow::Init();
}

void MineWorldWindow::Show() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::MineWorld)) return;
    // The window doesn't open yet: OnRefreshInfo does that once the reply has arrived, so that the
    // cities are shown with the player's current mines.
    MineWorldInfo::Instance().GetUserMineBrief(UntilHidden(&MineWorldWindow::OnRefreshInfo));
    NotifyGuides();
}

void MineWorldWindow::RequestData() {
    // Sends the same request as Show, but the reply only refreshes the display.
    MineWorldInfo::Instance().GetUserMineBrief(UntilHidden(&MineWorldWindow::UpdateDisplay));
}

void MineWorldWindow::Hide() {
    // The three windows were opened from here, so they are closed together with this one.
    battleMailWindow->Hide();
    rewardMailWindow->Hide();
    mineCityWindow->Hide();
    FullScreenWindow::Hide();
}

void MineWorldWindow::ReopenCity() {
    // Show waits for a reply, while the city window is opened right away with the remembered city
    // and page.
    Show();
    mineCityWindow->Show(GameManager::m_instance->choosedCity, GameManager::m_instance->curChoosedPage);
}

void MineWorldWindow::OnRefreshInfo() {
    // Calls the base class explicitly. This class's own Show would send the request again and end
    // up here once more.
    FullScreenWindow::Show();
}

void MineWorldWindow::UpdateDisplay() {
    lamp->level = UserInfo::lordInfo->level;
    lordLvLb->text = std::to_string(UserInfo::lordInfo->level) + "级";
    // Moves the parent, which is the label's dark background, so that both follow the lamp
    // together.
    lordLvLb->gameObject->Parent()->localPosition.y = OreBody::LevelToY(lamp->level) - 54;
    for (const auto& [id, city] : MineWorldInfo::Instance().cityMap) {
        // Positions count from 1, so position 3 belongs to itemList[2]. A city without a config
        // gets 0 and is skipped, as is any position beyond the list.
        const int positionIndex = city->config ? city->config->positionIndex : 0;
        if (positionIndex >= 1 && positionIndex <= std::ssize(itemList))
            itemList[static_cast<size_t>(positionIndex - 1)]->Show(city);
    }
}

// --- Widget template of this window

static MineCityItem* BuildCity(Layout& ui, OreBody* ore) {
    MineCityItem* item = nullptr;
    ui.Stack(158, 700, [&] {
        item = ui.Here()->Add<MineCityItem>();
        // The ore body was created earlier, on a layer below the shadow, and is only linked to the
        // item here.
        item->oreBody = ore;
        // Has no useful size yet; MineCityItem::Show fits it to the city's range of levels.
        item->oreTapArea = GameObject::CreateWith<Widget>("vein", ui.Here());
        ui.At(0, 179, [&] {
            item->townObj = ui.Stack(158, 134, [&] {
                ui.At(0, 12, [&] { item->icon = ui.Add<Town>(150, 110); });
                ui.At(66, 53, [&] { item->gangFlag = ui.Flag("帮", 78, Ink::Indigo); });
                ui.At(0, -19, [&] {
                    ui.Lacquer({.height = 40, .padding = 10},
                               [&] { item->nameLb = ui.CenteredLabel(26, 56, Color::Bytes(250, 226, 168)); });
                });
                ui.At(0, -53, [&] {
                    ui.Background(Skin::Note, {.height = 28, .padding = 8},
                                  [&] { item->lordLevelRangeLb = ui.CenteredLabel(18, 62); });
                });
            });
        });
        // Only the horizontal position is final. MineCityItem::Show sets the height according to
        // the lord's level.
        ui.At(42, 0, [&] { item->arrow = ui.IgnoreLayout(ui.Piece(62)); });
    });
    return item;
}

static const Template<MineWorldWindow> mineWorldWindow("Prefabs/UI/MineWorldWindow", [](MineWorldWindow& window,
                                                                                        Layout& ui) {
    constexpr int CityCount = 7;
    // Seven columns from -462 to -462 + 6 * 166 = 534. Ore bodies and towns use the same formula,
    // so each town stands above its own ore.
    constexpr float First = -462, Step = 166;
    ui.FullScreen(window, [&] {
        ui.At(0, 0, [&] { ui.Add<EarthCrossSection>(Screen::Full, Screen::Full); });
        ui.At(0, 0, [&] { window.lamp = ui.Add<LampLight>(Screen::Full, Screen::Full); });
        std::array<OreBody*, CityCount> oreBodies{};
        for (size_t i = 0; i < CityCount; ++i)
            ui.At(First + Step * static_cast<float>(i), 0, [&] { oreBodies[i] = ui.Add<OreBody>(120, Screen::Full); });
        // Lies between the ore bodies and the cities, so it darkens the ore but not the towns and
        // their labels. It needs the lamp, which therefore has to exist already.
        ui.At(0, 0, [&] { ui.Add<DepthShadow>(Screen::Full, Screen::Full)->lamp = window.lamp; });
        for (size_t i = 0; i < CityCount; ++i)
            ui.At(First + Step * static_cast<float>(i), 0,
                  [&] { window.itemList.push_back(BuildCity(ui, oreBodies[i])); });
        ui.At(-580, 0, [&] {
            ui.IgnoreLayout(ui.Background(Skin::Note, {.height = 30, .padding = 8},
                                          [&] { window.lordLvLb = ui.CenteredLabel(20, 56, Ink::Light); }));
        });

        // The buttons for yields and reports are right of the column in which the lamp hangs, since the lamp may be at
        // any height.
        ui.At(-340, -244, [&] { ui.Add<StoreRoom>(360, 200); });
        ui.At(-410, -252, [&] {
            window.rewardMailBtn = ui.Stack(124, 90, [&] {
                ui.At(0, 0, [&] { ui.Add<OreBasket>(136, 100)->isGlowing = true; });
                ui.At(0, -60,
                      [&] { ui.Background(Skin::Note, {.height = 30, .padding = 10}, [&] { ui.Text("矿产", 20); }); });
            });
            window.rewardMailBtn->name = "mineRewardBtn";
            // Shows the red dot whose count is defined in MineWorldInfo.cpp, here the number of
            // unclaimed yields.
            NotifyEntity::Add(ui, window.rewardMailBtn, NotifyType::UnreadMineRewardMail);
        });
        ui.At(-262, -252, [&] {
            window.battleMailBtn = ui.Stack(84, 100, [&] {
                ui.At(0, 6, [&] { ui.Add<BattleReportsIcon>(90, 110); });
                ui.At(0, -60,
                      [&] { ui.Background(Skin::Note, {.height = 30, .padding = 10}, [&] { ui.Text("战报", 20); }); });
            });
            window.battleMailBtn->name = "mineReportBtn";
            NotifyEntity::Add(ui, window.battleMailBtn, NotifyType::UnreadMineBattleMail);
        });

        ui.AtEdge(Align::Start, Align::Start, -520, 298, [&] { ui.Text("矿山", 62, Ink::Black); });
        ui.AtEdge(Align::Start, Align::Start, -428, 288,
                  [&] { window.GeneralRuleBtn = ui.Button("?", 36, 36, Style::Plain); });
        ui.CornerButtons(window.closeBtn);
    });
    // These are windows with templates of their own, outside this window's full-screen layout.
    // Init relies on all three being set.
    window.mineCityWindow = ui.Use<MineCityWindow>("Prefabs/UI/MineCityWindow");
    window.battleMailWindow = ui.Use<MineBattleMailWindow>("Prefabs/UI/MineBattleMailWindow");
    window.rewardMailWindow = ui.Use<MineRewardMailWindow>("Prefabs/UI/MineRewardMailWindow");
});
