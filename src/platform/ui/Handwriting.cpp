/*
 * Turns each brush stroke of a character into a strip of quads: its few given points are smoothed,
 * resampled at equal distances and widened into rows of vertices across the stroke. Each row is
 * joined to the one before, so triangles follow the movement of the brush, stroke after stroke.
 * Strokes are computed in the 100-unit box of the character, scaled by `unit`, and moved to the
 * centre last. Each stroke needs at least two points.
 */
#include "platform/ui/Handwriting.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace Ink {

namespace {

// Passes a Catmull-Rom curve through the points. Indices beyond the ends are clamped, so the first
// and last point count twice there. Three points give 2 * 12 + 1 = 25.
std::vector<BrushPoint> Interpolate(const std::vector<BrushPoint>& points) {
    constexpr int Steps = 12;
    const int last = static_cast<int>(points.size()) - 1;
    const auto pointAt = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    std::vector<BrushPoint> smoothedPoints;
    for (int i = 0; i < last; ++i) {
        const BrushPoint a = pointAt(i - 1), b = pointAt(i), c = pointAt(i + 1), d = pointAt(i + 2);
        for (int k = 0; k < Steps; ++k) {
            const float t = static_cast<float>(k) / Steps;
            // The curve can overshoot between a thick and a thin point, so the width is kept
            // positive.
            smoothedPoints.push_back({CatmullRom(a.x, b.x, c.x, d.x, t), CatmullRom(a.y, b.y, c.y, d.y, t),
                                      std::max(0.05f, CatmullRom(a.width, b.width, c.width, d.width, t))});
        }
    }
    // t never reaches 1, so the last point must be added separately.
    smoothedPoints.push_back(points.back());
    return smoothedPoints;
}

// Resamples the points at equal distances.
std::vector<BrushPoint> Resample(const std::vector<BrushPoint>& points, int steps, float length) {
    std::vector<BrushPoint> resampledPoints;
    size_t next = 1;
    float segmentStart = 0, segmentLength = std::hypot(points[1].x - points[0].x, points[1].y - points[0].y);
    for (int i = 0; i <= steps; ++i) {
        const float targetLength = length * static_cast<float>(i) / static_cast<float>(steps);
        // Target distances grow, so `next` only moves forward. It stops at the last segment even
        // if rounding puts the target slightly beyond the end.
        while (next + 1 < points.size() && segmentStart + segmentLength < targetLength) {
            segmentStart += segmentLength;
            ++next;
            segmentLength = std::hypot(points[next].x - points[next - 1].x, points[next].y - points[next - 1].y);
        }
        const float t = std::clamp((targetLength - segmentStart) / std::max(segmentLength, 1e-4f), 0.0f, 1.0f);
        const BrushPoint &a = points[next - 1], &b = points[next];
        resampledPoints.push_back({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.width + (b.width - a.width) * t});
    }
    return resampledPoints;
}

// The stroke consists of parallel rails; at its dry end they fade out one after the other.
Mesh PaintCharacterStroke(const BrushStroke& stroke, float unit, int seed) {
    const std::vector<BrushPoint> smoothedPoints = Interpolate(stroke.points);
    float length = 0, maxWidth = 0;
    for (size_t i = 0; i < smoothedPoints.size(); ++i) {
        if (i > 0)
            length += std::hypot(smoothedPoints[i].x - smoothedPoints[i - 1].x,
                                 smoothedPoints[i].y - smoothedPoints[i - 1].y);
        maxWidth = std::max(maxWidth, smoothedPoints[i].width);
    }
    const int steps = std::clamp(static_cast<int>(length * unit / 5), 8, 90);
    // A row has stripCount + 1 visible rails and a transparent point on either side. A width of 10
    // with unit 2 gives 20 / 2.6, thus 7 strips and 10 points.
    const int stripCount = std::clamp(static_cast<int>(maxWidth * unit / 2.6f), 6, 26), pointsPerRow = stripCount + 3;
    const std::vector<BrushPoint> points = Resample(smoothedPoints, steps, length);
    // Divided by the unit, which is multiplied in again below: the soft edge stays 0.6 wide at any
    // size of the text.
    const float edgeWidth = 0.6f / unit;
    Mesh mesh;
    for (int i = 0; i <= steps; ++i) {
        const BrushPoint& point = points[static_cast<size_t>(i)];
        const BrushPoint &previous = points[static_cast<size_t>(std::max(0, i - 1))],
                         &next = points[static_cast<size_t>(std::min(steps, i + 1))];
        glm::vec2 direction(next.x - previous.x, next.y - previous.y);
        direction /= std::max(glm::length(direction), 1e-4f);
        const glm::vec2 normal(-direction.y, direction.x);
        const float fraction = static_cast<float>(i) / static_cast<float>(steps), distance = fraction * length;
        const auto halfWidthAt = [&](int side) {  // half the width of the stroke, with a rough edge
            return point.width / 2 + 0.022f * maxWidth * Wave(seed + side, distance * 0.35f) +
                   0.01f * maxWidth * Wave(seed + side + 1, distance * 1.7f);
        };
        const float upperHalfWidth = halfWidthAt(1), lowerHalfWidth = halfWidthAt(3);
        // Zero up to dryStartFraction, then rising evenly to stroke.dryness. With 0.25 and 0.45,
        // it is 0.125 at 0.725 of the length.
        const float dryness =
            stroke.dryness *
            std::clamp((fraction - stroke.dryStartFraction) / std::max(1 - stroke.dryStartFraction, 0.01f), 0.0f, 1.0f);
        const int firstVertex = static_cast<int>(mesh.points.size());
        for (int r = 0; r < pointsPerRow; ++r) {
            const bool isEdge = r == 0 || r == pointsPerRow - 1;
            // Clamping puts each edge point on its neighbouring rail; the offset below then moves
            // it outwards.
            const float acrossFraction =
                std::clamp(static_cast<float>(r - 1) / static_cast<float>(stripCount), 0.0f, 1.0f);
            const float offset = (upperHalfWidth + lowerHalfWidth) * acrossFraction - lowerHalfWidth +
                                 (r == 0   ? -edgeWidth
                                  : isEdge ? edgeWidth
                                           : 0);
            float alpha = isEdge ? 0 : 1;
            if (!isEdge && dryness > 0) {
                // The random part depends on the rail alone, so a rail keeps its character along
                // the stroke, while the wave varies it slowly. At dryness 0.25, an ink level of
                // 0.33 gives alpha 0.5.
                const float inkLevel =
                    0.66f * SeededRandom(seed + 11, r) + 0.34f * (0.5f + 0.5f * Wave(seed + 20 + r, distance * 0.22f));
                alpha = std::clamp((inkLevel - dryness) / 0.16f, 0.0f, 1.0f);
            }
            mesh.Add((glm::vec2(point.x, point.y) + normal * offset) * unit, Color{1, 1, 1, alpha});
        }
        for (int r = 0; i > 0 && r + 1 < pointsPerRow; ++r) {
            const int a = firstVertex - pointsPerRow + r, b = firstVertex + r;
            const auto alphaOf = [&](int vertex) { return mesh.colors[static_cast<size_t>(vertex)].a; };
            // Quads with four transparent corners are left out, which makes the gaps of the dry
            // end.
            if (alphaOf(a) + alphaOf(a + 1) + alphaOf(b) + alphaOf(b + 1) > 0) mesh.AddQuad(a, a + 1, b + 1, b);
        }
    }
    return mesh;
}

}  // namespace

Mesh PaintHandwriting(const std::vector<BrushStroke>& strokes, glm::vec2 center, float size, int seed) {
    Mesh mesh;
    for (const BrushStroke& stroke : strokes) {
        // Strokes use seeds up to about 50 above their own, so steps of 97 keep their random
        // numbers apart.
        seed += 97;
        Mesh strokeMesh = PaintCharacterStroke(stroke, size / 100, seed);
        for (glm::vec2& point : strokeMesh.points) point += center;
        mesh.Add(strokeMesh);
    }
    return mesh;
}

}  // namespace Ink
