#pragma once

#include <SDL_render.h>

#include <optional>
#include <vector>

#include "platform/sdl/DrawList.h"
#include "platform/sdl/StaticContent.h"
#include "platform/ui/Painter.h"

// Converts shapes and texts into anti-aliased triangles. An instance draws one frame.
class SdlPainter : public Painter {
public:
    // area is the part of the canvas that shows the interface: it fits the middle 1280 x 720 units. Without a cache,
    // everything is drawn in each frame.
    SdlPainter(Canvas& canvas, const SDL_Rect& area, PictureCache* cache = nullptr);

    void DrawCached(const void* owner, const std::function<void()>& draw) override;
    using Painter::Box;
    void Push(glm::vec2 offset, float degrees, glm::vec2 scale, float alpha) override;
    void Pop() override;
    void PushClip(glm::vec2 center, glm::vec2 size) override;
    void PopClip() override;
    void Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) override;
    void Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) override;
    void Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) override;
    void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) override;
    void Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) override;
    void Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) override;
    void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) override;
    void Draw(const Mesh& mesh, Color tint, float drawnFraction) override;
    void BeginLayer(int depth) override;
    const CrossFade* CurrentFade() const override { return m_drawList.canvas.CurrentFade(); }
    float UnitsPerPixel() const override { return CurrentTransform().unitsPerPixel; }
    void Text(glm::vec2 position, std::string_view text, float size, Color color, glm::vec2 anchor) override;

private:
    struct Transform {
        glm::vec2 x, y, origin;  // axes to the right and upwards, and the origin, in pixels
        float alpha;
        float unitsPerPixel;
        float scale;  // scale factor relative to the untransformed interface
    };
    struct ColoredPoint {
        glm::vec2 position;
        Color color;
    };

    const Transform& CurrentTransform() const { return m_transforms.back(); }
    glm::vec2 ToPixels(glm::vec2 position) const {
        return CurrentTransform().origin + position.x * CurrentTransform().x + position.y * CurrentTransform().y;
    }
    bool FillCanvas(glm::vec2 center, glm::vec2 size, const Color& color);
    int AddVertex(glm::vec2 position, const Color& color);
    int AddVertexAtPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 textureCoordinates);
    void AddTriangle(int a, int b, int c);
    bool IsComparingContent() const { return m_staticContent && m_staticContent->IsDrawing(); }
    template <class... Arguments>
    bool IsDrawCallCached(const Arguments&... arguments);

    // Each function adds the vertices of an outline and returns the index of the first one.
    template <class ColorFunction>
    int AddRoundedOutline(glm::vec2 center, glm::vec2 size, float radius, float inset, ColorFunction colorAt);
    void ComputeCirclePoints(glm::vec2 radii);  // computes the vertices of a circle for the following outlines
    int AddCircleOutline(glm::vec2 center, glm::vec2 radii, const Color& color);
    void FillOutline(int outline, int vertexCount, const ColoredPoint& centerPoint);
    void FillBetweenOutlines(int firstOutline, int secondOutline, int vertexCount);  // vertexCount: of each outline

    DrawList m_drawList;
    std::optional<StaticContent> m_staticContent;  // empty if nothing is cached
    std::vector<Transform> m_transforms;
    std::vector<SDL_Rect> m_clips;
    std::vector<glm::vec2> m_circlePoints;
};
