#pragma once

#include <SDL_render.h>

#include <span>

// What an SdlPainter's triangles are drawn on: the window, or a picture in memory. Their texture is the sheet of
// Glyphs.
class Canvas {
public:
    virtual ~Canvas() = default;
    virtual void Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) = 0;

    // For a PictureCache: draws triangles on a transparent texture of their own. False if there can't be one.
    virtual bool MakePicture(int /*id*/, SDL_Point /*size*/, std::span<const SDL_Vertex> /*corners*/,
                             std::span<const int> /*order*/) {
        return false;
    }
    virtual void ShowPicture(int /*id*/, const SDL_Rect& /*place*/, const SDL_Rect& /*clip*/) {}
    virtual void FreePicture(int /*id*/) {}
};
