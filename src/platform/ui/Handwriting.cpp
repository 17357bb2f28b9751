#include "platform/ui/Handwriting.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace Ink {

namespace {

float Between(float a, float b, float c, float d, float t) {  // Catmull-Rom interpolation between b and c
    return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}

std::vector<Press> Smooth(const std::vector<Press>& points) {
    constexpr int Steps = 12;
    const int last = static_cast<int>(points.size()) - 1;
    const auto at = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    std::vector<Press> way;
    for (int i = 0; i < last; ++i) {
        const Press a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        for (int k = 0; k < Steps; ++k) {
            const float t = static_cast<float>(k) / Steps;
            way.push_back({Between(a.x, b.x, c.x, d.x, t), Between(a.y, b.y, c.y, d.y, t),
                           std::max(0.05f, Between(a.width, b.width, c.width, d.width, t))});
        }
    }
    way.push_back(points.back());
    return way;
}

// Resamples the points at equal distances.
std::vector<Press> Even(const std::vector<Press>& raw, int steps, float length) {
    std::vector<Press> way;
    size_t next = 1;
    float before = 0, stretch = std::hypot(raw[1].x - raw[0].x, raw[1].y - raw[0].y);
    for (int i = 0; i <= steps; ++i) {
        const float want = length * static_cast<float>(i) / static_cast<float>(steps);
        while (next + 1 < raw.size() && before + stretch < want) {
            before += stretch;
            ++next;
            stretch = std::hypot(raw[next].x - raw[next - 1].x, raw[next].y - raw[next - 1].y);
        }
        const float t = std::clamp((want - before) / std::max(stretch, 1e-4f), 0.0f, 1.0f);
        const Press &a = raw[next - 1], &b = raw[next];
        way.push_back({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.width + (b.width - a.width) * t});
    }
    return way;
}

// The stroke consists of parallel rails; at its dry end they fade out one after the other.
Mesh PaintStroke(const BrushStroke& stroke, float unit, int seed) {
    const std::vector<Press> raw = Smooth(stroke.way);
    float length = 0, widest = 0;
    for (size_t i = 0; i < raw.size(); ++i) {
        if (i > 0) length += std::hypot(raw[i].x - raw[i - 1].x, raw[i].y - raw[i - 1].y);
        widest = std::max(widest, raw[i].width);
    }
    const int steps = std::clamp(static_cast<int>(length * unit / 5), 8, 90);
    const int rails = std::clamp(static_cast<int>(widest * unit / 2.6f), 6, 26), edges = rails + 3;
    const std::vector<Press> way = Even(raw, steps, length);
    const float soft = 0.6f / unit;
    Mesh mesh;
    for (int i = 0; i <= steps; ++i) {
        const Press& here = way[static_cast<size_t>(i)];
        const Press &before = way[static_cast<size_t>(std::max(0, i - 1))],
                    &after = way[static_cast<size_t>(std::min(steps, i + 1))];
        glm::vec2 ahead(after.x - before.x, after.y - before.y);
        ahead /= std::max(glm::length(ahead), 1e-4f);
        const glm::vec2 aside(-ahead.y, ahead.x);
        const float part = static_cast<float>(i) / static_cast<float>(steps), along = part * length;
        const auto half = [&](int side) {  // half the width of the stroke, with a rough edge
            return here.width / 2 + 0.022f * widest * Wave(seed + side, along * 0.35f) +
                   0.01f * widest * Wave(seed + side + 1, along * 1.7f);
        };
        const float up = half(1), low = half(3);
        const float dry = stroke.dry * std::clamp((part - stroke.from) / std::max(1 - stroke.from, 0.01f), 0.0f, 1.0f);
        const int first = static_cast<int>(mesh.points.size());
        for (int r = 0; r < edges; ++r) {
            const bool isEdge = r == 0 || r == edges - 1;
            const float across = std::clamp(static_cast<float>(r - 1) / static_cast<float>(rails), 0.0f, 1.0f);
            const float out = (up + low) * across - low + (r == 0 ? -soft : isEdge ? soft : 0);
            float alpha = isEdge ? 0 : 1;
            if (!isEdge && dry > 0) {
                const float wet =
                    0.66f * SeededRandom(seed + 11, r) + 0.34f * (0.5f + 0.5f * Wave(seed + 20 + r, along * 0.22f));
                alpha = std::clamp((wet - dry) / 0.16f, 0.0f, 1.0f);
            }
            mesh.Add((glm::vec2(here.x, here.y) + aside * out) * unit, Color{1, 1, 1, alpha});
        }
        for (int r = 0; i > 0 && r + 1 < edges; ++r) {
            const int a = first - edges + r, b = first + r;
            const auto ink = [&](int point) { return mesh.colors[static_cast<size_t>(point)].a; };
            if (ink(a) + ink(a + 1) + ink(b) + ink(b + 1) > 0) mesh.Quad(a, a + 1, b + 1, b);
        }
    }
    return mesh;
}

}  // namespace

Mesh Write(const std::vector<BrushStroke>& strokes, glm::vec2 middle, float size, int seed) {
    Mesh mesh;
    for (const BrushStroke& stroke : strokes) {
        seed += 97;
        Mesh one = PaintStroke(stroke, size / 100, seed);
        for (glm::vec2& point : one.points) point += middle;
        mesh.Add(one);
    }
    return mesh;
}

}  // namespace Ink
