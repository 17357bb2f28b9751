#include "platform/ui/Land.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

// Colours from the ridge down to the mist.
struct Palette {
    Color ridge, slope, foot, line;
};
constexpr Palette Won{Color::Bytes(44, 92, 104), Color::Bytes(84, 136, 116), Color::Bytes(196, 190, 142),
                      Color::Bytes(40, 52, 54)};
constexpr Palette Wash{Color::Bytes(148, 144, 134), Color::Bytes(176, 170, 156), Color::Bytes(214, 204, 182),
                       Color::Bytes(92, 86, 78)};
constexpr Palette Night{Color::Bytes(28, 58, 82), Color::Bytes(40, 92, 98), Color::Bytes(62, 84, 92),
                        Color::Bytes(190, 152, 82)};
constexpr Palette NightWash{Color::Bytes(44, 50, 66), Color::Bytes(58, 62, 76), Color::Bytes(72, 74, 84),
                            Color::Bytes(110, 100, 84)};

constexpr glm::vec2 Size = Screen::Smallest;  // all positions below are fractions of it
constexpr float Beyond = Screen::Largest.x / 2 - Size.x / 2;

}  // namespace

Mesh Land::PaintMountain(glm::vec2 size, int seed, float won, bool isNight) {
    const Palette& wash = isNight ? NightWash : Wash;
    const Palette& full = isNight ? Night : Won;
    const auto mixed = [&](Color Palette::*color) { return Color::Mix(wash.*color, full.*color, won); };

    // A mountain consists of several overlapping peaks.
    struct Peak {
        float place, height, width;
    };
    std::array<Peak, 5> peaks;
    for (int i = 0; i < 5; ++i) {
        const int pair = (i + 1) / 2;  // the first peak is in the centre, the others are placed in pairs
        const float out = static_cast<float>(pair);
        const float side = i == 0 ? 0 : (i % 2 ? -1.0f : 1.0f) * (0.22f + 0.19f * out);
        peaks[i].place = side + 0.12f * (Ink::SeededRandom(seed, i) - 0.5f);
        peaks[i].height = i == 0 ? 1 : (0.86f - 0.24f * out) * (0.75f + 0.4f * Ink::SeededRandom(seed, i + 10));
        peaks[i].width = i == 0 ? 0.62f : 0.44f;
    }
    const auto ridge = [&](float x) {  // height of the ridge; x from -1 to 1
        float height = 0;
        for (const Peak& peak : peaks) {
            const float away = std::abs(x - peak.place) / peak.width;
            height = std::max(height, peak.height * (1.02f - std::pow(away * away + 0.012f, 0.56f)));
        }
        height += 0.022f * Ink::Wave(seed + 3, x * 9) + 0.012f * Ink::Wave(seed + 4, x * 23);
        return std::max(0.0f, height * std::min(1.0f, (1 - std::abs(x)) * 5));
    };

    Mesh mesh;
    const int columns = std::clamp(static_cast<int>(size.x / 9), 16, 48);
    constexpr std::array<float, 5> Rows{0, 0.2f, 0.5f, 0.8f, 1};
    std::vector<glm::vec2> line;
    for (int i = 0; i <= columns; ++i) {
        const float x = -1 + 2 * static_cast<float>(i) / static_cast<float>(columns), height = ridge(x);
        line.emplace_back(x * size.x / 2, height * size.y);
        // Slopes that fall to the right are darker.
        const float shade = std::clamp((ridge(x - 0.03f) - ridge(x + 0.03f)) * 2.2f, -0.5f, 0.5f);
        const std::array<Color, 5> colors{mixed(&Palette::ridge),
                                          Color::Mix(mixed(&Palette::ridge), mixed(&Palette::slope), 0.55f),
                                          mixed(&Palette::slope), mixed(&Palette::foot), mixed(&Palette::foot)};
        constexpr std::array<float, 5> Alpha{1, 1, 1, 0.75f, 0};
        for (size_t row = 0; row < Rows.size(); ++row) {
            Color color = shade > 0 ? Color::Mix(colors[row], mixed(&Palette::line), shade * 0.5f * (1 - Rows[row]))
                                    : Color::Mix(colors[row], isNight ? full.slope : Ink::Paper, -shade * 0.4f);
            const int here = mesh.Add({x * size.x / 2, height * size.y * (1 - Rows[row])}, color.WithAlpha(Alpha[row]));
            const int before = here - static_cast<int>(Rows.size());
            if (i && row) mesh.Quad(before - 1, here - 1, here, before);
        }
    }
    const Color ink = mixed(&Palette::line);
    const auto add = [&](std::span<const glm::vec2> way, const Ink::Stroke& stroke, float strength) {
        Mesh drawn = Ink::Paint(way, stroke);
        for (size_t i = 0; i < drawn.points.size(); ++i) {  // the lines fade into the mist like the mountain
            const float height = std::clamp(drawn.points[i].y / size.y * 5 - 0.25f, 0.0f, 1.0f);
            drawn.colors[i] = ink.Faded(drawn.colors[i].a * strength * height);
        }
        mesh.Add(drawn);
    };
    const float thick = std::clamp(size.y * 0.014f, 1.6f, 3.2f);
    // Folds in the rock, from the ridge downwards.
    for (int i = 0; i < 14; ++i) {
        const float x = -0.8f + 1.6f * (static_cast<float>(i) + 0.7f * Ink::SeededRandom(seed + 5, i)) / 14,
                    top = ridge(x);
        if (top < 0.2f) continue;
        const float lean = ridge(x + 0.05f) < ridge(x - 0.05f) ? 1.0f : -1.0f;
        const float length = top * (0.2f + 0.35f * Ink::SeededRandom(seed + 6, i));
        std::vector<glm::vec2> way;
        for (int k = 0; k <= 4; ++k) {
            const float t = static_cast<float>(k) / 4;
            way.push_back(glm::vec2(x + lean * (0.05f * t + 0.03f * t * t), top * 0.97f - length * t) *
                          glm::vec2(size.x / 2, size.y));
        }
        add(way, {.width = thick * 0.8f, .wet = 1, .to = 0.2f, .isRound = false}, 0.4f);
    }
    add(line, {.width = thick, .wet = 1, .isRound = false, .seed = seed}, isNight ? 0.9f : 0.8f);
    // Firs at the lower end of the slopes.
    const Color fir = Color::Mix(mixed(&Palette::ridge), mixed(&Palette::slope), 0.5f);
    for (int i = 0; i < 16; ++i) {
        const float x = -0.75f + 1.5f * Ink::SeededRandom(seed + 8, i),
                    foot = ridge(x) * (0.12f + 0.2f * Ink::SeededRandom(seed + 9, i));
        const float height = size.y * (0.05f + 0.05f * Ink::SeededRandom(seed + 10, i));
        const glm::vec2 place(x * size.x / 2, foot * size.y);
        const int first = mesh.Add(place + glm::vec2(0, height), fir.Faded(0.8f));
        mesh.Add(place + glm::vec2(height * 0.2f, 0), fir.Faded(0.35f));
        mesh.Add(place - glm::vec2(height * 0.2f, 0), fir.Faded(0.35f));
        mesh.Triangle(first, first + 1, first + 2);
    }
    return mesh;
}

// Three ranges of hills, each fading into the mist below it.
void Land::PaintHills() {
    const Color sky = isNight ? Color::Bytes(36, 42, 64) : Color::Bytes(246, 239, 223);
    const Color ground = isNight ? Color::Bytes(52, 50, 52) : Color::Bytes(205, 187, 150);
    const Color mist = isNight ? Color::Bytes(74, 76, 88) : Color::Bytes(238, 228, 206);
    const Color hill = isNight ? Color::Bytes(44, 66, 84) : Color::Bytes(126, 146, 130);
    m_mesh = Ink::Bands({{Size.y / 2, sky}, {0, mist}, {-Size.y / 2, ground}});
    struct Range {
        float height, swing, strength;
    };
    constexpr std::array Ranges{Range{0.27f, 0.09f, 0.34f}, Range{0.19f, 0.06f, 0.5f}, Range{0.1f, 0.09f, 0.78f}};
    for (size_t i = 0; i < Ranges.size(); ++i) {
        constexpr float Step = 20;
        constexpr int Columns = static_cast<int>(Screen::Largest.x / Step);
        constexpr std::array<float, 5> Rows{-0.002f, 0, 0.1f, 0.22f, 0.36f}, Strengths{0, 1, 0.62f, 0.22f, 0};
        const float phase = static_cast<float>(seed) * 2.3f + static_cast<float>(i) * 1.9f;
        for (int column = 0; column <= Columns; ++column) {
            const float x = Step * static_cast<float>(column) - Beyond;
            const float wave = 0.62f * std::sin(x * 0.0068f + phase) + 0.3f * std::sin(x * 0.0131f + 2.1f * phase) +
                               0.08f * std::sin(x * 0.031f + 3.7f * phase);
            const float top = Ranges[i].height + Ranges[i].swing * wave;
            for (size_t row = 0; row < Rows.size(); ++row) {
                const int here = m_mesh.Add({x - Size.x / 2, (top - Rows[row]) * Size.y},
                                            hill.Faded(Ranges[i].strength * Strengths[row]));
                const int before = here - static_cast<int>(Rows.size());
                if (column && row) m_mesh.Quad(before - 1, here - 1, here, before);
            }
        }
    }
}

void Land::PaintPeaks() {
    const Color sky = isNight ? Color::Bytes(34, 38, 60) : Color::Bytes(246, 239, 223);
    const Color ground = isNight ? Color::Bytes(58, 54, 54) : Color::Bytes(214, 196, 158);
    const Color mist = isNight ? Color::Bytes(82, 84, 98) : Color::Bytes(242, 232, 210);
    const Color meadow = isNight ? Color::Bytes(48, 66, 68) : Color::Bytes(176, 176, 132);
    m_mesh = Ink::Bands({{Size.y / 2, sky}, {-0.06f * Size.y, mist}, {-Size.y / 2, ground}});
    const std::array source{glm::vec2(-0.03f, 0.13f) * Size, glm::vec2(-0.06f, 0.07f) * Size,
                            glm::vec2(0.03f, -0.06f) * Size, glm::vec2(0.15f, -0.12f) * Size,
                            glm::vec2(0.32f, -0.1f) * Size,  glm::vec2(0.54f, -0.14f) * Size};
    const std::vector<glm::vec2> river = Ink::Curve(source);
    std::vector<glm::vec2> way = river;
    way.push_back(glm::vec2(0.7f, -0.17f) * Size);  // the end that only long screens show
    float length = 0;
    for (size_t i = 1; i < river.size(); ++i) length += glm::distance(river[i - 1], river[i]);
    const float longer = 1 + glm::distance(river.back(), way.back()) / length;
    const Color water = isNight ? Color::Bytes(58, 78, 98) : Color::Bytes(150, 186, 186);
    const float broad = Size.y * 0.1f;
    const auto paint = [&](float width, float from, Color color) {
        const float to = from + (1 - from) * longer;
        m_mesh.Add(
            Ink::Tinted(Ink::Paint(way, {.width = width, .wet = 1, .from = from, .to = to, .isRound = false}), color));
    };
    paint(broad * 1.08f, 0.1f, Color::Mix(water, Ink::Black, 0.3f).Faded(0.5f));
    paint(broad, 0.08f, water);
    for (int i = 0; i < 14; ++i) {
        const size_t at = river.size() / 3 + i * river.size() / 23;
        const glm::vec2 place = river[at] + glm::vec2(0, broad * 0.5f * (Ink::SeededRandom(11, i) - 0.5f));
        const std::array wave{place, place + glm::vec2(Size.x * 0.02f, Size.y * 0.002f)};
        m_mesh.Add(Ink::Tinted(Ink::Paint(wave, {.width = 1.4f, .wet = 1}), Ink::Paper.Faded(isNight ? 0.15f : 0.55f)));
    }
    struct Place {
        float x, foot, width, height;
        int shape;
    };
    // From far to near, since the mist at a mountain's foot must not cover a nearer one.
    constexpr std::array<Place, 14> Places{
        Place{-0.66f, 0.14f, 0.26f, 0.23f, 10}, {0.66f, 0.12f, 0.26f, 0.2f, 11}, {-0.33f, 0.1f, 0.36f, 0.24f, 0},
        {0.03f, 0.13f, 0.3f, 0.25f, 1},         {0.4f, 0.14f, 0.34f, 0.28f, 2},  {-0.13f, 0.15f, 0.24f, 0.16f, 3},
        {-0.47f, 0.1f, 0.24f, 0.2f, 4},         {0.25f, 0.09f, 0.18f, 0.22f, 5}, {-0.46f, -0.03f, 0.18f, 0.2f, 6},
        {-0.12f, -0.01f, 0.24f, 0.2f, 7},       {0.36f, -0.04f, 0.2f, 0.17f, 8}, {0.5f, 0.0f, 0.16f, 0.15f, 9},
        {-0.65f, -0.04f, 0.2f, 0.17f, 12},      {0.65f, -0.02f, 0.2f, 0.16f, 13}};
    for (const Place& place : Places) {
        const float from = place.x + 0.5f;
        const float its = std::clamp((won - from) * 12 + 0.5f, 0.0f, 1.0f) * (won > 0 ? 1.0f : 0.0f);
        Mesh mountain = PaintMountain(glm::vec2(place.width, place.height) * Size, seed * 20 + place.shape,
                                      won >= 1 ? 1 : its, isNight);
        for (glm::vec2& point : mountain.points) point += glm::vec2(place.x, place.foot) * Size;
        m_mesh.Add(mountain);
        Ink::AddMist(m_mesh, glm::vec2(place.x, place.foot + 0.012f) * Size,
                     glm::vec2(place.width * 0.62f, 0.05f) * Size, mist.Faded(0.9f));
    }
    for (int i = 0; i < 5; ++i) {  // green ground below the coloured mountains
        const float x = -0.4f + 0.2f * static_cast<float>(i);
        if (x + 0.5f > won) continue;
        Ink::AddMist(m_mesh, glm::vec2(x, -0.2f - 0.08f * static_cast<float>(i % 2)) * Size,
                     glm::vec2(0.2f, 0.12f) * Size, meadow.Faded(0.4f));
    }
}

void Land::Paint() {
    if (kind == Kind::Hills) {
        PaintHills();
    } else {
        PaintPeaks();
    }
}

void Land::Draw(Painter& painter) {
    const Made wanted{kind, seed, won, isNight};
    if (wanted != m_made) {
        m_made = wanted;
        Paint();
    }
    painter.Draw(m_mesh, Tint());
}
