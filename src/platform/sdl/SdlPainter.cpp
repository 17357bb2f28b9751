#include "platform/sdl/SdlPainter.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/sdl/Glyphs.h"
#include "platform/ui/Screen.h"

namespace {

constexpr glm::vec2 White(Glyphs::WhiteCorner / 2.0f / Glyphs::SheetSize);  // texture coordinates for plain shapes

enum class Call : uint64_t { Box, Frame, Shadow, Ellipse, Ring, Line, Fan, Mesh, Text };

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

}  // namespace

SdlPainter::SdlPainter(Canvas& canvas, const SDL_Rect& area, PictureCache* cache) : m_list(canvas, area) {
    const glm::vec2 pixels(area.w, area.h), middle = glm::vec2(area.x, area.y) + pixels / 2.0f;
    const float scale = std::min(pixels.x / Screen::Smallest.x, pixels.y / Screen::Smallest.y);
    m_transforms.push_back({{scale, 0}, {0, -scale}, middle, 1, 1 / scale, 1});
    m_clips.push_back(area);
    if (cache) m_content.emplace(*cache, m_list, area);
}

void SdlPainter::BeginLayer(int depth) {
    m_list.Submit();
    m_list.canvas.BeginLayer(depth);
}

void SdlPainter::Keep(const void* owner, const std::function<void()>& draw) {
    if (!m_content) return draw();
    if (!m_content->IsDrawing()) m_list.SubmitIfLong();
    const Transform& now = Now();
    m_content->Draw(owner, {now.x, now.y, now.origin, now.alpha, m_clips.size() > 1}, draw);
}

// Call it at the start of each draw function: returns true if a cached picture already contains the result.
template <class... Arguments>
bool SdlPainter::IsKept(const Arguments&... arguments) {
    if (IsComparing()) return m_content->IsKept(arguments...);
    m_list.SubmitIfLong();
    return false;
}

void SdlPainter::Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) {
    if (IsComparing()) m_content->Push(move, scale, glm::vec2(degrees, alpha));
    const float c = degrees == 0 ? 1 : std::cos(glm::radians(degrees)),
                s = degrees == 0 ? 0 : std::sin(glm::radians(degrees));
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
    if (IsComparing()) m_content->Pop();
    m_transforms.pop_back();
}

void SdlPainter::PushClip(glm::vec2 center, glm::vec2 size) {
    const glm::vec2 one = ToPixels(center - size / 2.0f), other = ToPixels(center + size / 2.0f);
    const int left = static_cast<int>(std::lround(std::min(one.x, other.x)));
    const int top = static_cast<int>(std::lround(std::min(one.y, other.y)));
    const int right = static_cast<int>(std::lround(std::max(one.x, other.x)));
    const int bottom = static_cast<int>(std::lround(std::max(one.y, other.y)));
    SDL_Rect clip{left, top, right - left, bottom - top}, narrowed{};
    if (!SDL_IntersectRect(&clip, &m_clips.back(), &narrowed)) narrowed = {left, top, 0, 0};
    m_clips.push_back(narrowed);
    if (IsComparing()) m_content->PushClip();
    m_list.SetClip(narrowed);
}

void SdlPainter::PopClip() {
    m_clips.pop_back();
    if (IsComparing()) m_content->PopClip();
    m_list.SetClip(m_clips.back());
}

int SdlPainter::AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture) {
    m_list.corners.push_back({{pixel.x, pixel.y}, color, {texture.x, texture.y}});
    return m_list.Next() - 1;
}

int SdlPainter::Add(glm::vec2 place, const Color& color) {
    return AddPixel(ToPixels(place), Bytes(color.Faded(Now().alpha)), White);
}

void SdlPainter::AddTriangle(int a, int b, int c) {
    m_list.order.push_back(a);
    m_list.order.push_back(b);
    m_list.order.push_back(c);
}

template <class Shade>
int SdlPainter::AddRounded(glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade) {
    const int first = m_list.Next();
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
            Add(place, shade(place));
        }
    }
    return first;
}

// Fills m_circle with the vertices of a unit circle: enough of them that a circle with these radii, drawn as a polygon,
// is less than 0.2 pixels off.
void SdlPainter::Circle(glm::vec2 radii) {
    const float pixels = std::max(radii.x, radii.y) / Now().pixel;
    const int steps = std::clamp(static_cast<int>(std::ceil(Pi * std::sqrt(pixels * 2.5f))), 12, 128);
    m_circle.clear();
    for (int step = 0; step < steps; ++step) {
        const float angle = 2 * Pi * static_cast<float>(step) / static_cast<float>(steps);
        m_circle.emplace_back(std::cos(angle), std::sin(angle));
    }
}

int SdlPainter::AddCircle(glm::vec2 center, glm::vec2 radii, const Color& color) {
    const int first = m_list.Next();
    for (const glm::vec2 way : m_circle) Add(center + glm::max(radii, glm::vec2(0)) * way, color);
    return first;
}

void SdlPainter::Fill(int outline, int count, const Corner& middle) {
    const int center = Add(middle.place, middle.color);
    for (int i = 0; i < count; ++i) AddTriangle(center, outline + i, outline + (i + 1) % count);
}

void SdlPainter::Band(int one, int other, int count) {
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        AddTriangle(one + i, other + i, one + next);
        AddTriangle(one + next, other + i, other + next);
    }
}

// Fills the whole canvas, which costs much less than blending triangles. Returns false if the box doesn't cover it.
bool SdlPainter::FillAll(glm::vec2 center, glm::vec2 size, const Color& color) {
    if (IsComparing() || m_transforms.size() > 1 || m_clips.size() > 1 || color.a < 1) return false;
    const SDL_Rect& area = m_clips.front();
    const glm::vec2 upper = glm::round(ToPixels(center + size * glm::vec2(-0.5f, 0.5f)));
    const glm::vec2 lower = glm::round(ToPixels(center + size * glm::vec2(0.5f, -0.5f)));
    if (upper.x > area.x || upper.y > area.y || lower.x < area.x + area.w || lower.y < area.y + area.h) return false;
    m_list.Submit();
    m_list.canvas.Fill(area, Bytes(color));
    return true;
}

void SdlPainter::Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) {
    if (radius == 0 && top == bottom && FillAll(center, size, top)) return;
    if (size.x <= 0 || size.y <= 0 || IsKept(Call::Box, center, size, radius, top, bottom)) return;
    const float soft = Now().pixel / 2;
    const auto shade = [&](glm::vec2 place) {
        return Color::Mix(top, bottom, std::clamp((center.y - place.y) / size.y + 0.5f, 0.0f, 1.0f));
    };
    const int inner = AddRounded(center, size, radius, soft, shade);
    const int outer = AddRounded(center, size, radius, -soft, [&](glm::vec2 place) { return Clear(shade(place)); });
    Fill(inner, outer - inner, {center, shade(center)});
    Band(inner, outer, outer - inner);
}

void SdlPainter::Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) {
    if (IsKept(Call::Frame, center, size, radius, width, color)) return;
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    int before = 0;
    for (const float inset : {-soft, soft, width - soft, width + soft}) {
        const Color shade = inset == -soft || inset == width + soft ? Clear(color) : color;
        const int outline = AddRounded(center, size, radius, inset, [&](glm::vec2) { return shade; });
        if (inset != -soft) Band(before, outline, outline - before);
        before = outline;
    }
}

void SdlPainter::Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) {
    if (IsKept(Call::Shadow, center, size, radius, blur, color)) return;
    constexpr int Steps = 6;
    // A corner radius smaller than the blur would look sharp.
    radius = std::max(radius, blur);
    int before = 0, outline = 0;
    for (int step = 0; step <= Steps; ++step) {
        const float part = static_cast<float>(step) / Steps;
        const float strength = glm::smoothstep(0.0f, 1.0f, part);
        before = outline;
        outline =
            AddRounded(center, size, radius, blur * (2 * part - 1), [&](glm::vec2) { return color.Faded(strength); });
        if (step) Band(before, outline, outline - before);
    }
    Fill(outline, outline - before, {center, color});
}

void SdlPainter::Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) {
    if (IsKept(Call::Ellipse, center, radii, inner, outer)) return;
    const float soft = Now().pixel / 2;
    Circle(radii);
    const int edge = AddCircle(center, radii - soft, outer), count = static_cast<int>(m_circle.size());
    Fill(edge, count, {center, inner});
    if (outer.a > 0) Band(edge, AddCircle(center, radii + soft, Clear(outer)), count);
}

void SdlPainter::Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) {
    if (IsKept(Call::Ring, center, radii, width, color)) return;
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    Circle(radii);
    const int count = static_cast<int>(m_circle.size());
    const int first = AddCircle(center, radii + soft, Clear(color));
    AddCircle(center, radii - soft, color);
    AddCircle(center, radii - width + soft, color);
    AddCircle(center, radii - width - soft, Clear(color));
    for (int i = 0; i < 3; ++i) Band(first + i * count, first + (i + 1) * count, count);
}

void SdlPainter::Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) {
    const glm::vec2 way = to - from;
    const float length = std::sqrt(way.x * way.x + way.y * way.y);
    if (length <= 0 || IsKept(Call::Line, from, to, fromWidth, toWidth, color)) return;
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
    if (count < 3 || IsKept(Call::Fan, points, colors)) return;
    const int first = m_list.Next();
    for (size_t i = 0; i < count; ++i) Add(points[i], colors[i]);
    for (int i = 1; i + 1 < static_cast<int>(count); ++i) AddTriangle(first, first + i, first + i + 1);
}

void SdlPainter::Draw(const Mesh& mesh, Color tint, float part) {
    if (mesh.IsEmpty() || IsKept(Call::Mesh, mesh, tint, part)) return;
    const size_t triangles = mesh.order.size() / 3;
    const size_t count = static_cast<size_t>(static_cast<float>(triangles) * std::clamp(part, 0.0f, 1.0f)) * 3;
    if (count == 0) return;
    const int first = m_list.Next();
    const Color all = tint.Faded(Now().alpha);
    const size_t ordered = m_list.order.size();
    m_list.corners.resize(m_list.corners.size() + mesh.points.size());
    m_list.order.resize(ordered + count);
    SDL_Vertex* corner = &m_list.corners[m_list.corners.size() - mesh.points.size()];
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const glm::vec2 pixel = ToPixels(mesh.points[i]);
        *corner++ = {{pixel.x, pixel.y}, Bytes(mesh.colors[i] * all), {White.x, White.y}};
    }
    for (size_t i = 0; i < count; ++i) m_list.order[ordered + i] = first + mesh.order[i];
}

void SdlPainter::Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) {
    if (text.empty() || size <= 0 || IsKept(Call::Text, place, text, size, color, anchor)) return;
    if (size < 2 * Now().pixel) return;  // too small to be seen, and not worth a place in the atlas
    Glyphs& glyphs = Glyphs::Shared();
    const std::u32string characters = Text::Characters(text);
    float width = 0;
    for (char32_t character : characters) width += glyphs.Advance(character);

    // Renders glyphs at their exact size if there is no scaling; otherwise at one of a few fixed sizes, so that an
    // animated scale doesn't need new glyphs in each frame.
    const Transform& now = Now();
    const bool isUnscaled = std::abs(now.scale - 1) < 0.001f;
    const float step = isUnscaled ? 1 : std::exp2(std::ceil(std::log2(now.scale) * 2) / 2);
    const float wanted = size / now.pixel / now.scale * step;
    const int pixels = std::clamp(static_cast<int>(std::lround(wanted)), 4, 256);
    const bool upright = isUnscaled && now.x.y == 0 && now.x.x > 0 && now.y.y < 0;
    const float unit = upright ? now.pixel : size / pixels;  // interface units per pixel of the atlas

    // Vertically centres a line on its Chinese characters.
    constexpr float Middle = 0.37f;
    const glm::vec2 measured(width * size, 1.25f * size);
    glm::vec2 pen = place - (anchor + glm::vec2(1, 0)) * measured / 2.0f - glm::vec2(0, Middle * size);

    const SDL_Color ink = Bytes(color.Faded(now.alpha));
    for (char32_t character : characters) {
        const Glyph* glyph = glyphs.Find(character, pixels);
        if (!glyph) {
            m_list.Submit();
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
