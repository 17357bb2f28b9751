#include "player/lineup/BeastChooseWindow.h"

#include "app/texts/TextManger.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Format.h"
#include "platform/ui/Shapes.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/beasts/BeastItem.h"
#include "player/beasts/BeastPainting.h"

// Size of a card, and the positions of flying and standing beasts on it.
static constexpr glm::vec2 Card(526, 330), Flying(56, -4), Standing(56, -32);
static constexpr float Corner = 14;

void BeastLand::Paint() {
    constexpr int Steps = 40;
    m_made = color;
    m_madeChosen = isChosen;
    m_hills = {};
    const Color haze = isChosen ? Color::Bytes(248, 208, 146) : Theme::Card;
    for (int range = 0; range < 2; ++range) {
        const float foot = size.y * (isChosen ? -0.22f - 0.11f * range : -0.12f - 0.14f * range), swing = 16;
        Ink::Polyline outline;
        for (int i = 0; i <= Steps; ++i) {
            const float part = static_cast<float>(i) / Steps;
            const int seed = 3 + range + static_cast<int>(color.g * 40);
            outline.push_back({(part - 0.5f) * size.x, foot + swing * Ink::Wave(seed, part * 2.6f)});
        }
        const glm::vec2 inner = size / 2.0f - Corner;
        for (const glm::vec2 point : Ink::Oval({inner.x, -inner.y}, glm::vec2(Corner), 6, 0, -90)) {
            outline.push_back(point);
        }
        for (const glm::vec2 point : Ink::Oval(-inner, glm::vec2(Corner), 6, -90, -180)) outline.push_back(point);
        const Color earth = isChosen ? Color::Bytes(206, 104, 62) : color;
        const float strength = isChosen ? 0.55f + 0.3f * range : 0.24f + 0.16f * range;
        m_hills.Add(
            Ink::Gradient(outline, Color::Mix(haze, earth, strength), Color::Mix(haze, earth, strength * 0.3f)));
    }
}

void BeastLand::Draw(Painter& painter) {
    if (m_hills.IsEmpty() || m_made != color || m_madeChosen != isChosen) Paint();
    painter.Shadow({0, -4}, size, Corner, 8, Ink::Black.Faded(0.3f));
    if (isChosen) {
        painter.Box({0, 0}, size, Corner, Color::Bytes(214, 118, 62), Color::Bytes(248, 208, 146));
        constexpr glm::vec2 Sun(60, 12);
        constexpr float Radius = 140;
        painter.Ellipse(Sun, glm::vec2(Radius), Color::Bytes(255, 253, 238), Color::Bytes(255, 232, 164));
    } else {
        painter.Box({0, 0}, size, Corner, Color::Bytes(252, 247, 235), Color::Bytes(241, 231, 208));
    }
    painter.Draw(m_hills);
    if (hasShadow) Ink::DrawLight(painter, Standing - glm::vec2(0, 44), {190, 22}, Ink::Black.Faded(0.7f));
}

void BeastChooseItem::Show(const BeastInfo& beast, bool isChosen) {
    const int type = beast.config ? beast.config->type : 0;
    painting->Show(beast.config, beast.Active());
    painting->gameObject->Parent()->localPosition = glm::vec3(painting->Flies() ? Flying : Standing, 0);
    land->hasShadow = beast.Active() && !painting->Flies();
    nameLb->text = TextManger::GetBeastName(type);
    land->color = Skin::SealOf(std::to_string(type)).color;
    land->isChosen = isChosen;
    stateLb->text = beast.Active() ? Format("{0}级  战斗力{1}", beast.curLv, beast.power) : BeastItem::LockText(beast);
    nameLb->SetAlpha(beast.Active() ? 1 : 0.5f);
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
    ui.Size(Card.x, Card.y);
    ui.Stack(Card.x, Card.y, [&] {
        item.highlightObj = ui.Glow(ui.Here());
        item.highlightObj->radius = Corner;
        item.land = ui.Add<BeastLand>(Card.x, Card.y);
        ui.At(Flying.x, Flying.y, [&] { item.painting = BeastPainting::Make(ui, 400, 300, 43); });
        ui.At(-212, 62, [&] { item.nameLb = ui.VerticalText(58, 150); });
        ui.At(0, -130, [&] { item.stateLb = ui.Label(28, Card.x - 60); });
        item.stateLb->alignment = Label::Alignment::Left;
    });
});

static const Template<BeastChooseWindow> beastChooseWindow("Prefabs/UI/BeastChooseWindow", [](BeastChooseWindow& window,
                                                                                              Layout& ui) {
    ui.Screen(window, [&] {
        ui.Land();
        ui.At(-576, 190, [&] { ui.VerticalText("出战神兽", 62); });
        constexpr float Gap = 20;  // space around the cards for their glow
        ui.At(21, 0, [&] {
            ui.Scroll({.width = 2 * Card.x + 3 * Gap, .height = 2 * Card.y + 3 * Gap, .padding = Gap}, [&] {
                window.itemList = ui.List<BeastChooseItem>("Prefabs/UI/BeastChooseItem", 2, {.gap = Gap});
            });
        });
        ui.Corner(window.closeBtn);
    });
});
