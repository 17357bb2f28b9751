/*
 * Raises the level of the lord's equipment for gold. UpdateDisplay calculates the prices and keeps
 * the two larger ones in upToMaxCost and upAllCost, which the buttons use later, so the gold check
 * uses the same amount that the player sees. A click first checks the levels and then the gold
 * before a request goes out. Nothing changes locally until a reply arrives; its handler takes over
 * the gold and levels it contains and calls UpdateDisplay, which also renews the kept prices.
 */
#include "player/lord/LordUpLvWindow.h"

#include <algorithm>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipPool.h"
#include "battle/GameFormula.h"
#include "config/lords/LordEquipConfig.h"
#include "game/GameManager.h"
#include "instruct_net/Requests.h"
#include "instruct_net/replies/Lord.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"

// The button pointers must be set before this runs. The handlers read upToMaxCost and upAllCost at
// the click, not at registration, so they get the latest prices.
void LordUpLvWindow::OnCreate() {
    OnClick(upLvBtn, {this, [this] { UpLv(GameFormula::LordEquipUpConsume(1), false); }});
    OnClick(upToMaxBtn, {this, [this] { UpLv(upToMaxCost, true); }});
    OnClick(upAllBtn, {this, [this] { OnUpAllBtn(); }});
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
    // LordEquipUpConsume takes a number of levels to gain, not a target level. For a lord of level
    // 30 and a piece of level 27 it gets 3; for a piece already at level 30 it gets 0.
    upToMaxCost = GameFormula::LordEquipUpConsume(lordLv - m_info->curLv);
    upAllCost = CaculateAllEquipCost();
    upLvCostLb->Show(IconData::GoldIcon, GameFormula::LordEquipUpConsume(1));
    upToMaxCostLb->Show(IconData::GoldIcon, upToMaxCost);
    upAllCostLb->Show(IconData::GoldIcon, upAllCost);
}

// Lets OnUpAllBtn tell the player that no piece can rise, rather than send a request that would
// change nothing.
bool LordUpLvWindow::CheckAnyCanUpEquip() const {
    const auto& equips = UserInfo::lordInfo->curEquipMap;
    return std::any_of(equips.begin(), equips.end(),
                       [](const auto& equip) { return equip.second->curLv < UserInfo::lordInfo->level; });
}

int LordUpLvWindow::CaculateAllEquipCost() const {
    int cost = 0;
    for (const auto& [position, equip] : UserInfo::lordInfo->curEquipMap) {
        // Each piece is priced by its own distance to the lord's level. With a lord of level 30
        // and pieces of level 28 and 25, the sum is the price for 2 levels plus the price for 5.
        cost += GameFormula::LordEquipUpConsume(UserInfo::lordInfo->level - equip->curLv);
    }
    return cost;
}

void LordUpLvWindow::UpLv(int cost, bool toMax) {
    // Needs a piece set by Show, since m_info is read unchecked. The level is tested before the
    // gold, so a piece at the lord's level gets this message even if the player is short of gold.
    if (m_info->curLv >= UserInfo::lordInfo->level) {
        SimpleTip::ShowTip(TextManger::EquipBeyondLordLv);
        return;
    }
    // The request is given 16-bit numbers, so positions and type ids must not exceed 32767.
    const auto position = static_cast<int16_t>(m_info->positionIndex);
    const auto typeId = static_cast<int16_t>(m_info->config->typeID);
    SendUpgradeRequest(cost, LordUpEquipLvRequest(position, typeId, toMax), {this, &LordUpLvWindow::OnUpEquipLv});
}

void LordUpLvWindow::OnUpAllBtn() {
    if (CheckAnyCanUpEquip()) {
        SendUpgradeRequest(upAllCost, LordUpAllEquipRequest(), {this, &LordUpLvWindow::OnUpAllEquip});
    } else {
        SimpleTip::ShowTip(TextManger::NoLordEquipCanUpLv);
    }
}

// Sends an upgrade of the lord's equipment. The server doesn't support that yet, so the player gets a message instead.
void LordUpLvWindow::SendUpgradeRequest(int cost, const BaseRequest& request, Handler<BaseResponse*> onReply) {
    // The cost serves only this check. It isn't part of the request, and no gold is deducted here,
    // since the reply handlers set the new amount.
    if (!UserInfo::EnoughGold(cost)) {
        SimpleTip::ShowTip(TextManger::NotEnoughGold);
        return;
    }
    GameManager::m_instance->SendGameRequest(request, onReply);
    SimpleTip::ShowTip("暂未开放");
}

void LordUpLvWindow::OnUpEquipLv(BaseResponse* reply) {
    // The cast isn't checked at run time, so this handler must be passed only with a
    // LordUpEquipLvRequest. The same holds for OnUpAllEquip and its own request.
    const auto& result = static_cast<const Rp_LordUpEquipLv&>(*reply);
    if (result.status != StandardStatus::Success) {
        SimpleTip::ShowTip(TextManger::UpLvFail);
        return;
    }
    SimpleTip::ShowTip(Format("装备升级至{0}!消耗金币:{1}", result.equip.level, result.costGold));
    UserInfo::SetGoldNum(result.curGold);
    // The piece is found by the position in the reply, not through m_info, because the player may
    // have selected another one in the meantime. A position that is now empty is skipped.
    if (const auto* equip = UserInfo::lordInfo->curEquipMap.Find(result.equip.position))
        (*equip)->UpdateLv(result.equip.level);
    UpdateDisplay();
}

void LordUpLvWindow::OnUpAllEquip(BaseResponse* reply) {
    const auto& result = static_cast<const Rp_LordUpAllEquipLv&>(*reply);
    if (result.status != StandardStatus::Success) {
        SimpleTip::ShowTip("升级全部装备失败！");
        return;
    }
    SimpleTip::ShowTip(Format("所有装备升级成功!消耗金币:{0}", result.costGold));
    UserInfo::SetGoldNum(result.curGold);
    // The map holds the new level itself, not the number of levels gained. The displayed piece is
    // one of the objects updated here, so UpdateDisplay below shows its new level.
    for (const auto& [position, newLv] : result.equipLvMap) {
        if (const auto* equip = UserInfo::lordInfo->curEquipMap.Find(position)) (*equip)->UpdateLv(newLv);
    }
    UpdateDisplay();
}

LordUpLvWindow* LordUpLvWindow::Make(Layout& ui) {
    // The 44 is twice the padding of 22 used below, so the rows fit exactly between the left and
    // right edges.
    constexpr float Width = CompoundWindow::Width, ContentWidth = Width - 44;
    LordUpLvWindow* page = nullptr;
    ui.Background(Skin::Paper, {.width = Width, .height = CompoundWindow::Height, .gap = 12, .padding = 22}, [&] {
        page = ui.Here()->Add<LordUpLvWindow>();
        ui.Row({.width = ContentWidth, .gap = 20, .align = Align::Middle}, [&] {
            page->fromLvLb = ui.Label(32, 110);
            ui.Stack(80, 40, [&] { ui.Arrow({-38, 0}, {38, 0}, 0, Ink::Gold)->stroke.width = 16; });
            page->toLvLb = ui.Label(32, 110, Theme::Good);
        });
        ui.Line();
        Label* attributesLabel = ui.Paragraph(24, ContentWidth, 150);
        attributesLabel->alignment = Label::Alignment::Left;
        // AttrDisplay writes into the label it is given, so it has to be assigned here before
        // UpdateDisplay first uses it.
        page->attrDipslay = attributesLabel->gameObject->Add<AttrDisplay>();
        page->attrDipslay->label = attributesLabel;
        ui.Space();
        // Builds a row with the price on the left and the button on the right. It returns the
        // button and sets the price through a reference to the pointer, so one call fills two
        // members of the page.
        const auto buildButton = [&](const char* text, const char* name, Style style, Amount*& price) {
            GameObject* object = nullptr;
            ui.Row({.width = ContentWidth, .gap = 20}, [&] {
                price = ui.Amount(28, 22);
                price->Show(IconData::GoldIcon, 999000);
                ui.Space();
                object = ui.Button(text, 200, 56, style);
                ui.Name(name);
            });
            return object;
        };
        page->upLvBtn = buildButton("升一级", "LordEquipUpBtn", Style::Main, page->upLvCostLb);
        // UpdateDisplay replaces the level in this text with the lord's current level each time it
        // runs.
        page->upToMaxBtn = buildButton("升至99级", "LordEquipUpToMaxBtn", Style::Plain, page->upToMaxCostLb);
        page->upAllBtn = buildButton("全部升级", "LordEquipUpAllBtn", Style::Plain, page->upAllCostLb);
    });
    return page;
}
