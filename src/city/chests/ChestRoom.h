#pragma once

#include <array>

#include "platform/ui/Backcloth.h"

// How a chest and its key are made.
struct ChestMake {
    const char* left;  // painted on it
    const char* right;
    Color wood, woodDark, band, bandLight, bandDark, paint;

    static const ChestMake& Of(int kind);  // 0 to 2: plain, golden, jade
};

// A dark room with three chests. The chosen one stands ajar in the middle, and each ray of its light leads to something
// that may be in it. While one is drawn, a single beam goes round and stays on what is given.
class ChestRoom : public Backcloth {
public:
    static constexpr int Kinds = 3;

    int rays = 0;
    int lit = -1;  // the ray of the beam; none

    static glm::vec2 PlaceOf(int ray, int count);
    // Where a kind stands: 0 in the middle, -1 and 1 beside it.
    int SideOf(int kind) const { return (kind - m_chosen + 4) % Kinds - 1; }
    void Choose(int kind);  // the others make room

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void DrawRays(Painter& painter) const;

    int m_chosen = 0;
    int m_before = 0;
    double m_since = -100;  // it was chosen
};

// A long key, such as these locks take.
class ChestKeyIcon : public Widget {
public:
    int kind = 0;
    void Draw(Painter& painter) override;
};
