#include "player/items/FormularWindow.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "net/Net.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"

namespace {

constexpr float MatWidth = 98, WayHeight = 62;

const ItemConfig* ConfigOf(const CompoundMatInfo& info) {
    switch (info.matType) {
        case CompoundMatType::Equip: return ConfigManager::fighterEquipData.GetConfigByID(info.matID);
        case CompoundMatType::LordEquip: return ConfigManager::lordEquipData.GetConfigByID(info.matID);
        default: return ConfigManager::itemData.GetConfigByID(info.matID);
    }
}

}  // namespace

void CompoundMatItem::Init(CompoundWindow* window) {
    m_window = window;
    OnClick(gameObject, {this, &CompoundMatItem::OnClicked});
}

void CompoundMatItem::Show(const CompoundMatInfo& info) {
    m_config = ConfigOf(info);
    m_requireNum = info.matCount;
    // The lord's equipment is always worn, exactly once, and isn't in the bag.
    const bool isWorn = m_config && m_config->type == ItemType::LordEquip;
    m_curNum = isWorn ? 1 : UserInfo::GetItemNum(info.matID);
    icon->name = m_config ? m_config->icon : "";
    nameLb->text = m_config ? m_config->name : "";
    numLb->text = std::to_string(m_curNum) + "/" + std::to_string(m_requireNum);
    numLb->color = enoughMat() ? Theme::Good : Theme::Bad;
}

void CompoundMatItem::OnClicked(GameObject*) {
    m_window->ClickOnMatItem(m_config);
}

void FormularWindow::OnCreate() {
    EventManager::AddEventListener(CustomEventType::User_ItemNum_Change, {this, &FormularWindow::OnItemChange});
}

void FormularWindow::OnItemChange(BaseEventBody&) {
    if (m_config && IsActive()) UpdateDisplay();
}

void FormularWindow::Init(CompoundWindow* compWind) {
    m_window = compWind;
    for (CompoundMatItem* item : matItemList) item->Init(compWind);
    OnClick(compoundBtn, {this, [this](GameObject*) { OnCompoundBtn(); }});
}

void FormularWindow::Show(const ItemConfig* config) {
    m_config = config;
    formular = ConfigManager::compoundFomularData.GetConfigByID(config->compoundFomularID);
    gameObject->SetActive(true);
    UpdateDisplay();
}

void FormularWindow::UpdateDisplay() {
    targetName->text = m_config->name;
    targetIcon->name = m_config->icon;
    const std::vector<CompoundMatInfo> none;
    const std::vector<CompoundMatInfo>& materials = formular ? formular->matInfoList : none;
    ShowRows(matItemList, materials, &CompoundMatItem::Show);
    // Draw a brush stroke from each material to the crafted item.
    const auto shown = static_cast<float>(std::min(materials.size(), matItemList.size()));
    float x = -(shown - 1) / 2 * MatWidth;
    for (CompoundMatItem* item : matItemList) {
        item->way->gameObject->SetActive(item->gameObject->IsActive());
        item->way->way = {{x, -WayHeight / 2}, {x * 0.72f, -WayHeight * 0.1f}, {x * 0.16f, WayHeight / 2}};
        item->way->color = item->enoughMat() ? Ink::Jade : Ink::Black.Faded(0.14f);
        item->way->Invalidate();
        x += MatWidth;
    }
    const bool can = CheckCanCompound();
    canCompound->enabled = can;
    compoundBtn->Get<Button>()->SetReady(can);
    tipLb->text = can ? "材料已齐备" : "点击材料，查看它的来源";
}

bool FormularWindow::CheckCanCompound() const {
    return formular && std::ranges::all_of(formular->matInfoList, [](const CompoundMatInfo& mat) {
               return UserInfo::EnoughItemNum(mat.matID, mat.matCount);
           });
}

void FormularWindow::OnCompoundBtn() {
    if (!CheckCanCompound()) {
        SimpleTip::ShowTip(TextManger::LordEquipmatNotEnough);
        return;
    }
    Net::Send(ActionType::CompoundItem, {this, &FormularWindow::OnCompounded},
              ActionParam().Short("typeId", m_config->typeID));
}

void FormularWindow::OnCompounded(ActionResult* result) {
    SimpleTip::ShowTip("合成成功！");
    // The player may have selected another item before the reply arrived.
    if (gameObject->IsActive() && result->Short("compundTypeID") == m_config->typeID) m_window->BackToPrestage();
}

void FormularWindow::Fill(Layout& ui) {
    constexpr int Materials = 4;
    constexpr float Target = 80, Material = 66;
    targetName = ui.Label(22, Width);
    targetIcon = ui.Sprite(Target, Target);
    canCompound = ui.Glow(targetIcon->gameObject);
    std::vector<Brush*> ways;
    ui.Stack(Width, WayHeight, [&] {
        ways = ui.Repeat(Materials, [&](int) { return ui.Path({{0, 0}, {1, 1}}, 9, Ink::Jade); });
    });
    ui.Table(Materials, {.width = Width, .gap = 0, .align = Align::Middle}, [&] {
        for (Brush* way : ways) {
            ui.Column({.width = MatWidth, .gap = 3, .across = Align::Middle}, [&] {
                auto* item = ui.Here()->Add<CompoundMatItem>();
                item->icon = ui.Sprite(Material, Material);
                item->numLb = ui.Label(20, MatWidth);
                item->nameLb = ui.Label(18, MatWidth - 4, Theme::Soft);
                item->way = way;
                matItemList.push_back(item);
            });
        }
    });
    ui.Space();
    tipLb = ui.Label(18, Width, Theme::Soft);
    compoundBtn = ui.Button(TextManger::Compound, 200, 54);
}
