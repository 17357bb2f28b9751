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
static constexpr Color Pale = Color::Bytes(178, 166, 148);

static EquipRing::Arc ArcOf(const EquipSlotInfo& slot) {
    switch (slot.slotState) {
        case EquipSlotState::HaveGear: return EquipRing::Arc::Ready;
        case EquipSlotState::Equipped: return EquipRing::Arc::Worn;
        default: return EquipRing::Arc::Empty;
    }
}

void FighterInfoItem::OnCreate() {
    OnClick(gameObject, {this, &FighterInfoItem::Click});
}

void FighterInfoItem::Show(const Fighter& fighter) {
    m_info = fighter;
    const FighterConfig& config = *fighter->configInfo;
    gameObject->name = "FighterInfoItem" + std::to_string(config.typeId);  // tutorial steps find the item by this name
    const int stage = fighter->enable ? static_cast<int>(fighter->stage) : 1;
    const bool isSummonable = fighter->IsEnoughStoneToSummon(true);
    nameLb->text = config.name;
    nameLb->color = fighter->enable || isSummonable ? Theme::OnDark : Pale;
    icon->name = config.iconName;
    icon->stage = stage;
    icon->SetAlpha(fighter->enable || isSummonable ? 1 : 0.5f);
    lvLb->gameObject->Parent()->SetActive(fighter->enable);
    lvLb->text = "LV " + std::to_string(fighter->level);
    starObj->ShowCurStar(fighter->enable ? fighter->star : config.initStar);
    EliteBorder->SetActive(config.IsElite());
    RareIcon->name = IconData::GetRareIcon(config.rare);
    jobTag->name = IconData::GetJobTag(config.profession);
    notify->ShowNotify(fighter->GetNotifyNum());

    canSummon->enabled = isSummonable;
    equips->gameObject->SetActive(fighter->enable);
    soulStoneProgressBar->gameObject->SetActive(!fighter->enable);
    soulStoneProgressBar->numLabel->gameObject->SetActive(!fighter->enable);
    if (!fighter->enable) {
        soulStoneProgressBar->ShowCurProgress(UserInfo::GetItemNum(config.soulStoneID), UserInfo::GetGeneralStoneNum(),
                                              config.soul2Fighter, TextManger::CanSummon);
        soulStoneProgressBar->numLabel->color = isSummonable ? Ink::Light : Pale;
        soulStoneProgressBar->normalSoulSprite->color = isSummonable ? Ink::Light : Theme::Good;
        soulStoneProgressBar->generalSoulSprite->color = isSummonable ? Ink::Light : soulStoneProgressBar->generalColor;
        return;
    }
    equips->color = Color::Mix(Skin::StageColor(stage), Color{}, 0.2f);  // darkened for the black background
    for (size_t i = 0; i < equips->arcs.size(); ++i) {
        const auto* slot = fighter->curEquipMap.Find(static_cast<int>(i) + 1);
        equips->arcs[i] = slot ? ArcOf(**slot) : EquipRing::Arc::Empty;
    }
}

void FighterInfoItem::Click(GameObject*) {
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
    TellGuides();
}

void FighterListWindow::UpdateDisplay() {
    tagMenu->ShowPage();
}

void FighterListWindow::OnChooseTag(int curIndex, int preIndex) {
    curChoosePosition = static_cast<FighterPosition>(curIndex - 1);
    ShowHeroes();
    if (curIndex != preIndex) fighters->ScrollTo(0);
}

void FighterListWindow::ShowHeroes() {
    m_isStale = false;
    std::vector<Fighter> shown;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        const FighterPosition position = fighter->configInfo->position;
        if (curChoosePosition == FighterPosition::All || curChoosePosition == position) shown.push_back(fighter);
    }
    // Sort order: heroes who can be summoned, owned heroes by level, then the rest.
    const auto place = [](const Fighter& fighter) {
        if (fighter->enable) return -fighter->level;
        return fighter->IsEnoughStoneToSummon(true) ? std::numeric_limits<int>::min() : 1;
    };
    std::ranges::stable_sort(shown, {}, place);
    fighters->Show(shown, &FighterInfoItem::Show);
}

void FighterListWindow::UpdateAllItem() {
    m_isStale = false;
    fighters->Refresh();
}

// A reply can raise many change events: redraw once per frame.
void FighterListWindow::OnChange(BaseEventBody&) {
    if (std::exchange(m_isStale, true)) return;
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { UpdateAllItem(); }));
}

void FighterListWindow::OnAddNewFighter(BaseEventBody&) {
    UpdateDisplay();
}

FighterInfoItem* GameFactory::CreateFighterInfoItem() {
    return CreateUIOBJ<FighterInfoItem>("FighterInfoItem");
}

static const Template<FighterInfoItem> fighterInfoItem("Prefabs/UI/FighterInfoItem", [](FighterInfoItem& item,
                                                                                        Layout& ui) {
    constexpr float Width = 178, Ring = 164;
    ui.Size(Width, 262);
    ui.Column({.width = Width, .height = 262, .gap = 3, .across = Align::Middle}, [&] {
        GameObject* place = ui.Stack(Ring, Ring, [&] {
            item.canSummon = ui.Glow(ui.Stack(Ring - 8, Ring - 8, [] {}), true);
            item.equips = ui.Add<EquipRing>(Ring, Ring);
            item.soulStoneProgressBar = SoulStoneProgressBar::MakeRing(ui, Ring);
            item.icon = ui.Piece(122);
            item.EliteBorder = EliteRim::AddTo(item.icon, ui)->gameObject;
            ui.At(-46, 44, [&] { item.jobTag = ui.Sprite(30, 30); });
            ui.At(46, 44, [&] { item.RareIcon = ui.Sprite(28, 28); });
            ui.At(0, -56, [&] {
                ui.Ground(Skin::Note, {.width = 68, .padding = 2, .across = Align::Middle},
                          [&] { item.lvLb = ui.Centred(19, 64); });
            });
        });
        item.nameLb = ui.Centred(26, Width);
        item.starObj = ui.Stars<StarObj>(5, 22);
        item.soulStoneProgressBar->numLabel = ui.Centred(18, Width - 20);
        item.notify = NotifyView::Add(ui, place);
    });
});

static const Template<FighterListWindow> fighterListWindow("Prefabs/UI/FighterListWindow", [](FighterListWindow& window,
                                                                                              Layout& ui) {
    ui.Screen(window, [&] {
        ui.Land();
        ui.At(-556, 306, [&] { ui.Text("武将", 56); });
        ui.Corner(window.closeBtn);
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
