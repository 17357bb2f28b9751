/*
 * Fills the enemy pieces and drop icons shown before a battle and opens a tooltip while one is
 * pressed. Build lays out an enemy slot, Init ties it to a monster and its config, and the press
 * handler passes both to the shared tooltip's Show. The templates at the end build the tooltip and
 * the drop item, and set the widget pointers that the methods use without checking them.
 */
#include "modes/chapters/FighterBriefSlot.h"

#include "app/ui/StarObj.h"
#include "battle/MonsterInfo.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/ui/Painting.h"

void FighterInfoToolTip::Show(const FighterConfig& config, int lv, const GameObject* position) {
    icon->name = config.iconName;
    nameLb->text = config.name;
    lvLb->text = "LV:" + std::to_string(lv);
    descLb->text = config.desc;
    const glm::vec2 beside = CustomToolTip::PositionBesideFinger(position->Position(), gameObject->Get<Widget>()->size);
    // Only x and y come from the pressed object; the tooltip keeps its own z, and with it its
    // depth.
    gameObject->SetPosition({beside, gameObject->Position().z});
    toolTip->ShowToolTip(true);
}

// The layout callbacks run during the call, so slot is set before it is returned. The toolTip
// pointer is left null here; until the caller sets it, presses on the slot do nothing.
FighterBriefSlot* FighterBriefSlot::Build(Layout& ui, glm::vec2 position, float size) {
    FighterBriefSlot* slot = nullptr;
    ui.At(position.x, position.y, [&] {
        ui.Stack(size, size, [&] {
            slot = ui.Here()->Add<FighterBriefSlot>();
            ui.At(0, -size * 0.46f, [&] {  // the shadow on the ground
                // Captures size by value, because painting happens after Build has returned. At
                // size 100 the area is 140 by 36, which just holds the ellipse with radii 70 and
                // 18.
                ui.Add<Painting>(size * 1.4f, size * 0.36f)->paint = [size](Painter& painter) {
                    painter.Ellipse({0, 0}, glm::vec2(0.7f, 0.18f) * size, Ink::Black.WithAlpha(0.6f),
                                    Ink::Black.WithAlpha(0));
                };
            });
            slot->icon = ui.Piece(size);
            slot->icon->hasStageRim = true;
            slot->icon->facesLeft = true;
            ui.At(0, -size * 0.5f - 12, [&] {
                ui.Background(Skin::Note, {.height = 28, .padding = 5, .crossAlign = Align::Middle},
                              [&] { slot->starObj = ui.Stars<StarObj>(FighterConfig::MaxStar, 18); });
            });
        });
    });
    return slot;
}

void FighterBriefSlot::OnCreate() {
    OnPress(gameObject, {this, &FighterBriefSlot::OnPressChange});
}

// Keeps the address of info, so the record must outlive any press on this slot. An unknown typeID
// gives a null config: the icon name is then empty and no tooltip opens, but stage and stars are
// still shown.
void FighterBriefSlot::Init(const MonsterInfo& info) {
    m_info = &info;
    m_config = ConfigManager::fighterConfig.GetConfigByID(info.typeID);
    icon->name = m_config ? m_config->iconName : "";
    icon->stage = info.stage;
    starObj->ShowCurStar(info.star);
    gameObject->SetActive(true);
}

void FighterBriefSlot::OnPressChange(GameObject*, bool pressed) {
    if (!toolTip) return;
    // Init sets m_info and m_config together, so a config that is not null also guarantees the
    // monster record read below.
    if (pressed && m_config) {
        toolTip->Show(*m_config, m_info->level, gameObject);
    } else {
        toolTip->Hide();
    }
}

void BattleAwardItem::OnCreate() {
    OnPress(gameObject, {this, &BattleAwardItem::OnPressChange});
}

void BattleAwardItem::OnPressChange(GameObject*, bool pressed) {
    ItemInfoToolTip::ShowTip(pressed ? m_config : nullptr, gameObject);
}

// The piece, the gap and the description take 92 + 14 + 300 = 406 of the card's 440 units; a wider
// description needs a wider card.
static const Template<FighterInfoToolTip> fighterInfoToolTip("Prefabs/UI/FighterInfoToolTip",
                                                             [](FighterInfoToolTip& tip, Layout& ui) {
                                                                 ui.Card(440, 150);
                                                                 tip.toolTip = tip.gameObject->Add<CustomToolTip>();
                                                                 ui.Row({.gap = 14, .fill = true}, [&] {
                                                                     tip.icon = ui.Piece(92);
                                                                     ui.Column({.gap = 4, .fill = true}, [&] {
                                                                         ui.Row([&] {
                                                                             tip.nameLb = ui.Label(22);
                                                                             tip.lvLb =
                                                                                 ui.Label(18, 70, Theme::SecondaryText);
                                                                         });
                                                                         tip.descLb = ui.Paragraph(21, 300, 84);
                                                                     });
                                                                 });
                                                             });

static const Template<BattleAwardItem> drop("Prefabs/UI/BattleAwardItem", [](BattleAwardItem& item, Layout& ui) {
    ui.Size(62, 62);
    item.icon = ui.Sprite(62, 62);
});
