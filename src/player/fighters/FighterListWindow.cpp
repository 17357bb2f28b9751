/*
 * Fills the hero list and keeps it current while game data changes. A tab choice reaches
 * OnChooseTag, which sets the position filter and calls ShowHeroes to filter, sort and lay out the
 * heroes of UserInfo::allFighterMap; FighterInfoItem::Show then draws a hero's row. Change events
 * for gear, items or hero data only refresh the rows in place, while a new hero goes through
 * UpdateDisplay so that the order is worked out again. The two templates at the end build the
 * widgets and set the pointers which the methods use.
 */
#include "player/fighters/FighterListWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/NotifyManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/lottery/SoulStoneWindow.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterBriefItem.h"
#include "player/fighters/FighterDetailWindow.h"
#include "player/fighters/HeroRing.h"
#include "player/fighters/SoulStoneProgressBar.h"

// Text colour on a black background, for heroes who aren't owned.
static constexpr Color UnavailableColor = Color::Bytes(178, 166, 148);

// States other than these two, such as NotReachLevel, leave the arc empty, so the ring marks only
// gear that is worn or can be put on now.
static EquipRing::ArcState ArcStateOf(const EquipSlotInfo& slot) {
    switch (slot.slotState) {
        case EquipSlotState::HaveGear: return EquipRing::ArcState::Ready;
        case EquipSlotState::Equipped: return EquipRing::ArcState::Worn;
        default: return EquipRing::ArcState::Empty;
    }
}

void FighterInfoItem::OnCreate() {
    OnClick(gameObject, {this, &FighterInfoItem::Click});
}

void FighterInfoItem::Show(const Fighter& fighter) {
    m_info = fighter;
    const FighterConfig& config = *fighter->configInfo;
    gameObject->name = "FighterInfoItem" + std::to_string(config.typeId);  // tutorial steps find the item by this name
    // A hero who isn't owned is drawn with stage 1, whatever his stage field holds.
    const int stage = fighter->enable ? static_cast<int>(fighter->stage) : 1;
    const bool isSummonable = fighter->IsEnoughStoneToSummon(true);
    nameLb->text = config.name;
    nameLb->color = fighter->enable || isSummonable ? Theme::TextOnDark : UnavailableColor;
    icon->name = config.iconName;
    icon->stage = stage;
    icon->SetAlpha(fighter->enable || isSummonable ? 1 : 0.5f);
    lvLb->gameObject->Parent()->SetActive(fighter->enable);
    lvLb->text = std::to_string(fighter->level) + "级";
    starObj->ShowCurStar(fighter->enable ? fighter->star : config.initStar);
    EliteBorder->SetActive(config.IsElite());
    RareIcon->name = IconData::GetRareIcon(config.rare);
    jobTag->name = IconData::GetJobTag(config.profession);
    notify->ShowNotify(fighter->GetNotifyNum());

    canSummonGlow->enabled = isSummonable;
    equipRing->gameObject->SetActive(fighter->enable);
    soulStoneProgressBar->gameObject->SetActive(!fighter->enable);
    // The number sits below the stars in the item's column, outside the ring object, so hiding the
    // ring doesn't hide it.
    soulStoneProgressBar->numLabel->gameObject->SetActive(!fighter->enable);
    if (!fighter->enable) {
        soulStoneProgressBar->ShowCurProgress(UserInfo::GetItemNum(config.soulStoneID), UserInfo::GetGeneralStoneNum(),
                                              config.soul2Fighter, TextManger::CanSummon);
        soulStoneProgressBar->numLabel->color = isSummonable ? Ink::Light : UnavailableColor;
        soulStoneProgressBar->normalSoulSprite->color = isSummonable ? Ink::Light : Theme::Good;
        soulStoneProgressBar->generalSoulSprite->color = isSummonable ? Ink::Light : soulStoneProgressBar->generalColor;
        return;
    }
    equipRing->color = Color::Mix(Skin::StageColor(stage), Color{}, 0.2f);  // darkened for the black background
    for (size_t i = 0; i < equipRing->arcStates.size(); ++i) {
        // Slots are numbered from 1 in curEquipMap but from 0 in arcStates, so arc 0 shows slot 1.
        // A slot missing from the map counts as empty.
        const auto* slot = fighter->curEquipMap.Find(static_cast<int>(i) + 1);
        equipRing->arcStates[i] = slot ? ArcStateOf(**slot) : EquipRing::ArcState::Empty;
    }
}

void FighterInfoItem::Click() {
    if (!m_info) return;
    if (m_info->enable) {
        MainCityManager::Open<FighterDetailWindow>(m_info, true);
    } else if (const ItemConfig* stone = ConfigManager::itemData.GetConfigByID(m_info->configInfo->soulStoneID)) {
        MainCityManager::Open<SoulStoneWindow>(stone, m_info->configInfo);
    } else {
        SimpleTip::ShowTip("该武将还没有加入");
    }
}

void FighterListWindow::Init() {
    tagMenu->Init({this, &FighterListWindow::OnChooseTag});
    FullScreenWindow::Init();
}

void FighterListWindow::Show() {
    FullScreenWindow::Show();
    Listen(CustomEventType::Change_FighterInfo, &FighterListWindow::OnChange);
    Listen(CustomEventType::EquipSlotState_Change, &FighterListWindow::OnChange);
    Listen(CustomEventType::User_ItemNum_Change, &FighterListWindow::OnChange);
    Listen(CustomEventType::AddNewFighter, &FighterListWindow::OnAddNewFighter);
    NotifyGuides();
}

// The tab and scroll position are read before Show runs, since opening the window may change them.
// ScrollTo has to come last: OnChooseTag jumps to the top when the tab differs from the previous
// one.
void FighterListWindow::Reopen() {
    auto* view = fighters->gameObject->FindInAncestors<ScrollView>();
    const int tab = tagMenu->CurIndex();
    const float scrollPosition = view->Position();
    Show();
    tagMenu->ClickOnIndex(tab);
    view->ScrollTo(scrollPosition);
}

void FighterListWindow::UpdateDisplay() {
    tagMenu->ShowPage();
}

void FighterListWindow::OnChooseTag(int curIndex, int preIndex) {
    // Tab 0 gives position -1 and tab 1 gives 0, so the order of the tab names in the template
    // must match the values of FighterPosition.
    curChoosePosition = static_cast<FighterPosition>(curIndex - 1);
    ShowHeroes();
    // A rebuild on the same tab, for example after a new hero joins, leaves the scroll position
    // alone.
    if (curIndex != preIndex) fighters->ScrollTo(0);
}

void FighterListWindow::ShowHeroes() {
    // Resetting the flag here too keeps OnChange working: if a scheduled redraw never ran, the
    // flag would stay set and later changes would be ignored.
    m_isUpdateScheduled = false;
    std::vector<Fighter> shownHeroes;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        const FighterPosition position = fighter->configInfo->position;
        if (curChoosePosition == FighterPosition::All || curChoosePosition == position) shownHeroes.push_back(fighter);
    }
    // Sort order: heroes who can be summoned, owned heroes by level, then the rest.
    const auto sortKey = [](const Fighter& fighter) {
        // Smaller keys come first: a summonable hero gets the lowest int, an owned one of level 30
        // gets -30 and so stands before one of level 5 with -5, and the rest get 1. Heroes with
        // equal keys keep the order of the map, as the sort is stable.
        if (fighter->enable) return -fighter->level;
        return fighter->IsEnoughStoneToSummon(true) ? std::numeric_limits<int>::min() : 1;
    };
    std::ranges::stable_sort(shownHeroes, {}, sortKey);
    fighters->Show(shownHeroes, &FighterInfoItem::Show);
}

void FighterListWindow::UpdateAllItem() {
    m_isUpdateScheduled = false;
    fighters->Refresh();
}

// A reply can raise many change events: redraw once per frame.
void FighterListWindow::OnChange() {
    // std::exchange sets the flag and returns its old value, so of ten changes in a frame only the
    // first starts a routine. UpdateAllItem clears the flag again.
    if (std::exchange(m_isUpdateScheduled, true)) return;
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { UpdateAllItem(); }));
}

void FighterListWindow::OnAddNewFighter() {
    // Joining changes the hero's sort key from 1 or the lowest int to his negated level, so
    // refreshing the rows in place could leave him in the wrong spot.
    UpdateDisplay();
}

FighterInfoItem* GameFactory::CreateFighterInfoItem() {
    return CreateUIOBJ<FighterInfoItem>("FighterInfoItem");
}

static const Template<FighterInfoItem> fighterInfoItem("Prefabs/UI/FighterInfoItem", [](FighterInfoItem& item,
                                                                                        Layout& ui) {
    constexpr float Width = 178, RingSize = 164;
    ui.Size(Width, 262);
    ui.Column({.width = Width, .height = 262, .gap = 3, .crossAlign = Align::Middle}, [&] {
        GameObject* pictureObj = ui.Stack(RingSize, RingSize, [&] {
            item.canSummonGlow = ui.Glow(ui.Stack(RingSize - 8, RingSize - 8, [] {}), true);
            // Both rings have the same size and place, since Show activates only one of them:
            // equipment for an owned hero, soul stones for the others.
            item.equipRing = ui.Add<EquipRing>(RingSize, RingSize);
            item.soulStoneProgressBar = SoulStoneProgressBar::MakeRing(ui, RingSize);
            item.icon = ui.Piece(122);
            item.EliteBorder = EliteRim::AddTo(item.icon, ui)->gameObject;
            ui.At(-46, 44, [&] { item.jobTag = ui.Sprite(30, 30); });
            ui.At(46, 44, [&] { item.RareIcon = ui.Sprite(28, 28); });
            ui.At(0, -56, [&] {
                ui.Background(Skin::Note, {.width = 68, .padding = 2, .crossAlign = Align::Middle},
                              [&] { item.lvLb = ui.CenteredLabel(19, 64); });
            });
        });
        item.nameLb = ui.CenteredLabel(26, Width);
        item.starObj = ui.Stars<StarObj>(5, 22);
        item.soulStoneProgressBar->numLabel = ui.CenteredLabel(18, Width);
        item.notify = NotifyView::Add(ui, pictureObj);
    });
});

static const Template<FighterListWindow> fighterListWindow("Prefabs/UI/FighterListWindow", [](FighterListWindow& window,
                                                                                              Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Land();
        ui.At(-556, 306, [&] { ui.Text("武将", 56); });
        ui.CornerButtons(window.closeBtn);
        ui.At(-584, 76, [&] {
            ui.Column({.width = 90, .gap = 10}, [&] {
                window.tagMenu = TagMenu::Build(ui, {"全部", "前排", "中排", "后排"}, 90, 62, Skin::Lacquer);
            });
        });
        ui.At(45, -43, [&] {
            ui.Lacquer({.width = 1150, .height = 600, .padding = 16}, [&] {
                ui.Scroll({.padding = 14}, [&] {
                    window.fighters = ui.List<FighterInfoItem>("Prefabs/UI/FighterInfoItem", 6, {.gap = 3});
                });
            });
        });
    });
});
