/*
 * Fills one entry of a beast list and words the reason why a beast is still locked. Show draws a
 * locked beast as a silhouette with a paler name, hides its power, and puts LockText in place of
 * stage and level. A beast without a config gets the text for one that isn't open yet.
 */
#include "player/beasts/BeastItem.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Format.h"
#include "player/BeastInfo.h"
#include "player/beasts/BeastPainting.h"

void BeastItem::Show(const BeastInfo& info) {
    const BeastConfig* config = info.config;
    const bool isUnlocked = info.Active();
    painting->Show(config, isUnlocked);
    nameLb->text = TextManger::GetBeastName(config ? config->type : 0);
    nameLb->color = isUnlocked ? Theme::Text : Theme::SecondaryText;
    lvLb->text = isUnlocked && config ? Format("{0}阶  {1}级", config->stage, info.curLv) : LockText(info);
    powerLb->gameObject->SetActive(isUnlocked);
    powerLb->text = "战斗力 " + std::to_string(info.power);
    Notify->SetActive(info.CanUpLv() || info.CanUpStage());
}

std::string BeastItem::LockText(const BeastInfo& info) {
    // A required level of 20 gives 主公20级解锁, while 0 or a missing config means that no level is
    // known to unlock the beast.
    return info.config && info.config->needLv ? Format("主公{0}级解锁", info.config->needLv) : "暂未开放";
}

void BeastItem::ShowLockReason(const BeastInfo& info) {
    // Treats a missing config like level 0, as LockText does, so the tip and the list agree.
    const int needLv = info.config ? info.config->needLv : 0;
    SimpleTip::ShowTip(needLv == 0 ? TextManger::BeastNotOpen : Format(TextManger::BeastNeedLv, needLv));
}

static const Template<BeastItem> beastItem("Prefabs/UI/BeastItem", [](BeastItem& item, Layout& ui) {
    ui.Card(408, 126);
    ui.Row({.width = 380, .gap = 16}, [&] {
        ui.Stack(170, 126, [&] { ui.At(0, -14, [&] { item.painting = BeastPainting::Make(ui, 170, 100, 17); }); });
        ui.Column({.gap = 6, .align = Align::Middle, .fill = true}, [&] {
            item.nameLb = ui.Label(30);
            item.lvLb = ui.Label(20, Theme::SecondaryText);
            item.powerLb = ui.Label(20);
        });
    });
    item.Notify = ui.RedDot(ui.Here());
});
