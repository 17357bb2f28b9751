/*
 * Lets the player choose the beast that fights for a lineup, from cards with a painted landscape.
 * Show stores the lineup, UpdateDisplay marks its current beast, and a tap on an active beast
 * writes the choice back, runs the handler from Init and closes the window. A locked beast only
 * explains its lock. Each card passes its colour and selection to the landscape, which keeps its
 * painted hills until one of these changes.
 */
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
static constexpr glm::vec2 CardSize(526, 330), FlyingBeastPosition(56, 6), StandingBeastPosition(56, -32);
static constexpr float CornerRadius = 14;

void BeastLandscape::PaintHills() {
    constexpr int StepCount = 40;
    // Remembers what the hills were painted for; Draw compares these values to decide when to
    // paint again.
    m_paintedColor = color;
    m_isPaintedAsSelected = isSelected;
    m_hills = {};
    const Color hazeColor = isSelected ? Color::Bytes(248, 208, 146) : Theme::Card;
    // The second ridge lies lower and is added later, so it covers the first. On a card 330 high
    // that isn't selected, the base lines are at about -40 and -86.
    for (int ridgeIndex = 0; ridgeIndex < 2; ++ridgeIndex) {
        const float baseY = size.y * (isSelected ? -0.22f - 0.11f * ridgeIndex : -0.12f - 0.14f * ridgeIndex),
                    amplitude = 16;
        Ink::Polyline outline;
        for (int i = 0; i <= StepCount; ++i) {
            const float widthFraction = static_cast<float>(i) / StepCount;
            // Derived from the ridge and the colour, so that a card gets the same hills at each
            // repaint, while cards with different greens usually differ. A green of 0.5 gives
            // seeds 23 and 24.
            const int seed = 3 + ridgeIndex + static_cast<int>(color.g * 40);
            outline.push_back(
                {(widthFraction - 0.5f) * size.x, baseY + amplitude * Ink::Wave(seed, widthFraction * 2.6f)});
        }
        // The ridge line runs from left to right, and the outline then follows the bottom right
        // and bottom left corners. For a card of 526 by 330 the arcs' centres are 249 and 151 from
        // the middle, which keeps the hills inside the rounded card. With the arcs swapped, the
        // outline would cross itself.
        const glm::vec2 cornerCenter = size / 2.0f - CornerRadius;
        for (const glm::vec2 point :
             Ink::EllipsePoints({cornerCenter.x, -cornerCenter.y}, glm::vec2(CornerRadius), 6, 0, -90)) {
            outline.push_back(point);
        }
        for (const glm::vec2 point : Ink::EllipsePoints(-cornerCenter, glm::vec2(CornerRadius), 6, -90, -180))
            outline.push_back(point);
        const Color groundColor = isSelected ? Color::Bytes(206, 104, 62) : color;
        // The nearer ridge has the stronger colour, 0.4 against 0.24, or 0.85 against 0.55 if
        // selected. Both fade to 30 percent of that strength across the gradient.
        const float colorStrength = isSelected ? 0.55f + 0.3f * ridgeIndex : 0.24f + 0.16f * ridgeIndex;
        m_hills.Add(Ink::Gradient(outline, Color::Mix(hazeColor, groundColor, colorStrength),
                                  Color::Mix(hazeColor, groundColor, colorStrength * 0.3f)));
    }
}

void BeastLandscape::Draw(Painter& painter) {
    if (m_hills.IsEmpty() || m_paintedColor != color || m_isPaintedAsSelected != isSelected) PaintHills();
    painter.Shadow({0, -4}, size, CornerRadius, 8, Ink::Black.Faded(0.3f));
    if (isSelected) {
        painter.Box({0, 0}, size, CornerRadius, Color::Bytes(214, 118, 62), Color::Bytes(248, 208, 146));
        // Drawn before the hills, which cover its lower part: the sun reaches down to 12 - 140 =
        // -128, while the first selected ridge lies around -73.
        constexpr glm::vec2 SunPosition(60, 12);
        constexpr float SunRadius = 140;
        painter.Ellipse(SunPosition, glm::vec2(SunRadius), Color::Bytes(255, 253, 238), Color::Bytes(255, 232, 164));
    } else {
        painter.Box({0, 0}, size, CornerRadius, Color::Bytes(252, 247, 235), Color::Bytes(241, 231, 208));
    }
    painter.Draw(m_hills);
    // Drawn after the hills, so that it lies on the ground, 44 below the position of a standing
    // beast.
    if (hasShadow) Ink::DrawLight(painter, StandingBeastPosition - glm::vec2(0, 44), {190, 22}, Ink::Black.Faded(0.7f));
}

void BeastChooseItem::Show(const BeastInfo& beast, bool isSelected) {
    // A beast without a config uses type 0 for its name and colour.
    const int type = beast.config ? beast.config->type : 0;
    painting->Show(beast.config, beast.Active());
    // Comes after painting->Show, because IsFlying has to refer to the beast that was just bound.
    // Moving the parent leaves the painting's own position alone.
    painting->gameObject->Parent()->localPosition =
        glm::vec3(painting->IsFlying() ? FlyingBeastPosition : StandingBeastPosition, 0);
    landscape->hasShadow = beast.Active() && !painting->IsFlying();
    nameLb->text = TextManger::GetBeastName(type);
    landscape->color = Skin::SealOf(std::to_string(type)).color;
    landscape->isSelected = isSelected;
    levelOrLockReasonLb->text =
        beast.Active() ? Format("{0}级  战斗力{1}", beast.curLv, beast.power) : BeastItem::LockText(beast);
    nameLb->SetAlpha(beast.Active() ? 1 : 0.5f);
    highlightObj->enabled = isSelected;
}

void BeastChooseWindow::Init(Handler<> onChange) {
    onBeastChange = std::move(onChange);
    FullScreenWindow::Init();
}

void BeastChooseWindow::Show(const std::shared_ptr<ZhenRongInfo>& lineup) {
    info = lineup;
    // Without a lineup there is nothing to compare or change, so the window isn't opened.
    if (!info) return;
    FullScreenWindow::Show();
}

void BeastChooseWindow::UpdateDisplay() {
    itemList->Show(UserInfo::lordInfo->beastMap, [this](BeastChooseItem& item, const auto& entry) {
        const std::shared_ptr<BeastInfo> beast = entry.second;
        item.Show(*beast, beast->typeId == info->CurChooseBeastTypeId);
        // The handler holds its own shared pointer, so a tap chooses the beast that was bound to
        // this card and keeps it alive until then.
        OnClick(item.gameObject, {this, [this, beast] { ChooseBeast(*beast); }});
    });
}

void BeastChooseWindow::ChooseBeast(const BeastInfo& beast) {
    if (beast.Active()) {
        // The lineup is changed before the handler runs, so that the handler already sees the new
        // beast.
        info->SetInBattleBeast(beast.typeId);
        onBeastChange();
        Hide();
    } else {
        BeastItem::ShowLockReason(beast);
    }
}

static const Template<BeastChooseItem> beastChooseItem("Prefabs/UI/BeastChooseItem", [](BeastChooseItem& item,
                                                                                        Layout& ui) {
    ui.Size(CardSize.x, CardSize.y);
    ui.Stack(CardSize.x, CardSize.y, [&] {
        item.highlightObj = ui.Glow(ui.Here());
        item.highlightObj->radius = CornerRadius;
        item.landscape = ui.Add<BeastLandscape>(CardSize.x, CardSize.y);
        ui.At(FlyingBeastPosition.x, FlyingBeastPosition.y,
              [&] { item.painting = BeastPainting::Make(ui, 400, 300, 43); });
        ui.At(-212, 62, [&] { item.nameLb = ui.VerticalText(58, 150); });
        ui.At(0, -130, [&] { item.levelOrLockReasonLb = ui.Label(28, CardSize.x - 60); });
        item.levelOrLockReasonLb->alignment = Label::Alignment::Left;
    });
});

static const Template<BeastChooseWindow> beastChooseWindow("Prefabs/UI/BeastChooseWindow", [](BeastChooseWindow& window,
                                                                                              Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Land();
        ui.At(-576, 190, [&] { ui.VerticalText("出战神兽", 62); });
        constexpr float CardGap = 20;  // space around the cards for their glow
        ui.At(21, 0, [&] {
            // Holds two by two cards with a gap between them and padding on both sides: 2 * 526 +
            // 3 * 20 = 1112 wide and 2 * 330 + 3 * 20 = 720 high.
            ui.Scroll(
                {.width = 2 * CardSize.x + 3 * CardGap, .height = 2 * CardSize.y + 3 * CardGap, .padding = CardGap},
                [&] { window.itemList = ui.List<BeastChooseItem>("Prefabs/UI/BeastChooseItem", 2, {.gap = CardGap}); });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
