#include "modes/mine/MineRoom.h"

#include <array>
#include <cmath>

#include "modes/mine/MineInfo.h"
#include "modes/mine/Rock.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "player/UserInfo.h"

using Ink::Polyline;

MineRoom* MineRoom::Make(Layout& ui, float width) {
    const float scale = width / Usual.x;
    MineRoom* room = nullptr;
    ui.Stack(width, Usual.y * scale, [&] {
        room = ui.Add<MineRoom>(width, Usual.y * scale);
        ui.At(64 * scale, -18 * scale, [&] { room->owner = ui.Piece(66 * scale); });
        room->owner->facesLeft = true;
    });
    return room;
}

void MineRoom::Show(const MineInfo& mine) {
    const bool isOwn = mine.ownerType == MineOwnerType::Self;
    m_look.holder = mine.ownerType == MineOwnerType::Empty ? Holder::Nobody : isOwn ? Holder::Player : Holder::Other;
    if (mine.config) m_look.type = mine.config->type;
    owner->gameObject->SetActive(m_look.holder != Holder::Nobody);
    owner->wood = isOwn ? Ink::Wood::Ivory : Ink::Wood::Lacquer;
    owner->name = isOwn ? UserInfo::UserIcon : "";
    owner->text = isOwn ? "" : Text::Substring(mine.ownerNick, 0, 1);  // first character of another owner's name
}

void MineRoom::Paint() {
    const auto [type, holder] = m_look;
    const bool isFree = holder == Holder::Nobody, isOwn = holder == Holder::Player, isCave = Rock::IsSpring(type);
    constexpr std::array Sizes{0.9f, 1.0f, 1.06f};
    const glm::vec2 room = glm::vec2(116, 76) * Sizes[static_cast<size_t>(Rock::RichnessOf(type) - 1)];
    const glm::vec2 foot(0, -room.y * 0.56f);
    Polyline wall, shade;
    for (glm::vec2 corner : Rock::Blob({0, 0}, {1, 1}, 0.1f, seed, 44, 2.4f)) {
        if (corner.y < -0.5f) corner.y = -0.5f + (corner.y + 0.5f) * 0.3f;  // makes the room's floor flatter
        wall.push_back(corner * room * glm::vec2(1, corner.y > 0 ? 1.16f : 1.1f));
        shade.push_back(wall.back() * 1.16f);
    }
    const Color heart = isFree  ? Color::Bytes(250, 196, 98)
                        : isOwn ? Color::Bytes(206, 142, 88)
                                : Color::Bytes(126, 94, 74);
    const Color rim = isFree ? Color::Bytes(134, 84, 44) : isOwn ? Color::Bytes(96, 64, 48) : Color::Bytes(62, 46, 40);
    m_mesh = Ink::Bulge(shade, {0, 0}, Color::Bytes(22, 16, 15), Color::Bytes(22, 16, 15, 0));
    m_mesh.Add(Ink::Bulge(wall, foot + glm::vec2(isFree ? 0 : 40, 40), heart, rim));
    Polyline edge = wall;
    edge.insert(edge.end(), {wall[0], wall[1]});
    m_mesh.Add(Ink::Line(edge, 4.5f, Rock::Dark));
    if (!isCave) {
        Rock::AddTimber(m_mesh, foot, room * glm::vec2(0.8f, 1.3f),
                        Color::Mix(Color::Bytes(70, 50, 40), Rock::Timber, isFree ? 1 : 0.62f));
    }
    for (size_t i = 2; isCave && i + 2 < wall.size(); i += 2) {  // stalactites
        if (wall[i].y < room.y * 0.62f) continue;
        const glm::vec2 tip =
            wall[i] - glm::vec2(wall[i].x * 0.06f, 12 + 22 * Ink::SeededRandom(61, static_cast<int>(i) + seed));
        m_mesh.Add(Ink::Gradient({wall[i - 1], wall[i + 1], tip}, Color::Bytes(28, 21, 20), rim, 0.8f));
    }
    m_mesh.Add(Rock::Heap(type, foot + glm::vec2(isFree ? -22 : -32, 2), isFree ? 1 : isOwn ? 0.96f : 0.66f, seed));
}

void MineRoom::Draw(Painter& painter) {
    if (m_mesh.IsEmpty() || m_look != m_made) {
        m_made = m_look;
        Paint();
    }
    constexpr float Foot = -43;
    painter.Push({0, 0}, 0, glm::vec2(size.x / Usual.x));
    painter.Draw(m_mesh, Tint());
    if (m_look.holder == Holder::Nobody) {
        const float breath = 1 + 0.08f * std::sin(Time::RealIdleTime() * 1.6f + static_cast<float>(seed));
        Ink::DrawLight(painter, {-16, Foot + 34}, glm::vec2(170, 120) * breath, Ink::Light.Faded(0.55f));
        painter.Ellipse({54, Foot + 5}, {30, 8}, Ink::Light.Faded(0.75f), Ink::Light.Faded(0.1f));
        painter.Ring({54, Foot + 5}, {33, 9.5f}, 3, Color::Bytes(255, 236, 178));
    } else if (!Rock::IsSpring(m_look.type)) {
        Decor::DrawLantern(painter, {-8, Foot + 78}, 9, true, 16);
    }
    painter.Pop();
}
