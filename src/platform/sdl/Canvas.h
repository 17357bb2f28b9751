#pragma once

#include <SDL_render.h>

#include <span>

// The target for the triangles of an SdlPainter: the window, or an image in memory. All triangles use the glyph atlas
// as their texture.
class Canvas {
public:
    virtual ~Canvas() = default;
    virtual void Fill(const SDL_Rect& place, SDL_Color color) = 0;  // replaces everything there
    virtual void Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) = 0;

    // For PictureCache: renders triangles into a new transparent texture. Returns false if the canvas doesn't support
    // it.
    virtual bool MakePicture(int /*id*/, SDL_Point /*size*/, std::span<const SDL_Vertex> /*corners*/,
                             std::span<const int> /*order*/) {
        return false;
    }
    virtual void ShowPicture(int /*id*/, const SDL_Rect& /*place*/, const SDL_Rect& /*clip*/) {}
    virtual void FreePicture(int /*id*/) {}
};
