/*
 * Shows items in small slots and explains them in tips. ItemTipDisplay composes its text when it
 * is bound to an item, shows it while the object is pressed, and passes a tap on to whatever lies
 * behind. ItemAwardSlot binds such a tip to the award it displays. ItemInfoToolTip is a separate
 * panel, looked up once and then reused, which is filled anew and placed beside the finger for
 * each item.
 */
#include "player/items/ItemSlots.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "player/items/SkillToolTip.h"

void BaseItemSlot::Show(const ItemConfig* config) {
    // Null hides the slot; the icon and m_config keep their last values.
    if (!config) {
        Hide();
        return;
    }
    icon->name = config->icon;
    m_config = config;
    gameObject->SetActive(true);
}

void BaseItemSlot::Hide() {
    gameObject->SetActive(false);
}

void ItemTipDisplay::OnCreate() {
    OnPress(gameObject, {this, &ItemTipDisplay::OnPressed});
    AddClick(gameObject, {this, &ItemTipDisplay::OnTapped});
}

void ItemTipDisplay::DataBind(int typeId) {
    DataBindConfig(ConfigManager::itemData.GetConfigByID(typeId));
}

void ItemTipDisplay::DataBindConfig(const ItemConfig* config) {
    // SetName comes first because it overwrites tipText, while the lines below append to it. For a
    // null config the empty name clears the text of the previous item.
    SetName(config ? config->name : "");
    if (!config) return;
    // Empty parts are skipped together with their blank line, so an item with only a source shows
    // the name, one blank line and the source.
    if (!config->desc.empty()) tipText += "\n\n" + EngineUtils::ColorSurrondText(descColor, config->desc);
    if (!config->produceDesc.empty())
        tipText += "\n\n" + EngineUtils::ColorSurrondText(itemSourceColor, config->produceDesc);
}

void ItemTipDisplay::SetName(const std::string& name) {
    tipText = name.empty() ? "" : EngineUtils::ColorSurrondText(nameColor, name);
}

void ItemTipDisplay::OnPressed(GameObject*, bool pressed) {
    auto& listener = *ClickListener::Of(gameObject);
    if (!listener.clickHandler) listener.sound.clear();  // the tap sounds like what lies behind
    // Releasing passes an empty text, which ends the tip. Without a tipPos the tip is placed at
    // the object itself.
    SkillToolTip::ShowTip(pressed ? tipText : "", tipPos ? tipPos : gameObject);
}

void ItemTipDisplay::OnTapped() {
    // An object with its own click handler keeps the tap. Otherwise the tap goes to the nearest
    // listener above, so a slot inside a button still triggers the button.
    if (ClickListener::Of(gameObject)->clickHandler) return;
    // The search starts at the parent, since this object has a listener of its own that could
    // otherwise be found and clicked again.
    const GameObject* parent = gameObject->Parent();
    if (auto* listenerBehind = parent ? parent->FindInAncestors<ClickListener>() : nullptr) listenerBehind->Click();
}

void ItemAwardSlot::ShowAward(int typeId, int getNum) {
    // Type 0 stands for no award.
    if (typeId == 0) {
        Hide();
        return;
    }
    icon->name = IconData::GetAwardIcon(typeId);
    numLb->text = std::to_string(getNum);
    if (tipDisplay) tipDisplay->DataBind(typeId);
    gameObject->SetActive(true);
}

void ItemAwardSlot::Hide() {
    if (tipDisplay) tipDisplay->Clear();
    gameObject->SetActive(false);
}

ItemAwardSlot* GameFactory::CreateItemAwardSlot() {
    return CreateUIOBJ<ItemAwardSlot>("ItemAwardSlot");
}

void ItemInfoToolTip::ShowTip(const ItemConfig* config, const GameObject* anchor) {
    static Ref<ItemInfoToolTip> instance;
    // The lookup is repeated as long as the reference is empty; without a panel in the scene the
    // call does nothing.
    if (!instance) instance = FindComponent<ItemInfoToolTip>();
    if (!instance) return;
    // The anchor isn't read on this path, so it matters only when a config is given.
    if (!config) return instance->Hide();
    instance->Show(*config);
    GameObject& panel = *instance->toolTip->gameObject;
    const glm::vec2 tipPosition = CustomToolTip::PositionBesideFinger(anchor->Position(), panel.Get<Widget>()->size);
    // Only x and y change; the panel keeps its depth.
    panel.SetPosition({tipPosition, panel.Position().z});
}

void ItemInfoToolTip::Show(const ItemConfig& config) {
    nameLb->text = config.name;
    descLb->text = config.desc;
    priceLb->text = std::to_string(config.price);
    icon->name = config.icon;
    toolTip->gameObject->SetActive(true);
    toolTip->ShowToolTip(true);
}

static const Template<ItemAwardSlot> itemAwardSlot("Prefabs/UI/ItemAwardSlot", [](ItemAwardSlot& slot, Layout& ui) {
    ui.Size(72, 92);
    ui.Column({.width = 72, .gap = 2, .crossAlign = Align::Middle}, [&] {
        slot.icon = ui.Sprite(64, 64);
        slot.numLb = ui.CenteredLabel(18, 72);
    });
    // The tip sits on the slot's own object, so a press on the icon or the number is meant for the
    // same tip.
    slot.tipDisplay = slot.gameObject->Add<ItemTipDisplay>();
});

static const Template<ItemInfoToolTip> itemInfoToolTip("Prefabs/UI/ItemInfoToolTip", [](ItemInfoToolTip& tip,
                                                                                        Layout& ui) {
    constexpr float Width = 400, Height = 172, ContentWidth = 250;
    ui.FullScreen();
    ui.Panel(900, [&] {
        ui.Background(Skin::Paper, {.width = Width, .height = Height, .padding = 18}, [&] {
            // ShowTip positions this panel itself, so the layout has to leave it alone. Hiding it
            // doesn't deactivate the root object that carries ItemInfoToolTip.
            tip.toolTip = ui.IgnoreLayout(ui.Here())->Add<CustomToolTip>();
            ui.Row({.gap = 16, .fill = true}, [&] {
                tip.icon = ui.Sprite(96, 96);
                ui.Column({.gap = 6, .fill = true}, [&] {
                    tip.nameLb = ui.Label(24, ContentWidth);
                    tip.descLb = ui.Paragraph(21, ContentWidth, 74);
                    ui.Row({.gap = 8}, [&] {
                        ui.Text("售价", 18, Theme::SecondaryText);
                        ui.Sprite(22, 22, IconData::GoldIcon);
                        tip.priceLb = ui.Label(20, 120);
                    });
                });
            });
        });
    });
    tip.toolTip->gameObject->SetActive(false);  // hidden until the first press
});
