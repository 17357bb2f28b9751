#include "platform/sdl/CrossFadeCanvas.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/sdl/Glyphs.h"

// Ids of pictures. PictureCache uses positive ones.
static constexpr int MixtureId = -1, PreviousLookId = -2, OtherPreviousLookId = -3;

void CrossFadeCanvas::BeginFrame(const CrossFade* fade) {
    const bool isNewFade = fade && std::exchange(m_lastFadeId, fade->id) != fade->id;
    const bool isRunning = fade && (isNewFade ? DrawPreviousLook(*fade) : m_fade.has_value());
    m_fade = isRunning ? std::optional(*fade) : std::nullopt;
    if (!isRunning) FreeTextures();
    m_drawCalls.clear();
    std::ranges::move(m_drawn, std::back_inserter(m_spare));
    m_drawn.clear();
    m_atlasVersion = Glyphs::Shared().Version();
    m_mixState = MixState::NotStarted;
    BeginLayer(CrossFade::MinDepth);
}

// Draws the changed layers of the last frame once more. If that frame was itself part of a fade, it contains its
// mixture as a picture. Returns false if they can't be drawn any more.
bool CrossFadeCanvas::DrawPreviousLook(const CrossFade& fade) {
    const auto isChanged = [&](const DrawCall& call) { return fade.Includes(call.layer); };
    const bool hasOldGlyphs =
        m_atlasVersion != Glyphs::Shared().Version() &&
        std::ranges::any_of(m_drawCalls, [&](const DrawCall& call) { return isChanged(call) && !call.order.empty(); });
    const int nextId = m_previousLook == PreviousLookId ? OtherPreviousLookId : PreviousLookId;
    if (m_drawCalls.empty() || hasOldGlyphs || !m_canvas.BeginPicture(nextId, m_size)) return false;
    for (const DrawCall& call : m_drawCalls) {
        if (!isChanged(call)) continue;
        if (call.picture)
            m_canvas.ShowPicture(call.picture, call.rect, call.clip);
        else if (!call.order.empty())
            m_canvas.Draw(call.vertexCount, call.order, call.clip);
        else
            m_canvas.Fill(call.rect, call.color);
    }
    m_canvas.EndPicture();
    if (m_previousLook) m_canvas.FreePicture(m_previousLook);
    m_previousLook = nextId;
    return true;
}

void CrossFadeCanvas::BeginLayer(int depth) {
    m_currentLayer = depth;
    if (!m_fade) return;
    if (m_mixState == MixState::NotStarted && depth >= m_fade->minDepth) BeginMixing();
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
    m_canvas.MixPictures(MixtureId, m_previousLook, m_fade->previousOpacity);
    m_mixState = MixState::Finished;
    const SDL_Rect fullRect{0, 0, m_size.x, m_size.y};
    const int currentLayer = std::exchange(m_currentLayer, m_fade->minDepth);
    ShowPicture(MixtureId, fullRect, fullRect);
    m_currentLayer = currentLayer;
}

void CrossFadeCanvas::FreeTextures() {
    if (m_previousLook == 0) return;
    m_canvas.FreePicture(m_previousLook);
    m_canvas.FreePicture(MixtureId);
    m_previousLook = 0;
}

void CrossFadeCanvas::CancelFade() {
    m_fade.reset();
    m_drawCalls.clear();
    m_drawn.clear();
    m_spare.clear();
    FreeTextures();
}

void CrossFadeCanvas::Fill(const SDL_Rect& rect, SDL_Color color) {
    m_canvas.Fill(rect, color);
    if (m_mixState != MixState::Running) m_drawCalls.push_back({.layer = m_currentLayer, .rect = rect, .color = color});
}

void CrossFadeCanvas::Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) {
    m_canvas.Draw(vertices, indices, clip);
    if (m_mixState != MixState::Running)
        m_drawCalls.push_back({.layer = m_currentLayer, .clip = clip, .vertexCount = vertices, .order = indices});
}

void CrossFadeCanvas::Recycle(std::vector<SDL_Vertex>& corners, std::vector<int>& order) {
    if (m_mixState == MixState::Running) return;
    m_drawn.push_back({std::move(corners), std::move(order)});
    if (m_spare.empty()) {
        corners = {};
        order = {};
    } else {
        corners = std::move(m_spare.back().corners);
        order = std::move(m_spare.back().order);
        m_spare.pop_back();
    }
}

void CrossFadeCanvas::ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) {
    m_canvas.ShowPicture(id, rect, clip);
    if (m_mixState != MixState::Running)
        m_drawCalls.push_back({.layer = m_currentLayer, .rect = rect, .clip = clip, .picture = id});
}
