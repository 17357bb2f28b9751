/*
 * Draws a mine as a hollow in the rock with its resource and its owner's piece. Make lays out the
 * widget, Show turns a MineInfo into an appearance of type and holder, and Draw brings it to the
 * screen. The fixed shapes are kept in a mesh that Paint builds again when the appearance has
 * changed, while the light of a free mine and the lantern of an occupied one are drawn on top of
 * it in each Draw.
 */
#include "modes/mine/MineRoom.h"

#include <array>
#include <cmath>

#include "modes/mine/MineInfo.h"
#include "modes/mine/scenery/Rock.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "player/UserInfo.h"

using Ink::Polyline;

MineRoom* MineRoom::Make(Layout& ui, float width) {
    // The height follows from the width: a width of 560 gives a scale of about 2.15 and a height
    // of about 409. The owner's piece is a widget of its own, which the scaling in Draw doesn't
    // reach, so its position and size are scaled here.
    const float scale = width / DefaultSize.x;
    MineRoom* room = nullptr;
    ui.Stack(width, DefaultSize.y * scale, [&] {
        room = ui.Add<MineRoom>(width, DefaultSize.y * scale);
        ui.At(64 * scale, -18 * scale, [&] { room->owner = ui.Piece(66 * scale); });
        room->owner->facesLeft = true;
    });
    return room;
}

void MineRoom::Show(const MineInfo& mine) {
    const bool isOwn = mine.ownerType == MineOwnerType::Self;
    m_appearance.holder = mine.ownerType == MineOwnerType::Empty ? Holder::Nobody
                          : isOwn                                ? Holder::Player
                                                                 : Holder::Other;
    // Without a config the previous type stays.
    if (mine.config) m_appearance.type = mine.config->type;
    owner->gameObject->SetActive(m_appearance.holder != Holder::Nobody);
    owner->discMaterial = isOwn ? Ink::DiscMaterial::Ivory : Ink::DiscMaterial::Lacquer;
    owner->name = isOwn ? UserInfo::UserIcon : "";
    owner->text = isOwn ? "" : Text::Substring(mine.ownerNick, 0, 1);  // first character of another owner's name
}

void MineRoom::Paint() {
    const auto [type, holder] = m_appearance;
    const bool isFree = holder == Holder::Nobody, isOwn = holder == Holder::Player,
               hasSpring = Rock::IsWaterSpring(type);
    constexpr std::array SizeFactors{0.9f, 1.0f, 1.06f};
    // The richness has to be 1, 2 or 3, since it selects one of three factors. A richness of 3
    // makes the room about 123 by 81 instead of 116 by 76.
    const glm::vec2 roomSize = glm::vec2(116, 76) * SizeFactors[static_cast<size_t>(Rock::GetRichness(type) - 1)];
    const glm::vec2 floorCenter(0, -roomSize.y * 0.56f);
    Polyline outline, shadow;
    for (glm::vec2 point : Rock::RoughOutline({0, 0}, {1, 1}, 0.1f, seed, 44, 2.4f)) {
        // Only the part below -0.5 is squeezed, for example -0.9 to -0.62, so the outline has no
        // jump at that height.
        if (point.y < -0.5f) point.y = -0.5f + (point.y + 0.5f) * 0.3f;  // makes the room's floor flatter
        outline.push_back(point * roomSize * glm::vec2(1, point.y > 0 ? 1.16f : 1.1f));
        shadow.push_back(outline.back() * 1.16f);
    }
    const Color centerColor = isFree  ? Color::Bytes(250, 196, 98)
                              : isOwn ? Color::Bytes(206, 142, 88)
                                      : Color::Bytes(126, 94, 74);
    const Color edgeColor = isFree  ? Color::Bytes(134, 84, 44)
                            : isOwn ? Color::Bytes(96, 64, 48)
                                    : Color::Bytes(62, 46, 40);
    m_mesh = Ink::RadialGradient(shadow, {0, 0}, Color::Bytes(22, 16, 15), Color::Bytes(22, 16, 15, 0));
    m_mesh.Add(Ink::RadialGradient(outline, floorCenter + glm::vec2(isFree ? 0 : 40, 40), centerColor, edgeColor));
    Polyline edge = outline;
    // Repeats the first two points, so that the line closes without a gap at its start.
    edge.insert(edge.end(), {outline[0], outline[1]});
    m_mesh.Add(Ink::Line(edge, 4.5f, Rock::EdgeColor));
    if (!hasSpring) {
        Rock::AddMineTimber(m_mesh, floorCenter, roomSize * glm::vec2(0.8f, 1.3f),
                            Color::Mix(Color::Bytes(70, 50, 40), Rock::TimberColor, isFree ? 1 : 0.62f));
    }
    // Every second point near the ceiling gets a triangle between its neighbours. The loop's
    // bounds keep both neighbours inside the outline.
    for (size_t i = 2; hasSpring && i + 2 < outline.size(); i += 2) {  // stalactites
        if (outline[i].y < roomSize.y * 0.62f) continue;
        const glm::vec2 tip =
            outline[i] - glm::vec2(outline[i].x * 0.06f, 12 + 22 * Ink::SeededRandom(61, static_cast<int>(i) + seed));
        m_mesh.Add(Ink::Gradient({outline[i - 1], outline[i + 1], tip}, Color::Bytes(28, 21, 20), edgeColor, 0.8f));
    }
    m_mesh.Add(Rock::PaintResourceHeap(type, floorCenter + glm::vec2(isFree ? -22 : -32, 2),
                                       isFree  ? 1
                                       : isOwn ? 0.96f
                                               : 0.66f,
                                       seed));
}

void MineRoom::Draw(Painter& painter) {
    // Show only sets m_appearance; the comparison here notices the change. A new seed alone
    // doesn't rebuild the mesh, so set it before the first drawing.
    if (m_mesh.IsEmpty() || m_appearance != m_meshAppearance) {
        m_meshAppearance = m_appearance;
        Paint();
    }
    constexpr float FloorY = -43;
    // Paint and the code below work in units of DefaultSize; this scales them to the actual width.
    painter.Push({0, 0}, 0, glm::vec2(size.x / DefaultSize.x));
    painter.Draw(m_mesh, Tint());
    if (m_appearance.holder == Holder::Nobody) {
        // The seed shifts the phase, so rooms with different seeds don't pulse in step. The factor
        // swings between 0.92 and 1.08.
        const float pulse = 1 + 0.08f * std::sin(Time::RealIdleAnimationTime() * 1.6f + static_cast<float>(seed));
        Ink::DrawLight(painter, {-16, FloorY + 34}, glm::vec2(170, 120) * pulse, Ink::Light.Faded(0.55f));
        painter.Ellipse({54, FloorY + 5}, {30, 8}, Ink::Light.Faded(0.75f), Ink::Light.Faded(0.1f));
        painter.Ring({54, FloorY + 5}, {33, 9.5f}, 3, Color::Bytes(255, 236, 178));
    } else if (!Rock::IsWaterSpring(m_appearance.type)) {
        Decor::DrawLantern(painter, {-8, FloorY + 78}, 9, true, 16);
    }
    painter.Pop();
}
