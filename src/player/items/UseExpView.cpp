#include "player/items/UseExpView.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "player/ExpBar.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// --- What pills do

bool UseExpLogic::IsPill(const ItemConfig& config) {
    return config.type == ItemType::Consume && config.itemUseType == UseType::Exp;
}

bool UseExpLogic::IsFighterReachMaxLv(const FighterInfo& fighter) {
    const int lordLevel = UserInfo::lordInfo->level;
    if (lordLevel != fighter.level) return lordLevel < fighter.level;
    const bool isLast = !ConfigManager::fighterExpData.GetConfigByID(fighter.level);
    return isLast || fighter.curExp >= fighter.maxExp - 1;
}

int UseExpLogic::GetBatchCount(const FighterInfo& fighter, const ItemInfo& pill) {
    const int64_t value = pill.config->useValue;
    if (value <= 0) return 0;
    int64_t need = -int64_t{fighter.curExp} - 1;
    for (int level = fighter.level; level <= UserInfo::lordInfo->level; ++level) {
        const LevelExpConfig* row = ConfigManager::fighterExpData.GetConfigByID(level);
        if (row) need += row->exp_toNextLv;
    }
    return static_cast<int>(std::clamp<int64_t>(need / value, 0, pill.curNum));
}

void UseExpLogic::OnUseExpCommond(int fighterId, int typeId, int useCount) {
    const auto fighter = UserInfo::GetEnableFighter(fighterId);
    if (useCount <= 0 || !fighter) return;
    if (IsFighterReachMaxLv(*fighter)) {
        SimpleTip::ShowTip(TextManger::FighterLvOverFlow);
    } else if (!UserInfo::EnoughItemNum(typeId, useCount)) {
        SimpleTip::ShowTip("物品数量不足");
    } else {
        Net::Send(ActionType::UseExpItemToFighter, nullptr,
                  ActionParam().Short("useTypeId", typeId).Int("useNum", useCount).Int("fighterId", fighterId));
    }
}

// --- A kind of pill

void UseExpItem::OnCreate() {
    OnClick(useBtn, {this, &UseExpItem::ClickOnUse});
    OnClick(batchUseBtn, {this, &UseExpItem::ClickOnBatchUse});
}

void UseExpItem::Show(const std::shared_ptr<ItemInfo>& item, const std::shared_ptr<FighterInfo>& target) {
    curItem = item;
    targetFighter = target;
    icon->name = item->config->icon;
    nameLb->text = item->config->name;
    descLb->text = Format("经验+{0}", item->config->useValue);
    numLb->text = "X" + std::to_string(item->curNum);
    useBtn->name = "UseBtn" + std::to_string(item->config->typeID);
    batchUseBtn->name = "BatchUseBtn" + std::to_string(item->config->typeID);
    const bool isFull = UseExpLogic::IsFighterReachMaxLv(*target);
    useBtn->Get<Button>()->style = isFull ? Style::Plain : Style::Jade;
    const bool fits = !isFull && UseExpLogic::GetBatchCount(*target, *item) > 0;
    batchUseBtn->Get<Button>()->style = fits ? Style::Main : Style::Plain;
}

void UseExpItem::ClickOnUse(GameObject*) {
    UseExpLogic::OnUseExpCommond(targetFighter->id, curItem->config->typeID, 1);
}

void UseExpItem::ClickOnBatchUse(GameObject*) {
    const int count = UseExpLogic::GetBatchCount(*targetFighter, *curItem);
    if (count > 0 || UseExpLogic::IsFighterReachMaxLv(*targetFighter)) {
        UseExpLogic::OnUseExpCommond(targetFighter->id, curItem->config->typeID, std::max(count, 1));
    } else {
        SimpleTip::ShowTip("一颗就会超出等级上限，请单个使用");
    }
}

UseExpItem* GameFactory::CreateExpItem() {
    return CreateUIOBJ<UseExpItem>("UseExpItem");
}

// --- All of them

void UseExpView::Show(const std::shared_ptr<FighterInfo>& targetFighter) {
    if (!targetFighter) return;
    curFighter = targetFighter;
    Listen(CustomEventType::Change_FighterInfo, &UseExpView::OnFighterChange);
    Listen(CustomEventType::User_ItemNum_Change, &UseExpView::OnItemChange);
    Show();
    piece->name = curFighter->configInfo->iconName;
    piece->stage = static_cast<int>(curFighter->stage);
    nameLb->text = curFighter->configInfo->name;
    m_shownLevel = curFighter->level;
    ShowLevel();
    ShowItems();
    TellGuides();
}

void UseExpView::ShowLevel() {
    levelLb->text = TextManger::Lv + std::to_string(curFighter->level);
    lordLvLb->text = Format("主公等级:{0}", UserInfo::lordInfo->level);
    ShowExp(*expBar, *expLb, curFighter->curExp, curFighter->maxExp);
    if (std::exchange(m_shownLevel, curFighter->level) < curFighter->level) levelTween->Restart();
}

void UseExpView::ShowItems() {
    std::vector<std::shared_ptr<ItemInfo>> pills;
    for (const auto& [typeId, item] : UserInfo::bagInfo) {
        if (UseExpLogic::IsPill(*item->config) && item->curNum > 0) pills.push_back(item);
    }
    itemList->Show(pills,
                   [this](UseExpItem& row, const std::shared_ptr<ItemInfo>& pill) { row.Show(pill, curFighter); });
    emptyObj->SetActive(pills.empty());
}

void UseExpView::OnFighterChange(BaseEventBody& info) {
    if (info.eventData().Record<FighterInfo>() != curFighter) return;
    ShowLevel();
    itemList->Refresh();  // what still fits has changed
}

void UseExpView::OnItemChange(BaseEventBody&) {
    ShowItems();
}

static const Template<UseExpItem> useExpItem("Prefabs/UI/UseExpItem", [](UseExpItem& item, Layout& ui) {
    ui.Card(540, 96);
    ui.Row({.width = 512, .gap = 14}, [&] {
        item.icon = ui.Sprite(68, 68);
        ui.Column({.gap = 5, .fill = true}, [&] {
            ui.Row({.gap = 8}, [&] {
                item.nameLb = ui.Label(22, 90);
                item.numLb = ui.Label(19, 110, Theme::Soft);
            });
            item.descLb = ui.Label(18, 206, Theme::Good);
        });
        item.useBtn = ui.Button("使用", 84, 52, Style::Jade);
        item.batchUseBtn = ui.Button("批量使用", 112, 52);
    });
});

static const Template<UseExpView> useExpView("Prefabs/UI/UseExpWindow", [](UseExpView& window, Layout& ui) {
    ui.Window(window, "武将升级", 900, 560);
    ui.Row({.gap = 26, .across = Align::Stretch, .fill = true}, [&] {
        ui.Column({.width = 260, .gap = 14, .align = Align::Middle, .across = Align::Middle}, [&] {
            window.piece = ui.Piece(170);
            window.nameLb = ui.Label(28, 260);
            ui.Stack(240, 36, [&] {
                window.levelTween = ui.Here()->Add<TweenScale>();
                window.levelLb = ui.Label(26, 240);
            });
            window.expBar = ui.Bar(220, 14);
            window.expLb = ui.Label(18, 260, Theme::Soft);
            window.lordLvLb = ui.Label(17, 260, Theme::Soft);
        });
        ui.Stack(560, 450, [&] {
            ui.Scroll([&] { window.itemList = ui.List<UseExpItem>("Prefabs/UI/UseExpItem", 1, {.gap = 10}); });
            window.emptyObj = ui.Column({.gap = 12, .across = Align::Middle}, [&] {
                ui.Text("没有经验丹", 24, Theme::Soft);
                ui.Text("征战关卡与任务可以得到", 19, Theme::Soft);
            });
        });
    });
    window.levelTween->from = glm::vec3(1.7f);
    window.levelTween->ease = Tween::Ease::Overshoot;
});
