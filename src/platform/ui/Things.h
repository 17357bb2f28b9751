#pragma once

#include "platform/ui/Shapes.h"

// What stands and hangs about in houses and yards, each around its place. Several pictures show them.
namespace Things {

// --- Of wood

struct Timber {
    Color light, dark, side, grain;
};
constexpr Timber Pine{Color::Bytes(250, 232, 196), Color::Bytes(226, 194, 146), Color::Bytes(120, 84, 48),
                      Color::Bytes(184, 140, 88, 80)};
constexpr Timber Lacquer{Color::Bytes(66, 56, 51), Color::Bytes(36, 31, 28), Color::Bytes(20, 17, 15),
                         Color::Bytes(96, 84, 76, 40)};

void DrawPlank(Painter& painter, glm::vec2 size, const Timber& timber, int seed = 1, bool isUpright = false);
// A board on two cords from the ceiling: lacquer hemmed with gold.
void DrawHangingBoard(Painter& painter, glm::vec2 place, glm::vec2 size, float ceiling = 370);
void DrawCord(Painter& painter, glm::vec2 from, glm::vec2 to, float width = 2.4f, Color color = Ink::Red);
// A table seen a little from above; its place is the middle of its near edge.
void DrawTable(Painter& painter, glm::vec2 place, glm::vec2 size, Color cloth);
// Striped cloth over a booth, whose hem moves in the wind; its place is the middle of its lower edge.
constexpr Color AwningJade = Color::Bytes(62, 128, 110);
void DrawAwning(Painter& painter, glm::vec2 place, glm::vec2 size, int strips, float time, Color cloth = AwningJade);
// A merchant in his stall, with his goods before him; its place is the middle of his counter, 368 units wide.
void DrawStall(Painter& painter, glm::vec2 place, float scale, Color cloth, float time);

// The edge of a tiled roof from below: rows of tiles that end in round faces.
Mesh Eaves(float left, float right, float top, float height, float size = 1);

// --- Small things, as large as their radius says

void DrawLantern(Painter& painter, glm::vec2 place, float radius, bool isLit = true, float cord = 0);
void DrawJar(Painter& painter, glm::vec2 place, float radius);  // of wine
void DrawPeach(Painter& painter, glm::vec2 place, float radius);
void DrawSteamer(Painter& painter, glm::vec2 place, float radius, float time);  // with a hot bun in it
void DrawCoin(Painter& painter, glm::vec2 place, float radius);
void DrawCoins(Painter& painter, glm::vec2 place, int count);  // in a heap that grows with them
void DrawSteam(Painter& painter, glm::vec2 place, float height, float time);
void DrawFlame(Painter& painter, glm::vec2 wick, float height, float time);

// --- Seals of office, around their middle; what stands on them is the caller's

void DrawOfficeSeal(Painter& painter, float width, bool isLit, float worn = 0);
void DrawSealMould(Painter& painter, float width);  // of one that is still to be cast

// --- Of cloth

// An indigo one that was tied around something and lies open, around (0, 0): what it held is in its middle.
void DrawCloth(Painter& painter, glm::vec2 size);

}  // namespace Things
