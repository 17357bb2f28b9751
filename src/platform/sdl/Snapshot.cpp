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
        : m_target{snapshot.m_bytes.data(), snapshot.m_width, snapshot.m_height},
          m_sheet(Glyphs::Shared().Sheet().data()) {}

    void Fill(const SDL_Rect& place, SDL_Color color) override {
        const uint8_t pixel[4] = {color.r, color.g, color.b, 255};
        for (int y = place.y; y < place.y + place.h; ++y) {
            uint8_t* to = m_target.bytes + (static_cast<size_t>(y) * m_target.width + place.x) * 4;
            for (int x = 0; x < place.w; ++x, to += 4) std::copy(pixel, pixel + 4, to);
        }
    }

    void Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) override {
        m_left = std::max(clip.x, 0);
        m_top = std::max(clip.y, 0);
        m_right = std::min(clip.x + clip.w, m_target.width) - 1;
        m_bottom = std::min(clip.y + clip.h, m_target.height) - 1;
        for (size_t i = 0; i + 2 < order.size(); i += 3)
            Triangle(corners[order[i]], corners[order[i + 1]], corners[order[i + 2]]);
    }

    bool BeginPicture(int id, SDL_Point size) override {
        std::vector<uint8_t>& bytes = m_pictures[id];
        bytes.assign(static_cast<size_t>(size.x) * size.y * 4, 0);
        m_image = std::exchange(m_target, {bytes.data(), size.x, size.y, true});
        return true;
    }
    void EndPicture() override { m_target = m_image; }

    void ShowPicture(int id, const SDL_Rect& place, const SDL_Rect& clip) override {
        const std::vector<uint8_t>& bytes = m_pictures[id];
        const int left = std::max({place.x, clip.x, 0}), top = std::max({place.y, clip.y, 0});
        const int right = std::min({place.x + place.w, clip.x + clip.w, m_target.width});
        const int bottom = std::min({place.y + place.h, clip.y + clip.h, m_target.height});
        for (int y = top; y < bottom && left < right; ++y) {
            const uint8_t* from = &bytes[(static_cast<size_t>(y - place.y) * place.w + left - place.x) * 4];
            uint8_t* to = m_target.bytes + (static_cast<size_t>(y) * m_target.width + left) * 4;
            for (int x = left; x < right; ++x, from += 4, to += 4) {
                const int behind = 255 - from[3];  // cached pictures have colours premultiplied with alpha
                if (behind == 255) continue;
                // The image itself is opaque.
                for (int v = 0; v < 4; ++v) to[v] = static_cast<uint8_t>(from[v] + (to[v] * behind + 127) / 255);
            }
        }
    }

    void MixPictures(int id, int other, float part) override {
        const int more = static_cast<int>(std::lround(part * 255));
        std::vector<uint8_t>& bytes = m_pictures[id];
        const std::vector<uint8_t>& others = m_pictures[other];
        for (size_t i = 0; i < std::min(bytes.size(), others.size()); ++i)
            bytes[i] = static_cast<uint8_t>((bytes[i] * (255 - more) + others[i] * more + 127) / 255);
    }

    void FreePicture(int id) override { m_pictures.erase(id); }

private:
    static constexpr int Grid = 16;  // vertex positions are rounded to 1/16 pixel
    // Number of values interpolated across a triangle: red, green, blue, alpha and two texture coordinates.
    static constexpr int Values = 6;

    static int64_t Down(int64_t value, int64_t by) {  // floor division
        return value >= 0 ? value / by : -((-value + by - 1) / by);
    }

    void Triangle(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c) {
        const SDL_Vertex* corner[3] = {&a, &b, &c};
        int64_t x[3], y[3];
        for (int i = 0; i < 3; ++i) {
            if (!(std::abs(corner[i]->position.x) < 1e6f && std::abs(corner[i]->position.y) < 1e6f)) return;
            x[i] = std::lround(corner[i]->position.x * Grid);
            y[i] = std::lround(corner[i]->position.y * Grid);
        }
        int64_t area = (x[1] - x[0]) * (y[2] - y[0]) - (x[2] - x[0]) * (y[1] - y[0]);
        if (area == 0) return;
        if (area < 0) {
            std::swap(x[1], x[2]), std::swap(y[1], y[2]), std::swap(corner[1], corner[2]);
            area = -area;
        }

        // Each value is interpolated linearly across the triangle.
        float start[Values], right[Values], down[Values];
        float value[3][Values];
        for (int i = 0; i < 3; ++i) {
            const SDL_Vertex& from = *corner[i];
            const float all[Values] = {static_cast<float>(from.color.r),
                                       static_cast<float>(from.color.g),
                                       static_cast<float>(from.color.b),
                                       from.color.a / 255.0f,
                                       from.tex_coord.x * Glyphs::SheetSize - 0.5f,
                                       from.tex_coord.y * Glyphs::SheetSize - 0.5f};
            std::copy(all, all + Values, value[i]);
        }
        const float whole = static_cast<float>(area);
        for (int v = 0; v < Values; ++v) {
            const float one = value[1][v] - value[0][v], two = value[2][v] - value[0][v];
            right[v] = (one * (y[2] - y[0]) - two * (y[1] - y[0])) / whole * Grid;
            down[v] = (two * (x[1] - x[0]) - one * (x[2] - x[0])) / whole * Grid;
            start[v] = value[0][v] - right[v] * (static_cast<float>(x[0]) / Grid - 0.5f) -
                       down[v] * (static_cast<float>(y[0]) / Grid - 0.5f);
        }
        const bool plain = right[4] == 0 && down[4] == 0 && right[5] == 0 && down[5] == 0;

        const int64_t highest = std::min({y[0], y[1], y[2]}), lowest = std::max({y[0], y[1], y[2]});
        const int first = static_cast<int>(std::max<int64_t>(m_top, Down(highest - Grid / 2, Grid)));
        const int last = static_cast<int>(std::min<int64_t>(m_bottom, Down(lowest, Grid)));
        for (int row = first; row <= last; ++row) {
            int64_t from = m_left, to = m_right;
            for (int i = 0; i < 3; ++i) {
                const int next = (i + 1) % 3;
                const int64_t dx = x[next] - x[i], dy = y[next] - y[i];
                const bool owns = dy < 0 || (dy == 0 && dx > 0);
                const int64_t inside =
                    dx * (static_cast<int64_t>(row) * Grid + Grid / 2 - y[i]) - dy * (Grid / 2 - x[i]) - !owns;
                if (dy > 0) {
                    to = std::min(to, Down(inside, dy * Grid));
                } else if (dy < 0) {
                    from = std::max(from, -Down(inside, -dy * Grid));
                } else if (inside < 0) {
                    to = from - 1;
                }
            }
            if (from > to) continue;
            float now[Values];
            for (int v = 0; v < Values; ++v) now[v] = start[v] + right[v] * from + down[v] * row;
            uint8_t* pixel = m_target.bytes + (static_cast<size_t>(row) * m_target.width + from) * 4;
            for (int64_t column = from; column <= to; ++column, pixel += 4) {
                const float strength = plain ? now[3] : now[3] * Coverage(now[4], now[5]);
                for (int v = 0; v < 3; ++v) {
                    const float mixed = pixel[v] + (now[v] - pixel[v]) * strength + 0.5f;
                    pixel[v] = static_cast<uint8_t>(std::min(std::max(mixed, 0.0f), 255.0f));
                }
                if (m_target.isPicture)
                    pixel[3] =
                        static_cast<uint8_t>(pixel[3] + (255 - pixel[3]) * std::clamp(strength, 0.0f, 1.0f) + 0.5f);
                for (int v = 0; v < Values; ++v) now[v] += right[v];
            }
        }
    }

    float Coverage(float x, float y) const {
        constexpr float Last = Glyphs::SheetSize - 1.001f;
        x = std::min(std::max(x, 0.0f), Last), y = std::min(std::max(y, 0.0f), Last);
        const int left = static_cast<int>(x), top = static_cast<int>(y);
        const float fx = x - left, fy = y - top;
        const uint8_t* at = m_sheet + static_cast<size_t>(top) * Glyphs::SheetSize + left;
        const float upper = at[0] + (at[1] - at[0]) * fx;
        const float lower = at[Glyphs::SheetSize] + (at[Glyphs::SheetSize + 1] - at[Glyphs::SheetSize]) * fx;
        return (upper + (lower - upper) * fy) / 255;
    }

    struct Target {
        uint8_t* bytes;
        int width, height;
        bool isPicture = false;  // whether this is a texture of the PictureCache, which starts transparent
    };
    Target m_target;
    Target m_image{};  // m_target from before BeginPicture
    std::unordered_map<int, std::vector<uint8_t>> m_pictures;
    const uint8_t* m_sheet;
    int m_left = 0, m_top = 0, m_right = 0, m_bottom = 0;
};

struct Snapshot::Kept {
    Kept(Snapshot& snapshot, size_t bytes)
        : canvas(snapshot), fading(canvas, {snapshot.m_width, snapshot.m_height}), cache(canvas, bytes) {}
    Canvas canvas;
    CrossFadeCanvas fading;
    PictureCache cache;
};

Snapshot::Snapshot(int width, int height)
    : m_width(width), m_height(height), m_bytes(static_cast<size_t>(width) * height * 4, 255) {}
Snapshot::Snapshot(Snapshot&& other) noexcept = default;
Snapshot& Snapshot::operator=(Snapshot&& other) noexcept = default;
Snapshot::~Snapshot() = default;

PictureCache& Snapshot::KeepPictures(size_t bytes) {
    m_kept = std::make_unique<Kept>(*this, bytes);
    return m_kept->cache;
}

void Snapshot::Paint(const std::function<void(Painter&)>& draw) {
    const SDL_Rect area{0, 0, m_width, m_height};
    if (m_kept) {
        m_kept->fading.BeginFrame(Fade::Advance());
        m_kept->cache.BeginFrame();
        {
            SdlPainter painter(m_kept->fading, area, &m_kept->cache);
            draw(painter);
        }
        m_kept->fading.EndFrame();
    } else {
        Canvas canvas(*this);
        SdlPainter painter(canvas, area);
        draw(painter);
    }
}

Color Snapshot::At(int x, int y) const {
    const uint8_t* pixel = &m_bytes[(static_cast<size_t>(y) * m_width + x) * 4];
    return Color::Bytes(pixel[0], pixel[1], pixel[2]);
}

bool Snapshot::Save(const std::string& file) const {
    // Stores each row as the difference to the previous one, which compresses better.
    const size_t rowSize = static_cast<size_t>(m_width) * 3 + 1;
    std::string rows(rowSize * m_height, '\0');
    for (int y = 0; y < m_height; ++y) {
        rows[y * rowSize] = 2;
        for (int x = 0; x < m_width; ++x) {
            const size_t from = (static_cast<size_t>(y) * m_width + x) * 4;
            for (int v = 0; v < 3; ++v) {
                const int above = y ? m_bytes[from + v - static_cast<size_t>(m_width) * 4] : 0;
                rows[y * rowSize + 1 + x * 3 + v] = static_cast<char>(m_bytes[from + v] - above);
            }
        }
    }
    uLongf packedSize = compressBound(rows.size());
    std::string packed(packedSize, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &packedSize, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 3);
    packed.resize(packedSize);

    const auto number = [](uint32_t value) {
        return std::string{static_cast<char>(value >> 24), static_cast<char>(value >> 16),
                           static_cast<char>(value >> 8), static_cast<char>(value)};
    };
    const auto chunk = [&](const std::string& kind, const std::string& content) {
        const std::string checked = kind + content;
        return number(content.size()) + checked +
               number(crc32(0, reinterpret_cast<const Bytef*>(checked.data()), checked.size()));
    };
    const std::string head = number(m_width) + number(m_height) + std::string("\x08\x02\0\0\0", 5);
    const std::string bytes = "\x89PNG\r\n\x1a\n" + chunk("IHDR", head) + chunk("IDAT", packed) + chunk("IEND", "");

    std::FILE* out = std::fopen(file.c_str(), "wb");
    bool written = out && std::fwrite(bytes.data(), 1, bytes.size(), out) == bytes.size();
    if (out && std::fclose(out) != 0) written = false;
    if (!written) Log::Error("The picture can't be written: " + file);
    return written;
}

bool Snapshot::Save(const std::string& file, const std::function<void(Painter&)>& draw) {
    Snapshot snapshot = OfScreen();
    snapshot.Paint(draw);
    return snapshot.Save(file);
}

Snapshot Snapshot::OfScreen() {
    // Rounded down: backgrounds don't cover a pixel that is only partly on the screen.
    constexpr float Inexact = 0.01f;
    const glm::ivec2 size(Screen::Size() + Inexact);
    return Snapshot(size.x, size.y);
}

std::optional<glm::vec2> Snapshot::FindGap(const std::function<void(Painter&)>& draw) {
    const auto over = [&](Color ground) {
        Snapshot snapshot = OfScreen();
        snapshot.Paint([&](Painter& painter) {
            painter.Box({0, 0}, Screen::Largest, 0, ground);
            draw(painter);
        });
        return snapshot;
    };
    constexpr int Invisible = 12;  // difference of a colour channel, which ranges from 0 to 255
    const Snapshot black = over({0, 0, 0, 1}), white = over({1, 1, 1, 1});
    for (size_t i = 0; i < black.m_bytes.size(); i += 4) {
        if (white.m_bytes[i] - black.m_bytes[i] <= Invisible) continue;
        const int pixel = static_cast<int>(i / 4), width = black.m_width;
        return glm::vec2(pixel % width, black.m_height - pixel / width) - glm::vec2(width, black.m_height) / 2.0f;
    }
    return {};
}
