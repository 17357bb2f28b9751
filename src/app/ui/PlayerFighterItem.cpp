/*
 * Fills a small hero picture from a brief record. Show keeps a copy, so the caller's record may go
 * away and UpdateDisplay can still redraw the item.
 */
#include "app/ui/PlayerFighterItem.h"

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Format.h"

void PlayerFighterItem::Show(const NetFighterBriefInfo* briefInfo) {
    _info = briefInfo ? std::optional(*briefInfo) : std::nullopt;
    UpdateDisplay();
}

void PlayerFighterItem::UpdateDisplay() {
    if (!_info) {
        Hide();
        return;
    }
    // The record has only a type id; the icon comes from the configuration. An unknown id leaves
    // the icon's sprite name empty.
    const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(_info->typeId);
    icon->name = config ? config->iconName : "";
    // The stage number is appended to the prefix, so each stage that occurs needs a sprite with
    // that name.
    stageBorder->name = Format("{0}{1}", borderPrefix, _info->curStage);
    // Stars and level are optional, while the icon and the frame must be set.
    if (star) star->ShowCurStar(_info->curStar);
    if (lvLb) lvLb->text = std::to_string(_info->curLv);
    gameObject->SetActive(true);
}

static const Template<PlayerFighterItem> playerFighterItem("Prefabs/UI/PlayerFighterItem", [](PlayerFighterItem& item,
                                                                                              Layout& ui) {
    ui.Size(76, 96);
    // The picture takes 72 of the height and the gap 4, which leaves 20 for the stars.
    ui.Column({.width = 76, .height = 96, .gap = 4, .crossAlign = Align::Middle}, [&] {
        ui.Stack(72, 72, [&] {
            item.icon = ui.Sprite(72, 72);
            item.stageBorder = ui.Sprite(72, 72);
            ui.At(20, -26, [&] { item.lvLb = ui.Label(18, 30, Theme::TextOnDark); });
        });
        item.star = ui.Stars<StarObj>(5, 13);
        item.star->sortTable->align = Align::Middle;
    });
});
