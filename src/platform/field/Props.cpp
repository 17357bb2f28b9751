#include "platform/field/Props.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "platform/field/Landscape.h"
#include "platform/ui/Ink.h"

namespace {

void Fill(Painter& painter, std::span<const glm::vec2> corners, const Color& high, const Color& low) {
    float top = -1e9f, bottom = 1e9f;
    for (const glm::vec2& corner : corners) top = std::max(top, corner.y), bottom = std::min(bottom, corner.y);
    std::array<Color, 12> shades;
    for (size_t i = 0; i < corners.size(); ++i)
        shades[i] = Color::Mix(low, high, (corners[i].y - bottom) / std::max(top - bottom, 0.001f));
    painter.Fan(corners, std::span(shades.data(), corners.size()));
}

// A flame: wide at the bottom, with its tip bent by the wind.
void Tongue(Painter& painter, glm::vec2 foot, float width, float height, float bend, const Color& high,
            const Color& low) {
    const std::array<glm::vec2, 7> corners = {
        {foot + glm::vec2(0, height * 0.1f), foot + glm::vec2(-width * 0.35f, 0),
         foot + glm::vec2(-width * 0.5f, height * 0.28f), foot + glm::vec2(-width * 0.2f + bend * 0.4f, height * 0.62f),
         foot + glm::vec2(bend, height), foot + glm::vec2(width * 0.42f + bend * 0.2f, height * 0.36f),
         foot + glm::vec2(width * 0.35f, 0)}};
    Fill(painter, corners, high, low);
}

}  // namespace

void Props::Palisade(Painter& painter, float width, Color wood, int number) {
    constexpr float Step = 0.62f;
    for (int i = 0; static_cast<float>(i) * Step < width; ++i) {
        const float x = static_cast<float>(i) * Step - width / 2;
        const float height = 2.5f + 0.9f * Ink::SeededRandom(number, i);
        const float lean = 0.25f * (Ink::SeededRandom(number + 1, i) - 0.5f);
        painter.Line({x, 0}, {x + lean, height}, 0.3f, 0.06f, wood);
    }
    painter.Line({-width / 2, 1.2f}, {width / 2, 1.25f}, 0.16f, 0.16f, wood);
}

void Props::WatchTower(Painter& painter, float height, Color wood) {
    const float half = height * 0.16f, floor = height * 0.6f, roof = height * 0.82f;
    for (float side : {-1.0f, 1.0f}) {
        painter.Line({side * half * 1.3f, 0}, {side * half * 0.85f, roof}, 0.24f, 0.2f, wood);
        painter.Line({side * half * 1.2f, height * 0.08f}, {-side * half, floor}, 0.12f, 0.12f, wood);
    }
    painter.Box({0, floor}, {half * 2.5f, height * 0.03f}, 0, wood);
    painter.Box({0, floor + height * 0.07f}, {half * 2.4f, height * 0.09f}, 0, wood.Faded(0.85f));
    const std::array<glm::vec2, 4> tiles = {{{0, height},
                                             {half * 1.7f, roof - height * 0.01f},
                                             {0, roof + height * 0.02f},
                                             {-half * 1.7f, roof - height * 0.01f}}};
    Fill(painter, tiles, wood, wood);
}

void Props::Banner(Painter& painter, float height, Color cloth, Color pole, float time) {
    painter.Line({0, 0}, {0, height}, 0.14f, 0.1f, pole);
    const float length = height * 0.42f, depth = height * 0.24f;
    const auto wave = [&](float part) { return depth * 0.16f * part * std::sin(time * 4 - part * 4); };
    glm::vec2 high(0, height * 0.98f), low(0, height * 0.98f - depth);
    constexpr int Parts = 5;
    for (int i = 1; i <= Parts; ++i) {
        const float part = static_cast<float>(i) / Parts;
        const float torn = i == Parts ? 0.35f : 0.08f * Ink::SeededRandom(5, i);
        const glm::vec2 nextHigh(length * part, height * 0.98f + wave(part) - depth * 0.1f * part);
        const glm::vec2 nextLow = nextHigh - glm::vec2(length * torn * 0.4f, depth * (1 - torn));
        const Color shade = Color::Mix(cloth, Ink::Black, 0.14f * (1 + std::sin(time * 4 - part * 4)));
        painter.Fan(std::array{high, nextHigh, nextLow, low}, std::array{cloth, shade, shade, cloth});
        high = nextHigh, low = nextLow;
    }
}

void Props::Tent(Painter& painter, float width, Color cloth, Color shade) {
    const float height = width * 0.62f;
    const std::array<glm::vec2, 4> lit = {
        {{-width * 0.08f, height}, {-width / 2, 0}, {0, 0}, {width * 0.1f, height * 0.5f}}};
    const std::array<glm::vec2, 4> dark = {
        {{-width * 0.08f, height}, {width * 0.2f, height * 0.42f}, {width / 2, 0}, {-width * 0.02f, 0}}};
    Fill(painter, lit, cloth, Color::Mix(cloth, shade, 0.4f));
    Fill(painter, dark, Color::Mix(cloth, shade, 0.6f), shade);
    const std::array<glm::vec2, 3> door = {{{-width * 0.1f, height * 0.62f}, {-width * 0.22f, 0}, {-width * 0.06f, 0}}};
    Fill(painter, door, shade, Ink::Black);
}

void Props::Flame(Painter& painter, float height, float time, int number) {
    constexpr Color Red = Color::Bytes(196, 52, 30), Orange = Color::Bytes(240, 132, 44),
                    Yellow = Color::Bytes(255, 216, 128);
    painter.Ellipse({0, height * 0.35f}, {height * 1.3f, height * 1.1f}, Orange.WithAlpha(0.4f), Orange.WithAlpha(0));
    for (int i = 0; i < 3; ++i) {
        const float own = Ink::SeededRandom(number, i), beat = std::sin(time * (5 + 3 * own) + 9 * own);
        const float tall = height * (i == 1 ? 1 : 0.62f) * (1 + 0.14f * beat), bend = height * 0.1f * (beat + 1);
        const glm::vec2 foot(height * 0.3f * (static_cast<float>(i) - 1), 0);
        Tongue(painter, foot, height * 0.46f, tall, bend, Red.Faded(0.9f), Orange);
        Tongue(painter, foot, height * 0.24f, tall * 0.55f, bend * 0.5f, Orange, Yellow);
    }
}

void Props::Brazier(Painter& painter, float height, float time, int number) {
    const Color iron = Color::Bytes(38, 32, 34);
    for (float side : {-1.0f, 0.0f, 1.0f})
        painter.Line({side * height * 0.26f, 0}, {side * height * 0.1f, height * 0.6f}, height * 0.05f, height * 0.05f,
                     iron);
    painter.Push({0, height * 0.68f}, 0, glm::vec2(1));
    Flame(painter, height * 0.75f, time, number);
    painter.Pop();
    const std::array<glm::vec2, 4> bowl = {{{-height * 0.3f, height * 0.74f},
                                            {height * 0.3f, height * 0.74f},
                                            {height * 0.17f, height * 0.54f},
                                            {-height * 0.17f, height * 0.54f}}};
    Fill(painter, bowl, Color::Mix(iron, Ink::Red, 0.35f), iron);
}

void Props::Ship(Painter& painter, float length, Color hull, Color sail, float time, int number) {
    painter.Push({0, 0.1f * std::sin(time + static_cast<float>(number))},
                 1.2f * std::sin(time * 0.8f + static_cast<float>(number)), glm::vec2(1));
    const float half = length / 2, deck = length * 0.13f;
    // Two masts, each with a ribbed sail that is curved by the wind.
    for (float mast : {-0.2f, 0.24f}) {
        const float high = length * (mast < 0 ? 0.85f : 0.66f), wide = length * (mast < 0 ? 0.2f : 0.15f);
        const float x = mast * length;
        painter.Line({x, deck}, {x, high * 1.06f}, 0.22f, 0.14f, hull);
        constexpr int Ribs = 5;
        for (int i = 0; i < Ribs; ++i) {
            const auto edge = [&](int rib) {
                const float part = static_cast<float>(rib) / Ribs;
                return glm::vec2(wide * (0.62f + 0.5f * std::sin(part * 2.4f)), high - (high - deck * 1.7f) * part);
            };
            const glm::vec2 upper = edge(i), lower = edge(i + 1);
            painter.Fan(std::array{glm::vec2(x - upper.x * 0.6f, upper.y), glm::vec2(x + upper.x, upper.y + 0.1f),
                                   glm::vec2(x + lower.x, lower.y + 0.1f), glm::vec2(x - lower.x * 0.6f, lower.y)},
                        std::array{sail, Color::Mix(sail, hull, 0.3f), Color::Mix(sail, hull, 0.42f),
                                   Color::Mix(sail, hull, 0.1f)});
            painter.Line({x - upper.x * 0.6f, upper.y}, {x + upper.x, upper.y + 0.1f}, 0.1f, 0.1f, hull.Faded(0.8f));
        }
    }
    const std::array<glm::vec2, 6> body = {{{0, 0},
                                            {-half * 0.78f, 0},
                                            {-half * 1.05f, deck * 1.6f},
                                            {-half * 0.7f, deck},
                                            {half * 0.74f, deck},
                                            {half, deck * 1.9f}}};
    Fill(painter, body, Color::Mix(hull, sail, 0.14f), hull);
    painter.Fan(std::array{glm::vec2(0, 0), glm::vec2(half, deck * 1.9f), glm::vec2(half * 0.8f, 0)},
                std::array{hull, hull, hull});
    painter.Box({half * 0.5f, deck * 1.5f}, {length * 0.2f, deck * 1.1f}, 0, Color::Mix(hull, sail, 0.25f), hull);
    const Color lamp = Color::Bytes(255, 196, 110);
    painter.Ellipse({half * 0.9f, deck * 2.5f}, glm::vec2(length * 0.09f), lamp.WithAlpha(0.7f), lamp.WithAlpha(0));
    painter.Ellipse({half * 0.9f, deck * 2.5f}, glm::vec2(length * 0.014f), lamp, lamp);
    painter.Pop();
}

void Props::Wall(Painter& painter, float width, float height, Color stone) {
    const Color low = Color::Mix(stone, Ink::Black, 0.3f), dark = Color::Mix(stone, Ink::Black, 0.5f);
    painter.Box({0, height / 2}, {width, height}, 0, stone, low);
    constexpr float Step = 2.2f;
    for (float x = -width / 2 + Step / 2; x < width / 2; x += Step)
        painter.Box({x, height + 0.45f}, {Step * 0.58f, 1}, 0, stone);
    painter.Box({0, height - 0.3f}, {width, 0.22f}, 0, dark.Faded(0.6f));
    // Thin dark lines that suggest courses of stone.
    for (int i = 0; i < static_cast<int>(width / 3); ++i) {
        const glm::vec2 place(width * (Ink::SeededRandom(3, i) - 0.5f), height * 0.9f * Ink::SeededRandom(4, i));
        const float reach = std::min(1 + 2 * Ink::SeededRandom(5, i), width / 2 - place.x);
        painter.Line(place, place + glm::vec2(reach, 0), 0.06f, 0.02f, dark.Faded(0.45f));
    }
}
