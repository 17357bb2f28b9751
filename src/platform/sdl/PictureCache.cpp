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
    m_requestedVertices = 0;
    m_previousEntry = nullptr;
    const int atlasVersion = Glyphs::Shared().Version();
    for (PictureRequest& request : m_requests) {
        // Skips pictures that were requested before the glyph atlas changed: their texture coordinates are invalid.
        if (m_atlasVersion != atlasVersion || m_pictures.contains(request.key)) continue;
        Picture& picture = request.pictureKey;
        if (!FreeMemoryFor(TextureBytes(picture.rect))) {
            m_noRequestsUntil = m_frameNumber + FramesPerSecond;
            continue;
        }
        picture.id = ++m_lastPictureId;
        picture.lastUsedFrame = m_frameNumber;
        if (!m_canvas.BeginPicture(picture.id, {picture.rect.w, picture.rect.h})) continue;
        m_canvas.Draw(request.vertices, request.indices, {0, 0, picture.rect.w, picture.rect.h});
        m_canvas.EndPicture();
        m_pictures.emplace(request.key, picture);
        m_usedBytes += TextureBytes(picture.rect);
    }
    m_requests.clear();
    m_atlasVersion = atlasVersion;
    if (m_frameNumber % FramesPerSecond) return;
    const int oldestFrame = m_frameNumber - MaxUnusedSeconds * FramesPerSecond;
    for (auto picture = m_pictures.begin(); picture != m_pictures.end();) {
        const auto next = std::next(picture);
        if (picture->second.lastUsedFrame < oldestFrame) FreePicture(picture);
        picture = next;
    }
    if (std::erase_if(m_contents,
                      [&](const auto& entry) { return entry.second.content.lastDrawnFrame < oldestFrame; }) > 0)
        for (auto& [owner, entry] : m_contents) entry.next = nullptr;
}

void PictureCache::FreePicture(std::unordered_map<uint64_t, Picture>::iterator pictureKey) {
    m_canvas.FreePicture(pictureKey->second.id);
    m_usedBytes -= TextureBytes(pictureKey->second.rect);
    m_pictures.erase(pictureKey);
}

// Frees the pictures that weren't used for the longest time, except those used in the last frame. Returns false if that
// isn't enough.
bool PictureCache::FreeMemoryFor(size_t bytes) {
    while (m_usedBytes + bytes > m_maxBytes) {
        const auto oldestPicture = std::min_element(
            m_pictures.begin(), m_pictures.end(),
            [](const auto& one, const auto& two) { return one.second.lastUsedFrame < two.second.lastUsedFrame; });
        if (oldestPicture == m_pictures.end() || oldestPicture->second.lastUsedFrame + 1 >= m_frameNumber) return false;
        FreePicture(oldestPicture);
    }
    return true;
}

PictureCache::Content& PictureCache::GetOrAddContent(const void* owner) {
    Entry* entry = m_previousEntry ? m_previousEntry->next : nullptr;
    if (!entry || entry->owner != owner) {
        entry = &m_contents[owner];
        entry->owner = owner;
        if (m_previousEntry) m_previousEntry->next = entry;
    }
    m_previousEntry = entry;
    entry->content.lastDrawnFrame = m_frameNumber;
    return entry->content;
}

const PictureCache::Picture* PictureCache::FindPicture(uint64_t pictureKey) {
    const auto found = m_pictures.find(pictureKey);
    if (found == m_pictures.end()) return nullptr;
    found->second.lastUsedFrame = m_frameNumber;
    return &found->second;
}

void PictureCache::RequestPicture(uint64_t key, const Picture& pictureKey, std::span<const SDL_Vertex> vertices,
                                  std::span<const int> indices, int firstVertex) {
    if (m_frameNumber < m_noRequestsUntil || m_requests.size() >= MaxPicturesPerFrame) return;
    if (m_requestedVertices > 0 && m_requestedVertices + vertices.size() > MaxVerticesPerFrame) return;
    m_requestedVertices += vertices.size();
    PictureRequest& request = m_requests.emplace_back(key, pictureKey);
    request.vertices.assign(vertices.begin(), vertices.end());
    request.indices.assign(indices.begin(), indices.end());
    for (SDL_Vertex& vertex : request.vertices) {
        vertex.position.x -= static_cast<float>(pictureKey.rect.x);
        vertex.position.y -= static_cast<float>(pictureKey.rect.y);
    }
    for (int& index : request.indices) index -= firstVertex;
}

void PictureCache::Clear() {
    while (!m_pictures.empty()) FreePicture(m_pictures.begin());
    m_requests.clear();
    m_contents.clear();
    m_previousEntry = nullptr;
}
