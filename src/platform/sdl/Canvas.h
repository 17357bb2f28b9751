#pragma once

#include <SDL_render.h>

#include <span>
#include <vector>

struct CrossFade;

// The target for the triangles of an SdlPainter: the window, or an image in memory. All triangles use the glyph atlas
// as their texture.
class Canvas {
public:
    virtual ~Canvas() = default;
    virtual void Fill(const SDL_Rect& rect, SDL_Color color) = 0;  // replaces everything there
    virtual void Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) = 0;
    // Call it before the memory of drawn triangles is reused. A canvas that still needs them replaces the vectors.
    virtual void RecycleTriangles(std::vector<SDL_Vertex>& /*corners*/, std::vector<int>& /*order*/) {}

    // Pictures are textures that the canvas creates by drawing on them. Their ids are chosen by the caller.
    // BeginPicture creates a picture, or clears it if it exists: transparent, and the target of all drawing until
    // EndPicture. Returns false if the canvas doesn't support it.
    virtual bool BeginPicture(int /*id*/, SDL_Point /*size*/) { return false; }
    virtual void EndPicture() {}
    virtual void ShowPicture(int /*id*/, const SDL_Rect& /*place*/, const SDL_Rect& /*clip*/) {}
    // Changes a picture into a mixture with another one of the same size; `part` is the share of the other one.
    virtual void MixPictures(int /*id*/, int /*other*/, float /*part*/) {}
    virtual void FreePicture(int /*id*/) {}

    // See Painter.
    virtual void BeginLayer(int /*depth*/) {}
    virtual const CrossFade* CurrentFade() const { return nullptr; }
};
