/*
 * Keeps textures of drawn triangles by key and within a byte limit, along with a record of draw
 * calls for each owner. RequestPicture queues a copy of the triangles, the next BeginFrame draws
 * the queue into textures, and from then on FindPicture can return them. BeginFrame has to come
 * first in a frame: it advances the frame number in which ages are measured and restarts the chain
 * of entries that GetOrAddContent follows.
 */
#include "platform/sdl/PictureCache.h"

#include <algorithm>

#include "platform/sdl/Glyphs.h"

namespace {

constexpr int MaxUnusedSeconds = 10, FramesPerSecond = 60;
// With more render targets per frame, Mesa's software renderer waits for each picture in all later frames.
constexpr size_t MaxPicturesPerFrame = 2;
constexpr size_t MaxVerticesPerFrame = 12000;  // limit for the vertices drawn into new pictures per frame

size_t TextureBytes(const SDL_Rect& rect) {
    return static_cast<size_t>(rect.w) * static_cast<size_t>(rect.h) * 4;
}

}  // namespace

void PictureCache::BeginFrame() {
    ++m_frameNumber;
    m_requestedVertexCount = 0;
    m_previousEntry = nullptr;
    const int atlasVersion = Glyphs::Shared().Version();
    for (PictureRequest& request : m_pictureRequests) {
        // Skips pictures that were requested before the glyph atlas changed: their texture coordinates are invalid.
        if (m_atlasVersion != atlasVersion || m_picturesByKey.contains(request.key)) continue;
        Picture& picture = request.picture;
        if (!FreeMemoryFor(TextureBytes(picture.canvasRect))) {
            // After a failure in frame 100, RequestPicture ignores calls until frame 160, which
            // saves copying triangles that wouldn't fit.
            m_noRequestsUntilFrame = m_frameNumber + FramesPerSecond;
            continue;
        }
        picture.id = ++m_lastPictureId;
        // Counts as used now, so that the next request in this loop can't free it again.
        picture.lastUsedFrame = m_frameNumber;
        if (!m_canvas.BeginPicture(picture.id, {picture.canvasRect.w, picture.canvasRect.h})) continue;
        m_canvas.Draw(request.vertices, request.indices, {0, 0, picture.canvasRect.w, picture.canvasRect.h});
        m_canvas.EndPicture();
        m_picturesByKey.emplace(request.key, picture);
        m_usedBytes += TextureBytes(picture.canvasRect);
    }
    m_pictureRequests.clear();
    m_atlasVersion = atlasVersion;
    if (m_frameNumber % FramesPerSecond) return;
    // In frame 1200 this is 600: whatever was last used before frame 600 is dropped.
    const int oldestFrame = m_frameNumber - MaxUnusedSeconds * FramesPerSecond;
    for (auto picture = m_picturesByKey.begin(); picture != m_picturesByKey.end();) {
        // Taken first, because FreePicture erases the element and so invalidates its iterator.
        const auto next = std::next(picture);
        if (picture->second.lastUsedFrame < oldestFrame) FreePicture(picture);
        picture = next;
    }
    // An erased entry may be the target of another entry's next pointer, so all links are cut.
    // GetOrAddContent rebuilds them.
    if (std::erase_if(m_entriesByOwner,
                      [&](const auto& entry) { return entry.second.content.lastDrawnFrame < oldestFrame; }) > 0)
        for (auto& [owner, entry] : m_entriesByOwner) entry.next = nullptr;
}

void PictureCache::FreePicture(std::unordered_map<uint64_t, Picture>::iterator picture) {
    m_canvas.FreePicture(picture->second.id);
    m_usedBytes -= TextureBytes(picture->second.canvasRect);
    m_picturesByKey.erase(picture);
}

// Frees the pictures that weren't used for the longest time, except those used in the last frame. Returns false if that
// isn't enough.
bool PictureCache::FreeMemoryFor(size_t bytes) {
    while (m_usedBytes + bytes > m_maxBytes) {
        const auto oldestPicture = std::min_element(
            m_picturesByKey.begin(), m_picturesByKey.end(),
            [](const auto& one, const auto& two) { return one.second.lastUsedFrame < two.second.lastUsedFrame; });
        // In frame 50, a picture last used in frame 49 is kept, and so are all others, since none
        // is older.
        if (oldestPicture == m_picturesByKey.end() || oldestPicture->second.lastUsedFrame + 1 >= m_frameNumber)
            return false;
        FreePicture(oldestPicture);
    }
    return true;
}

PictureCache::Content& PictureCache::GetOrAddContent(const void* owner) {
    Entry* entry = m_previousEntry ? m_previousEntry->next : nullptr;
    // Following the chain saves a hash lookup while the order stays the same; otherwise the link
    // is corrected. Pointers to elements of an unordered_map survive rehashing, so links hold
    // until an entry is erased.
    if (!entry || entry->owner != owner) {
        entry = &m_entriesByOwner[owner];
        entry->owner = owner;
        if (m_previousEntry) m_previousEntry->next = entry;
    }
    m_previousEntry = entry;
    entry->content.lastDrawnFrame = m_frameNumber;
    return entry->content;
}

const PictureCache::Picture* PictureCache::FindPicture(uint64_t pictureKey) {
    const auto found = m_picturesByKey.find(pictureKey);
    if (found == m_picturesByKey.end()) return nullptr;
    found->second.lastUsedFrame = m_frameNumber;
    return &found->second;
}

void PictureCache::RequestPicture(uint64_t key, const Picture& picture, std::span<const SDL_Vertex> vertices,
                                  std::span<const int> indices, int firstVertex) {
    if (m_frameNumber < m_noRequestsUntilFrame || m_pictureRequests.size() >= MaxPicturesPerFrame) return;
    // The first request passes whatever its size, or a large picture could never be created: 20000
    // vertices alone are accepted, but 8000 after 5000 are not.
    if (m_requestedVertexCount > 0 && m_requestedVertexCount + vertices.size() > MaxVerticesPerFrame) return;
    m_requestedVertexCount += vertices.size();
    PictureRequest& request = m_pictureRequests.emplace_back(key, picture);
    request.vertices.assign(vertices.begin(), vertices.end());
    request.indices.assign(indices.begin(), indices.end());
    for (SDL_Vertex& vertex : request.vertices) {
        vertex.position.x -= static_cast<float>(picture.canvasRect.x);
        vertex.position.y -= static_cast<float>(picture.canvasRect.y);
    }
    // The copied vertices start at 0, so index 405 becomes 5 if firstVertex is 400.
    for (int& index : request.indices) index -= firstVertex;
}

void PictureCache::Clear() {
    while (!m_picturesByKey.empty()) FreePicture(m_picturesByKey.begin());
    m_pictureRequests.clear();
    m_entriesByOwner.clear();
    m_previousEntry = nullptr;
}
