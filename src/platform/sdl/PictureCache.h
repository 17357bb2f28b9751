#pragma once

#include <SDL_render.h>

#include <cstdint>
#include <glm/vec2.hpp>
#include <span>
#include <unordered_map>
#include <vector>

#include "platform/sdl/Canvas.h"

// Textures of static content, and the data to detect that it is static: a hash of each draw call in the previous
// frames. Lives as long as the canvas; an SdlPainter exists for one frame only.
class PictureCache {
public:
    // `bytes` is the memory limit for all textures.
    PictureCache(Canvas& canvas, size_t bytes) : m_canvas(canvas), m_limit(bytes) {}
    ~PictureCache() { Clear(); }
    PictureCache(const PictureCache&) = delete;
    PictureCache& operator=(const PictureCache&) = delete;

    // One draw call of a widget or scene object, compared between frames by its hash.
    struct Call {
        uint64_t hash = 0;
        int same = 0;  // number of frames without a change; negative if it changes every few frames
    };
    // A range of draw calls that is replaced by a cached picture.
    struct Run {
        size_t first = 0, end = 0;
        uint64_t picture = 0;
        int frames = 0;  // number of frames in which the picture was used
    };
    // The draw calls of a widget or scene object in the previous frame, and which of them are cached.
    struct Content {
        std::vector<Call> calls;
        std::vector<Run> runs;
        glm::vec2 x{0}, y{0}, origin{0};  // axes and origin of the object's transform, in pixels
        float alpha = 0;
        int still = 0;    // number of frames since the object last moved
        int looked = 0;   // number of frames whose draw calls were compared with the previous ones
        int skipped = 0;  // remaining frames without a comparison, since the object isn't worth caching
        int seen = 0;     // last frame in which the object was drawn
    };
    struct Picture {
        int id = 0;
        SDL_Rect place{};     // position of the picture on the canvas when it was created
        glm::vec2 origin{0};  // origin of the drawn object's transform when the picture was created
        bool isCut = false;   // whether a part of the picture is missing, since it was outside the canvas
        int seen = 0;
    };

    void BeginFrame();  // creates the pictures that were requested in the last frame, and frees old ones
    Content& ContentOf(const void* owner);
    const Picture* Find(uint64_t picture);
    // Requests a picture of these triangles, which is created at the start of the next frame. `first` is the index of
    // their first vertex. Does nothing if the limit of this frame or of the memory is reached: ask again in the next
    // frame.
    void Ask(uint64_t key, const Picture& picture, std::span<const SDL_Vertex> corners, std::span<const int> order,
             int first);
    void Clear();  // frees all pictures, for example if the textures were lost

    size_t Bytes() const { return m_bytes; }
    size_t Count() const { return m_pictures.size(); }

private:
    // Most widgets are drawn in the same order as in the last frame, so each entry leads to the next one.
    struct Entry {
        const void* owner = nullptr;
        Entry* next = nullptr;  // the entry that was drawn after this one
        Content content;
    };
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
    std::unordered_map<const void*, Entry> m_contents;
    Entry* m_before = nullptr;  // the last entry that was drawn in this frame
    std::unordered_map<uint64_t, Picture> m_pictures;
    std::vector<Wanted> m_wanted;
};
