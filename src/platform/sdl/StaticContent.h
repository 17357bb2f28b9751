#pragma once

#include <array>
#include <bit>
#include <functional>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/base/Hash.h"
#include "platform/sdl/DrawList.h"
#include "platform/sdl/PictureCache.h"
#include "platform/ui/Color.h"
#include "platform/ui/Mesh.h"

// Finds out which draw calls of a widget or scene object are the same as in the last frames, and replaces them with
// cached pictures. An instance is used for one frame.
class StaticContent {
public:
    // The transform at which the content is drawn: axes and origin in pixels, and the opacity.
    struct Transform {
        glm::vec2 x, y, origin;
        float alpha;
        bool isClipped;  // whether it is inside a clipped area, such as a list
    };

    StaticContent(PictureCache& cache, DrawList& list, const SDL_Rect& screen)
        : m_cache(cache), m_drawList(list), m_screenRect(screen) {}

    // Calls `draw`, which draws the content, once or twice. Content inside other content is cached together with it.
    void Draw(const void* owner, const Transform& transform, const std::function<void()>& draw);
    bool IsDrawing() const { return m_content; }

    // Call these functions while the content is drawn: for its transforms and clip rectangles, and at the start of each
    // draw call with the call's arguments. IsCached returns true if a cached picture already contains the result.
    template <class... Arguments>
    void Push(const Arguments&... arguments) {
        m_transformHashes.push_back(HashWithTransform(arguments...));
    }
    void Pop() { m_transformHashes.pop_back(); }
    void PushClip() { ++m_clipCount; }
    void PopClip() { --m_clipCount; }
    template <class... Arguments>
    bool IsCached(const Arguments&... arguments) {
        return m_isStale || CompareDrawCall(HashWithTransform(arguments...));
    }

private:
    template <class Enum>
    requires std::is_enum_v<Enum>
    static uint64_t CombineHash(uint64_t hash, Enum value) { return MixBits(hash, static_cast<uint64_t>(value)); }
    static uint64_t CombineHash(uint64_t hash, float value) { return MixBits(hash, std::bit_cast<uint32_t>(value)); }
    static uint64_t CombineHash(uint64_t hash, glm::vec2 value) {
        return MixBits(hash, std::bit_cast<uint64_t>(std::array{value.x, value.y}));
    }
    static uint64_t CombineHash(uint64_t hash, const Color& color) {
        return CombineHash(CombineHash(hash, glm::vec2(color.r, color.g)), glm::vec2(color.b, color.a));
    }
    static uint64_t CombineHash(uint64_t hash, std::string_view text) {
        return MixBytes(hash, text.data(), text.size());
    }
    template <class T>
    static uint64_t CombineHash(uint64_t hash, std::span<const T> values) {
        return MixBytes(hash, values.data(), values.size_bytes());
    }
    static uint64_t CombineHash(uint64_t hash, const Mesh& mesh) { return MixBits(hash, mesh.Hash()); }
    template <class... Arguments>
    uint64_t HashWithTransform(const Arguments&... arguments) const {
        uint64_t hash = m_transformHashes.back();
        ((hash = CombineHash(hash, arguments)), ...);
        return hash;
    }

    void RemoveOutdatedPictures();
    bool CompareDrawCall(uint64_t hash);
    void RequestPictures();
    void RequestPicture(size_t firstCall, size_t endCall, std::vector<PictureCache::CachedRange>& cachedRanges);

    PictureCache& m_cache;
    DrawList& m_drawList;
    SDL_Rect m_screenRect;

    PictureCache::Content* m_content = nullptr;  // the content that is being drawn, or null
    bool m_isClipped = false;
    std::vector<uint64_t> m_transformHashes;
    std::vector<DrawList::Mark> m_drawCallMarks;  // the beginning of each draw call in m_drawList
    size_t m_nextRangeIndex = 0;                  // index in m_content->cachedRanges
    int m_clipCount = 0;                          // number of clip rectangles that the content has pushed
    int m_submitCountAtStart = 0;                 // submit count of m_drawList when the content began
    bool m_isStale = false;  // the content must be drawn again without the cache, since a cached range has changed
};
