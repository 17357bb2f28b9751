/*
 * Draws an interface into an RGBA buffer on the CPU and saves it as PNG. Paint lets an SdlPainter
 * draw on a Canvas, which blends triangles into the pixels one by one. With the picture cache
 * enabled, the canvas outlives a single Paint, and between BeginPicture and EndPicture the same
 * triangle code fills an offscreen picture instead of the image. The canvas holds a raw pointer
 * into the pixel vector, which therefore must keep its size after construction.
 */
#include "platform/sdl/Snapshot.h"

#include <zlib.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <glm/common.hpp>
#include <unordered_map>
#include <utility>

#include "platform/base/Log.h"
#include "platform/sdl/CrossFadeCanvas.h"
#include "platform/sdl/Glyphs.h"
#include "platform/sdl/SdlPainter.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Screen.h"

// A software rasteriser. A pixel belongs to the triangle that contains its centre; on a shared edge it belongs to
// exactly one of them.
class Snapshot::Canvas : public ::Canvas {
public:
    explicit Canvas(Snapshot& snapshot)
        : m_target{snapshot.m_pixelBytes.data(), snapshot.m_width, snapshot.m_height},
          m_atlas(Glyphs::Shared().Atlas().data()) {}

    // Overwrites instead of blending, and ignores the colour's alpha. The rectangle isn't clipped,
    // so it must lie within the target.
    void Fill(const SDL_Rect& rect, SDL_Color color) override {
        const uint8_t pixel[4] = {color.r, color.g, color.b, 255};
        for (int y = rect.y; y < rect.y + rect.h; ++y) {
            uint8_t* target = m_target.bytes + (static_cast<size_t>(y) * m_target.width + rect.x) * 4;
            for (int x = 0; x < rect.w; ++x, target += 4) std::copy(pixel, pixel + 4, target);
        }
    }

    void Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) override {
        // The right and bottom limits are inclusive: a clip with x = 10 and w = 5 allows columns
        // 10 to 14.
        m_clipLeft = std::max(clip.x, 0);
        m_clipTop = std::max(clip.y, 0);
        m_clipRight = std::min(clip.x + clip.w, m_target.width) - 1;
        m_clipBottom = std::min(clip.y + clip.h, m_target.height) - 1;
        for (size_t i = 0; i + 2 < indices.size(); i += 3)
            DrawTriangle(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]);
    }

    // Redirects drawing to a zeroed buffer. Only one previous target is remembered, so pictures
    // can't be nested. The pointer survives later insertions into the map, since unordered_map
    // doesn't move its elements.
    bool BeginPicture(int id, SDL_Point size) override {
        std::vector<uint8_t>& bytes = m_pictureBytesById[id];
        bytes.assign(static_cast<size_t>(size.x) * size.y * 4, 0);
        m_targetBeforePicture = std::exchange(m_target, {bytes.data(), size.x, size.y, true});
        return true;
    }
    void EndPicture() override { m_target = m_targetBeforePicture; }

    void ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) override {
        const std::vector<uint8_t>& bytes = m_pictureBytesById[id];
        const int left = std::max({rect.x, clip.x, 0}), top = std::max({rect.y, clip.y, 0});
        const int right = std::min({rect.x + rect.w, clip.x + clip.w, m_target.width});
        const int bottom = std::min({rect.y + rect.h, clip.y + clip.h, m_target.height});
        for (int y = top; y < bottom && left < right; ++y) {
            // Rows of the picture are taken to be rect.w pixels long, so rect must have the size
            // given to BeginPicture.
            const uint8_t* source = &bytes[(static_cast<size_t>(y - rect.y) * rect.w + left - rect.x) * 4];
            uint8_t* target = m_target.bytes + (static_cast<size_t>(y) * m_target.width + left) * 4;
            for (int x = left; x < right; ++x, source += 4, target += 4) {
                // The cached picture has premultiplied alpha; the snapshot, over which it is blended, is opaque.
                const int backgroundWeight = 255 - source[3];
                if (backgroundWeight == 255) continue;
                // The source colour already contains its alpha, so only the target is scaled.
                // Source 100 with alpha 128 over 200 gives 100 + (200 * 127 + 127) / 255 = 200.
                for (int v = 0; v < 4; ++v)
                    target[v] = static_cast<uint8_t>(source[v] + (target[v] * backgroundWeight + 127) / 255);
            }
        }
    }

    // Writes the mixture into picture `id` and leaves `other` as it is. A fraction of 0.5 becomes
    // weight 128 of 255, so the bytes 0 and 255 mix to 128.
    void MixPictures(int id, int other, float otherFraction) override {
        const int otherWeight = static_cast<int>(std::lround(otherFraction * 255));
        std::vector<uint8_t>& bytes = m_pictureBytesById[id];
        const std::vector<uint8_t>& otherBytes = m_pictureBytesById[other];
        for (size_t i = 0; i < std::min(bytes.size(), otherBytes.size()); ++i)
            bytes[i] = static_cast<uint8_t>((bytes[i] * (255 - otherWeight) + otherBytes[i] * otherWeight + 127) / 255);
    }

    void FreePicture(int id) override { m_pictureBytesById.erase(id); }

private:
    static constexpr int SubpixelSteps = 16;  // vertex positions are rounded to 1/16 pixel
    // Number of values interpolated across a triangle: red, green, blue, alpha and two texture coordinates.
    static constexpr int ValuesPerVertex = 6;

    // Rounds towards negative infinity, while C++ division rounds towards zero: -5 / 16 gives -1
    // instead of 0. The divisor must be positive.
    static int64_t FloorDivide(int64_t dividend, int64_t divisor) {
        return dividend >= 0 ? dividend / divisor : -((-dividend + divisor - 1) / divisor);
    }

    // Finds the span of columns in each row whose centres lie inside all three edges, then steps
    // colour and texture position along it. The edge tests use integers only, so triangles that
    // share an edge agree exactly about its pixels.
    void DrawTriangle(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c) {
        const SDL_Vertex* vertices[3] = {&a, &b, &c};
        int64_t x[3], y[3];
        for (int i = 0; i < 3; ++i) {
            // The negated comparison also rejects NaN. The limit keeps the products below well
            // within 64 bits.
            if (!(std::abs(vertices[i]->position.x) < 1e6f && std::abs(vertices[i]->position.y) < 1e6f)) return;
            x[i] = std::lround(vertices[i]->position.x * SubpixelSteps);
            y[i] = std::lround(vertices[i]->position.y * SubpixelSteps);
        }
        // Twice the signed area in subpixel units. A negative sign means the opposite winding;
        // swapping two corners then puts the inside on the positive side of each edge.
        int64_t area = (x[1] - x[0]) * (y[2] - y[0]) - (x[2] - x[0]) * (y[1] - y[0]);
        if (area == 0) return;
        if (area < 0) {
            std::swap(x[1], x[2]), std::swap(y[1], y[2]), std::swap(vertices[1], vertices[2]);
            area = -area;
        }

        // Each value is interpolated linearly across the triangle.
        float valuesAtOrigin[ValuesPerVertex], stepPerColumn[ValuesPerVertex], stepPerRow[ValuesPerVertex];
        float vertexValues[3][ValuesPerVertex];
        for (int i = 0; i < 3; ++i) {
            const SDL_Vertex& vertex = *vertices[i];
            // Colours range from 0 to 255, but opacity from 0 to 1. Subtracting half a texel makes
            // whole coordinates denote texel centres, as SampleAtlas expects.
            const float values[ValuesPerVertex] = {static_cast<float>(vertex.color.r),
                                                   static_cast<float>(vertex.color.g),
                                                   static_cast<float>(vertex.color.b),
                                                   vertex.color.a / 255.0f,
                                                   vertex.tex_coord.x * Glyphs::AtlasSize - 0.5f,
                                                   vertex.tex_coord.y * Glyphs::AtlasSize - 0.5f};
            std::copy(values, values + ValuesPerVertex, vertexValues[i]);
        }
        const float doubledArea = static_cast<float>(area);
        for (int v = 0; v < ValuesPerVertex; ++v) {
            const float firstDifference = vertexValues[1][v] - vertexValues[0][v],
                        secondDifference = vertexValues[2][v] - vertexValues[0][v];
            // Slope of the plane through the three corner values. With corners (0, 0), (4, 0) and
            // (0, 4) in pixels and red 0, 100 and 0, it is 100 * 64 / 4096 * 16 = 25 per column.
            stepPerColumn[v] =
                (firstDifference * (y[2] - y[0]) - secondDifference * (y[1] - y[0])) / doubledArea * SubpixelSteps;
            stepPerRow[v] =
                (secondDifference * (x[1] - x[0]) - firstDifference * (x[2] - x[0])) / doubledArea * SubpixelSteps;
            // The value at the centre of pixel (0, 0), hence the 0.5. In the example above, red is
            // 0 - 25 * (0 - 0.5) = 12.5 there.
            valuesAtOrigin[v] = vertexValues[0][v] -
                                stepPerColumn[v] * (static_cast<float>(x[0]) / SubpixelSteps - 0.5f) -
                                stepPerRow[v] * (static_cast<float>(y[0]) / SubpixelSteps - 0.5f);
        }
        // If the corners share one texture position, the atlas isn't read and the vertex alpha
        // alone is the opacity.
        const bool isPlainColor =
            stepPerColumn[4] == 0 && stepPerRow[4] == 0 && stepPerColumn[5] == 0 && stepPerRow[5] == 0;

        const int64_t minY = std::min({y[0], y[1], y[2]}), maxY = std::max({y[0], y[1], y[2]});
        const int firstRow =
            static_cast<int>(std::max<int64_t>(m_clipTop, FloorDivide(minY - SubpixelSteps / 2, SubpixelSteps)));
        const int lastRow = static_cast<int>(std::min<int64_t>(m_clipBottom, FloorDivide(maxY, SubpixelSteps)));
        for (int row = firstRow; row <= lastRow; ++row) {
            int64_t firstColumn = m_clipLeft, lastColumn = m_clipRight;
            for (int i = 0; i < 3; ++i) {
                const int next = (i + 1) % 3;
                const int64_t dx = x[next] - x[i], dy = y[next] - y[i];
                // Left edges (dy < 0) and top edges own the centres that lie on them. A
                // neighbouring triangle runs through the same edge in the opposite direction, so
                // it doesn't own it.
                const bool ownsEdge = dy < 0 || (dy == 0 && dx > 0);
                // Edge function at the centre of column 0, positive on the inside. Since it is an
                // integer, subtracting 1 excludes just the centres that lie exactly on an edge
                // that isn't owned.
                const int64_t edgeDistance =
                    dx * (static_cast<int64_t>(row) * SubpixelSteps + SubpixelSteps / 2 - y[i]) -
                    dy * (SubpixelSteps / 2 - x[i]) - !ownsEdge;
                // A vertical edge at x = 40 (2.5 pixels) that is 160 steps high passes through the
                // centre of column 2. As a right edge it gives 5119 / 2560, so the last column is
                // 1; as a left edge it gives -(-5120 / 2560), so the first column is 2.
                if (dy > 0) {
                    lastColumn = std::min(lastColumn, FloorDivide(edgeDistance, dy * SubpixelSteps));
                } else if (dy < 0) {
                    firstColumn = std::max(firstColumn, -FloorDivide(edgeDistance, -dy * SubpixelSteps));
                } else if (edgeDistance < 0) {
                    lastColumn = firstColumn - 1;
                }
            }
            if (firstColumn > lastColumn) continue;
            float currentValues[ValuesPerVertex];
            for (int v = 0; v < ValuesPerVertex; ++v)
                currentValues[v] = valuesAtOrigin[v] + stepPerColumn[v] * firstColumn + stepPerRow[v] * row;
            uint8_t* pixel = m_target.bytes + (static_cast<size_t>(row) * m_target.width + firstColumn) * 4;
            for (int64_t column = firstColumn; column <= lastColumn; ++column, pixel += 4) {
                const float opacity = isPlainColor ? currentValues[3]
                                                   : currentValues[3] * SampleAtlas(currentValues[4], currentValues[5]);
                for (int v = 0; v < 3; ++v) {
                    // The limits catch small overshoots of the interpolation, since converting a
                    // float that doesn't fit into uint8_t is undefined.
                    const float blendedValue = pixel[v] + (currentValues[v] - pixel[v]) * opacity + 0.5f;
                    pixel[v] = static_cast<uint8_t>(std::min(std::max(blendedValue, 0.0f), 255.0f));
                }
                // On a zeroed picture, the blending above yields colour times opacity, the
                // premultiplied form that ShowPicture needs. Alpha has to grow along with it: 128
                // with opacity 0.5 becomes 192.
                if (m_target.isPicture) {
                    const float blendedAlpha = pixel[3] + (255 - pixel[3]) * std::clamp(opacity, 0.0f, 1.0f) + 0.5f;
                    pixel[3] = static_cast<uint8_t>(blendedAlpha);
                }
                for (int v = 0; v < ValuesPerVertex; ++v) currentValues[v] += stepPerColumn[v];
            }
        }
    }

    float SampleAtlas(float x, float y) const {
        // Keeps the left and upper texel at AtlasSize - 2 or less, so that the right and lower
        // neighbours read below exist.
        constexpr float MaxCoordinate = Glyphs::AtlasSize - 1.001f;
        x = std::min(std::max(x, 0.0f), MaxCoordinate), y = std::min(std::max(y, 0.0f), MaxCoordinate);
        const int left = static_cast<int>(x), top = static_cast<int>(y);
        const float fractionX = x - left, fractionY = y - top;
        const uint8_t* texel = m_atlas + static_cast<size_t>(top) * Glyphs::AtlasSize + left;
        const float upperAlpha = texel[0] + (texel[1] - texel[0]) * fractionX;
        const float lowerAlpha =
            texel[Glyphs::AtlasSize] + (texel[Glyphs::AtlasSize + 1] - texel[Glyphs::AtlasSize]) * fractionX;
        return (upperAlpha + (lowerAlpha - upperAlpha) * fractionY) / 255;
    }

    struct Target {
        uint8_t* bytes;
        int width, height;
        bool isPicture = false;  // whether this is a texture of the PictureCache, which starts transparent
    };
    Target m_target;
    Target m_targetBeforePicture{};  // m_target from before BeginPicture
    std::unordered_map<int, std::vector<uint8_t>> m_pictureBytesById;
    const uint8_t* m_atlas;
    int m_clipLeft = 0, m_clipTop = 0, m_clipRight = 0, m_clipBottom = 0;
};

struct Snapshot::CachedCanvas {
    CachedCanvas(Snapshot& snapshot, size_t bytes)
        : canvas(snapshot),
          crossFadeCanvas(canvas, {snapshot.m_width, snapshot.m_height}),
          pictureCache(canvas, bytes) {}
    // Must be declared first: both members below are constructed with a reference to it, and it
    // has to be destroyed after them.
    Canvas canvas;
    CrossFadeCanvas crossFadeCanvas;
    PictureCache pictureCache;
};

Snapshot::Snapshot(int width, int height)
    : m_width(width), m_height(height), m_pixelBytes(static_cast<size_t>(width) * height * 4, 255) {}
// Moving the vector hands over its buffer, so the pointer in a cached canvas stays valid. The
// functions are defined here because unique_ptr needs the complete CachedCanvas to delete it.
Snapshot::Snapshot(Snapshot&& other) noexcept = default;
Snapshot& Snapshot::operator=(Snapshot&& other) noexcept = default;
Snapshot::~Snapshot() = default;

PictureCache& Snapshot::EnablePictureCache(size_t bytes) {
    m_cachedCanvas = std::make_unique<CachedCanvas>(*this, bytes);
    return m_cachedCanvas->pictureCache;
}

void Snapshot::Paint(const std::function<void(Painter&)>& draw) {
    const SDL_Rect area{0, 0, m_width, m_height};
    if (m_cachedCanvas) {
        m_cachedCanvas->pictureCache.BeginFrame();
        m_cachedCanvas->crossFadeCanvas.BeginFrame(Fade::Advance());
        {
            // The inner scope ends the painter's life before EndFrame, so anything its destructor
            // still draws belongs to this frame.
            SdlPainter painter(m_cachedCanvas->crossFadeCanvas, area, &m_cachedCanvas->pictureCache);
            draw(painter);
        }
        m_cachedCanvas->crossFadeCanvas.EndFrame();
    } else {
        Canvas canvas(*this);
        SdlPainter painter(canvas, area);
        draw(painter);
    }
}

Color Snapshot::PixelAt(int x, int y) const {
    const uint8_t* pixel = &m_pixelBytes[(static_cast<size_t>(y) * m_width + x) * 4];
    return Color::Bytes(pixel[0], pixel[1], pixel[2]);
}

bool Snapshot::Save(const std::string& file) const {
    // Stores each row as the difference to the previous one, which compresses better.
    const size_t rowSize = static_cast<size_t>(m_width) * 3 + 1;
    std::string rows(rowSize * m_height, '\0');
    for (int y = 0; y < m_height; ++y) {
        rows[y * rowSize] = 2;
        for (int x = 0; x < m_width; ++x) {
            const size_t pixelStart = (static_cast<size_t>(y) * m_width + x) * 4;
            for (int v = 0; v < 3; ++v) {
                const int byteAbove = y ? m_pixelBytes[pixelStart + v - static_cast<size_t>(m_width) * 4] : 0;
                // Differences wrap around modulo 256, which the decoder's addition undoes: 10
                // below 250 is stored as 16, and 250 + 16 = 266 yields 10 again. The first row is
                // compared with zeros.
                rows[y * rowSize + 1 + x * 3 + v] = static_cast<char>(m_pixelBytes[pixelStart + v] - byteAbove);
            }
        }
    }
    uLongf compressedSize = compressBound(rows.size());
    std::string compressed(compressedSize, '\0');
    compress2(reinterpret_cast<Bytef*>(compressed.data()), &compressedSize, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 3);
    compressed.resize(compressedSize);

    const auto toBigEndian = [](uint32_t number) {
        return std::string{static_cast<char>(number >> 24), static_cast<char>(number >> 16),
                           static_cast<char>(number >> 8), static_cast<char>(number)};
    };
    // The length counts the content only, while the checksum also covers the type. IEND thus has
    // length 0 but a checksum over its four letters.
    const auto makePngChunk = [&](const std::string& type, const std::string& content) {
        const std::string typeAndContent = type + content;
        return toBigEndian(content.size()) + typeAndContent +
               toBigEndian(crc32(0, reinterpret_cast<const Bytef*>(typeAndContent.data()), typeAndContent.size()));
    };
    // Eight bits per channel, colour type 2 (RGB), then the default compression, filter method and
    // no interlacing. The explicit length is needed because the literal contains null characters.
    const std::string header = toBigEndian(m_width) + toBigEndian(m_height) + std::string("\x08\x02\0\0\0", 5);
    const std::string bytes = "\x89PNG\r\n\x1a\n" + makePngChunk("IHDR", header) + makePngChunk("IDAT", compressed) +
                              makePngChunk("IEND", "");

    std::FILE* stream = std::fopen(file.c_str(), "wb");
    bool isWritten = stream && std::fwrite(bytes.data(), 1, bytes.size(), stream) == bytes.size();
    // Buffered data may only be written by fclose, so a full disk can first show up here.
    if (stream && std::fclose(stream) != 0) isWritten = false;
    if (!isWritten) Log::Error("The picture can't be written: " + file);
    return isWritten;
}

bool Snapshot::Save(const std::string& file, const std::function<void(Painter&)>& draw) {
    Snapshot snapshot = CreateForScreen();
    snapshot.Paint(draw);
    return snapshot.Save(file);
}

Snapshot Snapshot::CreateForScreen() {
    // Rounded down: backgrounds don't cover a pixel that is only partly on the screen.
    constexpr float RoundingTolerance = 0.01f;
    const glm::ivec2 size(Screen::Size() + RoundingTolerance);
    return Snapshot(size.x, size.y);
}

// Paints the content over black and over white: an opaque pixel looks the same on both, a
// transparent one shows the background. `draw` runs twice and must draw the same each time.
std::optional<glm::vec2> Snapshot::FindTransparentPosition(const std::function<void(Painter&)>& draw) {
    const auto drawOver = [&](Color background) {
        Snapshot snapshot = CreateForScreen();
        snapshot.Paint([&](Painter& painter) {
            painter.Box({0, 0}, Screen::MaxSize, 0, background);
            draw(painter);
        });
        return snapshot;
    };
    constexpr int MaxInvisibleDifference = 12;  // difference of a colour channel, which ranges from 0 to 255
    const Snapshot onBlack = drawOver({0, 0, 0, 1}), onWhite = drawOver({1, 1, 1, 1});
    for (size_t i = 0; i < onBlack.m_pixelBytes.size(); i += 4) {
        // Comparing red is enough, since black and white differ equally in each channel. At
        // opacity 0.9 the difference is about 26, so slightly translucent pixels count as well.
        if (onWhite.m_pixelBytes[i] - onBlack.m_pixelBytes[i] <= MaxInvisibleDifference) continue;
        const int pixel = static_cast<int>(i / 4), width = onBlack.m_width;
        // The result has its origin at the screen's centre and y pointing up: at 1280 x 720, the
        // first pixel gives (-640, 360).
        return glm::vec2(pixel % width, onBlack.m_height - pixel / width) - glm::vec2(width, onBlack.m_height) / 2.0f;
    }
    return {};
}
