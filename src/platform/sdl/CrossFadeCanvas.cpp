/*
 * Passes draw calls on to the wrapped canvas while recording them, so that the last frame can be
 * replayed when a fade starts. BeginFrame replays the affected layers into a picture, and as
 * BeginLayer reports rising depths, the same layers of the new frame go into a second one. Once
 * the depth leaves the fade's range, both are mixed and shown. The recorded spans stay valid
 * because BeforeTrianglesAreReused takes over the memory that they point to.
 */
#include "platform/sdl/CrossFadeCanvas.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/sdl/Glyphs.h"

// Ids of pictures. PictureCache uses positive ones.
static constexpr int MixtureId = -1, PreviousLookId = -2, OtherPreviousLookId = -3;

void CrossFadeCanvas::BeginFrame(const CrossFade* fade) {
    // The id is remembered even if the former look can't be drawn, so a fade that failed to start
    // isn't tried again in the next frames.
    const bool isNewFade = fade && std::exchange(m_lastFadeId, fade->id) != fade->id;
    const bool isRunning = fade && (isNewFade ? DrawPreviousLook(*fade) : m_fade.has_value());
    m_fade = isRunning ? std::optional(*fade) : std::nullopt;
    if (!isRunning) FreeTextures();
    // Only now may the old calls go: DrawPreviousLook needs them, their triangles and the old
    // atlas version.
    m_drawCalls.clear();
    std::ranges::move(m_drawnTriangles, std::back_inserter(m_reusableTriangles));
    m_drawnTriangles.clear();
    m_atlasVersion = Glyphs::Shared().Version();
    m_mixState = MixState::NotStarted;
    BeginLayer(CrossFade::MinDepth);
}

// Draws the changed layers of the last frame once more. If that frame was itself part of a fade, it contains its
// mixture as a picture. Returns false if they can't be drawn any more.
bool CrossFadeCanvas::DrawPreviousLook(const CrossFade& fade) {
    const auto isInFade = [&](const DrawCall& call) { return fade.Includes(call.layer); };
    // Recorded triangles contain texture positions, which no longer match once the atlas was
    // cleared.
    const bool hasOldGlyphs =
        m_atlasVersion != Glyphs::Shared().Version() &&
        std::ranges::any_of(m_drawCalls, [&](const DrawCall& call) { return isInFade(call) && !call.indices.empty(); });
    const int nextPictureId = m_previousLookId == PreviousLookId ? OtherPreviousLookId : PreviousLookId;
    if (m_drawCalls.empty() || hasOldGlyphs || !m_canvas.BeginPicture(nextPictureId, m_size)) return false;
    for (const DrawCall& call : m_drawCalls) {
        if (!isInFade(call)) continue;
        if (call.picture)
            m_canvas.ShowPicture(call.picture, call.rect, call.clip);
        else if (!call.indices.empty())
            m_canvas.Draw(call.vertices, call.indices, call.clip);
        else
            m_canvas.Fill(call.rect, call.color);
    }
    m_canvas.EndPicture();
    if (m_previousLookId) m_canvas.FreePicture(m_previousLookId);
    m_previousLookId = nextPictureId;
    return true;
}

void CrossFadeCanvas::BeginLayer(int depth) {
    m_currentLayer = depth;
    if (!m_fade) return;
    // Depths must rise within a frame. One that skips a range of 2 to 3, such as 5, begins and
    // ends mixing at once, so the former look still fades out.
    if (m_mixState == MixState::NotStarted && depth >= m_fade->minDepth) BeginMixing();
    // BeginMixing can reset m_fade, but then the state is still NotStarted and m_fade isn't read
    // here.
    if (m_mixState == MixState::Running && depth > m_fade->maxDepth) EndMixing();
}

void CrossFadeCanvas::EndFrame() {
    if (m_fade) BeginLayer(CrossFade::MaxDepth);
    if (m_fade && m_mixState == MixState::Running) EndMixing();
}

void CrossFadeCanvas::BeginMixing() {
    if (m_canvas.BeginPicture(MixtureId, m_size))
        m_mixState = MixState::Running;
    else
        m_fade.reset();
}

void CrossFadeCanvas::EndMixing() {
    m_canvas.EndPicture();
    m_canvas.MixPictures(MixtureId, m_previousLookId, m_fade->previousOpacity);
    // Must precede ShowPicture, which doesn't record anything while the state is Running.
    m_mixState = MixState::Finished;
    const SDL_Rect fullRect{0, 0, m_size.x, m_size.y};
    // Records the mixture under the first faded layer instead of the one that ended the fade, so
    // that a new fade covering that layer replays it.
    const int currentLayer = std::exchange(m_currentLayer, m_fade->minDepth);
    ShowPicture(MixtureId, fullRect, fullRect);
    m_currentLayer = currentLayer;
}

void CrossFadeCanvas::FreeTextures() {
    if (m_previousLookId == 0) return;
    m_canvas.FreePicture(m_previousLookId);
    m_canvas.FreePicture(MixtureId);
    m_previousLookId = 0;
}

void CrossFadeCanvas::CancelFade() {
    m_fade.reset();
    m_drawCalls.clear();
    m_drawnTriangles.clear();
    m_reusableTriangles.clear();
    FreeTextures();
}

void CrossFadeCanvas::Fill(const SDL_Rect& rect, SDL_Color color) {
    m_canvas.Fill(rect, color);
    if (m_mixState != MixState::Running) m_drawCalls.push_back({.layer = m_currentLayer, .rect = rect, .color = color});
}

void CrossFadeCanvas::Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) {
    m_canvas.Draw(vertices, indices, clip);
    if (m_mixState != MixState::Running)
        m_drawCalls.push_back({.layer = m_currentLayer, .clip = clip, .vertices = vertices, .indices = indices});
}

void CrossFadeCanvas::BeforeTrianglesAreReused(std::vector<SDL_Vertex>& vertices, std::vector<int>& indices) {
    if (m_mixState == MixState::Running) return;
    // Moving a vector keeps its buffer in place, so the spans in m_drawCalls still point to the
    // same triangles.
    m_drawnTriangles.push_back({std::move(vertices), std::move(indices)});
    if (m_reusableTriangles.empty()) {
        vertices = {};
        indices = {};
    } else {
        vertices = std::move(m_reusableTriangles.back().vertices);
        indices = std::move(m_reusableTriangles.back().indices);
        m_reusableTriangles.pop_back();
    }
}

void CrossFadeCanvas::ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) {
    m_canvas.ShowPicture(id, rect, clip);
    if (m_mixState != MixState::Running)
        m_drawCalls.push_back({.layer = m_currentLayer, .rect = rect, .clip = clip, .picture = id});
}
