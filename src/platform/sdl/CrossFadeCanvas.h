#pragma once

#include <optional>
#include <vector>

#include "platform/sdl/Canvas.h"
#include "platform/ui/CrossFade.h"

// Shows changes gradually. It passes everything that is drawn on to another canvas, and remembers the draw calls of the
// last frame. When a CrossFade starts, it draws the former look of the changed layers once more, into a texture, and
// mixes it with the same layers of the following frames.
class CrossFadeCanvas : public Canvas {
public:
    CrossFadeCanvas(Canvas& canvas, SDL_Point size) : m_canvas(canvas), m_size(size) {}
    ~CrossFadeCanvas() override { CancelFade(); }
    CrossFadeCanvas(const CrossFadeCanvas&) = delete;
    CrossFadeCanvas& operator=(const CrossFadeCanvas&) = delete;

    // `fade` is the running fade, or null. Call it after PictureCache::BeginFrame, since it can begin a picture.
    void BeginFrame(const CrossFade* fade);
    void EndFrame();
    // Shows the running fade's result at once, and frees all textures. Call it if their contents are lost, or if the
    // next frame isn't shown soon after the last one.
    void CancelFade();

    void Fill(const SDL_Rect& rect, SDL_Color color) override;
    void Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) override;
    void ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) override;
    void BeforeTrianglesAreReused(std::vector<SDL_Vertex>& vertices, std::vector<int>& indices) override;
    void BeginLayer(int depth) override;
    const CrossFade* CurrentFade() const override { return m_fade ? &*m_fade : nullptr; }

private:
    // One call of Fill, ShowPicture or Draw.
    struct DrawCall {
        int layer = 0;
        SDL_Rect rect{}, clip{};
        SDL_Color color{};
        int picture = 0;
        std::span<const SDL_Vertex> vertices{};  // in m_drawnTriangles after BeforeTrianglesAreReused
        std::span<const int> indices{};          // empty unless for Draw
    };
    bool DrawPreviousLook(const CrossFade& fade);
    void BeginMixing();
    void EndMixing();
    void FreeTextures();

    Canvas& m_canvas;
    SDL_Point m_size;
    std::vector<DrawCall> m_drawCalls;  // draw calls of the last frame; while a frame is drawn, those of this one
    struct Triangles {
        std::vector<SDL_Vertex> vertices;
        std::vector<int> indices;
    };
    std::vector<Triangles> m_drawnTriangles;     // the memory that m_drawCalls refer to
    std::vector<Triangles> m_reusableTriangles;  // memory to reuse, since a frame can need megabytes
    int m_atlasVersion = 0;                      // version of the glyph atlas when m_drawCalls began
    int m_currentLayer = 0;

    std::optional<CrossFade> m_fade;
    int m_lastFadeId = 0;  // number of the last fade that was started
    int m_previousLookId = 0;
    enum class MixState { NotStarted, Running, Finished } m_mixState = MixState::NotStarted;
};
