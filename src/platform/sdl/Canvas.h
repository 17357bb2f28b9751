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
    // Call it with the memory of drawn triangles before it is reused. A canvas that still needs the triangles takes the
    // vectors and leaves others in their place.
    virtual void BeforeTrianglesAreReused(std::vector<SDL_Vertex>& /*vertices*/, std::vector<int>& /*indices*/) {}

    // Pictures are textures that can be drawn on and shown like an image. The caller chooses their ids. BeginPicture
    // creates a transparent picture, or clears an existing one, and sends all drawing to it until EndPicture. Returns
    // false if the canvas doesn't support pictures.
    virtual bool BeginPicture(int /*id*/, SDL_Point /*size*/) { return false; }
    virtual void EndPicture() {}
    virtual void ShowPicture(int /*id*/, const SDL_Rect& /*rect*/, const SDL_Rect& /*clip*/) {}
    // Blends another picture of the same size into a picture. With otherFraction 1, only the other one is left.
    virtual void MixPictures(int /*id*/, int /*other*/, float /*otherFraction*/) {}
    virtual void FreePicture(int /*id*/) {}

    // See Painter.
    virtual void BeginLayer(int /*depth*/) {}
    virtual const CrossFade* CurrentFade() const { return nullptr; }
};
