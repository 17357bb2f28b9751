#include "platform/sdl/PictureCache.h"

#include <algorithm>

#include "platform/sdl/Glyphs.h"

namespace {

constexpr int SecondsUnseen = 10, FramesASecond = 60;
// With more render targets per frame, Mesa's software renderer waits for each picture in all later frames.
constexpr size_t PicturesAFrame = 2;
constexpr size_t CornersAFrame = 12000;  // limit for the vertices drawn into new pictures per frame

size_t BytesOf(const SDL_Rect& place) {
    return static_cast<size_t>(place.w) * static_cast<size_t>(place.h) * 4;
}

}  // namespace

void PictureCache::BeginFrame() {
    ++m_frame;
    m_asked = 0;
    m_before = nullptr;
    const int edition = Glyphs::Shared().Edition();
    for (Wanted& wanted : m_wanted) {
        // Skips pictures that were requested before the glyph atlas changed: their texture coordinates are invalid.
        if (m_edition != edition || m_pictures.contains(wanted.key)) continue;
        Picture& picture = wanted.picture;
        if (!MakeRoom(BytesOf(picture.place))) {
            m_fullUntil = m_frame + FramesASecond;
            continue;
        }
        picture.id = ++m_lastId;
        picture.seen = m_frame;
        if (!m_canvas.BeginPicture(picture.id, {picture.place.w, picture.place.h})) continue;
        m_canvas.Draw(wanted.corners, wanted.order, {0, 0, picture.place.w, picture.place.h});
        m_canvas.EndPicture();
        m_pictures.emplace(wanted.key, picture);
        m_bytes += BytesOf(picture.place);
    }
    m_wanted.clear();
    m_edition = edition;
    if (m_frame % FramesASecond) return;
    const int oldest = m_frame - SecondsUnseen * FramesASecond;
    for (auto picture = m_pictures.begin(); picture != m_pictures.end();) {
        const auto next = std::next(picture);
        if (picture->second.seen < oldest) Free(picture);
        picture = next;
    }
    if (std::erase_if(m_contents, [&](const auto& entry) { return entry.second.content.seen < oldest; }) > 0)
        for (auto& [owner, entry] : m_contents) entry.next = nullptr;
}

void PictureCache::Free(std::unordered_map<uint64_t, Picture>::iterator picture) {
    m_canvas.FreePicture(picture->second.id);
    m_bytes -= BytesOf(picture->second.place);
    m_pictures.erase(picture);
}

// Frees the pictures that weren't used for the longest time, except those used in the last frame. Returns false if that
// isn't enough.
bool PictureCache::MakeRoom(size_t bytes) {
    while (m_bytes + bytes > m_limit) {
        const auto oldest =
            std::min_element(m_pictures.begin(), m_pictures.end(),
                             [](const auto& one, const auto& two) { return one.second.seen < two.second.seen; });
        if (oldest == m_pictures.end() || oldest->second.seen + 1 >= m_frame) return false;
        Free(oldest);
    }
    return true;
}

PictureCache::Content& PictureCache::ContentOf(const void* owner) {
    Entry* entry = m_before ? m_before->next : nullptr;
    if (!entry || entry->owner != owner) {
        entry = &m_contents[owner];
        entry->owner = owner;
        if (m_before) m_before->next = entry;
    }
    m_before = entry;
    entry->content.seen = m_frame;
    return entry->content;
}

const PictureCache::Picture* PictureCache::Find(uint64_t picture) {
    const auto found = m_pictures.find(picture);
    if (found == m_pictures.end()) return nullptr;
    found->second.seen = m_frame;
    return &found->second;
}

void PictureCache::Ask(uint64_t key, const Picture& picture, std::span<const SDL_Vertex> corners,
                       std::span<const int> order, int first) {
    if (m_frame < m_fullUntil || m_wanted.size() >= PicturesAFrame) return;
    if (m_asked > 0 && m_asked + corners.size() > CornersAFrame) return;
    m_asked += corners.size();
    Wanted& wanted = m_wanted.emplace_back(key, picture);
    wanted.corners.assign(corners.begin(), corners.end());
    wanted.order.assign(order.begin(), order.end());
    for (SDL_Vertex& corner : wanted.corners) {
        corner.position.x -= static_cast<float>(picture.place.x);
        corner.position.y -= static_cast<float>(picture.place.y);
    }
    for (int& corner : wanted.order) corner -= first;
}

void PictureCache::Clear() {
    while (!m_pictures.empty()) Free(m_pictures.begin());
    m_wanted.clear();
    m_contents.clear();
    m_before = nullptr;
}
