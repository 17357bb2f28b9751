#pragma once

#include <SDL_render.h>

#include <vector>

#include "platform/ui/Painter.h"

// Turns shapes and texts into triangles with anti-aliased edges, and hands them on in few draw calls.
class SdlPainter : public Painter {
public:
    // What the triangles are drawn on: the window, or a picture in memory. Their texture is the sheet of Glyphs.
    class Canvas {
    public:
        virtual ~Canvas() = default;
        virtual void Draw(const std::vector<SDL_Vertex>& corners, const std::vector<int>& order,
                          const SDL_Rect& clip) = 0;
    };

    // The area takes the whole interface; both have the same shape.
    SdlPainter(Canvas& canvas, const SDL_Rect& area);
    ~SdlPainter() override;
    void Flush();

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
    float Pixel() const override { return Now().pixel; }
    void Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) override;

private:
    struct Transform {
        glm::vec2 x, y, origin;  // pixels of one unit right, of one unit up, and of the point (0, 0)
        float alpha;
        float pixel;  // units that one pixel takes
        float scale;  // against the unpushed interface
    };
    struct Corner {
        glm::vec2 place;
        Color color;
    };
    using Outline = std::vector<Corner>;

    const Transform& Now() const { return m_transforms.back(); }
    glm::vec2 ToPixels(glm::vec2 place) const { return Now().origin + place.x * Now().x + place.y * Now().y; }
    int Add(glm::vec2 place, const Color& color);
    int AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture);
    void AddTriangle(int a, int b, int c);
    void BeginShape();  // hands on what was drawn before, once it is much

    template <class Shade>
    void Rounded(Outline& outline, glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade) const;
    template <class Shade>
    void Round(Outline& outline, glm::vec2 center, glm::vec2 radii, Shade shade) const;
    void Fill(const Outline& outline, const Corner& middle);
    void Band(const Outline& one, const Outline& other);  // what lies between two outlines

    Canvas& m_canvas;
    std::vector<Transform> m_transforms;
    std::vector<SDL_Rect> m_clips;
    std::vector<SDL_Vertex> m_corners;
    std::vector<int> m_order;
    Outline m_outlines[4];  // kept for their memory
};
