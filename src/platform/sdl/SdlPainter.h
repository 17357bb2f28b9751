#pragma once

#include <SDL_render.h>

#include <vector>

#include "platform/sdl/Canvas.h"
#include "platform/sdl/PictureCache.h"
#include "platform/ui/Kept.h"

// Turns shapes and texts into triangles with anti-aliased edges, and hands them on in few draw calls. Paints one frame.
class SdlPainter : public KeepingPainter {
public:
    // The area takes the whole interface; both have the same shape. Without a cache everything is drawn anew.
    SdlPainter(Canvas& canvas, const SDL_Rect& area, PictureCache* cache = nullptr);
    ~SdlPainter() override;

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

    // Triangles, or a picture of the cache, in their order on the canvas.
    struct Step {
        SDL_Rect clip;
        size_t corner, order;  // the first ones
        int picture = 0;
        SDL_Rect place{};
    };

    const Transform& Now() const { return m_transforms.back(); }
    glm::vec2 ToPixels(glm::vec2 place) const { return Now().origin + place.x * Now().x + place.y * Now().y; }
    int Add(glm::vec2 place, const Color& color);
    int AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture);
    void AddTriangle(int a, int b, int c);
    int Next() const { return static_cast<int>(m_corners.size() - m_steps.back().corner); }  // index of a new corner
    void BeginStep();
    void Submit();  // hands on what was drawn

    // To be asked at the beginning of each call that draws: whether a picture shows what it would draw.
    template <class... Arguments>
    bool IsKept(const Arguments&... arguments);
    bool Compare(uint64_t hash);
    void FindPictures();
    void EndContent();
    void AskFor(size_t first, size_t end, std::vector<PictureCache::Run>& runs);

    // Outlines of as many corners belong together. They answer the index of their first one.
    template <class Shade>
    int AddRounded(glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade);
    void Circle(glm::vec2 radii);  // those of a size are added next
    int AddCircle(glm::vec2 center, glm::vec2 radii, const Color& color);
    void Fill(int outline, int count, const Corner& middle);
    void Band(int one, int other, int count);  // what lies between two outlines

    Canvas& m_canvas;
    std::vector<Transform> m_transforms;
    std::vector<SDL_Rect> m_clips;
    std::vector<SDL_Vertex> m_corners;
    std::vector<int> m_order;
    std::vector<Step> m_steps;
    std::vector<glm::vec2> m_circle;

    PictureCache* m_cache;
    PictureCache::Content* m_content = nullptr;  // that is being drawn through the cache
    std::vector<uint64_t> m_pushed;              // hashes of the transforms within it
    struct Mark {
        size_t step, corner, order;  // where a call's triangles begin
    };
    std::vector<Mark> m_marks;
    size_t m_run = 0;        // the next of its runs
    int m_clipped = 0;       // clips within it
    bool m_isStale = false;  // something in a run has changed: the content must be drawn again without pictures
    bool m_wasSubmitted = false;
};
