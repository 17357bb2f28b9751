#include "player/lord/LordUpLvWindow.h"

#include <algorithm>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipPool.h"
#include "battle/GameFormula.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"

void LordUpLvWindow::OnCreate() {
    OnClick(upLvBtn, {this, [this](GameObject*) { UpLv(GameFormula::LordEquipUpConsume(1)); }});
    OnClick(upToMaxBtn, {this, [this](GameObject*) { UpLv(upToMaxCost); }});
    OnClick(upAllBtn, {this, [this](GameObject*) { OnUpAllBtn(); }});
}

void LordUpLvWindow::Show(const std::shared_ptr<LordEquipInfo>& info) {
    m_info = info;
    gameObject->SetActive(true);
    UpdateDisplay();
}

void LordUpLvWindow::UpdateDisplay() {
    if (!m_info || !m_info->config) return;
    const int lordLv = UserInfo::lordInfo->level;
    fromLvLb->text = "Lv:" + std::to_string(m_info->curLv);
    toLvLb->text = "Lv:" + std::to_string(m_info->curLv + 1);
    attrDipslay->ShowLordEquipUpAttr(*m_info, m_info->curLv + 1);
    upToMaxBtn->Get<Button>()->SetText(Format("升至{0}级", lordLv));
    upToMaxCost = GameFormula::LordEquipUpConsume(lordLv - m_info->curLv);
    upAllCost = CaculateAllEquipCost();
    upLvCostLb->Show(IconData::GoldIcon, GameFormula::LordEquipUpConsume(1));
    upToMaxCostLb->Show(IconData::GoldIcon, upToMaxCost);
    upAllCostLb->Show(IconData::GoldIcon, upAllCost);
}

bool LordUpLvWindow::CheckAnyCanUpEquip() const {
    const auto& equips = UserInfo::lordInfo->curEquipMap;
    return std::any_of(equips.begin(), equips.end(),
                       [](const auto& equip) { return equip.second->curLv < UserInfo::lordInfo->level; });
}

int LordUpLvWindow::CaculateAllEquipCost() const {
    int cost = 0;
    for (const auto& [position, equip] : UserInfo::lordInfo->curEquipMap) {
        cost += GameFormula::LordEquipUpConsume(UserInfo::lordInfo->level - equip->curLv);
    }
    return cost;
}

void LordUpLvWindow::UpLv(int cost) {
    if (m_info->curLv >= UserInfo::lordInfo->level) {
        SimpleTip::ShowTip(TextManger::EquipBeyondLordLv);
    } else {
        Request(cost);
    }
}

void LordUpLvWindow::OnUpAllBtn() {
    if (CheckAnyCanUpEquip()) {
        Request(upAllCost);
    } else {
        SimpleTip::ShowTip(TextManger::NoLordEquipCanUpLv);
    }
}

// No server takes these requests yet.
void LordUpLvWindow::Request(int cost) {
    SimpleTip::ShowTip(UserInfo::EnoughGold(cost) ? "暂未开放" : TextManger::NotEnoughGold);
}

void LordUpLvWindow::OnUpEquipLv(int status, int position, int newLv, int costGold, int curGold) {
    if (status != 0) {
        SimpleTip::ShowTip(TextManger::UpLvFail);
        return;
    }
    SimpleTip::ShowTip(Format("装备升级至{0}!消耗金币:{1}", newLv, costGold));
    UserInfo::SetGoldNum(curGold);
    if (const auto* equip = UserInfo::lordInfo->curEquipMap.Find(position)) (*equip)->UpdateLv(newLv);
    UpdateDisplay();
}

void LordUpLvWindow::OnUpAllEquip(int status, const OrderedMap<int, int>& levels, int costGold, int curGold) {
    if (status != 0) {
        SimpleTip::ShowTip("升级全部装备失败！");
        return;
    }
    SimpleTip::ShowTip(Format("所有装备升级成功!消耗金币:{0}", costGold));
    UserInfo::SetGoldNum(curGold);
    for (const auto& [position, newLv] : levels) {
        if (const auto* equip = UserInfo::lordInfo->curEquipMap.Find(position)) (*equip)->UpdateLv(newLv);
    }
    UpdateDisplay();
}

LordUpLvWindow* LordUpLvWindow::Make(Layout& ui) {
    constexpr float Width = CompoundWindow::Width, Inner = Width - 44;
    LordUpLvWindow* page = nullptr;
    ui.Ground(Skin::Paper, {.width = Width, .height = CompoundWindow::Height, .gap = 12, .padding = 22}, [&] {
        page = ui.Here()->Add<LordUpLvWindow>();
        ui.Row({.width = Inner, .gap = 20, .align = Align::Middle}, [&] {
            page->fromLvLb = ui.Label(32, 110);
            ui.Stack(80, 40, [&] { ui.Arrow({-38, 0}, {38, 0}, 0, Ink::Gold)->stroke.width = 16; });
            page->toLvLb = ui.Label(32, 110, Theme::Good);
        });
        ui.Line();
        Label* attributes = ui.Paragraph(24, Inner, 150);
        attributes->alignment = Label::Alignment::Left;
        page->attrDipslay = attributes->gameObject->Add<AttrDisplay>();
        page->attrDipslay->label = attributes;
        ui.Space();
        const auto button = [&](const char* text, const char* name, Style style, Amount*& price) {
            GameObject* object = nullptr;
            ui.Row({.width = Inner, .gap = 20}, [&] {
                price = ui.Amount(28, 22);
                price->Show(IconData::GoldIcon, 999000);
                ui.Space();
                object = ui.Button(text, 200, 56, style);
                ui.Name(name);
            });
            return object;
        };
        page->upLvBtn = button("升一级", "LordEquipUpBtn", Style::Main, page->upLvCostLb);
        page->upToMaxBtn = button("升至99级", "LordEquipUpToMaxBtn", Style::Plain, page->upToMaxCostLb);
        page->upAllBtn = button("全部升级", "LordEquipUpAllBtn", Style::Plain, page->upAllCostLb);
    });
    return page;
}
