#pragma once

#include <cstdint>
#include <functional>
#include <glm/vec2.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/ui/Color.h"

class Painter;
class PictureCache;

// An image in memory that a Painter can draw on, without a display.
class Snapshot {
public:
    explicit Snapshot(int width = 1280, int height = 720);
    static Snapshot CreateForScreen();  // one pixel per interface unit
    ~Snapshot();
    Snapshot(Snapshot&& other) noexcept;
    Snapshot& operator=(Snapshot&& other) noexcept;

    // Enables the PictureCache, which saves time when several frames are drawn on the same image. `bytes` is its memory
    // limit.
    PictureCache& EnablePictureCache(size_t bytes);

    void Paint(const std::function<void(Painter&)>& draw);
    bool Save(const std::string& file) const;  // as PNG
    Color PixelAt(int x, int y) const;         // coordinates from the upper left corner
    int Width() const { return m_width; }
    int Height() const { return m_height; }
    const std::vector<uint8_t>& Bytes() const { return m_pixelBytes; }  // RGBA with alpha 255, row by row

    // Calls `draw` with a painter for a new image of the screen, one pixel per interface unit, and saves it as PNG.
    static bool Save(const std::string& file, const std::function<void(Painter&)>& draw);
    // Finds a place on the screen that `draw` leaves transparent, in interface units.
    static std::optional<glm::vec2> FindTransparentPosition(const std::function<void(Painter&)>& draw);

private:
    class Canvas;
    struct CachedCanvas;

    int m_width;
    int m_height;
    std::vector<uint8_t> m_pixelBytes;
    std::unique_ptr<CachedCanvas> m_cachedCanvas;
};
