#include "platform/sdl/SdlPainter.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Text.h"
#include "platform/sdl/Glyphs.h"

namespace {

constexpr float InterfaceHeight = 720;
constexpr float Pi = 3.14159265f;
constexpr glm::vec2 White(Glyphs::WhiteCorner / 2.0f / Glyphs::SheetSize);  // for plain shapes
constexpr size_t Portion = 6000;  // corners that are handed on at once: they stay in the processor's cache

Color Clear(const Color& color) {
    return color.WithAlpha(0);
}

inline SDL_Color Bytes(const Color& color) {
    const auto byte = [](float value) {
        const float nearest = std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f;
        return static_cast<uint8_t>(nearest);
    };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// A frame may take megabytes: one painter leaves them to the next.
struct {
    std::vector<SDL_Vertex> corners;
    std::vector<int> order;
} spare;

}  // namespace

SdlPainter::SdlPainter(Canvas& canvas, const SDL_Rect& area)
    : m_canvas(canvas), m_corners(std::move(spare.corners)), m_order(std::move(spare.order)) {
    const float scale = static_cast<float>(area.h) / InterfaceHeight;
    const glm::vec2 middle(area.x + area.w / 2.0f, area.y + area.h / 2.0f);
    m_transforms.push_back({{scale, 0}, {0, -scale}, middle, 1, 1 / scale, 1});
    m_clips.push_back(area);
    m_corners.reserve(Portion + 1000);
    m_order.reserve(3 * Portion);
}

SdlPainter::~SdlPainter() {
    Flush();
    spare = {std::move(m_corners), std::move(m_order)};
}

void SdlPainter::Flush() {
    if (!m_order.empty()) m_canvas.Draw(m_corners, m_order, m_clips.back());
    m_corners.clear();
    m_order.clear();
}

void SdlPainter::Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) {
    const float c = std::cos(degrees * Pi / 180), s = std::sin(degrees * Pi / 180);
    const Transform& now = Now();
    Transform next;
    next.origin = ToPixels(move);
    next.x = scale.x * (c * now.x + s * now.y);
    next.y = scale.y * (c * now.y - s * now.x);
    next.alpha = now.alpha * alpha;
    const float factor = std::sqrt(std::abs(scale.x * scale.y));
    next.pixel = now.pixel / std::max(factor, 1e-4f);
    next.scale = now.scale * factor;
    m_transforms.push_back(next);
}

void SdlPainter::Pop() {
    m_transforms.pop_back();
}

void SdlPainter::PushClip(glm::vec2 center, glm::vec2 size) {
    Flush();
    const glm::vec2 one = ToPixels(center - size / 2.0f), other = ToPixels(center + size / 2.0f);
    const int left = static_cast<int>(std::lround(std::min(one.x, other.x)));
    const int top = static_cast<int>(std::lround(std::min(one.y, other.y)));
    const int right = static_cast<int>(std::lround(std::max(one.x, other.x)));
    const int bottom = static_cast<int>(std::lround(std::max(one.y, other.y)));
    SDL_Rect clip{left, top, right - left, bottom - top}, narrowed{};
    if (!SDL_IntersectRect(&clip, &m_clips.back(), &narrowed)) narrowed = {left, top, 0, 0};
    m_clips.push_back(narrowed);
}

void SdlPainter::PopClip() {
    Flush();
    m_clips.pop_back();
}

int SdlPainter::AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture) {
    m_corners.push_back({{pixel.x, pixel.y}, color, {texture.x, texture.y}});
    return static_cast<int>(m_corners.size()) - 1;
}

int SdlPainter::Add(glm::vec2 place, const Color& color) {
    return AddPixel(ToPixels(place), Bytes(color.Faded(Now().alpha)), White);
}

void SdlPainter::BeginShape() {
    if (m_corners.size() > Portion) Flush();
}

void SdlPainter::AddTriangle(int a, int b, int c) {
    m_order.push_back(a);
    m_order.push_back(b);
    m_order.push_back(c);
}

template <class Shade>
void SdlPainter::Rounded(Outline& outline, glm::vec2 center, glm::vec2 size, float radius, float inset,
                         Shade shade) const {
    outline.clear();
    const glm::vec2 half = glm::max(size / 2.0f - inset, glm::vec2(0));
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    const int steps = radius <= 0 ? 0 : std::clamp(static_cast<int>(std::sqrt(radius / Now().pixel) * 1.6f), 2, 24);
    radius = steps ? std::clamp(radius - inset, 0.0f, std::min(half.x, half.y)) : 0;
    for (int corner = 0; corner < 4; ++corner) {
        const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        const glm::vec2 middle = center + side * (half - radius);
        for (int step = 0; step <= steps; ++step) {
            const float angle = Pi / 2 * (corner + (steps ? static_cast<float>(step) / steps : 0));
            const glm::vec2 place = middle + radius * glm::vec2(std::cos(angle), std::sin(angle));
            outline.push_back({place, shade(place)});
        }
    }
}

template <class Shade>
void SdlPainter::Round(Outline& outline, glm::vec2 center, glm::vec2 radii, Shade shade) const {
    outline.clear();
    radii = glm::max(radii, glm::vec2(0));
    // The number of corners follows the size alone, so that outlines of one shape belong together.
    const float size = std::max(radii.x, radii.y) / Now().pixel;
    const int steps = size < 6 ? 16 : size < 24 ? 32 : size < 96 ? 56 : 96;
    for (int step = 0; step < steps; ++step) {
        const float angle = 2 * Pi * step / steps;
        const glm::vec2 place = center + radii * glm::vec2(std::cos(angle), std::sin(angle));
        outline.push_back({place, shade(place)});
    }
}

void SdlPainter::Fill(const Outline& outline, const Corner& middle) {
    const int first = Add(middle.place, middle.color);
    for (const Corner& corner : outline) Add(corner.place, corner.color);
    const int count = static_cast<int>(outline.size());
    for (int i = 0; i < count; ++i) AddTriangle(first, first + 1 + i, first + 1 + (i + 1) % count);
}

void SdlPainter::Band(const Outline& one, const Outline& other) {
    const int first = static_cast<int>(m_corners.size());
    const int count = static_cast<int>(std::min(one.size(), other.size()));
    for (int i = 0; i < count; ++i) {
        Add(one[i].place, one[i].color);
        Add(other[i].place, other[i].color);
    }
    for (int i = 0; i < count; ++i) {
        const int here = first + 2 * i, next = first + 2 * ((i + 1) % count);
        AddTriangle(here, here + 1, next);
        AddTriangle(next, here + 1, next + 1);
    }
}

void SdlPainter::Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) {
    if (size.x <= 0 || size.y <= 0) return;
    BeginShape();
    const float soft = Now().pixel / 2;
    const auto shade = [&](glm::vec2 place) {
        return Color::Mix(top, bottom, std::clamp((center.y - place.y) / size.y + 0.5f, 0.0f, 1.0f));
    };
    Rounded(m_outlines[0], center, size, radius, soft, shade);
    Rounded(m_outlines[1], center, size, radius, -soft, [&](glm::vec2 place) { return Clear(shade(place)); });
    Fill(m_outlines[0], {center, shade(center)});
    Band(m_outlines[0], m_outlines[1]);
}

void SdlPainter::Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) {
    BeginShape();
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    const auto full = [&](glm::vec2) { return color; };
    const auto clear = [&](glm::vec2) { return Clear(color); };
    Rounded(m_outlines[0], center, size, radius, -soft, clear);
    Rounded(m_outlines[1], center, size, radius, soft, full);
    Rounded(m_outlines[2], center, size, radius, width - soft, full);
    Rounded(m_outlines[3], center, size, radius, width + soft, clear);
    for (int i = 0; i < 3; ++i) Band(m_outlines[i], m_outlines[i + 1]);
}

void SdlPainter::Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) {
    BeginShape();
    constexpr int Steps = 6;
    // Corners grow with the blur, or the shadow would show them sharp.
    radius = std::max(radius, blur);
    for (int step = 0; step <= Steps; ++step) {
        const float part = static_cast<float>(step) / Steps;
        const float strength = part * part * (3 - 2 * part);
        Rounded(m_outlines[step % 2], center, size, radius, blur * (2 * part - 1),
                [&](glm::vec2) { return color.Faded(strength); });
        if (step) Band(m_outlines[0], m_outlines[1]);
    }
    Fill(m_outlines[Steps % 2], {center, color});
}

void SdlPainter::Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) {
    BeginShape();
    const float soft = Now().pixel / 2;
    Round(m_outlines[0], center, radii, [&](glm::vec2) { return outer; });
    m_outlines[1] = m_outlines[0];
    const glm::vec2 smaller = glm::max(radii - soft, glm::vec2(0)) / glm::max(radii, glm::vec2(1e-6f));
    const glm::vec2 larger = (radii + soft) / glm::max(radii, glm::vec2(1e-6f));
    for (Corner& corner : m_outlines[0]) corner.place = center + (corner.place - center) * smaller;
    for (Corner& corner : m_outlines[1]) corner = {center + (corner.place - center) * larger, Clear(outer)};
    Fill(m_outlines[0], {center, inner});
    if (outer.a > 0) Band(m_outlines[0], m_outlines[1]);
}

void SdlPainter::Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) {
    BeginShape();
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    const float insets[] = {-soft, soft, width - soft, width + soft};
    Round(m_outlines[0], center, radii, [&](glm::vec2) { return color; });
    for (int i = 3; i >= 0; --i) {
        m_outlines[i] = m_outlines[0];
        const glm::vec2 factor = glm::max(radii - insets[i], glm::vec2(0)) / glm::max(radii, glm::vec2(1e-6f));
        for (Corner& corner : m_outlines[i]) {
            corner.place = center + (corner.place - center) * factor;
            if (i == 0 || i == 3) corner.color = Clear(color);
        }
    }
    for (int i = 0; i < 3; ++i) Band(m_outlines[i], m_outlines[i + 1]);
}

void SdlPainter::Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) {
    const glm::vec2 way = to - from;
    const float length = std::sqrt(way.x * way.x + way.y * way.y);
    if (length <= 0) return;
    BeginShape();
    const float pixel = Now().pixel;
    const glm::vec2 aside = glm::vec2(-way.y, way.x) / length;
    const auto end = [&](glm::vec2 place, float width) {
        const Color shade = width < pixel ? color.Faded(width / pixel) : color;
        const float half = std::max(width, pixel) / 2;
        const int first = Add(place + aside * (half + pixel / 2), Clear(shade));
        Add(place + aside * (half - pixel / 2), shade);
        Add(place - aside * (half - pixel / 2), shade);
        Add(place - aside * (half + pixel / 2), Clear(shade));
        return first;
    };
    const int a = end(from, fromWidth), b = end(to, toWidth);
    for (int i = 0; i < 3; ++i) {
        AddTriangle(a + i, a + i + 1, b + i);
        AddTriangle(b + i, a + i + 1, b + i + 1);
    }
}

void SdlPainter::Fan(std::span<const glm::vec2> points, std::span<const Color> colors) {
    const size_t count = std::min(points.size(), colors.size());
    if (count < 3) return;
    BeginShape();
    const int first = static_cast<int>(m_corners.size());
    for (size_t i = 0; i < count; ++i) Add(points[i], colors[i]);
    for (int i = 1; i + 1 < static_cast<int>(count); ++i) AddTriangle(first, first + i, first + i + 1);
}

void SdlPainter::Draw(const Mesh& mesh, Color tint, float part) {
    BeginShape();
    const int first = static_cast<int>(m_corners.size());
    const Color all = tint.Faded(Now().alpha);
    const size_t triangles = mesh.order.size() / 3;
    const size_t count = static_cast<size_t>(static_cast<float>(triangles) * std::clamp(part, 0.0f, 1.0f)) * 3;
    const size_t ordered = m_order.size();
    m_corners.resize(m_corners.size() + mesh.points.size());
    m_order.resize(ordered + count);
    SDL_Vertex* corner = &m_corners[static_cast<size_t>(first)];
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const glm::vec2 pixel = ToPixels(mesh.points[i]);
        *corner++ = {{pixel.x, pixel.y}, Bytes(mesh.colors[i] * all), {White.x, White.y}};
    }
    for (size_t i = 0; i < count; ++i) m_order[ordered + i] = first + mesh.order[i];
}

void SdlPainter::Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) {
    if (text.empty() || size <= 0) return;
    BeginShape();
    Glyphs& glyphs = Glyphs::Shared();
    const std::u32string characters = Text::Characters(text);
    float width = 0;
    for (char32_t character : characters) width += glyphs.Advance(character);

    // Characters are drawn at the size that they have while nothing is scaled, else at the next of a few steps, so
    // that a tween of the scale doesn't need new ones in every frame.
    const Transform& now = Now();
    const bool isUnscaled = std::abs(now.scale - 1) < 0.001f;
    const float step = isUnscaled ? 1 : std::exp2(std::ceil(std::log2(now.scale) * 2) / 2);
    const float wanted = size / now.pixel / now.scale * step;
    const int pixels = std::clamp(static_cast<int>(std::lround(wanted)), 4, 256);
    const bool upright = isUnscaled && now.x.y == 0 && now.x.x > 0 && now.y.y < 0;
    const float unit = upright ? now.pixel : size / pixels;  // units that a pixel of the sheet takes

    // The middle of a line is the middle of its Chinese characters.
    constexpr float Middle = 0.37f;
    const glm::vec2 measured(width * size, 1.25f * size);
    glm::vec2 pen = place - (anchor + glm::vec2(1, 0)) * measured / 2.0f - glm::vec2(0, Middle * size);

    const SDL_Color ink = Bytes(color.Faded(now.alpha));
    for (char32_t character : characters) {
        const Glyph* glyph = glyphs.Find(character, pixels);
        if (!glyph) {
            Flush();
            glyphs.Clear();
            glyph = glyphs.Find(character, pixels);
        }
        if (glyph && glyph->place.w > 0) {
            glm::vec2 origin = ToPixels(pen);
            if (upright) origin = glm::round(origin);
            const glm::vec2 right = now.x * unit, down = -now.y * unit;
            const SDL_Rect& from = glyph->place;
            int corner[4];
            for (int i = 0; i < 4; ++i) {
                const int x = i % 2 * from.w, y = i / 2 * from.h;
                corner[i] = AddPixel(
                    origin + right * static_cast<float>(glyph->left + x) + down * static_cast<float>(glyph->top + y),
                    ink, glm::vec2(from.x + x, from.y + y) / static_cast<float>(Glyphs::SheetSize));
            }
            AddTriangle(corner[0], corner[1], corner[2]);
            AddTriangle(corner[2], corner[1], corner[3]);
        }
        pen.x += glyphs.Advance(character) * size;
    }
}
