/*
 * Draws a gang's flag from its size and badge text, and lets the player pick one of four such
 * flags. The badge text is parsed to a number from 1 to 4 that selects sign and colour, or to 0,
 * which gives the plain style. BadgeChoice::Make builds the background, flags and arrows, and
 * OnCreate then connects the arrows and calls Show, which gives every flag its size and place. The
 * selected index is shared with the background's painter, so the light and the slot follow the
 * selection at the next painting.
 */
#include "social/gang/GangFlag.h"

#include <charconv>

#include "app/ui/PageIndicator.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Painting.h"

namespace {

struct Badge {
    const char* sign;
    Color color;
};
constexpr Badge NoBadge{"", Color::Bytes(126, 118, 106)};
// Entry i holds badge number i + 1, so the order must agree with the numbers in the badge names:
// "badge1" is the first entry.
constexpr std::array<Badge, GangFlag::BadgeCount> AllBadges{Badge{"义", Color::Bytes(176, 40, 34)},
                                                            {"忠", Color::Bytes(62, 76, 138)},
                                                            {"仁", Color::Bytes(44, 110, 92)},
                                                            {"勇", Color::Bytes(176, 118, 30)}};

// Returns a reference to a constant that lives as long as the program, so callers may keep it.
const Badge& FindBadge(const std::string& name) {
    const int index = GangFlag::BadgeIndex(name);
    return index > 0 ? AllBadges[static_cast<size_t>(index) - 1] : NoBadge;
}

// A round paper emblem with a golden border.
void DrawEmblem(Painter& painter, glm::vec2 center, float radius, const Badge& badge) {
    const glm::vec2 radii(radius);
    const Color shadowColor = Ink::Black.WithAlpha(0.35f);
    painter.Ellipse(center - glm::vec2(0, radius * 0.06f), radii * 1.04f, shadowColor, shadowColor);
    painter.Ellipse(center, radii, Color::Bytes(255, 250, 234), Color::Bytes(244, 226, 190));
    painter.Ring(center, radii, radius * 0.1f, Color::Bytes(222, 174, 84));
    painter.Ring(center, radii * 0.84f, radius * 0.03f, badge.color.Faded(0.7f));
    const float size = radius * 1.22f;
    // The sign is painted twice, shifted 1.2% of its size to the left and to the right, which
    // thickens its strokes. At radius 50 the size is 61 and each shift about 0.7.
    for (const float offsetX : {-0.012f, 0.012f})
        painter.Text(center + glm::vec2(offsetX * size, 0), badge.sign, size, badge.color);
}

}  // namespace

// Finds "badge" anywhere in the text and reads the digits right after it. "badge3" gives 3 and
// "badge2x" gives 2, while "badge12" is out of range and gives 0.
int GangFlag::BadgeIndex(const std::string& badge) {
    const size_t prefixStart = badge.find("badge");
    if (prefixStart == std::string::npos) return 0;
    int index = 0;
    // The 5 skips the word "badge". If no digits follow or the number overflows, from_chars leaves
    // index at 0, which is the result for an unknown badge.
    std::from_chars(badge.data() + prefixStart + 5, badge.data() + badge.size(), index);
    return index >= 1 && index <= BadgeCount ? index : 0;
}

GangFlag* GangFlag::Make(Layout& ui, glm::vec2 clothSize, float poleExtension) {
    auto* flag = ui.Add<GangFlag>(clothSize.x, clothSize.y);
    ui.InFrontOf(flag->gameObject, 0, 0, [&] { flag->nameLb = ui.VerticalText(44, 100, Color::Bytes(255, 240, 206)); });
    // Resize writes to nameLb, so the label has to exist by now.
    flag->Resize(clothSize, poleExtension);
    return flag;
}

// Sets the size of the cloth and the length of the pole below it. The gang's name gets the area below the emblem.
void GangFlag::Resize(glm::vec2 clothSize, float poleExtension) {
    size = flagSize = clothSize;
    m_poleLengthBelowCloth = poleExtension;
    // The emblem's diameter and 0.34 widths of spacing are taken off the height. A cloth of 214 x
    // 440 has an emblem radius of 62.06, which leaves 440 - 124.12 - 72.76 = 243.12 for the name.
    const float nameHeight = flagSize.y - 2 * EmblemRadius() - flagSize.x * 0.34f;
    nameLb->fontSize = static_cast<int>(flagSize.x * 0.31f);
    nameLb->size = {flagSize.x * 0.36f, nameHeight};  // width of one column of vertical text
    // The first term would put the name on the lower edge of the cloth, and the second lifts it by
    // 0.08 widths. It is the label's parent that moves, relative to the cloth's centre: for 214 x
    // 440 to -98.44 + 17.12 = -81.32.
    nameLb->gameObject->Parent()->localPosition = {0, (nameHeight - flagSize.y) / 2 + flagSize.x * 0.08f, 0};
}

void GangFlag::Draw(Painter& painter) {
    const Badge& badgeStyle = FindBadge(badge);
    const float poleWidth = flagSize.x * 0.06f + 1;
    const glm::vec2 topLeft(-flagSize.x / 2, flagSize.y / 2);
    const Color tintColor = isDimmed ? Color::Bytes(150, 128, 128) : Color{};
    // The pole starts below the cloth and is 14 longer than cloth and extension together, so its
    // tip rises above the cloth. It is painted first and the cloth hangs in front of it.
    Garden::DrawPole(painter, topLeft - glm::vec2(poleWidth / 2, flagSize.y + m_poleLengthBelowCloth),
                     flagSize.y + m_poleLengthBelowCloth + 14, poleWidth);
    painter.Push(topLeft);
    Garden::DrawCloth(painter, flagSize, badgeStyle.color, BadgeIndex(badge), tintColor);
    painter.Pop();
    if (!*badgeStyle.sign) return;
    // The emblem's upper edge lies 0.08 widths below the top of the cloth. Of the 0.34 widths that
    // Resize reserves, another 0.08 are below the name, so 0.18 separate emblem and name.
    const glm::vec2 emblemCenter(2, flagSize.y / 2 - EmblemRadius() - flagSize.x * 0.08f);
    DrawEmblem(painter, emblemCenter, EmblemRadius(), badgeStyle);
    // The tint above reaches only the cloth, so the emblem is darkened by a translucent disc,
    // slightly larger to cover its border too.
    const Color dimColor = Color::Bytes(44, 30, 34, 110);
    if (isDimmed) painter.Ellipse(emblemCenter, glm::vec2(EmblemRadius() * 1.06f), dimColor, dimColor);
}

// --- Choosing a badge

namespace {

constexpr glm::vec2 SmallFlagSize(104, 236), LargeFlagSize(214, 440);
constexpr float SmallFlagSpacing = 142, LargeFlagSpacing = 262;
// One flag is large and three are small whichever is selected, so the row keeps its width of 3 *
// 142 + 262 = 688 and the arrows can stay in place.
constexpr float ChoiceWidth = 3 * SmallFlagSpacing + LargeFlagSpacing;

void DrawEveningMeadow(Painter& painter) {
    painter.Push({0, 60});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    Ink::DrawWallGradient(painter, {0, -331}, {Screen::Full, 62}, Color::Bytes(199, 188, 142),
                          Color::Bytes(199, 188, 142));
    // Built at the first painting and kept. Its colours are translucent, so the meadow painted
    // before it shows through as if at dusk.
    static const Mesh eveningSky = Ink::FullScreenGradient({{360, Color::Bytes(44, 32, 46, 236)},
                                                            {100, Color::Bytes(70, 42, 48, 214)},
                                                            {-360, Color::Bytes(34, 24, 24, 240)}});
    painter.Draw(eveningSky);
}

}  // namespace

BadgeChoice* BadgeChoice::Make(Layout& ui, float centerX, float bottomY) {
    auto* background = ui.Add<Painting>(Screen::Full, Screen::Full);
    auto* choice = background->gameObject->Add<BadgeChoice>();
    choice->m_flagRowCenterX = centerX;
    choice->m_flagRowBottomY = bottomY;
    background->isDark = true;
    background->paint = [choice](Painter& painter) {
        DrawEveningMeadow(painter);
        choice->DrawSelectedFlagSlot(painter);
    };
    ClickListener::Of(background->gameObject);
    for (int i = 1; i <= GangFlag::BadgeCount; ++i) {
        ui.InFrontOf(background->gameObject, 0, 0,
                     [&] { choice->flags.push_back(ui.IgnoreLayout(GangFlag::Make(ui, SmallFlagSize, 100))); });
        choice->flags.back()->badge = GangFlag::BadgeName(i);
    }
    const auto addArrow = [&](float horizontalSign, const char* sprite, const char* name) {
        GameObject* button = nullptr;
        // The arrows stand 344 + 44 = 388 to either side of the row's centre. With centerX = -210
        // they are at -598 and 178.
        ui.InFrontOf(background->gameObject, centerX + horizontalSign * (ChoiceWidth / 2 + 44), bottomY + 214, [&] {
            button = PageIndicator::BuildArrow(ui, {0, 0}, sprite, name);
        });
        return button;
    };
    choice->leftBtn = addArrow(-1, Skin::ArrowLeft, "badgeLeftBtn");
    choice->rightBtn = addArrow(1, Skin::ArrowRight, "badgeRightBtn");
    return choice;
}

void BadgeChoice::OnCreate() {
    // The arrows stay clickable at both ends of the row, where Show ignores the resulting 0 or 5.
    OnClick(leftBtn, {this, [this] { Show(m_index - 1); }});
    OnClick(rightBtn, {this, [this] { Show(m_index + 1); }});
    Show(m_index);
}

// Lays out the row from left to right, with leftX as the left end of the current flag's space.
// With the centre at 0 and index 2, leftX runs through -344, -202, 60 and 202, and the flags'
// centres are at -272, -75, 132 and 274.
void BadgeChoice::Show(int index) {
    if (index < 1 || index > GangFlag::BadgeCount) return;
    m_index = index;
    float leftX = m_flagRowCenterX - ChoiceWidth / 2;
    for (int i = 1; i <= GangFlag::BadgeCount; ++i) {
        GangFlag& flag = *flags[static_cast<size_t>(i) - 1];
        const bool isSelected = i == index;
        const glm::vec2 clothSize = isSelected ? LargeFlagSize : SmallFlagSize;
        const float poleExtension = isSelected ? 100.0f : 84.0f;
        flag.Resize(clothSize, poleExtension);
        flag.isDimmed = !isSelected;
        flag.nameLb->gameObject->SetActive(isSelected);
        // A flag's position is the centre of its cloth, so pole extension and half the cloth are
        // added to the height of the pole's foot. The selected flag is centred at 100 + 220 = 320
        // above the row's bottom, the others at 26 + 84 + 118 = 228.
        flag.gameObject->localPosition = {leftX + 20 + clothSize.x / 2,
                                          m_flagRowBottomY + (isSelected ? 0 : 26) + poleExtension + clothSize.y / 2,
                                          0};
        leftX += isSelected ? LargeFlagSpacing : SmallFlagSpacing;
    }
    leftBtn->Get<Widget>()->SetAlpha(index > 1 ? 1 : 0.35f);
    rightBtn->Get<Widget>()->SetAlpha(index < GangFlag::BadgeCount ? 1 : 0.35f);
}

void BadgeChoice::ShowGangName(const std::string& name) {
    for (GangFlag* flag : flags) flag->nameLb->text = name;
}

void BadgeChoice::DrawSelectedFlagSlot(Painter& painter) const {
    // The flags before the selected one are all small, so their number times the small spacing
    // leads to its pole. For index 2 and centre 0 this is -344 + 14 + 142 = -188, under the foot
    // of the pole.
    const float leftX = m_flagRowCenterX - ChoiceWidth / 2 + 14 + SmallFlagSpacing * static_cast<float>(m_index - 1);
    Ink::DrawLight(painter, {leftX + 110, m_flagRowBottomY + 330}, {330, 360}, Color::Bytes(255, 206, 110, 150));
    Garden::DrawEmptySlot(painter, {leftX, m_flagRowBottomY}, {66, 18});
}
