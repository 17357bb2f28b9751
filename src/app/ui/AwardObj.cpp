/*
 * Fills a reward slot from a view model and builds the slot's widgets. Show picks the sprite name
 * first, then uses that name to find the item for the tip, and finally sets the count and makes
 * the slot visible. Both templates share one builder, which sets the icon and label pointers that
 * Show needs.
 */
#include "app/ui/AwardObj.h"

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "platform/base/Numbers.h"
#include "player/items/ItemSlots.h"

void AwardObj::Show(const AwardViewModel& info) {
    switch (info.type) {
        case AwardViewType::Gold: icon->name = IconData::GoldIcon; break;
        case AwardViewType::Diamond: icon->name = IconData::DiamondIcon; break;
        case AwardViewType::Strength: icon->name = IconData::StrengthIcon; break;
        case AwardViewType::LordExp: icon->name = IconData::ExpIcon; break;
        default: icon->name = info.typeIconName; break;
    }
    auto* tip = icon->gameObject->GetOrAdd<ItemTipDisplay>();
    // Reads the sprite name just set as an id, so the switch must run first. A name that isn't a
    // number becomes 0; if no item is found, the tip gets just a name.
    if (const ItemConfig* item = ConfigManager::itemData.GetConfigByID(ParseInt(icon->name).value_or(0)))
        tip->DataBindConfig(item);
    else
        tip->SetName(info.Name());
    numLb->text = "X" + std::to_string(info.awardNum);
    gameObject->SetActive(true);
}

void AwardObj::ShowAwardList(const std::vector<AwardObj*>& itemList, const AwardViewModel::List& viewModels) {
    ShowRows(itemList, viewModels, &AwardObj::Show);
}

AwardObj* GameFactory::CreateMailAward() {
    return CreateUIOBJ<AwardObj>("MailAward");
}

static void BuildAwardObj(AwardObj& slot, Layout& ui) {
    ui.Size(84, 96);
    // Icon and gap take 64 + 4 = 68 of the height of 96, leaving 28 for the count.
    ui.Column({.width = 84, .height = 96, .gap = 4, .crossAlign = Align::Middle}, [&] {
        slot.icon = ui.Sprite(64, 64, Skin::Slot);
        slot.numLb = ui.CenteredLabel(18, 84);
    });
}

static const Template<AwardObj> awardObj("Prefabs/UI/AwardObj", BuildAwardObj);
static const Template<AwardObj> mailAward("Prefabs/UI/MailAward", BuildAwardObj);
