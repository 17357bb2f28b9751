#include "player/fighters/FighterListWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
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
#include "player/fighters/FighterEquipSlot.h"
#include "player/fighters/SoulStoneProgressBar.h"

static std::string IconOf(const EquipSlotInfo& slot) {
    switch (slot.slotState) {
        case EquipSlotState::HaveGear: return FighterEquipSlot::CanEquip;
        case EquipSlotState::Equipped: return slot.config ? slot.config->icon : "";
        default: return FighterEquipSlot::CantEquip;
    }
}

void FighterInfoItem::OnCreate() {
    OnClick(gameObject, {this, &FighterInfoItem::Click});
}

void FighterInfoItem::Show(const Fighter& fighter) {
    m_info = fighter;
    const FighterConfig& config = *fighter->configInfo;
    gameObject->name = "FighterInfoItem" + std::to_string(config.typeId);  // guides look for it
    nameLb->text = config.name;
    icon->name = config.iconName;
    icon->stage = fighter->enable ? static_cast<int>(fighter->stage) : 1;
    icon->isLit = fighter->IsEnoughStoneToSummon(true);
    icon->SetAlpha(fighter->enable || icon->isLit ? 1 : 0.42f);
    lvLb->text = fighter->enable ? "LV " + std::to_string(fighter->level) : "";
    starObj->ShowCurStar(fighter->enable ? fighter->star : config.initStar);
    EliteBorder->SetActive(config.IsElite());
    RareIcon->name = IconData::GetRareIcon(config.rare);
    jobTag->name = IconData::GetJobTag(config.profession);
    notify->ShowNotify(fighter->GetNotifyNum());

    equipList->SetActive(fighter->enable);
    soulStones->SetActive(!fighter->enable);
    if (!fighter->enable) {
        soulStoneProgressBar->ShowCurProgress(UserInfo::GetItemNum(config.soulStoneID), UserInfo::GetGeneralStoneNum(),
                                              config.soul2Fighter, TextManger::CanSummon);
        return;
    }
    for (size_t i = 0; i < equipIcon.size(); ++i) {
        const auto* slot = fighter->curEquipMap.Find(static_cast<int>(i) + 1);
        equipIcon[i]->name = slot ? IconOf(**slot) : "";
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
    tagMenu->ResetToBegin();
    TellGuides();
}

void FighterListWindow::OnChooseTag(int curIndex, int) {
    curChoosePosition = static_cast<FighterPosition>(curIndex - 1);
    UpdateDisplay();
    fighters->ScrollTo(0);
}

void FighterListWindow::UpdateDisplay() {
    m_isStale = false;
    std::vector<Fighter> shown;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        const FighterPosition position = fighter->configInfo->position;
        if (curChoosePosition == FighterPosition::All || curChoosePosition == position) shown.push_back(fighter);
    }
    // Who can be summoned comes first, who can't comes last.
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

// One reply may change many things; the rows are filled once for all of them.
void FighterListWindow::OnChange(BaseEventBody&) {
    if (std::exchange(m_isStale, true)) return;
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { UpdateAllItem(); }));
}

void FighterListWindow::OnAddNewFighter(BaseEventBody&) {
    UpdateDisplay();
}

static const Template<FighterInfoItem> fighterInfoItem("Prefabs/UI/FighterInfoItem", [](FighterInfoItem& item,
                                                                                        Layout& ui) {
    constexpr float Width = 252;
    ui.Card(Width, 148);
    ui.Column({.width = Width, .height = 148, .gap = 8, .padding = 10}, [&] {
        ui.Row({.gap = 10}, [&] {
            ui.Stack(88, 88, [&] {
                item.icon = ui.Piece(88);
                item.EliteBorder = ui.Add<EliteRim>(90, 90)->gameObject;
                ui.At(-34, -32, [&] { item.jobTag = ui.Sprite(26, 26); });
                ui.At(34, -32, [&] { item.RareIcon = ui.Sprite(24, 24); });
            });
            ui.Column({.gap = 5}, [&] {
                item.nameLb = ui.Label(24, 136);
                item.lvLb = ui.Label(18, 136, Theme::Soft);
                item.starObj = ui.Stars<StarObj>(5, 17);
            });
        });
        ui.Stack(Width - 20, 32, [&] {
            item.equipList = ui.Row({.width = Width - 20, .gap = 5, .align = Align::Between},
                                    [&] { item.equipIcon = ui.Repeat(6, [&](int) { return ui.Sprite(30, 30); }); });
            item.soulStones = ui.Column({.width = Width - 20, .gap = 3}, [&] {
                item.soulStoneProgressBar = SoulStoneProgressBar::Make(ui, Width - 20, 9);
                item.soulStoneProgressBar->numLabel = ui.Label(16, Width - 20, Theme::Soft);
            });
        });
    });
    Label* number = ui.Badge(item.gameObject);
    item.notify = number->gameObject->Add<NotifyView>();
    item.notify->notifyNum = number;
});

static const Template<FighterListWindow> fighterListWindow("Prefabs/UI/FighterListWindow", [](FighterListWindow& window,
                                                                                              Layout& ui) {
    ui.Window(window, "武将", 1232, 692);
    ui.Row({.gap = 10, .across = Align::Stretch, .fill = true}, [&] {
        ui.Column({.width = 92, .gap = 10}, [&] {
            window.tagMenu = TagMenu::Build(ui, {"全部", "前排", "中排", "后排"}, 92, 60);
        });
        ui.Scroll({.padding = 10},
                  [&] { window.fighters = ui.List<FighterInfoItem>("Prefabs/UI/FighterInfoItem", 4, {.gap = 14}); });
    });
});
