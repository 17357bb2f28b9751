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
    // maxBytes is the memory limit for all textures.
    PictureCache(Canvas& canvas, size_t maxBytes) : m_canvas(canvas), m_maxBytes(maxBytes) {}
    ~PictureCache() { Clear(); }
    PictureCache(const PictureCache&) = delete;
    PictureCache& operator=(const PictureCache&) = delete;

    // One draw call of a widget or scene object, compared between frames by its hash.
    struct DrawCall {
        uint64_t hash = 0;
        int stabilityScore =
            0;  // frames since its last change; starts below 0 for a call that changes every few frames
    };
    // A range of draw calls that is replaced by a cached picture.
    struct CachedRange {
        size_t firstCall = 0, endCall = 0;
        uint64_t pictureKey = 0;
        int usedFrameCount = 0;  // number of frames in which the picture was used
    };
    // The draw calls of a widget or scene object in the previous frame, and which of them are cached.
    struct Content {
        std::vector<DrawCall> drawCalls;
        std::vector<CachedRange> cachedRanges;
        glm::vec2 x{0}, y{0}, origin{0};  // axes and origin of the object's transform, in pixels
        float alpha = 0;
        int framesSinceMove = 0;     // number of frames since the object last moved
        int comparedFrameCount = 0;  // number of frames whose draw calls were compared with the previous ones
        int framesToSkip = 0;        // remaining frames without a comparison, since the object isn't worth caching
        int lastDrawnFrame = 0;
    };
    struct Picture {
        int id = 0;
        SDL_Rect canvasRect{};      // position of the picture on the canvas when it was created
        glm::vec2 origin{0};        // origin of the drawn object's transform when the picture was created
        bool isIncomplete = false;  // whether a part of the picture is missing, since it was outside the canvas
        int lastUsedFrame = 0;
    };

    void BeginFrame();  // creates the pictures that were requested in the last frame, and frees old ones
    Content& GetOrAddContent(const void* owner);
    const Picture* FindPicture(uint64_t pictureKey);
    // Requests a picture of these triangles, which is created at the start of the next frame. Does nothing if the
    // limit per frame or the memory limit is reached: call it again in the next frame.
    void RequestPicture(uint64_t key, const Picture& picture, std::span<const SDL_Vertex> vertices,
                        std::span<const int> indices, int firstVertex);
    void Clear();  // frees all pictures, for example if the textures were lost

    size_t Bytes() const { return m_usedBytes; }
    size_t PictureCount() const { return m_picturesByKey.size(); }

private:
    // Most widgets are drawn in the same order as in the last frame, so each entry leads to the next one.
    struct Entry {
        const void* owner = nullptr;
        Entry* next = nullptr;  // the entry that was drawn after this one
        Content content;
    };
    struct PictureRequest {
        uint64_t key;
        Picture picture;
        std::vector<SDL_Vertex> vertices{};
        std::vector<int> indices{};
    };
    void FreePicture(std::unordered_map<uint64_t, Picture>::iterator picture);
    bool FreeMemoryFor(size_t bytes);

    Canvas& m_canvas;
    size_t m_maxBytes, m_usedBytes = 0, m_requestedVertexCount = 0;
    int m_frameNumber = 0, m_noRequestsUntilFrame = 0, m_lastPictureId = 0, m_atlasVersion = 0;
    std::unordered_map<const void*, Entry> m_entriesByOwner;
    Entry* m_previousEntry = nullptr;  // the last entry that was drawn in this frame
    std::unordered_map<uint64_t, Picture> m_picturesByKey;
    std::vector<PictureRequest> m_pictureRequests;
};
