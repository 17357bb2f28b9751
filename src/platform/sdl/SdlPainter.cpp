/*
 * Turns shapes and texts given in interface units into triangles in pixels, collected in a draw
 * list that is submitted to the canvas in drawing order. A draw function first asks
 * IsDrawCallCached whether a picture already contains its result, then adds vertices through the
 * current transform and connects them by index. Edges are smoothed by geometry: an outline half a
 * pixel inside the edge has the full color, one half a pixel outside is transparent, and the strip
 * between them fades. Transforms and clips are stacks whose first element, set by the constructor,
 * has to stay, so each Push and PushClip needs its matching pop.
 */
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

// Points to the middle of the atlas's white area, so that plain shapes can share a draw list and
// texture with glyphs.
constexpr glm::vec2 WhiteTextureCoordinates(Glyphs::WhiteAreaSize / 2.0f /
                                            Glyphs::AtlasSize);  // texture coordinates for plain shapes

// Passed as the first argument of IsDrawCallCached. Frame and Shadow, for example, have arguments
// of the same types, and only this value tells them apart.
enum class DrawCallType : uint64_t { Box, Frame, Shadow, Ellipse, Ring, Line, Fan, Mesh, Text };

Color MakeTransparent(const Color& color) {
    return color.WithAlpha(0);
}

inline SDL_Color ToSdlColor(const Color& color) {
    const auto toByte = [](float value) {
        // Adding 0.5 makes the conversion round instead of truncate: 0.5 gives 128. Clamping first
        // keeps the result within 0 to 255, as converting a float outside the range of the type is
        // undefined.
        const float rounded = std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f;
        return static_cast<uint8_t>(rounded);
    };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
}

}  // namespace

SdlPainter::SdlPainter(Canvas& canvas, const SDL_Rect& area, PictureCache* cache) : m_drawList(canvas, area) {
    const glm::vec2 pixels(area.w, area.h), center = glm::vec2(area.x, area.y) + pixels / 2.0f;
    // The smaller ratio makes the minimum size fit in both directions: for 1280 x 720 units, an
    // area of 2560 x 1080 pixels gives min(2, 1.5) = 1.5, and the extra width shows more at the
    // sides.
    const float scale = std::min(pixels.x / Screen::MinSize.x, pixels.y / Screen::MinSize.y);
    // The y axis is negative because interface units grow upwards, but pixels downwards.
    m_transforms.push_back({{scale, 0}, {0, -scale}, center, 1, 1 / scale, 1});
    m_clips.push_back(area);
    if (cache) m_staticContent.emplace(*cache, m_drawList, area);
}

void SdlPainter::BeginLayer(int depth) {
    // Pending triangles belong to the layer before, so they have to reach the canvas before it
    // switches.
    m_drawList.Submit();
    m_drawList.canvas.BeginLayer(depth);
}

void SdlPainter::DrawCached(const void* owner, const std::function<void()>& draw) {
    if (!m_staticContent) return draw();
    if (!m_staticContent->IsDrawing()) m_drawList.SubmitIfLong();
    const Transform& transform = CurrentTransform();
    m_staticContent->Draw(owner, {transform.x, transform.y, transform.origin, transform.alpha, m_clips.size() > 1},
                          draw);
}

// Call it at the start of each draw function: returns true if a cached picture already contains the result.
template <class... Arguments>
bool SdlPainter::IsDrawCallCached(const Arguments&... arguments) {
    // Has to run before the caller adds vertices, since the caller returns at once on true. The
    // list is not submitted here while content is compared; DrawCached keeps to the same rule.
    if (IsComparingContent()) return m_staticContent->IsCached(arguments...);
    m_drawList.SubmitIfLong();
    return false;
}

void SdlPainter::Push(glm::vec2 offset, float degrees, glm::vec2 scale, float alpha) {
    if (IsComparingContent()) m_staticContent->Push(offset, scale, glm::vec2(degrees, alpha));
    const float c = degrees == 0 ? 1 : std::cos(glm::radians(degrees)),
                s = degrees == 0 ? 0 : std::sin(glm::radians(degrees));
    const Transform& transform = CurrentTransform();
    Transform newTransform;
    // Uses the transform that is still on top of the stack, so it has to come before push_back,
    // which also may invalidate the reference above.
    newTransform.origin = ToPixels(offset);
    // At 90 degrees c is 0 and s is 1: the new x axis is the old y axis, and the new y axis is the
    // old x axis reversed, a counterclockwise turn on the screen.
    newTransform.x = scale.x * (c * transform.x + s * transform.y);
    newTransform.y = scale.y * (c * transform.y - s * transform.x);
    newTransform.alpha = transform.alpha * alpha;
    // The geometric mean of both factors stands for an uneven scale: (4, 1) counts as 2. The
    // absolute value allows mirroring, and the lower limit in the next line prevents a division by
    // 0 when something is scaled to nothing.
    const float scaleFactor = std::sqrt(std::abs(scale.x * scale.y));
    newTransform.unitsPerPixel = transform.unitsPerPixel / std::max(scaleFactor, 1e-4f);
    newTransform.scale = transform.scale * scaleFactor;
    m_transforms.push_back(newTransform);
}

void SdlPainter::Pop() {
    if (IsComparingContent()) m_staticContent->Pop();
    m_transforms.pop_back();
}

void SdlPainter::PushClip(glm::vec2 center, glm::vec2 size) {
    // The first corner is the lower one in interface units and so has the larger y in pixels.
    // Taking the minimum and maximum sorts the edges, also under a mirrored transform.
    const glm::vec2 firstCorner = ToPixels(center - size / 2.0f), secondCorner = ToPixels(center + size / 2.0f);
    const int left = static_cast<int>(std::lround(std::min(firstCorner.x, secondCorner.x)));
    const int top = static_cast<int>(std::lround(std::min(firstCorner.y, secondCorner.y)));
    const int right = static_cast<int>(std::lround(std::max(firstCorner.x, secondCorner.x)));
    const int bottom = static_cast<int>(std::lround(std::max(firstCorner.y, secondCorner.y)));
    SDL_Rect clip{left, top, right - left, bottom - top}, visibleClip{};
    // Without an overlap, the clip becomes an empty rectangle. Clips nested in it then stay empty
    // too, because SDL finds no intersection with an empty rectangle.
    if (!SDL_IntersectRect(&clip, &m_clips.back(), &visibleClip)) visibleClip = {left, top, 0, 0};
    m_clips.push_back(visibleClip);
    if (IsComparingContent()) m_staticContent->PushClip();
    m_drawList.SetClip(visibleClip);
}

void SdlPainter::PopClip() {
    m_clips.pop_back();
    if (IsComparingContent()) m_staticContent->PopClip();
    m_drawList.SetClip(m_clips.back());
}

int SdlPainter::AddVertexAtPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 textureCoordinates) {
    m_drawList.vertices.push_back({{pixel.x, pixel.y}, color, {textureCoordinates.x, textureCoordinates.y}});
    // The index comes from the draw list and not from the size of the vertex array, and triangles
    // have to use the same numbering.
    return m_drawList.NextVertexIndex() - 1;
}

int SdlPainter::AddVertex(glm::vec2 position, const Color& color) {
    // The transform and its alpha are applied here, so callers pass interface units and unfaded
    // colors. Mesh drawing and Text don't use this function and fade their colors themselves.
    return AddVertexAtPixel(ToPixels(position), ToSdlColor(color.Faded(CurrentTransform().alpha)),
                            WhiteTextureCoordinates);
}

void SdlPainter::AddTriangle(int a, int b, int c) {
    m_drawList.indices.push_back(a);
    m_drawList.indices.push_back(b);
    m_drawList.indices.push_back(c);
}

// Adds the corners counterclockwise from the upper right one, with stepCount + 1 vertices each. A
// positive inset shrinks the outline, a negative one enlarges it. The shade function gets each
// point in interface units and returns its color.
template <class Shade>
int SdlPainter::AddRoundedOutline(glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade) {
    const int firstVertex = m_drawList.NextVertexIndex();
    const glm::vec2 halfSize = glm::max(size / 2.0f - inset, glm::vec2(0));
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    // Depends on the radius before the inset is applied, so that outlines of one shape with
    // different insets have equally many vertices, as FillBetweenOutlines needs. A radius of 9
    // pixels gives 3 * 1.6 = 4.8, so 4 steps and 20 vertices in all.
    const int stepCount =
        radius <= 0 ? 0
                    : std::clamp(static_cast<int>(std::sqrt(radius / CurrentTransform().unitsPerPixel) * 1.6f), 2, 24);
    // Reducing the radius by the inset keeps the arcs concentric: a radius of 10 with an inset of
    // 2 becomes 8 around the same center. Sharp corners stay sharp at any inset.
    radius = stepCount ? std::clamp(radius - inset, 0.0f, std::min(halfSize.x, halfSize.y)) : 0;
    for (int cornerIndex = 0; cornerIndex < 4; ++cornerIndex) {
        const glm::vec2 cornerDirection(cornerIndex == 0 || cornerIndex == 3 ? 1 : -1, cornerIndex < 2 ? 1 : -1);
        const glm::vec2 arcCenter = center + cornerDirection * (halfSize - radius);
        for (int step = 0; step <= stepCount; ++step) {
            const float angle = Pi / 2 * (cornerIndex + (stepCount ? static_cast<float>(step) / stepCount : 0));
            const glm::vec2 point = arcCenter + radius * glm::vec2(std::cos(angle), std::sin(angle));
            AddVertex(point, shade(point));
        }
    }
    return firstVertex;
}

// Fills m_circlePoints with the vertices of a unit circle: enough of them that a circle with these radii, drawn as a
// polygon, is less than 0.2 pixels off.
void SdlPainter::ComputeCirclePoints(glm::vec2 radii) {
    const float pixels = std::max(radii.x, radii.y) / CurrentTransform().unitsPerPixel;
    // A polygon with n corners is off by about r * Pi² / (2 * n²), which is 0.2 for n = Pi *
    // sqrt(2.5 * r). A radius of 40 pixels gives 31.4, so 32 points. The upper limit is reached at
    // about 664 pixels.
    const int stepCount = std::clamp(static_cast<int>(std::ceil(Pi * std::sqrt(pixels * 2.5f))), 12, 128);
    m_circlePoints.clear();
    for (int step = 0; step < stepCount; ++step) {
        const float angle = 2 * Pi * static_cast<float>(step) / static_cast<float>(stepCount);
        m_circlePoints.emplace_back(std::cos(angle), std::sin(angle));
    }
}

// Needs ComputeCirclePoints first. Outlines made from the same points match vertex by vertex.
// Negative radii, as in the inner outlines of a tiny ring, collapse into the center instead of
// turning inside out.
int SdlPainter::AddCircleOutline(glm::vec2 center, glm::vec2 radii, const Color& color) {
    const int firstVertex = m_drawList.NextVertexIndex();
    for (const glm::vec2 direction : m_circlePoints)
        AddVertex(center + glm::max(radii, glm::vec2(0)) * direction, color);
    return firstVertex;
}

void SdlPainter::FillOutline(int outline, int vertexCount, const ColoredPoint& centerPoint) {
    const int center = AddVertex(centerPoint.position, centerPoint.color);
    // The remainder connects the last vertex with the first one, which closes the shape.
    for (int i = 0; i < vertexCount; ++i) AddTriangle(center, outline + i, outline + (i + 1) % vertexCount);
}

// Both outlines need the same vertex count and starting direction, as vertex i of one is joined to
// vertex i of the other. Each step fills a quad with two triangles.
void SdlPainter::FillBetweenOutlines(int firstOutline, int secondOutline, int vertexCount) {
    for (int i = 0; i < vertexCount; ++i) {
        const int nextIndex = (i + 1) % vertexCount;
        AddTriangle(firstOutline + i, secondOutline + i, firstOutline + nextIndex);
        AddTriangle(firstOutline + nextIndex, secondOutline + i, secondOutline + nextIndex);
    }
}

// Fills the whole canvas, which costs much less than blending triangles. Returns false if the box doesn't cover it.
bool SdlPainter::FillCanvas(glm::vec2 center, glm::vec2 size, const Color& color) {
    // The fill covers the untransformed, unclipped area and doesn't blend, so it suits only opaque
    // boxes outside any Push or PushClip. It also bypasses the draw list, and thus isn't used
    // while content is compared.
    if (IsComparingContent() || m_transforms.size() > 1 || m_clips.size() > 1 || color.a < 1) return false;
    const SDL_Rect& area = m_clips.front();
    const glm::vec2 upperLeft = glm::round(ToPixels(center + size * glm::vec2(-0.5f, 0.5f)));
    const glm::vec2 lowerRight = glm::round(ToPixels(center + size * glm::vec2(0.5f, -0.5f)));
    if (upperLeft.x > area.x || upperLeft.y > area.y || lowerRight.x < area.x + area.w ||
        lowerRight.y < area.y + area.h)
        return false;
    // Without this, triangles drawn before the box would be submitted later and appear on top of
    // it.
    m_drawList.Submit();
    m_drawList.canvas.Fill(area, ToSdlColor(color));
    return true;
}

void SdlPainter::Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) {
    if (radius == 0 && top == bottom && FillCanvas(center, size, top)) return;
    if (size.x <= 0 || size.y <= 0 || IsDrawCallCached(DrawCallType::Box, center, size, radius, top, bottom)) return;
    const float halfPixel = CurrentTransform().unitsPerPixel / 2;
    const auto colorAt = [&](glm::vec2 point) {
        // The mix is 0 at the upper edge, 0.5 in the center and 1 at the lower edge. Clamping is
        // needed for the outer outline, which lies half a pixel beyond the box.
        return Color::Mix(top, bottom, std::clamp((center.y - point.y) / size.y + 0.5f, 0.0f, 1.0f));
    };
    const int innerOutline = AddRoundedOutline(center, size, radius, halfPixel, colorAt);
    const int outerOutline = AddRoundedOutline(center, size, radius, -halfPixel,
                                               [&](glm::vec2 point) { return MakeTransparent(colorAt(point)); });
    // The difference between the two first indices is the vertex count of an outline. This holds
    // only if nothing is added between the two calls.
    FillOutline(innerOutline, outerOutline - innerOutline, {center, colorAt(center)});
    FillBetweenOutlines(innerOutline, outerOutline, outerOutline - innerOutline);
}

void SdlPainter::Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) {
    if (IsDrawCallCached(DrawCallType::Frame, center, size, radius, width, color)) return;
    const float halfPixel = CurrentTransform().unitsPerPixel / 2;
    // A line thinner than a pixel is drawn one pixel wide but fainter: 0.25 pixels become 1 pixel
    // at 25% opacity. The color has to be computed before the width is replaced.
    if (width < 2 * halfPixel) color = color.Faded(width / (2 * halfPixel)), width = 2 * halfPixel;
    int previousOutline = 0;
    // From outside to inside: with a width of 3 pixels the insets are -0.5, 0.5, 2.5 and 3.5
    // pixels, and the first and last outline are transparent.
    for (const float inset : {-halfPixel, halfPixel, width - halfPixel, width + halfPixel}) {
        const Color edgeColor = inset == -halfPixel || inset == width + halfPixel ? MakeTransparent(color) : color;
        const int outline = AddRoundedOutline(center, size, radius, inset, [&](glm::vec2) { return edgeColor; });
        if (inset != -halfPixel) FillBetweenOutlines(previousOutline, outline, outline - previousOutline);
        previousOutline = outline;
    }
}

void SdlPainter::Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) {
    if (IsDrawCallCached(DrawCallType::Shadow, center, size, radius, blur, color)) return;
    constexpr int Steps = 6;
    // A corner radius smaller than the blur would look sharp.
    radius = std::max(radius, blur);
    int previousOutline = 0, outline = 0;
    // The insets run from -blur to +blur while the opacity rises from 0 to 1. Step 3 lies exactly
    // on the edge of the box, with half the opacity.
    for (int step = 0; step <= Steps; ++step) {
        const float blurFraction = static_cast<float>(step) / Steps;
        const float opacity = glm::smoothstep(0.0f, 1.0f, blurFraction);
        previousOutline = outline;
        outline = AddRoundedOutline(center, size, radius, blur * (2 * blurFraction - 1),
                                    [&](glm::vec2) { return color.Faded(opacity); });
        if (step) FillBetweenOutlines(previousOutline, outline, outline - previousOutline);
    }
    // After the loop, outline is the innermost one, and its distance to the previous one is the
    // vertex count.
    FillOutline(outline, outline - previousOutline, {center, color});
}

void SdlPainter::Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) {
    if (IsDrawCallCached(DrawCallType::Ellipse, center, radii, inner, outer)) return;
    const float halfPixel = CurrentTransform().unitsPerPixel / 2;
    ComputeCirclePoints(radii);
    const int edgeOutline = AddCircleOutline(center, radii - halfPixel, outer),
              pointCount = static_cast<int>(m_circlePoints.size());
    FillOutline(edgeOutline, pointCount, {center, inner});
    // If the outer color is transparent, the ellipse already fades out towards its edge and needs
    // no smoothing.
    if (outer.a > 0)
        FillBetweenOutlines(edgeOutline, AddCircleOutline(center, radii + halfPixel, MakeTransparent(outer)),
                            pointCount);
}

void SdlPainter::Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) {
    if (IsDrawCallCached(DrawCallType::Ring, center, radii, width, color)) return;
    const float halfPixel = CurrentTransform().unitsPerPixel / 2;
    if (width < 2 * halfPixel) color = color.Faded(width / (2 * halfPixel)), width = 2 * halfPixel;
    ComputeCirclePoints(radii);
    const int pointCount = static_cast<int>(m_circlePoints.size());
    // The radii describe the outer edge and the width extends inwards: a radius of 10 and a width
    // of 3 pixels give outlines at 10.5, 9.5, 7.5 and 6.5. They are added directly after each
    // other, so outline i starts at firstVertex + i * pointCount.
    const int firstVertex = AddCircleOutline(center, radii + halfPixel, MakeTransparent(color));
    AddCircleOutline(center, radii - halfPixel, color);
    AddCircleOutline(center, radii - width + halfPixel, color);
    AddCircleOutline(center, radii - width - halfPixel, MakeTransparent(color));
    for (int i = 0; i < 3; ++i)
        FillBetweenOutlines(firstVertex + i * pointCount, firstVertex + (i + 1) * pointCount, pointCount);
}

void SdlPainter::Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) {
    const glm::vec2 difference = to - from;
    const float length = std::sqrt(difference.x * difference.x + difference.y * difference.y);
    // A length of 0 has no direction, and the normal below would divide by it.
    if (length <= 0 || IsDrawCallCached(DrawCallType::Line, from, to, fromWidth, toWidth, color)) return;
    const float pixel = CurrentTransform().unitsPerPixel;
    const glm::vec2 normal = glm::vec2(-difference.y, difference.x) / length;
    // Adds four vertices across the line. For a width of 3 pixels they lie 2, 1, -1 and -2 pixels
    // from its middle, the outer two transparent. Each end fades on its own if it is thinner than
    // a pixel, so a line can taper off to nothing.
    const auto addLineEnd = [&](glm::vec2 point, float width) {
        const Color visibleColor = width < pixel ? color.Faded(width / pixel) : color;
        const float halfWidth = std::max(width, pixel) / 2;
        const int firstVertex = AddVertex(point + normal * (halfWidth + pixel / 2), MakeTransparent(visibleColor));
        AddVertex(point + normal * (halfWidth - pixel / 2), visibleColor);
        AddVertex(point - normal * (halfWidth - pixel / 2), visibleColor);
        AddVertex(point - normal * (halfWidth + pixel / 2), MakeTransparent(visibleColor));
        return firstVertex;
    };
    const int a = addLineEnd(from, fromWidth), b = addLineEnd(to, toWidth);
    // Connects the ends by three strips: a soft edge, the solid middle and the other soft edge.
    for (int i = 0; i < 3; ++i) {
        AddTriangle(a + i, a + i + 1, b + i);
        AddTriangle(b + i, a + i + 1, b + i + 1);
    }
}

void SdlPainter::Fan(std::span<const glm::vec2> points, std::span<const Color> colors) {
    const size_t pointCount = std::min(points.size(), colors.size());
    if (pointCount < 3 || IsDrawCallCached(DrawCallType::Fan, points, colors)) return;
    const int firstVertex = m_drawList.NextVertexIndex();
    for (size_t i = 0; i < pointCount; ++i) AddVertex(points[i], colors[i]);
    // All triangles share the first point: five points give (0, 1, 2), (0, 2, 3) and (0, 3, 4).
    // The shape therefore has to be convex, or at least visible as a whole from that point.
    for (int i = 1; i + 1 < static_cast<int>(pointCount); ++i)
        AddTriangle(firstVertex, firstVertex + i, firstVertex + i + 1);
}

void SdlPainter::Draw(const Mesh& mesh, Color tint, float drawnFraction) {
    if (mesh.IsEmpty() || IsDrawCallCached(DrawCallType::Mesh, mesh, tint, drawnFraction)) return;
    const size_t triangleCount = mesh.indices.size() / 3;
    // Rounds down to whole triangles: a quarter of 10 triangles gives 2, so 6 indices. The
    // triangles appear in the order of the mesh.
    const size_t pointCount =
        static_cast<size_t>(static_cast<float>(triangleCount) * std::clamp(drawnFraction, 0.0f, 1.0f)) * 3;
    if (pointCount == 0) return;
    // Has to be read before the vertices are resized, as it is the index of the first new one.
    const int firstVertex = m_drawList.NextVertexIndex();
    const Color fadedTint = tint.Faded(CurrentTransform().alpha);
    const size_t previousIndexCount = m_drawList.indices.size();
    // Resizing once and writing in place avoids a push_back per vertex. All points are added even
    // for a partial mesh, so its indices only need an offset.
    m_drawList.vertices.resize(m_drawList.vertices.size() + mesh.points.size());
    m_drawList.indices.resize(previousIndexCount + pointCount);
    SDL_Vertex* vertex = &m_drawList.vertices[m_drawList.vertices.size() - mesh.points.size()];
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const glm::vec2 pixel = ToPixels(mesh.points[i]);
        *vertex++ = {{pixel.x, pixel.y},
                     ToSdlColor(mesh.colors[i] * fadedTint),
                     {WhiteTextureCoordinates.x, WhiteTextureCoordinates.y}};
    }
    for (size_t i = 0; i < pointCount; ++i) m_drawList.indices[previousIndexCount + i] = firstVertex + mesh.indices[i];
}

void SdlPainter::Text(glm::vec2 position, std::string_view text, float size, Color color, glm::vec2 anchor) {
    if (text.empty() || size <= 0 || IsDrawCallCached(DrawCallType::Text, position, text, size, color, anchor)) return;
    if (size < 2 * CurrentTransform().unitsPerPixel)
        return;  // too small to be seen, and not worth a place in the atlas
    Glyphs& glyphs = Glyphs::Shared();
    const std::u32string characters = Text::Characters(text);
    float width = 0;
    for (char32_t character : characters) width += glyphs.AdvanceWidth(character);

    // Renders glyphs at their exact size if there is no scaling; otherwise at one of a few fixed sizes, so that an
    // animated scale doesn't need new glyphs in each frame.
    const Transform& transform = CurrentTransform();
    const bool hasNoScale = std::abs(transform.scale - 1) < 0.001f;
    // Rounds the scale up to the next power of the square root of 2, so that glyphs are mostly
    // shrunk, not enlarged: 1.2 becomes 1.41.
    const float glyphScale = hasNoScale ? 1 : std::exp2(std::ceil(std::log2(transform.scale) * 2) / 2);
    // Divides the transform's scale out again and applies the rounded one: size 20 at 1.8 pixels
    // per unit and a scale of 1.2 gives 36 / 1.2 * 1.41, so about 42 pixels.
    const float requestedSize = size / transform.unitsPerPixel / transform.scale * glyphScale;
    const int pixels = std::clamp(static_cast<int>(std::lround(requestedSize)), 4, 256);
    // The text is neither scaled, rotated nor mirrored, so one atlas pixel can match one canvas
    // pixel exactly.
    const bool isUpright = hasNoScale && transform.x.y == 0 && transform.x.x > 0 && transform.y.y < 0;
    const float unitsPerGlyphPixel =
        isUpright ? transform.unitsPerPixel : size / pixels;  // interface units per pixel of the atlas

    // Vertically centres a line on its Chinese characters.
    constexpr float CharacterMiddle = 0.37f;
    const glm::vec2 textSize(width * size, 1.25f * size);
    // An anchor x of -1 starts the text at the position, 0 centers it and 1 ends it there.
    glm::vec2 pen = position - (anchor + glm::vec2(1, 0)) * textSize / 2.0f - glm::vec2(0, CharacterMiddle * size);

    const SDL_Color sdlColor = ToSdlColor(color.Faded(transform.alpha));
    for (char32_t character : characters) {
        const Glyph* glyph = glyphs.FindOrRender(character, pixels);
        if (!glyph) {
            // Triangles in the list still refer to the present atlas, including those of earlier
            // characters of this text, so they have to be submitted before it is cleared. If the
            // second attempt fails too, the character is left out but still takes up its width.
            m_drawList.Submit();
            glyphs.Clear();
            glyph = glyphs.FindOrRender(character, pixels);
        }
        if (glyph && glyph->atlasRect.w > 0) {
            glm::vec2 origin = ToPixels(pen);
            // Whole pixels keep the glyph sharp. The pen itself isn't rounded, so the errors don't
            // add up along the line.
            if (isUpright) origin = glm::round(origin);
            const glm::vec2 right = transform.x * unitsPerGlyphPixel, down = -transform.y * unitsPerGlyphPixel;
            const SDL_Rect& glyphRect = glyph->atlasRect;
            int vertices[4];
            // The corners are upper left, upper right, lower left and lower right; both triangles
            // share the diagonal from 1 to 2.
            for (int i = 0; i < 4; ++i) {
                const int x = i % 2 * glyphRect.w, y = i / 2 * glyphRect.h;
                vertices[i] = AddVertexAtPixel(
                    origin + right * static_cast<float>(glyph->left + x) + down * static_cast<float>(glyph->top + y),
                    sdlColor, glm::vec2(glyphRect.x + x, glyphRect.y + y) / static_cast<float>(Glyphs::AtlasSize));
            }
            AddTriangle(vertices[0], vertices[1], vertices[2]);
            AddTriangle(vertices[2], vertices[1], vertices[3]);
        }
        pen.x += glyphs.AdvanceWidth(character) * size;
    }
}
