/*
 * Paints the animated background of the battle result: sky, hills, water and a sun that becomes a
 * seal with the result. Begin chooses victory or defeat, resets the clock and builds the landscape
 * on its first call. OnAnimate advances the clock in unscaled time, and Draw derives every
 * movement from that clock and fixed seeds, so no other animation state is kept. Texts must be
 * registered with AddFadingText before Begin, which starts their fade.
 */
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

constexpr float FadeInSeconds = 0.5f;  // duration of the fade-in over the fight, in seconds
// The y axis points up, so the horizon is 32 units above the centre of the screen.
constexpr float HorizonY = 32;
constexpr glm::vec2 SunPosition(-360, 176);
constexpr float SunRadius = 136;

struct SkyPalette {
    Color skyTopColor, skyBottomColor, waterTopColor, waterBottomColor, hillColor, shoreColor, glowColor, sealColor,
        sealRingColor, textColor;
};
const SkyPalette VictoryPalette{Color::Bytes(44, 36, 48),   Color::Bytes(158, 92, 78), Color::Bytes(146, 94, 82),
                                Color::Bytes(34, 26, 36),   Color::Bytes(98, 56, 58),  Color::Bytes(48, 32, 38),
                                Color::Bytes(196, 48, 36),  Color::Bytes(198, 48, 38), Color::Bytes(238, 152, 130),
                                Color::Bytes(255, 246, 226)};
const SkyPalette DefeatPalette{Color::Bytes(30, 34, 46),    Color::Bytes(112, 118, 130), Color::Bytes(98, 104, 116),
                               Color::Bytes(24, 26, 36),    Color::Bytes(66, 72, 86),    Color::Bytes(34, 38, 48),
                               Color::Bytes(150, 156, 170), Color::Bytes(126, 130, 138), Color::Bytes(176, 180, 188),
                               Color::Bytes(40, 40, 46)};

// Returns a ridge standing on the horizon. The wave moves its crest around 3 + height / 2: with
// height 52, a wave of 0 gives 29 units above the horizon. A larger width stretches the hills.
Mesh PaintHills(int seed, float height, float width) {
    // Uses the largest screen, so the same mesh still reaches both edges after a change of size.
    constexpr float Edge = Screen::MaxSize.x / 2;
    std::vector<glm::vec2> outline{{-Edge, HorizonY}};
    for (float x = -Edge; x <= Edge; x += 20)
        outline.push_back({x, HorizonY + 3 + height * (0.5f + 0.5f * Ink::Wave(seed, x / width + 40))});
    outline.push_back({Edge, HorizonY});
    return Ink::Shape(outline, Color{});
}

}  // namespace

void ResultSky::AddFadingText(GameObject* textObj) {
    auto* fadeIn = textObj->Add<TweenAlpha>();
    fadeIn->from = 0;
    // Texts wait until the sky has covered the fight, so they aren't drawn over the battle scene.
    fadeIn->delay = FadeInSeconds;
    m_textTweens.push_back(fadeIn);
}

void ResultSky::Begin(bool isVictory) {
    m_isVictory = isVictory;
    m_elapsedSeconds = 0;
    for (Tween* words : m_textTweens) words->Restart();
    if (leaveTip) leaveTip->SetActive(false);
    // The meshes contain no palette colours, so they serve victory and defeat alike. The resets
    // above must stay before this return, or a second Begin wouldn't restart the animation.
    if (!m_hills.IsEmpty()) return;
    m_hills = PaintHills(11, 52, 210);
    m_shore = PaintHills(5, 14, 330);
    constexpr int CloudCount = 9, ExtraTabletCloudCount = 4;
    for (int i = 0; i < CloudCount + ExtraTabletCloudCount; ++i) {
        // The index is the seed, so the clouds are the same every time. For a random value of 0.5,
        // the first nine lie at y = 210 and the extra ones at 430, where only taller screens show
        // them.
        const float x = -620 + 1240 * Ink::SeededRandom(i, 1),
                    y = i < CloudCount ? 90 + 240 * Ink::SeededRandom(i, 2) : 390 + 80 * Ink::SeededRandom(i, 2),
                    cloudLength = 180 + 260 * Ink::SeededRandom(i, 3);
        // Lifts the middle and lowers the right end a little, so that the stroke doesn't look
        // ruled.
        const glm::vec2 cloudPath[] = {{x - cloudLength / 2, y}, {x, y + 6}, {x + cloudLength / 2, y - 4}};
        m_clouds.Add(Ink::PaintStroke(Ink::Curve(cloudPath), {.width = 10 + 12 * Ink::SeededRandom(i, 4),
                                                              .wetFraction = 0.55f,
                                                              .startWidthScale = 0.1f,
                                                              .hasRoundStart = false,
                                                              .hasPointedEnds = true,
                                                              .seed = i}));
    }
}

void ResultSky::OnAnimate() {
    m_elapsedSeconds += Time::UnscaledDelta();
    if (leaveTip && IsOpeningFinished()) leaveTip->SetActive(true);
}

void ResultSky::Draw(Painter& painter) {
    const SkyPalette& palette = m_isVictory ? VictoryPalette : DefeatPalette;
    // Fades the whole picture in, seal included: after 0.25 seconds it is half opaque. The
    // matching Pop is the last call of this method.
    painter.Push({0, 0}, 0, glm::vec2(1), glm::smoothstep(0.0f, 1.0f, m_elapsedSeconds / FadeInSeconds));
    const glm::vec2 screen = Screen::Size();
    // Together they cover the screen: a height of 720 gives 328 for the sky and 392 for the water.
    const float skyHeight = screen.y / 2 - HorizonY, waterHeight = screen.y / 2 + HorizonY;
    painter.Box({0, HorizonY + skyHeight / 2}, {screen.x, skyHeight}, 0, palette.skyTopColor, palette.skyBottomColor);
    // Keeps the large glow around the sun, and the clouds, from spilling onto the water.
    painter.PushClip({0, HorizonY + skyHeight / 2}, {screen.x, skyHeight});
    painter.Ellipse(SunPosition, {560, 430}, palette.glowColor.WithAlpha(0.62f), palette.glowColor.WithAlpha(0));
    painter.Draw(m_clouds, palette.skyTopColor.WithAlpha(0.5f));
    painter.Draw(m_hills, palette.hillColor);
    painter.PopClip();
    painter.Box({0, HorizonY - waterHeight / 2}, {screen.x, waterHeight}, 0, palette.waterTopColor,
                palette.waterBottomColor);
    painter.Draw(m_shore, palette.shoreColor);

    // Reflections and waves on the water.
    for (int i = 0; i < 26; ++i) {
        // The sun's reflection: 26 lines below each other, from y = 26 down to -104. They get
        // shorter and fainter downwards and scatter more to the sides, and the row shifts the
        // phase so that they don't flicker in step.
        const float row = static_cast<float>(i), y = HorizonY - 6 - row * 5.2f;
        const float flicker = 0.6f + 0.4f * std::sin(m_elapsedSeconds * 2 + row * 1.7f);
        const float half = (58 - row * 1.2f) * flicker * (0.5f + 0.5f * Ink::SeededRandom(i, 7));
        const float x = SunPosition.x + 46 * (Ink::SeededRandom(i, 8) - 0.5f) * (1 + row * 0.06f);
        painter.Line({x - half, y}, {x + half, y}, 1.5f, 2.5f, palette.glowColor.WithAlpha(0.75f * (1 - row / 26)));
    }
    for (int i = 0; i < 40; ++i) {
        // Squaring crowds the waves towards the horizon, which gives depth: a value of 0.5 lies
        // only a quarter of the way down. Nearer waves are also longer and thicker.
        const float depthFraction = Ink::SeededRandom(i, 9),
                    y = HorizonY - 8 - (waterHeight - 20) * depthFraction * depthFraction;
        const float x = screen.x * (Ink::SeededRandom(i, 10) - 0.5f) +
                        8 * std::sin(m_elapsedSeconds * 0.7f + static_cast<float>(i));
        const float half = 20 + 70 * depthFraction;
        painter.Line({x - half, y}, {x + half, y}, 0.5f, 1 + 2 * depthFraction,
                     palette.skyBottomColor.WithAlpha(0.28f));
    }
    DrawSeal(painter);
    painter.Pop();
}

// Draws the seal with the result: a setting sun that turns red and then gets the character stamped onto it.
void ResultSky::DrawSeal(Painter& painter) const {
    constexpr float StampTime = 0.55f, StampSeconds = 0.14f;
    const SkyPalette& palette = m_isVictory ? VictoryPalette : DefeatPalette;
    // The disc changes colour between 0.1 and 0.5 seconds. The stamp comes down from 0.41 to 0.55,
    // so it lands on a disc that has its final colour.
    const float colorFraction = glm::smoothstep(0.0f, 1.0f, (m_elapsedSeconds - 0.1f) / 0.4f),
                stampProgress = std::clamp((m_elapsedSeconds - StampTime + StampSeconds) / StampSeconds, 0.0f, 1.0f);
    const float secondsSinceStamp = std::max(0.0f, m_elapsedSeconds - StampTime);
    // Shakes the sun sideways once the stamp has landed, by less than 5 units. The swing dies away
    // quickly: a quarter of a second later about a tenth of it is left.
    const float shake =
        stampProgress >= 1 ? 5 * std::exp(-secondsSinceStamp * 9) * std::sin(secondsSinceStamp * 60) : 0;
    const Color sunColor = Color::Bytes(255, 244, 214);
    // From here on the disc has a radius of 100, which the scale of 1.36 turns into SunRadius.
    painter.Push(SunPosition + glm::vec2(shake, 0), 0, glm::vec2(SunRadius / 100));
    const Color discColor = Color::Mix(sunColor, palette.sealColor, colorFraction);
    painter.Ellipse({0, 0}, glm::vec2(100), Color::Mix(discColor, sunColor, 0.1f), discColor);
    if (stampProgress > 0) {
        // The stamp shrinks from 1.9 times its size while it becomes opaque: halfway down, at 0.48
        // seconds, it has a scale of 1.45 and half its opacity.
        painter.Push({0, 0}, 0, glm::vec2(1 + 0.9f * (1 - stampProgress)), stampProgress);
        painter.Ring({0, 0}, glm::vec2(89), 2.6f, palette.sealRingColor);
        for (int i = 0; i < 26; ++i) {  // small gaps, so that the edge of the stamp looks worn
            // Fixed seeds keep the gaps in place from frame to frame. They have the disc's colour,
            // so they look like holes in the ring.
            const float angle = 2 * Pi * Ink::SeededRandom(i, 20), size = 0.8f + 2 * Ink::SeededRandom(i, 21);
            painter.Ellipse(glm::vec2(std::cos(angle), std::sin(angle)) * (88 + 4 * Ink::SeededRandom(i, 22)),
                            glm::vec2(size), discColor, discColor);
        }
        painter.Text({0, 0}, m_isVictory ? "胜" : "败", 122, palette.textColor);
        painter.Pop();
    }
    painter.Pop();
}
