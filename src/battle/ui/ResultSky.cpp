#include "battle/ui/ResultSky.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Tween.h"

namespace {

constexpr float Rising = 0.5f;  // duration of the fade-in over the fight, in seconds
constexpr float Horizon = 32;
constexpr glm::vec2 Sun(-360, 176);
constexpr float SunRadius = 136;

struct Mood {
    Color high, low, water, deep, hills, shore, glow, seal, edge, letter;
};
const Mood Won{Color::Bytes(44, 36, 48),   Color::Bytes(158, 92, 78), Color::Bytes(146, 94, 82),
               Color::Bytes(34, 26, 36),   Color::Bytes(98, 56, 58),  Color::Bytes(48, 32, 38),
               Color::Bytes(196, 48, 36),  Color::Bytes(198, 48, 38), Color::Bytes(238, 152, 130),
               Color::Bytes(255, 246, 226)};
const Mood Lost{Color::Bytes(30, 34, 46),    Color::Bytes(112, 118, 130), Color::Bytes(98, 104, 116),
                Color::Bytes(24, 26, 36),    Color::Bytes(66, 72, 86),    Color::Bytes(34, 38, 48),
                Color::Bytes(150, 156, 170), Color::Bytes(126, 130, 138), Color::Bytes(176, 180, 188),
                Color::Bytes(40, 40, 46)};

Mesh Range(int seed, float height, float width) {
    constexpr float Edge = Screen::Largest.x / 2;
    std::vector<glm::vec2> outline{{-Edge, Horizon}};
    for (float x = -Edge; x <= Edge; x += 20)
        outline.push_back({x, Horizon + 3 + height * (0.5f + 0.5f * Ink::Wave(seed, x / width + 40))});
    outline.push_back({Edge, Horizon});
    return Ink::Shape(outline, Color{});
}

}  // namespace

void ResultSky::AddWords(GameObject* words) {
    auto* appears = words->Add<TweenAlpha>();
    appears->from = 0;
    appears->delay = Rising;
    m_words.push_back(appears);
}

void ResultSky::Begin(bool won) {
    m_won = won;
    m_age = 0;
    for (Tween* words : m_words) words->Restart();
    if (leaveTip) leaveTip->SetActive(false);
    if (!m_hills.IsEmpty()) return;
    m_hills = Range(11, 52, 210);
    m_shore = Range(5, 14, 330);
    constexpr int Clouds = 9, OnTablets = 4;
    for (int i = 0; i < Clouds + OnTablets; ++i) {
        const float x = -620 + 1240 * Ink::SeededRandom(i, 1),
                    y = i < Clouds ? 90 + 240 * Ink::SeededRandom(i, 2) : 390 + 80 * Ink::SeededRandom(i, 2),
                    long_ = 180 + 260 * Ink::SeededRandom(i, 3);
        const glm::vec2 way[] = {{x - long_ / 2, y}, {x, y + 6}, {x + long_ / 2, y - 4}};
        m_clouds.Add(Ink::Paint(Ink::Curve(way), {.width = 10 + 12 * Ink::SeededRandom(i, 4),
                                                  .wet = 0.55f,
                                                  .from = 0.1f,
                                                  .isRound = false,
                                                  .isSharp = true,
                                                  .seed = i}));
    }
}

void ResultSky::OnAnimate() {
    m_age += Time::UnscaledDelta();
    if (leaveTip && WasSeen()) leaveTip->SetActive(true);
}

void ResultSky::Draw(Painter& painter) {
    const Mood& mood = m_won ? Won : Lost;
    painter.Push({0, 0}, 0, glm::vec2(1), glm::smoothstep(0.0f, 1.0f, m_age / Rising));
    const glm::vec2 screen = Screen::Size();
    const float sky = screen.y / 2 - Horizon, water = screen.y / 2 + Horizon;
    painter.Box({0, Horizon + sky / 2}, {screen.x, sky}, 0, mood.high, mood.low);
    painter.PushClip({0, Horizon + sky / 2}, {screen.x, sky});
    painter.Ellipse(Sun, {560, 430}, mood.glow.WithAlpha(0.62f), mood.glow.WithAlpha(0));
    painter.Draw(m_clouds, mood.high.WithAlpha(0.5f));
    painter.Draw(m_hills, mood.hills);
    painter.PopClip();
    painter.Box({0, Horizon - water / 2}, {screen.x, water}, 0, mood.water, mood.deep);
    painter.Draw(m_shore, mood.shore);

    // Reflections and waves on the water.
    for (int i = 0; i < 26; ++i) {
        const float row = static_cast<float>(i), y = Horizon - 6 - row * 5.2f;
        const float flicker = 0.6f + 0.4f * std::sin(m_age * 2 + row * 1.7f);
        const float half = (58 - row * 1.2f) * flicker * (0.5f + 0.5f * Ink::SeededRandom(i, 7));
        const float x = Sun.x + 46 * (Ink::SeededRandom(i, 8) - 0.5f) * (1 + row * 0.06f);
        painter.Line({x - half, y}, {x + half, y}, 1.5f, 2.5f, mood.glow.WithAlpha(0.75f * (1 - row / 26)));
    }
    for (int i = 0; i < 40; ++i) {
        const float part = Ink::SeededRandom(i, 9), y = Horizon - 8 - (water - 20) * part * part;
        const float x =
            screen.x * (Ink::SeededRandom(i, 10) - 0.5f) + 8 * std::sin(m_age * 0.7f + static_cast<float>(i));
        const float half = 20 + 70 * part;
        painter.Line({x - half, y}, {x + half, y}, 0.5f, 1 + 2 * part, mood.low.WithAlpha(0.28f));
    }
    DrawSeal(painter);
    painter.Pop();
}

// Draws the seal with the result: a setting sun that turns red and then gets the character stamped onto it.
void ResultSky::DrawSeal(Painter& painter) const {
    constexpr float Stamped = 0.55f, Stamping = 0.14f;
    const Mood& mood = m_won ? Won : Lost;
    const float coloured = glm::smoothstep(0.0f, 1.0f, (m_age - 0.1f) / 0.4f),
                hit = std::clamp((m_age - Stamped + Stamping) / Stamping, 0.0f, 1.0f);
    const float after = std::max(0.0f, m_age - Stamped);
    const float shake = hit >= 1 ? 5 * std::exp(-after * 9) * std::sin(after * 60) : 0;
    const Color light = Color::Bytes(255, 244, 214);
    painter.Push(Sun + glm::vec2(shake, 0), 0, glm::vec2(SunRadius / 100));
    const Color face = Color::Mix(light, mood.seal, coloured);
    painter.Ellipse({0, 0}, glm::vec2(100), Color::Mix(face, light, 0.1f), face);
    if (hit > 0) {
        painter.Push({0, 0}, 0, glm::vec2(1 + 0.9f * (1 - hit)), hit);
        painter.Ring({0, 0}, glm::vec2(89), 2.6f, mood.edge);
        for (int i = 0; i < 26; ++i) {  // small gaps, so that the edge of the stamp looks worn
            const float angle = 2 * Pi * Ink::SeededRandom(i, 20), size = 0.8f + 2 * Ink::SeededRandom(i, 21);
            painter.Ellipse(glm::vec2(std::cos(angle), std::sin(angle)) * (88 + 4 * Ink::SeededRandom(i, 22)),
                            glm::vec2(size), face, face);
        }
        painter.Text({0, 0}, m_won ? "胜" : "败", 122, mood.letter);
        painter.Pop();
    }
    painter.Pop();
}
