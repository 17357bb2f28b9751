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

uint64_t Mesh::Hash() const {
    if (m_hash.value == 0) {
        const uint64_t shape = MixBytes(HashSeed, points.data(), points.size() * sizeof(glm::vec2));
        m_hash.value = MixBytes(shape, colors.data(), colors.size() * sizeof(Color));
    }
    return MixBits(m_hash.value, order.size());
}

void Mesh::Add(const Mesh& other) {
    const int first = static_cast<int>(points.size());
    points.insert(points.end(), other.points.begin(), other.points.end());
    colors.insert(colors.end(), other.colors.begin(), other.colors.end());
    for (const int corner : other.order) order.push_back(first + corner);
}

namespace {

glm::vec2 Round(float angle) {
    return {std::cos(angle), std::sin(angle)};
}

// Points along a line at given lengths, with their normals.
struct Walk {
    std::vector<glm::vec2> places, asides;
};

Walk WalkAlong(std::span<const glm::vec2> way, const std::vector<float>& lengths) {
    Walk walk;
    size_t next = 1;
    float before = 0, span = glm::length(way[1] - way[0]);
    for (const float wanted : lengths) {
        while (next + 1 < way.size() && before + span < wanted) {
            before += span;
            ++next;
            span = glm::length(way[next] - way[next - 1]);
        }
        const float part = std::clamp((wanted - before) / std::max(span, 1e-4f), 0.0f, 1.0f);
        walk.places.push_back(glm::mix(way[next - 1], way[next], part));
    }
    const size_t last = lengths.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
        const glm::vec2 ahead = walk.places[std::min(i + 1, last)] - walk.places[i > 0 ? i - 1 : 0];
        walk.asides.push_back(glm::vec2(-ahead.y, ahead.x) / std::max(glm::length(ahead), 1e-4f));
    }
    return walk;
}

// Width of a brush stroke's round end at a distance from its tip, relative to the full width.
float RoundEnd(float gone, float reach) {
    if (gone >= reach) return 1;
    const float left = 1 - std::max(gone, 0.0f) / reach;
    return std::sqrt(std::max(0.004f, 1 - left * left));
}

float LengthOf(std::span<const glm::vec2> way) {
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i) length += glm::length(way[i] - way[i - 1]);
    return length;
}

// The mesh of a brush stroke while it is made. The stroke consists of parallel hairs. They touch while there is enough
// ink; at the dry end each becomes thinner and ends separately.
class BrushStroke {
public:
    BrushStroke(std::span<const glm::vec2> line, const Ink::Stroke& style)
        : length(LengthOf(line)), stroke(style), way(line) {}

    Mesh Lay() {
        if (isDry) {
            PlaceDrySections();
        } else {
            PlaceSections();
        }
        walk = WalkAlong(way, lengths);
        MakeHairs();
        if (isDry) {
            LayDry();
        } else {
            for (size_t step = 0; step < lengths.size(); ++step) LaySection(step, 1, step == 0);
        }
        return std::move(mesh);
    }

    const float length;

private:
    struct Hair {
        float dry, end;  // where it starts to run dry and where it ends, relative to the stroke's length
        float middle, strength;
    };

    // --- Positions of the cross-sections along the stroke, denser at round ends

    void PlaceHead() {
        for (int i = 0; hasHead && i < roundSteps; ++i) lengths.push_back(head * Roundness(i));
    }
    void PlaceTail() {
        for (int i = roundSteps - 1; hasTail && i >= 0; --i) lengths.push_back(length - tail * Roundness(i));
    }
    float Roundness(int i) const {
        return 1 - std::cos(Pi / 2 * static_cast<float>(i) / static_cast<float>(roundSteps));
    }

    // A stroke that doesn't run dry has a cross-section at each point.
    void PlaceSections() {
        PlaceHead();
        lengths.push_back(from);
        float gone = 0;
        for (size_t i = 1; i < way.size(); ++i) {
            gone += glm::length(way[i] - way[i - 1]);
            const float next = std::min(gone, to);
            while (next > lengths.back() + 20)
                lengths.push_back(lengths.back() + 14);  // short steps, so that an animated stroke grows smoothly
            if (next > lengths.back() + 0.5f && next < to - 0.5f) lengths.push_back(next);
        }
        lengths.push_back(to);
        PlaceTail();
    }

    void PlaceDrySections() {
        PlaceHead();
        const int steps = std::clamp(static_cast<int>((to - from) / 10), 3, 64);
        for (int i = 0; i <= steps; ++i)
            lengths.push_back(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
    }

    // --- Hairs

    void MakeHairs() {
        const float left = 1 - stroke.wet;
        for (int i = 0; i < static_cast<int>(hairs.size()); ++i) {
            const auto random = [&](int kind) { return Ink::SeededRandom(stroke.seed, i * 4 + kind); };
            Hair& hair = hairs[static_cast<size_t>(i)];
            hair.dry = stroke.wet + left * 0.45f * random(0);
            hair.end = hair.dry + (1 - hair.dry) * (0.2f + 0.8f * std::pow(random(1), 1.3f));
            hair.middle = 0.3f + 0.4f * random(2);
            hair.strength = isDry ? 0.85f + 0.15f * random(3) : 1;
        }
    }

    // Adds the corners of a cross-section that consists of `count` hairs, and connects them to the previous one.
    void LaySection(size_t step, int count, bool isFirst) {
        constexpr float Soft = 0.6f, Gap = 1.5f;  // widths of a soft edge and of the narrowest gap that doesn't flicker
        const float gone = lengths[step], past = gone - stroke.before, part = past / (length - stroke.before);
        float half = stroke.width / 2 * glm::mix(stroke.from, stroke.to, part);
        if (hasHead) half *= RoundEnd(gone, head);
        if (hasTail) half *= RoundEnd(length - gone, tail);
        const float swing = 30 + stroke.width * 0.35f;  // wavelength of the rough edges
        const float upper = half * (1 + 0.07f * Ink::Wave(stroke.seed + 7, past / swing));
        const float lower = half * (1 + 0.07f * Ink::Wave(stroke.seed + 8, past / swing + 9));
        const auto across = [&](float place) {  // position across the stroke; place from 0 to 1
            return walk.places[step] + walk.asides[step] * (-lower + (upper + lower) * place);
        };
        const float whole = std::max(upper + lower, 0.1f), soft = Soft / whole;
        const float hairWidth = 1.0f / static_cast<float>(count);
        for (int i = 0; i < count; ++i) {
            const Hair& hair = hairs[static_cast<size_t>(i)];
            float out = std::clamp((part - hair.dry) / std::max(hair.end - hair.dry, 0.01f), 0.0f, 1.0f);
            if (count == 1) out = 0;
            const float full = stroke.isSharp ? 1 - out : 1 - std::pow(out, 1.6f);
            const float alpha = out >= 1 ? 0 : stroke.isSharp ? 1 : hair.strength * (1 - 0.5f * out);
            const bool touches = (1 - full) * hairWidth * whole < Gap;
            const float middle = (static_cast<float>(i) + glm::mix(0.5f, hair.middle, touches ? 0 : out)) * hairWidth;
            const float reach = hairWidth * (touches ? 1 : full) / 2;
            float left = middle - reach, right = middle + reach;
            const float leftAlpha = touches && i > 0 ? alpha : 0, rightAlpha = touches && i + 1 < count ? alpha : 0;
            const float leftIn = leftAlpha > 0 ? left : std::min(left + soft, middle);
            const float rightIn = rightAlpha > 0 ? right : std::max(right - soft, middle);
            if (leftAlpha <= 0) left -= soft;
            if (rightAlpha <= 0) right += soft;
            const int first = mesh.Add(across(left), Color{1, 1, 1, leftAlpha});
            mesh.Add(across(leftIn), Color{1, 1, 1, alpha});
            mesh.Add(across(rightIn), Color{1, 1, 1, alpha});
            mesh.Add(across(right), Color{1, 1, 1, rightAlpha});
            if (!isFirst) ConnectHair(first - count * 4, first);
        }
    }

    void ConnectHair(int before, int here) {
        if (mesh.colors[static_cast<size_t>(here) + 1].a <= 0 && mesh.colors[static_cast<size_t>(before) + 1].a <= 0)
            return;
        for (int line = 0; line < 3; ++line) mesh.Quad(before + line, before + line + 1, here + line + 1, here + line);
    }

    void LayDry() {
        const int count = static_cast<int>(hairs.size());
        size_t step = 0;
        if (stroke.isSharp) {  // the brush's hairs are drawn as one until the first of them runs dry
            const float firstDry = std::min(1.0f, std::ranges::min(hairs, {}, &Hair::dry).dry);
            for (; step + 1 < lengths.size() && lengths[step] <= firstDry * length; ++step)
                LaySection(step, 1, step == 0);
        }
        const bool isParted = step > 0;
        for (const size_t first = step; step < lengths.size(); ++step) {
            LaySection(step, count, step == first);
            if (step == first && isParted) PartHairs(static_cast<int>(mesh.points.size()) - 4 * count);
        }
    }

    // Connects the last cross-section in one piece to the first one with separate hairs, whose corners start at
    // `parted`.
    void PartHairs(int parted) {
        const int body = parted - 4, last = static_cast<int>(mesh.points.size()) - 1;
        mesh.Quad(body, body + 1, parted + 1, parted);
        for (int i = parted + 1; i + 1 < last; ++i) mesh.Triangle(body + 1, i, i + 1);
        mesh.Triangle(body + 1, last - 1, body + 2);
        mesh.Quad(body + 2, body + 3, last, last - 1);
    }

    const Ink::Stroke& stroke;
    const std::span<const glm::vec2> way;
    const bool isDry = stroke.wet < 1;
    std::vector<Hair> hairs = std::vector<Hair>(isDry ? std::clamp(static_cast<int>(stroke.width / 4), 5, 30) : 1);
    const float head = stroke.width * stroke.from * 0.45f, tail = stroke.width * stroke.to * 0.45f;  // of round ends
    const bool hasHead = stroke.isRound && head * 2 < length, hasTail = hasHead && !isDry && tail * 2 < length;
    const int roundSteps = std::clamp(static_cast<int>(stroke.width / 4), 4, 10);
    const float from = hasHead ? head : 0, to = length - (hasTail ? tail : 0);  // the part between the round ends
    std::vector<float> lengths;  // distances of the cross-sections from the start
    Walk walk;
    Mesh mesh;
};

}  // namespace

namespace Ink {

float SeededRandom(int seed, int number) {
    uint32_t hash =
        static_cast<uint32_t>(seed) * 0x9E3779B1u ^ (static_cast<uint32_t>(number) + 0x7F4A7C15u) * 0x85EBCA77u;
    hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
    hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
    return static_cast<float>((hash ^ (hash >> 15)) & 0xFFFFFF) / 0xFFFFFF;
}

float Wave(int seed, float place) {
    const float floor = std::floor(place), part = glm::smoothstep(0.0f, 1.0f, place - floor);
    const int number = static_cast<int>(floor);
    return glm::mix(SeededRandom(seed, number), SeededRandom(seed, number + 1), part) * 2 - 1;
}

std::vector<glm::vec2> Curve(std::span<const glm::vec2> points) {
    constexpr int Steps = 14;
    std::vector<glm::vec2> way;
    const int count = static_cast<int>(points.size());
    const auto at = [&](int i) { return points[std::clamp(i, 0, count - 1)]; };
    for (int i = 0; i + 1 < count; ++i) {
        const glm::vec2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        for (int step = 0; step < Steps; ++step) {
            const float t = static_cast<float>(step) / Steps;
            way.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                  (3.0f * b - a - 3.0f * c + d) * t * t * t));
        }
    }
    if (count) way.push_back(points.back());
    return way;
}

Mesh Paint(std::span<const glm::vec2> way, const Stroke& stroke) {
    if (way.size() < 2 || stroke.width <= 0) return {};
    BrushStroke painted(way, stroke);
    return painted.length < 1 ? Mesh{} : painted.Lay();
}

Mesh PaintArc(glm::vec2 middle, float radius, float from, float to, const Stroke& stroke) {
    std::vector<glm::vec2> way;
    constexpr int Steps = 40;
    for (int i = 0; i <= Steps; ++i)
        way.push_back(middle + radius * Round(glm::radians(glm::mix(from, to, static_cast<float>(i) / Steps))));
    Mesh arc = Paint(way, stroke);
    if (std::abs(to - from) == 360 && stroke.wet >= 1 && !stroke.isRound) {
        // Joins the ends of a closed ring exactly: a gap or an overlap would be visible as a line.
        constexpr size_t Across = 4;  // points of a cross-section
        std::copy_n(arc.points.begin(), Across, arc.points.end() - Across);
    }
    return arc;
}

Mesh PaintArrow(glm::vec2 from, glm::vec2 to, float bend, float width) {
    const glm::vec2 straight = to - from, aside(-straight.y, straight.x);
    const glm::vec2 over = (from + to) / 2.0f + aside * bend * 2.0f;
    std::vector<glm::vec2> way;
    for (int i = 20; i >= 0; --i) {  // points along the arrow, from its head to its dry tail
        const float t = static_cast<float>(i) / 20;
        way.push_back(glm::mix(glm::mix(from, over, t), glm::mix(over, to, t), t));
    }
    const glm::vec2 ahead = glm::normalize(way[0] - way[2]), side(-ahead.y, ahead.x);
    const glm::vec2 neck = to - ahead * width * 1.55f;
    const auto isInHead = [&](glm::vec2 place) { return glm::dot(place - neck, ahead) > width * 0.4f; };
    way.erase(way.begin(), std::find_if_not(way.begin(), way.end() - 2, isInHead));
    way.insert(way.begin(), neck + ahead * width * 0.4f);
    Mesh arrow = Paint(way, {.width = width, .wet = 0.5f, .to = 0.35f, .isRound = false, .isSharp = true, .seed = 5});
    const glm::vec2 head[] = {to, neck + side * width * 1.15f - ahead * width * 0.35f, neck + ahead * width * 0.12f,
                              neck - side * width * 1.15f - ahead * width * 0.35f};
    arrow.Add(Shape(head, Color{}));
    return arrow;
}

Mesh Shape(std::span<const glm::vec2> outline, std::span<const Color> colors, float soft) {
    Mesh mesh;
    const int count = static_cast<int>(std::min(outline.size(), colors.size()));
    if (count < 3) return mesh;
    float area = 0;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 a = outline[i], b = outline[(i + 1) % count];
        area += a.x * b.y - a.y * b.x;
    }
    const float turn = area > 0 ? 1.0f : -1.0f;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 before = outline[(i + count - 1) % count], after = outline[(i + 1) % count];
        const glm::vec2 way = after - before;
        const glm::vec2 outward = glm::vec2(way.y, -way.x) * (turn / std::max(glm::length(way), 1e-4f));
        mesh.Add(outline[i] - outward * soft * 0.5f, colors[i]);
        mesh.Add(outline[i] + outward * soft * 0.5f, colors[i].WithAlpha(0));
    }
    // Triangulation by ear clipping, so that concave shapes are allowed.
    std::vector<int> left(count);
    for (int i = 0; i < count; ++i) left[i] = i;
    const auto cross = [&](int a, int b, int c) {
        const glm::vec2 one = outline[b] - outline[a], other = outline[c] - outline[a];
        return (one.x * other.y - one.y * other.x) * turn;
    };
    while (left.size() > 3) {
        const size_t size = left.size();
        size_t ear = 0;
        for (; ear < size; ++ear) {
            const int a = left[(ear + size - 1) % size], b = left[ear], c = left[(ear + 1) % size];
            if (cross(a, b, c) < 0) continue;
            const bool isFree = std::none_of(left.begin(), left.end(), [&](int other) {
                return other != a && other != b && other != c && cross(a, b, other) >= 0 && cross(b, c, other) >= 0 &&
                       cross(c, a, other) >= 0;
            });
            if (isFree) break;
        }
        if (ear == size) ear = 0;
        mesh.Triangle(2 * left[(ear + size - 1) % size], 2 * left[ear], 2 * left[(ear + 1) % size]);
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    mesh.Triangle(2 * left[0], 2 * left[1], 2 * left[2]);
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        mesh.Quad(2 * i, 2 * i + 1, 2 * next + 1, 2 * next);
    }
    return mesh;
}

Mesh Shape(std::span<const glm::vec2> outline, Color color, float soft) {
    return Shape(outline, std::vector<Color>(outline.size(), color), soft);
}

}  // namespace Ink

namespace {

struct Timber {
    Color side, sideDark;   // the visible side of the disc, where it is lit and where it is in shade
    Color rimLit, rimDark;  // the rounded edge between side and face, lit and in shade
    Color face, faceDark;   // the face of the disc, from its centre outwards
    Color grain;
};
constexpr Timber Ivory{Color::Bytes(122, 86, 50),     Color::Bytes(74, 50, 30),    Color::Bytes(255, 246, 222),
                       Color::Bytes(178, 130, 76),    Color::Bytes(253, 241, 212), Color::Bytes(232, 203, 156),
                       Color::Bytes(190, 148, 92, 70)};
constexpr Timber Lacquer{Color::Bytes(70, 50, 44),    Color::Bytes(28, 22, 20), Color::Bytes(86, 76, 70),
                         Color::Bytes(26, 22, 20),    Color::Bytes(52, 45, 41), Color::Bytes(34, 29, 26),
                         Color::Bytes(90, 78, 70, 40)};

// Creates the mesh of a round wooden game piece, as in Chinese chess, but without the character written on it.
Mesh Carve(const Ink::Disc& disc, float radius, float pixel) {
    const Timber& timber = disc.wood == Ink::Wood::Ivory ? Ivory : Lacquer;
    const float pixels = radius / pixel, soft = pixel / 2;
    // Number of corners for which the outline is less than 0.2 pixels away from a circle.
    const int steps = std::clamp(static_cast<int>(std::ceil(Pi * std::sqrt(pixels * 2.5f))), 16, 96);
    const glm::vec2 squash(1, disc.isFlat ? 0.42f : 1);
    const glm::vec2 light = glm::normalize(glm::vec2(-0.7f, 0.75f));
    const bool hasRim = disc.rim.a > 0;
    const Color rimLit = hasRim ? Color::Mix(disc.rim, Color{}, 0.3f) : timber.rimLit;
    const Color rimDark = hasRim ? Color::Mix(disc.rim, Ink::Black, 0.25f) : timber.rimDark;

    Mesh mesh;
    // Concentric rings from the outside inwards; the shade depends on the angle.
    const auto ring = [&](float reach, auto shade, glm::vec2 move = glm::vec2(0)) {
        const int first = static_cast<int>(mesh.points.size());
        for (int i = 0; i < steps; ++i) {
            const glm::vec2 way = Round(2 * Pi * static_cast<float>(i) / static_cast<float>(steps));
            // Shifts only the half that faces `move`: the outline then contains both the disc's face and its visible
            // side.
            const glm::vec2 shift = glm::dot(way, move) > 0 ? move * radius : glm::vec2(0);
            mesh.Add(way * reach * squash + shift, shade(way));
        }
        return first;
    };
    const auto band = [&](int one, int other) {
        for (int i = 0; i < steps; ++i) {
            const int next = (i + 1) % steps;
            mesh.Quad(one + i, one + next, other + next, other + i);
        }
    };
    const auto fill = [&](int edge, Color middle, glm::vec2 place = glm::vec2(0)) {
        const int center = mesh.Add(place, middle);
        for (int i = 0; i < steps; ++i) mesh.Triangle(center, edge + i, edge + (i + 1) % steps);
    };
    const auto lit = [&](Color bright, Color dark) {
        return [=](glm::vec2 way) {
            return Color::Mix(dark, bright, glm::smoothstep(0.0f, 1.0f, 0.5f + 0.55f * glm::dot(way, light)));
        };
    };
    const auto even = [](Color color) { return [=](glm::vec2) { return color; }; };

    const glm::vec2 edge = disc.isFlat ? glm::vec2(0, -0.17f) : disc.edge;
    const auto side = lit(timber.side, timber.sideDark);
    const int outer = ring(
        radius + soft, [&](glm::vec2 way) { return side(way).WithAlpha(0); }, edge);
    const int thickness = ring(radius - soft, side, edge);
    band(outer, thickness);
    fill(thickness, timber.side);

    const auto rim = lit(rimLit, rimDark);
    const int rimOut = ring(radius + soft, [&](glm::vec2 way) { return rim(way).WithAlpha(0); });
    const int rimIn = ring(radius - soft, rim);
    band(rimOut, rimIn);
    const int slope = ring(radius * 0.91f, lit(Color::Mix(rimLit, rimDark, 0.15f), Color::Mix(rimLit, rimDark, 0.75f)));
    band(rimIn, slope);
    // The face is slightly recessed, so its edge towards the light is dark.
    const Color step = Color::Mix(timber.faceDark, timber.rimDark, 0.55f);
    const int lower = ring(radius * 0.9f, lit(step, timber.face));
    band(slope, lower);
    const int floor = ring(radius * 0.86f, lit(Color::Mix(step, timber.faceDark, 0.5f), timber.faceDark));
    band(lower, floor);
    fill(floor, timber.face, glm::vec2(-0.12f, 0.14f) * radius * squash);

    if (pixels > 38) {  // wood grain as thin waves
        for (int i = 0; i < 9; ++i) {
            const float height = (-0.7f + 0.17f * static_cast<float>(i) + 0.08f * Ink::SeededRandom(3, i)) * radius;
            const float reach = std::sqrt(std::max(0.0f, 0.62f * radius * radius - height * height));
            const float from = -reach + reach * Ink::SeededRandom(4, i),
                        to = reach - reach * 0.8f * Ink::SeededRandom(5, i);
            std::vector<glm::vec2> way;
            for (int k = 0; k <= 8; ++k) {
                const float x = glm::mix(from, to, static_cast<float>(k) / 8);
                way.push_back(glm::vec2(x, height + radius * 0.035f * Ink::Wave(6 + i, x / radius * 3)) * squash);
            }
            Mesh line = Ink::Paint(way, {.width = radius * 0.022f + pixel * 0.6f, .wet = 1, .isRound = false});
            for (Color& color : line.colors) color = timber.grain.Faded(color.a);
            mesh.Add(line);
        }
    }

    // The engraved ring: a highlight below, then the paint.
    const Color paint = disc.ring.a > 0 ? disc.ring : disc.sign;
    const float wide = disc.ring.a > 0 ? 0.075f : 0.035f, at = disc.ring.a > 0 ? 0.78f : 0.76f;
    const auto circle = [&](float reach, float width, Color color) {
        const Color clear = color.WithAlpha(0);
        width = std::max(width, pixel * 1.5f);
        const int a = ring(reach + soft, even(clear)), b = ring(reach - soft, even(color));
        const int c = ring(reach - width + soft, even(color)), d = ring(reach - width - soft, even(clear));
        band(a, b), band(b, c), band(c, d);
    };
    const bool isIvory = disc.wood == Ink::Wood::Ivory;
    if (isIvory && pixels > 24)
        circle(radius * (at + 0.013f), radius * (wide + 0.026f), Color::Bytes(255, 250, 236, 190));
    circle(radius * at, radius * wide, paint);
    return mesh;
}

using CarvedKey = std::tuple<int, int, int, uint32_t, uint32_t, uint32_t, int, int>;

uint32_t Packed(const Color& color) {
    const auto byte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255); };
    return byte(color.r) << 24 | byte(color.g) << 16 | byte(color.b) << 8 | byte(color.a);
}

}  // namespace

namespace Ink {

void DrawDisc(Painter& painter, const Disc& disc, float radius, std::string_view text) {
    if (radius <= 0) return;
    static std::map<CarvedKey, Mesh> carved;
    // Meshes are cached for a few sizes and scaled when drawn, so that an animated scale needs few of them.
    const float pixels = std::max(radius / painter.Pixel(), 4.0f);
    const int step = static_cast<int>(std::lround(std::log2(pixels) * 3));
    const float made = std::exp2(static_cast<float>(step) / 3);
    const CarvedKey key{step,
                        static_cast<int>(disc.wood),
                        disc.isFlat,
                        Packed(disc.sign),
                        Packed(disc.ring),
                        Packed(disc.rim),
                        static_cast<int>(std::lround(disc.edge.x * 50)),
                        static_cast<int>(std::lround(disc.edge.y * 50))};
    auto found = carved.find(key);
    if (found == carved.end()) {
        if (carved.size() > 400) carved.clear();
        found = carved.emplace(key, Carve(disc, made, 1)).first;
    }
    painter.Push({0, 0}, 0, glm::vec2(radius / made));
    painter.Draw(found->second);
    painter.Pop();
    if (text.empty()) return;

    // The engraved character: dark upper edge, bright lower edge, then the paint.
    if (disc.isFlat) painter.Push({0, 0}, 0, {1, 0.42f});
    const float width = Painter::Measure(text, 1).x, size = radius * std::min(1.12f, 1.24f / std::max(width, 0.1f));
    const bool isIvory = disc.wood == Wood::Ivory;
    const float depth = radius * 0.018f, thick = radius * 0.011f;
    if (pixels > 20) {
        const Color light = isIvory ? Color::Bytes(255, 252, 240, 230) : Color::Bytes(120, 108, 98, 120);
        painter.Text(glm::vec2(depth, -depth) * 1.3f, text, size, light);
        painter.Text(glm::vec2(-depth, depth), text, size, Color::Mix(disc.sign, Black, 0.7f).WithAlpha(0.85f));
    }
    painter.Text({-thick, 0}, text, size, disc.sign);
    painter.Text({thick, 0}, text, size, disc.sign);
    painter.Text({0, thick}, text, size, disc.sign);
    painter.Text({0, -thick}, text, size, disc.sign);
    if (disc.isFlat) painter.Pop();
}

void DrawHollow(Painter& painter, float radius) {
    painter.Ellipse({0, 0}, glm::vec2(radius), Color::Bytes(44, 38, 35), Color::Bytes(24, 20, 18));
    painter.Ellipse({0, radius * 0.1f}, glm::vec2(radius * 0.88f), Color::Bytes(20, 17, 15, 150),
                    Color::Bytes(20, 17, 15, 0));
    painter.Ring({0, 0}, glm::vec2(radius), 1.2f, Color::Bytes(120, 108, 98, 130));
}

void DrawGlow(Painter& painter, glm::vec2 size, float radius, float reach, Color color) {
    constexpr int Rings = 5, Corner = 6, Around = 4 * (Corner + 1);
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    Mesh mesh;
    for (int ring = 0; ring <= Rings; ++ring) {
        const float part = static_cast<float>(ring) / Rings, out = radius + reach * part;
        const Color shade = color.Faded((1 - part) * (1 - part));
        for (int i = 0; i < Around; ++i) {
            const int corner = i / (Corner + 1);
            const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
            const float angle = Pi / 2 * (static_cast<float>(corner) + static_cast<float>(i % (Corner + 1)) / Corner);
            const int here = mesh.Add(side * (size / 2.0f - radius) + out * Round(angle), shade);
            const int next = i + 1 < Around ? here + 1 : here + 1 - Around;
            if (ring) mesh.Quad(here, next, next - Around, here - Around);
        }
    }
    painter.Draw(mesh);
}

void DrawLight(Painter& painter, glm::vec2 place, glm::vec2 radii, Color color) {
    for (const float part : {1.0f, 0.66f, 0.38f})
        painter.Ellipse(place, radii * part, color.Faded(0.36f), color.WithAlpha(0));
}

void DrawOutlined(Painter& painter, glm::vec2 place, std::string_view text, float size, Color color, Color edge,
                  float width, glm::vec2 anchor) {
    const int steps = width > 4 ? 20 : 8;  // the outline consists of copies; a wide one needs more of them
    for (int i = 0; i < steps; ++i)
        painter.Text(place + width * Round(2 * Pi * static_cast<float>(i) / static_cast<float>(steps)), text, size,
                     edge, anchor);
    painter.Text(place, text, size, color, anchor);
}

}  // namespace Ink
