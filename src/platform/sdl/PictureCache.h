#pragma once

#include <SDL_render.h>

#include <cstdint>
#include <glm/vec2.hpp>
#include <span>
#include <unordered_map>
#include <vector>

#include "platform/sdl/Canvas.h"

// The textures of content that stands still, and what is needed to know that it does: a hash of each call by which it
// was last drawn. Lives as long as the canvas, while each frame has an SdlPainter of its own.
class PictureCache {
public:
    // Textures take at most so many bytes.
    PictureCache(Canvas& canvas, size_t bytes) : m_canvas(canvas), m_limit(bytes) {}
    ~PictureCache() { Clear(); }
    PictureCache(const PictureCache&) = delete;
    PictureCache& operator=(const PictureCache&) = delete;

    // One call of a painter.
    struct Call {
        uint64_t hash = 0;
        int same = 0;  // frames in which it didn't change
    };
    // Calls that a picture replaces.
    struct Run {
        size_t first = 0, end = 0;
        uint64_t picture = 0;
        int frames = 0;  // in which it was shown
    };
    // A widget or an object, as it was last drawn.
    struct Content {
        std::vector<Call> calls;
        std::vector<Run> runs;
        glm::vec2 x{0}, y{0}, origin{0};  // its transform
        float alpha = 0;
        int still = 0;    // frames in which it stayed where it is
        int looked = 0;   // frames in which its calls were compared
        int skipped = 0;  // frames for which they aren't, since nothing of it was worth a picture
        int seen = 0;     // the last frame
    };
    struct Picture {
        int id = 0;
        SDL_Rect place{};     // on the canvas, when it was made
        glm::vec2 origin{0};  // of the content then
        bool isCut = false;   // lacks what lay outside the canvas
        int seen = 0;
    };

    void BeginFrame();  // makes the pictures that the last frame has asked for, and frees old ones
    Content& ContentOf(const void* owner);
    const Picture* Find(uint64_t picture);
    // Wants a picture of triangles, whose order counts from the first corner's index. Does nothing if that would be too
    // much for one frame or for the memory: ask again in the next one.
    void Ask(uint64_t key, const Picture& picture, std::span<const SDL_Vertex> corners, std::span<const int> order,
             int first);
    void Clear();  // the textures are lost, or everything changes

    size_t Bytes() const { return m_bytes; }
    size_t Count() const { return m_pictures.size(); }

private:
    struct Wanted {
        uint64_t key;
        Picture picture;
        std::vector<SDL_Vertex> corners{};
        std::vector<int> order{};
    };
    void Free(std::unordered_map<uint64_t, Picture>::iterator picture);
    bool MakeRoom(size_t bytes);

    Canvas& m_canvas;
    size_t m_limit, m_bytes = 0, m_asked = 0;
    int m_frame = 0, m_fullUntil = 0, m_lastId = 0, m_edition = 0;
    std::unordered_map<const void*, Content> m_contents;
    std::unordered_map<uint64_t, Picture> m_pictures;
    std::vector<Wanted> m_wanted;
};
