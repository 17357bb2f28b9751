#include "player/lineup/BeastChooseWindow.h"

#include "app/texts/TextManger.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Format.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/beasts/BeastItem.h"

void BeastChooseItem::Show(const BeastInfo& beast, bool isChosen) {
    const int type = beast.config ? beast.config->type : 0;
    const Seal seal = Skin::SealOf(std::to_string(type));
    icon->text = seal.text;
    nameLb->text = TextManger::GetBeastName(type);
    sun->color = beast.Active() ? seal.color : Theme::Soft.Faded(0.45f);
    stateLb->text = beast.Active() ? Format("{0}级  战斗力{1}", beast.curLv, beast.power) : BeastItem::LockText(beast);
    highlightObj->enabled = isChosen;
}

void BeastChooseWindow::Init(Handler<> onChange) {
    onBeastChange = std::move(onChange);
    FullScreenWindow::Init();
}

void BeastChooseWindow::Show(const std::shared_ptr<ZhenRongInfo>& lineup) {
    info = lineup;
    if (!info) return;
    FullScreenWindow::Show();
    UpdateDisplay();
}

void BeastChooseWindow::UpdateDisplay() {
    itemList->Show(UserInfo::lordInfo->beastMap, [this](BeastChooseItem& item, const auto& entry) {
        const std::shared_ptr<BeastInfo> beast = entry.second;
        item.Show(*beast, beast->typeId == info->CurChooseBeastTypeId);
        OnClick(item.gameObject, {this, [this, beast](GameObject*) { ChooseBeast(*beast); }});
    });
}

void BeastChooseWindow::ChooseBeast(const BeastInfo& beast) {
    if (beast.Active()) {
        info->SetInBattleBeast(beast.typeId);
        onBeastChange();
        Hide();
    } else {
        BeastItem::TellWhyLocked(beast);
    }
}

static const Template<BeastChooseItem> beastChooseItem("Prefabs/UI/BeastChooseItem", [](BeastChooseItem& item,
                                                                                        Layout& ui) {
    ui.Card(196, 300);
    item.highlightObj = ui.Glow(ui.Here());
    ui.Column({.width = 170, .gap = 14, .across = Align::Middle}, [&] {
        ui.Stack(130, 130, [&] {
            item.sun = ui.Sprite(112, 112, Skin::Sun);
            item.icon = ui.Label(62, 100, Theme::OnDark);
        });
        item.nameLb = ui.UprightText(34, 90);
        item.stateLb = ui.Label(17, 170, Theme::Soft);
    });
});

static const Template<BeastChooseWindow> beastChooseWindow("Prefabs/UI/BeastChooseWindow", [](BeastChooseWindow& window,
                                                                                              Layout& ui) {
    ui.Window(window, "出战神兽", 920, 430);
    window.itemList = ui.List<BeastChooseItem>("Prefabs/UI/BeastChooseItem", 0, {.gap = 20, .align = Align::Middle});
});
