/*
 * Draws a round piece from its state: an empty slot ends the drawing early, otherwise the
 * character and its colours are chosen first and then passed to the disc. The face's radius and
 * centre come from two methods that Draw shares with callers, so overlays placed with them match
 * the drawing.
 */
#include "platform/ui/PieceWidget.h"

#include <algorithm>

#include "platform/ui/Skin.h"

std::optional<bool> PieceWidget::IsDarkAt(glm::vec2) const {
    return isEmptySlot || discMaterial == Ink::DiscMaterial::Lacquer;
}

float PieceWidget::FaceRadius() const {
    return std::min(size.x, size.y) * 0.47f;
}

glm::vec2 PieceWidget::FaceCenter() const {
    const float sideX = Ink::Disc().sideOffset.x;
    // The sign flips with facesLeft just as Draw mirrors sideOffset, so both must change together.
    return {(facesLeft ? sideX : -sideX) * 0.35f * FaceRadius(), 0};
}

void PieceWidget::Draw(Painter& painter) {
    const float radius = FaceRadius();
    if (isEmptySlot) {
        Ink::DrawRoundSlot(painter, radius);
        painter.Text({0, 0}, text, radius * 0.8f, Ink::Gold);  // text on an empty place, for instance a plus sign
        return;
    }
    if (text.empty() && name.empty()) return;
    // An own text replaces only the character; the colour still follows the name if there is one.
    const Seal seal =
        text.empty() ? Skin::SealOf(name) : Seal{text, name.empty() ? Ink::Red : Skin::SealOf(name).color};
    Ink::Disc disc{.material = discMaterial, .signColor = Tint() == Color{} ? seal.color : Tint(), .isFlat = isFlat};
    // This comes after the tint was applied, so on lacquer even a tinted sign turns to paper
    // colour unless it is gold.
    if (discMaterial == Ink::DiscMaterial::Lacquer && disc.signColor != Ink::Gold) disc.signColor = Ink::Paper;
    if (stage >= 0) (hasStageRim ? disc.rimColor : disc.ringColor) = Skin::StageColor(stage);
    if (facesLeft) disc.sideOffset.x = -disc.sideOffset.x;
    painter.Push(FaceCenter());
    if (isGlowing) {
        Ink::DrawLight(painter, {0, 0}, glm::vec2(radius * 1.9f), Ink::Light);
        painter.Ring(disc.sideOffset * radius * 0.5f, glm::vec2(radius * 1.12f), std::max(2.0f, radius * 0.045f),
                     Ink::Light);
    }
    Ink::DrawDisc(painter, disc, radius, seal.text);
    painter.Pop();
}
