/*
 * Builds the meshes of brush strokes, arcs, arrows, filled shapes and wooden discs, and draws
 * discs, glows and outlined text with a Painter. Strokes are made by StrokeBuilder, which first
 * places cross-sections along the path, then samples points and normals there, and finally joins
 * four vertices per hair from one section to the next. Soft edges are part of the geometry: a row
 * of transparent vertices lies beside the opaque ones. Irregularities come from SeededRandom and
 * Wave, so the same input gives the same picture. Finished discs are cached by size and appearance
 * in DrawDisc.
 */
#include "platform/ui/Ink.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <map>
#include <tuple>

#include "platform/base/Hash.h"
#include "platform/base/Numbers.h"

// Points and colours are hashed once and kept in m_hash.value, where 0 means not computed yet;
// while it is set, changes to them don't alter the result. The number of indices is mixed in at
// each call, so a mesh cut to fewer triangles has another hash.
uint64_t Mesh::Hash() const {
    if (m_hash.value == 0) {
        const uint64_t pointsHash = MixBytes(HashSeed, points.data(), points.size() * sizeof(glm::vec2));
        m_hash.value = MixBytes(pointsHash, colors.data(), colors.size() * sizeof(Color));
    }
    return MixBits(m_hash.value, indices.size());
}

// Appends the other mesh, which must not be this one. Its indices are shifted by the number of
// points that were here before: with 10 points present, index 2 becomes 12. So firstVertex has to
// be read before the points are inserted.
void Mesh::Add(const Mesh& other) {
    const int firstVertex = static_cast<int>(points.size());
    points.insert(points.end(), other.points.begin(), other.points.end());
    colors.insert(colors.end(), other.colors.begin(), other.colors.end());
    for (const int index : other.indices) indices.push_back(firstVertex + index);
}

namespace {

// The angle is in radians.
glm::vec2 UnitVector(float angle) {
    return {std::cos(angle), std::sin(angle)};
}

// Points along a line at given lengths, with their normals.
struct PathSamples {
    // Both have one entry for each requested distance.
    std::vector<glm::vec2> points, normals;
};

// The path needs two points or more, and the distances must be ascending and not empty, since the
// search for the segment never goes back.
PathSamples SamplePath(std::span<const glm::vec2> path, const std::vector<float>& distances) {
    PathSamples samples;
    size_t next = 1;
    float traversedDistance = 0, segmentLength = glm::length(path[1] - path[0]);
    for (const float targetDistance : distances) {
        while (next + 1 < path.size() && traversedDistance + segmentLength < targetDistance) {
            traversedDistance += segmentLength;
            ++next;
            segmentLength = glm::length(path[next] - path[next - 1]);
        }
        // The minimum length avoids a division by zero if two path points coincide; clamping keeps
        // a distance beyond the path at its end.
        const float fraction =
            std::clamp((targetDistance - traversedDistance) / std::max(segmentLength, 1e-4f), 0.0f, 1.0f);
        samples.points.push_back(glm::mix(path[next - 1], path[next], fraction));
    }
    const size_t last = distances.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
        // The direction at a sample runs from the sample before to the one after, or from the
        // sample itself at the ends. This rounds off corners of the path, where the normal of a
        // single segment would jump.
        const glm::vec2 direction = samples.points[std::min(i + 1, last)] - samples.points[i > 0 ? i - 1 : 0];
        samples.normals.push_back(glm::vec2(-direction.y, direction.x) / std::max(glm::length(direction), 1e-4f));
    }
    return samples;
}

// Width of a brush stroke's round end at a distance from its tip, relative to the full width.
float RoundEndWidth(float distance, float endLength) {
    if (distance >= endLength) return 1;
    // Follows a quarter circle: halfway along the round end, remaining is 0.5 and the width is the
    // root of 0.75, about 0.87. The minimum of 0.004 keeps the tip at about 6% of the width
    // instead of zero.
    const float remaining = 1 - std::max(distance, 0.0f) / endLength;
    return std::sqrt(std::max(0.004f, 1 - remaining * remaining));
}

float LengthOf(std::span<const glm::vec2> path) {
    float length = 0;
    for (size_t i = 1; i < path.size(); ++i) length += glm::length(path[i] - path[i - 1]);
    return length;
}

// The mesh of a brush stroke while it is made. The stroke consists of parallel hairs. They touch while there is enough
// ink; at the dry end each becomes thinner and ends separately.
class StrokeBuilder {
public:
    // Keeps a reference to the style and a view of the points, so both must outlive the builder.
    StrokeBuilder(std::span<const glm::vec2> points, const Ink::Stroke& style)
        : length(LengthOf(points)), stroke(style), path(points) {}

    // Can be called once, since it moves the mesh out. The order matters: sampling needs the
    // distances, and sections need both samples and hairs.
    Mesh Build() {
        if (isDry) {
            PlaceDrySections();
        } else {
            PlaceSections();
        }
        samples = SamplePath(path, sectionDistances);
        MakeHairs();
        if (isDry) {
            AddDrySections();
        } else {
            for (size_t step = 0; step < sectionDistances.size(); ++step) AddSection(step, 1, step == 0);
        }
        return std::move(mesh);
    }

    // Stands before the private members because several of their initialisers use it, and members
    // are initialised in the order of declaration.
    const float length;

private:
    struct Hair {
        float dryStartFraction,
            dryEndFraction;  // where it starts to run dry and where it ends, relative to the stroke's length
        // centerFraction is the place within its share of the width to which a hair shrinks as it
        // dries, from 0.3 to 0.7.
        float centerFraction, opacity;
    };

    // --- Positions of the cross-sections along the stroke, denser at round ends

    void PlaceRoundStart() {
        // Stops before the end of the round part, as the caller adds bodyStart next.
        for (int i = 0; hasRoundStart && i < roundSteps; ++i)
            sectionDistances.push_back(headLength * RoundEndFraction(i));
    }
    void PlaceRoundEnd() {
        // Counts down so that the distances stay ascending: the last one, for i = 0, is the full
        // length.
        for (int i = roundSteps - 1; hasRoundEnd && i >= 0; --i)
            sectionDistances.push_back(length - tailLength * RoundEndFraction(i));
    }
    float RoundEndFraction(int i) const {
        // Crowds the sections at the tip, where the width changes fastest. Four steps give 0,
        // 0.08, 0.29 and 0.62 of the round end's length.
        return 1 - std::cos(Pi / 2 * static_cast<float>(i) / static_cast<float>(roundSteps));
    }

    // A stroke that doesn't run dry has a cross-section at each point.
    void PlaceSections() {
        PlaceRoundStart();
        sectionDistances.push_back(bodyStart);
        float distance = 0;
        for (size_t i = 1; i < path.size(); ++i) {
            distance += glm::length(path[i] - path[i - 1]);
            // Points inside the round start lie before the last section and add nothing; those
            // inside the round end are cut to bodyEnd.
            const float nextDistance = std::min(distance, bodyEnd);
            // A gap of 50 is filled at 14, 28 and 42, and the point itself follows at 50. Steps of
            // 14 with a limit of 20 leave more than 6 for the last piece, so no sliver arises.
            while (nextDistance > sectionDistances.back() + 20)
                sectionDistances.push_back(sectionDistances.back() +
                                           14);  // short steps, so that an animated stroke grows smoothly
            // Leaves out points that almost coincide with the section before or with bodyEnd,
            // which is added after the loop.
            if (nextDistance > sectionDistances.back() + 0.5f && nextDistance < bodyEnd - 0.5f)
                sectionDistances.push_back(nextDistance);
        }
        sectionDistances.push_back(bodyEnd);
        PlaceRoundEnd();
    }

    // Equal steps of about 10 units instead of the path's points, so that the hairs thin out
    // evenly. There is no round end, as the hairs form the end of a dry stroke.
    void PlaceDrySections() {
        PlaceRoundStart();
        const int stepCount = std::clamp(static_cast<int>((bodyEnd - bodyStart) / 10), 3, 64);
        for (int i = 0; i <= stepCount; ++i)
            sectionDistances.push_back(
                glm::mix(bodyStart, bodyEnd, static_cast<float>(i) / static_cast<float>(stepCount)));
    }

    // --- Hairs

    void MakeHairs() {
        const float dryLength = 1 - stroke.wetFraction;
        for (int i = 0; i < static_cast<int>(hairs.size()); ++i) {
            // Each hair has four numbers of its own, with indices from i * 4 to i * 4 + 3.
            const auto random = [&](int kind) { return Ink::SeededRandom(stroke.seed, i * 4 + kind); };
            Hair& hair = hairs[static_cast<size_t>(i)];
            // With wetFraction 0.5, hairs begin to dry between 0.5 and 0.725 of the length. Each
            // then ends after 20% to 100% of what remains; the exponent favours early ends.
            hair.dryStartFraction = stroke.wetFraction + dryLength * 0.45f * random(0);
            hair.dryEndFraction =
                hair.dryStartFraction + (1 - hair.dryStartFraction) * (0.2f + 0.8f * std::pow(random(1), 1.3f));
            hair.centerFraction = 0.3f + 0.4f * random(2);
            hair.opacity = isDry ? 0.85f + 0.15f * random(3) : 1;
        }
    }

    // Adds the vertices of a cross-section that consists of `count` hairs, and connects them to the previous one.
    void AddSection(size_t step, int count, bool isFirst) {
        constexpr float SoftEdgeWidth = 0.6f,
                        MinVisibleGap = 1.5f;  // widths of a soft edge and of the narrowest gap that doesn't flicker
        // Distances count from the end of the extension, where fraction is 0; inside the extension
        // they are negative. With a length of 120 and an extension of 20, the point at 70 has
        // fraction 0.5. Width and waves of the rest thus don't depend on the extension, which must
        // be shorter than the stroke.
        const float pathDistance = sectionDistances[step], distanceAfterExtension = pathDistance - stroke.extension,
                    fraction = distanceAfterExtension / (length - stroke.extension);
        float halfWidth = stroke.width / 2 * glm::mix(stroke.startWidthScale, stroke.endWidthScale, fraction);
        if (hasRoundStart) halfWidth *= RoundEndWidth(pathDistance, headLength);
        if (hasRoundEnd) halfWidth *= RoundEndWidth(length - pathDistance, tailLength);
        const float wavelength = 30 + stroke.width * 0.35f;
        // The two edges use different seeds, so the stroke varies in width by up to 7% on each
        // side rather than just swaying.
        const float upper = halfWidth * (1 + 0.07f * Ink::Wave(stroke.seed + 7, distanceAfterExtension / wavelength));
        const float lower =
            halfWidth * (1 + 0.07f * Ink::Wave(stroke.seed + 8, distanceAfterExtension / wavelength + 9));
        // 0 is the lower edge and 1 the upper one. Values slightly outside this range are used for
        // the soft edges.
        const auto pointAcross = [&](float acrossFraction) {  // acrossFraction: 0 to 1
            return samples.points[step] + samples.normals[step] * (-lower + (upper + lower) * acrossFraction);
        };
        // The minimum width keeps the following divisions finite where the stroke is extremely
        // thin.
        const float totalWidth = std::max(upper + lower, 0.1f), softFraction = SoftEdgeWidth / totalWidth;
        const float hairWidth = 1.0f / static_cast<float>(count);
        for (int i = 0; i < count; ++i) {
            const Hair& hair = hairs[static_cast<size_t>(i)];
            float dryness = std::clamp(
                (fraction - hair.dryStartFraction) / std::max(hair.dryEndFraction - hair.dryStartFraction, 0.01f), 0.0f,
                1.0f);
            // A section in one piece stands for the whole brush, so the dryness of hair 0 must not
            // make it thinner.
            if (count == 1) dryness = 0;
            // At dryness 0.5, a hair with a pointed end has half its width, others still about two
            // thirds, as they fade and then stop bluntly.
            const float widthFraction = stroke.hasPointedEnds ? 1 - dryness : 1 - std::pow(dryness, 1.6f);
            const float alpha = dryness >= 1 ? 0 : stroke.hasPointedEnds ? 1 : hair.opacity * (1 - 0.5f * dryness);
            // Neighbours are drawn without a gap until it would be 1.5 wide. A stroke of width 40
            // has 10 hairs of 4 units each, so gaps appear once a hair is below 62.5% of its
            // share.
            const bool touchesNeighbor = (1 - widthFraction) * hairWidth * totalWidth < MinVisibleGap;
            const float center =
                (static_cast<float>(i) + glm::mix(0.5f, hair.centerFraction, touchesNeighbor ? 0 : dryness)) *
                hairWidth;
            const float halfHairWidth = hairWidth * (touchesNeighbor ? 1 : widthFraction) / 2;
            float leftEdge = center - halfHairWidth, rightEdge = center + halfHairWidth;
            // Where a hair touches its neighbour, the shared edge stays opaque; a soft edge there
            // would show as a pale line. The outermost edges of the stroke are soft in any case.
            const float leftAlpha = touchesNeighbor && i > 0 ? alpha : 0,
                        rightAlpha = touchesNeighbor && i + 1 < count ? alpha : 0;
            // The inner points are taken from the edge before it is moved outwards below, so the
            // soft edge lies half inside and half outside the hair. They stop at the centre, which
            // keeps very thin hairs from turning inside out.
            const float leftInner = leftAlpha > 0 ? leftEdge : std::min(leftEdge + softFraction, center);
            const float rightInner = rightAlpha > 0 ? rightEdge : std::max(rightEdge - softFraction, center);
            if (leftAlpha <= 0) leftEdge -= softFraction;
            if (rightAlpha <= 0) rightEdge += softFraction;
            // Four vertices per hair, from left to right. ConnectHair and ConnectSeparatedHairs
            // rely on this layout.
            const int firstVertex = mesh.Add(pointAcross(leftEdge), Color{1, 1, 1, leftAlpha});
            mesh.Add(pointAcross(leftInner), Color{1, 1, 1, alpha});
            mesh.Add(pointAcross(rightInner), Color{1, 1, 1, alpha});
            mesh.Add(pointAcross(rightEdge), Color{1, 1, 1, rightAlpha});
            // Steps back by one whole section, so the previous section must have had the same
            // number of hairs.
            if (!isFirst) ConnectHair(firstVertex - count * 4, firstVertex);
        }
    }

    void ConnectHair(int previousVertex, int vertex) {
        // Vertex + 1 carries the hair's own alpha. If it is zero in both sections, the hair has
        // ended and needs no triangles.
        if (mesh.colors[static_cast<size_t>(vertex) + 1].a <= 0 &&
            mesh.colors[static_cast<size_t>(previousVertex) + 1].a <= 0)
            return;
        for (int strip = 0; strip < 3; ++strip)
            mesh.AddQuad(previousVertex + strip, previousVertex + strip + 1, vertex + strip + 1, vertex + strip);
    }

    void AddDrySections() {
        const int count = static_cast<int>(hairs.size());
        size_t step = 0;
        if (stroke.hasPointedEnds) {  // the brush's hairs are drawn as one until the first of them runs dry
            // Found among all hairs, as the first one to dry decides how far the brush can be
            // drawn in one piece.
            const float firstDryFraction =
                std::min(1.0f, std::ranges::min(hairs, {}, &Hair::dryStartFraction).dryStartFraction);
            // Leaves at least the last section for the separate hairs.
            for (; step + 1 < sectionDistances.size() && sectionDistances[step] <= firstDryFraction * length; ++step)
                AddSection(step, 1, step == 0);
        }
        const bool hasJoinedSections = step > 0;
        for (const size_t firstDrySection = step; step < sectionDistances.size(); ++step) {
            // The first section with separate hairs is marked as first, because the one before it
            // has 4 vertices instead of 4 * count and can't be joined hair by hair.
            AddSection(step, count, step == firstDrySection);
            if (step == firstDrySection && hasJoinedSections)
                ConnectSeparatedHairs(static_cast<int>(mesh.points.size()) - 4 * count);
        }
    }

    // Connects the last cross-section in one piece to the first one with separate hairs, which starts at firstDryPoint.
    void ConnectSeparatedHairs(int firstDryPoint) {
        // Must be called directly after that section was added, since its end is taken from the
        // end of the mesh. The joined section is the four vertices before firstDryPoint.
        const int previousSection = firstDryPoint - 4, lastPoint = static_cast<int>(mesh.points.size()) - 1;
        mesh.AddQuad(previousSection, previousSection + 1, firstDryPoint + 1, firstDryPoint);
        // A fan from the left inner point of the joined section to all inner points of the new
        // one. The triangle after it closes the remaining wedge on the right, and the quads before
        // and after are the soft outer edges.
        for (int i = firstDryPoint + 1; i + 1 < lastPoint; ++i) mesh.AddTriangle(previousSection + 1, i, i + 1);
        mesh.AddTriangle(previousSection + 1, lastPoint - 1, previousSection + 2);
        mesh.AddQuad(previousSection + 2, previousSection + 3, lastPoint, lastPoint - 1);
    }

    // The order of the following members matters: each initialiser uses those above it.
    const Ink::Stroke& stroke;
    const std::span<const glm::vec2> path;
    const bool isDry = stroke.wetFraction < 1;
    // One hair for each 4 units of width, at least 5 and at most 30; a stroke that stays wet is a
    // single hair.
    std::vector<Hair> hairs = std::vector<Hair>(isDry ? std::clamp(static_cast<int>(stroke.width / 4), 5, 30) : 1);
    const float headLength = stroke.width * stroke.startWidthScale * 0.45f,
                tailLength = stroke.width * stroke.endWidthScale * 0.45f;  // lengths of the round ends
    // Each round end must take less than half the length, so they can't overlap and bodyStart
    // stays below bodyEnd. A stroke without a round start has no round end either.
    const bool hasRoundStart = stroke.hasRoundStart && headLength * 2 < length,
               hasRoundEnd = hasRoundStart && !isDry && tailLength * 2 < length;
    const int roundSteps = std::clamp(static_cast<int>(stroke.width / 4), 4, 10);
    const float bodyStart = hasRoundStart ? headLength : 0, bodyEnd = length - (hasRoundEnd ? tailLength : 0);
    std::vector<float> sectionDistances;
    PathSamples samples;
    Mesh mesh;
};

}  // namespace

namespace Ink {

// Mixes seed and index into a number from 0 to 1, both included. The arithmetic is unsigned, so
// overflow and negative seeds are well defined. The result uses 24 bits, which a float holds
// exactly.
float SeededRandom(int seed, int index) {
    uint32_t hash =
        static_cast<uint32_t>(seed) * 0x9E3779B1u ^ (static_cast<uint32_t>(index) + 0x7F4A7C15u) * 0x85EBCA77u;
    hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
    hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
    return static_cast<float>((hash ^ (hash >> 15)) & 0xFFFFFF) / 0xFFFFFF;
}

// Smooth noise from -1 to 1: each whole x has a random value, and smoothstep blends between
// neighbours without a kink. Rounding down instead of towards zero is needed for negative x, as in
// a stroke's extension: -0.3 lies in cell -1 at fraction 0.7.
float Wave(int seed, float x) {
    const float cell = std::floor(x), fraction = glm::smoothstep(0.0f, 1.0f, x - cell);
    const int index = static_cast<int>(cell);
    return glm::mix(SeededRandom(seed, index), SeededRandom(seed, index + 1), fraction) * 2 - 1;
}

// 0 at both ends and 1 in the middle; fractions outside 0 to 1 give about 0.
float RiseAndFall(float fraction) {
    return std::sin(Pi * std::clamp(fraction, 0.0f, 1.0f));
}

// Passes through all given points, with 14 steps between two of them: three points give 29. End
// points are repeated for the missing neighbours. A single point is returned as it is, and no
// points give an empty curve.
std::vector<glm::vec2> Curve(std::span<const glm::vec2> points) {
    constexpr int Steps = 14;
    std::vector<glm::vec2> curve;
    const int count = static_cast<int>(points.size());
    const auto pointAt = [&](int i) { return points[std::clamp(i, 0, count - 1)]; };
    for (int i = 0; i + 1 < count; ++i) {
        const glm::vec2 a = pointAt(i - 1), b = pointAt(i), c = pointAt(i + 1), d = pointAt(i + 2);
        for (int step = 0; step < Steps; ++step) {
            const float t = static_cast<float>(step) / Steps;
            curve.push_back(CatmullRom(a, b, c, d, t));
        }
    }
    if (count) curve.push_back(points.back());
    return curve;
}

// Returns an empty mesh if there is nothing sensible to draw: fewer than two points, no width, or
// a path shorter than 1 unit. The length is checked before Build, which divides by it.
Mesh PaintStroke(std::span<const glm::vec2> path, const Stroke& stroke) {
    if (path.size() < 2 || stroke.width <= 0) return {};
    StrokeBuilder strokeBuilder(path, stroke);
    return strokeBuilder.length < 1 ? Mesh{} : strokeBuilder.Build();
}

// Angles are in degrees. The arc is approximated by 40 straight pieces, whatever its radius.
Mesh PaintArc(glm::vec2 center, float radius, float startAngle, float endAngle, const Stroke& stroke) {
    std::vector<glm::vec2> path;
    constexpr int Steps = 40;
    for (int i = 0; i <= Steps; ++i)
        path.push_back(
            center + radius * UnitVector(glm::radians(glm::mix(startAngle, endAngle, static_cast<float>(i) / Steps))));
    Mesh arc = PaintStroke(path, stroke);
    // Applies just to wet strokes without round ends, whose last section is one hair with 4
    // points. The waves of the edges differ between start and end, so the first section's points
    // replace the last ones.
    if (std::abs(endAngle - startAngle) == 360 && stroke.wetFraction >= 1 && !stroke.hasRoundStart) {
        // Joins the ends of a closed ring exactly: a gap or an overlap would be visible as a line.
        constexpr size_t PointsPerSection = 4;
        std::copy_n(arc.points.begin(), PointsPerSection, arc.points.end() - PointsPerSection);
    }
    return arc;
}

// The two points must differ, or the direction can't be normalised.
Mesh PaintArrow(glm::vec2 from, glm::vec2 to, float bend, float width) {
    const glm::vec2 difference = to - from, normal(-difference.y, difference.x);
    // The normal is as long as the arrow, and the curve reaches half the control point's offset.
    // So bend is the sideways deviation relative to the length: with 0.2 and a length of 100, the
    // control point is 40 aside and the middle of the curve 20.
    const glm::vec2 controlPoint = (from + to) / 2.0f + normal * bend * 2.0f;
    std::vector<glm::vec2> path;
    for (int i = 20; i >= 0; --i) {  // points along the arrow, from its head to its dry tail
        const float t = static_cast<float>(i) / 20;
        path.push_back(glm::mix(glm::mix(from, controlPoint, t), glm::mix(controlPoint, to, t), t));
    }
    const glm::vec2 direction = glm::normalize(path[0] - path[2]), sideways(-direction.y, direction.x);
    const glm::vec2 headBase = to - direction * width * 1.55f;
    const auto isInHead = [&](glm::vec2 position) { return glm::dot(position - headBase, direction) > width * 0.4f; };
    // Removes the points covered by the head but keeps the last two, so that a short arrow still
    // has a shaft. The point inserted next lets the shaft begin inside the head, which hides the
    // joint.
    path.erase(path.begin(), std::find_if_not(path.begin(), path.end() - 2, isInHead));
    path.insert(path.begin(), headBase + direction * width * 0.4f);
    Mesh arrow = PaintStroke(path, {.width = width,
                                    .wetFraction = 0.5f,
                                    .endWidthScale = 0.35f,
                                    .hasRoundStart = false,
                                    .hasPointedEnds = true,
                                    .seed = 5});
    // The head's back edge is notched towards the tip, so the shape is concave.
    const glm::vec2 headOutline[] = {to, headBase + sideways * width * 1.15f - direction * width * 0.35f,
                                     headBase + direction * width * 0.12f,
                                     headBase - sideways * width * 1.15f - direction * width * 0.35f};
    arrow.Add(Shape(headOutline, Color{}));
    return arrow;
}

// Needs one colour per corner; surplus corners or colours are ignored, and fewer than three give
// an empty mesh.
Mesh Shape(std::span<const glm::vec2> outline, std::span<const Color> colors, float softEdge) {
    Mesh mesh;
    const int count = static_cast<int>(std::min(outline.size(), colors.size()));
    if (count < 3) return mesh;
    float area = 0;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 a = outline[i], b = outline[(i + 1) % count];
        area += a.x * b.y - a.y * b.x;
    }
    // The sign of the area tells the direction of the outline. Multiplying by it lets corners be
    // given in either order, both for the outward normals and for the triangulation.
    const float winding = area > 0 ? 1.0f : -1.0f;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 previous = outline[(i + count - 1) % count], next = outline[(i + 1) % count];
        const glm::vec2 tangent = next - previous;
        const glm::vec2 outward = glm::vec2(tangent.y, -tangent.x) * (winding / std::max(glm::length(tangent), 1e-4f));
        // Corner i becomes vertex 2 * i, slightly inside the outline, and 2 * i + 1, transparent
        // and slightly outside. The colour thus fades across the given line.
        mesh.Add(outline[i] - outward * softEdge * 0.5f, colors[i]);
        mesh.Add(outline[i] + outward * softEdge * 0.5f, colors[i].WithAlpha(0));
    }
    // Triangulation by ear clipping, so that concave shapes are allowed.
    std::vector<int> remaining(count);
    // Corners that are not cut off yet, in the order of the outline.
    for (int i = 0; i < count; ++i) remaining[i] = i;
    const auto crossProduct = [&](int a, int b, int c) {
        const glm::vec2 toB = outline[b] - outline[a], toC = outline[c] - outline[a];
        return (toB.x * toC.y - toB.y * toC.x) * winding;
    };
    while (remaining.size() > 3) {
        const size_t size = remaining.size();
        size_t ear = 0;
        for (; ear < size; ++ear) {
            const int a = remaining[(ear + size - 1) % size], b = remaining[ear], c = remaining[(ear + 1) % size];
            // A negative product means that the outline bends inwards at b, so the triangle would
            // lie outside the shape.
            if (crossProduct(a, b, c) < 0) continue;
            // Cutting b off is allowed if no other remaining corner lies in the triangle or on its
            // border.
            const bool isEar = std::none_of(remaining.begin(), remaining.end(), [&](int other) {
                return other != a && other != b && other != c && crossProduct(a, b, other) >= 0 &&
                       crossProduct(b, c, other) >= 0 && crossProduct(c, a, other) >= 0;
            });
            if (isEar) break;
        }
        // An outline that crosses itself may have no ear. Cutting off the first corner anyway
        // shortens the list in each pass, so the loop ends.
        if (ear == size) ear = 0;
        mesh.AddTriangle(2 * remaining[(ear + size - 1) % size], 2 * remaining[ear], 2 * remaining[(ear + 1) % size]);
        remaining.erase(remaining.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    mesh.AddTriangle(2 * remaining[0], 2 * remaining[1], 2 * remaining[2]);
    // Joins inner and outer vertices all around, including from the last corner back to the first.
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        mesh.AddQuad(2 * i, 2 * i + 1, 2 * next + 1, 2 * next);
    }
    return mesh;
}

Mesh Shape(std::span<const glm::vec2> outline, Color color, float softEdge) {
    return Shape(outline, std::vector<Color>(outline.size(), color), softEdge);
}

}  // namespace Ink

namespace {

struct DiscColors {
    Color side, sideDark;   // the visible side of the disc, where it is lit and where it is in shade
    Color rimLit, rimDark;  // the rounded edge between side and face, lit and in shade
    Color face, faceDark;   // the face of the disc, from its centre outwards
    Color grain;
};
constexpr DiscColors Ivory{Color::Bytes(122, 86, 50),     Color::Bytes(74, 50, 30),    Color::Bytes(255, 246, 222),
                           Color::Bytes(178, 130, 76),    Color::Bytes(253, 241, 212), Color::Bytes(232, 203, 156),
                           Color::Bytes(190, 148, 92, 70)};
constexpr DiscColors Lacquer{Color::Bytes(70, 50, 44),    Color::Bytes(28, 22, 20), Color::Bytes(86, 76, 70),
                             Color::Bytes(26, 22, 20),    Color::Bytes(52, 45, 41), Color::Bytes(34, 29, 26),
                             Color::Bytes(90, 78, 70, 40)};

// Creates the mesh of a round wooden game piece, as in Chinese chess, but without the character written on it.
Mesh PaintDisc(const Ink::Disc& disc, float radius, float unitsPerPixel) {
    const DiscColors& discColors = disc.material == Ink::DiscMaterial::Ivory ? Ivory : Lacquer;
    // The size in pixels decides about the level of detail. A radius of 40 pixels gives 3.14 * 10
    // below, rounded up to 32 corners.
    const float radiusInPixels = radius / unitsPerPixel, softEdge = unitsPerPixel / 2;
    // Number of corners for which the outline is less than 0.2 pixels away from a circle.
    const int steps = std::clamp(static_cast<int>(std::ceil(Pi * std::sqrt(radiusInPixels * 2.5f))), 16, 96);
    const glm::vec2 flattening(1, disc.isFlat ? 0.42f : 1);
    const glm::vec2 lightDirection = glm::normalize(glm::vec2(-0.7f, 0.75f));
    // A transparent rimColor selects the rim of the material.
    const bool hasRim = disc.rimColor.a > 0;
    const Color rimLit = hasRim ? Color::Mix(disc.rimColor, Color{}, 0.3f) : discColors.rimLit;
    const Color rimDark = hasRim ? Color::Mix(disc.rimColor, Ink::Black, 0.25f) : discColors.rimDark;

    Mesh mesh;
    // Concentric rings from the outside inwards; the shade depends on the angle.
    const auto addRing = [&](float ringRadius, auto colorAt, glm::vec2 offset = glm::vec2(0)) {
        // All rings have the same number of corners, starting at the same angle, so joinRings can
        // connect them by index.
        const int firstVertex = static_cast<int>(mesh.points.size());
        for (int i = 0; i < steps; ++i) {
            const glm::vec2 direction = UnitVector(2 * Pi * static_cast<float>(i) / static_cast<float>(steps));
            // Shifts only the half that faces `offset`: the outline then contains both the disc's face and its visible
            // side.
            const glm::vec2 shift = glm::dot(direction, offset) > 0 ? offset * radius : glm::vec2(0);
            mesh.Add(direction * ringRadius * flattening + shift, colorAt(direction));
        }
        return firstVertex;
    };
    const auto joinRings = [&](int outerRing, int innerRing) {
        for (int i = 0; i < steps; ++i) {
            const int next = (i + 1) % steps;
            mesh.AddQuad(outerRing + i, outerRing + next, innerRing + next, innerRing + i);
        }
    };
    const auto fillRing = [&](int ringStart, Color centerColor, glm::vec2 position = glm::vec2(0)) {
        const int center = mesh.Add(position, centerColor);
        for (int i = 0; i < steps; ++i) mesh.AddTriangle(center, ringStart + i, ringStart + (i + 1) % steps);
    };
    const auto shadeByLight = [&](Color bright, Color dark) {
        // Captures the colours by value, since the returned function is used after shadeByLight
        // has ended. The factor 0.55 goes slightly beyond 0 and 1, so the points facing the light
        // and those opposite reach the pure colours.
        return [=](glm::vec2 direction) {
            return Color::Mix(dark, bright,
                              glm::smoothstep(0.0f, 1.0f, 0.5f + 0.55f * glm::dot(direction, lightDirection)));
        };
    };
    const auto plainColor = [](Color color) { return [=](glm::vec2) { return color; }; };

    // A disc lying flat shows its side below by a fixed amount; sideOffset is ignored then.
    // Offsets are relative to the radius.
    const glm::vec2 sideOffset = disc.isFlat ? glm::vec2(0, -0.17f) : disc.sideOffset;
    const auto sideColor = shadeByLight(discColors.side, discColors.sideDark);
    // Parts are added from back to front: the side first, then rim, face, grain and ring, each
    // covering what lies under it.
    const int outerSideRing = addRing(
        radius + softEdge, [&](glm::vec2 direction) { return sideColor(direction).WithAlpha(0); }, sideOffset);
    const int sideRing = addRing(radius - softEdge, sideColor, sideOffset);
    joinRings(outerSideRing, sideRing);
    fillRing(sideRing, discColors.side);

    const auto rimColorAt = shadeByLight(rimLit, rimDark);
    const int outerRimRing =
        addRing(radius + softEdge, [&](glm::vec2 direction) { return rimColorAt(direction).WithAlpha(0); });
    const int innerRimRing = addRing(radius - softEdge, rimColorAt);
    joinRings(outerRimRing, innerRimRing);
    const int slopeRing =
        addRing(radius * 0.91f, shadeByLight(Color::Mix(rimLit, rimDark, 0.15f), Color::Mix(rimLit, rimDark, 0.75f)));
    joinRings(innerRimRing, slopeRing);
    // The face is slightly recessed, so its edge towards the light is dark.
    const Color recessColor = Color::Mix(discColors.faceDark, discColors.rimDark, 0.55f);
    // The dark colour is passed as the one for the lit side, which reverses the shading of the
    // rim. The next ring repeats this more weakly, so the shadow fades out towards the centre.
    const int recessRing = addRing(radius * 0.9f, shadeByLight(recessColor, discColors.face));
    joinRings(slopeRing, recessRing);
    const int faceRing =
        addRing(radius * 0.86f, shadeByLight(Color::Mix(recessColor, discColors.faceDark, 0.5f), discColors.faceDark));
    joinRings(recessRing, faceRing);
    // The brightest point is moved from the centre towards the light at the upper left.
    fillRing(faceRing, discColors.face, glm::vec2(-0.12f, 0.14f) * radius * flattening);

    if (radiusInPixels > 38) {  // wood grain as thin waves
        for (int i = 0; i < 9; ++i) {
            const float grainY = (-0.7f + 0.17f * static_cast<float>(i) + 0.08f * Ink::SeededRandom(3, i)) * radius;
            // Half the chord of a circle with 0.79 of the radius at this height, which keeps the
            // grain inside the ring. `from` is at most 0 and `to` at least a fifth of the chord's
            // half, so a line always runs to the right.
            const float halfLength = std::sqrt(std::max(0.0f, 0.62f * radius * radius - grainY * grainY));
            const float from = -halfLength + halfLength * Ink::SeededRandom(4, i),
                        to = halfLength - halfLength * 0.8f * Ink::SeededRandom(5, i);
            std::vector<glm::vec2> path;
            for (int k = 0; k <= 8; ++k) {
                const float x = glm::mix(from, to, static_cast<float>(k) / 8);
                path.push_back(glm::vec2(x, grainY + radius * 0.035f * Ink::Wave(6 + i, x / radius * 3)) * flattening);
            }
            Mesh grainLine = Ink::PaintStroke(
                path, {.width = radius * 0.022f + unitsPerPixel * 0.6f, .wetFraction = 1, .hasRoundStart = false});
            // The stroke is white, and its alpha holds the soft edges, so that alone is carried
            // over to the grain's colour.
            for (Color& color : grainLine.colors) color = discColors.grain.Faded(color.a);
            mesh.Add(grainLine);
        }
    }

    // The engraved ring: a highlight below, then the paint.
    const Color ringColor = disc.ringColor.a > 0 ? disc.ringColor : disc.signColor;
    const float ringWidth = disc.ringColor.a > 0 ? 0.075f : 0.035f, ringPosition = disc.ringColor.a > 0 ? 0.78f : 0.76f;
    const auto addCircle = [&](float circleRadius, float width, Color color) {
        const Color transparent = color.WithAlpha(0);
        // The soft edges take up one pixel of the width in total. At 1.5 pixels, half a pixel of
        // full colour remains between them, and the rings b and c can't change places.
        width = std::max(width, unitsPerPixel * 1.5f);
        const int a = addRing(circleRadius + softEdge, plainColor(transparent)),
                  b = addRing(circleRadius - softEdge, plainColor(color));
        const int c = addRing(circleRadius - width + softEdge, plainColor(color)),
                  d = addRing(circleRadius - width - softEdge, plainColor(transparent));
        joinRings(a, b), joinRings(b, c), joinRings(c, d);
    };
    const bool isIvory = disc.material == Ink::DiscMaterial::Ivory;
    // The highlight shows by 0.013 of the radius on either side of the paint: it covers 0.773 to
    // 0.712 around a thin ring from 0.76 to 0.725.
    if (isIvory && radiusInPixels > 24)
        addCircle(radius * (ringPosition + 0.013f), radius * (ringWidth + 0.026f), Color::Bytes(255, 250, 236, 190));
    addCircle(radius * ringPosition, radius * ringWidth, ringColor);
    return mesh;
}

using DiscKey = std::tuple<int, int, int, uint32_t, uint32_t, uint32_t, int, int>;

// One byte per channel: colours that differ by less than that share a cached mesh.
uint32_t PackColor(const Color& color) {
    const auto toByte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255); };
    return toByte(color.r) << 24 | toByte(color.g) << 16 | toByte(color.b) << 8 | toByte(color.a);
}

}  // namespace

namespace Ink {

void DrawDisc(Painter& painter, const Disc& disc, float radius, std::string_view text) {
    if (radius <= 0) return;
    static std::map<DiscKey, Mesh> meshes;
    // Meshes are cached for a few sizes and scaled when drawn, so that an animated scale needs few of them.
    const float radiusInPixels = std::max(radius / painter.UnitsPerPixel(), 4.0f);
    // Three sizes for each doubling. A radius of 40 pixels gives step 16 and a mesh radius of
    // 40.3, so a mesh is scaled by about 12% at most, except for discs below the minimum of 4
    // pixels.
    const int sizeStep = static_cast<int>(std::lround(std::log2(radiusInPixels) * 3));
    const float meshRadius = std::exp2(static_cast<float>(sizeStep) / 3);
    // Must contain everything that PaintDisc reads from the disc, or discs that look different
    // would share a mesh. The sign's colour belongs to it because it paints the ring if ringColor
    // is transparent. Offsets are rounded to steps of 0.02.
    const DiscKey key{sizeStep,
                      static_cast<int>(disc.material),
                      disc.isFlat,
                      PackColor(disc.signColor),
                      PackColor(disc.ringColor),
                      PackColor(disc.rimColor),
                      static_cast<int>(std::lround(disc.sideOffset.x * 50)),
                      static_cast<int>(std::lround(disc.sideOffset.y * 50))};
    auto found = meshes.find(key);
    if (found == meshes.end()) {
        // Bounds the memory if colours or offsets change constantly; meshes still in use are
        // simply made again. It has to happen before the new mesh is added, since `found` refers
        // to an element of the map.
        if (meshes.size() > 400) meshes.clear();
        // The mesh radius is already in pixels, so one unit is one pixel here.
        found = meshes.emplace(key, PaintDisc(disc, meshRadius, 1)).first;
    }
    painter.Push({0, 0}, 0, glm::vec2(radius / meshRadius));
    painter.Draw(found->second);
    painter.Pop();
    if (text.empty()) return;

    // The engraved character: dark upper edge, bright lower edge, then the paint.
    if (disc.isFlat) painter.Push({0, 0}, 0, {1, 0.42f});
    // Fits the text to the disc by its width at size 1: a width of 1 gives 1.12 times the radius,
    // a width of 2 gives 0.62.
    const float width = Painter::Measure(text, 1).x, size = radius * std::min(1.12f, 1.24f / std::max(width, 0.1f));
    const bool isIvory = disc.material == DiscMaterial::Ivory;
    const float engravingDepth = radius * 0.018f, boldOffset = radius * 0.011f;
    // On small discs, the engraving would be too fine to see and is left out.
    if (radiusInPixels > 20) {
        const Color highlight = isIvory ? Color::Bytes(255, 252, 240, 230) : Color::Bytes(120, 108, 98, 120);
        painter.Text(glm::vec2(engravingDepth, -engravingDepth) * 1.3f, text, size, highlight);
        painter.Text(glm::vec2(-engravingDepth, engravingDepth), text, size,
                     Color::Mix(disc.signColor, Black, 0.7f).WithAlpha(0.85f));
    }
    // Four slightly shifted copies make the character bolder.
    painter.Text({-boldOffset, 0}, text, size, disc.signColor);
    painter.Text({boldOffset, 0}, text, size, disc.signColor);
    painter.Text({0, boldOffset}, text, size, disc.signColor);
    painter.Text({0, -boldOffset}, text, size, disc.signColor);
    if (disc.isFlat) painter.Pop();
}

// The shading is shifted up within the slot, so that it looks hollow; the thin ring comes last and
// stays visible on top.
void DrawRoundSlot(Painter& painter, float radius) {
    painter.Ellipse({0, 0}, glm::vec2(radius), Color::Bytes(44, 38, 35), Color::Bytes(24, 20, 18));
    painter.Ellipse({0, radius * 0.1f}, glm::vec2(radius * 0.88f), Color::Bytes(20, 17, 15, 150),
                    Color::Bytes(20, 17, 15, 0));
    painter.Ring({0, 0}, glm::vec2(radius), 1.2f, Color::Bytes(120, 108, 98, 130));
}

// Surrounds a rounded rectangle with rings of vertices from its outline to glowWidth outside. The
// inside isn't painted.
void DrawGlow(Painter& painter, glm::vec2 size, float radius, float glowWidth, Color color) {
    constexpr int RingCount = 5, StepsPerCorner = 6, PointsPerRing = 4 * (StepsPerCorner + 1);
    // A larger radius would move the corners' centres past each other.
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    Mesh mesh;
    for (int ring = 0; ring <= RingCount; ++ring) {
        const float fraction = static_cast<float>(ring) / RingCount, ringRadius = radius + glowWidth * fraction;
        // Falls off with the square of the distance: 1, 0.64, 0.36, 0.16, 0.04 and 0 from ring to
        // ring.
        const Color shade = color.Faded((1 - fraction) * (1 - fraction));
        for (int i = 0; i < PointsPerRing; ++i) {
            const int corner = i / (StepsPerCorner + 1);
            // Corners run counter-clockwise from the upper right, like the angles below. Point 9
            // is the third of corner 1, at 90 * (1 + 2/6) = 120 degrees. The straight sides arise
            // between the last point of a corner and the first of the next.
            const glm::vec2 quadrant(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
            const float angle =
                Pi / 2 * (static_cast<float>(corner) + static_cast<float>(i % (StepsPerCorner + 1)) / StepsPerCorner);
            const int vertex = mesh.Add(quadrant * (size / 2.0f - radius) + ringRadius * UnitVector(angle), shade);
            // The last point of a ring is joined to its first one. Otherwise the index may belong
            // to a point that is added in the next pass.
            const int nextVertex = i + 1 < PointsPerRing ? vertex + 1 : vertex + 1 - PointsPerRing;
            if (ring) mesh.AddQuad(vertex, nextVertex, nextVertex - PointsPerRing, vertex - PointsPerRing);
        }
    }
    painter.Draw(mesh);
}

void DrawLight(Painter& painter, glm::vec2 position, glm::vec2 radii, Color color) {
    // Three ellipses of decreasing size overlap, so the light gathers in the middle.
    for (const float scale : {1.0f, 0.66f, 0.38f})
        painter.Ellipse(position, radii * scale, color.Faded(0.36f), color.WithAlpha(0));
}

void DrawOutlined(Painter& painter, glm::vec2 position, std::string_view text, float size, Color color,
                  Color outlineColor, float width, glm::vec2 anchor) {
    const int steps = width > 4 ? 20 : 8;  // the outline consists of copies; a wide one needs more of them
    // Neighbouring copies are about 2.3 apart for a width of 3 and 2.5 for a width of 8, so the
    // outline looks closed. The text itself must come last to cover them.
    for (int i = 0; i < steps; ++i)
        painter.Text(position + width * UnitVector(2 * Pi * static_cast<float>(i) / static_cast<float>(steps)), text,
                     size, outlineColor, anchor);
    painter.Text(position, text, size, color, anchor);
}

}  // namespace Ink
