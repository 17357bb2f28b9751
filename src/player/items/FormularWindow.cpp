/*
 * Fills the recipe page of the crafting window and sends the craft request. Show looks up the
 * recipe, and UpdateDisplay draws the target, the materials with their brush strokes and the state
 * of the button. UpdateDisplay runs again when the item counts change while the page is active.
 * CheckCanCompound decides both how the button looks and whether a tap sends a request; the reply
 * leads the window back one stage if the same item is still shown.
 */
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

constexpr float MaterialWidth = 98, PathHeight = 62;

// The material type selects the table in which matID is looked up; a type without its own case is
// looked up among the ordinary items.
const ItemConfig* MaterialConfigOf(const CompoundMatInfo& info) {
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
    // The config may be null. The name and icon are then blank, and a tap does nothing because
    // ClickOnMatItem ignores null.
    m_config = MaterialConfigOf(info);
    m_requireNum = info.matCount;
    // The lord's equipment is always worn, exactly once, and isn't in the bag.
    const bool isEquipment = m_config && m_config->type == ItemType::LordEquip;
    m_curNum = isEquipment ? 1 : UserInfo::GetItemNum(info.matID);
    icon->name = m_config ? m_config->icon : "";
    nameLb->text = m_config ? m_config->name : "";
    // Owning 3 of 5 needed pieces shows "3/5" in the colour Theme::Bad.
    numLb->text = std::to_string(m_curNum) + "/" + std::to_string(m_requireNum);
    numLb->color = enoughMat() ? Theme::Good : Theme::Bad;
}

void CompoundMatItem::OnClicked() {
    m_window->ClickOnMatItem(m_config);
}

void FormularWindow::OnCreate() {
    EventManager::AddEventListener(CustomEventType::User_ItemNum_Change, {this, &FormularWindow::OnItemChange});
}

void FormularWindow::OnItemChange() {
    // The event can arrive before the first Show, when there is no item to draw. A hidden page can
    // skip it, since Show redraws everything anyway.
    if (m_config && IsActive()) UpdateDisplay();
}

void FormularWindow::Init(CompoundWindow* compWind) {
    m_window = compWind;
    for (CompoundMatItem* item : matItemList) item->Init(compWind);
    // OnCompoundBtn is virtual, so a derived page answers the tap with its own version.
    OnClick(compoundBtn, {this, [this] { OnCompoundBtn(); }});
}

void FormularWindow::Show(const ItemConfig* config) {
    m_config = config;
    // The recipe may be null; UpdateDisplay then shows no materials and CheckCanCompound returns
    // false.
    formular = ConfigManager::compoundFomularData.GetConfigByID(config->compoundFomularID);
    gameObject->SetActive(true);
    UpdateDisplay();
}

void FormularWindow::UpdateDisplay() {
    targetName->text = m_config->name;
    targetIcon->name = m_config->icon;
    // The reference below may bind to this empty list, so it has to live until the end of the
    // method.
    const std::vector<CompoundMatInfo> noMaterials;
    const std::vector<CompoundMatInfo>& materials = formular ? formular->matInfoList : noMaterials;
    ShowRows(matItemList, materials, &CompoundMatItem::Show);
    // Draw a brush stroke from each material to the crafted item.
    const auto shownMaterialCount = static_cast<float>(std::min(materials.size(), matItemList.size()));
    // Centres the strokes around x = 0. Three materials start at -(3 - 1) / 2 * 98 = -98 and
    // continue with 0 and 98; four start at -147, which needs the float division.
    float x = -(shownMaterialCount - 1) / 2 * MaterialWidth;
    for (CompoundMatItem* item : matItemList) {
        // The stroke isn't a child of its material, so its visibility has to be copied over.
        item->connectingPath->gameObject->SetActive(item->gameObject->IsActive());
        // The strokes converge towards the target because x shrinks to 72% and then 16%: a
        // material at -98 gives about -98, -71 and -16.
        item->connectingPath->path = {
            {x, -PathHeight / 2}, {x * 0.72f, -PathHeight * 0.1f}, {x * 0.16f, PathHeight / 2}};
        item->connectingPath->color = item->enoughMat() ? Ink::Jade : Ink::Black.Faded(0.14f);
        item->connectingPath->InvalidateMesh();
        x += MaterialWidth;
    }
    const bool canCraft = CheckCanCompound();
    canCompoundGlow->enabled = canCraft;
    compoundBtn->Get<Button>()->SetReady(canCraft);
    tipLb->text = canCraft ? "材料已齐备" : "点击材料，查看它的来源";
}

bool FormularWindow::CheckCanCompound() const {
    // The test for a recipe is needed because all_of would be true for an empty list.
    return formular && std::ranges::all_of(formular->matInfoList, [](const CompoundMatInfo& mat) {
               return UserInfo::EnoughItemNum(mat.matID, mat.matCount);
           });
}

void FormularWindow::OnCompoundBtn() {
    // A tap without enough materials only shows a tip and sends nothing.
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

void FormularWindow::BuildContent(Layout& ui) {
    constexpr int MaxMaterials = 4;
    constexpr float TargetSize = 80, MaterialSize = 66;
    targetName = ui.Label(22, Width);
    targetIcon = ui.Sprite(TargetSize, TargetSize);
    canCompoundGlow = ui.Glow(targetIcon);
    std::vector<Brush*> paths;
    ui.Stack(Width, PathHeight, [&] {
        // The strokes are created before the materials so that they lie between the target and the
        // table. Each is then handed to one material; UpdateDisplay replaces these first points.
        paths = ui.Repeat(MaxMaterials, [&](int) { return ui.Path({{0, 0}, {1, 1}}, 9, Ink::Jade); });
    });
    ui.Table(MaxMaterials, {.width = Width, .gap = 0, .align = Align::Middle}, [&] {
        for (Brush* path : paths) {
            ui.Column({.width = MaterialWidth, .gap = 3, .crossAlign = Align::Middle}, [&] {
                auto* item = ui.Here()->Add<CompoundMatItem>();
                item->icon = ui.Sprite(MaterialSize, MaterialSize);
                item->numLb = ui.Label(20, MaterialWidth);
                item->nameLb = ui.Label(18, MaterialWidth - 4, Theme::SecondaryText);
                item->connectingPath = path;
                matItemList.push_back(item);
            });
        }
    });
    ui.Space();
    tipLb = ui.Label(18, Width, Theme::SecondaryText);
    compoundBtn = ui.Button(TextManger::Compound, 200, 54);
}
