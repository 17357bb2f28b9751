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

    void Keep(const void* owner, const std::function<void()>& draw) override;
    using Painter::Box;
    void Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) override;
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
    void Draw(const Mesh& mesh, Color tint, float part) override;
    void BeginLayer(int depth) override;
    const CrossFade* Fading() const override { return m_list.canvas.Fading(); }
    float Pixel() const override { return Now().pixel; }
    void Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) override;

private:
    struct Transform {
        glm::vec2 x, y, origin;  // axes to the right and upwards, and the origin, in pixels
        float alpha;
        float pixel;  // interface units per pixel
        float scale;  // scale factor relative to the untransformed interface
    };
    struct Corner {
        glm::vec2 place;
        Color color;
    };

    const Transform& Now() const { return m_transforms.back(); }
    glm::vec2 ToPixels(glm::vec2 place) const { return Now().origin + place.x * Now().x + place.y * Now().y; }
    bool FillAll(glm::vec2 center, glm::vec2 size, const Color& color);
    int Add(glm::vec2 place, const Color& color);
    int AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture);
    void AddTriangle(int a, int b, int c);
    bool IsComparing() const { return m_content && m_content->IsDrawing(); }
    template <class... Arguments>
    bool IsKept(const Arguments&... arguments);

    // Each function adds the vertices of an outline and returns the index of the first one.
    template <class Shade>
    int AddRounded(glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade);
    void Circle(glm::vec2 radii);  // computes the vertices of a circle for the following outlines
    int AddCircle(glm::vec2 center, glm::vec2 radii, const Color& color);
    void Fill(int outline, int count, const Corner& middle);
    void Band(int one, int other, int count);  // fills the area between two outlines with `count` vertices each

    DrawList m_list;
    std::optional<StaticContent> m_content;  // empty if nothing is cached
    std::vector<Transform> m_transforms;
    std::vector<SDL_Rect> m_clips;
    std::vector<glm::vec2> m_circle;
};
