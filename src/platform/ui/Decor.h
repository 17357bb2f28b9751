#pragma once

#include "platform/ui/Shapes.h"

// Objects that several pictures share, such as lanterns, tables and coins, each drawn around a given position.
namespace Decor {

// --- Wooden objects

struct WoodColors {
    Color light, dark, side, grain;
};
constexpr WoodColors Pine{Color::Bytes(250, 232, 196), Color::Bytes(226, 194, 146), Color::Bytes(120, 84, 48),
                          Color::Bytes(184, 140, 88, 80)};
constexpr WoodColors Lacquer{Color::Bytes(66, 56, 51), Color::Bytes(36, 31, 28), Color::Bytes(20, 17, 15),
                             Color::Bytes(96, 84, 76, 40)};

void DrawPlank(Painter& painter, glm::vec2 size, const WoodColors& woodColors, int seed = 1, bool isVertical = false);
// A black sign with a golden border, hanging on two cords.
void DrawHangingBoard(Painter& painter, glm::vec2 position, glm::vec2 size, float ceilingY = 490);
void DrawCord(Painter& painter, glm::vec2 from, glm::vec2 to, float width = 2.4f, Color color = Ink::Red);
// A table in slight perspective; position is the centre of its front edge.
void DrawTable(Painter& painter, glm::vec2 position, glm::vec2 size, Color clothColor);
// A striped awning with a waving edge; position is the centre of its lower edge.
constexpr Color AwningJade = Color::Bytes(62, 128, 110);
void DrawAwning(Painter& painter, glm::vec2 position, glm::vec2 size, int stripCount, float time,
                Color clothColor = AwningJade);
// A merchant's stall with its merchant; position is the centre of the counter, which is 368 units wide.
void DrawStall(Painter& painter, glm::vec2 position, float scale, Color clothColor, float time);

// The lower edge of a tiled roof.
Mesh PaintEaves(float left, float right, float top, float height, float size = 1);

// --- Small decorations, such as lanterns and coins

void DrawLantern(Painter& painter, glm::vec2 position, float radius, bool isLit = true, float cordLength = 0);
void DrawJar(Painter& painter, glm::vec2 position, float radius);
void DrawPeach(Painter& painter, glm::vec2 position, float radius);
void DrawSteamer(Painter& painter, glm::vec2 position, float radius, float time);  // a bamboo steamer with a bun inside
void DrawCoin(Painter& painter, glm::vec2 position, float radius);
void DrawCoins(Painter& painter, glm::vec2 position, int count);  // the heap grows with the count
void DrawSteam(Painter& painter, glm::vec2 position, float height, float time);
void DrawFlame(Painter& painter, glm::vec2 wick, float height, float time);

// --- Square metal seals that show VIP levels and league stages, around the origin; the caller adds the text

void DrawOfficeSeal(Painter& painter, float width, bool isLit, float wear = 0);
void DrawSealMould(Painter& painter, float width);  // an empty mould, shown until the player has earned the seal

// --- Background for rewards

// An open indigo cloth around the origin, on which rewards are shown.
void DrawCloth(Painter& painter, glm::vec2 size);

}  // namespace Decor
