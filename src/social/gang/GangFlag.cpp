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
constexpr std::array<Badge, GangFlag::Badges> AllBadges{Badge{"义", Color::Bytes(176, 40, 34)},
                                                        {"忠", Color::Bytes(62, 76, 138)},
                                                        {"仁", Color::Bytes(44, 110, 92)},
                                                        {"勇", Color::Bytes(176, 118, 30)}};

const Badge& BadgeOf(const std::string& name) {
    const int index = GangFlag::BadgeIndex(name);
    return index > 0 ? AllBadges[static_cast<size_t>(index) - 1] : NoBadge;
}

// A round paper emblem with a golden border.
void DrawEmblem(Painter& painter, glm::vec2 place, float radius, const Badge& badge) {
    const glm::vec2 round(radius);
    const Color shade = Ink::Black.WithAlpha(0.35f);
    painter.Ellipse(place - glm::vec2(0, radius * 0.06f), round * 1.04f, shade, shade);
    painter.Ellipse(place, round, Color::Bytes(255, 250, 234), Color::Bytes(244, 226, 190));
    painter.Ring(place, round, radius * 0.1f, Color::Bytes(222, 174, 84));
    painter.Ring(place, round * 0.84f, radius * 0.03f, badge.color.Faded(0.7f));
    const float size = radius * 1.22f;
    for (const float aside : {-0.012f, 0.012f})
        painter.Text(place + glm::vec2(aside * size, 0), badge.sign, size, badge.color);
}

}  // namespace

int GangFlag::BadgeIndex(const std::string& badge) {
    const size_t word = badge.find("badge");
    if (word == std::string::npos) return 0;
    int index = 0;
    std::from_chars(badge.data() + word + 5, badge.data() + badge.size(), index);
    return index >= 1 && index <= Badges ? index : 0;
}

GangFlag* GangFlag::Make(Layout& ui, glm::vec2 cloth, float below) {
    auto* flag = ui.Add<GangFlag>(cloth.x, cloth.y);
    ui.On(flag->gameObject, 0, 0, [&] { flag->nameLb = ui.VerticalText(44, 100, Color::Bytes(255, 240, 206)); });
    flag->Resize(cloth, below);
    return flag;
}

// Sets the size of the cloth and the length of the pole below it. The gang's name gets the area below the emblem.
void GangFlag::Resize(glm::vec2 clothSize, float below) {
    size = cloth = clothSize;
    m_below = below;
    const float room = cloth.y - 2 * Emblem() - cloth.x * 0.34f;
    nameLb->fontSize = static_cast<int>(cloth.x * 0.31f);
    nameLb->size = {cloth.x * 0.36f, room};  // width of one column of vertical text
    nameLb->gameObject->Parent()->localPosition = {0, (room - cloth.y) / 2 + cloth.x * 0.08f, 0};
}

void GangFlag::Draw(Painter& painter) {
    const Badge& its = BadgeOf(badge);
    const float pole = cloth.x * 0.06f + 1;
    const glm::vec2 corner(-cloth.x / 2, cloth.y / 2);
    const Color tint = isDim ? Color::Bytes(150, 128, 128) : Color{};
    Garden::DrawPole(painter, corner - glm::vec2(pole / 2, cloth.y + m_below), cloth.y + m_below + 14, pole);
    painter.Push(corner);
    Garden::DrawCloth(painter, cloth, its.color, BadgeIndex(badge), tint);
    painter.Pop();
    if (!*its.sign) return;
    const glm::vec2 place(2, cloth.y / 2 - Emblem() - cloth.x * 0.08f);
    DrawEmblem(painter, place, Emblem(), its);
    const Color shade = Color::Bytes(44, 30, 34, 110);
    if (isDim) painter.Ellipse(place, glm::vec2(Emblem() * 1.06f), shade, shade);
}

// --- Choosing a badge

namespace {

constexpr glm::vec2 SmallFlag(104, 236), LargeFlag(214, 440);
constexpr float SmallStep = 142, LargeStep = 262;
constexpr float ChoiceWidth = 3 * SmallStep + LargeStep;

void PaintEvening(Painter& painter) {
    painter.Push({0, 60});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    Ink::DrawWall(painter, {0, -331}, {Screen::Full, 62}, Color::Bytes(199, 188, 142), Color::Bytes(199, 188, 142));
    static const Mesh evening = Ink::Bands({{360, Color::Bytes(44, 32, 46, 236)},
                                            {100, Color::Bytes(70, 42, 48, 214)},
                                            {-360, Color::Bytes(34, 24, 24, 240)}});
    painter.Draw(evening);
}

}  // namespace

BadgeChoice* BadgeChoice::Make(Layout& ui, float middle, float foot) {
    auto* evening = ui.Add<Painting>(Screen::Full, Screen::Full);
    auto* choice = evening->gameObject->Add<BadgeChoice>();
    choice->m_middle = middle;
    choice->m_foot = foot;
    evening->isDark = true;
    evening->paint = [choice](Painter& painter) {
        PaintEvening(painter);
        choice->PaintPlace(painter);
    };
    ClickListener::Of(evening->gameObject);
    for (int i = 1; i <= GangFlag::Badges; ++i) {
        ui.On(evening->gameObject, 0, 0,
              [&] { choice->flags.push_back(ui.Apart(GangFlag::Make(ui, SmallFlag, 100))); });
        choice->flags.back()->badge = GangFlag::BadgeName(i);
    }
    const auto arrow = [&](float side, const char* sprite, const char* name) {
        GameObject* button = nullptr;
        ui.On(evening->gameObject, middle + side * (ChoiceWidth / 2 + 44), foot + 214, [&] {
            button = PageIndicator::BuildArrow(ui, {0, 0}, sprite, name);
        });
        return button;
    };
    choice->leftBtn = arrow(-1, Skin::ArrowLeft, "badgeLeftBtn");
    choice->rightBtn = arrow(1, Skin::ArrowRight, "badgeRightBtn");
    return choice;
}

void BadgeChoice::OnCreate() {
    OnClick(leftBtn, {this, [this](GameObject*) { Show(m_index - 1); }});
    OnClick(rightBtn, {this, [this](GameObject*) { Show(m_index + 1); }});
    Show(m_index);
}

void BadgeChoice::Show(int index) {
    if (index < 1 || index > GangFlag::Badges) return;
    m_index = index;
    float left = m_middle - ChoiceWidth / 2;
    for (int i = 1; i <= GangFlag::Badges; ++i) {
        GangFlag& flag = *flags[static_cast<size_t>(i) - 1];
        const bool isChosen = i == index;
        const glm::vec2 cloth = isChosen ? LargeFlag : SmallFlag;
        const float below = isChosen ? 100.0f : 84.0f;
        flag.Resize(cloth, below);
        flag.isDim = !isChosen;
        flag.nameLb->gameObject->SetActive(isChosen);
        flag.gameObject->localPosition = {left + 20 + cloth.x / 2, m_foot + (isChosen ? 0 : 26) + below + cloth.y / 2,
                                          0};
        left += isChosen ? LargeStep : SmallStep;
    }
    leftBtn->Get<Widget>()->SetAlpha(index > 1 ? 1 : 0.35f);
    rightBtn->Get<Widget>()->SetAlpha(index < GangFlag::Badges ? 1 : 0.35f);
}

void BadgeChoice::ShowName(const std::string& name) {
    for (GangFlag* flag : flags) flag->nameLb->text = name;
}

void BadgeChoice::PaintPlace(Painter& painter) const {
    const float left = m_middle - ChoiceWidth / 2 + 14 + SmallStep * static_cast<float>(m_index - 1);
    Ink::DrawLight(painter, {left + 110, m_foot + 330}, {330, 360}, Color::Bytes(255, 206, 110, 150));
    Garden::DrawFreePlace(painter, {left, m_foot}, {66, 18});
}
