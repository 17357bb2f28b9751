#pragma once

#include <array>

#include "platform/ui/OpaqueBackground.h"

// The look of a type of chest and its key.
struct ChestStyle {
    const char* leftCharacter;  // characters painted on the left and right of the chest
    const char* rightCharacter;
    Color woodColor, darkWoodColor, metalColor, lightMetalColor, darkMetalColor, textColor;

    static const ChestStyle& OfKind(int kind);  // kind: 0 normal, 1 golden, 2 jade
};

// The background of the chest window: a dark room with three chests. The selected one is in the middle and slightly
// open; each possible prize has a ray of its light. During a draw, a single ray moves around and stops at the prize.
class ChestRoom : public OpaqueBackground {
public:
    static constexpr int KindCount = 3;

    int rayCount = 0;
    int highlightedRayIndex = -1;  // index of the highlighted ray; -1 if none

    static glm::vec2 RayEndPosition(int ray, int count);
    // Position of a chest: 0 in the middle, -1 and 1 at its sides.
    int GetChestSide(int kind) const { return (kind - m_selectedKind + 4) % KindCount - 1; }
    void SelectChest(int kind);  // selects the chest that moves to the middle

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void DrawRays(Painter& painter) const;

    int m_selectedKind = 0;
    int m_previousKind = 0;
    double m_selectionTime = -100;  // time of the last selection
};

// A long key for a bar lock.
class ChestKeyIcon : public Widget {
public:
    int kind = 0;
    void Draw(Painter& painter) override;
};
